/*
 * Runs `useRankControl` against one faked question and checks three things together: the verdict,
 * the groups left for the notice, and the toast.
 */
import { beforeEach, expect, it, vi } from 'vitest'

/**
 * The factory below is lifted above the imports, so the mock it uses must be created there too.
 */
const ask = vi.hoisted(() => vi.fn())
vi.mock('@/api', () => ({ default: { getRankOverStandardControl: ask } }))
vi.mock('@/session', () => ({ loginContext: () => ({ loginOrgId: '1001' }) }))

import { dialogState, hideToast } from '@/platform/dialogs'
import { useRankControl } from './use-rank-control'

const groups = { 0: [{ userId: '1' }], 1: [{ userId: '2' }] }

// The toast is shared by all cases; one left over would fail those that expect none.
beforeEach(hideToast)

it.each([
  ['people of one rank', { code: 200, data: { 0: groups[0] } }, true, undefined, undefined],
  ['people whose ranks differ', { code: 200, data: groups }, false, groups, undefined],
  ['a refusal', { code: 500, data: null, message: '维护中' }, false, undefined, '维护中'],
  [
    'a refusal without a reason',
    { code: 500, data: null, message: null },
    false,
    undefined,
    '网络出了问题，请稍后再试',
  ],
])('%s', async (_, answer, passes, found, told) => {
  ask.mockResolvedValue(answer)
  const control = useRankControl()
  expect(await control.passes(1, ['1', '2'])).toBe(passes)
  expect(control.groups).toEqual(found)
  expect(dialogState.toast?.title).toBe(told)
})
