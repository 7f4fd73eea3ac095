/*
 * Builds the single tab of hotel standards, either for the person's rank in general or for one
 * city and stay. The company's rules are asked for beside the prices and used twice: once in time,
 * to word and filter the prices, and once as facts that may come late. hotelGroups then turns the
 * nested answer, title by area by price, into groups with rows of text.
 */
import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { HotelStandards } from '@/api/records/standards'
import { codeIs } from '@/api/result'
import { format, getLan } from '@/locales'
import { loginContext } from '@/session'
import { looseEqual } from '@/utils/commonUtil'
import { findRank } from '@/utils/login/login-context'
import { higherStandardCounts, hotelControl, hourRooms, sharedRooms } from '@/utils/company-settings/hotels'
import { readSettings, type Settings } from '@/utils/settings'
import {
  askBeside,
  controlFact,
  factsFrom,
  isAllowed,
  isByRank,
  type RankGroup,
  type Standard,
  type StandardFact,
} from './standard'

/** For whom, where and when a hotel page asks. */
export interface CityInfo {
  /**
   * This one decides: without it the district, date, room type and rank given here don't reach the
   * query.
   */
  cityId?: Id
  cityName?: string
  districtId?: Id
  checkinDate?: string
  /** 1: an hour room. */
  hotelRoomType?: Id
  rankId?: Id
  rankName?: string
  userCnName?: string
  compName?: string
  sex?: Id
}

/**
 * The keys become the field names of the settings that are read, so factsOf and hasHourRooms below
 * depend on them.
 */
const parameters = {
  control: hotelControl,
  hasHourRooms: hourRooms,
  hasSharedRooms: sharedRooms,
  isHigherCounted: higherStandardCounts,
} as const

export async function readHotelStandard(city: CityInfo = {}): Promise<Standard[]> {
  const { loginOrgId: cid } = loginContext()
  const rankId = await findRank()
  const { cityId, districtId, checkinDate, hotelRoomType } = city
  // Spread last into the query, so for a city the rank given with it takes the place of the
  // person's own.
  const place = cityId ? { rankId: city.rankId, cityId, districtId, checkinDate, hotelRoomType } : {}
  const rules = askBeside(() => readSettings(parameters))
  const groups = await read.getMyHotelTravelManagementList({ cid, rankId, typeId: 1, ...place })
  // Whether rooms are booked by the hour, too, words the prices: not knowing it in time, people read all that there are.
  const hasHourRooms = (await rules.inTime())?.hasHourRooms ?? true
  // Known without asking, so it can be shown before the rules arrive.
  const here = city.cityName ? [{ label: getLan('hotel_standard.currentCity'), value: city.cityName }] : []
  const { facts, areFactsLate } = factsFrom(rules, factsOf)
  return [
    {
      // Stays a function, so that rules which arrive later are picked up when it is called again,
      // while the city leads from the start.
      facts: () => [...here, ...facts()],
      areFactsLate,
      groups: hotelGroups(groups ?? {}, hasHourRooms, [rankId, city.rankId]),
    },
  ]
}

function factsOf({ control, hasSharedRooms, isHigherCounted }: Settings<typeof parameters>): StandardFact[] {
  // Chosen here but shown only if the company has shared rooms.
  const shared = getLan(isHigherCounted ? 'cohabitation.standardHigh' : 'cohabitation.standardTotal')
  return [
    ...(isByRank ? [] : [controlFact(isAllowed(control))]),
    ...(hasSharedRooms ? [{ label: getLan('cohabitation.coStandard'), value: shared }] : []),
  ]
}

/** A row for each area. What is above the standard, and whether a group is open, its last price tells. */
export const hotelGroups = (list: HotelStandards, hasHourRooms: boolean, ownRanks: unknown[]): RankGroup[] =>
  Object.entries(list).map(([title, areas]) => {
    // Anything that isn't a list counts as no prices. Without hour rooms the codes 2 and 3, the
    // hourly prices, are dropped.
    const rows = Object.entries(areas).map(([name, prices]) => ({
      name,
      prices: (Array.isArray(prices) ? prices : []).filter(
        ({ isBusySeason }) => hasHourRooms || !codeIs(isBusySeason, 2, 3),
      ),
    }))
    // Taken over all the areas after that filter: with two prices in the first area and none in
    // the second, it is the first area's second price. With no price left it is undefined, and the
    // group stays closed.
    const last = rows.flatMap(({ prices }) => prices).at(-1)
    // An unknown rank is passed over before comparing, so that it can't match a price without one.
    // Areas left without prices get no row.
    return {
      title,
      isOpen: !!last && ownRanks.some((rankId) => !!rankId && looseEqual(rankId, last.rankId)),
      isAllowed: isByRank ? isAllowed(last?.rankOverStandardControl) : undefined,
      rows: rows
        .filter(({ prices }) => prices.length)
        .map(({ name, prices }) => ({
          name,
          lines: prices.map(({ isBusySeason, term }) => priceText(isBusySeason, term, hasHourRooms)),
        })),
    }
  })

function priceText(season: unknown, term: Id, hasHourRooms: boolean): string {
  // The position is the season's code. Code 1 gives 'busySeasonPrice', or 'allBusySeasonPrice'
  // where hour rooms exist; code 2 gives 'hourOffSeasonPrice' either way.
  const texts = [
    hasHourRooms ? 'allOffSeasonPrice' : 'offSeasonPrice',
    hasHourRooms ? 'allBusySeasonPrice' : 'busySeasonPrice',
    'hourOffSeasonPrice',
    'hourBusySeasonPrice',
  ] as const
  const text = texts[Number(season)]
  // A code outside 0 to 3, or one that is no number, finds no text, and the bare price is shown.
  return text ? format(getLan(`hotel_standard.${text}`), [term]).trim() : String(term)
}
