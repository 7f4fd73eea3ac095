/*
 * Turns a ticket into the search for the flight that is to replace it. The order is read and
 * joined with its traveller, and the result goes into searchFor together with the wanted day, for
 * which bookedDay has a proposal. The route is taken from the order, with the booking data filling
 * in missing city codes.
 */
import type { Id } from '@/api/records/common'
import type { FlightSearch } from '@/api/records/flight-booking'
import type { FlightOrder } from '@/api/records/flight-order'
import { readFlightOrder } from '@/components/order/flight/read'
import { readTravel, searchForAnother, type TicketToChange } from '@/components/order/ticket/another-ticket'
import { getNowFormatDate } from '@/utils/DateUtil'
import { isInternational, flightDataOf } from '@/utils/flight/order'

export const readTicket = async (id: Id) => withTraveller(await readFlightOrder(id))

export function withTraveller(order: FlightOrder): Promise<TicketToChange<FlightOrder>> {
  const { passengerName: userCnName, passengerMobile: mobilePhone, idNumber } = flightDataOf(order)
  return readTravel(order, { userCnName, mobilePhone, idNumber })
}

/** The day of the ticket is proposed, as long as it can be had. */
export function bookedDay({ startDate = '' }: FlightOrder): string {
  // These are compared as text, which works only while both have the same zero-padded form, year
  // first. 2099-05-10 is kept, a past day gives today, and so does a missing date, since '' sorts
  // before everything.
  const [booked, today] = [startDate.slice(0, 10), getNowFormatDate()]
  return booked > today ? booked : today
}

/** Only the day can be another one. The order goes along, so that every later page changes its ticket. */
export function searchFor(ticket: TicketToChange<FlightOrder>, date: string): FlightSearch {
  const { order, passenger } = ticket
  const { dCityName = '', aCityName = '' } = order
  const { fromCity = '', toCity = '' } = flightDataOf(order)
  // The defaults step in only for undefined; a code that is null on the order stays null.
  const { dCityId = fromCity, aCityId = toCity } = order
  // Tickets abroad come with their tax.
  const isNationalCity = isInternational(order)
  const place = (city: string, code: Id) => ({ city, cityName: city, code, cityCode: code, isNationalCity })
  // This is the day of the old ticket, not the wanted one, which goes into searchForAnother.
  // Fields listed after that spread replace its fields of the same name.
  const day = order.startDate?.slice(0, 10) ?? ''
  return {
    ...searchForAnother(ticket, date),
    from: place(dCityName, dCityId),
    to: place(aCityName, aCityId),
    billNum: order.orderNum,
    ticketNum: order.ticketNum,
    id: order.id,
    startDate: day,
    flightDate: day,
    flightNum: order.flightNum,
    adultAirportPrice: order.airportPrice,
    adultFuelPrice: order.fuelPrice,
    applyId: order.applyId,
    reason: order.reason,
    travelType: order.travelType,
    travelTypeId: order.travelTypeId,
    costItemID: order.costItemID,
    passengerUserId: passenger.userId,
    passengerRankId: passenger.rankId,
    startCity: dCityName,
    startCityCode: dCityId,
    endCity: aCityName,
    endCityCode: aCityId,
    isEmergency: order.isEmergency,
  }
}
