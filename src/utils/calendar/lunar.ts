import { HolidayUtil, Solar } from 'lunar-typescript'

/** Bring this module in on demand only: the almanac behind it is larger than all calendars together. */

export interface LunarDay {
  /** Leap months count below zero, so that no festival falls in them. */
  lMonth: number
  lDay: number
  /** Month and day. The year's last day is always "12-30", however long its last month is. */
  lunarKey: string
  /** The solar term that begins on the day. */
  Term: string | undefined
}

/**
 * The State Council announces each year's rest days and the weekends worked in their place late in the year before.
 * Raise this with the library once it holds another year; later years show no marks.
 */
const LAST_YEAR_OF_HOLIDAYS = 2026
const FIRST_YEAR_OF_HOLIDAYS = 2002

function holidays(isWork: boolean): string[] {
  const days: string[] = []
  for (let year = FIRST_YEAR_OF_HOLIDAYS; year <= LAST_YEAR_OF_HOLIDAYS; year++) {
    for (const holiday of HolidayUtil.getHolidays(year)) {
      if (holiday.isWork() === isWork) days.push(holiday.getDay().replace(/-0/g, '-'))
    }
  }
  return days
}

export const calendar = {
  workDays: holidays(true),
  restDays: holidays(false),

  /** Answers -1 outside the two centuries for which the almanac is reliable. */
  solar2lunar(year: number, month: number, day: number): LunarDay | -1 {
    if (year < 1900 || year > 2100) return -1
    const lunar = Solar.fromYmd(year, month, day).getLunar()
    const lMonth = lunar.getMonth()
    const lDay = lunar.getDay()
    const isLastOfYear = lMonth === 12 && lDay >= 29 && lunar.next(1).getDay() === 1
    return {
      lMonth,
      lDay,
      lunarKey: isLastOfYear ? '12-30' : `${lMonth}-${lDay}`,
      Term: lunar.getJieQi() || undefined,
    }
  },
}

export type LunarCalendar = typeof calendar
