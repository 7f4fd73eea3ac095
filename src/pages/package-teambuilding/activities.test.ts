/*
 * Checks which address openDetails passes on, with the token reader and the opener replaced by
 * mocks.
 */
import { expect, test, vi } from 'vitest'
import { openThreeApply } from '@/utils/common'
import { openDetails } from './activities'

/**
 * vi.mock is lifted above the imports, so a mock that its factory uses has to be created by
 * vi.hoisted.
 */
const readVisitorToken = vi.hoisted(() => vi.fn<() => Promise<string>>())
vi.mock('@/components/private-activity/visitor-token', () => ({ readVisitorToken }))
vi.mock('@/utils/common', () => ({ openThreeApply: vi.fn() }))

test.each([
  ['https://team.example/#/day/7', 'a+b/c=', 'https://team.example/#/day/7?mpuic=a+b/c='],
  [' https://team.example/?day=7 ', 'abc', 'https://team.example/?day=7&mpuic=abc'],
  ['https://team.example/day', undefined, 'https://team.example/day'],
])('the page %s is told who comes by %s', async (detailUrl, token, address) => {
  // A case without a token rejects, and the address must then stay unchanged.
  if (token) readVisitorToken.mockResolvedValueOnce(token)
  else readVisitorToken.mockRejectedValueOnce(undefined)
  await openDetails({ detailUrl }, '活动详情')
  expect(openThreeApply).toHaveBeenLastCalledWith(address, '活动详情')
})
