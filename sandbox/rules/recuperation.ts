/*
 * Keeps the yearly allowance for recuperation. objectionToRecuperation checks the dates and the
 * product of a wish first, then asks entitlementLeft about its travellers one by one. What is left
 * is worked out anew from the platform's applications on each call, so no running balance has to
 * be kept up to date. Trips inside and outside the province draw on separate allowances.
 */
import { applicationsOf, applicationState, travelsOn } from '../state/applications.ts'
import { DAY } from '../state/clock.ts'
import type { Platform } from '../state/platform.ts'
import { daysOfSpec, entitlementsOf, usualEntitlement, type Entitlement } from '../state/recuperation.ts'

export const RECUPERATION = 4
const { inEffect, inReview, closed } = applicationState
const taking: number[] = [inEffect, inReview, closed]

/** What an application for recuperation says besides. */
interface Wish {
  id?: unknown
  startDate?: string
  endDate?: string
  retreatStartTime?: unknown
  retreatEndTime?: unknown
  retreatScopeName?: unknown
  productSpec?: unknown
  travelApplyUsers?: { userId: string | number }[]
}

/**
 * Both ends count: the 1st to the 5th are 5 days. A date that can't be parsed gives NaN, which
 * equals no product length, so such a wish is refused.
 */
const lengthOf = ({ retreatStartTime: from, retreatEndTime: to }: Wish): number =>
  (Date.parse(String(to)) - Date.parse(String(from))) / DAY + 1
const isAtHome = ({ retreatScopeName }: Wish): boolean => String(retreatScopeName).startsWith('省内')

/** What is left of somebody's year: each application in effect, or on its way there, has taken its days. */
export function entitlementLeft(
  platform: Platform,
  cid: string,
  userId: string,
  year: string,
  /** Of the application that is changed. */
  except?: unknown,
): Entitlement {
  // A copy, so that the subtraction below leaves the stored entitlement as it is.
  const left = { ...(entitlementsOf(platform).get(userId) ?? usualEntitlement()) }
  for (const application of applicationsOf(platform)) {
    const isCounted =
      application.cid === cid &&
      application.applyType === RECUPERATION &&
      application.id !== String(except) &&
      taking.includes(application.state) &&
      !application.isCanceledTrip &&
      travelsOn(application, userId) &&
      String(application.retreatStartTime).startsWith(year)
    if (!isCounted) continue
    const [count, days] = isAtHome(application)
      ? (['count', 'days'] as const)
      : (['outCount', 'outDays'] as const)
    left[count] = Math.max(0, left[count] - 1)
    // Of 10 days, a stay of 5 leaves 5; taking more than is left ends at 0, not below.
    left[days] = Math.max(0, left[days] - lengthOf(application))
  }
  return left
}

/** Why nobody can recover like this; empty if nothing stands against it. */
export function objectionToRecuperation(platform: Platform, cid: string, wish: Wish): string {
  const { retreatStartTime: from, retreatEndTime: to, startDate = '', endDate = '' } = wish
  if (!from || !to || !wish.retreatScopeName) return '疗休养日期或范围有误'
  if (lengthOf(wish) !== daysOfSpec(wish.productSpec)) return '疗休养产品规格有误'
  if (startDate > String(from) || endDate < String(to)) return '实际出行日期需包含疗休养日期'
  // A stay over New Year counts wholly for the year in which it begins.
  const year = String(from).slice(0, 4)
  for (const { userId } of wish.travelApplyUsers ?? []) {
    // The application's own id is passed along, or a change to it would be counted against itself.
    const left = entitlementLeft(platform, cid, String(userId), year, wish.id)
    const [count, days] = isAtHome(wish) ? [left.count, left.days] : [left.outCount, left.outDays]
    if (!count || days < lengthOf(wish)) return `${year}年${isAtHome(wish) ? '省内' : '省外'}疗休养资格已用完`
  }
  return ''
}
