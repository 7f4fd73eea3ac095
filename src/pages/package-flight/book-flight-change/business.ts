/*
 * Prepares the change of a ticket: `readTicket` gathers the order, its passenger and its
 * application, and `searchFor` turns them into a flight search for another day. Route and
 * passenger are taken from the order, and its own data travel along in the search. The later pages
 * thus have the old ticket at hand without reading it again.
 */
import httpService from '@/api'
import type { TravelApply, Traveller } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import type { FlightSearch } from '@/api/records/flight-booking'
import type { FlightOrder } from '@/api/records/flight-order'
import { readFlightOrder } from '@/components/order/flight/read'
import { loginContext } from '@/session'
import { defaultCalendar } from '@/utils/common'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { orderDataOf } from '@/utils/flight/order'

/** The ticket that is to be changed, who flies with it, and for which application. */
export interface TicketInHand {
  order: FlightOrder
  passenger: Traveller
  application?: TravelApply
}

export async function readTicket(id: Id): Promise<TicketInHand> {
  // The order has to come first: it names the person and the application that are read next, side
  // by side.
  const order = await readFlightOrder(id)
  const { replaceUserId, cid, applyId } = order
  // A profile that can't be read is done without, since the order knows the passenger's name. A
  // failed read of the application, however, fails the whole; an order without `applyId` doesn't
  // ask for one.
  const [user, application] = await Promise.all([
    httpService.getInfoByUserIdAndCid({ userId: replaceUserId!, cid }).catch(() => undefined),
    isNullOrUndefined(applyId) ? undefined : httpService.getTravelApplyById({ id: applyId }),
  ])
  const { passengerName, passengerMobile, idNumber } = orderDataOf(order)
  // The order's data are spread over the profile, so that name, phone and document number are
  // those of the ticket, even where the profile says otherwise.
  return {
    order,
    passenger: {
      ...(user?.data as Traveller | null | undefined),
      userId: replaceUserId!,
      userCnName: passengerName,
      mobilePhone: passengerMobile,
      idNumber,
    },
    application: application?.data ?? undefined,
  }
}

/** Only the day can be another one. The order goes along, so that every later page changes its ticket. */
export function searchFor({ order, passenger, application }: TicketInHand, date: string): FlightSearch {
  const { dCityName = '', dCityId = '', aCityName = '', aCityId = '' } = order
  // One name and one code fill both pairs of fields that a city has.
  const place = (city: string, code: Id) => ({ city, cityName: city, code, cityCode: code })
  // The day of the old flight, cut from the moment: '2024-05-02 08:30:00' gives '2024-05-02'. It
  // goes into `startDate` and `flightDate`, while `date` holds the new day.
  const day = order.startDate?.slice(0, 10) ?? ''
  return {
    from: place(dCityName, dCityId),
    to: place(aCityName, aCityId),
    date,
    passengers: [passenger],
    isBookOther: !looseEqual(passenger.userId, loginContext().userId),
    applyOrder: application,
    canSelectStartDate: defaultCalendar.startDate,
    canSelectEndDate: defaultCalendar.endDate,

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
