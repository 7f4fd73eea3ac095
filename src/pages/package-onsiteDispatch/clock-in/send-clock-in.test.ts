/*
 * Checks that a clock-in is not sent twice when its answer is lost, the list of records fails or
 * hangs, or the platform refuses a copy. The real sendingClockIns runs against two mocks that
 * share one platform object: one stores what is submitted, the other lists it, and the flags
 * decide where they fail. Time is faked, so a tap is started first and the timers are run after
 * it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { ClockIn } from '@/api/records/onsite'
import { Refused } from '@/api/refusal'
import { setClock } from '@/platform/clock'
import { unsure } from '@/utils/tell-failure'
import { sendingClockIns } from './send-clock-in'

const DAY = '2026-05-10'
/**
 * Mock factories are hoisted above the imports, so the state they use has to be hoisted with them.
 */
const platform = vi.hoisted(() => ({
  records: [] as ClockIn[],
  isLost: false,
  isDown: false,
  isStuck: false,
  refuses: undefined as (() => void) | undefined,
}))
vi.mock('@/api', () => ({
  default: {
    async submitOnsiteRecord(sent: ClockIn) {
      // A refusal comes before the push and leaves no record of its own; a lost answer comes after
      // it, so that record has arrived.
      if (platform.refuses) {
        platform.refuses()
        return { code: 500 }
      }
      platform.records.push(sent)
      if (!platform.isLost) return { code: 200 }
      // The list goes down together with the answer, so nobody can look up the record just pushed
      // and the tap ends in doubt.
      platform.isDown = true
      return Promise.reject()
    },
  },
}))
vi.mock('../clock-ins', () => ({
  ofDispatch: () => ({}),
  async readClockIns() {
    if (platform.isStuck) return new Promise(() => {})
    if (platform.isDown) throw new Error('down')
    return { [DAY]: [...platform.records] }
  },
}))

afterEach(() => setClock())
// Object.assign keeps the object that the mocks hold and changes only what is in it.
beforeEach(() =>
  Object.assign(platform, {
    records: [],
    isLost: false,
    isDown: false,
    isStuck: false,
    refuses: undefined,
  }),
)

test('what was forgotten is sent once from its sheet, and the next sheet sends another', async () => {
  vi.useFakeTimers()
  const { send, startLater } = sendingClockIns(() => '1')
  const tap = (time: string, day = DAY) => {
    const sending = send(day, { replenishTime: `${day} ${time}:00`, replenishLocation: '东门' })
    // Not awaited: the test gets the sending itself, so a rejection reaches the expect that waits
    // for it.
    void vi.runAllTimersAsync()
    return sending
  }
  platform.isLost = true
  await expect(tap('08:30')).rejects.toBe(unsure)
  Object.assign(platform, { isLost: false, isDown: false })
  // The same time and place again: the list now shows 08:30 as arrived, so there is still one
  // record.
  await tap('08:30')
  expect(platform.records).toHaveLength(1)

  platform.isLost = true
  await expect(tap('12:10')).rejects.toBe(unsure)
  Object.assign(platform, { isLost: false, isDown: false })
  // Its doubt holds back no other day.
  await tap('09:00', '2026-05-09')
  // 12:10 is still in doubt for this day. Opening the sheet anew drops that, so 18:00 goes out as
  // another one.
  startLater(DAY)
  await tap('18:00')
  expect(platform.records.map(({ replenishTime = '' }) => replenishTime.slice(11, 16))).toEqual([
    '08:30',
    '12:10',
    '09:00',
    '18:00',
  ])
})

test('somebody clocks in without the list; what is lost then stays in doubt until the records have been seen', async () => {
  vi.useFakeTimers()
  const { send, recordsAsked } = sendingClockIns(() => '1')
  const tap = (sent: object = { location: '东门' }) => {
    const sending = send(DAY, sent)
    void vi.runAllTimersAsync()
    return sending
  }
  Object.assign(platform, { isLost: true, isDown: true })
  // Asked before the tap, which raises the count of ended sendings from 0 to 1: these records may
  // lack it and must not show.
  const askedBefore = recordsAsked()
  await expect(tap()).rejects.toBe(unsure)
  expect(askedBefore()).toBe(false)
  Object.assign(platform, { isLost: false, isDown: false })
  await expect(tap()).rejects.toBe(unsure)
  expect(platform.records).toHaveLength(1)
  // Nor does it settle this doubt that something forgotten was sent with the list at hand.
  await tap({ replenishTime: `${DAY} 08:30:00`, replenishLocation: '东门' })
  // Asked with nothing under way, so the blind doubt is dropped and the next tap sends the third
  // record.
  expect(recordsAsked()()).toBe(true)
  await tap()
  expect(platform.records).toHaveLength(3)
})

test('a list that hangs costs nobody more than a few seconds of the time that counts', async () => {
  vi.useFakeTimers()
  platform.isStuck = true
  void sendingClockIns(() => '1').send(DAY, { location: '东门' })
  // The wait for the list ends after 3000 ms, so the record is there well before 5000.
  await vi.advanceTimersByTimeAsync(5000)
  expect(platform.records).toHaveLength(1)
})

test.each([
  ['only the copy that a browser sends by itself', '17:40:00', 'done'],
  ['the clock-in, at the place where the day has begun', '08:30:00', 'refused'],
])('after a list that hung, the time tells that the platform has refused %s', async (_, time, expected) => {
  vi.useFakeTimers()
  // Less the five minutes that clocks may differ, the limit is 17:36:10: a record of 17:40 passes
  // for this tap, one of 08:30 does not.
  setClock(new Date(`${DAY}T17:41:10+08:00`))
  platform.isStuck = true
  // The list answers again from here on, so the search after the refusal can read it.
  platform.refuses = () => {
    platform.isStuck = false
    platform.records = [{ location: '东门', replenishTime: `${DAY} ${time}` }]
  }
  const sending = sendingClockIns(() => '1')
    .send(DAY, { location: '东门' })
    .then(
      () => 'done',
      (failure) => (failure instanceof Refused ? 'refused' : failure),
    )
  await vi.runAllTimersAsync()
  expect(await sending).toBe(expected)
})
