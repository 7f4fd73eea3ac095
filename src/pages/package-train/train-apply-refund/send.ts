/*
 * Takes a refund from the fees the railway names, through the request itself, to what is still
 * booked for the same trip. The sender made here gets an order and a reason, waits for the
 * person's yes and then offers the request as work. Its arrival is looked for through the ticket's
 * refundOrderId and status. Reading the fees and reading the other bookings stand apart from
 * sending.
 */
import { read, write } from '@/api/read'
import type { TrainOrder, TrainRefundCheck } from '@/api/records/train-order'
import type { ShownOrder } from '@/components/order/result/kinds'
import type { ReasonGiven } from '@/components/order/reason/reason'
import { successorOf } from '@/components/order/ticket/another-ticket'
import { findTrainOrder, isIn } from '@/components/order/train/record'
import { getLan } from '@/locales'
import { loginContext } from '@/session'
import { isNullOrUndefined, isOn } from '@/utils/commonUtil'
import { withLoading } from '@/utils/ModalsManager'
import { added, formSender } from '@/utils/sending-once'
import { trainStatus } from '@/utils/train/order'

const busy = () => getLan('train_apply_refund.submitLoadingTips')

/** What the railway keeps by now; undefined where it doesn't say. */
export async function feesOf({ id, orderNum }: TrainOrder): Promise<TrainRefundCheck | undefined> {
  const fees = await withLoading(read.checkTicketRefund({ id, orderNum }), busy())
  const { returnRate, returnCost, returnPrice } = fees ?? {}
  // The price decides whether there is an answer: without it the rate and cost are dropped too,
  // while a price of 0 still counts.
  return isNullOrUndefined(returnPrice) ? undefined : { returnRate, returnCost, returnPrice }
}

const { refunding, refunded, repaid } = trainStatus
const givenBack = (ticket: TrainOrder): TrainOrder[] =>
  isIn(ticket, refunding, refunded, repaid) ? [ticket] : []

/** A ticket is given back once, whatever the line loses. */
export function sendingRefund() {
  const send = formSender<ReasonGiven, unknown>({ name: '退票', busy: busy() })

  return async (order: TrainOrder, given: ReasonGiven, isSure: () => Promise<boolean>): Promise<boolean> => {
    const { id, orderNum } = order
    const said = { refundReason: given.reason?.name ?? '', refundRcExplain: given.remark }
    // Without the person's yes the callback hands over no work, so refundOrder isn't called.
    const sent = await send({ ...given }, async () =>
      (await isSure())
        ? {
            work: () => write.refundOrder({ id, orderNum, ...said }),
            arrival: added({
              ...successorOf(order, 'refundOrderId', findTrainOrder, givenBack),
              facts: { refundReason: said.refundReason },
              details: { facts: said },
              result: () => true,
            }),
          }
        : undefined,
    )
    return !!sent
  }
}

/** What others on the trip still have. The refund has arrived, whether this is known or not. */
export async function stillBookedWith({ id }: TrainOrder): Promise<(keyof ShownOrder)[]> {
  // A failed question becomes null here, so it can't reject and spoil the page of a refund that
  // has arrived.
  const found = (await read
    .countOtherSimilarOrder({ id, userId: loginContext().userId })
    .catch(() => null)) as Record<'train' | 'hotel', unknown> | null
  return (['train', 'hotel'] as const).filter((kind) => isOn(found?.[kind]))
}
