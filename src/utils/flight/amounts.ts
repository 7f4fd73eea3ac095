import type { Cabin, Flight } from '@/api/records/flight'
import { getLan } from '@/locales'
import { accAdd, accSub, type Amount, type AmountLine, totalOf } from '../money'

type Fees = Pick<Flight, 'adultAirportPrice' | 'adultFuelPrice'>
type Price = Pick<Cabin, 'finallyPrice' | 'tax'>

/** What a seat costs so many travellers. Abroad the ticket comes with its tax. Insurance is an order of its own. */
export function seatLines(
  { finallyPrice, tax }: Price,
  flight: Fees,
  { isInter = false, count = 1 } = {},
): AmountLine[] {
  const ticket = getLan('flight_order.finallyPriceTitle')
  if (isInter) return [{ name: ticket, each: accAdd(finallyPrice, tax), count }]
  return [
    { name: ticket, each: finallyPrice, count },
    { name: getLan('flight_order.fuelFeeTitle'), each: flight.adultFuelPrice, count },
    { name: getLan('flight_order.aieaFeeTitle'), each: flight.adultAirportPrice, count },
  ]
}

/** `totalAmount` of an order: one traveller's. */
export const seatTotal = (cabin: Price, flight: Fees, isInter?: boolean): number =>
  totalOf(seatLines(cabin, flight, { isInter }))

/** What changing a ticket costs: the difference, which is below 0 for a cheaper seat, and the airline's fee. */
export const changeLines = (newPrice: Amount, oldPrice: Amount, fee: Amount): AmountLine[] => [
  { name: getLan('flight_refund_order_detail.addFee'), each: accSub(newPrice, oldPrice) },
  { name: getLan('flight_refund_order_detail.changeFee'), each: fee },
]
