/*
 * Checks what a traveller owes from two sides: the lines that readOwed adds up, and the amount
 * that the sandbox's cashier asks for the same orders. Each row of the table puts its orders under
 * one number, opens the first of them as the page would, and sends what is due to the cashier.
 * Where nothing is due, or the outcome is still open, the cashier must refuse that first order.
 * The amounts are chosen so that a fee counted twice or left out gives another sum.
 */
import { expect, it } from 'vitest'
import { read, write } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { PrivateFee } from '@/api/records/private-fee'
import { existing, type Refused } from '@/api/refusal'
import { sumOf } from '@/utils/money'
import { useSandbox } from '../../../tests/app-at-sandbox'
import { readOwed } from './owed'

const { logIn, add } = useSandbox()

/**
 * Taken from the parameter of `add`, so these rows follow the sandbox's own type for orders.
 */
type Order = NonNullable<Parameters<typeof add>[0]['orders']>[number]

/**
 * Taken over, it comes to 900 + 10 = 910. The other ticket sums start from that.
 */
const ticket: Order = { typeId: 0, orderStatus: '40000', totalAmount: 900, servicesFee: 10 }
/**
 * As a fee on the list it counts 45; within a booking that was taken over, its whole 145: 910 +
 * 145 = 1055.
 */
const changed: Order = {
  typeId: 0,
  orderType: 'G',
  orderStatus: '40000',
  totalAmount: 145,
  checkChangeFee: 45,
}
/**
 * The total is the fee less the price, 82 - 900 = -818. So a ticket that was taken over and given
 * back leaves 910 - 818 = 92, which is this fee and the service fee.
 */
const returned: Order = {
  typeId: 0,
  orderType: 'T',
  orderStatus: '50202',
  totalAmount: -818,
  checkRefundFee: 82,
}
const room: Order = { typeId: 1, orderStatus: '5', totalAmount: 1200 }
/**
 * The guest has paid 300 of the 1200, so 900 remain once the room is taken over.
 */
const dearRoom: Order = { ...room, personPayAmount: 300, payStatus: '1' }
/**
 * With -100 as the guest's share, 1200 - 400 = 800 remain of the price and 300 - 100 = 200 of what
 * was paid, which makes 600.
 */
const nightBack: Order = { ...room, orderType: 'T', orderStatus: '10', totalAmount: -400, checkRefundFee: 0 }

/**
 * `corpPersonStatus` decides what still counts: 0 is open, while 4 and 5 are settled and get
 * deducted or left out.
 */
const open = { corpPersonStatus: 0 }
const agreed = { corpPersonStatus: 4 }
const paid = { corpPersonStatus: 5 }
const taken = { ...open, corpPersonType: 2 }
/**
 * Stands in the table where no sum can be told yet, because a change or refund is under way.
 */
const WAITS = 'waits'

// A fee that is settled before the booking is deducted: 900 + 145 + 10 - 45 = 1010. Once the
// booking itself is settled, it no longer counts: a later change leaves 145, and a later refund
// would leave -818, which becomes 0. The ticket changed and then given back gives 900 + 145 - 918
// + 10 = 137, the two fees and the service fee.
it.each<[string, Order[], number | typeof WAITS]>([
  // The company pays, but for the fees on the list.
  ['a change and a refund: their fees', [ticket, { ...changed, ...open }, { ...returned, ...open }], 127],
  ['a refund that leaders think about: its fee', [ticket, { ...returned, corpPersonStatus: 2 }], 82],
  [
    'a fee that was paid, one that the company bears',
    [ticket, { ...changed, ...paid }, { ...returned, ...agreed }],
    0,
  ],

  [
    'a refund beside one that was refused: its fee',
    [
      { ...returned, ...open },
      { ...returned, orderStatus: '50203' },
    ],
    82,
  ],
  [
    "a refund beside a colleague's: its fee",
    [
      { ...returned, ...open },
      { ...returned, ...open, userId: '2001', replaceUserId: '2003' },
    ],
    82,
  ],
  ['what went back to the company: nothing', [ticket, returned], 0],

  // The traveller has taken the booking over.
  ['a ticket', [{ ...ticket, ...taken }], 910],
  [
    'a changed ticket: the difference, too',
    [
      { ...ticket, ...taken },
      { ...changed, ...taken },
    ],
    1055,
  ],
  ['a change after that', [{ ...ticket, ...taken }, changed], 1055],
  [
    'a ticket that was given back: what that has cost',
    [
      { ...ticket, ...taken },
      { ...returned, ...taken },
    ],
    92,
  ],
  [
    'a changed ticket that was given back: what both have cost',
    [
      { ...ticket, ...taken },
      { ...changed, ...taken, orderNum: 'G1' },
      { ...returned, ...taken, orignalNum: 'G1', totalAmount: -918 },
    ],
    137,
  ],
  [
    'a refused refund',
    [
      { ...ticket, ...taken },
      { ...returned, ...taken, orderStatus: '50203' },
    ],
    910,
  ],
  [
    'a failed change',
    [
      { ...ticket, ...taken },
      { ...changed, ...taken, orderStatus: '50303' },
    ],
    910,
  ],
  [
    'a change that was given up',
    [
      { ...ticket, ...taken },
      { ...changed, ...taken, orderStatus: '30000' },
    ],
    910,
  ],
  [
    'a refund under way',
    [
      { ...ticket, ...taken },
      { ...returned, ...taken, orderStatus: '50201' },
    ],
    WAITS,
  ],
  [
    'a change under way',
    [
      { ...ticket, ...taken },
      { ...changed, ...taken, orderStatus: '50301' },
    ],
    WAITS,
  ],
  [
    'a change whose fee was paid before',
    [
      { ...ticket, ...taken },
      { ...changed, ...paid },
    ],
    1010,
  ],
  [
    'a change whose fee the company bears',
    [
      { ...ticket, ...taken },
      { ...changed, ...agreed },
    ],
    1010,
  ],
  [
    'a ticket that was given back, and whose fee was paid before',
    [
      { ...ticket, ...taken, servicesFee: 0 },
      { ...returned, ...paid },
    ],
    0,
  ],
  [
    'a ticket that was paid and then given back',
    [
      { ...ticket, ...taken, ...paid },
      { ...returned, ...taken },
    ],
    0,
  ],
  [
    'a ticket that was paid and then changed: the change',
    [
      { ...ticket, ...taken, ...paid },
      { ...changed, ...taken },
    ],
    145,
  ],
  ['a room above the standard, of which 300 are paid', [{ ...dearRoom, ...taken }], 900],
  [
    'the same without one of three nights, and a share of that',
    [
      { ...dearRoom, ...taken },
      { ...nightBack, ...taken, personPayAmount: -100 },
    ],
    600,
  ],
  [
    'a room that two share: all of it, once',
    [{ ...room, ...taken, passengerList: [{ userId: '2001' }, { userId: '2003' }] }],
    1200,
  ],
  [
    "nothing of a colleague's under the same number",
    [
      { ...ticket, ...taken },
      { ...ticket, ...taken, userId: '2001', replaceUserId: '2003' },
    ],
    910,
  ],

  // The company refuses it.
  ['a refused ticket, whose change the company bears', [{ ...ticket, ...open }, changed], 910],
  [
    'a refused ticket that was given back',
    [
      { ...ticket, ...open },
      { ...returned, ...open },
    ],
    92,
  ],
])('somebody owes for %s, and the cashier takes the same', async (_, orders, sum) => {
  await logIn('lilan')
  // A random number keeps the orders of one row apart from those of the others, as readOwed
  // gathers all that share a number. The spread in `add` comes last, so a row can still set its
  // own, like 'G1'.
  const number = `N${Math.random()}`
  const {
    orders: [first],
  } = await add({ orders: orders.map((one) => ({ orderNum: number, orignalNum: number, ...one })) })
  const { due, lines, isUnderWay } = await readOwed(find, first!.id)
  // Lines are empty both when nothing is due and when the outcome is open, so the flag has to be
  // looked at first.
  expect(isUnderWay ? WAITS : sumOf(lines.map(({ amount }) => amount))).toBe(sum)
  const isDue = typeof sum === 'number' && sum > 0
  // Without a sum, `due` may be empty. The first order is sent instead, so that there is something
  // to refuse.
  const ids = isDue ? due.map(({ id }) => id) : [first!.id]
  expect(await askCashier(ids)).toBe(isDue ? sum : '该订单无需支付')
})

const find = async (id: Id) => existing(await read.queryOrderDetails({ id })) as PrivateFee

/** The sum that it asks for, or why it asks for none. */
async function askCashier(outTradeNoList: Id[]): Promise<unknown> {
  // A refusal is brought into the same shape as an answer with a message, so both are read alike
  // below.
  const answer = await write
    .appPayDV({ payWay: 'DVPAY', outTradeNoList })
    .catch(({ reason }: Refused) => ({ message: reason }))
  const { message, h5PayUrl } = answer as { message?: string; h5PayUrl?: string }
  if (!h5PayUrl) return message
  // The amount isn't in the answer itself: the link carries a code, and the payment order behind
  // that code has the sum.
  const code = new URL(h5PayUrl).searchParams.get('code')!
  return ((await read.queryPayOrderByCode({ code })) as { amount: number }).amount
}
