/*
 * Turns the flights of an answer into the rows of the list, then derives labels, filter options
 * and the filtered rows from them. `toRows` comes first, as the others rely on the price marks and
 * children it sets. Prices are computed once and stay on the row, where sorting and labels find
 * them.
 */
import type { Flight, FlightLeg } from '@/api/records/flight'
import type { Choices, FilterGroup } from '@/components/booking/results/filter'
import { getLan } from '@/locales'
import { codeIs } from '@/api/result'
import { type FlightFilter, filterFlightListBind } from '@/utils/flight/flightFilter'
import { arrayFlyTime, arrayFlyType } from '@/utils/flight/flightFilterData'
import { accAdd } from '@/utils/money'

/** A flight as the list shows it; others may sell seats on it under numbers of their own. */
export interface FlightRow extends Flight {
  /**
   * Required here, unlike in the answer: `toRows` puts '' where it is missing.
   */
  airline: string
  /** Of the cheapest seat; undefined when none is left. */
  price?: number
  /**
   * Several rows, children among them, may share the lowest price and all be marked.
   */
  isLowestPrice: boolean
  children: FlightRow[]
  /** Whether these are unfolded. */
  isShowShareFlight: boolean
}

/**
 * Without seats the result is undefined, since Math.min of nothing would give Infinity as a price.
 */
function priceOf({ cabinInfos = [] }: Flight, isInter: boolean): number | undefined {
  const prices = cabinInfos.map(({ finallyPrice, tax }) =>
    isInter ? accAdd(finallyPrice, tax) : Number(finallyPrice),
  )
  return prices.length ? Math.min(...prices) : undefined
}

const isShared = ({ shareFlag }: Flight): boolean => shareFlag === 'Y'
/**
 * A missing price counts as Infinity and goes last. Two of them give NaN, which sort takes as
 * equal.
 */
const byPrice = (a: FlightRow, b: FlightRow): number => (a.price ?? Infinity) - (b.price ?? Infinity)

/**
 * Puts what is sold under several numbers below the flight itself. The flights of an answer become the rows: to copy
 * hundreds of them takes longer than all the rest.
 */
export function toRows(flights: readonly Flight[], isInter: boolean): FlightRow[] {
  // The objects passed in are changed. A second run over them starts afresh, because children,
  // marks and folding are set anew.
  const all = flights.map((flight) =>
    Object.assign(flight, {
      airline: flight.airline ?? '',
      price: priceOf(flight, isInter),
      isLowestPrice: false,
      children: [] as FlightRow[],
      isShowShareFlight: false,
    }),
  )
  // With no seats on any flight this is Infinity, which no row's undefined price equals, so
  // nothing is marked.
  const lowest = Math.min(...all.map(({ price = Infinity }) => price))
  // Built before the loop, so a shared number finds its flight even when that comes later in the
  // answer. Of rows with the same number the last one wins.
  const byNumber = new Map(all.map((row) => [row.flightNum, row]))
  const alone: FlightRow[] = []
  for (const row of all) {
    row.isLowestPrice = row.price === lowest
    if (!isShared(row)) continue
    const flown = byNumber.get(row.shareFlightNum ?? '')
    // Only a flight that isn't shared itself takes children, which keeps the folding one level
    // deep. If A names B and B is shared too, A stands alone rather than vanish beneath a row that
    // may not be at the top.
    if (flown && !isShared(flown)) flown.children.push(row)
    else alone.push(row)
  }
  const own = all.filter((row) => !isShared(row))
  own.forEach(({ children }) => children.sort(byPrice))
  // Shared flights without their parent come after all others until the list is sorted.
  return [...own, ...alone]
}

// ---- labels ----

export interface FlightLabel {
  name: string
  className: string
}

/**
 * A row may carry all three labels, in this order.
 */
export const labelsOf = (
  { vipFlight, isLowestPrice, flightNum }: FlightRow,
  bookedLast?: string,
): FlightLabel[] => [
  ...(codeIs(vipFlight, 1) ? [{ name: getLan('agreementFlight'), className: 'badge-c2' }] : []),
  ...(isLowestPrice ? [{ name: getLan('flightList.lowPriceRecommend'), className: 'badge-c5' }] : []),
  ...(flightNum === bookedLast ? [{ name: getLan('flightList.bookedHotel'), className: 'badge-c1' }] : []),
]

// ---- the filter ----

const any = arrayFlyTime[0].flyTime

type Pair = readonly [value?: string, text?: string]

/** Each value once, in the order in which they come. */
const distinct = (pairs: Pair[]) =>
  Array.from(new Map(pairs.map(([value = '', text]) => [value, text])), ([value, text]) => ({
    value,
    text: text || value,
  })).filter(({ value }) => value)

/**
 * Leaves out the first entry, which stands for no restriction: choosing nothing means the same,
 * and `filterRows` puts it back.
 */
const fixed = (values: readonly string[]) => values.slice(1).map((value) => ({ value, text: value }))

export function filterGroups(rows: readonly FlightRow[], isInter: boolean): FilterGroup[] {
  // Titles are matched by position, so the groups below must keep the order of this table of
  // texts.
  const titles = getLan<string[]>('book_flight.filter.filterTab', [])
  // A flight with legs offers the airline of each leg, one without legs its own.
  const carriers = rows.flatMap<FlightLeg>((row) => (row.flightInfos?.length ? row.flightInfos : [row]))
  // Two legs make one transfer, '1'; a flight without legs counts as '0' rather than -1.
  const transfers = rows.map(({ flightInfos }) => String(Math.max((flightInfos?.length ?? 0) - 1, 0)))
  const groups: Omit<FilterGroup, 'title'>[] = [
    { name: 'flyTime', options: fixed(arrayFlyTime.map(({ flyTime }) => flyTime)) },
    { name: 'flyType', options: fixed(arrayFlyType.map(({ flyType }) => flyType)) },
    {
      name: 'airline',
      isMultiple: true,
      options: distinct(carriers.map(({ airline, airlineName }) => [airline, airlineName])),
    },
    {
      name: 'startAirport',
      isMultiple: true,
      options: distinct(rows.map(({ takeoffPort, takeoffPortName }) => [takeoffPort, takeoffPortName])),
    },
    {
      name: 'endAirport',
      isMultiple: true,
      options: distinct(rows.map(({ landingPort, landingPortName }) => [landingPort, landingPortName])),
    },
    {
      name: 'transferCount',
      isMultiple: true,
      options: distinct(transfers.toSorted().map((count) => [count, `${count}次`])),
    },
  ]
  return groups
    .map((group, at) => ({ ...group, title: titles[at] ?? '' }))
    .filter(({ name }) => isInter || name !== 'transferCount')
}

export function filterRows(rows: readonly FlightRow[], choices: Choices): readonly FlightRow[] {
  // Times and types allow one choice, so the first of each array is taken, while the other groups
  // pass as arrays.
  const filter: FlightFilter = {
    ...choices,
    flyTime: choices.flyTime?.[0] ?? any,
    flyType: choices.flyType?.[0] ?? any,
  }
  // Looks at the row's own flag, not at those of its children.
  const isAgreed = ({ vipFlight }: FlightRow) => !choices.agreed || codeIs(vipFlight, 1)
  return filterFlightListBind(rows, filter).filter(isAgreed)
}
