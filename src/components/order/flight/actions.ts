/*
 * Decides which buttons a viewer gets for a flight order, and carries out what they do. Each rule
 * pairs a test on the order and its viewer with the step to run, and orderActions hands the rules
 * to actionsOf. The tests use only the record in hand and fetch nothing. Cancelling and confirming
 * change the order on the server, so they judge their success by a freshly read record and then
 * tell the lists and cards to reload.
 */
import { sysConfigTravel } from '@env/index'
import httpService from '@/api'
import { read, write } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { SupplierVerdict } from '@/api/records/flight-checks'
import type { FlightOrder } from '@/api/records/flight-order'
import { Refused } from '@/api/refusal'
import type { Action } from '@/components/form/action'
import { getLan } from '@/locales'
import { openPayment } from '@/components/payment/open'
import { emit } from '@/platform/events'
import { pageNav } from '@/platform/navigation'
import { valueOf } from '@/request/texts'
import { loginContext } from '@/session'
import { applyType, isMobileIM, openThreeApply, orderType, orderTypeId } from '@/utils/common'
import { goBookReturnTrip } from '@/utils/common-buession'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import {
  flightStatus,
  isIn,
  isInternational,
  isPaid,
  isTicketUsable,
  flightDataOf,
} from '@/utils/flight/order'
import { refuse } from '@/utils/gates/gate'
import { modal, withLoading } from '@/utils/ModalsManager'
import { reached, sendOnce } from '@/utils/sending-once'
import { cancelOrder, confirmCancel } from '../cancel'
import { openListedOrder } from '../open-order'
import { actionsOf, hasRidden, openRelatedBy, type OrderRule } from '../order-actions'
import { isPrivate } from '../paid-by'
import type { OrderViewer } from '../viewer'
import { openChange, openRefund } from './change-and-refund'
import { findFlightOrder } from './record'

/** What can be done with a flight order: the same on its card, on its page and on the card of the trip. */

/** A kind of order that the airline handles by itself. */
const FIXED = 5
/**
 * Refund and change share this condition. The loose comparison matters because the type id may be
 * 5 or '5'.
 */
const isOpen = (order: FlightOrder): boolean =>
  isIn(order, flightStatus.issued) && !looseEqual(order.typeId, FIXED) && isTicketUsable(order)

/** It still has to be paid, by whoever has booked it. */
const isDue = (order: FlightOrder, { userId }: OrderViewer): boolean =>
  isPrivate(order) &&
  looseEqual(order.userId, userId) &&
  isIn(order, flightStatus.booked, flightStatus.unpaid)

/**
 * The arrow function puts off the access to openFlightOrder, a constant that is declared further
 * down. Passing it directly would throw while the module loads.
 */
const openRelated = openRelatedBy((related, archiveYear) => openFlightOrder(related, archiveYear))

const rules: OrderRule<FlightOrder>[] = [
  {
    text: 'flight_button.refundOrderBtn',
    isReading: true,
    // The refund's own record carries these statuses too, and is left out so that it doesn't link
    // to itself. At status 50201 the link appears only for viewers with areRefundsApproved; once
    // refunded, it needs no such flag.
    isOffered: (order, { areRefundsApproved }) =>
      order.orderType !== orderType.T &&
      (isIn(order, flightStatus.refunded) || (!!areRefundsApproved && isIn(order, flightStatus.refunding))),
    run: (order, viewer) => openRelated('T', order.refundOrderId, order, viewer),
  },
  {
    text: 'flight_button.changeOrderBtn',
    isReading: true,
    isOffered: (order) => isIn(order, flightStatus.changed) && !isNullOrUndefined(order.changeOrderId),
    run: (order, viewer) => openRelated('G', order.changeOrderId, order, viewer),
  },
  {
    text: 'flight_button.originalOrderBtn',
    isReading: true,
    isOffered: (order) =>
      isIn(order, flightStatus.issued) && order.orderType === orderType.G && !!order.originalOrderCreate,
    run: (order, viewer) => openRelated('O', order.originalOrderCreate?.id, order, viewer),
  },
  {
    text: 'flight_button.cancelBtn',
    // Only the booker may cancel. A company booking can be cancelled while it is booked, a private
    // one also while unpaid: at 70000 with corpPayType 1 its booker gets both this button and the
    // one for paying.
    isOffered: (order, { userId }) =>
      looseEqual(order.userId, userId) &&
      !looseEqual(order.corpPersonType, 1) &&
      (isIn(order, flightStatus.booked) || (isPrivate(order) && isIn(order, flightStatus.unpaid))),
    run: cancel,
  },
  {
    text: 'trips.btnContent.bookReturnTrip',
    // Unlike isOpen, this doesn't ask whether the ticket is still usable, so the rule also admits
    // one that was flown.
    isOffered: (order, { canReturn }) =>
      !!canReturn &&
      isIn(order, flightStatus.issued) &&
      !looseEqual(order.typeId, FIXED) &&
      !isPrivate(order),
    run: bookReturn,
  },
  {
    text: 'trips.btnContent.airportTransfer',
    // Who goes away for recuperation is fetched, and the company's cars are for its own trips.
    isOffered: (order, { callCar }) =>
      !!callCar &&
      !isPrivate(order) &&
      !isInternational(order) &&
      !looseEqual(order.exDataMap?.isRecuperation, applyType.recuperation),
    run: async (order, { callCar }) => callCar?.(order),
  },
  {
    text: 'trips.btnContent.checkinFlight',
    isOffered: (_, { from }) => sysConfigTravel.offersCheckInFromTrips && from === 'schedule',
    run: checkIn,
  },
  {
    text: 'flight_button.refundBtn',
    tripText: 'trips.btnContent.refund',
    // While a cancellation is under way (31000) the refund stays on offer, but the change, which
    // needs isOpen, does not.
    isOffered: (order) => isOpen(order) || isIn(order, flightStatus.cancelling),
    run: (order, { from }) => openRefund(order, from),
  },
  {
    text: 'flight_button.changeBtn',
    // A ticket that came out of a change can't be changed again, only given back.
    isOffered: (order) => isOpen(order) && order.orderType !== orderType.G,
    run: openChange,
  },
  {
    text: 'hotel_order_button.selfPayBtn',
    isStrong: true,
    isOffered: isDue,
    run: pay,
  },
]

export const orderActions = (order: FlightOrder, viewer: OrderViewer): Action[] =>
  actionsOf(order, viewer, { rules, isToConfirm, find: findFlightOrder })

export const isToConfirm = (order: FlightOrder, viewer: Pick<OrderViewer, 'userId'>): boolean =>
  isIn(order, flightStatus.issued) && hasRidden(order, viewer, isInternational(order))

/**
 * The lookup is passed as a function, so nothing is fetched here before openListedOrder calls it.
 */
export const openFlightOrder = (order: FlightOrder, archiveYear?: Id): Promise<void> =>
  openListedOrder(orderTypeId.flight, order, archiveYear, () => findFlightOrder(order.id, archiveYear))

// ---- changes ----

/** The lists and cards that show the order. */
export function tellOrderChanged(): void {
  for (const event of ['refreshFlightOrderList', 'refreshTripList', 'refreshFlightDetails'] as const)
    emit(event)
}

function cancel(order: FlightOrder): Promise<boolean> {
  return (isPrivate(order) ? confirmCancel : cancelOrder)(order.id, {
    question: getLan('flight_apply_refund.cancelConfirmTips'),
    call: write.cancelFlightOrder,
    // The order in hand keeps its old status, so it is read again. A record that can't be found
    // counts as not cancelled.
    async isCancelled() {
      const now = await findFlightOrder(order.id)
      return !!now && isIn(now, flightStatus.cancelled)
    },
    tell: tellOrderChanged,
  })
}

/** A change for a cheaper seat may leave nothing to pay: then the ticket only waits for a word. */
async function pay(order: FlightOrder): Promise<unknown> {
  // A change with 120 to pay goes to the payment page, one with 0 or less goes on to the
  // confirmation below. Any other order is paid, whatever its amount.
  if (order.orderType !== orderType.G || Number(order.totalAmount) > 0)
    return openPayment(order.id, 'personalFlight')
  const { confirm } = await modal.showConfirm(getLan('tips'), getLan('personal_flight.noPayConfirmTips'))
  if (!confirm) return undefined
  const isConfirmed = async () => {
    const now = await findFlightOrder(order.id)
    return !!now && isPaid(now)
  }
  try {
    await withLoading(
      sendOnce(() => confirmFree(order), reached(isConfirmed)),
      getLan('confirming'),
    )
    return modal.showToast(getLan('confirmSuccess'), 'success')
  } catch (failure) {
    // Only a Refused carries a reason to show. Other failures go on to the caller, after the
    // finally block has run.
    if (!(failure instanceof Refused)) throw failure
    // The alert isn't awaited here, so the cards are told to reload without waiting for it to be
    // closed.
    return modal.showAlert(getLan('tips'), failure.reason)
  } finally {
    // Whatever it says, the cards may be out of date.
    tellOrderChanged()
  }
}

async function confirmFree({ orderNum: billNum }: FlightOrder): Promise<void> {
  const { data } = await httpService.changeOrderPaymentSrv({ billNum })
  // Missing data is read as '{}', and a text without a value becomes an empty verdict. Neither has
  // the code '0000', so both end as a refusal.
  const { returnCode } = (valueOf(String(data ?? '{}')) ?? {}) as SupplierVerdict
  if (returnCode !== '0000') throw new Refused(getLan('confirmFail'))
}

/** The order as the booking of a way back reads it. */
function bookReturn(order: FlightOrder): Promise<void> {
  // The local isInternational is the order's raw field and hides the imported function of that
  // name. A missing endDate falls back to the start date.
  const { typeId = 0, endDate = order.startDate ?? '', passengerMobile, isInternational } = order
  // What was booked may name whoever did so, and all who fly; this ticket is for one of them.
  const traveller = { userId: order.replaceUserId!, passengerList: undefined }
  // The traveller has to come last to win over the booking data. The explicit undefined is needed
  // too: left out, the passengerList of the booking would remain.
  const exDataMap = { passengerMobile, isInternational, ...flightDataOf(order), ...traveller }
  return goBookReturnTrip([{ ...order, typeId, endDate, exDataMap }, loginContext(), pageNav])
}

/** Airlines don't let others frame their pages. Only the firm's own messenger opens them. */
async function checkIn(order: FlightOrder): Promise<void> {
  if (!isMobileIM())
    return void refuse({ text: getLan('feedback_index.isNotSupportKeFuOnline'), button: getLan('iKnow') })
  // The first two characters of a flight number name the airline, so CA1234 gives CA.
  const airlineCode = (order.exDataMap?.flightNum ?? order.flightNum ?? '').slice(0, 2)
  const address = String((await withLoading(read.getCheckInAddress({ airlineCode }))) ?? '')
  // An answer that is no web address, or none at all, which became '' above, ends in the toast.
  if (/^https?:\/\//.test(address)) await openThreeApply(address, getLan('trips.btnContent.checkinFlight'))
  else modal.showToast(getLan('trips.checkinFlightNotSupport'))
}
