import type { UnlinkedOrder } from '@/api/records/order'
import { iconOf } from '@/components/approval/card'
import { firstGuestOf } from '@/components/order/hotel/stay'
import type { BillState } from '@/components/text/corner-state/corner-state'
import { billTypeTravel, orderType, orderTypeId } from '@/utils/common'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { dayText, periodText } from '@/utils/day-text'
import { fareText } from '@/utils/flight/flightUtil'
import { accSub, formatNumber } from '@/utils/money'
import { wayText } from '@/utils/way-text'

/** What the card of an order says that belongs to no application yet. */

const { flight, hotel, train, useCar: car } = orderTypeId
const isOf = ({ typeId }: UnlinkedOrder, ...types: number[]): boolean =>
  types.some((type) => looseEqual(typeId, type))

export const isChange = (order: UnlinkedOrder): boolean => order.orderType === orderType.G

export function titleOf(order: UnlinkedOrder): string {
  const { dCityName, aCityName, hotelName = '', costType = '' } = order
  if (isOf(order, hotel)) return hotelName
  return isOf(order, flight, train, car) ? wayText(dCityName, aCityName) : costType || hotelName
}

/** What the platform doesn't know is left out. */
const join = (...parts: unknown[]): string => parts.filter(Boolean).join('丨')

/** The second line tells what was booked, the third for whom. */
export function linesOf(order: UnlinkedOrder): string[] {
  const { startDate, endDate, takeoffTime, airlineName, flightNum, cabinName = '', discount } = order
  const start = [dayText(startDate), takeoffTime].filter(Boolean).join(' ')
  if (isOf(order, flight))
    return [
      `${start} ${join(airlineName, flightNum)}`,
      join(cabinName, fareText(discount)),
      order.passengerName ?? '',
    ]
  if (isOf(order, hotel))
    return [
      `${periodText(startDate, endDate)} 1间${order.liveCount}晚`,
      order.roomName ?? '',
      firstGuestOf(order),
    ]
  if (isOf(order, train))
    return [
      join(start, flightNum),
      [cabinName, seatOf(order)].filter(Boolean).join(' '),
      order.passengerName ?? '',
    ]
  if (isOf(order, car)) return [`${start} ${join(airlineName, flightNum)}`, '', '']
  return [periodText(startDate, endDate), '', '']
}

/** A carriage alone is no seat yet. */
function seatOf({ passengerList }: UnlinkedOrder): string {
  const seatNo = passengerList?.[0]?.seatNo ?? ''
  return seatNo === '车厢,' ? '' : seatNo.replace(',', ' ')
}

/** Without the platform's own fee, where the real price is known. */
export function amountOf({ realFee, servicesFee, totalAmount }: UnlinkedOrder): number | undefined {
  const isKnown = !isNullOrUndefined(realFee) && Number(realFee) !== 0
  if (isKnown) return accSub(realFee, servicesFee)
  return isNullOrUndefined(totalAmount) ? undefined : formatNumber(totalAmount)
}

/** Cars were paid when they drove; entries of bookkeeping have no state. */
export function stateOf(order: UnlinkedOrder): BillState {
  const { orderStatus: billStatus, aprvStatus, croPayType: corpPayType } = order
  const ISSUED = 1
  if (isOf(order, car)) return { type: billTypeTravel.train, billStatus: ISSUED }
  return { type: billTypeOf(order), billStatus, aprvStatus, corpPayType }
}

export const iconFor = (order: UnlinkedOrder): string =>
  iconOf({ type: billTypeOf(order) ?? (isOf(order, car) ? billTypeTravel.car : billTypeTravel.account) })

/** By which its page is found; cars and entries of bookkeeping have no page. */
export function billTypeOf(order: UnlinkedOrder): string | undefined {
  if (isOf(order, flight)) return isChange(order) ? billTypeTravel.flightChange : billTypeTravel.flight
  if (isOf(order, hotel)) return billTypeTravel.hotel
  return isOf(order, train) ? billTypeTravel.train : undefined
}
