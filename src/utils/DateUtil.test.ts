import { computed } from 'vue'
import { afterEach, describe, expect, it, test, vi } from 'vitest'
import { setClock } from '@/platform/clock'
import * as DateUtil from './DateUtil'
import {
  formatDate,
  formatDateByPattern,
  formatSecondsToTime,
  formatTime,
  momentText,
  readMoment,
} from './date-format'

afterEach(() => {
  setClock()
  vi.unstubAllEnvs()
})

const afternoon = '2024-05-01 14:05:09'

describe('the formatters', () => {
  it.each([
    ['yyyy-MM-dd HH:mm:ss', '2024-05-01 14:05:09'],
    ['yyyy年M月d日', '2024年5月1日'],
    ['MM月dd日行程', '05月01日行程'],
    ['H:m:s MM.MM yy', '14:5:9 05.05 yy'],
  ])('formatDate fills %s', (pattern, text) => {
    expect(formatDate(afternoon, pattern)).toBe(text)
  })

  it.each([
    ['yyyy-MM-dd hh:mm:ss', '2024-05-01 14:05:09'],
    ['yy/M/d q S', '24/5/1 2 0'],
    ['MM.MM HH', '05.MM HH'],
  ])('formatDateByPattern fills %s', (pattern, text) => {
    expect(formatDateByPattern(new Date(2024, 4, 1, 14, 5, 9), pattern)).toBe(text)
  })

  it('formatTime writes hours with "H"', () => {
    expect(formatTime('2024/5/1 4:05', 'M月d日 HH:mm hh')).toBe('5月1日 04:05 hh')
  })

  it('formatSecondsToTime fills the first of each token', () => {
    expect(formatSecondsToTime(899, 'mm:ss')).toBe('14:59')
    const moment = new Date(2024, 4, 1, 14, 5, 9).getTime() / 1000
    expect(formatSecondsToTime(moment, 'YYYY-MM-DD HH:mm:ss MM')).toBe('2024-05-01 14:05:09 MM')
  })

  it.each([[undefined], [null]])('an absent date (%s) gives nothing', (value) => {
    expect(formatDate(value)).toBeUndefined()
    expect(formatTime(value, 'HH')).toBeUndefined()
  })

  it.each(['', 'soon', '2024-02-30', '2024-05'])('%j is no date and gives an empty text', (value) => {
    expect(formatDate(value)).toBe('')
    expect(formatTime(value, 'HH')).toBe('')
  })
})

describe('days', () => {
  it('reads a day as the local one in every time zone', () => {
    for (const zone of ['Asia/Shanghai', 'America/Los_Angeles']) {
      vi.stubEnv('TZ', zone)
      expect(formatDate('2024-05-01', 'yyyy-MM-dd HH')).toBe('2024-05-01 00')
      expect(DateUtil.getWeekDay('2024-05-01')).toBe('周三')
    }
  })

  it('reads and writes a moment of the platform as one of Shanghai in every time zone', () => {
    // In London the clocks have no 01:30 on this day.
    for (const zone of ['Asia/Tokyo', 'Europe/London']) {
      vi.stubEnv('TZ', zone)
      const moment = readMoment('2024-03-31 01:30')
      expect(moment.toISOString()).toBe('2024-03-30T17:30:00.000Z')
      expect(momentText(moment)).toBe('2024-03-31 01:30:00')
    }
    expect(readMoment('2024-02-30 10:00').getTime()).toBeNaN()
  })

  it('counts calendar days across a change of the clocks', () => {
    vi.stubEnv('TZ', 'America/New_York')
    expect(DateUtil.compDate('2024-03-09', '2024-03-11')).toBe(2)
    expect(DateUtil.addDay('2024-03-09', 2)).toBe('2024-03-11')
  })

  it.each([
    ['2024-02-28', 1, '2024-02-29'],
    ['2024-12-31', undefined, '2025-01-01'],
    ['2024-12-31', '', '2025-01-01'],
    ['2024-05-01', 0, '2024-05-01'],
    ['2024-05-01', -1, '2024-04-30'],
  ])('addDay(%s, %j) is %s', (day, days, later) => {
    expect(DateUtil.addDay(day, days)).toBe(later)
  })

  it.each([
    ['2024-05-31', 'm', -3, '2024-03-02'],
    ['2024-01-01', 'w', 1, '2024-01-08'],
    ['2024-01-31', 'q', 1, '2024-05-01'],
    ['2024-02-29', 'y', 1, '2025-03-01'],
    ['2024-05-01', 'h', 25, '2024-05-02'],
    ['2024-05-01', '?', 2, '2024-05-03'],
  ])('dateAdd(%s, %s, %i) is %s', (day, unit, count, later) => {
    expect(DateUtil.dateAdd(day, unit, count)).toBe(later)
  })

  it('compares and counts in both directions', () => {
    expect(DateUtil.compDate('2024-04-01', '2024-05-01')).toBe(30)
    expect(DateUtil.subtractDate('2024-05-01', '2024-04-01')).toBe(30)
    expect(DateUtil.compDate('2024-05-01 09:00', '2024-05-01 24:00')).toBe(0)
    expect(DateUtil.compareDate('2024-05-02', '2024-05-01')).toBe(86_400_000)
    expect(DateUtil.compareDate('2024-05-02', null)).toBe(0)
  })

  it.each([
    ['America/Los_Angeles', '2026-12-31'],
    ['Pacific/Auckland', '2027-01-01'],
  ])('today is one of Shanghai on a phone in %s, too, and what shows it follows', (zone, here) => {
    vi.stubEnv('TZ', zone)
    setClock(new Date('2026-12-31T23:59:59.9+08:00'))
    const shown = computed(() => [DateUtil.getNowFormatDate(), DateUtil.getNowFormatDate(true)])
    expect(shown.value).toEqual(['2026-12-31', here])
    setClock(new Date('2027-01-01T00:00+08:00'))
    expect(shown.value).toEqual(['2027-01-01', here])
  })
})

test.each([
  [45, '45分钟'],
  [60, '1小时'],
  [90.7, '1小时30分钟'],
  [1440, '1天'],
  [1500, '1天1小时'],
  [0, ''],
])('formatMinuteTime(%d) is %s', (minutes, text) => {
  expect(DateUtil.formatMinuteTime(minutes)).toBe(text)
})

test.each([
  ['2024-05-02 12:30', '1天2时30分', '1天', '1590.00'],
  ['2024-05-01 12:05:30', '2时5分', '2小时', '125.50'],
  ['2024-05-01 10:00:30', '', '30秒', '0.50'],
  ['2024-05-01 10:00', '', '0秒', '0.00'],
])('from ten o’clock to %s', (end, all, largest, minutes) => {
  const start = '2024-05-01 10:00'
  expect(DateUtil.AccMinusTime3(start, end)).toBe(all)
  expect(DateUtil.accMinusTime(start, end)).toBe(largest)
  expect(DateUtil.accMinusTimeSeconds(start, end)).toBe(minutes)
})

test.each(['', null!])('no time has passed since a date that is missing (%j)', (start) => {
  expect(DateUtil.AccMinusTime3(start, '2024-05-01')).toBe('')
  expect(DateUtil.accMinusTime(start, '2024-05-01')).toBe('')
})

test('minutes of the day', () => {
  expect(DateUtil.accSubTime('08:30', '45')).toBe(465)
  expect(DateUtil.accAddTime('08:30', 45)).toBe(555)
})

describe('month grids', () => {
  it.each([
    [2023, 2, 28],
    [2100, 2, 28],
    [2000, 2, 29],
    [2024, 13, 0],
  ])('%i-%i has %i days', (year, month, days) => {
    expect(DateUtil.getMonthDays(year, month)).toBe(days)
  })

  it('getCalendarInfo leaves the cells outside the month blank', () => {
    const { weekIndex, maxDayValue, dayRowList } = DateUtil.getCalendarInfo(2024, 9)
    expect({ weekIndex, maxDayValue }).toEqual({ weekIndex: 0, maxDayValue: 30 })
    expect(dayRowList.map((row) => row.map(({ text }) => text).join(' '))).toEqual([
      '1 2 3 4 5 6 7',
      '8 9 10 11 12 13 14',
      '15 16 17 18 19 20 21',
      '22 23 24 25 26 27 28',
      '29 30     ',
    ])
    expect(dayRowList[0]![0]!.value).toBe('2024-9-1')
  })

  it('getWholeCanlendarInfo fills them with the neighbouring months', () => {
    const rows = DateUtil.getWholeCanlendarInfo(2025, 1, 6)
    expect(rows[0]!.slice(2, 4)).toEqual([
      { value: '2024-12-31', text: 31, isCurrentMonth: false },
      { value: '2025-1-1', text: 1, isCurrentMonth: true },
    ])
    expect(rows[5]![6]).toEqual({ value: '2025-2-8', text: 8, isCurrentMonth: false })
  })
})
