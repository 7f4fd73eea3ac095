import type { ReimbursementBill } from '@/api/records/reimbursement-bill'
import { textsOf } from '@/locales'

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
