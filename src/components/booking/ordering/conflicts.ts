import type { Id } from '@/api/records/common'
import type { Conflicts as Found } from '@/api/records/flight-checks'
import type { FlightOrder } from '@/api/records/flight-order'
import { isSet, Refused } from '@/api/refusal'
import type { Verdict } from '@/components/form/checks'
import { looseEqual } from '@/utils/commonUtil'
import { orderTypeId } from '@/utils/common'
import { flightDataOf } from '@/utils/flight/order'

export const sameDestination = '1'
export const sameTime = '2'

/** Orders that the travellers already have, and with which a new one collides. */
export interface Conflicts {
  kind: typeof sameDestination | typeof sameTime
  flights: ConflictingOrder[]
  trains: ConflictingOrder[]
}

export interface ConflictingOrder extends FlightOrder {
  landingTime?: string
}

/** Shows them to the person, who books all the same, or doesn't. */
export type Decide = (found: Conflicts) => Promise<boolean>

const FOUND = '0001'
const FORBIDDEN = '5001'
/** What the railway calls the same. */
const FOUND_THEN = ['0001', '201']

const HAS_LOOKED = /^(0+|2\d\d|0001|5001)$/

interface Answer {
  code?: Id
  returnCode?: Id
  message?: string
}
const codeOf = (found: Answer | null | undefined): Id | undefined => found?.code ?? found?.returnCode
const hasLooked = (found: Answer | null | undefined): boolean => HAS_LOOKED.test(String(codeOf(found)))

/** A busy platform has other codes, and no list: that isn't "none", or people book what they have already. */
export function unlessUnseen<Found extends Answer | null>(found: Found): Found {
  // Where nothing collides, an answer may be empty.
  if (isSet(codeOf(found)) && !hasLooked(found)) throw new Refused(found?.message ?? '')
  return found
}

/**
 * What a person is asked, one question after the other, or why the order can't be. `there`: orders to the same place;
 * `then`: orders at the same time. A ticket that is `changed` doesn't collide with itself.
 */
export function conflictsIn(
  there: Found | null,
  then: Found | null,
  changed?: Id,
): { refusal?: string; questions: Conflicts[] } {
  for (const found of [there, then]) unlessUnseen(found)
  if (looseEqual(there?.returnCode, FORBIDDEN))
    return { refusal: there?.message || '出行人不能重复预订该行程', questions: [] }
  const othersIn = (found: Found | null) => (found?.data ?? []).filter(({ id }) => !looseEqual(id, changed))
  const repeated = looseEqual(there?.returnCode, FOUND) ? othersIn(there) : []
  const overlapping = FOUND_THEN.includes(String(then?.code)) ? othersIn(then) : []
  // Whoever goes on past the overlapping ones needn't be asked about the same orders again.
  const isNews = repeated.some(({ id }) => !overlapping.some((other) => looseEqual(other.id, id)))
  return {
    questions: [
      ...(overlapping.length ? [conflictsOf(sameTime, overlapping)] : []),
      ...(isNews ? [conflictsOf(sameDestination, repeated)] : []),
    ],
  }
}

/** The person decides about each kind of collision. */
export async function objectionToConflicts(
  { refusal, questions }: ReturnType<typeof conflictsIn>,
  decide: Decide,
): Promise<Verdict> {
  if (refusal !== undefined) return { text: refusal }
  for (const question of questions) if (!(await decide(question))) return 'told'
  return undefined
}

const isFlight = ({ typeId }: Pick<FlightOrder, 'typeId'>) => looseEqual(typeId, orderTypeId.flight)

function conflictsOf(kind: Conflicts['kind'], orders: FlightOrder[]): Conflicts {
  const timed = orders.map((order) => ({ ...order, ...timesIn(order) }))
  return { kind, flights: timed.filter(isFlight), trains: timed.filter((order) => !isFlight(order)) }
}

/** These lists say the times in the order's data only. */
function timesIn(order: FlightOrder) {
  const { takeoffTime = '', landingTime = '' } = flightDataOf(order)
  return { takeoffTime, landingTime }
}

// ---- what was just booked ----

/**
 * By this a flight or a train is known again in these lists: they name neither its number nor its seat, and where an airport
 * or a station was chosen, its city in the platform's own words.
 */
export interface Departure {
  /** yyyy-MM-dd */
  startDate?: string
  /** HH:mm; not every order says it. */
  takeoffTime?: string
}

/** The orders at the same time, in which those of one kind can be looked for; rejects where the platform hasn't looked. */
export function bookedAmong<Order extends { id: Id; typeId?: Id; orderData?: string }>(
  found: { code?: Id; returnCode?: Id; message?: string; data?: Order[] } | null | undefined,
  kind: 'flight' | 'train',
  { takeoffTime }: Departure,
): (Order & Departure)[] {
  const rows = found?.data ?? []
  if (!rows.length && !hasLooked(found)) throw new Refused(found?.message ?? '')
  return rows
    .filter((order) => isFlight(order) === (kind === 'flight'))
    .map((order) => ({ ...order, takeoffTime: timesIn(order).takeoffTime || takeoffTime }))
}
