import type { Member } from '../area.ts'
import { applicationState, travelsOn, type Application } from '../state/applications.ts'
import { dayFromNow } from '../state/clock.ts'
import { findOrder, isTheirs, orderKind, ordersOf, type Order } from '../state/orders.ts'
import { findVisibleApplication, findVisibleBill } from './approval.ts'
import { flightStatus } from './flight-orders.ts'

/** An order is there for who booked it, who travels, who approves it, and whoever may see its application. */
export function findVisibleOrder(member: Member, id: unknown): Order | undefined {
  const order = findOrder(member.platform, member.company.cid, id)
  const isSeen =
    order &&
    (isTheirs(order, member.user.userId) ||
      !!findVisibleBill(member, order.id) ||
      (!!order.applyId && !!findVisibleApplication(member, order.applyId)))
  return isSeen ? order : undefined
}

export const ownOrders = ({ platform, company, user }: Member): Order[] =>
  ordersOf(platform).filter((order) => order.cid === company.cid && isTheirs(order, user.userId))

/** Only who booked an order, or travels on it, may change it. */
export const findOwnOrder = (member: Member, id: string): Order | undefined =>
  ownOrders(member).find((order) => order.id === id)

const { inReview, inEffect, closed } = applicationState

const billTypes = {
  [orderKind.flight]: '10003',
  [orderKind.hotel]: '10002',
  [orderKind.subsidy]: '10007',
  [orderKind.train]: '10004',
  [orderKind.car]: '10006',
  [orderKind.recuperation]: '10017',
}

/** As applications list their orders: there `cid` is the order itself. */
export const rowOfApplication = (order: Order) => ({
  ...order,
  type: billTypes[order.typeId],
  cid: order.id,
  billId: order.id,
  orderTitle: order.hotelName ?? '',
  startCity: order.dCityName,
  endCity: order.aCityName,
  userOtherId: order.replaceUserId,
  userCnName: order.passengerName,
})

/** Subsidies are entered for an application; nobody forgets it there. */
export const isUnlinked = ({ applyId, typeId }: Order): boolean => !applyId && typeId !== orderKind.subsidy

/** A room that nobody has paid yet, a seat that is only held. */
export const isPending = ({ typeId, orderStatus }: Order): boolean =>
  (typeId === orderKind.hotel && orderStatus === '2') || (typeId === orderKind.train && orderStatus === '0')

/** The company has left it to the traveller to pay it. */
export const isToPayPrivately = ({ corpPersonStatus }: Order): boolean => corpPersonStatus === 0

/** Of flights, the states in which nobody flies on them any more. */
const gone: string[] = [
  flightStatus.cancelled,
  flightStatus.notIssued,
  flightStatus.refunded,
  flightStatus.changed,
  flightStatus.notChanged,
]

export const isToTravel = ({ startDate, typeId, orderType, orderStatus }: Order): boolean =>
  typeId !== orderKind.subsidy &&
  orderType !== 'T' &&
  !gone.includes(orderStatus) &&
  startDate.slice(0, 10) >= dayFromNow(0)

/** An order is linked to a trip on which its traveller goes, and which is not over for the platform. */
export const canHold = (application: Application, order: Order): boolean =>
  ([inReview, inEffect, closed] as number[]).includes(application.state) &&
  !application.isCanceledTrip &&
  travelsOn(application, order.replaceUserId)
