import type { ReimbursementBill } from '@/api/records/reimbursement-bill'
import { textsOf } from '@/locales'
import { dayOrMoment, dayText, periodText } from '@/utils/day-text'

const text = textsOf('travel_reimburse')

interface State {
  text: string
  badge: string
}
const orange = 'badge-c2'
const states: Record<string, State> = {
  0: { text: text('notCreate'), badge: orange },
  1: { text: text('notSubmit'), badge: orange },
  2: { text: text('rejected'), badge: 'badge-c3' },
  3: { text: text('onMove'), badge: orange },
  4: { text: text('completed'), badge: 'badge-c5' },
}
export const stateInList = ({ type }: ReimbursementBill): State | undefined => states[String(type)]

/** The page of a bill counts its states otherwise than the list: both are the reimbursement system's. */
const pageStates: Record<string, State> = {
  1: states[0]!,
  2: states[1]!,
  3: states[3]!,
  4: states[4]!,
}
export const stateOnPage = ({ type }: ReimbursementBill): State | undefined => pageStates[String(type)]

/** That system words its days itself: what isn't written as the platform's dates are shows as it came. */
export function periodOf(from = '', to = ''): string {
  const days = [from, to || from] as const
  return days.every((day) => dayText(day))
    ? periodText(...days)
    : [...new Set(days)].filter(Boolean).join(' - ')
}
export const momentOf = (moment = ''): string => (dayText(moment) ? dayOrMoment(moment) : moment)
