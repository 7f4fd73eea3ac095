/*
 * Runs `isStillWorthIt` against a mocked check of the refund and compares both what the person is
 * told and whether the stay goes back. Each row gives the platform's answer, whether the stay has
 * gone already, the expected verdict and the text shown.
 */
import { expect, test, vi } from 'vitest'
import { dialogState } from '@/platform/dialogs'
import { isStillWorthIt } from './refund'

const check = vi.hoisted(() => vi.fn())
vi.mock('@/api', () => ({ default: { refundRecuperationOrderCheck: check } }))

test.each([
  ['costs nothing', { code: 200, data: { canCancel: 'T' } }, false, true, undefined],
  [
    'has become dearer',
    { code: 200, data: { canCancel: 'F', canCancelMessage: '首晚520元' } },
    false,
    false,
    '首晚520元',
  ],
  ['can’t be judged by a busy platform', { code: 500, message: '系统繁忙' }, false, false, '系统繁忙'],
  ['can’t go back', { code: 200, message: '成功', data: { message: '已入住' } }, false, false, '已入住'],
  ['has gone already', { code: 500, message: '不可退订' }, true, true, undefined],
])('a stay that %s', async (_, answer, hasGone, goesBack, told) => {
  check.mockResolvedValue(answer)
  const worth = isStillWorthIt({ id: 7 }, async () => hasGone)
  await vi.waitFor(() => expect(told ? JSON.stringify(dialogState) : '').toContain(told ?? ''))
  // Declines the question about 首晚520元, hence false; rows without a dialog have nothing to settle.
  dialogState.modals[0]?.settle({ confirm: false })
  expect(await worth).toBe(goesBack)
})
