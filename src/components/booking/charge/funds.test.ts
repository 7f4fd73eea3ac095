import { expect, it, vi } from 'vitest'
import httpService from '@/api'
import { getLan } from '@/locales'
import { modal } from '@/utils/ModalsManager'
import { exceedsBudget } from './funds'

vi.mock('@/api', () => ({ default: { getOverBudgetStatusByCostCenterIds: vi.fn() } }))

const tip = (name: 'budgetError' | 'budgetNoMore' | 'budgetNoMoreConfirm') =>
  getLan(`flight_order.tipsMessage.${name}`)
const research = [{ name: '研发中心' }]

it.each([
  ['covered', { code: 0, data: [] }, undefined, undefined],
  ['used up', { code: 1, data: research }, `“研发中心”${tip('budgetNoMore')}`, 'told'],
  [
    'exceeded, which may be',
    { code: 2, data: research },
    `“研发中心”${tip('budgetNoMoreConfirm')}`,
    undefined,
  ],
  ['refused an answer', { code: 500, message: 'NO' }, tip('budgetError'), 'told'],
])('a budget that is %s', async (_, data, said, verdict) => {
  vi.mocked(httpService.getOverBudgetStatusByCostCenterIds).mockResolvedValue({ data } as never)
  const alert = vi.spyOn(modal, 'showAlert').mockResolvedValue({ isDismissed: false } as never)
  alert.mockClear()
  expect(await exceedsBudget(100, [])).toBe(verdict)
  expect(alert.mock.calls[0]?.[1]).toBe(said)
})
