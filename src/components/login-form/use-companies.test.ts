/*
 * Drives useCompanies against a spied company lookup and reads back what the login form would
 * show: the names, the chosen cid and the problem. Choosing and rechecking work on the list that
 * find has brought, so each test awaits find first; the last one lets two lookups answer in
 * reverse order.
 */
import { afterEach, expect, test, vi } from 'vitest'
import httpService from '@/api'
import { useCompanies } from './use-companies'

vi.mock('@/api', async () => ({ default: (await import('@/api/all-calls')).allCalls }))
// A lookup that fails sets a three-second timer that calls this; here the call does nothing.
vi.mock('@/utils/login/service-config', () => ({ initServiceConfig: async () => {} }))
afterEach(() => void vi.restoreAllMocks())

const company = (cid: string, cname: string, isStoped = 0) => ({ cid, cname, isStoped })

test('each name stands once, and a stopped company can be told from the others', async () => {
  const answer = [company('1', '旧港', 1), company('2', '远桥'), company('3', '远桥')]
  vi.spyOn(httpService, 'getCompanyList').mockResolvedValue(answer)
  const companies = useCompanies()
  await companies.find('chenyu')
  expect([companies.names, companies.cid]).toEqual([['旧港(已停用)', '远桥'], '000'])
  // Companies 2 and 3 share a name and the first is kept, so index 1 has cid 2.
  companies.choose(1)
  expect(companies.cid).toBe('2')
})

test('a stopped company that has been opened again opens without another lookup by hand', async () => {
  const isStopped = { now: 1 }
  // 旧港 stands second, so a recheck that fell back to index 0 would be noticed.
  vi.spyOn(httpService, 'getCompanyList').mockImplementation(async () => [
    company('2', '远桥'),
    company('1', '旧港', isStopped.now),
  ])
  const companies = useCompanies()
  await companies.find('chenyu')
  companies.choose(1)
  await companies.recheckStopped()
  expect([companies.names[1], companies.cid]).toEqual(['旧港(已停用)', '000'])
  isStopped.now = 0
  await companies.recheckStopped()
  expect([companies.names[1], companies.cid]).toEqual(['旧港', '1'])
})

test('what a busy platform has kept back comes at the next tap, with the same SMS code', async () => {
  // One find asks twice before it gives up, so the first tap uses up both busy answers. It leaves
  // isLost set; without that, a find with a gate and the same key would hand back the old result.
  vi.spyOn(httpService, 'getCompanyList')
    .mockResolvedValue([company('1', '晨岭')])
    .mockResolvedValueOnce({ code: 500, message: '服务繁忙' } as never)
    .mockResolvedValueOnce({ code: 500, message: '服务繁忙' } as never)
  const companies = useCompanies()
  const find = () => companies.find('13800002001', { typed: '123456', check: async () => '' })
  await find()
  expect([companies.names, companies.state.problem]).toEqual([[], '服务繁忙'])
  await find()
  expect(companies.names).toEqual(['晨岭'])
})

test('several companies that only the tap on the button has brought stop it, once', async () => {
  vi.spyOn(httpService, 'getCompanyList').mockResolvedValue([company('1', '晨岭'), company('2', '远桥')])
  const companies = useCompanies()
  const tap = () => companies.bringsChoice(() => companies.find('chenyu'))
  // The second tap has the same key, so state.list stays the same object and nothing new was
  // brought.
  expect([await tap(), await tap()]).toEqual([true, false])
})

test('a late answer about the account typed before counts for nothing', async () => {
  const answers: ((list: unknown) => void)[] = []
  vi.spyOn(httpService, 'getCompanyList').mockImplementation(
    () => new Promise<any>((resolve) => answers.push(resolve)),
  )
  const companies = useCompanies()
  const first = companies.find('chenyu')
  // The name is encrypted before the platform is asked, so the call comes after find has returned.
  // Waiting for it keeps answers[0] with chenyu.
  await vi.waitUntil(() => answers.length === 1)
  const second = companies.find('lilan')
  await vi.waitUntil(() => answers.length === 2)
  answers[1]!([company('4', '晨岭')])
  await second
  answers[0]!([company('2', '远桥')])
  await first
  expect(companies.names).toEqual(['晨岭'])
})
