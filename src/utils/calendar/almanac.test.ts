import { HolidayUtil, Solar } from 'lunar-typescript'
import { expect, it } from 'vitest'
import { formatDate } from '../date-format'
import { FIRST_YEAR, termNames } from './almanac'
import { addDays } from './dates'

const LAST_YEAR = 2050

/**
 * The library behind the almanac weighs more than all calendars together, so the app carries only its answers. Once an
 * edition of it holds another year of holidays, `npx vitest --run --project rules almanac -u` takes them over.
 */
it('the almanac says what the library says', async () => {
  const almanac = { months: '', terms: '', restDays: '', workDays: '' }
  for (let date = new Date(FIRST_YEAR, 0, 1); date.getFullYear() <= LAST_YEAR; date = addDays(date, 1)) {
    const lunar = Solar.fromDate(date).getLunar()
    const letter = String.fromCharCode(96 + Math.abs(lunar.getMonth()))
    if (lunar.getDay() === 1) almanac.months += letter
    if (lunar.getDay() === 30) almanac.months = almanac.months.slice(0, -1) + letter.toUpperCase()
    if (termNames.includes(lunar.getJieQi())) almanac.terms += date.getDate() % 15
    const holiday = HolidayUtil.getHoliday(formatDate(date))
    if (holiday) almanac[holiday.isWork() ? 'workDays' : 'restDays'] += formatDate(date, 'yyyy-M-d ')
  }
  await expect(`${JSON.stringify(almanac, undefined, 2)}\n`).toMatchFileSnapshot('almanac.json')
})
