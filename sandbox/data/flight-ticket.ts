/*
 * Works out what a flight order that was added, not booked, should say: its flight in the
 * timetable, its amount and its ticket. Nothing here writes to the order; each function returns
 * values for the caller to merge. ticketOf reads the takeoff time and total from the order, so
 * what flightOf and amountOf give must be merged before it runs if the ticket is to agree with
 * them. The two fees are shared, added in one place and taken off in another.
 */
import { applicationsOf } from '../state/applications.ts'
import { stamp } from '../state/clock.ts'
import { findCompany } from '../state/companies.ts'
import { airports, flightAround, usualFare } from '../state/flights.ts'
import type { Order } from '../state/orders.ts'
import { findPerson, userRecord } from '../state/people.ts'
import { newId, type Platform } from '../state/platform.ts'
import { feeTable } from '../rules/flight-fees.ts'
import { day, flightStatus, minute, numberOf } from '../rules/flight-orders.ts'
import { discountFor } from '../rules/flight-standards.ts'

/**
 * amountOf adds both fees and ticketOf takes them off again: a fare of 600 is stored as 680 and
 * read back as 600.
 */
const AIRPORT_FEE = 50
const FUEL_FEE = 30

/** An added flight leaves as the timetable has it, about when it was to; so whoever looks for its number finds it. */
export function flightOf(platform: Platform, order: Order): Partial<Order> {
  const [date, time] = [order.startDate.slice(0, 10), String(order.takeoffTime)]
  const flight = flightAround(platform, [String(order.dCityName), String(order.aCityName), date, time])
  // Without a flight the result is empty, so merging it changes nothing. endDate comes from the
  // landing, so a flight over midnight ends a day later.
  return flight
    ? {
        flightNum: flight.flightNum,
        airlineName: flight.airlineName,
        takeoffTime: minute(flight.takeoffTime),
        landingTime: minute(flight.landingTime),
        endDate: day(flight.landingTime),
        planeType: flight.planeType,
        hasMeal: flight.hasMeal,
      }
    : {}
}

/** What its route usually costs, with the fees. */
export function amountOf({ dCityName, aCityName, discount, totalAmount }: Order): number {
  // The order holds its discount in tenths: 8.5 is passed on as 85.
  const fare = usualFare(dCityName, aCityName, Number(discount) * 10)
  // A route without a fare keeps the order's own total, with no fees added.
  return fare ? fare + AIRPORT_FEE + FUEL_FEE : totalAmount
}

const portOf = (city: unknown) => airports.find((airport) => airport.city === city)
const withTicket: string[] = [flightStatus.issued, flightStatus.refunded, flightStatus.changed]

/** What an added flight says besides, as if it had been booked: its ticket, its rules and who pays for it. */
export function ticketOf(platform: Platform, order: Order): object {
  const person = findPerson(platform, order.replaceUserId)!
  const booker = findPerson(platform, order.userId)!
  // The rank is the traveller's, in the company of the order, not the booker's.
  const { rankId, rankName } = userRecord(platform, person, order.cid)
  const cname = findCompany(platform, order.cid)?.cname
  // Date before time, because this is compared as text with stamp() below.
  const takeoff = `${order.startDate.slice(0, 10)} ${String(order.takeoffTime)}`
  // The amount of a change isn't the price of its ticket.
  const price = Number(order.originalPrice ?? order.totalAmount - AIRPORT_FEE - FUEL_FEE)
  const [from, to] = [portOf(order.dCityName), portOf(order.aCityName)]
  // Refunded and changed tickets keep a number too. An id of 8123 is padded to ten digits and
  // gives 7810000008123; other statuses get empty strings and use up no id.
  const isIssued = withTicket.includes(order.orderStatus)
  return {
    orignalNum: order.orderNum,
    reason: applicationsOf(platform).find(({ id }) => id === order.applyId)?.reason ?? '',
    travelApplyNum: numberOf(platform, order.applyId),
    ticketNum: isIssued ? `781${newId(platform).padStart(10, '0')}` : '',
    ticketStatus: isIssued ? (takeoff < stamp() ? '_50_USED_FLOWN' : '_10_OPEN_FOR_USE') : '',
    source: '1',
    corpPersonType: 0,
    userCnName: booker.userCnName,
    phone: booker.mobilePhone,
    rankName,
    passengerCompName: cname,
    submitCompanyName: cname,
    chaibiaoDiscount: discountFor(rankId, { baseCabin: 'Y' }),
    originalPrice: price,
    dCityId: from?.cityCode,
    aCityId: to?.cityCode,
    alipayType: '公司支付',
    airportPrice: AIRPORT_FEE,
    fuelPrice: FUEL_FEE,
    refundPolicy: JSON.stringify(feeTable('refund', price, takeoff)),
    changePolicy: JSON.stringify(feeTable('change', price, takeoff)),
    signPolicy: '不得签转',
    luggagePolicy: '免费托运行李20公斤',
    orderData: JSON.stringify({
      passengerName: person.userCnName,
      passengerMobile: person.mobilePhone,
      idNumber: person.idNumber,
      idType: '1',
      email: booker.email,
      cname,
      cabin: 'M',
      takeoffPort: from?.port,
      takeoffPortName: from?.portName,
      landingPort: to?.port,
      landingPortName: to?.portName,
      fromTerminal: 'T2',
      toTerminal: 'T1',
      fromCity: order.dCityName,
      toCity: order.aCityName,
      planeType: order.planeType ?? '空客320',
      takeoffTime: order.takeoffTime,
      landingTime: order.landingTime,
      hasMeal: order.hasMeal ?? 'true',
      shareFlag: 'N',
      finallyPrice: price,
      fuelPrice: FUEL_FEE,
      airportPrice: AIRPORT_FEE,
      isBuyInsure: order.isBuyInsure ?? 0,
      extInfo: [],
    }),
  }
}
