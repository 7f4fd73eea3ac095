/*
 * Drives the public doGet and doPost, and the kit's dispatcher directly, against a stubbed fetch.
 * Each expected call takes one reply from a queue, so a test that counts on a repetition queues
 * two. Timers are fake, and the pauses pass only when a test moves the clock. The token cookie
 * abcdef is also the scrambling key. The flag in globalData chooses between plain and signed
 * client and is put back after each test. Importing the facade here loads it before the timers are
 * replaced, although send fetches it on demand.
 */
import './facade'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { globalData } from '@/global-data'
import { storeLoginContext } from '@/session'
import { doGet, doPost, installRequestReactions, servicesConfig } from '..'
import { dispatchRequest } from './dispatch-request'
import { dataMerge, deepMerge } from './merge'
import { buildURL } from './url'

const network = vi.fn<(url: string, sent: RequestInit) => Promise<unknown>>()
const answer = (status: number, body = '') =>
  network.mockResolvedValueOnce({ status, headers: new Headers({ JTENTT: '4' }), text: async () => body })

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('fetch', network)
  vi.stubGlobal('document', { cookie: 'kvx_token=abcdef' })
})
// Resetting the mocks also drops replies that were queued but not fetched, so none reaches the
// next test.
afterEach(() => {
  vi.resetAllMocks()
  vi.unstubAllGlobals()
  vi.useRealTimers()
  Object.assign(globalData, { _kvx_remote_security: false, reqExceptionCount: 0 })
})

// A slash at the end of the base is not doubled. Addresses that begin with // or a scheme in any
// case ignore the base, and an existing query is continued with &.
test.each([
  ['http://h/b/', '/a', 'http://h/b/a?q=%20'],
  ['http://h/b', '//other/a', '//other/a?q=%20'],
  ['http://h/b', 'HTTPS://other/a?x=1', 'HTTPS://other/a?x=1&q=%20'],
  [undefined, '/a', '/a?q=%20'],
])('base %s and %s lead to %s', async (baseURL, url, address) => {
  answer(200, '{"a":1}')
  const headers = {
    common: { who: 'common', all: '1' },
    post: { who: 'post' },
    get: { who: 'get' },
    own: '2',
  }
  const response = await dispatchRequest({ baseURL, url, method: 'post', params: { q: ' ' }, headers })
  expect(response).toMatchObject({ status: 200, statusText: 'ok', data: { a: 1 } })
  // No data was given, so the body is an empty record and not missing.
  expect(network.mock.calls[0]).toMatchObject([address, { body: '{}', method: 'POST' }])
  // The group of the method wins over common, and a field outside the groups goes out as it is.
  // The groups themselves are not sent.
  expect(network.mock.calls[0]![1].headers).toEqual({ who: 'post', all: '1', own: '2' })
})

test('a request is given up when its time is over, unless the limit is a second or less', async () => {
  // This network answers only by failing on abort, so a request without a working limit stays open
  // for good.
  network.mockImplementation(
    (_, { signal }) =>
      new Promise((_, reject) => signal!.addEventListener('abort', () => reject(signal!.reason))),
  )
  const complete = vi.fn()
  const settled: unknown[] = []
  for (const timeout of [1000, 1500]) {
    void dispatchRequest({ url: '/a', method: 'get', headers: {}, timeout, complete }).then((response) =>
      settled.push([timeout, response]),
    )
  }
  // Both requests start at the same fake moment. At 1499 ms the limit of 1000 has passed without
  // effect, and one millisecond later only the other request settles, which is why complete has
  // run once.
  await vi.advanceTimersByTimeAsync(1499)
  expect(settled).toEqual([])
  await vi.advanceTimersByTimeAsync(1)
  expect(settled).toEqual([[1500, { status: 'canceled' }]])
  expect(complete).toHaveBeenCalledTimes(1)
})

test('merging', () => {
  const merged = deepMerge({ a: { x: 1 }, data: { x: 1 } }, { a: { y: 2 }, data: { y: 2 } })
  expect(merged).toEqual({ a: { x: 1, y: 2 }, data: { y: 2 } })
  // Only the last value counts: the list turns into text, 1 stays a number, and undefined gives an
  // empty record.
  expect([[{ a: 1 }, [1]], [1], [undefined]].map((values) => dataMerge(...values))).toEqual(['[1]', 1, {}])
  expect(buildURL('/a')).toBe('/a')
})

const remote = () => Object.assign(globalData, { _kvx_remote_security: true })

test('what went out before the platform asked for such signatures goes out again with them', async () => {
  answer(605)
  answer(200, '{}')
  installRequestReactions({ askForSecurity: async () => remote() })
  await doPost('/travel/a', '{"name":"abcdef"}')
  expect(network.mock.calls[1]![1]).toMatchObject({ body: '{"name":"abcdef@6"}' })
})

test('a platform that signs by the token gets scrambled JSON and is read as configured', async () => {
  remote()
  // The reply is the marker followed by JSON encoded twice in Base64. Both layers must be undone
  // to get the record back.
  answer(200, servicesConfig.nonceStr + btoa(btoa('{"ok":true}')))
  expect(await doPost('/travel/a', '{"name":"abcdef","list":[1]}')).toEqual({ ok: true })
  const [address, { body, headers }] = network.mock.calls[0]!
  // The list becomes the text [1], is filled up to six columns with #, and ends in its true
  // length, 3.
  expect([address, body]).toEqual(['/travel/a', '{"name":"abcdef@6","list":"[1]###@3"}'])
  expect(headers).toMatchObject({ METHOD: 'POST', AZ: expect.any(String), CM: expect.any(String) })
})

test('a failed POST is answered a little later and never repeated', async () => {
  remote()
  answer(500)
  // The expectation is attached before the clock moves, so the rejection finds a handler when it
  // comes.
  const asked = expect(doPost('/travel/rest/v1/sys/config/get')).rejects.toMatchObject({ status: 500 })
  // Signing is asynchronous, so the test waits for the fetch itself before it looks at the count.
  await vi.waitFor(() => expect(network).toHaveBeenCalled(), 10_000)
  expect(globalData.reqExceptionCount).toBe(0)
  await vi.advanceTimersByTimeAsync(300)
  await asked
  expect([globalData.reqExceptionCount, network.mock.calls.length]).toEqual([1, 1])
})

test('the configuration is asked for once more, at the same address', async () => {
  remote()
  answer(500)
  answer(200, servicesConfig.nonceStr + btoa(btoa('{"ok":true}')))
  const asked = doGet('/travel/rest/v1/sys/config/get')
  await vi.waitFor(() => expect(network).toHaveBeenCalled(), 10_000)
  await vi.advanceTimersByTimeAsync(1000)
  expect(await asked).toEqual({ ok: true })
  // A set of the addresses has size 1 only if both calls went to the same one.
  expect(new Set(network.mock.calls.map(([address]) => address)).size).toBe(1)
})

test.each([doPost, doGet])(
  'a late failure of an earlier session does nothing to the new one',
  async (ask) => {
    remote()
    const logIn = (userId: string) => storeLoginContext({ LoginContext: { userId, loginOrgId: '1001' } })
    logIn('2001')
    // The second login happens while the request is under way, after its headers were made for
    // user 2001.
    network.mockImplementationOnce(async () => {
      logIn('2002')
      return { status: 601, headers: new Headers(), text: async () => '' }
    })
    const asked = expect(ask('/travel/a')).rejects.toMatchObject({ status: 601 })
    await vi.waitFor(() => expect(network).toHaveBeenCalled(), 10_000)
    // This covers the pause of the POST. The GET rejects without one.
    await vi.advanceTimersByTimeAsync(300)
    await asked
    expect(globalData.reqExceptionCount).toBe(0)
  },
)
