import type { Member } from '../area.ts'
import type { Flight, Quote } from '../state/flights.ts'
import { arrivalOf, ordersOf, type Order } from '../state/orders.ts'
import { findPerson, rankOf, userRecord } from '../state/people.ts'
import { mayExceedStandard } from '../state/standards.ts'
import { isColleague } from './applications.ts'
import { cityLimit, cityMark, isCovered, isEachJudged, isJudged, takesPlace } from './booking.ts'
import { isOver, takeoffOf, type Sent } from './flight-orders.ts'

/** Those of the travellers who may have this seat. */
export const mayBook = (member: Member, sent: Sent, { flight, cabin }: Quote) =>
  (sent.passengerList ?? []).flatMap(({ userId: id, ...said }) => {
    const { platform, company } = member
    const userId = String(id)
    if (
      !isColleague(platform, company.cid, userId) ||
      !isCovered(member, sent, userId, flight.flightDate, 'FLIGHT')
    )
      return []
    const user = userRecord(platform, findPerson(platform, userId)!, company.cid)
    return { ...said, ...user, isOver: isOver(platform, company.cid, userId, cabin) }
  })

/** Some ranks get nothing above their standard, whoever would agree. */
export const isBarred = ({ platform, company }: Member, userId: string, { cabin }: Quote): boolean =>
  isOver(platform, company.cid, userId, cabin) &&
  !mayExceedStandard(rankOf(platform, userId, company.cid)?.id ?? '')

/** As it is kept: approvers read in the reason that the flight goes elsewhere than the application says. */
export const marked = (member: Member, sent: Sent, { flight }: Quote): Sent => ({
  ...sent,
  cityMark: cityMark('Flight', cityLimit(member, sent.applyId, flight.fromCityName, flight.toCityName)),
})

/** Whatever the client thinks: only the platform knows who has to ask. Changes are never emergencies. */
export const judgedBy =
  (member: Member, sent: Sent, { flight, cabin }: Quote, isChange = false) =>
  (userId: string, costCenterIds: unknown[]): boolean => {
    const { platform, company } = member
    const control = isChange ? 'FLIGHT_CHANGE_APPROVAL_CONTROL' : 'FLIGHT_BOOKING_APPROVAL_CONTROL'
    const why = {
      isOver: isOver(platform, company.cid, userId, cabin),
      cityLimit: cityLimit(member, sent.applyId, flight.fromCityName, flight.toCityName),
      isSpecial:
        isEachJudged(member, sent.processDefName, control) || (!isChange && Number(sent.isEmergency) === 1),
    }
    return isJudged(member, why, costCenterIds)
  }

const local = (time: string): string =>
  `${time.slice(0, 4)}-${time.slice(4, 6)}-${time.slice(6, 8)} ${time.slice(8, 10)}:${time.slice(10, 12)}`

/** What the travellers have already booked for that day; the ticket that is being changed doesn't count. */
const othersThatDay = ({ platform, company }: Member, sent: Sent, { flightDate }: Flight): Order[] =>
  ordersOf(platform).filter(
    (order) =>
      order.cid === company.cid &&
      takesPlace(order) &&
      order.startDate.slice(0, 10) === flightDate &&
      !(sent.ticketNum && order.ticketNum === sent.ticketNum) &&
      (sent.passengerList ?? []).some(({ userId }) => String(userId) === order.replaceUserId),
  )

export const sameRoute = (member: Member, sent: Sent, flight: Flight): Order[] =>
  othersThatDay(member, sent, flight).filter(
    ({ dCityName, aCityName }) => dCityName === flight.fromCityName && aCityName === flight.toCityName,
  )
export const sameTime = (member: Member, sent: Sent, flight: Flight): Order[] =>
  othersThatDay(member, sent, flight).filter(
    (order) => takeoffOf(order) < local(flight.landingTime) && arrivalOf(order) > local(flight.takeoffTime),
  )
