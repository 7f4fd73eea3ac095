import { dayFromNow } from './clock.ts'
import { isDearDistrict } from './hotel-places.ts'
import { isHotSeason } from './seasons.ts'

/** What each rank may book, and whether anything above that. Flights have a table of their own in `rules`. */

/** Above the standard: 0 may be booked, 1 may not, 2 isn't even shown. */
const overStandard: Record<string, string> = { '31': '0', '32': '0', '33': '1' }
export const overStandardOf = (rankId: string): string => overStandard[rankId] ?? '1'
export const mayExceedStandard = (rankId: string): boolean => overStandardOf(rankId) === '0'

// ---- hotels ----

export const LARGE_CITIES = ['110100', '310100', '440100', '440300']
const areas = { 一线城市: 1, 其他城市: 0.75 }

/** A night in a large city, off season. */
const nights: Record<string, number> = { '31': 400, '32': 600, '33': 900 }
const BUSY = 1.25
const HOUR_ROOM = 0.5
const DEAR_DISTRICT = 1.2

/** 0 and 1: a night off and in the season; 2 and 3: a few hours. */
const seasons = [1, BUSY, HOUR_ROOM, HOUR_ROOM * BUSY]

const priceOf = (rankId: string, area: number, season: number): number =>
  Math.round(nights[rankId]! * area * seasons[season]!)

export function hotelStandard(rankId: string, cityId: string, day = dayFromNow(0)): number {
  const area = LARGE_CITIES.includes(cityId) ? areas.一线城市 : areas.其他城市
  return priceOf(rankId, area, Number(isHotSeason(cityId, day)))
}

/** The same for a part of the city, and for a room by the hour. */
export function hotelTerm(
  rankId: string,
  {
    cityId,
    districtId,
    day,
    isHourRoom,
  }: { cityId: string; districtId?: unknown; day: string; isHourRoom: boolean },
): number {
  const factor = (isDearDistrict(districtId) ? DEAR_DISTRICT : 1) * (isHourRoom ? HOUR_ROOM : 1)
  return Math.round(hotelStandard(rankId, cityId, day) * factor)
}

/** A row for each area, or for the one in which a city lies. */
export function hotelStandards(rankId: string, cityId?: string) {
  const wanted = Object.entries(areas).filter(
    ([name]) => !cityId || (name === '一线城市') === LARGE_CITIES.includes(cityId),
  )
  return Object.fromEntries(
    wanted.map(([name, area]) => [
      name,
      seasons.map((_, isBusySeason) => ({
        rankId,
        isBusySeason,
        term: priceOf(rankId, area, isBusySeason),
        rankOverStandardControl: overStandardOf(rankId),
      })),
    ]),
  )
}

// ---- trains ----

/** `last`: only for journeys of so many hours, and only if they begin within a time of day. */
const seats = [
  { seatCode: 'O', seatName: '二等座', last: '0_0_0', ranks: ['31', '32', '33'] },
  { seatCode: '1', seatName: '硬座', last: '0_0_0', ranks: ['31', '32', '33'] },
  { seatCode: '3', seatName: '硬卧', last: '6_20:00_06:00', controlRuleType: 1, ranks: ['31', '32'] },
  { seatCode: 'M', seatName: '一等座', last: '4_0_0', ranks: ['32'] },
  { seatCode: '4', seatName: '软卧', last: '6_20:00_06:00', controlRuleType: 0, ranks: ['32', '33'] },
  { seatCode: 'M', seatName: '一等座', last: '0_0_0', ranks: ['33'] },
  { seatCode: '9', seatName: '商务座', last: '0_08:00_08:30', ranks: ['33'] },
]

export const trainStandards = (rankId: string) =>
  seats
    .filter(({ ranks }) => ranks.includes(rankId))
    .map((seat) => ({
      ...seat,
      rankId,
      rankOverStandardControl: overStandardOf(rankId),
    }))
