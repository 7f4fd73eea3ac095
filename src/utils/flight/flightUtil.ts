import type { FlightStandard } from '@/api/records/flight'
import { getLan, type KeyIn } from '@/locales'
import { accDiv, isNullOrUndefined } from '@/utils/commonUtil'
import { AccMinusTime3, compDate, getNowFormatDate } from '@/utils/DateUtil'
import { arrayAirline } from './flightFilterData'

// ---- what a flight row shows ----

const DEFAULT_ICON = arrayAirline[0]!.airlineIcon
const iconOfCode = new Map(arrayAirline.map(({ airline, airlineIcon }) => [airline, airlineIcon]))

/** A name counts only where the code is missing, and may be a part of the full one. */
export function convertAirlineIcon(code?: string, name?: string): string {
  if (code) return iconOfCode.get(code.toUpperCase()) ?? DEFAULT_ICON
  if (name) return arrayAirline.findLast((row) => row.airlineName.includes(name))?.airlineIcon ?? DEFAULT_ICON
  return DEFAULT_ICON
}

/** Two classes are told apart in a list: first class counts as business class. */
export function convertCabinName(name: string): string {
  const isOneOf = (...keys: KeyIn<'cabinType'>[]) =>
    keys.some((key) => name.includes(getLan(`cabinType.${key}`)))
  if (isOneOf('first', 'business', 'offBusiness')) return getLan('cabinType.business')
  if (isOneOf('economy', 'bright')) return getLan('cabinType.economy')
  return name
}

/** Times are yyyyMMddHHmmss; they count only where the platform gives no duration. */
export function calcFlightDuration(duration: string | undefined, takeoff: string, landing: string): string {
  if (duration) return duration.replace(getLan('small'), '')
  return AccMinusTime3(dateText(takeoff), dateText(landing))
}

const dateText = (time: string): string =>
  time.replace(/^(\d{4})(\d\d)(\d\d)(\d\d)(\d\d).*$/, '$1-$2-$3 $4:$5:00')

/** HH:mm of yyyyMMddHHmmss */
export const getTime = (time?: string): string => (time ? `${time.slice(-6, -4)}:${time.slice(-4, -2)}` : '')

/** "8.50" becomes 8.5折; a value above 10 is no discount. */
export function formatDiscount(discount?: number | string): number | string {
  if (!discount || Number(discount) === 0) return ''
  const isDiscount = Number(discount) > 0 && Number(discount) <= 10
  return isDiscount ? `${Number(discount)}${getLan('flight_order_list.discount')}` : discount
}

/** What a seat costs of the full fare, as people say it: 6.5折, 全价. */
export function fareText(discount?: number | string | null): string {
  const tenths = Number(discount)
  if (!tenths) return Number.isNaN(tenths) ? String(discount ?? '') : ''
  return tenths === 10 ? getLan('allPrice') : `${tenths}${getLan('flight_order_list.discount')}`
}

// ---- the travel standard ----

/** Up to which fare somebody may book. Platforms have it as a number (8.5), or as people say it ("8.5折", "全价"). */
export function allowedFare(standard?: number | string | null): string {
  if (isNullOrUndefined(standard)) return ''
  const tenths = parseFloat(String(standard))
  return fareText(Number.isNaN(tenths) ? standard : tenths)
}

export const checkEconomyCabin = (cabin?: string): boolean => cabin?.toUpperCase() === 'Y'

const fieldOfCabin: Record<string, 'economyDiscount' | 'businessDiscount' | 'firstDiscount'> = {
  Y: 'economyDiscount',
  C: 'businessDiscount',
  F: 'firstDiscount',
}

/** What the standard allows in a class (Y, C or F): tenths of the full fare, or the standard's own word. */
export function judgeDiscount(cabin: string, standard?: FlightStandard | null): number | string | undefined {
  const field = fieldOfCabin[cabin]
  const allowed = field && standard?.[field]
  if (!allowed || allowed === getLan('allPrice') || allowed === getLan('enable')) return allowed
  return allowed.includes('折') ? parseFloat(allowed) : NaN
}

/** `discount` is the cabin's price in percent of the full fare. */
export function judgeOver(
  discount: number | string,
  cabin: string,
  standard?: FlightStandard | null,
): boolean {
  const allowed = judgeDiscount(cabin, standard)
  if (typeof allowed === 'number') return allowed < Number(accDiv(discount, 10))
  return !allowed
}

/** Whether a flight is booked early enough for the rule. */
export const judgeIsAdvance = (
  flightDate: string,
  rule: { switch?: boolean; days: number | string },
): boolean => !!rule.switch && compDate(flightDate, getNowFormatDate()) >= Number(rule.days)

// ---- ranks that book flights without an approval ----

interface Ranked {
  rankName?: string | null
}

export const isAllowOrderFlightNoAprv = ({ rankName }: Ranked): boolean =>
  !!rankName && getLan<string[]>('noAprvRanks', []).includes(rankName)

export const allowOrderFlightNoAprv = <Traveller extends Ranked>(
  travellers?: Traveller[] | null,
): Traveller[] => travellers?.filter(isAllowOrderFlightNoAprv) ?? []
