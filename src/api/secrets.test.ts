/*
 * Lets service calls fail in several ways and collects what could be read afterwards: console
 * output, reports sent, the toast and the storage. It all goes into one shared list, `visible`,
 * which is emptied before each case and searched for the secret word at its end. A case only swaps
 * `answer`, which the faked network asks on each request.
 */
import { inspect } from 'node:util'
import { sysConfigTravel } from '@env/index'
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { App } from 'vue'
import httpService from '@/api'
import { dialogState } from '@/platform/dialogs'
import { readStorage, storageKeys } from '@/platform/storage'
import { servicesConfig } from '@/request'
import { installServices } from '@/services'

/** Passwords and tokens travel in addresses, bodies and answers. Whatever goes wrong, they stay there. */
const SECRET = 'sesame-4711'

/** What a person or a report could read. */
const visible: unknown[] = []
const app = { config: {} } as App
const endings: Record<string, (event: unknown) => void> = {}

let answer: () => { status: number; body: string; mode?: string }
const network = vi.fn(async (url: string, { body }: RequestInit) => {
  // The body of a report counts as readable, unlike those of other requests.
  if (url.includes('sendError')) visible.push(body)
  const { status, body: text, mode = '1' } = answer()
  return { status, headers: new Headers({ JTENTT: mode }), text: async () => text }
})

beforeAll(() => {
  vi.stubGlobal('fetch', network)
  // Keeps the handlers that get registered during installation, so that the test can fire them
  // itself.
  vi.stubGlobal('window', { addEventListener: (name: string, end: never) => (endings[name] = end) })
  for (const method of ['log', 'info', 'warn', 'error', 'debug'] as const) {
    vi.spyOn(console, method).mockImplementation((...words) => void visible.push(words))
  }
  servicesConfig.isOpenEncryption = false
  // Set before the services are installed: until then `answer` is undefined, and a request during
  // installation would throw.
  answer = () => ({ status: 200, body: '{}', mode: '2' })
  installServices(app)
})
afterAll(() => {
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})
// Emptied in place, since the mocks push to this very array.
beforeEach(() => void (visible.length = 0))

/**
 * Functions, not promises: they run only within a test, when `person` and `railwayLogin` further
 * down are initialised.
 */
const calls = [
  () => httpService.loginPassWord({ userName: 'u', loginPssd: SECRET, cid: '1', verifCode: SECRET }),
  () =>
    httpService.modifypswforsecurityByLocale({ ...person, oldPwd: SECRET, newPwd: SECRET, tokenId: SECRET }),
  () => httpService.validSession(SECRET),
  () => httpService.saveTrainAccount({ ...railwayLogin, pwd: SECRET }),
  () => httpService.getTrainUserByUserId({ userId: 1 }),
]
const railwayLogin = { userId: 1, account: 'u', idCard: '2009', verificationCode: '' }
const person = { ip: '', userName: 'u', tenantId: '-1', locale: 'zh-cn' }

test.each<[string, typeof answer]>([
  [
    'no answer',
    () => {
      // Thrown inside an async function it becomes a rejection, as from a `fetch` without a
      // connection.
      throw new TypeError(`no way to ${SECRET}`)
    },
  ],
  ['a refusal', () => ({ status: 500, body: JSON.stringify({ message: 'no', pwd: SECRET }) })],
  ['a page', () => ({ status: 200, body: `<html>${SECRET}</html>` })],
  ['a text that does not open', () => ({ status: 200, body: SECRET })],
  ['a text that is no JSON', () => ({ status: 200, body: `${SECRET} is busy`, mode: '2' })],
  ['nothing where a record should be', () => ({ status: 200, body: 'null', mode: '2' })],
])('%s gives nothing away', async (_, given) => {
  answer = given
  for (const mode of [1, 2, 3] as const) {
    sysConfigTravel.errorManageType = mode
    // Every second failure is told and reported.
    for (const call of [...calls, ...calls]) {
      await call().catch((reason: unknown) => {
        app.config.errorHandler!(reason, null, '')
        endings.unhandledrejection!({ reason, preventDefault() {} })
      })
      visible.push(dialogState.toast?.title)
    }
    visible.push(storageKeys().map(readStorage))
  }
  // By default `inspect` stops after two nested levels and would hide a secret lying deeper.
  expect(inspect(visible, { depth: 9 })).not.toContain(SECRET)
})
