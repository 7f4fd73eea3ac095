import type { Member } from '../area.ts'
import { kindOf } from '../kinds/index.ts'
import { flowsOf, logEnd, logOf, verdict } from '../state/flows.ts'
import { newPayment, type Payment } from '../state/cashier.ts'
import { stamp } from '../state/clock.ts'
import { CONVERTED, feeOf, feeStatus, isFeeInReview, isWhole, TAKEN_OVER } from '../state/fee-status.ts'
import { approvalStatus, orderKind, ordersOf, type Order } from '../state/orders.ts'
import { readParameter } from '../state/parameters.ts'
import type { Platform } from '../state/platform.ts'
import { ownOrders } from './orders.ts'
import { debtOf, hasFailed, isSettled } from './private-debts.ts'

/** What the company doesn't bear of its orders: fees of changes and refunds, and what people have taken over themselves. */

const { flight, hotel, train, recuperation } = orderKind
/** A refund or change that has gone through. */
const done: Partial<Record<number, string[]>> = {
  [flight]: ['50202', '40000'],
  [hotel]: ['10'],
  [train]: ['5', '1'],
  [recuperation]: ['10'],
}

/** Whoever agrees to a refund or a change agrees to what it costs. */
const isAgreedTo = (platform: Platform, { id }: Order): boolean =>
  logOf(platform).some(({ billId, state }) => billId === id && state === verdict.agreed)

/** Undefined where the company pays it all. */
function feeStatusOf(platform: Platform, order: Order): number | undefined {
  const { cid, corpPersonStatus, corpPayType, typeId, orderStatus } = order
  if (corpPersonStatus !== undefined) return corpPersonStatus as number
  const isLeft =
    readParameter(platform, cid, 'ENABLE_OOTPF_REFUND_CHANGE') === 'true' &&
    !corpPayType &&
    feeOf(order) > 0 &&
    !!done[typeId]?.includes(orderStatus) &&
    !isAgreedTo(platform, order)
  return isLeft ? feeStatus.open : undefined
}

/** That of the booking: an order names only the one that it derives from, which may be a change. */
function numberOf(platform: Platform, { orignalNum, orderNum }: Order): string {
  if (!orignalNum || orignalNum === orderNum) return orderNum
  const change = ordersOf(platform).find((one) => one.orderType === 'G' && one.orderNum === orignalNum)
  return change ? numberOf(platform, change) : String(orignalNum)
}

/** All that its traveller has under the same number. */
const bookingOf = (platform: Platform, order: Order): Order[] =>
  ordersOf(platform).filter(
    (one) =>
      one.cid === order.cid &&
      one.replaceUserId === order.replaceUserId &&
      numberOf(platform, one) === numberOf(platform, order),
  )

const rowOf = (platform: Platform, order: Order) => ({
  ...order,
  orderNum: numberOf(platform, order),
  aprvstatus: order.aprvStatus,
  hotelRoomType: order.hotelRoomType ?? 0,
  ...(order.typeId === recuperation && { personPayAmount: feeOf(order) || order.totalAmount }),
})

const tabs: Record<string, number[]> = {
  1: [feeStatus.open],
  2: [feeStatus.inReview],
  3: [feeStatus.agreed, feeStatus.paid],
}

export const feesIn = (member: Member, tab: string) =>
  ownOrders(member)
    .filter((order) => !hasFailed(order) && tabs[tab]?.includes(feeStatusOf(member.platform, order) ?? -1))
    .map((order) => rowOf(member.platform, order))

/** The booking with its changes and refunds, of all who were booked together. */
export const ofNumber = ({ platform, company }: Member, number: string) => {
  const orders = ordersOf(platform).filter(({ cid }) => cid === company.cid)
  const asked = orders.find(({ orderNum }) => orderNum === number)
  const root = asked ? numberOf(platform, asked) : number
  return orders
    .filter((order) => numberOf(platform, order) === root)
    .map((order) => ({ ...rowOf(platform, order), corpPersonStatus: feeStatusOf(platform, order) }))
}

/** With changes and refunds, so that whoever takes a booking over sees what that comes to. */
export const convertible = (member: Member) =>
  ownOrders(member)
    .filter(
      (order) =>
        ([flight, hotel, train] as number[]).includes(order.typeId) &&
        !order.corpPayType &&
        // Whatever becomes of its fee, a change or refund goes along with its booking.
        (order.aprvStatus === approvalStatus.agreed || order.corpPersonType === CONVERTED) &&
        (!isWhole(order) || feeStatusOf(member.platform, order) === undefined) &&
        !hasFailed(order) &&
        !!debtOf(bookingOf(member.platform, order)),
    )
    .map((order) => rowOf(member.platform, order))

/** Takes whole bookings over, or gives them back to the company. Answers what could not be. */
export function convert(member: Member, numbers: string[], isPrivate: boolean): string[] {
  return numbers.flatMap((number) => {
    const own = ownOrders(member).filter((order) => numberOf(member.platform, order) === number)
    if (!own.length) return [`订单${number}不存在`]
    if (own.some(({ reimburseStatus }) => reimburseStatus === 1)) return [`订单${number}已报销，不可转换`]
    const canMove = (order: Order): boolean =>
      isPrivate
        ? order.corpPersonType !== TAKEN_OVER && debtOf(bookingOf(member.platform, order)) !== 0
        : order.corpPersonType === TAKEN_OVER
    const moved = own.filter((order) => canMove(order) && !isSettled(order))
    if (!moved.length) return [`订单${number}当前不可转换`]
    for (const order of moved) {
      if (isFeeInReview(order)) withdrawFee(member, order)
      Object.assign(
        order,
        isPrivate
          ? { corpPersonType: TAKEN_OVER, corpPersonStatus: feeStatus.open }
          : { corpPersonType: 0, corpPersonStatus: undefined },
      )
    }
    return []
  })
}

/** The traveller wants the company to bear it after all. */
export function askForFee(
  member: Member,
  {
    id,
    billTypeId,
    auditUserList,
  }: { id?: unknown; billTypeId?: unknown; auditUserList?: Order['auditUserList'] },
): string {
  const order = ownOrders(member).find((one) => one.id === String(id))
  if (!order || feeStatusOf(member.platform, order) !== feeStatus.open) return '该订单不可提交审批'
  if (!order.applyId) return '请先关联出差申请单'
  flowsOf(member.platform).delete(order)
  Object.assign(order, {
    corpPersonStatus: feeStatus.inReview,
    corpPersonType: CONVERTED,
    aprvStatus: approvalStatus.waiting,
    feeDate: stamp(),
    toPrivateBillType: String(billTypeId),
    auditUserList: auditUserList ?? [],
  })
  return ''
}

export function withdrawFee({ platform, user }: Member, order: Order): boolean {
  if (order.userId !== user.userId && order.replaceUserId !== user.userId) return false
  logEnd(platform, order, verdict.withdrawn)
  Object.assign(order, {
    aprvStatus: approvalStatus.agreed,
    corpPersonStatus: feeStatus.open,
    toPrivateBillType: undefined,
  })
  return true
}

// ---- paying ----

const isTakenOver = ({ corpPersonType }: Order): boolean => corpPersonType === TAKEN_OVER

/** Whatever came after a booking had been taken over is its traveller's, too. */
const isPayable = (platform: Platform, order: Order): boolean =>
  ([feeStatus.open, feeStatus.inReview] as unknown[]).includes(feeStatusOf(platform, order)) ||
  (!isSettled(order) && bookingOf(platform, order).some(isTakenOver))

/** A booking that is paid as a whole is paid at once, whichever of its orders are named. */
function dueFor(platform: Platform, named: Order[]): { orders: Set<Order>; amount: number } | undefined {
  const orders = new Set<Order>()
  let amount = 0
  for (const order of named.filter(isWhole)) {
    if (orders.has(order)) continue
    // Of a booking that the company refuses, it may still bear the changes.
    const counting = bookingOf(platform, order).filter(
      (one) => one.orderType === 'T' || isSettled(one) || isPayable(platform, one),
    )
    const debt = debtOf(counting)
    if (debt === undefined) return undefined
    amount += debt
    for (const one of counting) if (isPayable(platform, one)) orders.add(one)
  }
  for (const order of named) {
    if (orders.has(order)) continue
    orders.add(order)
    amount += feeOf(order) || order.totalAmount
  }
  return { orders, amount: Math.round(amount * 100) / 100 }
}

/** Undefined unless all of them are still due. */
export function openCashier(member: Member, ids: string[]): Payment | undefined {
  const { platform } = member
  const named = ownOrders(member).filter(({ id }) => ids.includes(id))
  if (named.length !== ids.length || !named.every((order) => isPayable(platform, order))) return undefined
  const due = dueFor(platform, named)
  if (!due?.amount) return undefined
  const orders = [...due.orders]
  return newPayment(platform, {
    orders: orders.map(({ id }) => id),
    amount: due.amount,
    subjectTitle: kindOf(orders[0]!).title(orders[0]!),
  })
}

/** False when something of it was paid already, elsewhere or by the same, or comes to another sum by now. */
export function settle(platform: Platform, payment: Payment): boolean {
  const orders = ordersOf(platform).filter(({ id }) => payment.orders.includes(id))
  if (payment.isPaid || !orders.every((order) => isPayable(platform, order))) return false
  if (dueFor(platform, orders)?.amount !== payment.amount) return false
  payment.isPaid = true
  for (const order of orders)
    Object.assign(order, { corpPersonStatus: feeStatus.paid, aprvStatus: approvalStatus.agreed })
  // A fee that was paid before counted as the only part that the company didn't bear.
  for (const order of orders.filter(isTakenOver).flatMap((one) => bookingOf(platform, one)))
    if (order.corpPersonStatus === feeStatus.paid) order.corpPersonType = TAKEN_OVER
  return true
}
