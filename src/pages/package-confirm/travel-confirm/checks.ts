import { read } from '@/api/read'
import type { TravelApply } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'
import type { Days } from '@/components/date/choose-days'
import { getLan } from '@/locales'
import { loginContext } from '@/session'
import { applyState } from '@/utils/common'
import { looseEqual } from '@/utils/commonUtil'
import { readDate } from '@/utils/date-format'

/** Why somebody can't confirm that a trip is over, as far as its application tells. */
export function objectionTo(
  { userId, state, endDate = '' }: TravelApply,
  viewer: Id,
  today: string,
): string | undefined {
  if (!looseEqual(userId, viewer)) return getLan('travel_confirm.notCreator')
  if (!codeIs(state, applyState.inEffect, applyState.closed))
    return getLan('travel_confirm.nonCompliantStatus')
  // On its last day a trip counts as over, unless it names an hour at which it ends.
  return readDate(endDate) > readDate(today) ? getLan('travel_confirm.notFinished') : undefined
}

/** What its orders will have cost isn't known while suppliers, or approvers, still work at one of them. */
export async function hasUnfinishedOrders(applyId: Id): Promise<boolean> {
  return Number(await read.getOrderingCountByApplyId({ cid: loginContext().loginOrgId, applyId })) > 0
}

/**
 * A trip goes by days, and some platforms word a day as its midnight: where it begins or ends on that day is `ofDay`. No
 * wheel shows 24:00, which is the end of the day as well.
 */
export function minuteOf(time = '', ofDay: string): string {
  const [day = '', ofClock = ''] = time.slice(0, 16).split(/[ T]/)
  return `${day} ${['', '00:00', '24:00'].includes(ofClock) ? ofDay : ofClock}`
}

/** The days of work lie within the trip, and behind us. */
export function objectionToPeriod({ start, end }: Days, firstDay: string, today: string): string | undefined {
  if (start.slice(0, 10) >= today) return getLan('subsidy_confirm.startBeforeToday')
  if (end.slice(0, 10) >= today) return getLan('subsidy_confirm.endBeforeToday')
  return start < firstDay ? getLan('subsidy_confirm.startAfterApply') : undefined
}
