/*
 * Runs the countdown on fake timers, with the app's clock reading the same faked time, so that
 * ticks and remaining seconds move together.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { setClock } from '@/platform/clock'
import { useCountDown } from './countDown'

beforeEach(() => {
  vi.useFakeTimers()
  setClock(() => Date.now())
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllEnvs()
  setClock()
})

// The first tick comes after a second: 62 leaves 61, told as 01:01. Undefined falls back to the
// configured time to pay.
it.each([
  [62, ['01:01', '01:00', '00:59']],
  [3602, ['60:01', '60:00', '59:59']],
  [undefined, ['14:59', '14:58', '14:57']],
  [1, ['00:00', '00:00', '00:00']],
])('tells the rest of %j seconds once a second', (seconds, told) => {
  // Half an hour off, the time zone must not show in a length of time.
  vi.stubEnv('TZ', 'Asia/Kolkata')
  const heard: string[] = []
  const { start, stop } = useCountDown()
  start(seconds, 'mm:ss', (rest) => heard.push(rest))
  vi.advanceTimersByTime(3000)
  stop()
  vi.advanceTimersByTime(3000)
  expect(heard).toEqual(told)
})

it('is right again after the phone has slept', () => {
  const tick = vi.fn()
  const { start, stop } = useCountDown()
  start(900, 'mm:ss', tick)
  // This moves the clock without firing the interval, so a single tick follows: 900 − 600 − 1 =
  // 299 seconds, or 04:59.
  vi.setSystemTime(Date.now() + 600_000)
  vi.advanceTimersByTime(1000)
  stop()
  expect(tick).toHaveBeenCalledWith('04:59')
})
