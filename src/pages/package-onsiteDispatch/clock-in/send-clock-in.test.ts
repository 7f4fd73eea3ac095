import { beforeEach, expect, test, vi } from 'vitest'
import type { ClockIn } from '@/api/records/onsite'
import { unsure } from '@/utils/tell-failure'
import { sendingClockIns } from './send-clock-in'

const DAY = '2026-05-10'
const platform = vi.hoisted(() => ({ records: [] as ClockIn[], isLost: false, isDown: false }))
vi.mock('@/api', () => ({
  default: {
    async submitOnsiteRecord(sent: ClockIn) {
      platform.records.push(sent)
      if (!platform.isLost) return { code: 200 }
      platform.isDown = true
      return Promise.reject()
    },
  },
}))
vi.mock('../clock-ins', () => ({
  ofDispatch: () => ({}),
  async readClockIns() {
    if (platform.isDown) throw new Error('down')
    return { [DAY]: [...platform.records] }
  },
}))

beforeEach(() => Object.assign(platform, { records: [], isLost: false, isDown: false }))

test('what was forgotten is sent once from its sheet, and the next sheet sends another', async () => {
  vi.useFakeTimers()
  const { send, startLater } = sendingClockIns(() => '1')
  const tap = (time: string) => {
    const sending = send(DAY, { replenishTime: `${DAY} ${time}:00`, replenishLocation: '东门' })
    void vi.runAllTimersAsync()
    return sending
  }
  platform.isLost = true
  await expect(tap('08:30')).rejects.toBe(unsure)
  Object.assign(platform, { isLost: false, isDown: false })
  await tap('08:30')
  expect(platform.records).toHaveLength(1)

  platform.isLost = true
  await expect(tap('12:10')).rejects.toBe(unsure)
  Object.assign(platform, { isLost: false, isDown: false })
  startLater()
  await tap('18:00')
  expect(platform.records.map(({ replenishTime = '' }) => replenishTime.slice(11, 16))).toEqual([
    '08:30',
    '12:10',
    '18:00',
  ])
})

test('somebody clocks in without the list; what is lost then stays in doubt until the records have been seen', async () => {
  vi.useFakeTimers()
  const { send, recordsSeen } = sendingClockIns(() => '1')
  const tap = () => {
    const sending = send(DAY, { location: '东门' })
    void vi.runAllTimersAsync()
    return sending
  }
  Object.assign(platform, { isLost: true, isDown: true })
  await expect(tap()).rejects.toBe(unsure)
  Object.assign(platform, { isLost: false, isDown: false })
  await expect(tap()).rejects.toBe(unsure)
  expect(platform.records).toHaveLength(1)
  recordsSeen()
  await tap()
  expect(platform.records).toHaveLength(2)
})
