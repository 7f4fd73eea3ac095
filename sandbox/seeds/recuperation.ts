import { RECUPERATION } from '../rules/recuperation.ts'
import { codeOfCity } from '../state/cities.ts'
import { dayAfter, dayFromNow } from '../state/clock.ts'
import { entitlementsOf, type Entitlement } from '../state/recuperation.ts'
import type { Seed } from './seed.ts'

declare module '../data/add.ts' {
  interface Things {
    /** How much recuperation a year allows somebody, by the person's id. */
    entitlements?: Record<string, Entitlement>
  }
}

/** The first Saturday that is so many days away. */
const saturdayAfter = (days: number): string => dayFromNow(days + 6 - new Date(dayFromNow(days)).getUTCDay())
const weekend = saturdayAfter(30)
const sunday = dayAfter(weekend)

const recuperationStay = {
  applyType: RECUPERATION,
  travelTypeId: '3120',
  travelType: '疗休养',
  reason: '疗休养申请单',
  startDate: weekend,
  endDate: sunday,
  retreatStartTime: weekend,
  retreatEndTime: sunday,
  retreatScopeName: '省内-河北',
  retreatScopeCode: '130000',
  productSpec: '1',
  endCity: '秦皇岛',
  endCityCode: codeOfCity('秦皇岛'),
}

export const recuperation: Seed = {
  demo: () => ({ applications: [recuperationStay] }),
  adds: {
    entitlements: (platform, all) => {
      for (const [userId, one] of Object.entries(all)) entitlementsOf(platform).set(userId, one)
    },
  },
  parameters: { 1001: { SHENG_FEN_SETTING: 'true', SHENG_FEN_SETTING_VALUE: '河北' } },
  travelTypes: [{ id: '3120', paramValue: '疗休养', applyTypes: [RECUPERATION] }],
}
