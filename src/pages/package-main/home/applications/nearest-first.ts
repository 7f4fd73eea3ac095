import type { TravelApply } from '@/api/records/application'
import { getNowFormatDate } from '@/utils/DateUtil'

/** The trip under way, those ahead, and then those that are over, the last one first. */
export function nearestFirst(applications: readonly TravelApply[]): TravelApply[] {
  const today = getNowFormatDate()
  const isPast = ({ endDate }: TravelApply) => !!endDate && endDate.slice(0, 10) < today
  return applications.toSorted((a, b) => {
    const order = (a.startDate ?? '').localeCompare(b.startDate ?? '')
    return Number(isPast(a)) - Number(isPast(b)) || (isPast(a) ? -order : order)
  })
}
