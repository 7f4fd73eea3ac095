import type { Id } from '@/api/records/common'
import { getLan } from '@/locales'
import { timestamp } from '@/platform/clock'
import { readStorage, writeStorage } from '@/platform/storage'
import { ownerOfSession } from '@/session'
import { modal } from '@/utils/ModalsManager'

/**
 * Payments of which the platform may not know yet. People pay in another app, and phones close this one meanwhile; the
 * cashier's web page doesn't say how it ended; and the bank may tell the platform minutes later. Until then an order looks
 * unpaid, and nobody should pay it a second time unasked, or cancel what is paid. That holds after a new login, too: sessions
 * end while people are away.
 */
const KEY = 'payments'

interface Payment {
  owner: string
  ids: string[]
  since: number
  /** The payment app has taken the money. Otherwise somebody has gone there, and nobody has said how it ended. */
  isPaid?: boolean
}

/** By then the platform knows, or the money never arrived. */
const PATIENCE = 10 * 60_000

const recent = (): Payment[] =>
  (readStorage<Payment[]>(KEY) ?? []).filter(({ since }) => timestamp() - since < PATIENCE)
const isFor = (payment: Payment, owner: string, ids: readonly string[]): boolean =>
  payment.owner === owner && payment.ids.some((id) => ids.includes(id))

const without = (owner: string, ids: readonly string[]): Payment[] =>
  recent().filter((one) => !isFor(one, owner, ids))
const store = (payments: readonly Payment[]): void =>
  writeStorage(KEY, payments.length ? payments : undefined)

/**
 * What is known of these orders' payment takes the place of what was. But what has gone through in one window stays paid,
 * whatever becomes of a payment in another.
 */
function keep(owner: string, ids: readonly string[], ...known: Payment[]): void {
  const isNewlyPaid = known.some(({ isPaid }) => isPaid)
  const paid = isNewlyPaid ? [] : recent().filter((one) => one.isPaid && isFor(one, owner, ids))
  store([...without(owner, ids), ...paid, ...known])
}

const find = (id: Id): Payment | undefined =>
  recent().find((one) => isFor(one, ownerOfSession(), [String(id)]))

export const wasPaidHere = (id: Id): boolean => !!find(id)?.isPaid
/** Whoever opens the payment again is owed a word about how it ended. */
export const wentToPay = (id: Id): boolean => !!find(id)
/** The platform says how the order stands. */
export const forgetPayment = (id: Id): void => {
  const payment = find(id)
  if (payment) store(without(payment.owner, payment.ids))
}

/** `elsewhere`: at a cashier that doesn't tell. Whoever comes back from it reads the orders. */
export type PaymentEnd = 'paid' | 'failed' | 'elsewhere'

/** Leads to wherever these orders are paid: `pay` answers how it ended there, if this app is still open by then. */
export async function whilePaying<End extends PaymentEnd>(
  orders: readonly Id[],
  pay: () => Promise<End>,
): Promise<End> {
  // By the end somebody else may be logged in.
  const owner = ownerOfSession()
  const ids = orders.map(String)
  keep(owner, ids, { owner, ids, since: timestamp() })
  let end: PaymentEnd = 'failed'
  try {
    return (end = await pay())
  } finally {
    if (end === 'failed') keep(owner, ids)
    if (end === 'paid') keep(owner, ids, { owner, ids, since: timestamp(), isPaid: true })
  }
}

/** For whoever is about to pay these orders, to cancel them, or to change who pays them. */
export async function isMoneyStillDue(...ids: Id[]): Promise<boolean> {
  if (ids.some(wasPaidHere)) {
    await modal.showAlert(getLan('tips'), '您已付款，正在等待支付结果，请稍后再试。')
    return false
  }
  if (!ids.some(wentToPay)) return true
  const question = '您刚才已前往付款，支付结果尚未返回。如已付款，请勿继续。'
  // "取消" could be taken for the order's.
  const words = { confirmText: '未付款，继续', cancelText: getLan('toPrivate.close') }
  return (await modal.showConfirm(getLan('tips'), question, words)).confirm
}
