import { lazyTextsOf } from '@/locales'
import { dayAndWeekday } from '@/utils/day-text'
import { wayText } from '@/utils/way-text'
import { requestTexts, type TicketKind } from '../ticket/kind'
import { cabinOf } from './journey'
import { readTicketInHand, type FlightTicket } from './ticket-in-hand'
import TicketRules from './ticket-rules.vue'

const change = lazyTextsOf('flight_apply_change')
const refund = lazyTextsOf('flight_apply_refund')

/** Airlines ask whether the traveller wishes it: a flight that they have moved costs nothing. */
export const flightTicket: TicketKind<FlightTicket> = {
  texts: {
    change: {
      ...requestTexts('change', change),
      type: {
        label: change('changeTypeLabel'),
        title: change('changeTypeTitle'),
        missing: change('tipsMessage.changeTypeTips'),
        voluntary: { name: change('voluntaryChange'), hint: change('voluntaryTypeDesc') },
        involuntary: { name: change('notVoluntaryChange'), hint: change('notVoluntaryTypeDesc') },
      },
    },
    refund: {
      ...requestTexts('refund', refund),
      type: {
        label: refund('refundTypeLabel'),
        title: refund('refundTypeTitle'),
        missing: refund('tipsMessage.refundTypeTips'),
        voluntary: { name: refund('voluntaryRefund'), hint: refund('voluntaryTypeDesc') },
        involuntary: { name: refund('notVoluntaryRefund'), hint: refund('notVoluntaryTypeDesc') },
      },
    },
  },
  read: (wish, id) => readTicketInHand(wish, id, false),
  describe: ({ order }) => ({
    title: wayText(order.dCityName, order.aCityName),
    time: `${dayAndWeekday(order.startDate)} ${order.takeoffTime}`,
    seat: `${order.flightNum} · ${cabinOf(order)}`,
  }),
  rules: TicketRules,
}

const { change: askedOfChange, refund: askedOfRefund } = flightTicket.texts

/** Who has paid a ticket himself owes nobody a reason. */
export const privateTicket: TicketKind<FlightTicket> = {
  ...flightTicket,
  read: (wish, id) => readTicketInHand(wish, id, true),
  texts: {
    change: { ...askedOfChange, reason: undefined, remark: undefined },
    refund: { ...askedOfRefund, reason: undefined, remark: undefined },
  },
}
