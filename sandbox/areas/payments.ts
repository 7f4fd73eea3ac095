/*
 * Moves travellers' own money from a request to pay to an order or fee marked as settled. A single
 * order goes through prepare, which hands the phone its payment info, and the bank's notice then
 * reaches take. Several orders are bundled by openCashier into one payment with a code, paid on
 * the web page that pageOf points to. The amount of an order comes from its kind, while a bundled
 * payment is kept in paymentsOf and closed by settle.
 */
import { checkShape, File, needs, resultEnvelope, type Area, type Member, type Visit } from '../area.ts'
import { kindOf } from '../kinds/index.ts'
import { findOwnOrder } from '../rules/orders.ts'
import { openCashier, settle } from '../rules/private-fees.ts'
import { Refusal, status } from '../server/refusal.ts'
import { paymentsOf, type Payment } from '../state/cashier.ts'
import { ordersOf, type Order } from '../state/orders.ts'
import type { Platform } from '../state/platform.ts'

const NOT_PAYABLE = '该订单无需支付'

/**
 * A kind without payment owes 0, so a due amount above 0 proves that payment exists. The non-null
 * assertions in prepare and take rest on that.
 */
const dueOf = (order: Order): number => kindOf(order).payment?.due(order) ?? 0

/** Of one order that waits for its traveller's money: the phone hands `info` to whoever takes that. */
function prepare({ outTradeNo, payWay }: { outTradeNo?: unknown; payWay?: unknown }, member: Member) {
  const order = findOwnOrder(member, String(outTradeNo))
  // Covers both an order that isn't the member's, which gives undefined, and one with nothing left
  // to pay, which gives 0.
  const amount = order && dueOf(order)
  if (!amount) return resultEnvelope(null, 500, NOT_PAYABLE)
  kindOf(order).payment!.begin?.(order)
  // The info is JSON inside a text, so whoever reads it has to parse it a second time.
  return resultEnvelope({ info: JSON.stringify({ outTradeNo, payWay, amount }) })
}

/** What a bank says. Money for what isn't due any more is never taken. */
function take(platform: Platform, { order: id, code }: { order?: unknown; code?: unknown }): object {
  // A code is tried first. If there is no such payment, or settle declines it, the notice is read
  // as one about a single order.
  const payment = paymentsOf(platform).get(String(code))
  if (payment && settle(platform, payment)) return payment
  const order = ordersOf(platform).find((one) => one.id === String(id))
  // The due amount is checked before anything is taken, so a notice for an order that owes 0 ends
  // here.
  if (!order || !dueOf(order)) throw new Refusal(status.badRequest, 'nothing is due for this order')
  kindOf(order).payment!.take(platform, order)
  return order
}

/** The partner's cashier, as a web page. The app shows it in a frame that sends no cookies: so it names its platform. */
const pageOf = ({ origin, platform }: Visit, { code }: Payment): string =>
  `${origin}/sandbox/cashier?${new URLSearchParams({ code, sandbox: platform.name })}`

const html = (body: string): File =>
  new File(
    'text/html',
    `<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>收银台</title><body style="font:18px sans-serif;text-align:center;padding:40px">${body}`,
  )

/**
 * The fields are unknown because the request is raw input: they are turned into text before use.
 */
interface WebPayment {
  outTradeNo?: unknown
  returnUrl?: unknown
}

/** How people's own money reaches the platform. */
export const payments: Area = {
  everyone: {
    /** {order: id} or {code}: the bank says that this was paid. */
    '/sandbox/paid': (text: string, { platform }) =>
      new File('application/json', JSON.stringify(take(platform, JSON.parse(text) as object))),
    /** The partner's cashier, for phones without one of their own. */
    'GET /sandbox/cashier'(_, { platform, query }) {
      const payment = paymentsOf(platform).get(query.get('code') ?? '')
      if (!payment) throw new Refusal(status.unknownPath, 'there is no such payment')
      // Settling comes before the page is built, so that the same answer already shows the payment
      // as paid. The link on the page leads back here with pay=1 added.
      if (query.get('pay')) settle(platform, payment)
      return html(
        payment.isPaid
          ? '<p>已支付</p>'
          : `<p>${payment.subjectTitle}</p><h1>￥${payment.amount}</h1><p><a href="?${query}&amp;pay=1">支付</a></p>`,
      )
    },
  },
  visitors: {
    '/travel/cashier/queryPayOrderByCode'({ code }: { code?: unknown }, visit) {
      const payment = paymentsOf(visit.platform).get(String(code))
      if (!payment) return resultEnvelope(null, 500, '找不到支付订单')
      const { amount, subjectTitle, isPaid } = payment
      return resultEnvelope({
        amount,
        subjectTitle,
        payOrderNum: payment.code,
        payStatus: isPaid ? '1' : '0',
        cashierUrl: '',
        redirectUrl: pageOf(visit, payment),
      })
    },
    '/travel/rest/v1/pay/h5Pay': needs(
      { outTradeNo: 'value', payWay: 'value', payAmount: 'value', customerCode: 'value' },
      ({ outTradeNo }: WebPayment, visit: Visit) => {
        // Here outTradeNo holds the code of a bundled payment, not the id of an order.
        const payment = paymentsOf(visit.platform).get(String(outTradeNo))
        // A payment that can't be made is told by a filled message; on success the message is
        // empty and the address is there.
        if (!payment || payment.isPaid) return resultEnvelope({ message: NOT_PAYABLE })
        return resultEnvelope({ message: '', h5PayUrl: pageOf(visit, payment) })
      },
    ),
  },
  members: {
    '/travel/rest/v1/pay/app'(
      sent: { outTradeNoList?: unknown[]; outTradeNo?: unknown; payWay?: unknown },
      member,
    ) {
      // The shape depends on the request: a list of orders if one was sent, otherwise a single
      // order number.
      checkShape(sent, {
        payWay: 'value',
        ...(sent.outTradeNoList ? { outTradeNoList: ['value'] } : { outTradeNo: 'value' }),
      })
      // Without a list the phone pays one order by itself; with a list, even of one, the web
      // cashier is used.
      if (!sent.outTradeNoList) return prepare(sent, member)
      const payment = openCashier(member, sent.outTradeNoList.map(String))
      return payment
        ? resultEnvelope({ message: '', h5PayUrl: pageOf(member, payment) })
        : resultEnvelope({ message: NOT_PAYABLE })
    },
  },
}
