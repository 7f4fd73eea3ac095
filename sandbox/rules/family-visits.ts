import { applicationsOf, applicationState } from '../state/applications.ts'
import type { Platform } from '../state/platform.ts'
import { visitsOf } from '../state/family-visits.ts'

export const VISIT = 5
const { inEffect, inReview, closed } = applicationState
const taking: number[] = [inEffect, inReview, closed]

interface Wish {
  userId?: unknown
  startDate?: unknown
  endDate?: unknown
  /** Of the application that is changed: its own visit doesn't count against it. */
  id?: unknown
}

export interface Entitlement {
  validFromDate: string
  validToDate: string
  baseVisitCount: number
  usedVisitCount: number
}

/** Whoever has an application for it has taken a visit; what is rejected, cancelled or deleted gives it back. */
export function entitlementFor(platform: Platform, cid: string, wish: Wish): Entitlement {
  const year = String(wish.startDate).slice(0, 4)
  const used = applicationsOf(platform).filter(
    (application) =>
      application.cid === cid &&
      application.applyType === VISIT &&
      application.userId === String(wish.userId) &&
      application.id !== String(wish.id) &&
      taking.includes(application.state) &&
      !application.isCanceledTrip &&
      application.startDate.startsWith(year),
  )
  return {
    validFromDate: `${year}-01-01`,
    validToDate: `${year}-12-31`,
    baseVisitCount: visitsOf(platform)(String(wish.userId)),
    usedVisitCount: used.length,
  }
}

/** Why somebody can't visit the family on these days; empty if nothing stands against it. */
export function objectionToVisit(platform: Platform, cid: string, wish: Wish): string {
  const { baseVisitCount, usedVisitCount, validToDate } = entitlementFor(platform, cid, wish)
  if (!baseVisitCount) return '您暂无探亲资格'
  if (usedVisitCount >= baseVisitCount) return `${validToDate.slice(0, 4)}年探亲次数已用完`
  return String(wish.endDate).slice(0, 10) > validToDate ? '探亲日期超出资格有效期' : ''
}
