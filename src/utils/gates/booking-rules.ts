import { read } from '@/api/read'
import type { TravelApply, Traveller } from '@/api/records/application'
import { codeIs, isOn } from '@/api/result'
import { format, getLan } from '@/locales'
import { loginContext } from '@/session'
import type { Bookable } from '@/utils/application-kinds'
import { applyState, checkCredit } from '@/utils/common'
import { isAllowOrderFlightNoAprv } from '@/utils/flight/flightUtil'
import { retryOnce } from '@/utils/retry-once'
import { wholeTripConfirmation } from '@/utils/company-settings/orders'
import {
  confirmationLock,
  creditControl,
  flightsAskedFor,
  orderConfirmation,
  otherHotels,
  userForbidden,
} from '@/utils/company-settings/who-may-book'
import { readSettings, type Settings } from '@/utils/settings'
import type { Objection } from './gate'
import { isPursued, notPursuedText } from './pursued'
import { readBindingTools, toolRefusal } from './travel-tools'
import {
  checkOverdueReimbursement,
  countUnconfirmed,
  findUnfinishedBusiness,
  objectionToSuspended,
} from './unfinished-business'

/** What speaks against a booking, by whichever door somebody comes to it. Each door names the rules that it asks. */

export interface Wish {
  kind: Bookable
  application?: TravelApply
  people: readonly Traveller[]
}

/** Those that go by the person. */
export const travellerParameters = {
  creditControl,
  isOpenBookFlight: flightsAskedFor,
} as const
type TravellerSettings = Settings<typeof travellerParameters>

const parameters = {
  ...travellerParameters,
  /** Travellers confirm what they have used, and book nothing before that is done. */
  isConfirming: orderConfirmation,
  isLocking: confirmationLock,
  /** They confirm all of a trip's bookings at once, and that ends it. */
  isConfirmedWhole: wholeTripConfirmation,
  /** Its home page leads to none; links and menus of other apps do. */
  hasOtherHotels: otherHotels,
  /** The company bars people who have not settled their earlier trips. */
  isBarring: userForbidden,
} as const

/** Named after what it objects to. An empty text speaks against nothing. */
type Rule = (wish: Wish, settings: Promise<Settings<typeof parameters>>) => Answer | Promise<Answer>
type Answer = string | Objection | false | undefined

// ---- applications in review ----

/**
 * In review, an application can be used once somebody has agreed, by travellers with enough credit. Rows needn't tell their
 * credit; the whole application does, and `objectionToTraveller` goes by it.
 */
export const checkAllUsersCreditAuditControl = (
  hasCreditControl: boolean,
  { state, unFirstApproved, travelApplyUsers = [] }: TravelApply,
): boolean =>
  !codeIs(state, applyState.inReview) ||
  (hasCreditControl &&
    unFirstApproved !== true &&
    travelApplyUsers.some(
      ({ creditFraction }) => creditFraction === undefined || !checkCredit(creditFraction),
    ))

/** Why nothing can be booked for it while it is in review. Recuperation waits for its approval in any case. */
export function objectionToReview(
  kind: Bookable,
  application: TravelApply,
  hasCreditControl: boolean,
): string | undefined {
  if (!codeIs(application.state, applyState.inReview)) return undefined
  const goesByCredit = hasCreditControl && kind !== 'recuperation'
  if (goesByCredit && checkAllUsersCreditAuditControl(true, application)) return undefined
  if (goesByCredit && application.unFirstApproved !== true) return getLan('travel_apply_select.noCredit')
  return kind === 'useCar' ? getLan('travel_apply_select.notAllowTip') : '审批通过后可以预订'
}

// ---- who may travel ----

type Grounds = Pick<TravelApply, 'state' | 'openBookFlight'>

/** While an application is in review, a company may hold back bookings for people of little credit. */
export const lacksCredit = (
  { creditFraction }: Pick<Traveller, 'creditFraction'>,
  { state }: Grounds,
  { creditControl }: Pick<TravellerSettings, 'creditControl'>,
): boolean => creditControl && codeIs(state, applyState.inReview) && checkCredit(creditFraction ?? 0)

/** People of some ranks fly only if the application has asked for it. One that says nothing of flights has not. */
const mayNotFly = ({ rankName }: Pick<Traveller, 'rankName'>, { openBookFlight }: Grounds): boolean =>
  !isOn(openBookFlight) && isAllowOrderFlightNoAprv({ rankName })

/** Why nothing of this kind can be booked for somebody. Who travels without an application needn't have asked for anything. */
export function objectionToTraveller(
  one: Traveller,
  { kind, application }: { kind: string; application?: Grounds },
  settings: TravellerSettings,
): string | undefined {
  if (!application) return undefined
  if (lacksCredit(one, application, settings)) return getLan('passenger_select.noCredit')
  return kind === 'flight' && settings.isOpenBookFlight && mayNotFly(one, application)
    ? getLan('passenger_select.noAllowOrderFlight')
    : undefined
}

/** So many go on one booking, whichever page they are chosen on. */
export function limitText(kind: string, limit: number): string {
  if (kind === 'hotel') return `最多同时选${limit}个入住人预订`
  if (kind === 'flight' || kind === 'train') return `最多同时选${limit}个出行人预订`
  return format(getLan('passenger_select.overMaxSizeSelect'), [limit])
}

// ---- the rules ----

const isOver: Rule = ({ application }) => !!application && !isPursued(application) && notPursuedText

/** `isConfirmed` says something else: that the trip has ended, which may still be prolonged. */
const isUsedUp: Rule = async ({ application }, settings) => {
  if (!application?.id || !(await settings).isConfirmedWhole) return undefined
  const query = { cid: loginContext().loginOrgId, applyId: application.id }
  return codeIs(await read.getConfirmOrderByApplyId(query), 1) && '该申请单的订单已确认，无法再次使用。'
}

const lacksTool: Rule = async ({ application, kind }) =>
  !!application && kind !== 'recuperation' && toolRefusal(application, kind, await readBindingTools())

const isInReview: Rule = async ({ application, kind }, settings) =>
  !!application && objectionToReview(kind, application, (await settings).creditControl)

const isRideInReview: Rule = ({ application, kind }) =>
  !!application && kind === 'useCar' && objectionToReview(kind, application, false)

const objectionsToPeople = async (wish: Wish, settings: Promise<TravellerSettings>) => {
  const known = await settings
  return wish.people.map((one) => objectionToTraveller(one, wish, known))
}
const isForBarred: Rule = async (...asked) => (await objectionsToPeople(...asked)).find(Boolean)
const isForNobody: Rule = async (...asked) => {
  const found = await objectionsToPeople(...asked)
  return found.every(Boolean) && found[0]
}

const isSoldElsewhere: Rule = async ({ kind }, settings) =>
  kind === 'hotel' && (await settings).hasOtherHotels && '贵公司不在此预订酒店，请使用公司指定的渠道。'

const isSuspended: Rule = async ({ people }, settings) =>
  (await settings).isBarring && objectionToSuspended(people)

const isOverdue: Rule = ({ people }) => {
  const { loginOrgId: cid, mobilePhone } = loginContext()
  const phones = people.flatMap((one) => one.mobilePhone || [])
  return checkOverdueReimbursement(phones, cid, mobilePhone, true)
}

const isLocked: Rule = async ({ people }, settings) => {
  const { isConfirming, isLocking } = await settings
  if (!isConfirming || !isLocking) return undefined
  const counts = await Promise.all(people.map(countUnconfirmed))
  const locked = people.filter((_, at) => counts[at])
  const names = locked.map(({ userCnName }) => userCnName).join('、')
  return (
    locked.length > 0 && `${getLan('home.overTimeUserTip')}【${names}】${getLan('home.overTimeNoConfirmTip')}`
  )
}

const isUnsettled: Rule = ({ people }) => {
  const { loginOrgId: cid, userId } = loginContext()
  return findUnfinishedBusiness([...people], cid, userId)
}

const applicationRules = [isOver, isUsedUp, lacksTool, isInReview]
/** What an application is good for. Whom of its travellers it serves is said later. */
export const tripRules = [...applicationRules, isForNobody]
/** Whoever begins at the trip itself gets into a car only once it is approved, whatever his or her credit. */
export const cardRules = [isRideInReview, ...tripRules]
/** Whether it is booked here, and who owes something for earlier trips. */
export const businessRules = [isSoldElsewhere, isSuspended, isOverdue, isLocked, isUnsettled]
/** Who may use the company's cars and houses for recuperation. What else people owe is no matter there. */
export const suspensionRules = [isSuspended]
/** Everything, once it is said who travels. */
export const bookingRules = [...applicationRules, isForBarred, ...businessRules]

/** Asks all at once, and answers the first objection in their order. */
export async function objectionToBooking(wish: Wish, rules: readonly Rule[]): Promise<Objection | undefined> {
  const settings = retryOnce(() => readSettings(parameters))
  // Nobody taps again and again because one of several answers is lost.
  const asked = rules.map((rule) => retryOnce(async () => rule(wish, settings)))
  const [, ...answers] = await Promise.all([settings, ...asked])
  const found = answers.find(Boolean) || undefined
  return typeof found === 'string' ? { text: found } : found
}
