import { watch } from 'vue'
import { onUnload } from '@/platform/navigation'
import { readStorage, removeStorage } from '@/platform/storage'
import { keepForSession, loginContext } from '@/session'
import { renewStandard } from './amounts'
import type { CostForm } from './cost-form'

/** What somebody was typing when the phone closed the app. Photos are too large to be kept. */
const KEY = 'costDraft'
const drop = () => removeStorage(KEY)

const typed = [
  'members',
  'startDate',
  'endDate',
  'destination',
  'startPoint',
  'endPoint',
  'days',
  'carDays',
  'standard',
  'amount',
  'invoice',
  'taxRate',
  'taxAmount',
  'payee',
  'area',
  'personNum',
  'dayNum',
  'tool',
  'seat',
  'fund',
  'expense',
  'hotelName',
  'unitPrice',
  'nights',
  'guests',
  'remark',
  'ownRemark',
] as const satisfies (keyof CostForm)[]

const placeOf = ({ applyId, costTypeId, travellers }: CostForm): string =>
  [loginContext().userId, applyId, costTypeId, ...travellers.map(({ userId }) => userId)].join()

/** Called while the page is built. Whoever closes it has saved the cost, or was asked whether to drop it. */
export function useKeptDraft() {
  let stop: (() => void) | undefined
  onUnload(() => {
    stop?.()
    drop()
  })

  /** True when there was a draft of such a cost for this trip. From now on what is typed is kept. */
  return function keep(form: CostForm): boolean {
    const kept = readStorage<{ place: string; values: Partial<CostForm> }>(KEY)
    const isFound = kept?.place === placeOf(form)
    if (isFound) renewStandard(Object.assign(form, kept.values))
    const valuesNow = () => Object.fromEntries(typed.map((name) => [name, form[name]]))
    stop?.()
    stop = watch(valuesNow, (values) => keepForSession(KEY, { place: placeOf(form), values }))
    return isFound
  }
}
