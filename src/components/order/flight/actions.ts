import { isEdition } from '@env/index'
import httpService from '@/api'
import type { Id } from '@/api/records/common'
import type { FlightOrder } from '@/api/records/flight-order'
import { refusal } from '@/api/refusal'
import type { Action } from '@/components/form/action'
import { getLan, textsOf, type TextKey } from '@/locales'
import { now } from '@/platform/clock'
import { emit } from '@/platform/events'
import { pageNav } from '@/platform/navigation'
import { loginContext } from '@/session'
import {
  applyType,
  flowSource,
  isMobileIM,
  openOrderPage,
  openThreeApply,
  orderType,
  orderTypeId,
} from '@/utils/common'
import { goBookReturnTrip, isShowOptOrderBtn } from '@/utils/common-buession'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { readDate } from '@/utils/DateUtil'
import { flightStatus, isIn, isInternational, isTicketUsable, orderDataOf } from '@/utils/flight/order'
import { flowHelper } from '@/utils/flow/flowHelper'
import { refuse } from '@/utils/gates/gate'
import { modal, withLoading } from '@/utils/ModalsManager'
import { consumptionActions } from '../confirm-consumption'
import { openChange, openRefund } from './change-and-refund'
import { findFlightOrder } from './record'

/** What can be done with a flight order: the same on its card, on its page and on the card of the trip. */

export interface OrderViewer {
  userId: Id
  /** The company has refunds approved: a refund can be looked at while that lasts. */
  areRefundsApproved?: boolean
  /** Approvers look, and so does whoever reads an archive. */
  isReader?: boolean
  /** Orders of past years lie in an archive. */
  archiveYear?: Id
  /** Return trips can be booked by whoever needs an application for them. */
  canReturn?: boolean
  /** Cars can be had to and from airports and stations. */
  callCar?: (order: { applyId?: Id }) => Promise<unknown>
  /** Where the order shows, when the refund has to know its way back. */
  from?: 'flightDetail' | 'schedule'
  /** The company has its travellers confirm what they consumed; this asks why one doesn't. */
  askWhy?: () => Promise<string | undefined>
}

interface Rule {
  text: TextKey
  /** Among the trips, where flights stand beside rooms and trains. */
  tripText?: TextKey
  isOffered(order: FlightOrder, viewer: OrderViewer): boolean
  run(order: FlightOrder, viewer: OrderViewer): Promise<unknown>
}

/** A kind of order that the airline handles by itself. */
const FIXED = 5
const isOpen = (order: FlightOrder): boolean =>
  isIn(order, flightStatus.issued) && !looseEqual(order.typeId, FIXED) && isTicketUsable(order)

const views: Rule[] = [
  {
    text: 'flight_button.refundOrderBtn',
    isOffered: (order, { areRefundsApproved }) =>
      order.orderType !== orderType.T &&
      (isIn(order, flightStatus.refunded) || (!!areRefundsApproved && isIn(order, flightStatus.refunding))),
    run: (order, viewer) => openRelated('T', order.refundOrderId, order, viewer),
  },
  {
    text: 'flight_button.changeOrderBtn',
    isOffered: (order) => isIn(order, flightStatus.changed) && !isNullOrUndefined(order.changeOrderId),
    run: (order, viewer) => openRelated('G', order.changeOrderId, order, viewer),
  },
  {
    text: 'flight_button.originalOrderBtn',
    isOffered: (order) =>
      isIn(order, flightStatus.issued) && order.orderType === orderType.G && !!order.originalOrderCreate,
    run: (order, viewer) => openRelated('O', order.originalOrderCreate?.id, order, viewer),
  },
]

const changes: Rule[] = [
  {
    text: 'flight_button.cancelBtn',
    isOffered: (order, { userId }) =>
      isIn(order, flightStatus.booked) &&
      looseEqual(order.userId, userId) &&
      !looseEqual(order.corpPersonType, 1),
    run: cancel,
  },
  {
    text: 'trips.btnContent.bookReturnTrip',
    isOffered: (order, { canReturn }) => !!canReturn && isIn(order, flightStatus.issued),
    run: bookReturn,
  },
  {
    text: 'trips.btnContent.airportTransfer',
    // Who goes away for recuperation is fetched.
    isOffered: (order, { callCar }) =>
      !!callCar &&
      !isInternational(order) &&
      !looseEqual(order.exDataMap?.isRecuperation, applyType.recuperation),
    run: async (order, { callCar }) => callCar?.(order),
  },
  {
    text: 'trips.btnContent.checkinFlight',
    isOffered: (_, { from }) => isEdition('pel') && from === 'schedule',
    run: checkIn,
  },
  {
    text: 'flight_button.refundBtn',
    tripText: 'trips.btnContent.refund',
    isOffered: (order) => isOpen(order) || isIn(order, flightStatus.cancelling),
    run: (order, { from }) => openRefund(order, from),
  },
  {
    text: 'flight_button.changeBtn',
    isOffered: (order) => isOpen(order) && order.orderType !== orderType.G,
    run: openChange,
  },
]

/** In the order in which they stand. Who neither travels nor has booked it changes nothing. */
export function orderActions(order: FlightOrder, viewer: OrderViewer): Action[] {
  const isTheirs = isShowOptOrderBtn(viewer, order.replaceUserId, order.userId)
  const rules = viewer.isReader || viewer.archiveYear || !isTheirs ? views : [...views, ...changes]
  const actions = rules
    .filter(({ isOffered }) => isOffered(order, viewer))
    .map(({ text, tripText, run }) => ({
      text: getLan((viewer.from === 'schedule' && tripText) || text),
      run: () => run(order, viewer),
    }))
  const { askWhy } = viewer
  return askWhy && rules !== views && isToConfirm(order, viewer)
    ? [...actions, ...consumptionActions(order, askWhy)]
    : actions
}

/** Only whoever sat in it knows, and only after take-off. */
export const isToConfirm = (order: FlightOrder, { userId }: Pick<OrderViewer, 'userId'>): boolean =>
  looseEqual(order.replaceUserId, userId) &&
  isIn(order, flightStatus.issued) &&
  readDate(`${order.startDate?.slice(0, 10)} ${order.takeoffTime}`) < now()

// ---- orders that belong together ----

/** An archive doesn't always know what became of an order. */
async function openRelated(
  kind: keyof typeof orderType,
  id: Id | undefined,
  { toPrivateBillType }: FlightOrder,
  { archiveYear }: OrderViewer,
): Promise<unknown> {
  if (isNullOrUndefined(id)) {
    const missing = kind === orderType.T ? 'unableToViewRefund' : 'unableToViewChange'
    return modal.showAlert(getLan('tips'), getLan(`flight_order_list.${missing}`))
  }
  return openFlightOrder({ id, orderType: kind, toPrivateBillType }, archiveYear)
}

/** The year is that of the archive in which it lies. */
export const openFlightOrder = (
  { id, orderType: kind, toPrivateBillType }: FlightOrder,
  archiveYear?: Id,
): Promise<void> =>
  openOrderPage(
    { typeId: orderTypeId.flight, orderType: kind },
    { id, toPrivateBillType, ...(archiveYear && { archiveYear, isArchiveYearQuery: true }) },
    () => findFlightOrder(id, archiveYear),
  )

// ---- changes ----

const text = textsOf('train_order_detail')

/** The lists and cards that show the order. */
export function tellOrderChanged(): void {
  for (const event of ['refreshFlightOrderList', 'refreshTripList', 'refreshFlightDetails'] as const)
    emit(event)
}

async function cancel({ id }: FlightOrder): Promise<unknown> {
  const question = getLan('flight_apply_refund.cancelConfirmTips')
  if (!(await modal.showConfirm(getLan('tips'), question)).confirm) return undefined
  try {
    const complaint = await withLoading(sendCancellation(id), text('canceling'))
    if (complaint !== undefined)
      return modal.showAlert(text('cancelFail'), complaint || getLan('services.servicesError'), {
        confirmText: text('iKnow'),
      })
    return modal.showToast(text('cancelSuccess'), 'success')
  } finally {
    // After a lost answer only the platform knows what became of it.
    tellOrderChanged()
  }
}

/** Answers why not; nothing when it is done. */
async function sendCancellation(id: Id): Promise<string | undefined> {
  const flow = await flowHelper.getQArnInfo(id)
  return flow.flowSource === flowSource.qarn
    ? refusal('qarnCancelOrder', await httpService.qarnCancelOrder({ id }))
    : refusal('cancelFlightOrder', await httpService.cancelFlightOrder({ id }))
}

/** The order as the booking of a way back reads it. */
function bookReturn(order: FlightOrder): Promise<void> {
  const data = orderDataOf(order)
  const { typeId = 0, endDate = order.startDate ?? '', isInternational, passengerMobile } = order
  const exDataMap = { passengerMobile, userId: order.replaceUserId!, isInternational, ...data }
  return goBookReturnTrip([{ ...order, typeId, endDate, exDataMap }, loginContext(), pageNav])
}

/** Airlines don't let others frame their pages. Only the firm's own messenger opens them. */
async function checkIn(order: FlightOrder): Promise<void> {
  if (!isMobileIM())
    return void refuse({ text: getLan('feedback_index.isNotSupportKeFuOnline'), button: getLan('iKnow') })
  const airlineCode = (order.exDataMap?.flightNum ?? order.flightNum ?? '').slice(0, 2)
  const { data } = await withLoading(httpService.getCheckInAddress({ airlineCode }))
  const address = String(data ?? '')
  if (/^https?:\/\//.test(address)) openThreeApply(address, getLan('trips.btnContent.checkinFlight'))
  else modal.showToast(getLan('trips.checkinFlightNotSupport'))
}
