import { write } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { TrainOrder } from '@/api/records/train-order'
import type { Action } from '@/components/form/action'
import { getLan, type TextKey } from '@/locales'
import { now } from '@/platform/clock'
import { emit } from '@/platform/events'
import { pageNav } from '@/platform/navigation'
import { loginContext } from '@/session'
import { openOrderPage, orderType, orderTypeId } from '@/utils/common'
import { goBookReturnTrip, isShowOptOrderBtn, type BookedTrip } from '@/utils/common-buession'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { getNowFormatDate, readDate } from '@/utils/DateUtil'
import { modal } from '@/utils/ModalsManager'
import { cancelOrder } from '../cancel'
import { consumptionActions } from '../confirm-consumption'
import { isPrivate } from '../paid-by'
import type { OrderViewer } from '../viewer'
import { openTicketForm } from './change-and-refund'
import { confirmSeats, giveUpSeats } from './held-seats'
import { findTrainOrder, isIn, trainDataOf, trainStatus } from './record'

/** What can be done with a train order: the same on its card, on its page and on the card of the trip. */

export interface TrainViewer extends OrderViewer {
  /** What must be known before a ticket is changed or given back. False: the person thinks better of it. */
  remind(): Promise<boolean>
}

interface Rule {
  text: TextKey
  /** Among the trips, where trains stand beside rooms and flights. */
  tripText?: TextKey
  isStrong?: boolean
  isOffered(order: TrainOrder, viewer: TrainViewer): boolean
  run(order: TrainOrder, viewer: TrainViewer): Promise<unknown>
}

const { held, issued, refunded, changed, cancelled, changeCancelled } = trainStatus
const IN_REVIEW = 2

/** A ticket can be changed, and given back, to the end of the day on which the train leaves. */
const isOpen = (order: TrainOrder): boolean =>
  isIn(order, issued) && (order.startDate ?? '').slice(0, 10) >= getNowFormatDate()
/** Only who booked an order confirms or cancels it. */
const isBookers = ({ userId: booker }: TrainOrder, { userId }: TrainViewer): boolean =>
  looseEqual(booker, userId)
const isHeld = (order: TrainOrder, viewer: TrainViewer): boolean =>
  isIn(order, held) && isBookers(order, viewer)

const views: Rule[] = [
  {
    text: 'train_order_detail.checkChangeOrderBtn',
    isOffered: (order, { archiveYear }) =>
      !isNullOrUndefined(order.changeOrderId) || (!!archiveYear && isIn(order, changed)),
    run: (order, viewer) => openRelated('G', order.changeOrderId, order, viewer),
  },
  {
    text: 'train_order_detail.checkOrgOrderBtn',
    isOffered: ({ orderType: kind, originalOrderCreate }) =>
      kind !== orderType.O && !isNullOrUndefined(originalOrderCreate?.id),
    run: (order, viewer) => openRelated('O', order.originalOrderCreate?.id, order, viewer),
  },
  {
    text: 'train_order_detail.checkRefundOrderBtn',
    isOffered: (order, { archiveYear }) =>
      order.orderType !== orderType.T &&
      (!isNullOrUndefined(order.refundOrderId) || (!!archiveYear && isIn(order, refunded))),
    run: (order, viewer) => openRelated('T', order.refundOrderId, order, viewer),
  },
]

const changes: Rule[] = [
  {
    text: 'train_order_detail.cancelBtn',
    isOffered: (order, viewer) =>
      looseEqual(order.aprvStatus, IN_REVIEW) && isBookers(order, viewer) && !isIn(order, held),
    run: (order) => cancelReview(order),
  },
  {
    text: 'train_order_detail.changeOrderBtn',
    tripText: 'trips.btnContent.change',
    isOffered: (order) => isOpen(order) && order.orderType !== orderType.G,
    run: ({ id }, { remind }) => openTicketForm('change', id, remind),
  },
  {
    text: 'train_order_detail.refundOrderBtn',
    tripText: 'trips.btnContent.refund',
    isOffered: isOpen,
    run: ({ id }, { remind }) => openTicketForm('refund', id, remind),
  },
  {
    text: 'trips.btnContent.transferStation',
    isOffered: (_, { callCar }) => !!callCar,
    run: async (order, { callCar }) => callCar?.(order),
  },
  {
    text: 'trips.btnContent.bookReturnTrip',
    isOffered: (order, { canReturn }) => !!canReturn && isIn(order, issued) && !isPrivate(order),
    run: bookReturn,
  },
  {
    text: 'train_order_detail.cancelBtn',
    isOffered: isHeld,
    run: (order) => giveUpSeats(order, tellTrainChanged),
  },
  {
    text: 'train_order_detail.makeSureBtn',
    isStrong: true,
    isOffered: isHeld,
    run: (order) => confirmSeats(order, tellTrainChanged),
  },
]

/** In the order in which they stand. Who neither travels nor has booked it changes nothing. */
export function trainActions(order: TrainOrder, viewer: TrainViewer): Action[] {
  const isTheirs = isShowOptOrderBtn(viewer, order.replaceUserId, order.userId)
  const rules = viewer.isReader || viewer.archiveYear || !isTheirs ? views : [...views, ...changes]
  const actions = rules
    .filter(({ isOffered }) => isOffered(order, viewer))
    .map(({ text, tripText, isStrong, run }) => ({
      text: getLan((viewer.from === 'schedule' && tripText) || text),
      isStrong,
      run: () => run(order, viewer),
    }))
  const { askWhy } = viewer
  return askWhy && rules !== views && isToConfirm(order, viewer)
    ? [...actions, ...consumptionActions(order, askWhy)]
    : actions
}

/** Only whoever sat in it knows, and only once it has left. */
export const isToConfirm = (order: TrainOrder, { userId }: Pick<OrderViewer, 'userId'>): boolean =>
  looseEqual(order.replaceUserId, userId) &&
  isIn(order, issued) &&
  !isPrivate(order) &&
  readDate(`${order.startDate?.slice(0, 10)} ${order.takeoffTime}`) < now()

/** The lists and cards that show the order. */
export function tellTrainChanged(): void {
  const events = ['refreshTrainOrderList', 'refreshTrainOrderListHome', 'refreshTripList'] as const
  for (const event of [...events, 'refreshTrainDetails'] as const) emit(event)
}

// ---- orders that belong together ----

/** An archive doesn't always know what became of an order. */
async function openRelated(
  kind: keyof typeof orderType,
  id: Id | undefined,
  { toPrivateBillType }: TrainOrder,
  { archiveYear }: OrderViewer,
): Promise<unknown> {
  if (isNullOrUndefined(id)) {
    const missing = kind === orderType.T ? 'unableToViewRefund' : 'unableToViewChange'
    return modal.showAlert(getLan('tips'), getLan(`flight_order_list.${missing}`))
  }
  return openTrainOrder({ id: id!, orderType: kind, toPrivateBillType }, archiveYear)
}

/** The year is that of the archive in which it lies. */
export const openTrainOrder = (
  { id, orderType: kind = 'O', toPrivateBillType }: TrainOrder,
  archiveYear?: Id,
): Promise<void> =>
  openOrderPage(
    { typeId: orderTypeId.train, orderType: kind },
    { id, toPrivateBillType, ...(archiveYear && { archiveYear, isArchiveYearQuery: true }) },
  )

// ---- changes ----

const cancelReview = ({ id }: TrainOrder): Promise<boolean> =>
  cancelOrder(id, {
    question: getLan('train_order_detail.cancelOrderConfirm'),
    call: write.callCancelOrder,
    isCancelled: async () => isIn(await findTrainOrder(id), cancelled, changeCancelled),
    tell: tellTrainChanged,
  })

/** The order as the booking of a way back reads it; trips bring the record itself. */
function bookReturn(order: TrainOrder & { exDataMap?: BookedTrip['exDataMap'] }): Promise<void> {
  const {
    typeId = orderTypeId.train,
    endDate = order.startDate ?? '',
    passengerMobile,
    passengerName,
  } = order
  const exDataMap = order.exDataMap ?? {
    passengerMobile,
    passengerName,
    userId: order.replaceUserId!,
    ...trainDataOf(order),
  }
  return goBookReturnTrip([{ ...order, typeId, endDate, exDataMap } as BookedTrip, loginContext(), pageNav])
}
