import { expect, it, vi } from 'vitest'
import { modal } from '@/utils/ModalsManager'
import { confirmingRefund, refundFeeNow } from './confirm'

const rules = JSON.stringify([
  { fee: 78.5, start: '', end: '2027-05-08 08:30:00' },
  { fee: '156', start: '2027-05-08 08:30:00', end: '' },
])

const ticketAt = (time: () => string, refundPolicy: string) => ({
  order: { id: 1, refundPolicy },
  reasons: [],
  time,
  openedAt: () => '2027-05-08 08:00:00',
  whenOnTime: async () => {},
  isApproved: async () => false,
})

it.each([
  ['what the airline has said', rules, '2027-05-08 08:29:59', '78.55', 78.55],
  ['the rule, where the airline has said nothing', rules, '2027-05-08 08:29:59', '', 78.5],
  ['the rule, where the airline doesn’t know yet', rules, '2027-05-08 08:29:59', '0', 78.5],
  ['the next period’s fee, where the form stood open', rules, '2027-05-08 08:30:00', '78.55', 156],
  ['what the airline has said besides rules in words', '不得退票', '2027-05-08 08:30:00', '60', 60],
  ['nothing, where nobody knows', '不得退票', '2027-05-08 08:30:00', '', 0],
])('a refund is said to cost %s', (_, refundPolicy, now, estimated, fee) => {
  expect(
    refundFeeNow(
      ticketAt(() => now, refundPolicy),
      estimated,
    ),
  ).toBe(fee)
})

it('a question that stood open until the fee rose is asked again, and one that did not is asked once', async () => {
  let now = '2027-05-08 08:29:00'
  const asked: string[] = []
  vi.spyOn(modal, 'showConfirm').mockImplementation(async (_, question) => {
    asked.push(/￥(\d+)/.exec(question)![1]!)
    now = '2027-05-08 08:31:00'
    return { confirm: true, cancel: false }
  })
  const given = { isVoluntary: true, remark: '' }
  const isSure = confirmingRefund(
    given,
    ticketAt(() => now, rules),
    '78',
  )
  expect([await isSure(), await isSure(), asked]).toEqual([true, true, ['78', '156']])
})
