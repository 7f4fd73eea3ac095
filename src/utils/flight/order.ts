import { parsed } from '@/api/answers'
import type { Id } from '@/api/records/common'
import type { FlightOrder, FlightOrderData } from '@/api/records/flight-order'
import type { ExtInfo, FlightLeg } from '@/api/records/flight'
import { codeIs } from '@/api/result'
import { getLan } from '@/locales'
import { isNullOrUndefined, isOn } from '@/utils/commonUtil'
import type { Fact } from '@/utils/fact'
import { orderDataOf } from '@/utils/order-data'

/** What a flight order says about itself, in its fields and in the record that it carries as text. */

/** The codes of `orderStatus` that rules ask for; `status-badges` has their texts. */
export const flightStatus = {
  booked: 20000,
  cancelled: 30000,
  cancelling: 31000,
  issued: 40000,
  issuing: 40100,
  notIssued: 40200,
  refunding: 50201,
  refunded: 50202,
  notRefunded: 50203,
  changing: 50301,
  changed: 50302,
  notChanged: 50303,
  unpaid: 70000,
  paying: 70001,
  /** On its way to the airline. */
  paid: 70002,
  notPaid: 70003,
  /** The airline looks for the seat; then its traveller has to pay. */
  holding: 90001,
} as const

export const flightDataOf = (order: Pick<FlightOrder, 'orderData' | 'exDataMap'>): FlightOrderData =>
  orderDataOf(order, order.exDataMap)

export const isInternational = (
  order: Pick<FlightOrder, 'isInternational' | 'orderData' | 'exDataMap'>,
): boolean => {
  const { ifInternational, isInternational: isAbroad } = flightDataOf(order)
  return [order.isInternational, ifInternational, isAbroad].some(isOn)
}

/** A list, or its JSON text. */
export function extInfoOf({ extInfo }: FlightOrderData, key: string): string | undefined {
  try {
    const list = parsed(extInfo, []) as ExtInfo[] | undefined
    return list?.find((entry) => entry.key === key)?.value
  } catch {
    return undefined
  }
}

/** The legs of a journey abroad, as a seat and its order name them. */
export function legsIn(data: FlightOrderData): FlightLeg[] {
  try {
    const item = parsed(extInfoOf(data, 'flightInfoItem')) as
      | FlightLeg[]
      | { flightInfos?: FlightLeg[] }
      | undefined
    return (Array.isArray(item) ? item : item?.flightInfos) ?? []
  } catch {
    return []
  }
}

// ---- the ticket ----

const unusable = ['_20_VOID', '_30_REFOUND', '_50_USED_FLOWN', '_70_EXCHANG']
/** Neither used, nor given back, nor changed into another. */
export const isTicketUsable = ({ ticketStatus }: FlightOrder): boolean =>
  !unusable.includes(ticketStatus ?? '')

/** While the airline looks for the seat of a change, a letter stands behind the code. */
export const plainStatus = (orderStatus?: Id): string => String(orderStatus).replace(/G$/, '')

export const isIn = ({ orderStatus }: Pick<FlightOrder, 'orderStatus'>, ...states: number[]): boolean =>
  codeIs(plainStatus(orderStatus), ...states)

/** The bank has the money, or is about to; the rest is the airline's. */
export const isPaid = (order: Pick<FlightOrder, 'orderStatus'>): boolean =>
  isIn(order, flightStatus.paying, flightStatus.paid, flightStatus.issuing, flightStatus.issued)

// ---- reasons ----

/** Stands in the reason for leaving the standard when the cities aren't the application's. */
const OTHER_CITIES = 'strictFlightCity'

/** Why it was booked, changed or given back as it was; a reason that nobody gave is left out. */
export function reasonsOf(order: FlightOrder): Fact[] {
  const { overproofReason = '' } = order
  const isElsewhere = overproofReason?.includes(OTHER_CITIES)
  const explained = (reason?: string, explanation?: string): string =>
    [reason, explanation].filter((text) => !isNullOrUndefined(text)).join('：')
  const facts: [label: string, text?: string][] = [
    [getLan('noStandardReason'), overproofReason?.replace(OTHER_CITIES, '')],
    [getLan('noLowestReason'), order.noLowestReason],
    [getLan('noDueReason'), order.noDueReason],
    [getLan('refundReason'), order.refundReason && explained(order.refundReason, order.refundRcExplain)],
    [getLan('changeReason'), order.changeReason && explained(order.changeReason, order.rcExplain)],
    [getLan('noSuggestReson'), order.comfirmReason],
    [getLan('common.cityRestrictionsTitle'), isElsewhere ? getLan('common.cityRestrictions') : ''],
    [getLan('emergencyReason'), order.emergencyResaon],
  ]
  return facts.flatMap(([label, text]) => (isNullOrUndefined(text) ? [] : { label, text }))
}
