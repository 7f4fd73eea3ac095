import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'
import { format, textsOf } from '@/locales'
import type { Objection } from '@/utils/gates/gate'
import type { TicketWish } from './kind'

const text = textsOf('flight_order_list')
const [confirmed, disputed] = [1, 2]

/** Whose traveller has said what was consumed, or objected to it, is neither changed nor given back. */
export function objectionOfTraveller(
  { comfirmStatus }: { comfirmStatus?: Id },
  wish: TicketWish,
): Objection | undefined {
  if (!codeIs(comfirmStatus, confirmed, disputed)) return undefined
  const state = text(codeIs(comfirmStatus, disputed) ? 'errorTip' : 'confirmTip')
  return { text: format(text('orderConfirmTip'), [state, text(`${wish}Tip`)]) }
}
