/*
 * Checks what a late or changed answer about the person does to the stored session. The session
 * store is the real one and the server is mocked, so each test stores a session first and then
 * decides what the server says of it.
 */
import { expect, test, vi } from 'vitest'
import { pageNav } from '@/platform/navigation'
import { loginContext, storeLoginContext } from '@/session'
import { checkPerson, getLoginContext } from './session-user'

/**
 * `vi.mock` is moved above the imports, so its factory can only use what `vi.hoisted` has made by
 * then.
 */
const server = vi.hoisted(() => ({ getLoginContext: vi.fn() }))
vi.mock('@/api', () => ({ default: server }))

test.each([
  ['the person', { userVO: { userId: 7, cid: 1001 } }],
  ['nobody', {}],
])(
  'an old answer that names %s neither brings back a company nor ends the new session',
  async (_, answer) => {
    storeLoginContext({ LoginContext: { userId: '7', loginOrgId: '1001' } })
    // The company changes from 1001 to 1002 while the question is under way, so the owner noted
    // before it no longer matches.
    server.getLoginContext.mockImplementation(async () => {
      storeLoginContext({ LoginContext: { userId: '7', loginOrgId: '1002' } })
      return answer
    })
    await expect(getLoginContext()).rejects.toBeUndefined()
    expect(loginContext().loginOrgId).toBe('1002')
  },
)

test.each([
  [1001, 0],
  [1002, 1],
])(
  'whoever is refused something, and is in for company %s by now, begins anew there: %s time(s)',
  async (cid, times) => {
    storeLoginContext({ LoginContext: { userId: '7', loginOrgId: '1001' } })
    // The answer has to last for more than one call: for company 1002, `checkPerson` asks once and
    // `getLoginContext` asks again.
    server.getLoginContext.mockResolvedValue({ userVO: { userId: 7, cid } })
    const reLaunch = vi.spyOn(pageNav, 'reLaunch').mockReset().mockResolvedValue()
    await checkPerson()
    expect([loginContext().loginOrgId, reLaunch.mock.calls.length]).toEqual([String(cid), times])
  },
)
