/*
 * Checks which time and which remark a waiting person sees as a flight goes from planned to
 * landed, and on which day a time without a date falls.
 */
import { expect, it } from 'vitest'
import type { FlightDynamics } from '@/api/records/flight-status'
import { dayOfMoment, momentsOf, punctualityOf } from './live-status'

const known = { etd: '08:45', eta: '10:50', punctualityRate: '86%' }

// Actual times replace expected ones, and those the planned ones, separately for each end: the
// early landing has no `atd`, so its take-off stays at 08:30 without a label. Once landed, the
// minutes replace the usual rate; -25 reads as 25 minutes late.
it.each<[string, FlightDynamics | undefined, string[], string]>([
  ['nothing', undefined, ['08:30', '10:45'], ''],
  ['a cancellation', { flightStatus: '取消', punctualityRate: '86%' }, ['08:30', '10:45'], ''],
  ['a delay', { ...known, flightStatus: '延误' }, ['预计起飞08:45', '预计到达10:50'], '历史准点率 86%'],
  [
    'the take-off',
    { ...known, flightStatus: '起飞', atd: '08:47' },
    ['实际起飞08:47', '预计到达10:50'],
    '历史准点率 86%',
  ],
  [
    'a late landing',
    { ...known, flightStatus: '到达', atd: '08:47', ata: '11:10', arrivalEarlyMinute: -25 },
    ['实际起飞08:47', '实际到达11:10'],
    '航班延误25分钟到达',
  ],
  [
    'an early one',
    { flightStatus: '到达', ata: '10:40', arrivalEarlyMinute: '5' },
    ['08:30', '实际到达10:40'],
    '航班提前5分钟到达',
  ],
  ['one in time', { flightStatus: '到达', ata: '10:45' }, ['08:30', '实际到达10:45'], '航班准时到达'],
])('of a flight with %s is said what is known', (_, live, times, punctuality) => {
  const { takeoff, landing } = momentsOf({
    flightNo: 'QK1821',
    std: '08:30',
    sta: '10:45',
    flightDynamicsInformation: live,
  })
  expect([takeoff, landing].map(({ label, time }) => label + time)).toEqual(times)
  expect(punctualityOf(live)).toBe(punctuality)
})

// From 23:40 to 00:07 is about -23.6 hours, below -12, so the next day. 20:45 is 12.25 hours after
// 08:30, not above 20, so the day stays. From 00:10 to 23:55 is 23.75, so the day before. Without
// a planned time nothing shifts.
it.each([
  ['23:40', '00:07', '2026-05-11'],
  ['08:30', '20:45', '2026-05-10'],
  ['00:10', '23:55', '2026-05-09'],
  ['', '00:07', '2026-05-10'],
])('planned for %s and expected at %s, it lands on %s', (time, known, day) => {
  expect(dayOfMoment({ day: '2026-05-10', time }, { label: '', time: known })).toBe(day)
})
