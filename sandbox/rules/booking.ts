import type { Member } from '../area.ts'
import { kindOf } from '../kinds/index.ts'
import { applicationState, travelsOn, type Application } from '../state/applications.ts'
import { dayAfter } from '../state/clock.ts'
import { creditOf } from '../state/duties.ts'
import { ordersOf, type Order } from '../state/orders.ts'
import { readParameter } from '../state/parameters.ts'
import { rankOf } from '../state/people.ts'
import type { Platform } from '../state/platform.ts'
import { findStation } from '../state/stations.ts'
import { travelTypesOf, type TravelType } from '../state/travel-types.ts'
import { findVisibleApplication, flowOf, hasApprover } from './approval.ts'
import { findBill } from './bills.ts'
import { findMischarge } from './charges.ts'

/** What a company says to a booking in other cities than the application's. */
export const cityLimits = { sameCities: 0, refused: 1, afterApproval: 2, noted: 3 } as const

export function cityLimit(member: Member, applyId: unknown, start: string, end: string): number {
  const { platform, company } = member
  const application = applyId ? findVisibleApplication(member, String(applyId)) : undefined
  const isOn = readParameter(platform, company.cid, 'CITY_RESERVATION_CONTROL') === 'true'
  if (!application || !isOn) return cityLimits.sameCities
  const allowed = [application.startCity, application.endCity]
  // Trains run between stations.
  const [from, to] = [start, end].map((place) => findStation(place)?.city ?? place) as [string, string]
  if (allowed.includes(from) && allowed.includes(to)) return cityLimits.sameCities
  return Number(
    readParameter(platform, company.cid, 'CITY_RESERVATION_CONTROL_OPTION') ?? cityLimits.afterApproval,
  )
}

/** Begins the reason for leaving the standard where the cities aren't those of the application. */
export const cityMark = (means: 'Flight' | 'Hotel' | 'Train', limit: number): string =>
  limit === cityLimits.sameCities ? '' : `strict${means}City`

/** Companies have a rule for each. */
type Means = 'FLIGHT' | 'HOTEL' | 'TRAIN'

/** Some days before and after the trip are as good. */
export function isWithinDays(
  { platform, company }: Member,
  { startDate, endDate }: Pick<Application, 'startDate' | 'endDate'>,
  date: string,
  means: Means,
): boolean {
  const days = (name: string): number => Number(readParameter(platform, company.cid, `${name}_${means}`) ?? 0)
  return (
    date >= dayAfter(startDate, -days('APPLY_ADVANCE_DAY')) &&
    date <= dayAfter(endDate, days('APPLY_BACK_DAY'))
  )
}

/** Other companies only ask their people whether they mean it. */
const areDaysBinding = ({ platform, company }: Member, means: Means): boolean =>
  readParameter(platform, company.cid, 'APPLY_STRONGLY_RELATE') === 'true' &&
  readParameter(platform, company.cid, `APPLY_STRONGLY_RELATE_CONTROL_${means}`) === '2'

const ENOUGH_CREDIT = 5

/** In review until its first approver has agreed; bills that nobody has to judge never are. */
export function isUnread(platform: Platform, { cid, id }: Application): boolean {
  const bill = findBill(platform, cid, id)!
  return bill.isInReview && !!flowOf(platform, bill)?.turns.every(({ step }) => step === 0)
}

/** Some companies let people of good credit book while their application is still in review. */
const isTrusted = ({ platform, company }: Member, application: Application, userId: string): boolean =>
  application.state === applicationState.inReview &&
  readParameter(platform, company.cid, 'CREDIT_AUDIT_CONTROL') === 'true' &&
  creditOf(platform, userId) >= ENOUGH_CREDIT &&
  !isUnread(platform, application)

export const isGoodFor = (member: Member, application: Application, userId: string): boolean =>
  application.state === applicationState.inEffect || isTrusted(member, application, userId)

export const hasConfirmedOrders = (platform: Platform, { id }: Application): boolean =>
  ordersOf(platform).some(({ applyId, comfirmStatus }) => applyId === id && Number(comfirmStatus) === 1)

/** Where people confirm a whole trip at once, nothing is booked for it afterwards. */
const isUsedUp = ({ platform, company }: Member, application: Application): boolean =>
  readParameter(platform, company.cid, 'IS_OPEN_APPLY_CONFIRM') === 'true' &&
  hasConfirmedOrders(platform, application)

/** Some ranks travel only on an application in effect, a few days around it at most; in an emergency without one. */
export function isCovered(
  member: Member,
  sent: { applyId?: unknown; isEmergency?: unknown },
  userId: string,
  date: string,
  means: Means,
): boolean {
  const { platform, company } = member
  if (rankOf(platform, userId, company.cid)?.isApplyRelation !== 1 || Number(sent.isEmergency) === 1)
    return true
  const application = sent.applyId ? findVisibleApplication(member, String(sent.applyId)) : undefined
  if (!application || application.isCanceledTrip || isUsedUp(member, application)) return false
  return (
    isGoodFor(member, application, userId) &&
    travelsOn(application, userId) &&
    (!areDaysBinding(member, means) || isWithinDays(member, application, date, means))
  )
}

const accounts = [
  'costBelongCode',
  'famProjectNumber',
  'taskNumber',
  'costOrgCode',
  'expTypeCode',
  'wbsId',
  'businessSubcateCode',
  'profitCenterId',
  'equipmentUnitId',
  'subItemId',
]

/**
 * An order says to what it is charged: as its application does, or by itself, if trips of its type are charged to accounts.
 * Then it says all that an application would, but for two accounts that orders don't know.
 */
export function findOrderMischarge(
  member: Member,
  sent: { applyId?: unknown; travelTypeId?: unknown; orderCreateDetails?: unknown },
): string {
  const details = (sent.orderCreateDetails ?? {}) as Record<string, unknown>
  if (sent.applyId) {
    const application = findVisibleApplication(member, String(sent.applyId))
    const wrong = accounts.find((name) => application?.[name] && details[name] !== application[name])
    return wrong ? `记账信息与申请单不一致：${wrong}` : ''
  }
  const type = travelTypesOf(member.platform).find(({ id }) => id === String(sent.travelTypeId))
  if (!type?.isShowCostCenter) return ''
  const asked: TravelType = { ...type, isShowProjectDefine: 0, isShowInnerOrder: 0 }
  return findMischarge(asked, details)
}

/** Whatever the client thinks: only the platform knows who has to ask. */
export const isJudged = (
  { platform, company, user }: Member,
  /** `isSpecial`: an emergency, or what else a company wants to know of each time. */
  why: { isOver: boolean; cityLimit: number; isSpecial: boolean },
  costCenterIds: unknown[],
): boolean =>
  (why.isOver || why.cityLimit === cityLimits.afterApproval || why.isSpecial) &&
  hasApprover(platform, { cid: company.cid, userId: user.userId }, costCenterIds)

/** Some companies have the workflow engine approve every booking or change of a kind, whatever it costs. */
export const isEachJudged = (
  { platform, company }: Member,
  processDefName: unknown,
  control: `${Means}_${'BOOKING' | 'CHANGE'}_APPROVAL_CONTROL`,
): boolean => !!processDefName && readParameter(platform, company.cid, control) === 'true'

/** Its traveller can't be elsewhere at that time. */
export const takesPlace = (order: Order): boolean => kindOf(order).takesPlace?.(order) ?? false
