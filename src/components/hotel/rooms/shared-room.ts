import type { Traveller } from '@/api/records/application'
import type { RoomMate, SharedRoom } from '@/api/records/hotel'
import { accAdd } from '@/utils/money'

/** Two people in one room, and how much of it each bears. */

export const isTaken = ({ name }: RoomMate): boolean => !!name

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
  const { p1, p2 } = room
  const total = accAdd(p1.standard ?? 0, p2.standard ?? 0)
  // Whoever may spend anything may do so with a colleague, too.
  const isUnlimited = [p1, p2].some((mate) => isTaken(mate) && !mate.standard)
  const totalStandard = isUnlimited ? 0 : total
  const first = shareOfFirst(room, total)
  const share = (mate: RoomMate, part: number): RoomMate =>
    isTaken(mate) ? { ...mate, costPercentage: part, percent: `${part}%` } : {}
  return { ...room, p1: share(p1, first), p2: share(p2, 100 - first), totalStandard }
}

/** Those who sleep there, without what holds only in this room: they may yet take rooms of their own. */
export const guestsIn = (rooms: readonly SharedRoom[]): Traveller[] =>
  rooms
    .flatMap(({ p1, p2 }) => [p1, p2])
    .map(
      ({
        name: _name,
        roomNo: _no,
        standard: _standard,
        percent: _percent,
        costPercentage: _part,
        ...mate
      }) => mate,
    )
    .filter((mate): mate is Traveller => !!mate.userId)
