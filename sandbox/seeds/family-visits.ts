/*
 * Shows family visits to the company 1001 alone, adds two travel types for them and gives the demo
 * one application of the first type. `VISIT` is the apply type of the application and of both
 * travel types, which ties them together.
 */
import { VISIT } from '../rules/family-visits.ts'
import { dayFromNow } from '../state/clock.ts'
import type { Seed } from './seed.ts'

const demo: Seed['demo'] = () => ({
  applications: [
    {
      applyType: VISIT,
      travelTypeId: '3107',
      travelType: '探望父母',
      startDate: dayFromNow(50),
      endDate: dayFromNow(56),
      endCity: '昆明',
      reason: '回家探望父母',
    },
  ],
})

export const familyVisits: Seed = {
  demo,
  parameters: { 1001: { OPEN_FAMILY_VISIT_TRAVEL: 'true' } },
  menus: { companies: ['1001'], home: ['visitFamily'] },
  travelTypes: [
    { id: '3107', paramValue: '探望父母', applyTypes: [VISIT] },
    { id: '3108', paramValue: '探望配偶', applyTypes: [VISIT] },
  ],
}
