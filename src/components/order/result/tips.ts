import { getLan } from '@/locales'
import { resultKinds, type ShownOrder } from './kinds'
import type { Outcome } from './outcome'

/** What a person should know now; `opens` leads to the orders that it is about. */
export interface Tip {
  text: string
  opens?: keyof ShownOrder
}

/** `said`: the answer to the outcome's own question. `isFeeLeft`: the company can leave fees to the traveller. */
export function tipsOf(outcome: Outcome, said: string, isFeeLeft: boolean) {
  const { type, done, toPay = '', stillBooked = [], notes = [], isPrivate } = outcome
  const { feeTip } = resultKinds[type]
  const tips: Tip[] = [
    // Whoever has booked a room by mistake gives it back from here.
    { text: said, opens: type === 'hotel' && done === 'booked' ? type : undefined },
    { text: toPay },
    ...stillBooked.map((one) => ({ text: getLan(resultKinds[one].stillBooked), opens: one })),
    ...notes.map((text) => ({ text })),
    { text: isFeeLeft && !isPrivate ? getLan(feeTip) : '' },
  ]
  return tips.filter(({ text }) => text)
}
