import httpService from '@/api'
import type { ChosenCabin, Reason } from '@/api/records/flight-booking'
import { getLan, textsOf } from '@/locales'
import { loginContext } from '@/session'

/** What a booking has to be explained for, each on a page of its own. */
export type ReasonKind = 'not-standard' | 'not-advance' | 'not-lowest'

const text = textsOf('flight_reason')

export const kinds = {
  'not-standard': { paramName: 'FLIGHT_STANDARD_REASON', title: 'standardTitle', field: 'noStandardReason' },
  'not-advance': { paramName: 'NO_DUE_REASON', title: 'advanceTitle', field: 'noDueReason' },
  'not-lowest': { paramName: 'NO_LOWEST_REASON', title: 'lowestTitle', field: 'noLowestReason' },
} as const

const isEmergency = (kind: ReasonKind, { searchCondition }: ChosenCabin): boolean =>
  kind === 'not-standard' && !!searchCondition.isEmergencyQuery

export const titleOf = (kind: ReasonKind, chosen: ChosenCabin): string =>
  isEmergency(kind, chosen) ? getLan('todo.emergencyOrderReason') : text(kinds[kind].title)

export const missingText = (kind: ReasonKind, chosen: ChosenCabin): string =>
  isEmergency(kind, chosen) ? getLan('common.pleaseSelect') + titleOf(kind, chosen) : text('reasonNoEmpty')

/** Whoever finds no reason in the list has to write one. */
export const otherReason = (): Reason => ({ id: '-1', name: text('otherReason') })

export async function readReasons(kind: ReasonKind): Promise<Reason[]> {
  const query = { paramName: kinds[kind].paramName, cid: loginContext().loginOrgId }
  const answer = await httpService.getReasonList(query).catch(() => undefined)
  return [...(answer?.data ?? []), otherReason()]
}

/** The booking with its reason, and the page that comes next; none when the way ends here. */
export function explain(chosen: ChosenCabin, kind: ReasonKind, { id, name }: Reason, remark: string) {
  const routes = (chosen.routes ?? []).map((step) => ({ ...step }))
  const own = routes.findLastIndex(({ url }) => url.includes(kind))
  for (const step of routes.slice(own + 1)) step.isUsed = false
  const next = routes.find(({ isUsed }) => !isUsed)
  if (next) next.isUsed = true
  const reason = { id, name: remark ? `${name}(${remark})` : name }
  return { flightCabin: { ...chosen, routes, [kinds[kind].field]: reason }, next: next?.url }
}
