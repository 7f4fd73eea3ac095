/*
 * Moves a frozen clock past a recorded load time to find when data counts as old. Times are in
 * seconds, so the clock's 1,000,000 milliseconds are recorded as 1000.
 */
import { afterEach, expect, it } from 'vitest'
import { setClock } from '@/platform/clock'
import { removeStorage, writeStorage } from '@/platform/storage'
import { RefreshTimer } from './RefreshTimer'

afterEach(() => setClock())

it('asks for new data once those recorded are more than a quarter of an hour old', () => {
  const timer = new RefreshTimer('listLoadedAt')
  const isOldAfter = (seconds: number) => {
    setClock(1_000_000 + seconds * 1000)
    return timer.isRefshData()
  }
  // Without a record nothing is old, however late it is.
  expect(isOldAfter(9000)).toBe(false)
  setClock(1_000_000)
  timer.recordTimestamp()
  expect(timer.isRecordTime()).toBe(true)
  // Exactly 900 seconds is still fresh, as the comparison is strict.
  expect([isOldAfter(900), isOldAfter(901)]).toEqual([false, true])
  // Another window loads its own list, and closes it.
  writeStorage('listLoadedAt', 1900)
  // The stored 1900 would make the age 1 second; the 1000 remembered in memory wins.
  expect(isOldAfter(901)).toBe(true)
  removeStorage('listLoadedAt')
  expect(isOldAfter(901)).toBe(true)
  timer.clearTimestamp()
  expect(timer.isRefshData()).toBe(false)
})
