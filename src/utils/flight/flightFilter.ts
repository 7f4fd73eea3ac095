import { toRaw } from 'vue'
import { getLan } from '@/locales'
import { tellView } from '../tell-view'
import { arrayAirline, arrayFlyTime, arrayFlyType } from './flightFilterData'

interface Carried {
  airline?: string
}

/** What the filter reads of a flight in the list. */
export interface ListedFlight extends Carried {
  /** yyyyMMddHHmmss */
  takeoffTime: string
  takeoffPort: string
  landingPort: string
  /** Such as 320, 738 or 333; with transfers each leg has its own. */
  planeType?: string
  /** The legs of a flight with transfers. */
  flightInfos?: Carried[]
  /** The same flight under other airlines' numbers. */
  children?: Carried[]
  /** Whether the list unfolds `children`. */
  isShowShareFlight?: boolean
}

/** What a person has chosen; an empty list lets every flight pass. */
export interface FlightFilter {
  flyTime: string
  flyType: string
  airline?: string[]
  startAirport?: string[]
  endAirport?: string[]
  transferCount?: (number | string)[]
}

type Test = (flight: ListedFlight) => boolean

const ANY_AIRLINE = arrayAirline[0]!.airline
const [anySize, large, medium, small] = arrayFlyType.map(({ flyType }) => flyType)

const sizes: Record<string, (planeType: string) => boolean> = {
  [anySize!]: () => true,
  [large!]: (type) => /33|7[4678]/.test(type),
  [medium!]: (type) => (type.includes('32') && type !== '332') || (type.includes('73') && type !== '773'),
  [small!]: (type) => type !== '' && !/3[23]|7[34678]/.test(type),
}

/** Keeps the flights that pass every choice, and unfolds the shared numbers of the chosen airlines. */
export function filterFlightListBind<Flight extends ListedFlight>(
  flights: readonly Flight[],
  filter: FlightFilter,
): Flight[] {
  const isInTime = takesOffWithin(filter.flyTime)
  const hasSize = sizes[filter.flyType] ?? (() => false)
  const airlines = new Set(filter.airline)
  const isAnyAirline = airlines.size === 0 || airlines.has(ANY_AIRLINE)
  const isChosen = ({ airline = '' }: Carried) => airlines.has(airline)
  const fits = [
    oneOf(filter.startAirport, (flight) => flight.takeoffPort),
    oneOf(filter.endAirport, (flight) => flight.landingPort),
    oneOf(filter.transferCount, transfersOf),
  ]

  return toRaw(flights).filter((flight) => {
    if (!isInTime(flight) || !hasSize(flight.planeType ?? '')) return false
    const isShared = flight.children?.some(isChosen) ?? false
    if (isShared !== !!flight.isShowShareFlight) {
      flight.isShowShareFlight = isShared
      tellView(flight)
    }
    const carriers = flight.flightInfos?.length ? flight.flightInfos : [flight]
    return (isAnyAirline || isShared || carriers.some(isChosen)) && fits.every((fit) => fit(flight))
  })
}

function takesOffWithin(range: string): Test {
  if (range === arrayFlyTime[0].flyTime) return () => true
  const [from = NaN, to = NaN] = range.split('-').map((time) => parseInt(time))
  return ({ takeoffTime }) => {
    const hour = Number(takeoffTime.slice(8, 10))
    return hour >= from && hour < to
  }
}

const transfersOf = ({ flightInfos }: ListedFlight): number => Math.max((flightInfos?.length ?? 0) - 1, 0)

/** Numbers may be chosen as texts. */
function oneOf(chosen: (number | string)[] = [], read: (flight: ListedFlight) => number | string): Test {
  const values = new Set(chosen.map(String))
  if (values.size === 0 || values.has(getLan('train_list.notLimit'))) return () => true
  return (flight) => values.has(String(read(flight)))
}
