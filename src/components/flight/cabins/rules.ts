import type { Cabin, Flight, FlightStandard } from '@/api/records/flight'
import type { ChosenFlight, FlightSearch } from '@/api/records/flight-booking'
import { codeIs } from '@/api/result'
import { sorted } from '@/components/booking/results/use-results'
import { getLan } from '@/locales'
import { minuteOfDay } from '@/utils/DateUtil'
import {
  checkEconomyCabin,
  getTime,
  judgeDiscount,
  judgeIsAdvance,
  judgeOver,
} from '@/utils/flight/flightUtil'
import { accAdd, inYuan, sumOf, type Amount } from '@/utils/money'

/** What holds for the cabins of a flight: of the travellers' standards, and of what the company has set. */
export interface CabinRules {
  /** Of each traveller's rank. */
  standards: readonly FlightStandard[]
  lowest?: FlightStandard
  /** Whoever pays himself has no standard. */
  isFree?: boolean
  /** Seats above the standard: 0 may be booked, 1 are only shown, 2 aren't even that. */
  control: 0 | 1 | 2
  /** Whoever flies no dearer than the train stays within the standard; 0: nothing to compare with. */
  trainPrice: number
  /** Of a class, only what is no dearer than the first one with many seats left. */
  isCutToLowest: boolean
  isDearestFirst: boolean
}

/** For whoever pays himself; and to show seats before their rules are known, never to book them. */
export const unjudged: CabinRules = {
  standards: [],
  isFree: true,
  control: 0,
  trainPrice: 0,
  isCutToLowest: false,
  isDearestFirst: false,
}

export interface ListedCabin extends Cabin {
  /** Abroad with its tax. */
  price: number
  isOver: boolean
}

type Fees = Pick<Flight, 'adultAirportPrice' | 'adultFuelPrice'>

/** Above the standard of one traveller is above it for all: the platform may list the strictest anywhere. */
export function isOver(cabin: Cabin, rules: CabinRules, fees: Fees): boolean {
  const { standards, lowest, isFree, trainPrice } = rules
  const exceeds = (standard?: FlightStandard) => judgeOver(cabin.discount, cabin.baseCabin, standard)
  if (isFree || ![lowest, ...standards].some(exceeds)) return false
  if (!trainPrice) return true
  const whole = (amount: Amount) => Math.trunc(Number(amount) || 0)
  return sumOf([cabin.finallyPrice, fees.adultAirportPrice, fees.adultFuelPrice].map(whole)) > trainPrice
}

export const priceOf = ({ finallyPrice, tax }: Cabin, isInter: boolean): number =>
  accAdd(finallyPrice, isInter ? tax : 0)

/** Undefined where there are many, or the platform doesn't say. Abroad, the fullest leg counts. */
export function seatsLeft({ clazzInfo, seating }: Cabin): number | undefined {
  const legs = clazzInfo?.length ? clazzInfo.map((leg) => leg.seating) : [seating]
  const few = legs.filter((left) => /^\d+$/.test(left ?? '')).map(Number)
  return few.length ? Math.min(...few) : undefined
}

// ---- two tabs: economy, and what is better ----

export interface CabinTab {
  cabins: ListedCabin[]
  /** Says why there is nothing to list. */
  tip: string
}

export function tabsOf(
  cabins: readonly Cabin[],
  rules: CabinRules,
  { fees, isInter }: { fees: Fees; isInter: boolean },
): { tabs: [CabinTab, CabinTab]; first: 0 | 1 } {
  const all = cabins.map((cabin): ListedCabin => ({
    ...cabin,
    price: priceOf(cabin, isInter),
    isOver: isOver(cabin, rules, fees),
  }))
  const economy = all.filter(({ baseCabin }) => checkEconomyCabin(baseCabin))
  const better = all.filter((cabin) => !economy.includes(cabin))
  const shown = (tab: ListedCabin[]) => tab.filter((cabin) => rules.control !== 2 || !cabin.isOver)
  const [notAllowed, soldOut] = [getLan('flight_cabin.notMeetStandard'), getLan('flight_cabin.soldOut')]
  const isOnlyBetter = !economy.length && better.some((cabin) => !cabin.isOver)
  const tipOf = (tab: ListedCabin[], isGone: boolean) =>
    shown(tab).length ? '' : isGone ? soldOut : notAllowed
  return {
    tabs: [
      { cabins: shown(economy), tip: tipOf(economy, !all.length || isOnlyBetter) },
      { cabins: shown(better), tip: tipOf(better, !better.length) },
    ],
    first: isOnlyBetter ? 1 : 0,
  }
}

const MANY = '>9'

/** A tab in the order that was asked for. The cut keeps the cheapest seats, up to the first of which there are many. */
export function inOrder(
  cabins: readonly ListedCabin[],
  isDearestFirst: boolean,
  isCutToLowest: boolean,
): readonly ListedCabin[] {
  const priceOf = ({ finallyPrice }: ListedCabin) => Number(finallyPrice)
  const last = isCutToLowest ? sorted(cabins, priceOf).findIndex(({ seating }) => seating === MANY) : -1
  const kept = last < 0 ? cabins : sorted(cabins, priceOf).slice(0, last + 1)
  return sorted(kept, priceOf, isDearestFirst)
}

// ---- what a booking has to give reasons for ----

export interface BookingTests {
  /** The company minds at all. */
  isOn: boolean
  /** So many days ahead a flight is to be booked. */
  daysAhead?: number
  /** Within so many minutes no cheaper flight is to leave. */
  minutesAround?: number
}

/** A guest without a rank has no standard that could be broken. */
export const areTestsOff = ({ isBookOther, passengers }: FlightSearch): boolean => {
  const last = passengers.at(-1)
  return isBookOther && !!last?.mobilePhone && !last.rankId
}

export const isLate = (flightDate: string, { daysAhead }: BookingTests): boolean =>
  daysAhead !== undefined && !judgeIsAdvance(flightDate, { switch: true, days: daysAhead })

/** A cheaper flight leaves about the same time. */
export function hasCheaperNearby(
  price: number,
  { flight, allFlight }: ChosenFlight,
  { minutesAround }: BookingTests,
): boolean {
  if (minutesAround === undefined) return false
  const minuteOf = ({ takeoffTime }: { takeoffTime: string }) => minuteOfDay(getTime(takeoffTime))
  return allFlight.some(
    (other) =>
      other.price !== undefined &&
      Math.abs(minuteOf(other) - minuteOf(flight)) <= minutesAround &&
      accAdd(other.price, 0) < accAdd(price, 0),
  )
}

/** Of a class the tenths of the full fare that the standard allows; '' where it allows none. */
export function allowedDiscount({ baseCabin }: Cabin, lowest?: FlightStandard): number | '' {
  const allowed = judgeDiscount(baseCabin, lowest)
  return typeof allowed === 'number' ? allowed : allowed ? 10 : ''
}

// ---- luggage ----

/** What has to be said of free luggage before such a seat is booked. */
export function luggageRemark(isLuggage: unknown): { text: string; isQuestion: boolean } | undefined {
  if (codeIs(isLuggage, 0)) return { text: getLan('luggage_policy_tip.noFreeLuggage'), isQuestion: true }
  if (codeIs(isLuggage, 2)) return { text: getLan('luggage_policy_tip.notSureLuggage'), isQuestion: false }
  return undefined
}

/** "20%" becomes "20%(￥200)". */
export const parsePolicy = (text = '', price: Amount): string =>
  text.replace(
    /(\d+(?:\.\d+)?)[%％]/g,
    (_, percent: string) => `${percent}%(${inYuan((Number(price) * Number(percent)) / 100)})`,
  )
