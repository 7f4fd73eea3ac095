import type { Member } from '../area.ts'
import { rankOf } from '../state/people.ts'
import { trainStandards } from '../state/standards.ts'
import type { Seat, Train } from '../state/trains.ts'

/** Within a time of day, which may reach past midnight. */
const isBetween = (time: string, from: string, to: string): boolean =>
  from < to ? from < time && time < to : !(to < time && time < from)

function isMet({ last, controlRuleType }: { last: string; controlRuleType?: number }, train: Train): boolean {
  if (last === '0_0_0') return true
  const [hours, from, to] = last.split('_') as [string, string, string]
  const limits: boolean[] = []
  if (hours !== '0') limits.push(Number(train.lastTime.slice(0, 2)) >= Number(hours))
  if (from !== '0' && to !== '0') limits.push(isBetween(train.startTime, from, to))
  return controlRuleType === 1 ? limits.every(Boolean) : limits.some(Boolean)
}

/**
 * By which rank somebody's seat is judged. Whoever has none may go by that of the person who books: alone in an order, and
 * always on the waitlist.
 */
export const judgingRank = (
  { platform, company, user }: Pick<Member, 'platform' | 'company' | 'user'>,
  userId: string,
  goesByBooker: boolean,
): string | undefined =>
  (
    rankOf(platform, userId, company.cid) ??
    (goesByBooker ? rankOf(platform, user.userId, company.cid) : undefined)
  )?.id

export const isAboveStandard = (rankId: string | undefined, seat: Seat, train: Train): boolean =>
  !trainStandards(rankId ?? '').some((rule) => rule.seatCode === seat.code && isMet(rule, train))

/** As approvers read it. */
export const seatsAllowed = (rankId: string | undefined): string =>
  [...new Set(trainStandards(rankId ?? '').map(({ seatName }) => seatName))].join(',')
