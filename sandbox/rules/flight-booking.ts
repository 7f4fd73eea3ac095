import type { Member } from '../area.ts'
import { applicationState, travelsOn, type Application } from '../state/applications.ts'
import { DAY } from '../state/clock.ts'
import type { Flight, Quote } from '../state/flights.ts'
import { orderKind, ordersOf, type Order } from '../state/orders.ts'
import { readParameter } from '../state/parameters.ts'
import { findStation } from '../state/stations.ts'
import { holdsSeat } from '../state/trains.ts'
import { rankOf, findPerson, userRecord } from '../state/people.ts'
import { isColleague } from './applications.ts'
import { findVisibleApplication, hasApprover } from './approval.ts'
import { flightStatus, isOver, takeoffOf, type Sent } from './flight-orders.ts'

const sameCities = 0
const afterApproval = 2

/** What a company says to a flight between other cities than the application's: 1 no, 2 after approval, 3 it's noted. */
export function cityLimit(member: Member, applyId: unknown, start: string, end: string): number {
  const { platform, company } = member
  const application = applyId ? findVisibleApplication(member, String(applyId)) : undefined
  const isOn = readParameter(platform, company.cid, 'CITY_RESERVATION_CONTROL') === 'true'
  if (!application || !isOn) return sameCities
  const allowed = [application.startCity, application.endCity]
  // Trains run between stations.
  const [from, to] = [start, end].map((place) => findStation(place)?.city ?? place) as [string, string]
  if (allowed.includes(from) && allowed.includes(to)) return sameCities
  return Number(readParameter(platform, company.cid, 'CITY_RESERVATION_CONTROL_OPTION') ?? afterApproval)
}

const dayAfter = (date: string, days: number): string =>
  new Date(Date.parse(date.slice(0, 10)) + days * DAY).toISOString().slice(0, 10)

/** Companies have a rule for each. */
type Means = 'FLIGHT' | 'HOTEL' | 'TRAIN'

/** Some days before and after the trip are as good. */
export function isWithinDays(
  { platform, company }: Member,
  { startDate, endDate }: Pick<Application, 'startDate' | 'endDate'>,
  date: string,
  means: Means = 'FLIGHT',
): boolean {
  const days = (name: string): number => Number(readParameter(platform, company.cid, `${name}_${means}`) ?? 0)
  return (
    date >= dayAfter(startDate, -days('APPLY_ADVANCE_DAY')) &&
    date <= dayAfter(endDate, days('APPLY_BACK_DAY'))
  )
}

/** Other companies only ask their people whether they mean it. */
const areDaysBinding = ({ platform, company }: Member, means: Means): boolean =>
  readParameter(platform, company.cid, 'APPLY_STRONGLY_RELATE') === 'true' &&
  readParameter(platform, company.cid, `APPLY_STRONGLY_RELATE_CONTROL_${means}`) === '2'

/** Some ranks travel only on an application in effect, a few days around it at most; in an emergency without one. */
export function isCovered(
  member: Member,
  sent: Pick<Sent, 'applyId' | 'isEmergency'>,
  userId: string,
  date: string,
  means: Means = 'FLIGHT',
): boolean {
  const { platform, company } = member
  if (rankOf(platform, userId, company.cid)?.isApplyRelation !== 1 || Number(sent.isEmergency) === 1)
    return true
  const application = sent.applyId ? findVisibleApplication(member, String(sent.applyId)) : undefined
  if (application?.state !== applicationState.inEffect || application.isCanceledTrip) return false
  return (
    travelsOn(application, userId) &&
    (!areDaysBinding(member, means) || isWithinDays(member, application, date, means))
  )
}

/** Those of the travellers who may have this seat. */
export const mayBook = (member: Member, sent: Sent, { flight, cabin }: Quote) =>
  (sent.passengerList ?? []).flatMap(({ userId: id, ...said }) => {
    const { platform, company } = member
    const userId = String(id)
    if (!isColleague(platform, company.cid, userId) || !isCovered(member, sent, userId, flight.flightDate))
      return []
    const user = userRecord(platform, findPerson(platform, userId)!, company.cid)
    return { ...said, ...user, isOver: isOver(platform, company.cid, userId, cabin) }
  })

/** Whatever the client thinks: only the platform knows who has to ask. Changes are never emergencies. */
export const judgedBy =
  (member: Member, sent: Sent, { flight, cabin }: Quote, isChange = false) =>
  (userId: string, costCenterIds: unknown[]): boolean => {
    const { platform, company, user } = member
    const limit = cityLimit(member, sent.applyId, flight.fromCityName, flight.toCityName)
    const isSpecial =
      isOver(platform, company.cid, userId, cabin) ||
      limit === afterApproval ||
      (!isChange && Number(sent.isEmergency) === 1)
    return isSpecial && hasApprover(platform, { cid: company.cid, userId: user.userId }, costCenterIds)
  }

const { booked, issuing, issued, changing } = flightStatus
const holding: string[] = [booked, issuing, issued, changing]

/** Its traveller can't be elsewhere at that time. */
export const takesPlace = (order: Order): boolean =>
  order.typeId === orderKind.flight ? holding.includes(order.orderStatus) : holdsSeat(order)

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
    (order) =>
      takeoffOf(order) < local(flight.landingTime) &&
      `${order.endDate.slice(0, 10)} ${String(order.landTime)}` > local(flight.takeoffTime),
  )
