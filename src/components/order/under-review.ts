import httpService from '@/api'
import { read } from '@/api/read'
import type { TravelApply } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import { existing, isSet } from '@/api/refusal'
import { codeIs, type Code } from '@/api/result'
import { getLan } from '@/locales'
import { goBack } from '@/mixins/travelMixin'
import { ask, type Asked } from '@/utils/asked'
import { isNullOrUndefined, isOn } from '@/utils/commonUtil'
import { tellBillIsDone, type Outcome } from '@/utils/flow/flow-bill'
import type { ApprovalLink } from '@/utils/flow/records'
import { modal } from '@/utils/ModalsManager'

/** An order as its approvers need it. Until its application is there, and without it, the order's own words count. */
export type UnderReview<Order> = Order & { application?: Asked<TravelApply> }

/** Neither its closure nor its application holds the order up for long. */
export async function readUnderReview<Order extends { applyId?: Id }>(
  reading: Promise<Order>,
  { id, aprv }: ApprovalLink,
): Promise<UnderReview<Order>> {
  const [order] = await Promise.all([reading, isOn(aprv) && leaveIfClosed(id!)])
  return withApplication(order)
}

/** The same of what the platform never closes. */
export async function withApplication<Order extends { applyId?: Id }>(
  order: Order,
): Promise<UnderReview<Order>> {
  const { applyId } = order
  if (isNullOrUndefined(applyId)) return order
  const application = ask(async () => existing(await read.getTravelApply({ id: applyId! })))
  await application.soon()
  return { ...order, application }
}

/** A late answer would close whatever lies on top by then; it is asked for again before a decision. */
async function leaveIfClosed(id: Id): Promise<void> {
  const closure = await ask(() => askClosure(id)).inTime()
  if (closure) void leave(closure)
}

/** The platform closes what nobody can use any more; whoever wanted to decide about it is told, and sent back. */
export async function findClosure({ id }: { id?: Id }): Promise<Outcome | undefined> {
  const closure = await askClosure(id!)
  if (!closure) return undefined
  void leave(closure)
  return 'given-up'
}

/** Without an answer the order can be read all the same; a decision that comes too late is refused. */
async function askClosure(billId: Id): Promise<string> {
  const answer = await httpService.closeNoTicketOrExpireBill({ billId }).catch(() => undefined)
  const closure = answer?.data as { code?: Code; message?: string } | null | undefined
  // A platform that is busy has words, too.
  const hasClosed = codeIs(answer, 0) && (!isSet(closure?.code) || codeIs(closure, 0, 200))
  return (hasClosed && closure?.message) || ''
}

async function leave(closure: string): Promise<void> {
  await modal.showAlert(getLan('tips'), closure)
  await goBack()
  tellBillIsDone()
}
