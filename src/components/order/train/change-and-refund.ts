import httpService from '@/api'
import type { Id } from '@/api/records/common'
import type { TrainOrder } from '@/api/records/train-order'
import { refusal } from '@/api/refusal'
import { getLan, textsOf } from '@/locales'
import { now } from '@/platform/clock'
import { pageNav } from '@/platform/navigation'
import { orderTypeId } from '@/utils/common'
import { readMoment } from '@/utils/date-format'
import { gate, type Objection } from '@/utils/gates/gate'
import { withLoading } from '@/utils/ModalsManager'
import { isTripClosed } from '../closed-trip'
import { objectionOfTraveller } from '../ticket/confirmed'
import type { TicketWish } from '../ticket/kind'
import { findTrainOrder } from './record'

/**
 * The ways into a change and a refund. What keeps a person from them is told before their form opens, from the order as it
 * is by now: it may have been changed on another phone.
 */

const text = textsOf('train_order_detail')

/** `handleType` is the platform's word for what is wanted. */
const kinds = {
  refund: {
    handleType: 0,
    form: '/src/pages/package-train/train-apply-refund/train-apply-refund',
  },
  change: {
    handleType: 1,
    form: '/src/pages/package-train/train-apply-change/train-apply-change',
  },
} as const

/** What the order itself says: a ticket is given back before its train leaves, and changed until the end of that day. */
export function objectionOf(order: TrainOrder, wish: TicketWish): Objection | undefined {
  const { startDate = '', takeoffTime = '', comfirmStatus } = order
  const day = startDate.slice(0, 10)
  if (wish === 'refund' && now() > readMoment(`${day} ${takeoffTime}`))
    return { text: text('notAllowRefund'), isToast: true }
  const objection = objectionOfTraveller({ comfirmStatus }, wish)
  if (objection) return objection
  if (wish === 'change' && now() > readMoment(`${day} 23:59:59`))
    return { title: text('changeFail'), text: text('orderOverTimeTip'), button: text('iKnow') }
  return undefined
}

/** The same for the form, which may have been opened by its address, or stood open since. */
export const objectionToRequest = async (
  order: TrainOrder,
  wish: TicketWish,
): Promise<Objection | undefined> =>
  objectionOf(order, wish) ??
  ((await isTripClosed(order)) ? { text: text('applyOverDueTip'), isToast: true } : undefined)

async function objectionOfPlatform(order: TrainOrder, wish: TicketWish): Promise<Objection | undefined> {
  const { orderNum, orignalNum, orderType, source } = order
  const { handleType } = kinds[wish]
  const question = { typeId: orderTypeId.train, orderNum, orignalNum, orderType, source, handleType }
  const answer = await httpService.checkIsAllowChangeOrRefund(question)
  const reason = refusal('checkIsAllowChangeOrRefund', answer)
  if (reason === undefined) return undefined
  return { text: reason || getLan('services.servicesError'), button: text('iKnow') }
}

const isAllowed = gate(async (id: Id, wish: TicketWish) => {
  const order = await findTrainOrder(id)
  return (await objectionToRequest(order, wish)) ?? (await objectionOfPlatform(order, wish)) ?? true
})

/** `remind` tells what must be known first; false ends it. */
export async function openTicketForm(
  wish: TicketWish,
  id: Id,
  remind: () => Promise<boolean>,
): Promise<void> {
  if (!(await withLoading(isAllowed(id, wish), text('submiting'))) || !(await remind())) return
  await pageNav.navigateTo({ url: `${kinds[wish].form}?id=${id}` })
}
