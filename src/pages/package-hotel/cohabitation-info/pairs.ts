/*
 * Puts travellers into rooms of two and tells what stands against an arrangement. A free bed is an
 * empty object, not a missing one, so p1 and p2 can be read without a check. objectionTo returns
 * only the first objection, so the order of its checks decides what people are told.
 */
import type { TravelApply, Traveller } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import type { RoomMate, SharedRoom } from '@/api/records/hotel'
import { isTaken } from '@/components/hotel/rooms/shared-room'
import type { TextKey } from '@/locales'
import { isOn, looseEqual, uuid } from '@/utils/commonUtil'

/** Two beds to a room, and who sleeps in which. */
export type Place = 'p1' | 'p2'

export const emptyRoom = (): SharedRoom => ({ key: uuid(), p1: {}, p2: {}, totalStandard: 0 })

export const mateOf = (traveller?: Traveller): RoomMate =>
  traveller ? { ...traveller, name: traveller.userCnName } : {}

/** As they stand in the list, two by two. */
export const pairUp = (travellers: readonly Traveller[]): SharedRoom[] =>
  travellers.flatMap((one, at) =>
    at % 2 ? [] : { ...emptyRoom(), p1: mateOf(one), p2: mateOf(travellers[at + 1]) },
  )

/**
 * A line may name several people, as '1,2'. The first line that has the person counts; undefined
 * comes back where none does.
 */
const costCenterOf = ({ travelApplyDetail = [] }: TravelApply, { userId }: RoomMate): Id | undefined =>
  travelApplyDetail.find((line) =>
    String(line.userId ?? '')
      .split(',')
      .some((id) => looseEqual(id, userId)),
  )?.costCenterId

/** Why people can't sleep like this. */
export function objectionTo(rooms: readonly SharedRoom[], application: TravelApply): TextKey | undefined {
  if (rooms.some(({ p1, p2 }) => !isTaken(p1) || !isTaken(p2))) return 'cohabitation.hasNotFullRoom'
  const isOfOneCenter = ({ p1, p2 }: SharedRoom) =>
    looseEqual(costCenterOf(application, p1), costCenterOf(application, p2))
  if (!isOn(application.isCostShare) && !rooms.every(isOfOneCenter)) return 'cohabitation.costCenterNotSame'
  // One total for all rooms makes a set of size 1. Without rooms the size is 0, so an empty list,
  // which passes both checks above, is stopped here.
  if (new Set(rooms.map(({ totalStandard }) => totalStandard)).size !== 1)
    return 'cohabitation.totalStandardNotSame'
  return undefined
}
