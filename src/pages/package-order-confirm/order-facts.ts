import type { Id } from '@/api/records/common'
import type { OrderToConfirm } from '@/api/records/order-confirmation'
import type { TripCost } from '@/api/records/push'
import { format, getLan } from '@/locales'
import { takeoffOf } from '@/components/booking/leg-view/legs'
import { legsOf } from '@/components/order/flight/journey'
import { costLine } from '@/components/reimbursement/traveller-orders/cost-line'
import { cornerBadge } from '@/components/text/corner-state/corner-state'
import { applyType, billTypeTravel, orderTypeId } from '@/utils/common/codes'
import { isNullOrUndefined, isOn, looseEqual } from '@/utils/commonUtil'
import { formatDate } from '@/utils/date-format'
import { dayAndWeekday } from '@/utils/day-text'
import { fareText } from '@/utils/flight/flightUtil'
import { orderDataOf } from '@/utils/order-data'
import { converCarApplyType, converCarOrderStatus, type StatusBadge } from '@/utils/status-badges'
import { wayText } from '@/utils/way-text'

/** A ride for a trip, and one for business in town: here orders may have the kind of their application instead. */
const rideKinds: Record<string, number> = { [applyType.business]: 8, [applyType.car]: 9 }
const purposeOf = ({ applyType: kind }: OrderToConfirm) => converCarApplyType(rideKinds[String(kind)] ?? kind)

/** An order as the pages on the way to the money show it. */
export const asCost = (order: OrderToConfirm): TripCost => {
  const isCar = looseEqual(order.typeId, orderTypeId.useCar)
  const [from = '', to = ''] = [order.dCityName ?? order.startCity, order.aCityName ?? order.endCity]
  return {
    id: order.id,
    typeId: order.typeId,
    orderType: order.orderType,
    orderNum: order.orderNum,
    userId: order.userId,
    startDate: order.startDate,
    endDate: order.endDate,
    // A ride is told by its city and its kind: "北京差旅用车".
    startCity: isCar ? from + (purposeOf(order) ?? '') : from,
    endCity: isCar ? '' : to,
    takeOffTime: order.takeoffTime,
    // Some lists name the city of a stay only, perhaps after the one from which people came.
    hotelName: order.hotelName ?? orderDataOf<Booking>(order).hotelName ?? (to || from),
    orderAmount: order.totalAmount,
  }
}

/** When, and how it was travelled, or where somebody slept. Where one changes planes, each flight of the way has its own. */
export function linesOf(order: OrderToConfirm): string[] {
  const isFlight = looseEqual(order.typeId, orderTypeId.flight)
  const legs = isFlight ? legsOf({ orderData: order.orderData as string }) : []
  const lines =
    legs.length < 2
      ? [timeOf(order), detailsOf(order)]
      : legs.flatMap((leg) => {
          const start = takeoffOf(leg)
          const { fromCityName, toCityName, cabinName, cabinGrade } = leg
          return [
            `${dayAndWeekday(start)} ${formatDate(start, 'HH:mm')} ${wayText(fromCityName, toCityName)}`,
            detailsOf({
              ...order,
              ...leg,
              cabinName: cabinName || cabinGrade || order.cabinName,
              discount: undefined,
            }),
          ]
        })
  return lines.filter(Boolean)
}

const timeOf = (order: OrderToConfirm): string =>
  [orderTypeId.flight, orderTypeId.train].some((kind) => looseEqual(order.typeId, kind))
    ? `${dayAndWeekday(order.startDate)} ${order.takeoffTime ?? ''}`.trim()
    : costLine(asCost(order)).date

function detailsOf(order: OrderToConfirm): string {
  const { typeId, airlineName, flightNum, cabinName, seatNo, roomName, liveCount, startName, endName } = order
  const parts: Record<number, unknown[]> = {
    [orderTypeId.flight]: [airlineName, flightNum, cabinName, fareText(order.discount)],
    [orderTypeId.train]: [flightNum, cabinName, seatNo?.replace(',', ' ')],
    [orderTypeId.hotel]: [
      roomName,
      liveCount && format(getLan('approval_history.totalLiveCount'), [String(liveCount)]),
    ],
    [orderTypeId.useCar]: [startName, endName],
  }
  return (parts[Number(typeId)] ?? []).filter(Boolean).join(' | ')
}

const billTypes: Record<number, string> = {
  [orderTypeId.flight]: billTypeTravel.flight,
  [orderTypeId.hotel]: billTypeTravel.hotel,
  [orderTypeId.train]: billTypeTravel.train,
}

/** How it stands with the airline, the hotel or the railway. */
export function badgeOf({ typeId, orderStatus, ...order }: OrderToConfirm): StatusBadge | undefined {
  if (looseEqual(typeId, orderTypeId.useCar)) return converCarOrderStatus(orderStatus)
  const badge = cornerBadge({ ...order, type: billTypes[Number(typeId)], billStatus: orderStatus })
  // Here people confirm orders themselves: the hotel's word must not pass for theirs.
  const isHotel = looseEqual(typeId, orderTypeId.hotel)
  const isConfirmed = isHotel && badge?.text === getLan('hotel_order_status.5')
  return isConfirmed ? { ...badge!, text: `酒店${badge!.text}` } : badge
}

interface Booking {
  hotelName?: string
  checkiners?: { checkinerName?: string; costPercentage?: Id }[]
  isChummage?: Id
}

export interface Guest {
  name: string
  /** What he or she bears of a shared room. */
  share?: number
}

export function guestsOf(order: OrderToConfirm): { guests: Guest[]; isShared: boolean } {
  const alone = { guests: [{ name: order.passengerName ?? '' }], isShared: false }
  if (!looseEqual(order.typeId, orderTypeId.hotel)) return alone
  const { checkiners = [], isChummage } = orderDataOf<Booking>(order)
  if (!checkiners.length) return alone
  const [first, second] = checkiners
  const isShared = isOn(isChummage)
  // Who bears how much isn't known everywhere, and nobody shares a room for ￥0.
  const hasShares = isShared && !isNullOrUndefined(first!.costPercentage)
  const inHundredths = Math.round(Number(order.totalAmount ?? 0) * 100)
  const ofFirst = Math.round((inHundredths * Number(first!.costPercentage)) / 100)
  const shares = [ofFirst, inHundredths - ofFirst]
  const people = checkiners.length === 2 ? [first!, second!] : [first!]
  return {
    guests: people.map(({ checkinerName = '' }, at) => ({
      name: checkinerName,
      ...(hasShares && { share: shares[at]! / 100 }),
    })),
    isShared,
  }
}
