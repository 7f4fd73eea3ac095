import { expect, it } from 'vitest'
import { refundFeeNow } from './confirm'

const rules = JSON.stringify([
  { fee: 78.5, start: '', end: '2027-05-08 08:30:00' },
  { fee: '156', start: '2027-05-08 08:30:00', end: '' },
])

it.each([
  ['what the airline has said', rules, '2027-05-08 08:29:59', '78.55', 78.55],
  ['the rule, where the airline has said nothing', rules, '2027-05-08 08:29:59', '', 78.5],
  ['the rule, where the airline doesn’t know yet', rules, '2027-05-08 08:29:59', '0', 78.5],
  ['the next period’s fee, where the form stood open', rules, '2027-05-08 08:30:00', '78.55', 156],
  ['what the airline has said besides rules in words', '不得退票', '2027-05-08 08:30:00', '60', 60],
  ['nothing, where nobody knows', '不得退票', '2027-05-08 08:30:00', '', 0],
])('a refund is said to cost %s', (_, refundPolicy, now, estimated, fee) => {
  const ticket = {
    order: { id: 1, refundPolicy },
    reasons: [],
    time: () => now,
    openedAt: '2027-05-08 08:00:00',
    canBePrivate: false,
    isApproved: false,
  }
  expect(refundFeeNow(ticket, estimated)).toBe(fee)
})
