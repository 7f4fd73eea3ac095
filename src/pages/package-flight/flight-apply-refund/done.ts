/*
 * Ends a request for a refund: says that it went through, leaves word in storage for the result
 * page and opens that page.
 */
import type { ReasonGiven } from '@/components/order/reason/reason'
import { tellOrderChanged } from '@/components/order/flight/actions'
import { getLan } from '@/locales'
import { pageNav } from '@/platform/navigation'
import { writeStorage } from '@/platform/storage'
import { modal } from '@/utils/ModalsManager'

export function tellOfApproval(): void {
  modal.showToast(getLan('flight_apply_refund.refundSuccess'))
  tellOrderChanged()
}

/** The result takes the form's place: a ticket can't be given back twice. */
export async function showResult({ isVoluntary }: ReasonGiven): Promise<void> {
  tellOfApproval()
  // The flags are written before the redirect, so that the page finds them when it opens.
  writeStorage('isComeFromRefund', true)
  if (!isVoluntary) writeStorage('notVoluntaryRefund', true)
  await pageNav.redirectTo({ url: '/src/pages/package-common/order-result/order-result' })
}
