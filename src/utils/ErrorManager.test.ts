/*
 * Checks how errors are kept, sent or shown, with the clock frozen so that ages and date texts are
 * exact. Each report goes through `ErrorManager` into real storage or toast state; only sending is
 * replaced. The clock, the configuration, the lists and the toast are shared by the tests, so they
 * are put back after each one.
 */
import { sysConfigTravel } from '@env/index'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import httpService from '@/api'
import { setClock } from '@/platform/clock'
import { dialogState, hideToast } from '@/platform/dialogs'
import { readStorage, removeStorage } from '@/platform/storage'
import { ErrorManager } from './ErrorManager'

// The tables of the calls arrive late in the app; here they are there at once, to be replaced.
vi.mock('@/api', async () => ({ default: (await import('@/api/all-calls')).allCalls }))

const errors = new ErrorManager()
/**
 * The 900 milliseconds must vanish in `seconds`: an entry counts whole seconds.
 */
const start = new Date(2024, 4, 3, 14, 7, 9, 900).getTime()
const seconds = Math.floor(start / 1000)
const failure = { statusCode: 500, errMsg: 'request failed: /travel/a', data: '' }
const entry = { dateTime: '2024-05-03 14:07:09', timestampSeconds: seconds, error: 'Error: no' }

beforeEach(() => {
  setClock(start)
  // Sending fails here, so mode 2 also shows that the rejection is swallowed and doesn't reach the
  // caller.
  vi.spyOn(httpService, 'sendError').mockRejectedValue(undefined)
})
afterEach(() => {
  // The mode table changes this shared object, and the tests that read entries back need mode 1.
  sysConfigTravel.errorManageType = 1
  for (const kind of ['jsError', 'serviceError']) removeStorage(kind)
  hideToast()
  setClock()
  vi.restoreAllMocks()
})

test('an entry is kept for a quarter of an hour', () => {
  errors.jsError(new Error('no'))
  errors.jsError(new Error('no'))
  errors.serviceError(failure)
  // An entry stays while its second is greater than now minus 900: at 899 that is `seconds - 1`,
  // at 900 it is `seconds` itself, and the entry goes.
  setClock(start + 899_000)
  expect(errors.getJsError()).toEqual([entry, entry])
  expect(errors.getServiceError()).toEqual([{ ...entry, error: failure }])
  setClock(start + 900_000)
  expect(errors.getJsError()).toEqual([])
  // A report without a failure adds nothing but still clears old entries. Storage is read
  // directly, because `getServiceError` would clear them itself.
  errors.serviceError()
  expect(readStorage('serviceError')).toEqual([])
})

test.each([
  [1, { kept: 1, sent: 0, toast: undefined }],
  [2, { kept: 0, sent: 1, toast: undefined }],
  [3, { kept: 0, sent: 0, toast: failure.errMsg }],
  [4, { kept: 0, sent: 0, toast: undefined }],
])('mode %i', (mode, expected) => {
  Object.assign(sysConfigTravel, { errorManageType: mode })
  errors.serviceError(failure)
  const kept = readStorage<unknown[]>('serviceError')!.length
  const sent = vi.mocked(httpService.sendError).mock.calls.length
  expect({ kept, sent, toast: dialogState.toast?.title }).toEqual(expected)
})

test.each([
  [
    new Error('no answer from https://h/a?token=secret or /b?c=secret'),
    'Error: no answer from https://h/a or /b',
  ],
  [new Error('what? "/a"'), 'Error: what? "/a"'],
  [new SyntaxError('"secret" is not valid JSON'), 'SyntaxError'],
])('a secret is never kept: %s', (error, text) => {
  errors.jsError(error)
  expect(errors.getJsError()[0]?.error).toBe(text)
})
