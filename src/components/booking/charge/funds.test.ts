/*
 * Feeds exceedsBudget and exceedsDeposit one canned platform answer per table row and compares the
 * verdict. In a verdict, undefined lets the order go on, 'told' means a dialog has already spoken,
 * and `{ text }` leaves the telling to the caller. Only the budget check opens dialogs, so only
 * its table also looks at what was said.
 */
import { expect, it, vi } from 'vitest'
import httpService from '@/api'
import { getLan } from '@/locales'
import { modal } from '@/utils/ModalsManager'
import { exceedsBudget, exceedsDeposit } from './funds'

vi.mock('@/api', () => ({
  default: { getBalanceForPay: vi.fn(), getOverBudgetStatusByCostCenterIds: vi.fn() },
}))

const tip = (name: 'budgetError' | 'budgetNoMore' | 'budgetNoMoreConfirm') =>
  getLan(`flight_order.tipsMessage.${name}`)
const research = [{ name: '研发中心' }]

const isOver = `“研发中心”${tip('budgetNoMore')}`
const mayGoOn = `“研发中心”${tip('budgetNoMoreConfirm')}`
const exceeded = { code: 2, data: research }

// Without `ifExceeded` the default 'tell' applies: code 2 then stops the order only if the alert
// is dismissed. Code 0 is let through before `ifExceeded` counts, even for 'stop'.
it.each<[string, object, 'ask' | 'stop' | undefined, string?, 'told'?, isDismissed?: boolean]>([
  ['covered', { code: 0, data: [] }, 'stop', undefined, undefined],
  ['used up', { code: 1, data: research }, 'ask', isOver, 'told'],
  ['exceeded, which may be', exceeded, undefined, mayGoOn, undefined],
  ['exceeded, which the person leaves by Back', exceeded, undefined, mayGoOn, 'told', true],
  ['exceeded, which the person declines', exceeded, 'ask', mayGoOn, 'told'],
  ['exceeded, which may not be for this kind', exceeded, 'stop', isOver, 'told'],
  ['refused an answer', { code: 100, message: 'NO' }, 'ask', tip('budgetError'), 'told'],
  ['unknown to a busy platform', { code: 500, message: '服务繁忙' }, 'ask', '服务繁忙', 'told'],
])('a budget that is %s', async (_, data, ifExceeded, said, verdict, isDismissed = false) => {
  vi.mocked(httpService.getOverBudgetStatusByCostCenterIds).mockResolvedValue({ data } as never)
  // One stub serves both dialogs, since exceedsBudget reads `confirm` from showConfirm and
  // `isDismissed` from showAlert.
  const dialog = vi.fn(async (_title: string, _text: string) => ({ confirm: false, isDismissed }))
  vi.spyOn(modal, 'showAlert').mockImplementation(dialog as never)
  vi.spyOn(modal, 'showConfirm').mockImplementation(dialog as never)
  expect(await exceedsBudget(100, [], ifExceeded)).toBe(verdict)
  // The text is the second argument; where no dialog opened, `calls[0]` is undefined and so is
  // `said`.
  expect(dialog.mock.calls[0]?.[1]).toBe(said)
})

it.each<[string, object, string?]>([
  ['not looked at by the company', {}],
  ['enough', { code: '200', message: '' }],
  ['too little, with a reason', { code: '100', message: '请联系差旅管理员充值' }, '请联系差旅管理员充值'],
  ['too little', { code: '101', message: 'E101' }, getLan('insufficientDepositAmount')],
  ['unknown to a busy platform', { code: 500, message: '服务繁忙' }, '服务繁忙'],
])('a deposit that is %s', async (_, data, text) => {
  vi.mocked(httpService.getBalanceForPay).mockResolvedValue({ data } as never)
  expect(await exceedsDeposit({ price: 900, applyId: '' })).toEqual(text && { text })
})
