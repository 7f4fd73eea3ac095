/*
 * Drives the grey check with a spied API call and reads the outcome from two stored flags and the
 * calls of the mocked `checkUpdate`. A session is stored before each test, because without one
 * nothing is asked. Time is faked, so minutes of polling pass at once.
 */
import { sysConfigTravel } from '@env/index'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import httpService from '@/api'
import { readStorage } from '@/platform/storage'
import { endSession, storeLoginContext } from '@/session'
import { checkUpdate } from '@/utils/update'
import { clearIntervalGrey, getGreyInfoByUser, getGreyInterval } from './grey-release'

vi.mock('@/api', async () => ({ default: (await import('@/api/all-calls')).allCalls }))
vi.mock('@/utils/update', () => ({ checkUpdate: vi.fn() }))

const ask = vi.spyOn(httpService, 'getGreyInfoByUser')
const logIn = (userId: string, loginOrgId = '1001') =>
  storeLoginContext({ LoginContext: { userId, loginOrgId } })
const state = () => [readStorage('isGrey'), readStorage('isGreyFirstTime')]

beforeEach(() => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  logIn('7')
})
afterEach(() => {
  clearIntervalGrey()
  vi.useRealTimers()
})

test('whoever enters the grey release is offered its version once', async () => {
  // Rows build on each other, and `offers` is the running total. The 500 changes nothing; `false`
  // in row four also removes `isGreyFirstTime`, so row five makes a second offer.
  const answers: [answer: object, state: unknown[], offers: number][] = [
    [{ code: '200', data: true }, [true, true], 1],
    [{ code: 200, data: true }, [true, true], 1],
    [{ code: 500, data: false }, [true, true], 1],
    [{ code: 200, data: false }, [false, undefined], 1],
    [{ code: 200, data: true }, [true, true], 2],
  ]
  for (const [answer, expected, offers] of answers) {
    ask.mockResolvedValueOnce(answer as never)
    await getGreyInfoByUser()
    expect(state()).toEqual(expected)
    await vi.waitFor(() => expect(checkUpdate).toHaveBeenCalledTimes(offers))
  }
})

test('it is asked for every minute, until the user leaves', async () => {
  ask.mockResolvedValue({ code: 200, data: true } as never)
  await getGreyInterval()
  await getGreyInterval()
  ask.mockRejectedValueOnce(new Error('lost'))
  await vi.advanceTimersByTimeAsync(2 * sysConfigTravel.intervalGrey)
  // Both starts ask at once, then a single timer asks twice: 2 + 2 = 4. Had the first timer
  // survived the second start, it would be 6.
  expect(ask).toHaveBeenCalledTimes(4)

  clearIntervalGrey()
  expect(state()).toEqual([false, undefined])
  await vi.advanceTimersByTimeAsync(2 * sysConfigTravel.intervalGrey)
  expect(ask).toHaveBeenCalledTimes(4)
})

test.each([
  ['8', '1001'],
  ['7', '1002'],
])('an answer for one user and company is none for user %s in company %s', async (userId, company) => {
  // The session changes hands while the request is under way, so the owner noted before it no
  // longer matches and `true` is dropped.
  ask.mockImplementationOnce(async () => {
    endSession()
    logIn(userId, company)
    return { code: 200, data: true } as never
  })
  await getGreyInterval()
  expect(state()).toEqual([false, undefined])
})
