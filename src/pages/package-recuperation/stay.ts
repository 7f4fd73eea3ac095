import type { ProductSpec, Province } from '@/api/records/recuperation'
import type { Days } from '@/components/date/choose-days'
import { getLan } from '@/locales'
import { newDate } from '@/utils/common'
import { looseEqual } from '@/utils/commonUtil'
import { addDay, compDate } from '@/utils/DateUtil'

/** What a stay for recuperation must be like. */

/** Sent and compared as they stand, whatever language the app speaks. */
export const places = { inside: '省内', outside: '省外' } as const
export type Place = (typeof places)[keyof typeof places]

/** Whether a province is the company's own, which may be written with its 省 or without. Some companies have several. */
export const isHome = ({ name }: Pick<Province, 'name'>, home: string): boolean =>
  !!name && !!home && (home.includes(name) || name.includes(home))

/** Without a province of the company's own, all are elsewhere. */
export const placeOf = (province: Pick<Province, 'name'>, home: string): Place =>
  isHome(province, home) ? places.inside : places.outside

/** Both the first and the last day count. */
export const daysOf = ({ start, end }: Days): number => (start && end ? compDate(start, end) + 1 : 0)

const [SUNDAY, SATURDAY] = [0, 6]
const weekdayOf = (day: string): number => newDate(day)!.getDay()

/** People are away for a whole weekend, so that fewer working days are lost. */
export function objectionToStay({ start, end }: Days): string | undefined {
  const days = daysOf({ start, end })
  const [first, last] = [weekdayOf(start), weekdayOf(end)]
  const isOnWeekdays = first !== SATURDAY && first !== SUNDAY
  const holdsWeekend =
    (first === SATURDAY && days > 1) ||
    (first === SUNDAY && last === SATURDAY) ||
    (isOnWeekdays && (days >= 7 || (days > 2 && last < first)))
  if (!holdsWeekend) return getLan('recuperation.dateSelectTip')
  // Each year has an entitlement of its own.
  return start.slice(0, 4) === end.slice(0, 4) ? undefined : getLan('recuperation.notAllowCrossYearTip')
}

/** For platforms that don't say what they offer. */
const usualSpecs: readonly ProductSpec[] = [
  { id: '1', name: '2天1晚', days: 2 },
  { id: '2', name: '3天2晚', days: 3 },
  { id: '3', name: '5天4晚', days: 5 },
]

export const specOf = (id: ProductSpec['id'], specs: readonly ProductSpec[] = []): ProductSpec | undefined =>
  [...specs, ...usualSpecs].find((spec) => looseEqual(spec.id, id))

/** Nobody travels to another province for a weekend. */
export const isOffered = ({ days }: ProductSpec, place: Place): boolean =>
  place === places.inside || (days !== 2 && days !== 3)

/** The one that follows from the length of the stay, if there is one. */
export const specFor = (days: number, place: Place, specs: readonly ProductSpec[]): ProductSpec | undefined =>
  (specs.length ? specs : usualSpecs).findLast((spec) => spec.days === days && isOffered(spec, place))

/** A Saturday and a Sunday within the days of a product. */
export function hasWeekend(checkin: string, days: number): boolean {
  const weekdays = Array.from({ length: days }, (_, at) => weekdayOf(addDay(checkin, at)))
  return weekdays.includes(SATURDAY) && weekdays.includes(SUNDAY)
}
