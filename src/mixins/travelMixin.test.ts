/*
 * Puts one route on the page stack and watches whether the session's end or a service that is down
 * replaces that page through `reLaunch`. The stack is mocked and the navigation spied on, so no
 * page really opens.
 */
import { expect, test, vi } from 'vitest'
import { pageNav, pageStack } from '@/platform/navigation'
import { loginContext, storeLoginContext } from '@/session'
import { gotoLogin, goToUpdate } from './travelMixin'

// Only `pageStack` is replaced; the rest of the module stays real, so that `pageNav` can be spied
// on.
vi.mock('@/platform/navigation', async (load) => ({ ...(await load<object>()), pageStack: vi.fn() }))

test.each([
  ['src/pages/package-main/index/index-travel', true],
  ['src/pages/package-login/login', false],
  // Opened from the profile.
  ['src/pages/package-login/modify-password/modify-password', true],
  // By somebody else's link; it needs no session, and money may be on its way.
  ['src/pages/package-pay/cashier/cashier', false],
])('a session that ends on %s leads to the login: %s', async (route, isLed) => {
  storeLoginContext({ LoginContext: { userId: '7', loginOrgId: '1001' } })
  vi.mocked(pageStack).mockReturnValue([{ route }] as never)
  const reLaunch = vi.spyOn(pageNav, 'reLaunch').mockReset().mockResolvedValue()
  await gotoLogin({ tellServer: false })
  // The session is gone in all four cases, even where the page stays.
  expect([loginContext().userId, reLaunch.mock.calls.length > 0]).toEqual(['', isLed])
})

test.each([
  ['src/pages/package-main/index/index-travel', 1],
  ['src/pages/package-update/update-tips/update-tips', 0],
  ['src/pages/package-pay/cashier/cashier', 0],
])('a service that is down on %s takes the place of the page: %s time(s)', async (route, times) => {
  // Routes on the stack have no leading slash; `goToUpdate` cuts it off its own path before
  // comparing.
  vi.mocked(pageStack).mockReturnValue([{ route }] as never)
  const reLaunch = vi.spyOn(pageNav, 'reLaunch').mockReset().mockResolvedValue()
  await goToUpdate()
  expect(reLaunch).toHaveBeenCalledTimes(times)
})
