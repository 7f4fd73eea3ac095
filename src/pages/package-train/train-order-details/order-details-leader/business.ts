/*
 * Gives an approver's page its title and its sheet of facts, both worked out from the order
 * without any request.
 */
import type { TrainBill } from '@/components/order/train/record'
import { factsOf } from '@/components/order/train/sheet'
import type { OrderSheet } from '@/components/order/sheet'
import { getLan } from '@/locales'
import { billTypeTravel, orderType } from '@/utils/common'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'

export function titleOf(billType: string, order?: TrainBill): string {
  // The two private bill types are settled before the order is looked at, so they need none.
  if (billType === billTypeTravel.toPrivateTrainChange) return getLan('toPrivate.toPrivateTrainChange')
  if (billType === billTypeTravel.toPrivateTrainRefund) return getLan('toPrivate.toPrivateTrainRefund')
  // Both the flag and the order type must agree; otherwise, and also without an order, the title
  // is the one with Over in its key.
  const isEmergency = looseEqual(order?.isEmergency, 1) && order?.orderType === orderType.O
  return getLan(`train_order_detail.navBar${isEmergency ? 'Emergency' : 'Over'}AproveTitle`)
}

/** What is paid, and by whom, stands in the summary. */
export const reviewSheet = (order: TrainBill): OrderSheet => ({
  notices: [],
  facts: [
    ...(isNullOrUndefined(order.applyId)
      ? [{ label: getLan('flight_order_detail.travelType'), text: order.travelType || '-' }]
      : []),
    ...factsOf(order, 'approver'),
  ],
  people: [],
})
