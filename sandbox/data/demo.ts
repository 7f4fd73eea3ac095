/*
 * Fills a platform with the trips, messages and approvals of a demonstration. `demo` merges what
 * the seeds offer and sorts it by day, `add` puts it on the platform, and only then are approvals
 * logged and tickets announced, as both start from records that are already stored. The messages
 * are sorted at the very end, because these steps send them out of order.
 */
import { needsApproval, postAt, tellMaker } from '../rules/approval.ts'
import { findBill } from '../rules/bills.ts'
import { seeds } from '../seeds/index.ts'
import { flightStatus } from '../rules/flight-orders.ts'
import { trainStatus } from '../rules/train-orders.ts'
import { applicationState, type Application } from '../state/applications.ts'
import { HOUR, dayFromNow, stamp } from '../state/clock.ts'
import { log, verdict } from '../state/flows.ts'
import { messagesOf, send } from '../state/messages.ts'
import { orderKind, type Order } from '../state/orders.ts'
import { writeParameter } from '../state/parameters.ts'
import { newId, type Platform } from '../state/platform.ts'
import { add, type Things } from './add.ts'

/**
 * Lists are appended to one another. Objects are merged by key, so a later seed replaces the value
 * of an equal key.
 */
const joined = (known: unknown, more: object): object =>
  Array.isArray(known) ? [...known, ...(more as unknown[])] : { ...(known as object), ...more }

/** What people who try the app find waiting, area by area. README.md tells for whom. */
export function addDemo(platform: Platform): ReturnType<typeof add> {
  // One of the stays waits for its guest's part of the price.
  writeParameter(platform, '1001', 'IS_OVER_STANDARD_SELF_PAY', 'true')
  const added = add(platform, demo())
  const isPast = ({ state }: Application) =>
    state !== applicationState.draft && state !== applicationState.inReview
  for (const application of added.applications.filter(isPast)) recordApproval(platform, application)
  for (const order of added.orders) announceTicket(platform, order)
  messagesOf(platform).sort((one, other) => other.sendDate.localeCompare(one.sendDate))
  return added
}

/**
 * Reads the stamp as a time at UTC+8, and stops at the present so that nothing is dated in the
 * future.
 */
const later = (date: string, hours: number): string =>
  stamp(Math.min(Date.parse(`${date.replace(' ', 'T')}+08:00`) + hours * HOUR, Date.now()))

/** Whatever isn't waiting any more has been judged by somebody, some hours after it was filed. */
function recordApproval(platform: Platform, { cid, id, createDate }: Application): void {
  const bill = findBill(platform, cid, id)!
  // A bill that needs no approval gets neither a log nor a message to its maker.
  if (!needsApproval(platform, bill, bill.costCenters)) return
  const reason = bill.isRejected ? '请改为线上参会' : ''
  const state = bill.isRejected ? verdict.rejected : verdict.agreed
  const flowId = newId(platform)
  let end = createDate
  // The set lets a cost centre named twice be judged once; all centres share one `flowId`.
  for (const costCenterId of new Set(bill.costCenters)) {
    const entry = { flowId, billId: id, costCenterId }
    log(platform, { ...entry, userId: bill.userId, state: verdict.submitted, reason: '', date: createDate })
    // A rejected bill ends after its first step, which `!step` lets through. An agreed one climbs
    // until no approver is left: with two posts, the entries are dated one and two hours after
    // filing.
    for (let step = 0; !step || !bill.isRejected; step++) {
      const approver = postAt(platform, bill, costCenterId, step)?.userList[0]
      if (!approver) break
      const { userId, userCnName: userName } = approver
      end = later(createDate, step + 1)
      log(platform, { ...entry, userId, userName, state, reason, date: end })
    }
  }
  tellMaker(platform, bill, !bill.isRejected, reason, end)
}

const issued: Record<number, [name: string, status: string]> = {
  [orderKind.flight]: ['机票', flightStatus.issued],
  [orderKind.train]: ['火车', trainStatus.issued],
}

function announceTicket(platform: Platform, order: Order): void {
  const [name, status] = issued[order.typeId] ?? []
  // Kinds other than flights and trains have no entry in `issued`, so `name` is undefined and
  // nothing is sent.
  if (!name || order.orderStatus !== status) return
  const { cid, userId, startDate, passengerName, dCityName, aCityName, flightNum } = order
  const way = `${String(dCityName)}-${String(aCityName)} ${String(flightNum)}`
  send(platform, {
    cid,
    userId,
    triggerEvent: `${name}出票成功`,
    newsContent: `${String(passengerName)} ${startDate.slice(0, 10)} ${way} 已出票，请留意出发时间。`,
    sendDate: later(String(order.createDate), 3),
  })
}

function demo(): Things {
  const all: Record<string, object> = {}
  for (const { demo: things } of seeds())
    for (const [name, more] of Object.entries(things?.() ?? {}))
      all[name] = all[name] ? joined(all[name], more) : more
  const { applications = [], orders = [], ...others } = all as Things
  // What is added last stands on top of all lists: the latest trip.
  return {
    ...others,
    applications: applications.toSorted(byDay).map(filedLately),
    orders: orders.toSorted(byDay).map(filedLately),
  }
}

/** What lies far ahead was filed one thing after the other, and not all at the moment in which the platform starts. */
function filedLately<Thing extends { startDate?: string }>(thing: Thing, at: number, all: Thing[]): Thing {
  const isFarAhead = (thing.startDate ?? '') > dayFromNow(7)
  // Of ten things the first is filed 30 hours ago and the last 3 hours ago, so list order and
  // dates agree. `thing` is spread last: a `createDate` of its own wins.
  return isFarAhead ? { createDate: stamp(Date.now() - (all.length - at) * 3 * HOUR), ...thing } : thing
}

/**
 * Things without a start date compare as empty texts and come first, which puts them below the
 * dated ones once added.
 */
const byDay = (one: { startDate?: string }, other: { startDate?: string }): number =>
  (one.startDate ?? '').localeCompare(other.startDate ?? '')
