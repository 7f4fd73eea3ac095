/*
 * Checks whose rank and numbers go into the search for another ticket. The sources are the
 * platform's record of the traveller, the application and the ticket itself, and each row lets
 * some of them fail or stay silent. `readTravel` and `readTraveller` are tried on the same ticket,
 * as both must find the same person.
 */
import { expect, test, vi } from 'vitest'
import { readTravel, readTraveller } from './another-ticket'

/**
 * Hoisted, because `vi.mock` runs before the imports and its factory needs this object by then.
 */
const server = vi.hoisted(() => ({
  getTravelApplyById: vi.fn(),
  getInfoByUserIdAndCid: vi.fn(),
  getEmployeeList: async () => ({ code: 0, data: { total: 1, rows: [{ userId: '3' }] } }),
}))
vi.mock('@/api', () => ({ default: server }))
vi.mock('@/session', async (original) => ({
  ...(await original<object>()),
  loginContext: () => ({ loginOrgId: '1001', userId: '1' }),
}))

/**
 * Each source has a rank of its own name, so the result shows where it came from: 'today' the
 * platform, 'applied' the application, 'booked' the ticket.
 */
const known = { code: 0, data: { userId: 2, rankId: 'today' } }
const unranked = { code: 0, data: { userId: 2 } }
const refused = { code: 1, data: null, message: '用户不存在' }

test.each([
  ['a colleague', { applyId: 9 }, 0, known, 'today'],
  ['a colleague whose record names no rank', {}, 0, unranked, 'booked'],
  ['a colleague, while the platform is busy', { applyId: 9 }, 0, refused, undefined],
  ['a colleague without an application, while the platform is busy', {}, 0, refused, undefined],
  ['somebody from outside, of whom only the application tells', { applyId: 9 }, 2, refused, 'applied'],
  ['somebody from outside, without an application', { replaceUserId: 3 }, 2, refused, 'booked'],
])(
  'the ticket of %s is changed by the rank of its traveller',
  async (_, special, personType, answer, rankId) => {
    // The id is text here and a number on the ticket; they must match all the same.
    const travelApplyUsers = [{ userId: '2', personType, rankId: 'applied' }]
    server.getTravelApplyById.mockResolvedValue({ code: 0, data: { id: 9, travelApplyUsers } })
    server.getInfoByUserIdAndCid.mockResolvedValue(answer)
    const ticket = { id: 1, replaceUserId: 2, replaceRankId: 'booked', ...special }
    const found = readTravel(ticket, { userCnName: '甲' })
    const traveller = readTraveller(ticket)
    // `Promise.any` rejects only if both reject, so neither reading may make do with less when a
    // colleague's record is refused.
    if (!rankId) return expect(Promise.any([found, traveller])).rejects.toBeDefined()
    const userId = ticket.replaceUserId
    expect((await found).passenger).toMatchObject({ userId, userCnName: '甲', rankId })
    expect(await traveller).toMatchObject({ userId })
  },
)

test('a number that the ticket leaves out is the one that the platform has, and any other is its own', async () => {
  const record = { userId: 2, mobilePhone: '13800002002', idNumber: '110101197805121010' }
  server.getInfoByUserIdAndCid.mockResolvedValue({ code: 0, data: record })
  // The key is there with `undefined` as its value: spread as it is, it would wipe out the
  // platform's number.
  const booked = { mobilePhone: undefined, idNumber: 'H12345678' }
  const { passenger } = await readTravel({ id: 1, replaceUserId: 2 }, booked)
  expect(passenger).toMatchObject({ mobilePhone: '13800002002', idNumber: 'H12345678' })
})
