import type { Traveller } from '@/api/records/application'
import type { Flight } from '@/api/records/flight'
import type { FlightBooking, FlightSearch, SelectedCabin } from '@/api/records/flight-booking'
import type { FlightOrder } from '@/api/records/flight-order'
import { accDiv } from '@/utils/commonUtil'
import { seatTotal } from '@/utils/flight/amounts'
import { getTime } from '@/utils/flight/flightUtil'
import { flightDataOf } from '@/utils/flight/order'

/** The seat that somebody is about to order, and for whom. */
export interface SeatForm {
  search: FlightSearch
  flight: Flight
  cabin: SelectedCabin
  isInter: boolean
  travelApplyUsers: Traveller[]
  /** Questions about the travellers' papers that were answered by a yes. */
  agreedTo?: string[]
}

/** yyyy-MM-dd of yyyyMMddHHmmss */
const dayOf = (time: string): string => `${time.slice(0, 4)}-${time.slice(4, 6)}-${time.slice(6, 8)}`

/** What an order says of its seat, whoever pays for it. */
export function seatToRecord({ search, flight, cabin, isInter }: SeatForm) {
  const legs = isInter ? (flight.flightInfos ?? []) : []
  const ofLegs = (field: 'flightNum' | 'airlineName' | 'planeType' | 'shareFlightNum' | 'shareAirlineName') =>
    legs.some((leg) => leg[field]) ? legs.map((leg) => leg[field] ?? '').join(',') : flight[field]
  const said = {
    ...(legs.length && { flightInfoItemCount: String(legs.length) }),
    // The order's pages read it there.
    ...(isInter && cabin.tax && { tax: String(cabin.tax) }),
  }
  const extInfo = [
    ...(cabin.extInfo ?? []).filter(({ key }) => !(key in said)),
    ...Object.entries(said).map(([key, value]) => ({ key, value })),
  ]

  return {
    source: flight.source,
    zcid: cabin.zcid,
    patFlag: cabin.patFlag,
    extra: cabin.extra,
    ...(extInfo.length && { extInfo }),

    totalAmount: seatTotal(cabin, flight, isInter),
    originalPrice: cabin.originalPrice,
    originPrice: cabin.finallyPrice,
    finallyPrice: cabin.finallyPrice,
    initTicketPrice: cabin.initTicketPrice,
    standardPrice: cabin.standardPrice,
    serviceFee: cabin.serviceFee,
    awardPricing: cabin.awardPricing,
    airportPrice: flight.adultAirportPrice,
    fuelPrice: flight.adultFuelPrice,
    internationalTax: cabin.tax,

    flightNum: ofLegs('flightNum'),
    airline: flight.airline,
    airlineName: ofLegs('airlineName'),
    planeType: ofLegs('planeType'),
    vipFlight: cabin.isVipCabin,
    explain: flight.explain,
    shareFlag: flight.shareFlag,
    shareFlightNum: ofLegs('shareFlightNum'),
    shareAirlineName: ofLegs('shareAirlineName'),
    hasMeal: flight.hasMeal,
    stops: flight.stops,
    stopDesc: flight.stopDesc,
    flightDate: dayOf(flight.takeoffTime),
    landingDate: dayOf(flight.landingTime),
    takeoffTime: getTime(flight.takeoffTime),
    landingTime: getTime(flight.landingTime),
    takeoffPort: flight.takeoffPort,
    takeoffPortName: flight.takeoffPortName,
    landingPort: flight.landingPort,
    landingPortName: flight.landingPortName,
    fromTerminal: flight.fromTerminal,
    toTerminal: flight.toTerminal,
    fromCity: flight.fromCity,
    toCity: flight.toCity,
    startCity: flight.fromCityName || search.from.cityName,
    endCity: flight.toCityName || search.to.cityName,
    dCityId: search.from.code || flight.fromCity,
    aCityId: search.to.code || flight.toCity,

    cabin: cabin.cabin || (cabin.clazzInfo ?? []).map((leg) => leg.cabin).join(','),
    cabinName: cabin.cabinGrade,
    discount: accDiv(cabin.discount, 10),
    signPolicy: cabin.signPolicy,
    luggagePolicy: cabin.luggagePolicy,
    refundPolicy: cabin.backPolicy,
    changePolicy: cabin.changePolicy,
    ifInternational: isInter ? 1 : 0,
    isInternational: isInter ? 1 : 0,
  } satisfies Partial<FlightBooking>
}

/** Where airlines reach whoever books, and the paper: abroad the passport, otherwise the identity card. */
export const bookerToRecord = (booker: Partial<Traveller> = {}) =>
  ({
    passengerType: 'ADULT',
    orderMobile: booker.mobilePhone,
    email: booker.email,
    idType: booker.idType || '0',
    idNumber: booker.idNumber,
  }) satisfies Partial<FlightBooking>

/** By what the order of a flight is known again. Of one with transfers it may name the first number, or all of them. */
export const traceOf = ({ flightNum = '', flightDate: startDate, takeoffTime }: FlightBooking) =>
  flightNum.includes(',') ? { startDate, takeoffTime } : { startDate, flightNum }

/** The same with its fare: somebody may have taken another one of this flight on a second phone. */
export const fareOf = (order: FlightBooking) => ({
  ...traceOf(order),
  cabinName: order.cabinName,
  finallyPrice: order.finallyPrice,
})
/** An order, with the price that was booked. */
export const withFare = async (order: FlightOrder) => ({
  ...order,
  finallyPrice: flightDataOf(order).finallyPrice,
})
