import { codeIs } from '@/api/result'
import { format, getLan, type KeyIn } from '@/locales'
import { modal } from '@/utils/ModalsManager'
import { formatDate, newDate } from '@/utils/common'
import { refuse } from './gate'

/** What is booked against an application lies within its dates, widened by some days before and after. */

export interface DateVerdict {
  /** Empty when the dates pass. */
  msg: string
  /** The organisation forbids other dates. */
  isAlert: boolean
}

type Days = number | string | null | undefined

type Tip = KeyIn<'apply_strong_relate'>
/** By how strictly dates are bound to the application: 2 strongly, 1 weakly, anything else not at all. */
const tips: Record<'order' | 'subsidy' | 'search', { strong: Tip; weak?: Tip }> = {
  order: { strong: 'orderSubmitApplyStrongRelateStrongTip', weak: 'orderSubmitApplyStrongRelateWeakTip' },
  subsidy: { strong: 'subsidyApplyStrongRelateStrongTip', weak: 'subsidyApplyStrongRelateWeakTip' },
  search: { strong: 'orderQueryApplyStrongRelateStrongTip' },
}

export function applyStronlyRelateJudge(
  relation: Days,
  isOrderSubmit: boolean,
  daysBefore: Days,
  daysAfter: Days,
  applicationStart: string,
  applicationEnd: string,
  dates: string[],
  isSubsidy = false,
): DateVerdict {
  const first = shiftedDay(applicationStart, -whole(daysBefore))
  const last = shiftedDay(applicationEnd, whole(daysAfter))
  const isOutside = dates.map(newDate).some((date) => date && (date < first || date > last))

  const { strong, weak } = tips[isOrderSubmit ? 'order' : isSubsidy ? 'subsidy' : 'search']
  const isStrong = codeIs(relation, 2)
  const tip = isStrong ? strong : codeIs(relation, 1) && weak
  if (!isOutside || !tip) return { msg: '', isAlert: false }

  const pattern = getLan('apply_strong_relate.monthFormat')
  const range = `${formatDate(first, pattern)}-${formatDate(last, pattern)}`
  return { msg: format(getLan(`apply_strong_relate.${tip}`), [range]), isAlert: isStrong }
}

/**
 * Tells a person what is wrong with the dates. Where they bind (an order or a subsidy is being sent), forbidden dates
 * end it; otherwise the person decides.
 */
export async function admitDates({ msg, isAlert }: DateVerdict, isBinding: boolean): Promise<boolean> {
  if (isAlert && isBinding) return refuse({ text: msg })
  return !msg || (await modal.showConfirm(getLan('tips'), msg)).confirm
}

const whole = (days: Days): number => parseInt(String(days)) || 0

function shiftedDay(text: string, days: number): Date {
  const date = newDate(text)!
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + days)
}

/** Where car bookings ask about the time of use. No time is closed to an application. */
export const useCarCheckTime = async (_application: unknown): Promise<boolean> => true
