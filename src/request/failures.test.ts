/*
 * Sends requests through `doPost` to a faked `fetch` and checks what failures lead to: a toast, an
 * alert, the login, the waiting for the service, or nothing. What happens depends on
 * `globalData.reqExceptionCount`, which starts at 0 in each test, so a test that needs a failure
 * to be told at once sets it to 1. Dialogs, session and that count are shared state, cleared or
 * set by the hooks and by the tests themselves.
 */
import { protocol } from '@env/index'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { globalData } from '@/global-data'
import { setClock } from '@/platform/clock'
import { dialogState, hideToast, showLoading } from '@/platform/dialogs'
import { removeLoginContextSync, storeLoginContext } from '@/session'
import { doPost, installRequestReactions, servicesConfig } from '.'

const CONFIG = '/travel/rest/v1/sys/config/get'
const network = vi.fn<(url: string, sent: { headers: Record<string, string> }) => Promise<unknown>>()
const reactions = { sessionEnded: vi.fn(), serviceDown: vi.fn(), reportFailure: vi.fn() }

/**
 * Queues a single answer; a test needs one for each call that it expects.
 */
const answer = (status: number, body = '', headers = {}) =>
  network.mockResolvedValueOnce({ status, headers: new Headers(headers), text: async () => body })
const loseNetwork = () => network.mockRejectedValueOnce(new TypeError('no network'))

/** What a person sees and where the app goes. */
const outcome = () => ({
  toast: dialogState.toast?.title,
  alert: dialogState.modals[0]?.options.content,
  logsIn: reactions.sessionEnded.mock.calls.length,
  waits: reactions.serviceDown.mock.calls.length,
})
/**
 * Rows name just what differs from this, so an unexpected second reaction fails them too.
 */
const nothing = { toast: undefined, alert: undefined, logsIn: 0, waits: 0 }

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('fetch', network)
  installRequestReactions(reactions)
  globalData.reqExceptionCount = 0
})
afterEach(() => {
  vi.resetAllMocks()
  vi.unstubAllGlobals()
  vi.useRealTimers()
  setClock()
  hideToast()
  // Closing the alert lets `alertUser` take its key out of `openAlerts`. Left open, it would keep
  // later alerts with the same text from showing.
  dialogState.modals[0]?.settle({ confirm: true })
})

// 605 comes without a date here: the difference to the phone's time is then NaN, never above the
// limit, and the ordinary toast follows. 501 has no entry in `answers` and shows nothing. The last
// two rows arrive with status 200 and still count as failures.
test.each([
  ['601', () => answer(601), { logsIn: 1 }],
  ['602', () => answer(602), { alert: '您账号在其他地方登录' }],
  ['603', () => answer(603), { logsIn: 1 }],
  ['604', () => answer(604), { logsIn: 1 }],
  ['605', () => answer(605), { toast: '完整性遭到破坏' }],
  ['401', () => answer(401), { alert: '登录信息已失效, 请重新登录!', logsIn: 1 }],
  ['500', () => answer(500), { toast: '网络出了问题，请稍后再试' }],
  ['501', () => answer(501), {}],
  ['404', () => answer(404), { waits: 1 }],
  ['502', () => answer(502), { waits: 1 }],
  ['503', () => answer(503), { waits: 1 }],
  ['504', () => answer(504), { waits: 1 }],
  ['no answer', loseNetwork, { toast: '请检查网络连接后重试' }],
  ['page of a proxy', () => answer(200, '<!DOCTYPE html><p>'), { toast: '网络出了问题，请稍后再试' }],
  ['unknown mode', () => answer(200, 'x', { JTENTT: '9' }), { toast: '网络出了问题，请稍后再试' }],
])('the first failure is silent, the second is answered: %s', async (_, fail, expected) => {
  fail()
  await expect(doPost('/travel/a')).rejects.not.toBeInstanceOf(Error)
  expect(outcome()).toEqual(nothing)

  // Opened before the second failure, because `errorRes` leaves the loading sign alone while a
  // failure stays silent.
  showLoading({})
  fail()
  await expect(doPost('/travel/b')).rejects.not.toBeInstanceOf(Error)
  expect(outcome()).toEqual({ ...nothing, ...expected })
  expect(dialogState.loading).toBeUndefined()
})

// The phone is ten minutes ahead, the limit is three. This check comes before the counting, so the
// very first failure speaks. `clockMessage` outlives the test: once the alert is closed, another
// such failure would give a toast instead.
test('a phone whose clock is wrong says so at once', async () => {
  vi.setSystemTime('2026-05-10T09:10Z')
  answer(605, '', { date: 'Sun, 10 May 2026 09:00:00 GMT' })
  await expect(doPost('/travel/a')).rejects.toBeDefined()
  expect(outcome().alert).toContain('手机时间不准确')
})

test('what is reported holds neither the query nor the body', async () => {
  // One failure is already counted, so the next one is told and reported.
  globalData.reqExceptionCount = 1
  answer(500, '{"message":"锁定","password":"secret"}')
  await expect(doPost('/travel/login?token=secret', 'secret')).rejects.toBeDefined()
  expect(reactions.reportFailure.mock.calls).toEqual([
    [{ statusCode: 500, errMsg: 'request failed: /travel/login', data: '锁定' }],
  ])
})

// With the count at 1, a failure that was counted would reset it to 0 and send a report, which
// could fail in turn.
test('a report that fails is neither counted nor reported', async () => {
  globalData.reqExceptionCount = 1
  answer(500)
  await expect(doPost('/travel/base/sendError')).rejects.toBeDefined()
  expect(globalData.reqExceptionCount).toBe(1)
  expect(reactions.reportFailure).not.toHaveBeenCalled()
})

test('the configuration is asked for once more, signed anew', async () => {
  // Ties the app's clock to the faked time, so that moving the timers also moves `signTime`.
  setClock(() => Date.now())
  answer(503)
  // Mode 2 lets the body be plain JSON; without the header it would be decoded as Base64 twice.
  answer(200, '{"loginMode":1}', { JTENTT: '2' })
  const asked = doPost(CONFIG)
  // Ciphers are loaded on demand before the first call goes out, so the test waits for that call
  // before it moves the time on.
  await vi.waitFor(() => expect(network).toHaveBeenCalledTimes(1), 10_000)
  await vi.advanceTimersByTimeAsync(1000)

  expect(await asked).toEqual({ loginMode: 1 })
  const [first, second] = network.mock.calls.map(([, sent]) => sent.headers)
  expect(Number(second!.signTime) - Number(first!.signTime)).toBeGreaterThanOrEqual(1000)
  expect(second!.sign).not.toBe(first!.sign)
})

// The body matters: an empty one would pass by the cipher and be sent. The rejection is a real
// error here, and only the configuration's failure leads to waiting.
test.each([
  ['/travel/a', 0],
  [CONFIG, 1],
])('a request that cannot even be sent: %s', async (path, waits) => {
  // The platform wants a cipher for which this build holds no key.
  servicesConfig.encryptionType = 'sm2'
  // The hooks restore neither this key nor the encryption type, so the test does it at its end.
  const key = protocol.sm2PublicKey
  protocol.sm2PublicKey = ''
  showLoading({})
  await expect(doPost(path, '{"a":1}')).rejects.toThrow()
  expect(outcome()).toEqual({ ...nothing, waits })
  expect(dialogState.loading).toBeUndefined()
  servicesConfig.encryptionType = 'base64'
  protocol.sm2PublicKey = key
})

// The signal is aborted before the call, and the lost connection that follows must not raise the
// count.
test("a request that its page gave up is nobody's failure", async () => {
  const page = new AbortController()
  page.abort()
  loseNetwork()
  await expect(doPost('/travel/a', '', {}, { signal: page.signal })).rejects.toThrow('aborted')
  expect(globalData.reqExceptionCount).toBe(0)
})

test('what was asked for before somebody logged out ends in silence', async () => {
  // Twice, because a first failure is silent anyway; the second would lead to the login if it were
  // counted.
  for (let request = 0; request < 2; request++) {
    storeLoginContext({ LoginContext: { userId: '7', loginOrgId: '1001' } })
    // Logs out while the request is under way: its headers still name user 7, the session no
    // longer does. The caller gets the 401 all the same.
    network.mockImplementationOnce(async () => {
      removeLoginContextSync()
      return { status: 401, headers: new Headers(), text: async () => '' }
    })
    await expect(doPost('/travel/a')).rejects.toMatchObject({ status: 401 })
  }
  expect(outcome()).toEqual(nothing)
})
