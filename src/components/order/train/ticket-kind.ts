/*
 * Fits train tickets into the general change and refund forms: `read` delivers the checked order,
 * and `describe` turns it into title, day, leg and seat without asking the platform again.
 */
import type { TrainOrder } from '@/api/records/train-order'
import { lazyTextsOf } from '@/locales'
import { dayAndWeekday } from '@/utils/day-text'
import { requestTexts, type TicketInHand, type TicketKind } from '../ticket/kind'
import { numberOf } from './record'
import { legOf, seatOf } from './ride'
import { readTicketInHand } from './ticket-in-hand'
import TicketRules from './ticket-rules.vue'

export const trainTicket: TicketKind<TicketInHand<TrainOrder>> = {
  texts: {
    change: requestTexts('change', lazyTextsOf('train_apply_change')),
    refund: requestTexts('refund', lazyTextsOf('train_apply_refund')),
  },
  read: readTicketInHand,
  // A missing date leaves the time empty rather than reaching `dayAndWeekday`.
  describe: ({ order }) => ({
    title: numberOf(order),
    time: order.startDate ? dayAndWeekday(order.startDate) : '',
    leg: legOf(order),
    seat: seatOf(order),
  }),
  rules: TicketRules,
}
