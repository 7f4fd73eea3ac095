import { getLan } from '@/locales'
import { goBack } from '@/mixins/travelMixin'
import { modal } from '@/utils/ModalsManager'
import { isOnSale } from './cabins/business'
import { isListOld } from './list/business'
import type { SeatForm } from './seat'

/**
 * Whoever is refused because the price has changed finds the new ones a page back, or two where the whole list is old. What
 * was written here is kept.
 */
export async function leadsToNewPrices(reason: string, { cabin, flight }: SeatForm): Promise<boolean> {
  if (await isOnSale(cabin, flight).catch(() => true)) return false
  const question = modal.showConfirm(getLan('tips'), reason, { confirmText: '查看最新价格' })
  void question.then(({ confirm }) => (confirm ? goBack(isListOld() ? 2 : 1) : undefined))
  return true
}
