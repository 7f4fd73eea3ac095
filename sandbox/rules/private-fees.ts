import type { Member } from '../area.ts'
import { kindOf } from '../kinds/index.ts'
import { flowsOf, logEnd, logOf, verdict } from '../state/flows.ts'
import { newPayment, type Payment } from '../state/cashier.ts'
import { stamp } from '../state/clock.ts'
import { CONVERTED, feeOf, feeStatus, isWhole, TAKEN_OVER } from '../state/fee-status.ts'
import { approvalStatus, orderKind, ordersOf, type Order } from '../state/orders.ts'
import { readParameter } from '../state/parameters.ts'
import type { Platform } from '../state/platform.ts'
import { ownOrders } from './orders.ts'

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

const numberOf = ({ orignalNum, orderNum }: Order): string => String(orignalNum || orderNum)

const rowOf = (order: Order) => ({
  ...order,
  orderNum: numberOf(order),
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
    .filter((order) => tabs[tab]?.includes(feeStatusOf(member.platform, order) ?? -1))
    .map(rowOf)

/** The booking with its changes and refunds, of all who were booked together. */
export const ofNumber = ({ platform, company }: Member, number: string) => {
  const orders = ordersOf(platform).filter(({ cid }) => cid === company.cid)
  const asked = orders.find(({ orderNum }) => orderNum === number)
  const root = asked ? numberOf(asked) : number
  return orders
    .filter((order) => numberOf(order) === root)
    .map((order) => ({ ...rowOf(order), corpPersonStatus: feeStatusOf(platform, order) }))
}

export const convertible = (member: Member) =>
  ownOrders(member)
    .filter(
      (order) =>
        ([flight, hotel, train] as number[]).includes(order.typeId) &&
        !order.corpPayType &&
        order.aprvStatus === approvalStatus.agreed &&
        feeStatusOf(member.platform, order) === undefined &&
        (order.orderType === 'T'
          ? !!done[order.typeId]?.includes(order.orderStatus)
          : kindOf(order).isTrip(order)),
    )
    .map(rowOf)

/** Takes whole bookings over, or gives them back to the company. Answers what could not be. */
export function convert(member: Member, numbers: string[], isPrivate: boolean): string[] {
  return numbers.flatMap((number) => {
    const own = ownOrders(member).filter((order) => numberOf(order) === number)
    if (!own.length) return [`订单${number}不存在`]
    if (own.some(({ reimburseStatus }) => reimburseStatus === 1)) return [`订单${number}已报销，不可转换`]
    const wanted = isPrivate ? undefined : TAKEN_OVER
    const moved = own.filter(
      (order) =>
        (isPrivate ? order.corpPersonType !== TAKEN_OVER : order.corpPersonType === wanted) &&
        order.corpPersonStatus !== feeStatus.paid,
    )
    if (!moved.length) return [`订单${number}当前不可转换`]
    for (const order of moved)
      Object.assign(
        order,
        isPrivate
          ? { corpPersonType: TAKEN_OVER, corpPersonStatus: feeStatus.open }
          : { corpPersonType: 0, corpPersonStatus: undefined },
      )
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

const payable: unknown[] = [feeStatus.open, feeStatus.inReview]

const amountOf = (order: Order): number =>
  isWhole(order) ? order.totalAmount + Number(order.servicesFee ?? 0) : feeOf(order) || order.totalAmount

/** Undefined unless all of them are still due. */
export function openCashier(member: Member, ids: string[]): Payment | undefined {
  const { platform } = member
  const orders = ownOrders(member).filter(({ id }) => ids.includes(id))
  const areDue = orders.every((order) => payable.includes(feeStatusOf(platform, order)))
  if (!orders.length || orders.length !== ids.length || !areDue) return undefined
  const amount = Math.round(orders.reduce((sum, order) => sum + amountOf(order), 0) * 100) / 100
  return newPayment(platform, { orders: ids, amount, subjectTitle: kindOf(orders[0]!).title(orders[0]!) })
}

/** False when something of it was paid already, elsewhere or by the same. */
export function settle(platform: Platform, payment: Payment): boolean {
  const orders = ordersOf(platform).filter(({ id }) => payment.orders.includes(id))
  if (payment.isPaid || !orders.every((order) => payable.includes(feeStatusOf(platform, order)))) return false
  payment.isPaid = true
  for (const order of orders)
    Object.assign(order, { corpPersonStatus: feeStatus.paid, aprvStatus: approvalStatus.agreed })
  return true
}
