/*
 * Shows journeys abroad to the company 1001 and gives the demo two applications for them, the
 * later one in review. Both spread `journey`, whose type id and name repeat the entry in
 * `travelTypes`, so the two have to change together.
 */
import { applicationState } from '../state/applications.ts'
import { dayFromNow } from '../state/clock.ts'
import type { Seed } from './seed.ts'

const journey = { applyType: 2, travelTypeId: '3005', travelType: '国际出差' }

/** Journeys abroad. */
export const abroad: Seed = {
  parameters: { 1001: { INTERNATIONAL_TRAVEL_CONTROL: 'true' } },
  menus: { home: ['nationalTravel'] },
  travelTypes: [{ id: '3005', paramValue: '国际出差', applyTypes: [2] }],
  // Dates are worked out on each call, so both journeys lie ahead whenever the demo is built.
  demo: () => ({
    applications: [
      {
        ...journey,
        reason: '东京客户技术交流',
        endCity: '东京',
        startDate: dayFromNow(40),
        endDate: dayFromNow(44),
        travelApplyUsers: [{ userId: '2001' }, { userId: '2002' }] as never,
      },
      {
        ...journey,
        reason: '新加坡展会',
        endCity: '新加坡',
        startDate: dayFromNow(60),
        endDate: dayFromNow(63),
        state: applicationState.inReview,
      },
    ],
  }),
}
