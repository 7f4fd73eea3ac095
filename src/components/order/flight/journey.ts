import type { FlightLeg } from '@/api/records/flight'
import type { FlightOrder } from '@/api/records/flight-order'
import type { Timetable } from '@/components/booking/leg-view/legs'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { allowedFare, convertCabinName, fareText } from '@/utils/flight/flightUtil'
import { isInternational, flightDataOf, legsIn } from '@/utils/flight/order'

/** The flight of an order, with its legs where one changes planes. */
export function journeyOf(order: FlightOrder): Timetable & { flightInfos?: FlightLeg[] } {
  const data = flightDataOf(order)
  return {
    ...data,
    airlineName: order.airlineName,
    flightNum: order.flightNum,
    fromCityName: order.dCityName,
    toCityName: order.aCityName,
    flightDate: order.startDate,
    takeoffTime: order.takeoffTime,
    landingDate: order.endDate,
    landingTime: data.landingTime,
    isInternational: isInternational(order),
    stops: data.stopoverCity ? 1 : order.stops,
    stopDesc: data.stopoverCity || order.stopDesc,
    flightInfos: legsOf(order),
  }
}

/** Only journeys abroad name them. */
export const legsOf = (order: Pick<FlightOrder, 'orderData' | 'exDataMap'>): (FlightLeg & Timetable)[] =>
  legsIn(flightDataOf(order))

/** "经济舱 6.5折". Abroad there are no full fares to compare with. */
export const cabinOf = (order: FlightOrder): string =>
  [order.cabinName, isInternational(order) ? '' : fareText(order.discount)].filter(Boolean).join(' ')

/** "经济舱 | 8.5折": up to which discount the traveller may book such a seat. Abroad the class alone counts. */
export function standardOf(order: FlightOrder): string {
  const { cabinName, chaibiaoDiscount } = order
  if (!cabinName || isNullOrUndefined(chaibiaoDiscount)) return '- -'
  const limit = isInternational(order) ? '' : allowedFare(chaibiaoDiscount)
  return [convertCabinName(cabinName), limit].filter(Boolean).join(' | ')
}
