import { expect, test, vi } from 'vitest'
import { loginContext, storeLoginContext } from '@/session'
import { getLoginContext } from './session-user'

const server = vi.hoisted(() => ({ getLoginContext: vi.fn() }))
vi.mock('@/api', () => ({ default: server }))

test.each([
  ['the person', { userVO: { userId: 7, cid: 1001 } }],
  ['nobody', {}],
])(
  'an old answer that names %s neither brings back a company nor ends the new session',
  async (_, answer) => {
    storeLoginContext({ LoginContext: { userId: '7', loginOrgId: '1001' } })
    server.getLoginContext.mockImplementation(async () => {
      storeLoginContext({ LoginContext: { userId: '7', loginOrgId: '1002' } })
      return answer
    })
    await expect(getLoginContext()).rejects.toBeUndefined()
    expect(loginContext().loginOrgId).toBe('1002')
  },
)
