/*
 * Builds the flight standards as tabs, one for home and one for abroad, each with facts about the
 * company's rules and groups of cabins. The rank is found first, because the standards are queried
 * by it; the rules and the rank's name are asked for beside that query. The standards must arrive,
 * whereas a late name or late rules don't stop the page. Which of the two tabs come back depends
 * on the argument and on whether there is anything for abroad.
 */
import { read } from '@/api/read'
import type { FlightStandard } from '@/api/records/flight'
import { codeIs } from '@/api/result'
import { format, getLan } from '@/locales'
import { loginContext } from '@/session'
import { findRank, readOwnRank } from '@/utils/login/login-context'
import { flightRule, flightRuleAbroad } from '@/utils/company-settings/flights'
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

/** Flights at home, and those abroad where there is a standard for them; `isInternational` asks for one of the two. */
export async function readFlightStandard(isInternational?: boolean): Promise<Standard[]> {
  const { loginOrgId: cid } = loginContext()
  // An empty text stands in for an unknown rank, so the query is sent all the same.
  const rankId = (await findRank()) ?? ''
  const rank = askBeside(readOwnRank)
  // Both questions are put before the standards are awaited, so the waits overlap instead of
  // adding up.
  const [home, abroad] = [flightRule, flightRuleAbroad].map((rule) => askBeside(() => readSettings(rule)))
  const standards = await read.queryFlightmanagementByRankIds({ cid, rankId })
  // A title that comes late would push the cabins below it. The person's card tells the rank, too.
  const [known] = await Promise.all([rank.inTime(), home!.soon(), abroad!.soon()])
  // A name that didn't come in time leaves the title empty.
  const title = known?.name ?? ''
  // Type 0 is home, 1 is abroad. A missing answer gives no groups instead of an error.
  const own = (type: number) =>
    (standards ?? []).filter(({ substandardType }) => codeIs(substandardType, type))
  // At home the control is a fact of the tab only where it doesn't go by rank; otherwise cabinsOf
  // puts it on each group. Abroad it is a fact in either case, as bookableOf sets none.
  const both: Standard[] = [
    {
      tab: getLan('module.domesticFlight'),
      ...factsFrom(home!, (rules) => factsOf(rules, !isByRank)),
      groups: own(0).map((standard) => cabinsOf(standard, title)),
    },
    {
      tab: getLan('module.interFlight'),
      ...factsFrom(abroad!, (rules) => factsOf(rules, true)),
      groups: own(1).map((standard) => bookableOf(standard, title)),
    },
  ]
  // false becomes index 0, home, and true index 1, abroad; the position in the array above must
  // stay as it is. An explicit request for abroad gets its tab even without groups.
  if (isInternational !== undefined) return [both[Number(isInternational)]!]
  return both[1]!.groups.length ? both : [both[0]!]
}

type Rules = Settings<typeof flightRule>

/**
 * A value of 0 or none shows as '--', not as a limit of zero.
 */
const factsOf = ({ control, minutesAround, daysAhead }: Rules, hasControl: boolean): StandardFact[] => [
  ...(hasControl ? [controlFact(isAllowed(control))] : []),
  {
    label: getLan('lowestFlight'),
    value: minutesAround ? format(getLan('allowLowestFlightyuding'), [minutesAround]) : '--',
  },
  {
    label: getLan('tiqianyuding'),
    value: daysAhead ? format(getLan('tiqianyudingFlight'), [daysAhead]) : '--',
  },
]

/**
 * The order here is the order of the rows, and the values are the fields of the standard that hold
 * the limits.
 */
const cabins = {
  economy: 'economyDiscount',
  business: 'businessDiscount',
  first: 'firstDiscount',
} as const

/**
 * A missing limit becomes an empty text, which the two users read differently: cabinsOf writes
 * that the cabin isn't allowed, bookableOf leaves it out.
 */
const namedCabins = (standard: FlightStandard) =>
  Object.entries(cabins).map(([cabin, field]) => ({
    name: getLan(`cabinType.${cabin as keyof typeof cabins}`),
    limit: standard[field] ?? '',
  }))

const cabinsOf = (standard: FlightStandard, title: string): RankGroup => ({
  title,
  isOpen: true,
  isAllowed: isByRank ? isAllowed(standard.rankOverStandardControl) : undefined,
  rows: namedCabins(standard).map(({ name, limit }) => ({ name, lines: [limit || getLan('noAllow')] })),
})

/** Abroad a class is bookable or not, whatever it costs. */
const bookableOf = (standard: FlightStandard, title: string): RankGroup => ({
  title,
  isOpen: true,
  rows: [
    {
      name: getLan('bookableChain'),
      lines: [
        namedCabins(standard)
          .filter(({ limit }) => [getLan('enable'), getLan('allPrice')].includes(limit))
          .map(({ name }) => name)
          .join('、') || '--',
      ],
    },
  ],
})
