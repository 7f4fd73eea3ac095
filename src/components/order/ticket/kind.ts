import type { Component } from 'vue'
import type { Id } from '@/api/records/common'
import type { Leg } from '@/components/booking/leg-view/legs'
import type { ReasonsOffered, ReasonTexts } from '../reason/reason'

/** What somebody may want of a ticket. */
export type TicketWish = 'change' | 'refund'

/** What a person has to know who asks something for a ticket. */
export interface TicketInHand<Order = { passengerName?: string; corpPayType?: Id }> {
  order: Order
  reasons: ReasonsOffered
}

type Text = () => string

export interface RequestTexts extends ReasonTexts {
  title: Text
  submit: Text
  /** Where fees can be paid that the company doesn't bear. */
  privateFees: Text
}

/** A kind of ticket, as the form knows it that asks for its change or refund. */
export interface TicketKind<Ticket> {
  texts: Record<TicketWish, RequestTexts>
  /** Refuses a ticket that can't be changed or given back any more. */
  read(wish: TicketWish, id: Id): Promise<Ticket>
  describe(ticket: Ticket): { title: string; time: string; leg?: Leg; seat: string }
  /** What it costs, and what has to be done before: gets `ticket`, `wish`, and what is `given` as its reason so far. */
  rules: Component
}

type TextName<Wish extends TicketWish> =
  | 'navBarTitle'
  | 'otherReason'
  | 'pubilcToPrivateTip'
  | `${Wish}${'BtnText' | 'ReasonLabel' | 'ReasonTitle' | 'RemarkLabel' | 'RemarkPlaceholder'}`
  | `tipsMessage.${Wish}${'ReasonTips' | 'RemarkTips'}`

/** All kinds name their texts alike. */
export const requestTexts = <Wish extends TicketWish>(
  wish: Wish,
  text: (name: TextName<Wish>) => Text,
): RequestTexts => ({
  title: text('navBarTitle'),
  submit: text(`${wish}BtnText`),
  privateFees: text('pubilcToPrivateTip'),
  reason: {
    label: text(`${wish}ReasonLabel`),
    title: text(`${wish}ReasonTitle`),
    missing: text(`tipsMessage.${wish}ReasonTips`),
  },
  remark: {
    label: text(`${wish}RemarkLabel`),
    placeholder: text(`${wish}RemarkPlaceholder`),
    missing: text(`tipsMessage.${wish}RemarkTips`),
  },
  other: text('otherReason'),
})
