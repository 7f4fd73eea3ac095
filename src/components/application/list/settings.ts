import type { Id } from '@/api/records/common'
import { applyType } from '@/utils/common'
import { isTrue, isTrueInAnyCase, readSettings } from '@/utils/settings'

/** What a company has decided about applications, as far as their list is concerned. */
export interface ListSettings {
  isKeptElsewhere: boolean
  /** Of the kinds that a company switches on, those that this one has. */
  kinds: number[]
}

const parameters = {
  isKeptElsewhere: ['SY_TRAVELAPPLY_CONTROL', isTrueInAnyCase],
  hasCars: ['IS_OPEN_CAR_APPLY_CHECK', isTrue],
  hasTripsAbroad: ['INTERNATIONAL_TRAVEL_CONTROL', isTrue],
  hasFieldAssignments: ['IS_ON_SITE_DISPATCH', isTrue],
  hasFamilyVisits: ['OPEN_FAMILY_VISIT_TRAVEL', isTrue],
} as const

export async function readListSettings(cid: Id): Promise<ListSettings> {
  const { isKeptElsewhere, ...found } = await readSettings(parameters, { cid })
  const kinds: [isThere: boolean, kind: number][] = [
    [found.hasCars, applyType.car],
    [found.hasTripsAbroad, applyType.international],
    [found.hasFieldAssignments, applyType.fieldAssignment],
    [found.hasFamilyVisits, applyType.visitFamily],
  ]
  return { isKeptElsewhere, kinds: kinds.flatMap(([isThere, kind]) => (isThere ? kind : [])) }
}
