/*
 * Decides which trips can have their costs handed over for reimbursement, records each such push,
 * and carries its outcome back to orders and trips. The spent orders of a trip are the base: who
 * is left to push, and what `judge` lets through, is worked out from them on every call. `push`
 * checks nothing itself, so `judge` has to come first. Between the two ends stands the platform's
 * list of pushes, newest first; a push starts as running, and once it is done or failed `settle`
 * copies that onto its orders and applications.
 */
import type { Member } from '../area.ts'
import { applicationsOf, applicationState, travelsOn, type Application } from '../state/applications.ts'
import { hasSnapshot } from '../state/attachments.ts'
import { dayFromNow, stamp } from '../state/clock.ts'
import { isPrivate, privateFeeOf } from '../state/fee-status.ts'
import { later } from '../state/later.ts'
import { approvalStatus, orderKind, ordersOf, type Order } from '../state/orders.ts'
import { readParameter } from '../state/parameters.ts'
import { newId, type Platform } from '../state/platform.ts'
import { pushesOf, reimbursementSystemOf, type Push } from '../state/pushes.ts'
import { travelTypesOf } from '../state/travel-types.ts'
import { flightStatus } from './flight-orders.ts'
import { hotelStatus } from './hotel-orders.ts'
import { trainStatus } from './train-orders.ts'

/** In these states nobody has been charged. What was given back or changed was paid, and its refund counts, too. */
const unspent: Record<number, readonly string[]> = {
  [orderKind.flight]: [flightStatus.booked, flightStatus.cancelled, flightStatus.notIssued],
  [orderKind.hotel]: [hotelStatus.inReview, hotelStatus.full, hotelStatus.cancelled],
  [orderKind.train]: [trainStatus.held, trainStatus.notIssued, trainStatus.inReview, trainStatus.cancelled],
  [orderKind.car]: ['705', '706'],
}

/** The company has paid it, or owes it to the traveller. */
const isSpent = (order: Order): boolean =>
  !order.corpPayType &&
  !isPrivate(order) &&
  order.aprvStatus === approvalStatus.agreed &&
  !unspent[order.typeId]?.includes(order.orderStatus)

/** What the company bears of it: people may have paid a part themselves. */
export const amountOf = (order: Order): number =>
  Number(order.comPayAmount ?? order.totalAmount) - privateFeeOf(order)

/**
 * Each amount is rounded to whole cents before adding, so that fractions don't pile up: 0.1 and
 * 0.2 become 10 and 20, and their sum 30 / 100 gives 0.3.
 */
const cents = (amount: unknown): number => Math.round(Number(amount) * 100)
export const sumOf = (orders: Order[]): number =>
  orders.reduce((sum, order) => sum + cents(amountOf(order)), 0) / 100

/**
 * Without `kinds`, or with an empty list, orders of every kind count. Kinds may come as text,
 * hence the conversion to numbers. Sorting works on the filtered copy and leaves the platform's
 * own order alone.
 */
export const spentFor = (platform: Platform, { id, cid }: Application, kinds?: unknown[]): Order[] =>
  ordersOf(platform)
    .filter(
      (order) =>
        order.applyId === id &&
        order.cid === cid &&
        isSpent(order) &&
        (!kinds?.length || kinds.map(Number).includes(order.typeId)),
    )
    .sort((one, other) => one.startDate.localeCompare(other.startDate))

/** The latest word on somebody's costs of a trip. */
const pushOf = (platform: Platform, applyId: string, userId?: string): Push | undefined =>
  pushesOf(platform).find(
    ({ state, applications }) =>
      state !== 'withdrawn' &&
      applications.some(
        (pushed) => pushed.applyId === applyId && (!userId || pushed.userIds.includes(userId)),
      ),
  )

/**
 * A closed trip is over whatever its dates say; one in effect is over from the day after its end,
 * so a trip that ends today has to wait until tomorrow.
 */
export const isOver = ({ state, endDate, isCanceledTrip }: Application): boolean =>
  !isCanceledTrip &&
  (state === applicationState.closed ||
    (state === applicationState.inEffect && endDate.slice(0, 10) < dayFromNow(0)))

/**
 * As text, since these are compared with `replaceUserId` and with the `userIds` of pushes.
 */
const travellerIds = ({ travelApplyUsers }: Application): string[] =>
  travelApplyUsers.map(({ userId }) => String(userId))

/** Who still has something to hand over: nothing of theirs has gone yet, or something came later. */
export function travellersLeft(platform: Platform, application: Application): string[] {
  const orders = spentFor(platform, application)
  return travellerIds(application).filter((userId) => {
    const own = orders.filter(({ replaceUserId }) => replaceUserId === userId)
    // A failed push sets `reimburseStatus` back to 0, which opens the order again just like one
    // that was never pushed.
    const isOpen = own.some(({ reimburseStatus }) => !reimburseStatus)
    // Somebody without orders of their own stays on the list until their latest push is done.
    // Somebody with orders is off it as soon as all of these are handed over, and back on it when
    // another one is spent. While a push is still running its travellers remain.
    return isOpen || (!own.length && pushOf(platform, application.id, userId)?.state !== 'done')
  })
}

export const mayPush = ({ userId, appointManId }: Application, asking: string): boolean =>
  [userId, String(appointManId ?? '')].includes(asking)

/** Trips that are over and not handed over yet: those that somebody made, looks after, or was on. */
export const unpushed = ({ platform, company, user }: Member, applyType = 0): Application[] =>
  applicationsOf(platform).filter(
    (application) =>
      application.cid === company.cid &&
      application.applyType === applyType &&
      isOver(application) &&
      (mayPush(application, user.userId) || travelsOn(application, user.userId)) &&
      travellersLeft(platform, application).length > 0,
  )

/** What a push looks like from one of its applications, or from one of the travellers. */
export function pushStateOf(platform: Platform, application: Application, userId?: string) {
  // With `userId` this is the latest push that includes that traveller, without it the latest one
  // for the trip, whoever it covers.
  const push = pushOf(platform, application.id, userId)
  const pushed = push?.applications.find(({ applyId }) => applyId === application.id)
  // A push of some travellers only is their own affair.
  const isTheirs = userId || travellerIds(application).every((one) => pushed?.userIds.includes(one))
  if (!push || !isTheirs) return { pushStatus: 0, pushRejectReason: '' }
  return {
    pushStatus: Number(push.state === 'running'),
    pushRejectReason: push.state === 'failed' ? push.rejectReason : '',
    ...(push.isAutomatic ? { pushAccountType: 0 } : {}),
  }
}

/** How many trips still ask for something: one that is on its way stays on the list, marked. */
export const countUnpushed = (member: Member): number =>
  unpushed(member).filter((application) => !pushStateOf(member.platform, application).pushStatus).length

/**
 * Anything but the exact text 'true' counts as off, a missing parameter included.
 */
const isOn = (platform: Platform, cid: string, name: string): boolean =>
  readParameter(platform, cid, name) === 'true'

/**
 * The values are the texts 'true' and 'false', not booleans.
 */
export const settingsOf = (platform: Platform, { cid }: Application) =>
  Object.fromEntries(
    ['IS_MERGE_PUSH_ACCOUNT', 'IS_TRAVEL_BUDGET_PRE_CONTROLLED', 'IS_ACCOUNT_AUTOPASST_CONTROL'].map(
      (name) => [name, String(isOn(platform, cid, name))],
    ),
  )

/** Pushes without bookings that each type of trip may have in a month. */
export const PUSHES_A_MONTH = 3
export function pushesLeft({ platform, company, user }: Member, travelTypeId: string): number {
  const month = stamp().slice(0, 7)
  // Failed and withdrawn pushes don't use up the month. A push of several trips counts for the
  // type of its first one, as in `judge`. With two such pushes this month 3 - 2 = 1 is left.
  const counted = pushesOf(platform).filter(
    ({ cid, userId, state, pushTime, applications, orderIds }) =>
      cid === company.cid &&
      userId === user.userId &&
      (state === 'running' || state === 'done') &&
      pushTime.startsWith(month) &&
      applicationsOf(platform).some(
        ({ id, travelTypeId: type }) => id === applications[0]?.applyId && String(type) === travelTypeId,
      ) &&
      !ordersOf(platform).some(({ id, typeId }) => orderIds.includes(id) && typeId !== orderKind.subsidy),
  )
  return Math.max(0, PUSHES_A_MONTH - counted.length)
}

/** `question`: it may go if the user agrees. */
export type Verdict = { refusal: string } | { question: string } | undefined

interface Wanted {
  applyId: string | number
  orderIdList?: (string | number)[]
}

/** Whether costs may be handed over. Who hasn't seen the orders yet names none: then only the trip itself counts. */
export function judge(member: Member, wanted: Wanted[]): Verdict {
  const { platform, company, user } = member
  const refuse = (refusal: string) => ({ refusal })
  if (!wanted.length) return refuse('请选择申请单')
  // Keeps the order of `wanted`, so that `at` below fits both lists. An unknown trip, or one of
  // another company, becomes undefined and is refused in the loop; past the loop all of them
  // exist.
  const applications = wanted.map(({ applyId }) =>
    applicationsOf(platform).find(({ id, cid }) => id === String(applyId) && cid === company.cid),
  )
  for (const [at, application] of applications.entries()) {
    if (!application || !isOver(application)) return refuse('该申请单不可推单')
    if (!mayPush(application, user.userId)) return refuse('您不是制单人，无法推单报销')
    if (!travellersLeft(platform, application).length) return refuse(`“${application.reason}”已推单`)
    // This sees a running push that covers all travellers. One that covers only some shows through
    // the orders it holds, further down.
    if (pushStateOf(platform, application).pushStatus) return refuse(`“${application.reason}”已在推送中`)
    const named = (wanted[at]!.orderIdList ?? []).map(String)
    const known = spentFor(platform, application)
    for (const id of named) {
      // An order that the user saw may since have been cancelled, become private or moved to
      // another trip; then it is no longer among the spent ones.
      const order = known.find((one) => one.id === id)
      if (!order) return refuse('订单已变更，请刷新后重试')
      // `reimburseStatus` is set only when a push is done, so orders of a running one have to be
      // looked up in the pushes.
      if (order.reimburseStatus || isOnItsWay(platform, id))
        return refuse(`“${application.reason}”的订单已由他人推单`)
    }
    // Subsidies need no picture, but the application itself does.
    const bookings = known.filter(({ id, typeId }) => named.includes(id) && typeId !== orderKind.subsidy)
    const isPictured = [application, ...bookings].every(({ id }) => hasSnapshot(platform, id))
    if (named.length && isOn(platform, company.cid, 'IS_ORDER_SCREEN_SHOT_CONTROL') && !isPictured)
      return refuse('申请单及所有订单需截图才可报销，请先截图')
  }
  if (applications.length > 1 && isOn(platform, company.cid, 'IS_MERGE_PUSH_ACCOUNT')) {
    const types = new Set(applications.map((application) => application!.travelTypeId))
    if (types.size > 1) return refuse('请选择相同出差类别的申请单合并推单')
  }
  const ids = wanted.flatMap(({ orderIdList = [] }) => orderIdList.map(String))
  const isWithoutBookings = ordersOf(platform).every(
    ({ id, typeId }) => !ids.includes(id) || typeId === orderKind.subsidy,
  )
  const type = String(applications[0]!.travelTypeId)
  // Without any named orders `isWithoutBookings` is true as well, so `ids.length` keeps the
  // monthly limit out of the first look at a trip.
  if (ids.length && isWithoutBookings && !pushesLeft(member, type))
    return refuse(
      `本月“${travelTypesOf(platform).find(({ id }) => id === type)?.paramValue}”的推单次数已用完`,
    )
  // Orders that still wait for approval aren't spent yet and would be left out of the sum, which
  // is why the user is asked rather than refused.
  const waiting = ordersOf(platform).filter(
    ({ applyId, aprvStatus }) =>
      aprvStatus === approvalStatus.waiting && applications.some((one) => one!.id === applyId),
  )
  return waiting.length
    ? { question: `有${waiting.length}笔订单仍在审批，不会计入本次报销，是否继续？` }
    : undefined
}

const isOnItsWay = (platform: Platform, orderId: string): boolean =>
  pushesOf(platform).some(({ state, orderIds }) => state === 'running' && orderIds.includes(orderId))

/** What a bill covers counts as handed over, until it is taken back. */
export function settle(platform: Platform, { applications, orderIds, state }: Push): void {
  // Every state but 'done' clears the marks, so the same call serves success and failure.
  const isDone = state === 'done'
  for (const order of ordersOf(platform)) {
    if (!orderIds.includes(order.id)) continue
    // Each order gets the bill number of its own trip, as one push may carry several.
    const bill = applications.find(({ applyId }) => applyId === order.applyId)?.ywId
    Object.assign(order, {
      reimburseStatus: Number(isDone),
      push: Number(isDone),
      ywBillId: isDone ? bill : '',
    })
  }
  for (const { applyId } of applications) {
    const application = applicationsOf(platform).find(({ id }) => id === applyId)
    if (!application) continue
    // Whole means that the latest push of each traveller is done. With two travellers and only the
    // first one's push done, the trip gets '2'; when the second one's is done too, '1'.
    const isWhole = travellerIds(application).every((one) => pushOf(platform, applyId, one)?.state === 'done')
    const isPart = pushesOf(platform).some(
      (push) => push.state === 'done' && push.applications.some((one) => one.applyId === applyId),
    )
    application.orderReimburseStatus = isWhole ? '1' : isPart ? '2' : '0'
    application.reiType = Number(isWhole)
  }
}

/** The reimbursement system takes its time, and may refuse in the end. */
export function push({ platform, company, user }: Member, orders: Order[], all: [string, string[]][]): void {
  const isMerged = isOn(platform, company.cid, 'IS_MERGE_PUSH_ACCOUNT')
  // The first trip takes this number in either case. Three trips share it when merged; otherwise
  // the second and third get numbers of their own.
  const shared = `BX${newId(platform)}`
  const pushed: Push = {
    cid: company.cid,
    userId: user.userId,
    applications: all.map(([applyId, userIds], at) => ({
      applyId,
      userIds,
      ywId: isMerged || !at ? shared : `BX${newId(platform)}`,
    })),
    orderIds: orders.map(({ id }) => id),
    pushTime: stamp(),
    state: 'running',
  }
  // Goes to the front, because `pushOf` takes the first match as the latest.
  pushesOf(platform).unshift(pushed)
  // Read when the push sets out, so its outcome is already fixed here and a later change of these
  // settings doesn't reach it.
  const { refusal, ms } = reimbursementSystemOf(platform)
  later(platform, ms, () => {
    // The state has to change before `settle` runs, which reads it from this object and, through
    // `pushOf`, from the list that holds the same object.
    Object.assign(pushed, refusal ? { state: 'failed', rejectReason: refusal } : { state: 'done' })
    settle(platform, pushed)
  })
}
