/*
 * Checks how the engine cuts months into weeks and what it writes on single days, by asking for a
 * month and opening its weeks into day records. The cases share one engine and its kept records,
 * so a case that replaces a list has to put the old one back.
 */
import { describe, expect, it } from 'vitest'
import { CalendarEngine } from './calendar-engine'

const engine = new CalendarEngine()
const daysOf = (year: number, month: number) =>
  engine.eachDaysOfMonth(engine.getMonth(new Date(year, month - 1, 15)))
const day = (date: string) => {
  const [year, month, number] = date.split('-').map(Number) as [number, number, number]
  return daysOf(year, month)[number - 1]!
}

describe('months and weeks', () => {
  it.each([
    ['begins on a Sunday and fills four weeks', 2015, 2, [7, 7, 7, 7]],
    ['begins on a Saturday and needs six', 2025, 3, [1, 7, 7, 7, 7, 2]],
    ['ends on a Saturday', 2024, 8, [3, 7, 7, 7, 7]],
  ])('a month that %s', (_, year, month, lengths) => {
    // March 2025 begins on a Saturday: one day, four full weeks and two days make 31.
    const { weeks } = engine.getMonth(new Date(year, month - 1, 9))
    expect(weeks.map((week) => engine.eachDaysOfWeek(week).length)).toEqual(lengths)
  })

  it('lists months across the year and hands out the same records to everybody', () => {
    const months = engine.eachMonthOfInterval({ start: new Date(2024, 10, 30), end: new Date(2025, 1, 1) })
    expect(months.map(({ date }) => date)).toEqual(['2024-11', '2024-12', '2025-1', '2025-2'])
    expect(new CalendarEngine().getMonth(new Date(2025, 0, 31))).toBe(months[2])
  })
})

describe('days', () => {
  it.each([
    ['2024-2-10', { lunarFestival: '春节', isRestDay: true, isWorkDay: false }],
    ['2024-2-9', { lunarFestival: '除夕', isRestDay: false }],
    ['2026-2-16', { lunarFestival: '除夕', isRestDay: true }],
    ['2024-4-4', { Term: '清明', isRestDay: true }],
    ['2024-2-18', { isWorkDay: true, isWeekend: true }],
    // The fifth day of the leap month that follows the real one is no second festival.
    ['2028-6-27', { lunarFestival: undefined, lMonth: -5, lDay: 5 }],
    // Nobody has announced this one yet.
    ['2036-10-1', { festival: '国庆节', isRestDay: false }],
    ['2150-10-1', { festival: '国庆节', nWeek: 4, lDay: undefined }],
  ])('%s', (date, record) => {
    // Beyond the almanac a record has no lDay key at all, and toMatchObject doesn't take a missing
    // key for an expected undefined. The spread comes second so that a real lDay wins.
    expect({ lDay: undefined, ...day(date) }).toMatchObject(record)
  })

  it('are marked anew when the lists are replaced', () => {
    // Held across both calls, this record shows that old records change in place; 5 March is first
    // made after the call and reads the new list.
    const early = day('2024-2-10')
    const before = engine.getRestDays()
    engine.setRestDays(['2024-3-5'])
    expect([day('2024-3-5').isRestDay, early.isRestDay]).toEqual([true, false])
    engine.setRestDays(before)
    expect([day('2024-3-5').isRestDay, early.isRestDay]).toEqual([false, true])
  })
})
