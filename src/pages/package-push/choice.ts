import type { Id } from '@/api/records/common'
import type { PushApplication, PushChoice, PushState, PushTraveller } from '@/api/records/push'
import { textsOf } from '@/locales'
import { isEmpty, looseEqual } from '@/utils/commonUtil'
import { isTrue } from '@/utils/settings'
import type { PushKind } from './kinds'

/** What can be handed over of a list of trips, and why the rest can't. */

export interface Mark {
  text: string
  /** Why the last push has failed. */
  reason?: string
}

export interface Choosable {
  isBlocked: boolean
  /** Why; nobody asks where the application says it already. */
  refusal: string
  mark?: Mark
}

export const isUnderWay = ({ pushStatus }: PushState): boolean =>
  !isEmpty(pushStatus) && !looseEqual(pushStatus, 0)

function markOf(state: PushState): Mark | undefined {
  const text = textsOf('pushOrder')
  if (isEmpty(state.pushRejectReason)) return isUnderWay(state) ? { text: text('pushing') } : undefined
  const isAutomatic = looseEqual(state.pushAccountType, 0)
  return { text: text(isAutomatic ? 'autoPushFail' : 'pushFail'), reason: state.pushRejectReason }
}

/** Some companies hand over whole trips only: one bill for several, or a budget that stands for all travellers. */
export const isMerging = ({ settingList }: PushApplication): boolean =>
  isTrue(settingList?.IS_MERGE_PUSH_ACCOUNT)
const isBudgeted = ({ settingList }: PushApplication): boolean =>
  isTrue(settingList?.IS_TRAVEL_BUDGET_PRE_CONTROLLED)

export function judgeApplication(application: PushApplication, userId: Id, kind: PushKind): Choosable {
  const text = textsOf('pushOrder')
  const mark = markOf(application)
  if (kind.isUnchecked) return { isBlocked: false, refusal: '', mark }
  const isTheirs = [application.userId, application.appointManId].some((one) => looseEqual(one, userId))
  const refusal = isUnderWay(application) ? text('orderPushingTips') : isTheirs ? '' : text('nonCreatorTips')
  return { isBlocked: !!refusal, refusal, mark }
}

/** By themselves: who goes along with the whole trip is `travellersOf`'s matter. */
export function judgeTraveller(
  traveller: PushTraveller,
  application: PushApplication,
  isApplicationBlocked: boolean,
): Choosable {
  const isWhole = isBudgeted(application)
  const isSaidAbove = isUnderWay(application) || !isEmpty(application.pushRejectReason)
  return {
    isBlocked: isApplicationBlocked || isWhole || !looseEqual(traveller.pushStatus, 0),
    refusal: isWhole ? textsOf('pushOrder')('budgetPreTips') : '',
    mark: isSaidAbove ? undefined : markOf(traveller),
  }
}

/**
 * Everybody who goes along when a trip is ticked: nobody who is on the way already, unless the platform judges that by itself
 * (`isUnchecked`).
 */
export function travellersOf(
  application: PushApplication,
  { isUnchecked }: PushKind,
  { isMerging, isBlocked }: { isMerging: boolean; isBlocked: boolean },
): Id[] {
  const isGoing = (traveller: PushTraveller): boolean => {
    if (isUnchecked) return true
    if (isMerging || isBudgeted(application)) return !isUnderWay(traveller)
    return !judgeTraveller(traveller, application, isBlocked).isBlocked
  }
  return isBlocked ? [] : (application.applyUserList ?? []).filter(isGoing).map(({ userId }) => userId)
}

/** Trips that go into one bill are of one type. */
export const areAlike = (applications: readonly PushApplication[]): boolean =>
  applications.every(({ typeId }) => looseEqual(typeId, applications[0]!.typeId))

export type Chosen = ReadonlyMap<Id, readonly Id[]>

export function withTraveller(chosen: Chosen, applyId: Id, userId: Id): Chosen {
  const before = chosen.get(applyId) ?? []
  const others = before.filter((one) => one !== userId)
  const after = others.length === before.length ? [...before, userId] : others
  return withTravellers(chosen, applyId, after)
}

/** The tick of the trip itself. Undefined where nobody can go; what has set off since it was ticked can still be left out. */
export function withTrip(chosen: Chosen, applyId: Id, going: readonly Id[]): Chosen | undefined {
  const isTicked = chosen.has(applyId)
  return isTicked || going.length ? withTravellers(chosen, applyId, isTicked ? [] : going) : undefined
}

/** With its last traveller goes the trip. */
function withTravellers(chosen: Chosen, applyId: Id, userIds: readonly Id[]): Chosen {
  const next = new Map(chosen)
  if (userIds.length) next.set(applyId, userIds)
  else next.delete(applyId)
  return next
}

export const choiceOf = (chosen: Chosen): PushChoice[] =>
  [...chosen].map(([applyId, userIdList]) => ({ applyId, userIdList: [...userIdList] }))
