import { expect, test, vi } from 'vitest'
import { readTravel } from './another-ticket'

const server = vi.hoisted(() => ({ getTravelApplyById: vi.fn(), getInfoByUserIdAndCid: vi.fn() }))
vi.mock('@/api', () => ({ default: server }))
vi.mock('@/session', async (original) => ({
  ...(await original<object>()),
  loginContext: () => ({ loginOrgId: '1001', userId: '1' }),
}))

const known = { code: 0, data: { userId: 2, rankId: 'today' } }
const refused = { code: 1, data: null, message: '用户不存在' }

test.each([
  ['a colleague', 0, known, 'today'],
  ['a colleague, while the platform is busy', 0, refused, undefined],
  ['somebody from outside, of whom only the application tells', 2, refused, 'applied'],
])('the ticket of %s is changed by the rank of its traveller', async (_, personType, answer, rankId) => {
  const travelApplyUsers = [{ userId: '2', personType, rankId: 'applied' }]
  server.getTravelApplyById.mockResolvedValue({ code: 0, data: { id: 9, travelApplyUsers } })
  server.getInfoByUserIdAndCid.mockResolvedValue(answer)
  const found = readTravel({ id: 1, replaceUserId: 2, applyId: 9 }, { userCnName: '甲' })
  if (!rankId) return expect(found).rejects.toBeDefined()
  expect((await found).passenger).toMatchObject({ userId: 2, userCnName: '甲', rankId })
})
