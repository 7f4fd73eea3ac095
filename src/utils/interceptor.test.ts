/*
 * Runs the real request layer, session and dialogs against a faked fetch and fake timers. Each
 * test sets what the platform answers by path, sends requests, and then looks at the number of
 * session checks, the stored flag, the open dialogs or the toast. The hooks are added once for the
 * module, while answers, login and reactions are renewed before each test. The flag and any open
 * question outlive a request, so they have to be cleared between tests.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { write } from '@/api/read'
import { globalData } from '@/global-data'
import { logOut } from '@/mixins/travelMixin'
import { dialogState, hideToast, toast } from '@/platform/dialogs'
import { request } from '@/platform/request'
import { readStorage, removeStorage } from '@/platform/storage'
import { doPost, installRequestReactions } from '@/request'
import { endSession, storeLoginContext } from '@/session'
import { invalidSession, requestInterceptor, setSecurity, validSession } from './interceptor'
import { askWhoIsIn } from './login/login-context'

const SESSION_PATH = '/login/validsession'
/**
 * The real invalidSession is wired in as loggedOut, so refused answers and the session check
 * compete for the same question; sessionEnded is a spy that counts confirmed ones.
 */
const reactions = {
  sessionEnded: vi.fn(),
  loggedOut: invalidSession,
  serviceDown: vi.fn(),
  reportFailure: vi.fn(),
}
/** What the platform answers to a path that holds the key. */
let answers: Record<string, string>
const network = vi.fn(async (url: string) => {
  // The first key contained in the address wins. A path without an entry throws a TypeError, as
  // fetch does when the network fails, so deleting an entry simulates a lost connection.
  const body = Object.entries(answers).find(([path]) => url.includes(path))?.[1]
  if (body === undefined) throw new TypeError('no network')
  return { status: 200, headers: new Headers({ JTENTT: '2' }), text: async () => body }
})
const checks = () => network.mock.calls.filter(([url]) => url.includes(SESSION_PATH)).length
/** The first call has to wait for its module. */
const checked = (times: number) => vi.waitFor(() => expect(checks()).toBe(times), 10_000)
const isFlagged = () => readStorage('isCheckSession') === true

requestInterceptor()
beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('fetch', network)
  installRequestReactions(reactions)
  answers = { [SESSION_PATH]: '{"code":200,"data":{}}', '/travel/': '{}', '/weather/': '{}' }
  storeLoginContext({ LoginContext: { userId: '7', loginOrgId: '1001' }, newToken: 'token' })
})
afterEach(() => {
  // An open question keeps invalidSession waiting with isAsking set, which would silence the
  // question in later tests. Cancelling lets it finish without calling sessionEnded.
  dialogState.modals[0]?.settle({ confirm: false, cancel: true })
  hideToast()
  removeStorage('isCheckSession')
  vi.clearAllMocks()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

test('one check serves the requests of ten seconds', async () => {
  await request({ url: '/travel/grey/security/config/get?a=1' })
  expect([checks(), isFlagged()]).toEqual([0, false])

  await request({ url: '/travel/a' })
  await request({ url: '/travel/b' })
  await checked(1)
  // An empty data object keeps the flag for 10,000 ms after the answer: at 9,900 it is still set,
  // 200 ms later it is gone.
  await vi.advanceTimersByTimeAsync(9900)
  expect(isFlagged()).toBe(true)
  await vi.advanceTimersByTimeAsync(200)
  expect(isFlagged()).toBe(false)
})

test('a check without an answer is made again with the next request', async () => {
  delete answers[SESSION_PATH]
  await request({ url: '/travel/a' })
  await checked(1)
  // The failed check lands in validSession's catch, which drops the flag at once instead of after
  // ten seconds.
  await vi.waitFor(() => expect(isFlagged()).toBe(false))
  await request({ url: '/travel/a' })
  await checked(2)
})

test.each([
  [true, 1],
  [false, 0],
])(
  'a session that ended is told once, however many answers say so; confirmed: %s',
  async (confirm, logins) => {
    // Data other than an empty object counts as a lost session, so the check asks too, beside the
    // refused calls.
    answers = { [SESSION_PATH]: '{"code":200,"data":{"lost":1}}', '/travel/': '{"notLogin":1}' }
    const refused = { status: 601 }
    // Both calls must be rejected while the question is still open, since it is settled only
    // further down.
    await Promise.all(['/travel/a', '/travel/b'].map((path) => expect(doPost(path)).rejects.toEqual(refused)))
    await checked(1)
    // Another request that fails must not open the question again.
    await request({ url: '/lost' }).catch(() => {})
    await expect(write.deleteTravelApplyById({ id: 1 })).rejects.toEqual(refused)

    expect(dialogState.modals.map(({ options }) => options.content)).toEqual(['登录已失效,请重新登录'])
    dialogState.modals[0]!.settle({ confirm, cancel: !confirm })
    // Advancing by nothing lets the pending awaits in invalidSession run on to sessionEnded.
    await vi.advanceTimersByTimeAsync(0)
    expect(reactions.sessionEnded).toHaveBeenCalledTimes(logins)
  },
)

test('whoever asks who is in, or logs out, is answered: nobody is', async () => {
  answers['/travel/'] = '{"notLogin":1}'
  expect(await askWhoIsIn()).toBeUndefined()
  expect(await logOut()).toBe(true)
  endSession()
  // Nor has anybody lost a session who had none.
  expect(await doPost('/travel/a')).toEqual({ notLogin: 1 })
  expect(dialogState.modals).toEqual([])
})

test('the end of an earlier session does not touch the one that followed', async () => {
  answers = { [SESSION_PATH]: '{"code":200,"data":{"lost":1}}', '/travel/': '{"notLogin":1}' }
  // Both calls start under the old token, and the new login is stored before either is answered.
  // validSession then finds another token in the session and asks nothing.
  const late = [validSession('token'), doPost('/travel/a')]
  storeLoginContext({ LoginContext: { userId: '8', loginOrgId: '1001' }, newToken: 'next' })
  await Promise.allSettled(late)
  expect(dialogState.modals).toEqual([])
})

test('a lost network is told unless something else is being read, a request given up is not', async () => {
  // Without a session, no check of it goes out beside these requests.
  endSession()
  const page = new AbortController()
  // Given up before it is sent, the request fails as aborted, which tellOfLostNetwork passes over.
  page.abort()
  await request({ url: '/lost', signal: page.signal }).catch(() => {})
  expect(dialogState.toast).toBeUndefined()
  // This toast occupies the place, so the network message has to give way until it is hidden.
  toast({ title: '提交成功' })
  await request({ url: '/lost' }).catch(() => {})
  expect(dialogState.toast?.title).toBe('提交成功')
  hideToast()
  await request({ url: '/lost' }).catch(() => {})
  expect(dialogState.toast?.title).toBe('请检查网络连接后重试')
})

test.each([
  ['"true"', false, { state: true, remote: false }],
  ['1', false, { state: true, remote: false }],
  ['"false"', false, { state: false, remote: false }],
  ['', false, { state: false, remote: false }],
  ['true', true, { state: 'as before', remote: true }],
])('the platform answers %s on signatures, micro-services: %s', async (answer, isMicro, expected) => {
  // With micro-services and a truthy answer, only the remote setting is written and the state
  // stays as it was; otherwise remote is false and the state follows the answer.
  answers = { '/travel/security/config/get': answer }
  Object.assign(globalData, {
    _kvx_service_state: 'as before',
    rtqMicroName: isMicro ? ['/nkvx'] : undefined,
  })
  await setSecurity()
  const { _kvx_service_state: state, _kvx_remote_security: remote } = globalData
  // The shared settings are put back before the comparison, so that a failing case leaves nothing
  // behind for the next.
  Object.assign(globalData, {
    _kvx_service_state: false,
    _kvx_remote_security: false,
    rtqMicroName: undefined,
  })
  expect({ state, remote }).toEqual(expected)
})
