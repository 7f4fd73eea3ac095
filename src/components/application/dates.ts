import { format, getLan } from '@/locales'
import { now } from '@/platform/clock'
import { loginContext } from '@/session'
import { accMinusTimeSeconds, compDate, formatDate } from '@/utils/DateUtil'
import { hasTimes, type ApplyForm } from './apply-form'

const DAY = 1440
const LONGEST = 31

const isOfQz = (): boolean => loginContext().customer?.toLowerCase() === 'qz'

interface Range {
  start: string
  end: string
}

/** Why a trip can't take these days, or these times. A change may end as it begins, but not in the past. */
export function objectionToDates(
  form: Pick<ApplyForm, 'tripSelectItem' | 'settings' | 'changeReason'>,
  { start, end }: Range,
): string | undefined {
  const withTimes = hasTimes(form)
  const isChange = form.changeReason !== undefined
  const minutes = withTimes ? Number(accMinusTimeSeconds(start, end)) : compDate(start, end) * DAY
  const isBackwards = start > end || (withTimes && !isChange && minutes <= 0)
  if (isBackwards) return getLan('travel_apply_change.dateIllegal')
  if (isChange && end < formatDate(now())) return getLan('travel_apply_change.dateMoreThanToday')
  if (withTimes && !isChange && isOfQz() && minutes > LONGEST * DAY)
    return getLan('travel_apply_common.requirementOfDate')
  const { isLengthLimited, limitMaximumDays: limit } = form.settings
  // A trip within one day is never too long.
  const isTooLong = isLengthLimited && limit > 0 && minutes > 0 && Math.trunc(minutes / DAY) >= limit
  return isTooLong
    ? format(getLan('travel_apply_change.canTakeApplyDayLimition'), [String(limit)])
    : undefined
}
