import almanac from './almanac.json'

/**
 * Lunar days and solar terms from 2014 to 2050, and the holidays that the State Council has announced so far, each
 * year's late in the year before. Beyond them a day has none.
 */
export const FIRST_YEAR = 2014

export const termNames =
  '小寒 大寒 立春 雨水 惊蛰 春分 清明 谷雨 立夏 小满 芒种 夏至 小暑 大暑 立秋 处暑 白露 秋分 寒露 霜降 立冬 小雪 大雪 冬至'.split(
    ' ',
  )

export interface LunarDay {
  /** Leap months count below zero, so that no festival falls in them. */
  lMonth: number
  lDay: number
  /** Month and day. The year's last day is always "12-30", however long its last month is. */
  lunarKey: string
  /** The solar term that begins on the day. */
  Term: string | undefined
}

const dayNumber = (year: number, month: number, day: number): number =>
  Date.UTC(year, month - 1, day) / 86_400_000

/** A letter for each month, "a" for the first: small with 29 days, capital with 30. One that repeats is a leap month. */
const lunarMonths: { number: number; firstDay: number; length: number }[] = []
let firstDay = dayNumber(FIRST_YEAR, 1, 1)
for (const letter of almanac.months) {
  const number = letter.toLowerCase().charCodeAt(0) - 96
  const length = letter < 'a' ? 30 : 29
  const isLeap = lunarMonths.at(-1)?.number === number
  lunarMonths.push({ number: isLeap ? -number : number, firstDay, length })
  firstDay += length
}

/** Two begin in each month, one in each half; the digit is the day, less 15 in the second half. */
function termOf(year: number, month: number, day: number): string | undefined {
  const term = (month - 1) * 2 + (day > 15 ? 1 : 0)
  return Number(almanac.terms[(year - FIRST_YEAR) * 24 + term]) === day % 15 ? termNames[term] : undefined
}

export const calendar = {
  workDays: almanac.workDays.trim().split(' '),
  restDays: almanac.restDays.trim().split(' '),

  /** Answers -1 outside the years of the almanac. */
  solar2lunar(year: number, month: number, day: number): LunarDay | -1 {
    const number = dayNumber(year, month, day)
    const position = lunarMonths.findLastIndex(({ firstDay }) => firstDay <= number)
    const lunarMonth = lunarMonths[position]
    const next = lunarMonths[position + 1]
    if (!lunarMonth || !next) return -1
    const lDay = number - lunarMonth.firstDay + 1
    const isLastOfYear = next.number === 1 && lDay === lunarMonth.length
    return {
      lMonth: lunarMonth.number,
      lDay,
      lunarKey: isLastOfYear ? '12-30' : `${lunarMonth.number}-${lDay}`,
      Term: termOf(year, month, day),
    }
  },
}
