import { read } from '@/api/read'
import type { TravelApply } from '@/api/records/application'
import type { CarApply } from '@/api/records/car'
import { existing } from '@/api/refusal'
import { codeIs } from '@/api/result'
import { format, getLan, type KeyIn } from '@/locales'
import { now } from '@/platform/clock'
import { applyType, newDate } from '@/utils/common'
import { formatDate, momentText, readDay } from '@/utils/date-format'
import { addDay, getNowFormatDate } from '@/utils/DateUtil'
import { modal, withLoading } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
import { dateRules } from '@/utils/company-settings/dates'
import { readSettings, type Settings } from '@/utils/settings'
import { refuse } from './gate'
import type { BookingKind } from './travel-tools'

/** What is booked against an application lies within its dates, widened by some days before and after. */

export type DatedKind = Exclude<BookingKind, 'useCar'>

export type DateRule = Settings<(typeof dateRules)[keyof typeof dateRules]>

/** Who only looks may go on in any case; an order or a subsidy on forbidden days isn't taken. */
type Purpose = 'search' | 'order' | 'subsidy'

interface Question {
  application: Pick<TravelApply, 'startDate' | 'endDate'> | undefined
  /** Of a hotel, the first and the last. */
  dates: string[]
  purpose: Purpose
}

/**
 * May these days be booked for this application? The person has been told why not, or was asked. Who has read the company's
 * rule already hands it over in place of the kind.
 */
export async function admitsDates(rule: DateRule | DatedKind, question: Question): Promise<boolean> {
  if (!question.application?.startDate || !question.application.endDate) return true
  const known = typeof rule === 'string' ? await readRule(rule) : rule
  const { text, isForbidden } = objectionToDates(known, question)
  if (isForbidden && question.purpose !== 'search') return refuse({ text })
  return !text || (await modal.showConfirm(getLan('tips'), text)).confirm
}

const readRule = (kind: DatedKind): Promise<DateRule> =>
  withLoading(
    retryOnce(() => readSettings(dateRules[kind])),
    getLan('loading'),
  )

type Tip = KeyIn<'apply_strong_relate'>
const tips: Record<Purpose, { strong: Tip; weak?: Tip }> = {
  order: { strong: 'orderSubmitApplyStrongRelateStrongTip', weak: 'orderSubmitApplyStrongRelateWeakTip' },
  subsidy: { strong: 'subsidyApplyStrongRelateStrongTip', weak: 'subsidyApplyStrongRelateWeakTip' },
  search: { strong: 'orderQueryApplyStrongRelateStrongTip' },
}

/** The text is empty when the dates pass. */
export function objectionToDates(
  { isBound, control, daysBefore = 0, daysAfter = 0 }: DateRule,
  { application, dates, purpose }: Question,
): { text: string; isForbidden: boolean } {
  const { startDate, endDate } = application ?? {}
  const isForbidden = codeIs(control, 2)
  const { strong, weak } = tips[purpose]
  const tip = isForbidden ? strong : codeIs(control, 1) && weak
  const first = shiftedDay(startDate, -daysBefore)
  const last = shiftedDay(endDate, daysAfter)
  const isOutside = dates.map(newDate).some((date) => date && first && last && (date < first || date > last))
  if (!isBound || !tip || !isOutside) return { text: '', isForbidden: false }

  const pattern = getLan('apply_strong_relate.monthFormat')
  const range = `${formatDate(first!, pattern)}-${formatDate(last!, pattern)}`
  return { text: format(getLan(`apply_strong_relate.${tip}`), [range]), isForbidden }
}

/** The last chance to book for a trip comes some days after it. */
export const isTooLateFor = ({ endDate }: Pick<TravelApply, 'endDate'>, daysAfter = 0): boolean =>
  !!endDate && getNowFormatDate() > addDay(endDate.slice(0, 10), daysAfter)

/** The same for whatever is booked. A car that is granted until 次日02:00 drives on the day after the last, too, until then. */
export const isTooLateToBook = async (
  kind: BookingKind,
  application: TravelApply,
  daysAfter?: number,
): Promise<boolean> =>
  isTooLateFor(application, daysAfter) && !(kind === 'useCar' && (await drivesOn(application)))

async function drivesOn({ id, applyType: type, endDate = '' }: TravelApply): Promise<boolean> {
  if (!codeIs(type, applyType.car) || addDay(endDate.slice(0, 10)) !== getNowFormatDate()) return false
  // Rows don't tell the hours.
  const application: CarApply = existing(await retryOnce(() => read.getTravelApply({ id: id! })))
  return nightGoesOn(application)
}

/** Whether the hours of yesterday, "HH:mm", run past midnight, and aren't over yet. */
export const nightGoesOn = ({
  startTime = '',
  endTime = '',
}: Pick<CarApply, 'startTime' | 'endTime'>): boolean =>
  endTime <= startTime && momentText(now()).slice(11, 16) < endTime

function shiftedDay(text: string | undefined, days: number): Date | undefined {
  if (!text) return undefined
  const date = readDay(text)
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + days)
}

/** Where car bookings ask about the time of use. No time is closed to an application. */
export const useCarCheckTime = async (_application: unknown): Promise<boolean> => true
