/*
 * Gives the page that reviews a flight order its title and its facts. The bill type decides the
 * title first and the order after it; the kind of travel is listed just for orders without an
 * application.
 */
import type { FlightBill } from '@/components/order/flight/read'
import { factsOf } from '@/components/order/flight/sheet'
import type { OrderSheet } from '@/components/order/sheet'
import { getLan } from '@/locales'
import { billTypeTravel, orderType } from '@/utils/common'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'

export function titleOf(billType: string, order?: FlightBill): string {
  if (billType === billTypeTravel.toPrivateFlightChange) return getLan('toPrivate.toPrivateFlightChange')
  if (billType === billTypeTravel.toPrivateFlightRefund) return getLan('toPrivate.toPrivateFlightRefund')
  // Both signs are needed. While there is no order yet, the title is the one with Over.
  const isEmergency = looseEqual(order?.isEmergency, 1) && order?.orderType === orderType.O
  return getLan(`flight_order_detail.navBar${isEmergency ? 'Emergency' : 'Over'}AproveTitle`)
}

/** What is paid, and by whom, stands in the summary. */
export const reviewSheet = (order: FlightBill): OrderSheet => ({
  notices: [],
  facts: [
    ...(isNullOrUndefined(order.applyId)
      ? [{ label: getLan('flight_order_detail.travelType'), text: order.travelType || '-' }]
      : []),
    ...factsOf(order),
  ],
  people: [],
})
