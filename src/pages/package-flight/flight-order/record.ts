import type { TravelApply, Traveller } from '@/api/records/application'
import type { FlightBooking } from '@/api/records/flight-booking'
import { chargeToRecord } from '@/components/booking/charge/record'
import { loginContext } from '@/session'
import { accDiv } from '@/utils/commonUtil'
import { seatTotal } from '@/utils/flight/amounts'
import { getTime } from '@/utils/flight/flightUtil'
import { isPaidPrivately, type ChangeChoice, type FlightOrderForm } from './order-form'

export type FlightOrderBill = FlightBooking & Partial<Omit<TravelApply, keyof FlightBooking>>

/** yyyy-MM-dd of yyyyMMddHHmmss */
const dayOf = (time: string): string => `${time.slice(0, 4)}-${time.slice(4, 6)}-${time.slice(6, 8)}`

/** What is sent to each check and to book: for these travellers, which may be fewer than were chosen. */
export function toOrder(
  form: FlightOrderForm,
  travellers: readonly Traveller[] = form.travelApplyUsers,
): FlightOrderBill {
  const { search, flight, cabin, isInter, reasons, userInfo } = form
  const { loginOrgId: cid, loginOrgName: cname, userId } = loginContext()
  const legs = isInter ? (flight.flightInfos ?? []) : []
  const ofLegs = (field: 'flightNum' | 'airlineName' | 'planeType' | 'shareFlightNum' | 'shareAirlineName') =>
    legs.length ? legs.map((leg) => leg[field] ?? '').join(',') : flight[field]
  const extInfo = legs.length
    ? [
        ...(cabin.extInfo ?? []).filter(({ key }) => key !== 'flightInfoItemCount'),
        { key: 'flightInfoItemCount', value: String(legs.length) },
      ]
    : cabin.extInfo

  return {
    ...chargeToRecord(form, travellers),
    cid,
    cname,
    userId,
    userCnName: userInfo?.userCnName,
    orderMobile: userInfo?.mobilePhone,
    orderType: form.change ? 'G' : 'O',
    corpPayType: isPaidPrivately(form) ? 1 : 0,
    paymentFlag: 'N',
    source: flight.source,
    zcid: cabin.zcid,
    patFlag: cabin.patFlag,
    extra: cabin.extra,
    ...(extInfo?.length && { extInfo }),

    totalAmount: seatTotal(cabin, flight, isInter),
    originalPrice: cabin.originalPrice ?? cabin.finallyPrice,
    finallyPrice: cabin.finallyPrice,
    airportPrice: flight.adultAirportPrice,
    fuelPrice: flight.adultFuelPrice,
    internationalTax: cabin.tax,

    flightNum: ofLegs('flightNum'),
    airline: flight.airline,
    airlineName: ofLegs('airlineName'),
    planeType: ofLegs('planeType'),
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
    dCityId: search.from.code,
    aCityId: search.to.code,

    cabin: cabin.cabin || (cabin.clazzInfo ?? []).map((leg) => leg.cabin).join(','),
    cabinName: cabin.cabinGrade,
    discount: accDiv(cabin.discount, 10),
    signPolicy: cabin.signPolicy,
    luggagePolicy: cabin.luggagePolicy,
    refundPolicy: cabin.backPolicy,
    changePolicy: cabin.changePolicy,

    remark: form.remark,
    ...reasons,
    trainPriceCompare: form.trainPriceCompare,
    isBuyInsure: form.isInsured ? 1 : 0,
    ...changeOf(form),
    passengerList: travellers.map((traveller) => ({ ...traveller, userName: traveller.userCnName })),
    ifInternational: isInter ? 1 : 0,
    isInternational: isInter ? 1 : 0,
  }
}

function changeOf({ change, cabin, search }: FlightOrderForm) {
  if (!change) return {}
  const { changeReasonVal, changeRemarkVal, changeReasonCode, freeWillFlag } = change.choice
  return {
    billNum: search.billNum,
    ticketNum: search.ticketNum,
    explain: changeReasonText(change.choice),
    changeReason: changeReasonVal,
    rcExplain: changeRemarkVal,
    changeReasonCode,
    freeWillFlag,
    preChangeFee: cabin.preChangeFee,
  }
}

export const changeReasonText = ({ changeReasonVal, changeRemarkVal }: ChangeChoice): string =>
  [changeReasonVal, changeRemarkVal].filter(Boolean).join('：')
