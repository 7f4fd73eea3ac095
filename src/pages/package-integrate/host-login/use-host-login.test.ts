import { expect, test, vi } from 'vitest'
import httpService from '@/api'
import { isExistLoginContext } from '@/mixins/travelMixin'
import { storeLoginContext } from '@/session'
import { useHostLogin, type Arrival } from './use-host-login'

vi.mock('../refuse', () => ({ refuse: async () => {} }))
vi.mock('@/api', async () => ({ default: (await import('@/api/all-calls')).allCalls }))

test("a host's code is asked about once, though the line breaks after that", async () => {
  vi.spyOn(httpService, 'getLoginContext').mockResolvedValue({ userVO: { userId: '7', cid: '1001' } })
  vi.spyOn(httpService, 'wirteCookies')
    .mockResolvedValue({ code: 200 } as never)
    .mockRejectedValueOnce(undefined)
    .mockRejectedValueOnce(undefined)
  const goOn = vi.fn()
  const initData = vi.fn(async (): Promise<Arrival> => ({
    companies: [{ cid: '1001', cname: '晨岭' }],
    prove: () => ({ token: 'once', loginKey: 'lilan', authWay: 'LOCAL' }),
    goOn,
  }))
  const host = useHostLogin(initData)
  await expect(host.start({})).rejects.toBeUndefined()
  await host.start({})
  expect([initData, goOn].map(({ mock }) => mock.calls.length)).toEqual([1, 1])
})

const nobody = { companies: [], prove: () => ({ token: '', loginKey: '', authWay: 'jc' as const }) }
test.each<[string, boolean, Arrival | string | undefined]>([
  ['whose code names nobody', true, '登录凭证无效或已过期'],
  ['for a person without a company', false, nobody],
  ['for a person who may not come in', false, { ...nobody, refusal: '该用户存在多单位，无法登录' }],
  ['for a person who has to be bound first', false, undefined],
])('a link %s: whoever is in stays: %s', async (_, stays, answer) => {
  vi.spyOn(httpService, 'logout').mockResolvedValue({ code: 200 } as never)
  storeLoginContext({ LoginContext: { userId: '7', loginOrgId: '1001' } })
  await useHostLogin(async () => answer).start({})
  expect(isExistLoginContext()).toBe(stays)
})
