import type { Member } from '../area.ts'
import { kindOf } from '../kinds/index.ts'
import { applicationState, travelsOn, type Application } from '../state/applications.ts'
import { dayFromNow, stamp } from '../state/clock.ts'
import { isFeeInReview } from '../state/fee-status.ts'
import { logEnd, verdict } from '../state/flows.ts'
import { followedOf } from '../state/followers.ts'
import { approvalStatus, findOrder, isTheirs, orderKind, ordersOf, type Order } from '../state/orders.ts'
import type { Platform } from '../state/platform.ts'
import { findVisibleApplication, findVisibleBill } from './approval.ts'

/** An order is there for who booked it, who travels, who approves it or follows them, and whoever may see its application. */
export function findVisibleOrder(member: Member, id: unknown): Order | undefined {
  const order = findOrder(member.platform, member.company.cid, id)
  const isSeen =
    order &&
    (isTheirs(order, member.user.userId) ||
      followedOf(member.platform, member.user.userId).includes(order.replaceUserId) ||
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

/** As applications list their orders: there `cid` is the order itself. */
export const rowOfApplication = (order: Order) => ({
  ...order,
  type: kindOf(order).billType(order),
  cid: order.id,
  billId: order.id,
  orderTitle: order.hotelName ?? '',
  startCity: order.dCityName,
  endCity: order.aCityName,
  userOtherId: order.replaceUserId,
  userCnName: order.passengerName,
})

/** As the checks before a booking list what collides with it: without number, seat and state, and its times in `orderData` only. */
export const rowOfConflict = (order: Order) => {
  const { id, typeId, passengerName, dCityName, aCityName, startDate, orderData } = order
  return { id, typeId, passengerName, dCityName, aCityName, startDate, orderData }
}

const DAYS_AT_HAND = 30

/** Past years go to the archive, though not what has only just ended. */
export const isArchived = ({ endDate }: Order): boolean =>
  endDate.slice(0, 4) < stamp().slice(0, 4) && endDate.slice(0, 10) < dayFromNow(-DAYS_AT_HAND)

/** Lists say whose orders they want: 0 those that the company pays, 1 those of people themselves. */
export const paidAs =
  ({ corpPayType: wanted = '' }: Record<string, unknown>) =>
  ({ corpPayType }: Order): boolean =>
    ['', String(corpPayType)].includes(String(wanted))

/** What others have booked for somebody is found by the telephone number that he or she has today. */
export const foundBy =
  ({ passengerMobile }: Record<string, unknown>, { user }: Member) =>
  ({ userId }: Order): boolean =>
    userId === user.userId || passengerMobile === undefined || passengerMobile === user.mobilePhone

/** Private trips need no application, and subsidies are entered for one. */
export const isUnlinked = ({ applyId, typeId, corpPayType }: Order): boolean =>
  !applyId && !corpPayType && typeId !== orderKind.subsidy

export const isUnpaid = (order: Order): boolean => kindOf(order).isUnpaid?.(order) ?? false

export const isToTravel = (order: Order): boolean =>
  order.orderType !== 'T' && !kindOf(order).hasEnded(order) && order.startDate.slice(0, 10) >= dayFromNow(0)

function giveUp(platform: Platform, order: Order): void {
  order.aprvStatus = approvalStatus.cancelled
  kindOf(order).cancel!(platform, order)
}

/** Only who booked it gives it up, while it still waits for somebody. */
export function cancelOrder({ platform, company, user }: Member, id: unknown): boolean {
  const order = findOrder(platform, company.cid, id)
  if (order?.userId !== user.userId || !kindOf(order).canBeCancelled?.(order)) return false
  giveUp(platform, order)
  logEnd(platform, order, verdict.cancelled)
  return true
}

/** Nobody agrees to what has begun: whoever looks at it closes it, and reads why. A fee is agreed to afterwards, too. */
export function closeLate(member: Member, id: unknown): string {
  const order = findVisibleOrder(member, id)
  const { startOf, closedBecause = '', cancel } = order ? kindOf(order) : {}
  if (order?.aprvStatus !== approvalStatus.waiting || isFeeInReview(order)) return ''
  if (!startOf || !cancel || startOf(order) > stamp()) return ''
  giveUp(member.platform, order)
  return closedBecause
}

/** An order is linked to a trip on which its traveller goes, and which is not over for the platform. */
export const canHold = (application: Application, order: Order): boolean =>
  ([inReview, inEffect, closed] as number[]).includes(application.state) &&
  !application.isCanceledTrip &&
  travelsOn(application, order.replaceUserId)
