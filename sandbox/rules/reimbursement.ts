/*
 * Adds up what a member's finished trips have cost and picks those still to be reimbursed.
 * ownTripsOver finds the trips, costsOfTrips joins them to the member's own orders and to a bill,
 * and tripsToReimburse drops those with a bill and sums the rest by kind.
 */
import type { Member } from '../area.ts'
import { applicationsOf, travelsOn } from '../state/applications.ts'
import { orderKind } from '../state/orders.ts'
import { pushesOf } from '../state/pushes.ts'
import { isOver, spentFor, sumOf } from './pushes.ts'

const parts: Record<number, string> = {
  [orderKind.flight]: '机票',
  [orderKind.hotel]: '酒店',
  [orderKind.subsidy]: '补助',
  [orderKind.train]: '火车票',
  [orderKind.car]: '用车',
}

export const ownTripsOver = ({ platform, company, user }: Member) =>
  applicationsOf(platform).filter(
    (application) =>
      application.cid === company.cid && isOver(application) && travelsOn(application, user.userId),
  )

/** What somebody's trips have cost, and the bill on which that stands, once there is one. */
export const costsOfTrips = (member: Member) =>
  ownTripsOver(member).flatMap((application) => {
    const { platform, user } = member
    // Only a push that is done counts as a bill; one in another state leaves the trip among those
    // to reimburse.
    const push = pushesOf(platform).find(
      ({ state, applications }) =>
        state === 'done' && applications.some(({ applyId }) => applyId === application.id),
    )
    const orders = spentFor(platform, application).filter(
      ({ replaceUserId }) => replaceUserId === user.userId,
    )
    // The empty list makes flatMap drop a trip that has no costs for this member.
    return orders.length ? { application, push, orders } : []
  })

/** Those of which nothing has been handed in. */
export const tripsToReimburse = (member: Member) =>
  costsOfTrips(member).flatMap(({ application: { reason, startDate, endDate }, push, orders }) => {
    if (push) return []
    const kinds = [...new Set(orders.map(({ typeId }) => parts[typeId] ?? '其他'))]
    // Kinds missing from parts share one label: 50 and 30 of two such kinds become a single 80.
    const priceInfo = Object.fromEntries(
      kinds.map((kind) => [kind, sumOf(orders.filter(({ typeId }) => (parts[typeId] ?? '其他') === kind))]),
    )
    return { title: reason, from: startDate, to: endDate, total: sumOf(orders), priceInfo }
  })
