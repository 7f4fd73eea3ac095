import type { FlightOrder, RefundPrices } from '@/api/records/flight-order'
import { getLan, textsOf } from '@/locales'
import { isNullOrUndefined, isOn } from '../commonUtil'
import { accAdd, accSub, deduction, sumOf, type Amount, type Costs } from '../money'
import { extInfoOf, flightStatus, isIn, isInternational, flightDataOf } from './order'

/** What an order of each type costs. Its card, its page and its approvers see the same sums. */

const text = textsOf('flight_refund_order_detail')
const { booked, issuing, issued, cancelled, refunding, changing, notChanged } = flightStatus

/** A booking. Abroad, the ticket comes with its tax, and there is no fee besides. */
export function bookingCosts(order: FlightOrder): Costs {
  const data = flightDataOf(order)
  const tax = Number(extInfoOf(data, 'tax')) || 0
  const ticket = { name: getLan('flight_order_detail.ticket'), amount: accAdd(data.finallyPrice, tax) }
  const fees = [
    { name: getLan('flight_order_detail.fuelFee'), amount: data.fuelPrice ?? 0 },
    { name: getLan('flight_order_detail.airportConstructionFee'), amount: data.airportPrice ?? 0 },
  ]
  return {
    title: getLan('travel_order_details.totalCost'),
    total: accAdd(order.totalAmount, 0),
    lines: isInternational(order) ? [ticket] : [ticket, ...fees],
  }
}

/** A change: the difference in price, and the airline's fee, which its sum holds from the start. */
export function changeCosts(order: FlightOrder): Costs {
  const { addFee, originalPrice } = order
  const fee = feeOfChange(order) ?? accSub(sumOfChange(order), addFee)
  return {
    title: getLan('travel_order_details.totalCost'),
    total: accAdd(addFee, fee),
    lines: [
      {
        name: text('addFee'),
        hint: getLan('train_order_detail.priceDiffDesc'),
        amount: addFee ?? 0,
        parts: [
          { name: text('originalTicketPrice'), amount: accSub(originalPrice, addFee) },
          { name: text('changeTicketPrice'), amount: originalPrice ?? 0 },
        ],
      },
      { name: text('changeFee'), amount: fee },
    ],
    note: text('changeTips'),
  }
}

/** Until a ticket is issued, its sum may still be 0: the difference in price counts all the same, also of a cheaper seat. */
function sumOfChange(order: Pick<FlightOrder, 'orderStatus' | 'totalAmount' | 'addFee'>): number {
  const sum = accAdd(order.totalAmount ?? order.addFee, 0)
  if (!isIn(order, booked, issuing, changing)) return sum
  const difference = accAdd(order.addFee ?? sum, 0)
  return sum ? Math.max(sum, difference) : difference
}

/** What was cancelled or has failed costs no fee, or one that the airline has settled apart. */
export const hasChangeFee = (order: FlightOrder): boolean =>
  feeOfChange(order) === undefined && !isIn(order, changing)

/** Whoever gives a changed ticket back has paid for the change all the same. */
function feeOfChange(order: FlightOrder): Amount {
  if (isIn(order, cancelled)) return 0
  return isIn(order, notChanged) ? (order.checkChangeFee ?? 0) : undefined
}

/** What comes back: settled, or, while a refund is under review, estimated. */
export function refundCosts(order: FlightOrder, prices: RefundPrices): Costs {
  const { finallyPriceO, fuelPriceO, airportPriceO, checkRefundFeeT, addFeeG, changeFeeG } = prices
  const isChanged = isOn(prices.haveGorder)
  const paid = accAdd(accAdd(finallyPriceO, fuelPriceO), airportPriceO)
  const estimated = accSub(accAdd(paid, isChanged ? addFeeG : 0), checkRefundFeeT)
  const isInReview = String(order.aprvStatus) === '2'
  const fees = [checkRefundFeeT, isChanged ? changeFeeG : 0].map(deduction)
  return {
    title: text('actualRefundAmount'),
    total: isInReview ? estimated : Math.abs(accAdd(order.totalAmount, 0)),
    lines: [
      {
        name: text('totalAmount'),
        amount: paid,
        parts: [
          { name: text('ticketPrice'), amount: finallyPriceO ?? 0 },
          { name: getLan('flight_order_detail.fuelFee'), amount: fuelPriceO ?? 0 },
          { name: getLan('flight_order_detail.airportConstructionFee'), amount: airportPriceO ?? 0 },
        ],
      },
      ...(isChanged
        ? [
            {
              name: text('changeItem'),
              amount: accAdd(addFeeG, changeFeeG),
              parts: [
                { name: text('addFee'), amount: addFeeG ?? 0 },
                { name: text('changeFee'), amount: changeFeeG ?? 0 },
              ],
            },
          ]
        : []),
      {
        name: text('needDeductItem'),
        amount: sumOf(fees),
        parts: [
          { name: text('refundFee'), amount: fees[0] },
          ...(isChanged ? [{ name: text('changeFee'), amount: fees[1] }] : []),
        ],
      },
    ],
    note: isIn(order, refunding) ? text('changeTips') : undefined,
  }
}

const settledChange = [issued, refunding, 50202, 50203, 80001, 80002, 80003]

/** What an approver decides about: of a change, all that it costs; of a refund, what comes back. */
export function amountToApprove(
  order: Pick<FlightOrder, 'orderType' | 'orderStatus' | 'totalAmount' | 'addFee' | 'checkChangeFee'>,
): number {
  const { orderType, totalAmount, addFee, checkChangeFee } = order
  if (!orderType || orderType === 'O') return accAdd(totalAmount, 0)
  // Of an issued change the difference in price alone would be too little.
  if (isIn(order, ...settledChange) && !(orderType === 'G' && isNullOrUndefined(checkChangeFee))) {
    const fees = accAdd(addFee, checkChangeFee)
    return orderType === 'T' && !fees ? Math.abs(accAdd(totalAmount, 0)) : fees
  }
  return orderType === 'G' ? sumOfChange(order) : accAdd(totalAmount ?? addFee, 0)
}
