import { read } from '@/api/read'
import { codeIs } from '@/api/result'
import type { Id } from '@/api/records/common'
import type { Traveller } from '@/api/records/application'
import type { ApplyOrder } from '@/api/records/order'
import { hotelStatus, isByNights, isIn } from '@/components/order/hotel/stay'
import { getLan } from '@/locales'
import { getRefundDateList, nightsBetween, orderTypeId } from '@/utils/common'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { formatDate } from '@/utils/date-format'
import { addDay } from '@/utils/DateUtil'
import { dateRules, datesAreBound } from '@/utils/company-settings/dates'
import { readSettings, unset, type Settings } from '@/utils/settings'
import {
  converyFlightOrderStatus,
  converyHoteltOrderStatus,
  converyTraintOrderStatus,
} from '@/utils/status-badges'

export interface BookedOrder extends ApplyOrder {
  /** No change may leave it outside. */
  isStrongControl?: boolean
  /** Only says that another one of the list is given back. */
  isRefund?: boolean
}

/** Those of past years lie in an archive. */
export async function readOrders(cid: Id, applyId: Id, archiveYear?: Id): Promise<BookedOrder[]> {
  const data = await (archiveYear
    ? read.getArchiveOrderListByApplyId({ cid, applyId, archiveYear })
    : read.getOrderListByApplyId({ cid, applyId }))
  const orders = Array.isArray(data) ? data : []
  const isRefund = ({ cid: id }: ApplyOrder) =>
    orders.some(({ refundOrderId }) => !isNullOrUndefined(refundOrderId) && looseEqual(refundOrderId, id))
  return orders.map((order) => (isRefund(order) ? { ...order, isRefund: true } : order))
}

/** Once a bill of the trip is on its way to the accounts, what the accounts know of it stands. */
export async function areInReimbursement(orders: BookedOrder[]): Promise<boolean> {
  if (!orders.length) return false
  if (orders.some(({ reimburseStatus }) => looseEqual(reimburseStatus, 1))) return true
  const ids = orders.map(({ billId }) => billId)
  const bills = await read.countCompanyBillItemByOrderId(ids)
  return Number(bills?.data) > 0
}

// ---- orders that a change leaves outside ----

const kinds: Record<string, 'flight' | 'hotel' | 'train'> = {
  [orderTypeId.flight]: 'flight',
  [orderTypeId.hotel]: 'hotel',
  [orderTypeId.train]: 'train',
}

const { flight, hotel, train } = dateRules
const parameters = {
  isBound: datesAreBound,
  flightControl: flight.control,
  flightBefore: flight.daysBefore,
  flightAfter: flight.daysAfter,
  hotelControl: hotel.control,
  hotelBefore: hotel.daysBefore,
  hotelAfter: hotel.daysAfter,
  trainControl: train.control,
  trainBefore: train.daysBefore,
  trainAfter: train.daysAfter,
} as const

export type DateLimits = Settings<typeof parameters>
export const noDateLimits = (): DateLimits => unset(parameters)
export const readDateLimits = (cid: Id): Promise<DateLimits> => readSettings(parameters, { cid })

/** Those that count and lie outside the new days, widened, never narrowed, by what their kind allows before and after. */
export function ordersOutside(
  { startDate, endDate }: { startDate: string; endDate: string },
  orders: readonly BookedOrder[],
  limits: DateLimits,
): BookedOrder[] {
  if (!limits.isBound) return []
  return orders.flatMap((order) => {
    const kind = kinds[String(order.typeId)]
    if (!kind) return []
    const first = addDay(startDate.slice(0, 10), -Math.max(0, limits[`${kind}Before`] ?? 0))
    const last = addDay(endDate.slice(0, 10), Math.max(0, limits[`${kind}After`] ?? 0))
    const isOutside = daysOf(order).some((day) => day < first || day > last)
    return isOutside ? [{ ...order, isStrongControl: codeIs(limits[`${kind}Control`], 2) }] : []
  })
}

const dayOf = (date = ''): string => formatDate(date.slice(0, 10))

const statusOf = {
  flight: converyFlightOrderStatus,
  hotel: converyHoteltOrderStatus,
  train: converyTraintOrderStatus,
}

/** As long as its approvers have it, some platforms say only there that they refused, or that it was taken back. */
const inReview = { flight: 20000, hotel: 1, train: 6 }
const isGivenUp = ({ orderStatus, aprvStatus }: BookedOrder, kind: keyof typeof inReview): boolean =>
  codeIs(orderStatus, inReview[kind]) && codeIs(aprvStatus, 0, 3, 4)

/**
 * The days that a trip has to hold for an order; none for one that is over. Whether somebody still has to agree or to pay
 * makes no difference: the ticket may come any minute.
 */
function daysOf(order: BookedOrder): string[] {
  const { typeId, orderStatus, startDate, endDate, isRefund } = order
  const kind = kinds[String(typeId)]
  if (!kind || isRefund) return []
  if (kind === 'hotel' && hasNightsBack(order)) return remainingNights(order)
  if (!statusOf[kind](orderStatus).isCheckStatus || isGivenUp(order, kind)) return []
  return kind === 'hotel' ? [dayOf(startDate), dayOf(endDate)] : [dayOf(startDate)]
}

/** Neither refunded nor cancelled. */
export const isLive = (order: BookedOrder): boolean => daysOf(order).length > 0

/** Whoever has something booked for the trip, or had costs of it, stays among its travellers. */
export const hasEffectiveOrder = ({ userId }: { userId: Id }, orders: readonly BookedOrder[]): boolean =>
  orders.some(
    (order) =>
      looseEqual(order.replaceUserId, userId) &&
      (isLive(order) ||
        looseEqual(order.typeId, orderTypeId.account) ||
        Number(order.checkRefundFee) > 0 ||
        (looseEqual(order.typeId, orderTypeId.hotel) && hasNightsBack(order))),
  )

/** Who doesn't travel any more, though there is something booked. */
export const findLeft = (
  before: readonly Traveller[],
  now: readonly Traveller[],
  orders: readonly BookedOrder[],
): Traveller | undefined =>
  before.find(
    (person) =>
      !now.some(({ userId }) => looseEqual(userId, person.userId)) && hasEffectiveOrder(person, orders),
  )
export const objectionToLeaving = ({ userCnName = '' }: Traveller): string =>
  userCnName + getLan('select_traveler.tipsMessage.notAllowDelete')

const hasNightsBack = (order: BookedOrder): boolean => isByNights(order) && isIn(order, hotelStatus.refunded)

function remainingNights({ startDate = '', endDate = '', refundDate }: BookedOrder): string[] {
  const refunded = getRefundDateList(refundDate).map(dayOf)
  return nightsBetween(startDate, endDate).filter((night) => !refunded.includes(night))
}
