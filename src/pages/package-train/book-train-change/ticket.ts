import type { Id } from '@/api/records/common'
import type { TrainSearch } from '@/api/records/train-booking'
import type { TrainOrder } from '@/api/records/train-order'
import { readTravel, searchForAnother, type TicketToChange } from '@/components/order/ticket/another-ticket'
import { trainDataOf, withPlaces } from '@/components/order/train/record'
import { findTicket } from '@/components/order/train/ticket-in-hand'

/** Where the ticket doesn't say in which city it ends, both ends are told by their stations. */
function withRoute(order: TrainOrder): TrainOrder {
  const { departureStationName: from } = trainDataOf(order)
  return order.aCityName ? order : withPlaces({ ...order, dCityName: from ?? order.dCityName })
}

export const readTicket = async (id: Id) => withRoute(await findTicket(id))

export function withTraveller(order: TrainOrder): Promise<TicketToChange<TrainOrder>> {
  const booked = trainDataOf(order).passengerList?.[0]
  return readTravel(order, {
    userCnName: order.passengerName ?? booked?.userCnName,
    mobilePhone: order.passengerMobile ?? booked?.mobilePhone,
    idNumber: order.idNumber ?? booked?.idNumber,
  })
}

/** Only the day can be another one. The order goes along, so that every later page changes its ticket. */
export function searchFor(ticket: TicketToChange<TrainOrder>, date: string): TrainSearch {
  const { order } = ticket
  const { takeoffPort, landingPort } = trainDataOf(order)
  const { dCityName = '', dCityId, aCityName = '', aCityId } = order
  return {
    ...searchForAnother(ticket, date),
    from: { city: dCityName, code: takeoffPort || dCityId, cityCode: dCityId },
    to: { city: aCityName, code: landingPort || aCityId, cityCode: aCityId },
    ticket: order,
  }
}
