import { stamp } from './clock.ts'

/** From one day of the year to another, perhaps of the next year. */
const usual = [
  ['07-01', '08-31'],
  ['10-01', '10-31'],
] as const
const winter = [['12-01', '02-28']] as const

/** Where people go to the warmth, or to the snow: 海口, 三亚, 哈尔滨. */
const inWinter = ['460100', '460200', '230100']

/** When hotels of a city are dear, and companies allow more: last year's seasons, this year's and the next. */
export function hotSeasons(cityId: string): { startTime: string; endTime: string }[] {
  const thisYear = Number(stamp().slice(0, 4))
  return [thisYear - 1, thisYear, thisYear + 1].flatMap((year) =>
    (inWinter.includes(cityId) ? winter : usual).map(([from, to]) => ({
      startTime: `${year}-${from}`,
      endTime: `${to < from ? year + 1 : year}-${to}`,
    })),
  )
}

export const isHotSeason = (cityId: string, day: string): boolean =>
  hotSeasons(cityId).some(({ startTime, endTime }) => startTime <= day && day <= endTime)
