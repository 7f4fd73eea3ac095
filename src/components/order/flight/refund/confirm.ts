import { agreementTo } from '@/components/form/agreement'
import { isPrivate } from '@/components/order/paid-by'
import type { ReasonGiven } from '@/components/order/reason/reason'
import { refundRulesOf, ruleAt } from '@/components/booking/fare-rules/fare-rules'
import type { FlightTicket } from '@/components/order/flight/ticket-in-hand'
import { format, getLan, textsOf } from '@/locales'
import { formatNumber } from '@/utils/money'
import { modal, withLoading } from '@/utils/ModalsManager'

/**
 * What giving the ticket back costs now. The airline's own answer counts while the period lasts in which it was given;
 * whoever has left the page open over its end reads the next period's fee. An answer of 0 is no answer: nobody is promised
 * a free refund that then costs something.
 */
export function refundFeeNow({ order, time, openedAt }: FlightTicket, estimated: string): number {
  const rules = refundRulesOf(order)
  const rule = ruleAt(rules, time())
  const isStillTrue = rule === ruleAt(rules, openedAt())
  return (isStillTrue && formatNumber(estimated)) || formatNumber(rule?.fee)
}

/** A last question, with the price. Whoever's flight was moved by the airline pays nothing. */
export function confirmingRefund(
  { isVoluntary }: ReasonGiven,
  ticket: FlightTicket,
  estimated: string,
): () => Promise<boolean> {
  const text = textsOf(isPrivate(ticket.order) ? 'personal_flight' : 'flight_apply_refund')
  const priced = (fee: number) =>
    fee ? format(text('flightRefundSureTips'), [fee]) : text('flightRefundSureTips2')
  // Once for each sending: a clock that never answers would hold it up again after the person has agreed.
  let onTime: Promise<unknown> | undefined
  return agreementTo(
    async () => {
      if (!isVoluntary) return 0
      await withLoading((onTime ??= ticket.whenOnTime()))
      return refundFeeNow(ticket, estimated)
    },
    async (fee, isChanged) => {
      const question = isVoluntary ? priced(fee) : text('flightRefundSureTips3')
      const words = { confirmText: getLan('common.confirm') }
      return (await modal.showConfirm(isChanged ? '退票费已变化' : getLan('tips'), question, words)).confirm
    },
  )
}
