import type { Id } from '@/api/records/common'
import type { PrivateFee } from '@/api/records/private-fee'
import { codeIs } from '@/api/result'
import type { TripOfOrder } from '@/components/order/order-trip.vue'
import { wasPaidHere } from '@/components/payment/paid-here'
import { getLan } from '@/locales'
import { orderTypeId } from '@/utils/common'
import { looseEqual } from '@/utils/commonUtil'
import { accSub, deduction, sumOf, type Amount } from '@/utils/money'
import { asGiven } from '@/utils/whole-list'
import { ownOf, readFees, readGroup } from './calls'
import { feeStatus, isKind, isTakenOver, isWhole, tabs, TAKEN_OVER } from './fees'
import { hasFailed, isUnderWay } from './outcome'

/**
 * What a traveller owes of a booking. Where the company pays it, these are the fees that stand on the list. Where he or she
 * has taken it over, or the company refuses it, that is the sum of booking, changes and refunds, less what is settled. The
 * cashier is only told which orders are paid, and has to come to the same sum.
 */

// ---- what it comes to ----

interface FeeLine {
  name: string
  amount: Amount
}

interface Debt {
  /** What the cashier is to settle. */
  due: PrivateFee[]
  lines: FeeLine[]
  /** All of a booking: it is paid at once. */
  isWhole?: boolean
  isUnderWay?: boolean
}

function feeLine(one: PrivateFee): FeeLine {
  if (one.orderType === 'G' && !isKind(one, orderTypeId.hotel, orderTypeId.recuperation))
    return { name: getLan('toPrivate.changeFee'), amount: one.checkChangeFee }
  const amount = isKind(one, orderTypeId.recuperation) ? one.refundAmount : one.checkRefundFee
  return { name: getLan('toPrivate.refundFee'), amount }
}

/** `own`: a traveller's orders of one number, as their records have them. `listed`: what the list asks for. */
function debtOf(own: readonly PrivateFee[], listed: readonly PrivateFee[]): Debt {
  const asked = own.flatMap((one) => {
    const row = listed.find(({ id }) => looseEqual(id, one.id))
    return row ? { ...one, corpPersonType: row.corpPersonType } : []
  })
  if (!asked.some(isWhole)) return { due: asked, lines: asked.map(feeLine) }
  if (asked.some(isTakenOver))
    return debtOfBooking(own.map((one) => ({ ...one, corpPersonType: TAKEN_OVER })))
  // Of a booking that it refuses, the company may still bear the changes. What was given back nobody pays.
  const isAsked = ({ id }: PrivateFee) => asked.some((one) => looseEqual(one.id, id))
  const debt = debtOfBooking([...asked, ...own.filter((one) => one.orderType === 'T' && !isAsked(one))])
  return { ...debt, due: debt.due.filter(isAsked) }
}

const isSettled = ({ corpPersonStatus }: PrivateFee): boolean =>
  codeIs(corpPersonStatus, feeStatus.agreed, feeStatus.paid)

/** Yuan: no cashier takes less. */
const LEAST = 0.01

function debtOfBooking(orders: readonly PrivateFee[]): Debt {
  const good = orders.filter((one) => !hasFailed(one))
  if (good.some(isUnderWay)) return { due: [], lines: [], isWhole: true, isUnderWay: true }
  // Once the booking itself is settled, all was that had been settled by then. Before that, only fees can be.
  const isOver = good.some((one) => one.orderType === 'O' && isSettled(one))
  const counting = isOver ? good.filter((one) => !isSettled(one)) : good
  const fees = (status: number) =>
    counting
      .filter(({ corpPersonStatus }) => codeIs(corpPersonStatus, status))
      .map((one) => feeLine(one).amount)
  const settled = [
    { name: '已支付', amount: deduction(sumOf([...fees(feeStatus.paid), ...counting.map(ownPart)])) },
    { name: '公司承担', amount: deduction(sumOf(fees(feeStatus.agreed))) },
  ]
  const lines = [
    { name: getLan('toPrivate.orderAmount'), amount: sumOf(counting.map((one) => priceOf(one, good))) },
    { name: getLan('toPrivate.servicesFee'), amount: sumOf(counting.map(({ servicesFee }) => servicesFee)) },
    ...settled.filter(({ amount }) => amount),
  ]
  if (sumOf(lines.map(({ amount }) => amount)) < LEAST) return { due: [], lines: [], isWhole: true }
  return { due: counting.filter((one) => !isSettled(one)), lines, isWhole: true }
}

/** That of a refund is negative, but of a stay for recuperation only the fee is known. */
function priceOf(one: PrivateFee, all: readonly PrivateFee[]): Amount {
  if (one.orderType !== 'T' || !isKind(one, orderTypeId.recuperation)) return one.totalAmount
  return accSub(one.refundAmount, all.find(({ orderType }) => orderType === 'O')?.totalAmount)
}

/** What a guest has paid of a room above the standard, or got back of that. */
function ownPart(order: PrivateFee): number {
  if (!isKind(order, orderTypeId.hotel)) return 0
  const amount = Number(order.personPayAmount) || 0
  if (order.orderType === 'T') return Math.min(amount, 0)
  return codeIs(order.payStatus, 1) ? amount : 0
}

// ---- as the page shows it ----

interface Owed extends Pick<Debt, 'due' | 'lines' | 'isUnderWay'> {
  order: PrivateFee & TripOfOrder
  /** Approvers still think about these. */
  underReview: PrivateFee[]
  /** Nothing is due any more, and the company hasn't borne it. */
  isPaid: boolean
  /** Paid on this phone, and not yet known to the platform. */
  isOnItsWay: boolean
}

export async function readOwed(find: (id: Id) => Promise<PrivateFee>, id: Id): Promise<Owed> {
  const order = await find(id)
  const [group, ...lists] = await Promise.all([
    readGroup(order),
    asGiven(readFees(tabs.open)),
    asGiven(readFees(tabs.inReview)),
  ])
  const listed = lists.flat().filter((row) => group.some(({ id }) => looseEqual(id, row.id)))
  // Of a whole booking, more counts than what the list names.
  const perhapsDue = listed.some(isWhole)
    ? group
    : group.filter((one) => listed.some(({ id }) => looseEqual(id, one.id)))
  const own = await ownOf(order, perhapsDue)
  const all = debtOf(own, listed)
  const isPaidHere = ({ id }: PrivateFee) => wasPaidHere(id)
  // Fees are paid one by one.
  const isOnItsWay = all.isWhole ? all.due.some(isPaidHere) : all.due.length > 0 && all.due.every(isPaidHere)
  const stillListed = isOnItsWay ? [] : listed.filter((row) => all.isWhole || !isPaidHere(row))
  const { due, lines } = debtOf(own, stillListed)
  return {
    order,
    due,
    lines,
    isUnderWay: all.isUnderWay,
    underReview: due.filter((one) => !isWhole(one) && codeIs(one.corpPersonStatus, feeStatus.inReview)),
    isPaid:
      !all.due.length &&
      group.some((one) => looseEqual(one.id, id) && codeIs(one.corpPersonStatus, feeStatus.paid)),
    isOnItsWay,
  }
}
