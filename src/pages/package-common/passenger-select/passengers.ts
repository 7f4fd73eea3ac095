import type { Passenger, RankGroup } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import { format, getLan } from '@/locales'
import { looseEqual } from '@/utils/commonUtil'
import { objectionToTraveller, travellerParameters } from '@/utils/gates/booking-rules'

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
  /** 0: the application asks for no flights. Unless the opener says so, it does. */
  openBookFlight?: Id
  /** These are placed elsewhere. */
  disabledList?: Id[]
  /** Goes along with whoever is tapped. */
  flag?: string
  isOpenUnsensibleReimbursement?: boolean
}

export type Rules = PassengerRequest & Record<keyof typeof travellerParameters, boolean>

/** Why a traveller can't be chosen, by what the company allows. */
export const whyNot = (one: Passenger, rules: Rules): string | undefined => {
  const { orderType: kind, state, openBookFlight = 1 } = rules
  return objectionToTraveller(one, { kind, application: { state, openBookFlight } }, rules)
}

const isIn = (ids: readonly Id[] = [], { userId }: Passenger): boolean =>
  ids.some((id) => looseEqual(id, userId))

export const isSame = (one: Passenger, other: Passenger): boolean =>
  looseEqual(one.userId, other.userId) || (!!one.id && looseEqual(one.id, other.id))

export const isChosen = (chosen: readonly Passenger[], passenger: Passenger): boolean =>
  chosen.some((one) => isSame(one, passenger))

export const limitOf = ({ canSelectMaxCount = 1000 }: PassengerRequest): number => canSelectMaxCount

/** Why a traveller can't be chosen; an empty text needs no words. */
export function objectionTo(passenger: Passenger, group: RankGroup, rules: Rules): string | undefined {
  return (
    whyNot({ ...passenger, rankName: group.name }, rules) ??
    (isIn(rules.disabledList, passenger) ? '' : undefined)
  )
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
    .filter((passenger) => !whyNot(passenger, rules))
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

/** What the booking means for the chosen ones. */
export function noticeFor({ orderType }: PassengerRequest, chosen: readonly Passenger[]): string | undefined {
  if (orderType === 'subsidy' || orderType === 'useCar') return undefined
  if (new Set(chosen.map(({ rankId }) => String(rankId))).size > 1)
    return getLan('passenger_select.hasDiffRankTips')
  return format(getLan('passenger_select.bookTips'), [getLan(`fourModules.${orderType}`)])
}
