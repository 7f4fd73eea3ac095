/*
 * Reads the ticket that a change or refund form is about, and throws `Refused` when the form may
 * not go on. The state is checked before the objections.
 */
import type { Id } from '@/api/records/common'
import type { TrainOrder } from '@/api/records/train-order'
import { Refused } from '@/api/refusal'
import { askForReasons } from '@/components/order/reason/reason'
import { initSensitiveWord } from '@/utils/sensitivewordfilter'
import type { TicketInHand, TicketWish } from '../ticket/kind'
import { objectionToRequest } from './change-and-refund'
import { findTrainOrder, isTicket } from './record'

const lists = { refund: 'TRAIN_REFUND_REASON', change: 'TRAIN_CHANGE_REASON' }

/** Somebody else, or this person a moment ago on another phone, may have asked for it already. */
export async function findTicket(id: Id): Promise<TrainOrder> {
  const order = await findTrainOrder(id)
  // Refund orders fail here too, whatever their state.
  if (!isTicket(order)) throw new Refused('该车票已退改或正在处理，请在订单中查看')
  return order
}

export async function readTicketInHand(wish: TicketWish, id: Id): Promise<TicketInHand<TrainOrder>> {
  // Asked for before the order is read, and handed on without being awaited here.
  const reasons = askForReasons(lists[wish])
  initSensitiveWord()
  const order = await findTicket(id)
  const objection = await objectionToRequest(order, wish)
  // Only the text survives; an objection's title and button are dropped.
  if (objection) throw new Refused(objection.text)
  return { order, reasons }
}
