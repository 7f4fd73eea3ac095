import type { Passenger, RankGroup } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import { format, getLan } from '@/locales'
import { applyState, checkCredit } from '@/utils/common'
import { looseEqual } from '@/utils/commonUtil'
import { isAllowOrderFlightNoAprv } from '@/utils/flight/flightUtil'
import { isTrue } from '@/utils/settings'

/** What the opener of the page says. */
export interface PassengerRequest {
  travelApplyId: Id
  orderType: 'flight' | 'hotel' | 'train' | 'useCar' | 'subsidy'
  source?: string
  /** The application's; 2: in review. */
  state?: Id
  canSelectMaxCount?: number
  /** Who has been chosen so far. */
  passengers?: Passenger[]
  /** Only these are offered. */
  showList?: Id[]
  /** 0: the application asks for no flights. */
  openBookFlight?: Id
  /** These are placed elsewhere. */
  disabledList?: Id[]
  /** Goes along with whoever is tapped. */
  flag?: string
  isOpenUnsensibleReimbursement?: boolean
}

export const parameters = {
  creditControl: ['CREDIT_AUDIT_CONTROL', isTrue],
  isOpenBookFlight: ['IS_OPEN_BOOK_FLIGHT', isTrue],
} as const

export type Rules = PassengerRequest & Record<keyof typeof parameters, boolean>

/** Until an application is approved, a company may hold bookings of little credit back. */
const lacksCredit = ({ creditFraction }: Passenger, { creditControl, state }: Rules): boolean =>
  creditControl && looseEqual(state, applyState.inReview) && checkCredit(creditFraction ?? 0)

/** People of some ranks fly only when the application has asked for it. */
const mayNotFly = (rankName: string | undefined, rules: Rules): boolean =>
  rules.orderType === 'flight' &&
  rules.isOpenBookFlight &&
  looseEqual(rules.openBookFlight ?? 1, 0) &&
  isAllowOrderFlightNoAprv({ rankName })

const isIn = (ids: readonly Id[] = [], { userId }: Passenger): boolean =>
  ids.some((id) => looseEqual(id, userId))

export const isSame = (one: Passenger, other: Passenger): boolean =>
  looseEqual(one.userId, other.userId) || (!!one.id && looseEqual(one.id, other.id))

export const isChosen = (chosen: readonly Passenger[], passenger: Passenger): boolean =>
  chosen.some((one) => isSame(one, passenger))

export const limitOf = ({ canSelectMaxCount = 1000 }: PassengerRequest): number => canSelectMaxCount

/** Why a traveller can't be chosen; an empty text needs no words. */
export function objectionTo(passenger: Passenger, group: RankGroup, rules: Rules): string | undefined {
  if (lacksCredit(passenger, rules)) return getLan('passenger_select.noCredit')
  if (mayNotFly(group.name, rules)) return getLan('passenger_select.noAllowOrderFlight')
  return isIn(rules.disabledList, passenger) ? '' : undefined
}

export const withRank = (passenger: Passenger, { name, serialNumber }: RankGroup): Passenger => ({
  ...passenger,
  rankName: name,
  serialNumber,
})

/** The travellers that are offered, and who of them is chosen from the start. */
export function offer(groups: readonly RankGroup[], rules: Rules) {
  const { passengers = [], showList = [], orderType } = rules
  const chosen = groups
    .flatMap(({ travelApplyUsers = [], serialNumber }) =>
      travelApplyUsers.flatMap((traveller) => {
        const before = passengers.find((one) => looseEqual(one.userId, traveller.userId))
        return before ? [{ ...before, serialNumber }] : []
      }),
    )
    .filter((passenger) => !lacksCredit(passenger, rules) && !mayNotFly(passenger.rankName, rules))
    .slice(0, limitOf(rules))
  const offered = groups
    .map((group) => ({
      ...group,
      travelApplyUsers: (group.travelApplyUsers ?? []).filter(
        (traveller) => !showList.length || isIn(showList, traveller),
      ),
    }))
    .filter(({ travelApplyUsers }) => travelApplyUsers.length)
  const [group] = offered
  const isOnlyOne = offered.length === 1 && group!.travelApplyUsers.length === 1
  return {
    groups: offered,
    chosen: orderType === 'useCar' && isOnlyOne ? [withRank(group!.travelApplyUsers[0]!, group!)] : chosen,
  }
}

/** The choice after a tap on a group's heading; undefined when it would be too large. */
export function toggleGroup(
  chosen: readonly Passenger[],
  group: RankGroup,
  rules: Rules,
): readonly Passenger[] | undefined {
  const members = (group.travelApplyUsers ?? []).filter(
    (passenger) => objectionTo(passenger, group, rules) === undefined,
  )
  const missing = members.filter((passenger) => !isChosen(chosen, passenger))
  if (!missing.length) return chosen.filter((passenger) => !isChosen(members, passenger))
  if (chosen.length + missing.length > limitOf(rules)) return undefined
  return [...chosen, ...missing.map((passenger) => withRank(passenger, group))]
}

export function limitText(rules: Rules): string {
  const limit = limitOf(rules)
  if (rules.orderType === 'hotel') return `最多同时选${limit}个入住人预订`
  if (rules.orderType === 'flight' || rules.orderType === 'train') return `最多同时选${limit}个出行人预订`
  return format(getLan('passenger_select.overMaxSizeSelect'), [limit])
}

/** What the booking means for the chosen ones. */
export function noticeFor({ orderType }: PassengerRequest, chosen: readonly Passenger[]): string | undefined {
  if (orderType === 'subsidy' || orderType === 'useCar') return undefined
  if (new Set(chosen.map(({ rankId }) => String(rankId))).size > 1)
    return getLan('passenger_select.hasDiffRankTips')
  return format(getLan('passenger_select.bookTips'), [getLan(`fourModules.${orderType}`)])
}
