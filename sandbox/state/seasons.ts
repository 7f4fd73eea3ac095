import { stamp } from './clock.ts'

/** From one day of the year to another, perhaps of the next year. */
const summer = [
  ['07-01', '08-31'],
  ['10-01', '10-31'],
] as const
const winter = [['12-01', '02-28']] as const

/** Where people go on holiday: to the sea (秦皇岛, 大连, 青岛), or to the warmth and to the snow (海口, 三亚, 哈尔滨). */
const seasons: Partial<Record<string, typeof summer | typeof winter>> = {
  '130300': summer,
  '210200': summer,
  '370200': summer,
  '460100': winter,
  '460200': winter,
  '230100': winter,
}

/** When hotels of a city are dear, and companies allow more: last year's seasons, this year's and the next. */
export function hotSeasons(cityId: string): { startTime: string; endTime: string }[] {
  const thisYear = Number(stamp().slice(0, 4))
  return [thisYear - 1, thisYear, thisYear + 1].flatMap((year) =>
    (seasons[cityId] ?? []).map(([from, to]) => ({
      startTime: `${year}-${from}`,
      endTime: `${to < from ? year + 1 : year}-${to}`,
    })),
  )
}

export const isHotSeason = (cityId: string, day: string): boolean =>
  hotSeasons(cityId).some(({ startTime, endTime }) => startTime <= day && day <= endTime)
