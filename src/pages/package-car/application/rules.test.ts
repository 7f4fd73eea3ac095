/*
 * Pins down how a ride is measured against a car rule, how hours are put into words, and when a
 * ride needs no approval. Hours go in as plain "09:00-10:00" text, and the telling cases lie
 * around midnight, where an end no later than its start belongs to the next day.
 */
import { expect, test } from 'vitest'
import type { CarRule } from '@/api/records/car'
import { brokenCarRule, hoursText, isExempt } from './rules'

const at = (time: string) => `2024-01-01 ${time}:00`
/**
 * Both ends carry the same date even when the window crosses midnight, so the next day has to be
 * worked out from the hours.
 */
const window = (start: string, end: string): CarRule => ({
  name: '公务用车',
  availableStartTime: at(start),
  availableEndTime: at(end),
})
const inCity = { startCity: '北京', endCity: '北京', hours: '09:00-10:00' }

// The second column is laid over `inCity`, and a row without `field` expects the ride to pass. In
// minutes the window 20:00-06:00 runs from 1200 to 1800: 22:00-02:00 is 1320 to 1560 and fits,
// while 01:00-03:00 is 60 to 180 and starts too early.
test.each<[string, Partial<typeof inCity>, CarRule, field?: string, says?: string]>([
  ['within the hours', {}, window('08:00', '20:00')],
  ['too early', { hours: '07:00-09:00' }, window('08:00', '20:00'), 'hours', '08:00 - 20:00'],
  ['too late', { hours: '19:00-20:01' }, window('08:00', '20:00'), 'hours'],
  ['over midnight', { hours: '22:00-02:00' }, window('20:00', '06:00')],
  ['after midnight only', { hours: '01:00-03:00' }, window('20:00', '06:00'), 'hours', '20:00 - 次日06:00'],
  ['a whole day', { hours: '08:00-08:00' }, window('08:00', '20:00'), 'hours'],
  ['from another city', { startCity: '上海' }, { dailyCitys: ['北京', '天津'] }, 'startCity', '北京、天津'],
  ['to another city', { endCity: '上海' }, { dailyCitys: ['北京', '天津'] }, 'endCity', '北京、天津'],
  ['across cities', { endCity: '天津' }, { name: '市内', allowedCity: '1' }, 'endCity', '当前市内类别'],
  ['across cities, where it is open', { endCity: '天津' }, { allowedCity: '0', dailyCitys: [] }],
])('a ride %s', (_, ride, rule, field, says = '') => {
  const broken = brokenCarRule({ ...inCity, ...ride }, rule)
  expect(broken?.field).toBe(field)
  // Any text contains the empty string, so rows without `says` check the field alone.
  expect(broken?.text ?? '').toContain(says)
})

test('what ends no later than it begins ends the next day', () => {
  expect(['22:00-06:00', '08:00-08:00', '08:00-18:30', ''].map(hoursText)).toEqual([
    '22:00 - 次日06:00',
    '08:00 - 次日08:00',
    '08:00 - 18:30',
    '',
  ])
})

test.each([
  ['an evening', '01', '19:00-23:00', true],
  ['from the first minute', '01', '18:00-22:00', true],
  ['one night', '01', '22:00-06:00', true],
  ['from one evening to the next morning', '02', '19:00-07:00', true],
  ['two nights', '03', '19:00-07:00', false],
  ['an afternoon', '01', '14:00-16:00', false],
  ['a day between two nights', '01', '08:00-18:30', false],
])('%s needs no approval, up to day %s, %s: %s', (_, lastDay, hours, isFree) => {
  // Day 01 is also the first day, so 22:00-06:00 on it ends on 2 May; rows with 02 or 03 keep the
  // last day they give.
  const days = { startDate: '2024-05-01', endDate: `2024-05-${lastDay}`, hours }
  const night = { hasExemption: true, exemptFrom: '18:00', exemptTo: '08:00' }
  expect(isExempt(days, night)).toBe(isFree)
  expect(isExempt(days, { ...night, hasExemption: false })).toBe(false)
})
