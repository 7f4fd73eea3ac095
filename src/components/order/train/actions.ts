import { write } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { TrainOrder } from '@/api/records/train-order'
import type { Action } from '@/components/form/action'
import { getLan } from '@/locales'
import { emit } from '@/platform/events'
import { pageNav } from '@/platform/navigation'
import { loginContext } from '@/session'
import { orderType, orderTypeId } from '@/utils/common'
import { goBookReturnTrip, type BookedTrip } from '@/utils/common-buession'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { getNowFormatDate } from '@/utils/DateUtil'
import { withLoading } from '@/utils/ModalsManager'
import { trainStatus } from '@/utils/train/order'
import { cancelOrder } from '../cancel'
import { openListedOrder } from '../open-order'
import { actionsOf, hasRidden, openRelatedBy, type OrderRule } from '../order-actions'
import { isPrivate } from '../paid-by'
import type { OrderViewer } from '../viewer'
import { openTicketForm } from './change-and-refund'
import { confirmSeats, giveUpSeats } from './held-seats'
import { findTrainOrder, isIn, isTicket, trainDataOf, withPlaces } from './record'

/** What can be done with a train order: the same on its card, on its page and on the card of the trip. */

export interface TrainViewer extends OrderViewer {
  /** What must be known before a ticket is changed or given back. False: the person thinks better of it. */
  remind(): Promise<boolean>
}

const { held, refunded, changed, cancelled, changeCancelled } = trainStatus
const IN_REVIEW = 2

/** A ticket can be changed, and given back, to the end of the day on which the train leaves. */
const isOpen = (order: TrainOrder): boolean =>
  isTicket(order) && (order.startDate ?? '').slice(0, 10) >= getNowFormatDate()
/** Only who booked an order confirms or cancels it. Where a list doesn't say who that was, the platform judges. */
const isBookers = ({ userId: booker }: TrainOrder, { userId }: TrainViewer): boolean =>
  isNullOrUndefined(booker) || looseEqual(booker, userId)
const isHeld = (order: TrainOrder, viewer: TrainViewer): boolean =>
  isIn(order, held) && isBookers(order, viewer)

const openRelated = openRelatedBy((related, archiveYear) => openTrainOrder(related, archiveYear))

const rules: OrderRule<TrainOrder, TrainViewer>[] = [
  {
    text: 'train_order_detail.checkChangeOrderBtn',
    isReading: true,
    isOffered: (order, { archiveYear }) =>
      !isNullOrUndefined(order.changeOrderId) || (!!archiveYear && isIn(order, changed)),
    run: (order, viewer) => openRelated('G', order.changeOrderId, order, viewer),
  },
  {
    text: 'train_order_detail.checkOrgOrderBtn',
    isReading: true,
    isOffered: ({ orderType: kind, originalOrderCreate }) =>
      kind !== orderType.O && !isNullOrUndefined(originalOrderCreate?.id),
    run: (order, viewer) => openRelated('O', order.originalOrderCreate?.id, order, viewer),
  },
  {
    text: 'train_order_detail.checkRefundOrderBtn',
    isReading: true,
    isOffered: (order, { archiveYear }) =>
      order.orderType !== orderType.T &&
      (!isNullOrUndefined(order.refundOrderId) || (!!archiveYear && isIn(order, refunded))),
    run: (order, viewer) => openRelated('T', order.refundOrderId, order, viewer),
  },
  {
    text: 'train_order_detail.cancelBtn',
    // Of a fee that its traveller is to pay, the ticket itself is no longer under review.
    isOffered: (order, viewer) =>
      looseEqual(order.aprvStatus, IN_REVIEW) &&
      !looseEqual(order.corpPersonType, 1) &&
      isBookers(order, viewer) &&
      !isIn(order, held),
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
    // The company's cars are for its own trips.
    isOffered: (order, { callCar }) => !!callCar && !isPrivate(order),
    // A trip's card may not know the application.
    run: async ({ id }, { callCar }) => callCar?.(await withLoading(findTrainOrder(id))),
  },
  {
    text: 'trips.btnContent.bookReturnTrip',
    isOffered: (order, { canReturn }) => !!canReturn && isTicket(order) && !isPrivate(order),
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

export const trainActions = (order: TrainOrder, viewer: TrainViewer): Action[] =>
  actionsOf(order, viewer, { rules, isToConfirm })

export const isToConfirm = (order: TrainOrder, viewer: Pick<OrderViewer, 'userId'>): boolean =>
  isTicket(order) && hasRidden(order, viewer)

/** The lists and cards that show the order. */
export function tellTrainChanged(): void {
  const events = ['refreshTrainOrderList', 'refreshTrainOrderListHome', 'refreshTripList'] as const
  for (const event of [...events, 'refreshTrainDetails'] as const) emit(event)
}

export const openTrainOrder = (order: TrainOrder, archiveYear?: Id): Promise<void> =>
  openListedOrder(orderTypeId.train, order, archiveYear)

// ---- changes ----

const cancelReview = ({ id }: TrainOrder): Promise<boolean> =>
  cancelOrder(id, {
    question: getLan('train_order_detail.cancelOrderConfirm'),
    call: write.callCancelOrder,
    isCancelled: async () => isIn(await findTrainOrder(id), cancelled, changeCancelled),
    tell: tellTrainChanged,
  })

/** The order as the booking of a way back reads it. Lists and trips know less of it, but may know its cities better. */
async function bookReturn(known: TrainOrder): Promise<void> {
  const found = await withLoading(findTrainOrder(known.id))
  const { dCityName = known.dCityName, aCityName = known.aCityName } = found
  const order = withPlaces({ ...found, dCityName, aCityName })
  const { typeId = orderTypeId.train, endDate = order.startDate ?? '' } = order
  // A ticket's data name its only traveller without the id, by which the others of the trip are told apart.
  const { passengerList: [booked] = [], ...data } = trainDataOf(order)
  const exDataMap = {
    ...data,
    passengerName: order.passengerName ?? booked?.userCnName,
    passengerMobile: order.passengerMobile ?? booked?.mobilePhone,
    idNumber: order.idNumber ?? booked?.idNumber,
    replaceRankId: order.replaceRankId,
    userId: order.replaceUserId!,
  }
  return goBookReturnTrip([{ ...order, typeId, endDate, exDataMap } as BookedTrip, loginContext(), pageNav])
}
