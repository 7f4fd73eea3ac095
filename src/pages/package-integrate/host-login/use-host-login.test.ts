import { expect, test, vi } from 'vitest'
import httpService from '@/api'
import { useHostLogin, type Arrival } from './use-host-login'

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
