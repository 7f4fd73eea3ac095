import { sysConfigTravel } from '@env/index'
import { expect, test, vi } from 'vitest'
import httpService from '@/api'
import { dialogState, hideToast } from '@/platform/dialogs'
import { servicesConfig } from '@/request'
import { endSession, loginContext } from '@/session'
import { useSandbox } from '../../../../tests/app-at-sandbox'
import { leaveSession, setLoginContext } from '@/mixins/travelMixin'
import { setClock } from '@/platform/clock'
import { takeOverSession } from '../take-over'
import { hasSession } from './oauth'

vi.mock('../refuse', () => ({ refuse: async () => {} }))
const leaveFor = vi.hoisted(() => vi.fn(() => true))
vi.mock('@/platform/device', async (original) => ({ ...(await original<object>()), leaveFor }))
const { logIn } = useSandbox()

/** Signs in at the site of the host, as somebody. */
async function codeOf(name: string): Promise<string> {
  const page = await fetch(new URL('/sandbox/sign-in?back=code', servicesConfig.servicesUrl))
  return new RegExp(`code=([^"]+)">${name}`).exec(await page.text())![1]!
}

const refuseNextBinding = () =>
  fetch(new URL('/sandbox/faults', servicesConfig.servicesUrl), {
    method: 'POST',
    body: JSON.stringify([{ kind: 'refused', path: 'weChatOauth2', times: 1 }]),
  })

test("nobody's WeChat account is bound to whoever is in without a question, nor asked about twice", async () => {
  await logIn('lilan')
  const enter = async (code: string, confirm?: boolean) => {
    hideToast()
    const entered = hasSession({ code })
    if (confirm !== undefined) {
      await vi.waitUntil(() => dialogState.modals.length)
      dialogState.modals[0]!.settle({ confirm, cancel: !confirm })
    }
    return [await entered, dialogState.toast?.title]
  }
  const code = await codeOf('李岚')
  expect(await enter(code, false)).toEqual([true, undefined])
  expect(await enter('forged', true)).toEqual([true, '微信帐号绑定失败'])
  await refuseNextBinding()
  expect(await enter(code, true)).toEqual([true, '服务繁忙'])
  expect(await enter(code, true)).toEqual([true, '微信帐号绑定成功'])
  expect(await enter(await codeOf('王建业'))).toEqual([true, undefined])
})

test('a platform that says nothing has let in whom its session names, but not who was in before', async () => {
  vi.spyOn(sysConfigTravel, 'integrationMode', 'get').mockReturnValue('moraHub')
  const ask = httpService.moraHubSingLogin
  vi.spyOn(httpService, 'moraHubSingLogin').mockImplementation(async (query) => (await ask(query), null))
  await logIn('lilan')
  // Here nobody is in any more; the platform hasn't heard of it.
  endSession()
  expect(await hasSession({ code: 'forged' })).toBe(false)
  await httpService.logout({})
  expect(await hasSession({ code: 'forged' })).toBe(false)
  expect(await hasSession({ code: await codeOf('王建业') })).toBe(true)
  expect(loginContext().userCnName).toBe('王建业')
})

test("whom the messenger's code has let in comes in with the next try, though the answer got lost", async () => {
  vi.spyOn(sysConfigTravel, 'integrationMode', 'get').mockReturnValue('moraHub')
  const ask = httpService.moraHubSingLogin
  const losesAnswer = async (query: { code: string }) => {
    await ask(query)
    throw undefined
  }
  await httpService.logout({})
  endSession()
  const code = await codeOf('李岚')
  vi.spyOn(httpService, 'moraHubSingLogin').mockImplementationOnce(losesAnswer)
  await expect(hasSession({ code })).rejects.toBeUndefined()
  expect([await hasSession({ code }), loginContext().userCnName]).toEqual([true, '李岚'])
  // It opens nothing a second time.
  expect([await hasSession({ code }), loginContext().userId]).toEqual([false, ''])
})

test('whoever has logged out on a lost line is not let in again, and whoever came after stays', async () => {
  const losesLogout = async (name: string) => {
    await logIn(name)
    vi.spyOn(httpService, 'logout').mockRejectedValueOnce(undefined)
    await leaveSession(true)
  }
  await losesLogout('zhouqing')
  expect([await takeOverSession(), loginContext().userId]).toEqual([false, ''])
  await losesLogout('helin')
  await logIn('wangjianye')
  endSession()
  expect([await takeOverSession(), loginContext().userCnName]).toEqual([true, '王建业'])
})

test('whoever comes back from the sign-in site in vain is sent there again after a minute, or once somebody was in', async () => {
  await httpService.logout({})
  endSession()
  const start = Date.now()
  /** Whoever is sent there waits until the app has gone. */
  async function isSent(seconds: number): Promise<boolean> {
    setClock(start + seconds * 1000)
    leaveFor.mockClear()
    await Promise.race([hasSession({}), vi.waitUntil(() => leaveFor.mock.calls.length, 10_000)])
    return leaveFor.mock.calls.length > 0
  }
  for (const [seconds, sent] of [
    [0, true],
    [30, false],
    [50, false],
    [61, true],
    [90, false],
  ] as const)
    expect([seconds, await isSent(seconds)]).toEqual([seconds, sent])
  await setLoginContext({ LoginContext: { userId: '7', loginOrgId: '1001' } })
  endSession()
  expect(await isSent(95)).toBe(true)
  setClock()
})
