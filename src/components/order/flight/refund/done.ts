import type { FlightOrder } from '@/api/records/flight-order'
import type { ReasonGiven } from '@/components/order/reason/reason'
import { tellOrderChanged } from '@/components/order/flight/actions'
import { isPrivate } from '@/components/order/paid-by'
import { showResult } from '@/components/order/result/outcome'
import { getLan } from '@/locales'
import { modal } from '@/utils/ModalsManager'

export function tellOfApproval(): void {
  modal.showToast(getLan('flight_apply_refund.refundSuccess'))
  tellOrderChanged()
}

/** The result takes the form's place: a ticket can't be given back twice. */
export async function showRefunded({ isVoluntary }: ReasonGiven, order: FlightOrder): Promise<void> {
  tellOfApproval()
  const isOwn = isPrivate(order)
  const notes = [
    ...(isVoluntary ? [] : [getLan('flight_apply_refund.tipsMessage.notVoluntaryRefundTips')]),
    ...(isOwn ? [getLan('personal_flight.refundSuccessTip')] : []),
  ]
  await showResult({ type: 'flight', done: 'refunded', notes, isPrivate: isOwn })
}
