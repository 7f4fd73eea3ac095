/*
 * Words the line for an order that waits to be paid and opens the page where that is done. Both
 * functions look at `hbOrderId` first and at `typeId` only without it, so the line and the page it
 * leads to speak of the same order.
 */
import type { PendingOrder } from '@/api/records/order'
import { codeIs } from '@/api/result'
import { format, getLan } from '@/locales'
import { pageNav } from '@/platform/navigation'
import { billTypeTravel, orderTypeId } from '@/utils/common'
import { openOrder } from '@/utils/flow/open-bill'

const { flight, hotel, train } = orderTypeId

export function lineOfPending({ hbOrderId, typeId, hotelName, dCityName, aCityName }: PendingOrder): string {
  if (hbOrderId) return getLan('home.waitHandleTips.hbTrainOrder')
  if (codeIs(typeId, hotel)) return format(getLan('home.waitHandleTips.hotelOrder'), [hotelName])
  if (codeIs(typeId, train)) return format(getLan('home.waitHandleTips.trainOrder'), [dCityName, aCityName])
  // Only whoever pays himself has flights to pay.
  if (codeIs(typeId, flight)) return `您有一条${dCityName}至${aCityName}的机票订单待支付`
  // An unknown kind has no line, just as `openPending` opens nothing for it.
  return ''
}

export async function openPending({ hbOrderId, typeId, id }: PendingOrder): Promise<void> {
  if (hbOrderId)
    await pageNav.navigateTo({
      url: `/src/pages/package-train/train-order-details/alternate-order-details/alternate-order-details?orderId=${hbOrderId}`,
      params: { orderId: hbOrderId },
    })
  else {
    const { flight: flightBill, hotel: hotelBill, train: trainBill } = billTypeTravel
    // Object keys are strings, so a `typeId` that comes as a number or as text finds the same bill
    // type. Any other kind gives undefined.
    const bill = { [flight]: flightBill, [hotel]: hotelBill, [train]: trainBill }[String(typeId)]
    if (bill) await openOrder(bill, { id })
  }
}
