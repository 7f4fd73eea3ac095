import { codeIs } from '@/api/result'
import { format, getLan } from '@/locales'
import { isOfFirm } from '@/session'
import { readSpan } from '@/utils/calendar/choice'
import { applyState } from '@/utils/common'
import { readDate } from '@/utils/date-format'
import { accMinusTimeSeconds, compDate, getNowFormatDate } from '@/utils/DateUtil'
import { hasTimes, isChange, type ApplyForm } from './apply-form'
import { chooseDays, type Days } from '@/components/date/choose-days'

const DAY = 1440
const LONGEST = 31

/** One client's people, whichever edition they use, are away for a month at most. Where there are no times, both days count. */
export function objectionToLongTrips({ start, end }: Days): string | undefined {
  const withTimes = start.includes(':')
  const days = withTimes ? Number(accMinusTimeSeconds(start, end)) / DAY : compDate(start, end) + 1
  return isOfFirm('qz') && days > LONGEST ? getLan('travel_apply_common.requirementOfDate') : undefined
}

/**
 * A company may keep trips shorter than so many days; one within a day is never too long. In a change tenths of a day
 * count: a minute less than 30 days are 30.
 */
export function objectionToLength(
  form: Pick<ApplyForm, 'tripSelectItem' | 'settings' | 'changeReason'>,
  { start, end }: Days,
): string | undefined {
  const { isLengthLimited, limitMaximumDays: limit } = form.settings
  const exact = hasTimes(form) ? Number(accMinusTimeSeconds(start, end)) / DAY : compDate(start, end)
  const days = isChange(form) ? Number(exact.toFixed(1)) : exact
  const isTooLong = isLengthLimited && limit > 0 && exact > 0 && Math.trunc(days) >= limit
  return isTooLong
    ? format(getLan('travel_apply_change.canTakeApplyDayLimition'), [String(limit)])
    : undefined
}

/**
 * Whether it can go out once more for the days with which it was handed in: approvers may take until the trip has begun, or is
 * over, and some give an application up on their way, to mend it.
 */
function keepsDays({ stored }: ApplyForm): boolean {
  if (codeIs(stored?.state, applyState.rejected, applyState.inReview)) return true
  return codeIs(stored?.state, applyState.cancelled) && (stored?.endDate ?? '') >= getNowFormatDate()
}

/**
 * Why a trip can't take these days, or these times: none is over before it begins. A change may end as it begins, and a trip
 * that was over sooner than planned gets its real last day.
 */
export function objectionToDates(form: ApplyForm, { start, end }: Days): string | undefined {
  const withTimes = hasTimes(form)
  const isBackwards = start > end || (withTimes && !isChange(form) && start === end)
  if (isBackwards) return getLan('travel_apply_change.dateIllegal')
  const isOver = end < getNowFormatDate() && (isChange(form) ? withTimes : !keepsDays(form))
  if (isOver || start.slice(0, 10) < firstDay(form)) return getLan('travel_apply_change.dateMoreThanToday')
  const objection = withTimes && !isChange(form) && objectionToLongTrips({ start, end })
  return objection || objectionToLength(form, { start, end })
}

/** A trip that has begun keeps its first day; a draft may be as old as it likes. */
function firstDay(form: ApplyForm): string {
  const today = getNowFormatDate()
  const start = (isChange(form) || keepsDays(form)) && form.stored?.startDate?.slice(0, 10)
  return start && start < today ? start : today
}

/** Of a trip that is further ahead than the calendar, its own days can be chosen. */
function lastDay({ endDate }: ApplyForm): string | undefined {
  const end = endDate.slice(0, 10)
  return end > readSpan({}, readDate(getNowFormatDate())).last ? end : undefined
}

/** A kind may object to days of its own accord, and know by which of them the calendar opens at first. */
export async function chooseDates(
  form: ApplyForm,
  objectionOfKind?: (days: Days) => string | undefined,
  likely?: Days,
): Promise<void> {
  const { start, end } = (!form.startDate && likely) || { start: form.startDate, end: form.endDate }
  const objection = (days: Days) => objectionOfKind?.(days) ?? objectionToDates(form, days)
  const days = await chooseDays(
    { start, end },
    { first: firstDay(form), last: lastDay(form), withTimes: hasTimes(form), objection },
  )
  if (days) Object.assign(form, { startDate: days.start, endDate: days.end })
}
