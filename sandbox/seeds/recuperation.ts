/*
 * Gives the demo two recuperation stays, a weekend nearby and a longer one far away that is also
 * booked, and sets how much recuperation somebody may take. The days are worked out once, when the
 * module loads, so that the applications and the order share them. Both stays start on a Saturday.
 */
import { RECUPERATION } from '../rules/recuperation.ts'
import { codeOfCity } from '../state/cities.ts'
import { dayAfter, dayFromNow } from '../state/clock.ts'
import { orderKind } from '../state/orders.ts'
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
/**
 * If the day 30 days away is a Wednesday (3), this is 30 + 6 - 3 = 33 days away; a Saturday (6)
 * stays as it is. The weekday is read in UTC because a bare date is parsed as UTC, and the local
 * one could be a day off.
 */
const weekend = saturdayAfter(30)
const sunday = dayAfter(weekend)

/**
 * `startDate` and `retreatStartTime` hold the same day, and so do the two ends, so they have to
 * move together.
 */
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

const KUNMING = '8401'
const arrival = saturdayAfter(20)
const departure = dayAfter(arrival, 4)
/**
 * Overrides both pairs of dates and everything about the place, since whatever is left out here
 * stays that of the weekend nearby.
 */
const farStay = {
  ...recuperationStay,
  id: KUNMING,
  startDate: arrival,
  endDate: departure,
  retreatStartTime: arrival,
  retreatEndTime: departure,
  retreatScopeName: '省外-云南',
  retreatScopeCode: '530000',
  productSpec: '3',
  endCity: '昆明',
  endCityCode: codeOfCity('昆明'),
}

export const recuperation: Seed = {
  demo: () => ({
    applications: [recuperationStay, farStay],
    orders: [
      {
        typeId: orderKind.recuperation,
        applyId: KUNMING,
        startDate: arrival,
        endDate: departure,
        aCityName: '昆明',
      },
    ],
    // What is booked leaves her another stay of each sort.
    entitlements: { 2001: { count: 2, days: 6, outCount: 2, outDays: 10 } },
  }),
  adds: {
    // Sets each entitlement whole, in place of any that the person had. The demo's key `2001`
    // arrives as the text '2001', as keys of objects do.
    entitlements: (platform, all) => {
      for (const [userId, one] of Object.entries(all)) entitlementsOf(platform).set(userId, one)
    },
  },
  parameters: { 1001: { SHENG_FEN_SETTING: 'true', SHENG_FEN_SETTING_VALUE: '河北' } },
  travelTypes: [{ id: '3120', paramValue: '疗休养', applyTypes: [RECUPERATION] }],
}
