/*
 * Decides on which days a cost may lie and lets the person choose them. `chooseDates` offers a
 * calendar within `boundsOf`, has the choice admitted by `admitsDays`, and only then writes it to
 * the form and counts the amount again. `objectionToDays` tests the days once more before sending,
 * without asking anybody.
 */
import { format, getLan } from '@/locales'
import { chooseDay, chooseDays, type DayBounds } from '@/components/date/choose-days'
import { formatDate, readDay } from '@/utils/date-format'
import { addDay } from '@/utils/DateUtil'
import { admitsDates, objectionToDates } from '@/utils/gates/booking-dates'
import { periodText } from '@/utils/day-text'
import { countAnew } from './amounts'
import { isOf, type CostForm } from './cost-form'
import { kindOf } from './cost-kinds'

type Days = Pick<CostForm, 'startDate' | 'endDate'>

/** Costs lie some months around the trip; a test is taken the day before it at the earliest. */
export function boundsOf(form: CostForm): Pick<DayBounds, 'first' | 'last'> {
  const start = form.trip.startDate || form.startDate
  const end = form.trip.endDate || start
  if (isOf(form, 'natFee')) return { first: addDay(start, -1), last: addDay(end, 1) }
  // Day 0 of a month is the last day of the one before, so adding 5 months ends the range four
  // months on, whatever the length of that month.
  const [from, to] = [readDay(start), readDay(end)]
  return {
    first: formatDate(new Date(from.getFullYear(), from.getMonth() - 4, 1)),
    last: formatDate(new Date(to.getFullYear(), to.getMonth() + 5, 0)),
  }
}

/** A test may lie outside the trip by its nature. */
const isBound = (form: CostForm): boolean => !isOf(form, 'natFee')

/**
 * A cost of one day has an empty end, which must not be tested as a date.
 */
const question = (application: CostForm['trip'], { startDate, endDate }: Days) =>
  ({ application, dates: [startDate, endDate].filter(Boolean), purpose: 'subsidy' }) as const

/** The trip may have other days by now than when these were chosen. */
export function objectionToDays(form: CostForm): string | undefined {
  const { first, last } = boundsOf(form)
  const asked = question(form.trip, form)
  // Days written as 2026-02-01 sort as texts just as they do in time.
  if (asked.dates.some((day) => day < first! || day > last!))
    return format(getLan('apply_strong_relate.subsidyApplyStrongRelateStrongTip'), [periodText(first, last)])
  const { text, isForbidden } = objectionToDates(form.settings, asked)
  return isBound(form) && isForbidden ? text : undefined
}

/** Some companies leave days outside the trip to the person, who is asked about them once. */
export async function admitsDays(form: CostForm, days: Days = form): Promise<boolean> {
  const asked = question(form.trip, days)
  // Kept only after a yes, so a refused choice is asked about again, and so are other days than
  // the admitted ones.
  const key = asked.dates.join()
  if (!isBound(form) || key === form.admittedDays) return true
  if (!(await admitsDates(form.settings, asked))) return false
  form.admittedDays = key
  return true
}

function tipOf(form: CostForm): string {
  const name = form.costTypeName
  if (name.includes(getLan('subsidy.plane'))) return getLan('subsidy.takePlane')
  const isNoRide =
    name.includes(getLan('subsidy.ship')) ||
    name === getLan('subsidy.personalCar') ||
    isOf(form, 'taxi', 'otherFee', 'natFee')
  return getLan(isNoRide ? 'subsidy.begin' : 'subsidy.takeTrain')
}

export async function chooseDates(form: CostForm): Promise<void> {
  const bounds = { ...boundsOf(form), tip: tipOf(form) }
  const isRange = !!kindOf(form.costTypeId).isRange
  const days = isRange
    ? await chooseDays({ start: form.startDate, end: form.endDate }, bounds)
    : await chooseDay(form.startDate, bounds).then((day) => (day ? { start: day, end: '' } : undefined))
  if (!days) return
  const chosen = { startDate: days.start, endDate: days.end }
  if (!(await admitsDays(form, chosen))) return
  // Car days belonged to the former dates. They must be reset before the count, since `countAnew`
  // keeps them and would take them off the new days.
  Object.assign(form, chosen, { carDays: 0 })
  countAnew(form)
}
