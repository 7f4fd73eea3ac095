import { read } from '@/api/read'
import type { Passenger } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import type { RankSeat, Train, TrainSeat } from '@/api/records/train'
import { codeIs } from '@/api/result'
import { loginContext } from '@/session'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'

/** Which seats a rank may book, and in which trains. */

type Ride = Pick<Train, 'startTime' | 'lastTime'>

export const isUnconditional = ({ last }: RankSeat): boolean => !last || last === '0_0_0'

/** Beyond midnight both ends count, within a day neither does. */
const isBetween = (time: string, from: string, to: string): boolean =>
  from === to || (from < to ? from < time && time < to : time <= to || from <= time)

function isMet({ last = '', controlRuleType }: RankSeat, { startTime, lastTime }: Ride): boolean {
  const [hours, from, to] = last.split('_') as [string, string, string]
  const limits = [
    ...(hours === '0' ? [] : [Number.parseInt(lastTime) >= Number(hours)]),
    ...(from === '0' || to === '0' ? [] : [isBetween(startTime, from, to)]),
  ]
  return codeIs(controlRuleType, 1) ? limits.length > 0 && limits.every(Boolean) : limits.some(Boolean)
}

/** Of several rules for a kind of seat, an unconditional one leaves it at what those before it say. */
export function isOverStandard(
  rules: readonly RankSeat[],
  { code }: Pick<TrainSeat, 'code'>,
  train: Ride,
): boolean {
  const own = rules.filter(({ seatCode }) => looseEqual(seatCode, code))
  if (!own.length) return true
  if (isUnconditional(own[0]!)) return false
  return !own.some((rule) => !isUnconditional(rule) && isMet(rule, train))
}

export const readSeatRules = async (rankId: Id): Promise<RankSeat[]> =>
  (await read.getSeatListByRank({ id: rankId, cid: loginContext().loginOrgId })) ?? []

/** Whose standard holds for all who travel together: `serialNumber` rises as the standard falls. */
export const lowestRanked = (passengers: readonly Passenger[]): Passenger | undefined =>
  passengers
    .filter(({ rankId }) => !isNullOrUndefined(rankId))
    .toSorted((a, b) => Number(a.serialNumber ?? 0) - Number(b.serialNumber ?? 0))
    .at(-1)
