/*
 * Checks who counts as logged in and how a session gets and keeps its rank, with the real session
 * store and two mocked API calls. Nothing empties the store between tests, so a session stays for
 * the next one. Each login therefore uses a user id of its own: `sessionOf` carries values over
 * only for the same person.
 */
import { expect, test, vi } from 'vitest'
import { Refused } from '@/api/refusal'
import { endSession, loginContext, storeLoginContext } from '@/session'
import { askWhoIsIn, findRank, readOwnRank, readOwnRecord, sessionOf } from './login-context'

/**
 * `vi.mock` is moved above the imports, so what its factory uses must be hoisted as well.
 */
const server = vi.hoisted(() => ({ getLoginContext: vi.fn(), getUserByIdUser: vi.fn() }))
vi.mock('@/api', () => ({ default: server }))

test.each([
  ['somebody', { userVO: { userId: 7 } }, { userId: 7 }],
  ['nobody', {}, undefined],
  ['nobody', null, undefined],
  ['nobody', { code: 401, message: '未登录' }, undefined],
])('%s is logged in: %j', async (_, answer, user) => {
  server.getLoginContext.mockResolvedValue(answer)
  expect(await askWhoIsIn()).toEqual(user)
})

test('a platform that is busy does not say that nobody is in', async () => {
  server.getLoginContext.mockResolvedValue({ code: '500', message: '服务繁忙' })
  await expect(askWhoIsIn()).rejects.toEqual(new Refused('服务繁忙'))
})

test('a session without a rank takes it from the record of the person, keeps it when renewed, and leaves it behind in another company', async () => {
  const user = { userId: 7, cid: 1 }
  storeLoginContext(await sessionOf(user))
  server.getUserByIdUser.mockResolvedValue({ code: 500, message: '服务繁忙' })
  await expect(findRank()).rejects.toEqual(new Refused('服务繁忙'))
  server.getUserByIdUser.mockResolvedValue({ code: 0, data: { rankId: 31 } })
  expect([await findRank(), loginContext().rankId]).toEqual(['31', '31'])
  // The new answer names no rank, so '31' comes from the stored session; with `cid` 2 the unit
  // differs and the rank isn't carried over.
  expect((await sessionOf(user)).LoginContext.rankId).toBe('31')
  expect((await sessionOf({ ...user, cid: 2 })).LoginContext.rankId).toBeUndefined()
})

test('rank and number follow the record of today; whoever has no rank is known to have none', async () => {
  const stored = { userId: 9, cid: 1, rankId: 31, mobilePhone: '13800002001' }
  storeLoginContext(await sessionOf(stored))
  server.getUserByIdUser.mockResolvedValue({ code: 0, data: { rankId: '32', mobilePhone: '13900002001' } })
  await readOwnRecord()
  expect(loginContext()).toMatchObject({ rankId: '32', mobilePhone: '13900002001' })

  storeLoginContext(await sessionOf({ userId: 10, cid: 1 }))
  // An empty record leaves no rank id, so `readOwnRank` returns null without calling
  // `getRankById`, which the mock lacks.
  server.getUserByIdUser.mockResolvedValue({ code: 0, data: {} })
  expect(await readOwnRank()).toBeNull()
})

test('who has left meanwhile is not brought back by the answer about the rank', async () => {
  storeLoginContext(await sessionOf({ userId: 8, cid: 1 }))
  // The session ends before the record arrives; `keepUpToDate` must then store nothing, though the
  // answer holds a rank.
  server.getUserByIdUser.mockImplementation(async () => (endSession(), { code: 0, data: { rankId: 31 } }))
  await findRank()
  expect(loginContext().userId).toBe('')
})
