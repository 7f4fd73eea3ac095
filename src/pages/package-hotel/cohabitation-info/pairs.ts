import type { TravelApply, Traveller } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import type { RoomMate, SharedRoom } from '@/api/records/hotel'
import type { TextKey } from '@/locales'
import { isOn, looseEqual, uuid } from '@/utils/commonUtil'
import { accAdd } from '@/utils/money'

/** Two beds to a room: who sleeps in which, and who bears how much of it. */
export type Place = 'p1' | 'p2'

export const isTaken = ({ name }: RoomMate): boolean => !!name

export const emptyRoom = (): SharedRoom => ({ key: uuid(), p1: {}, p2: {}, totalStandard: 0 })

export const mateOf = (traveller?: Traveller): RoomMate =>
  traveller ? { ...traveller, name: traveller.userCnName } : {}

/** As they stand in the list, two by two. */
export const pairUp = (travellers: readonly Traveller[]): SharedRoom[] =>
  travellers.flatMap((one, at) =>
    at % 2 ? [] : { ...emptyRoom(), p1: mateOf(one), p2: mateOf(travellers[at + 1]) },
  )

/** Each bears as much of the room as his or her standard does; of two without one, each a half. */
function shareOfFirst({ p1, p2 }: SharedRoom, total: number): number {
  if (!isTaken(p2)) return 100
  if (!isTaken(p1)) return 0
  if (!total) return 50
  const [one, other] = [p1.standard ?? 0, p2.standard ?? 0]
  const partOf = (standard: number) => Math.round((standard / total) * 100)
  return one < other ? partOf(one) : 100 - partOf(other)
}

export function withShares(room: SharedRoom): SharedRoom {
  const totalStandard = accAdd(room.p1.standard ?? 0, room.p2.standard ?? 0)
  const first = shareOfFirst(room, totalStandard)
  const share = (mate: RoomMate, part: number): RoomMate =>
    isTaken(mate) ? { ...mate, costPercentage: part, percent: `${part}%` } : {}
  return { ...room, p1: share(room.p1, first), p2: share(room.p2, 100 - first), totalStandard }
}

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
  if (new Set(rooms.map(({ totalStandard }) => totalStandard)).size !== 1)
    return 'cohabitation.totalStandardNotSame'
  return undefined
}
