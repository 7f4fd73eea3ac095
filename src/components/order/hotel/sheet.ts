/*
 * Builds what a hotel order's page shows from the order and the booking data inside it. hotelSheet
 * gathers state, notices, costs, facts and people, each from a helper that leaves out what has no
 * content. Costs may depend on a second order that arrives later through sums; until then they are
 * undefined, and the sheet has to be built again once the answer is there.
 */
import { getLan, textsOf } from '@/locales'
import { orderTypeId } from '@/utils/common'
import { hotelCosts, hotelRefundCosts } from '@/utils/hotel/order-amounts'
import { accSub, type Costs } from '@/utils/money'
import { chargeFacts } from '../attribution'
import { consumptionNotices } from '../consumption'
import { isPrivate } from '../paid-by'
import { contact, traveller, type Person } from '../people'
import type { Fact } from '@/utils/fact'
import type { OrderSheet } from '../sheet'
import { isToConfirm } from './actions'
import type { HotelBill } from './read'
import { partialRefundOf, stateOf, stayDataOf } from './stay'

const text = textsOf('hotel_order_details')

interface Company {
  /** Its travellers confirm what they consumed. */
  isConfirming?: boolean
  /** What is above the standard can be paid by its guest. */
  isSplit?: boolean
}

/** What the pages of a hotel order say. */
export function hotelSheet(order: HotelBill, { isConfirming = false, isSplit = false }: Company): OrderSheet {
  // Used twice: the head learns that an opinion is due, and the consumption notices appear just
  // then.
  const hasOpinion = isConfirming && isToConfirm(order)
  return {
    head: { order, state: stateOf(order), tail: partialRefundOf(order), hasOpinion },
    notices: [...noticesOf(order), ...(hasOpinion ? consumptionNotices(order, orderTypeId.hotel) : [])],
    costs: costsOf(order, isSplit),
    sums: order.sums,
    trip: isPrivate(order) ? undefined : { ...order, isCostShare: stayDataOf(order).isCostShare },
    facts: factsOf(order),
    people: [
      { title: text('travelerTitle'), people: guestsOf(order) },
      { title: getLan('travel_order_details.contactTitle'), people: [contactOf(order)] },
    ],
  }
}

/** What the hotel said. That its prices don't agree is its own affair. */
export function noticesOf({ dizMessage }: HotelBill): string[] {
  if (!dizMessage) return []
  // A message that contains the known phrase is replaced as a whole, so the "12" in "订单总价不相等:12"
  // isn't shown. Other messages pass unchanged.
  const said = dizMessage.includes(text('dizMessageNotEqual')) ? text('dizMessageNotEqualText') : dizMessage
  return [`${text('failReason')}：${said}`]
}

/**
 * Three ways out: without sums the order's plain price, with sums still unanswered nothing, and
 * with an answer the costs of a refund, put together from both orders.
 */
function costsOf(order: HotelBill, isSplit: boolean): Costs | undefined {
  const { totalAmount, amountTax, liveCount, sums } = order
  // Taken from the order on the sheet, whichever side of the refund it is. A personal amount of 0,
  // or one that is no number, becomes undefined.
  const shares = {
    hotelRoomType: order.hotelRoomType,
    corpPayType: order.corpPayType,
    comPayAmount: order.comPayAmount,
    personPayAmount: Number(order.personPayAmount) || undefined,
  }
  if (!sums)
    return hotelCosts(
      { ...shares, liveCount, totalCostVal: totalAmount, roomCostVal: totalAmount, taxCostVal: amountTax },
      isSplit,
    )
  // Its own price would read as what comes back.
  if (!sums.data) return undefined
  // A sheet of type T is itself the refund, and sums brings its booking. Otherwise the sheet is
  // the booking, and sums brings the refund.
  const [refund, booked] = order.orderType === 'T' ? [order, sums.data] : [sums.data, order]
  // Refund amounts can be negative, so -250 becomes 250. What is missing or no number counts as 0.
  const size = (amount: unknown) => Math.abs(Number(amount) || 0)
  // With 3 nights booked and 1 given back, liveCount is 1, orderLiveCount 3 and refundLiveCount 2.
  // If the refund has no day count, or 0, liveCount falls back to the sheet's own.
  return hotelRefundCosts(
    {
      ...shares,
      liveCount: Number(refund.refundDayCount) || liveCount,
      refundCostVal: size(refund.totalAmount),
      orderCostVal: booked.totalAmount,
      taxCostVal: booked.amountTax,
      orderLiveCount: booked.liveCount,
      refundLiveCount: accSub(booked.liveCount, refund.refundDayCount),
      quarterageVal: size(refund.checkRefundFee),
      happenedFeeVal: size(refund.happenedFee),
    },
    isSplit,
  )
}

// ---- why ----

/** In a reason, it says that the city isn't one of the application's. */
const OTHER_CITY = 'strictHotelCity'
const OTHER_PEOPLE = 'outperson'

export function reasonsOf(order: HotelBill): Fact[] {
  // The default covers undefined but not null, hence the optional calls on overproofReason below.
  const { overproofReason = '', refundReason, refundRcExplain, comfirmReason } = order
  // One field can hold both a reason and the city marker. "outperson strictHotelCity" leaves
  // "outperson", which is then told in words; the marker alone leaves an empty string, and the row
  // drops out.
  const over = overproofReason?.replace(OTHER_CITY, '').trim() ?? ''
  // The order of these rows is the order on the page. An explanation of a refund shows only behind
  // its reason, joined by "：".
  const rows: [string, string | undefined][] = [
    [text('noStandardReason'), over === OTHER_PEOPLE ? text('otherPersonnel') : over],
    [getLan('emergencyReason'), stayDataOf(order).emergencyResaon],
    [text('refundReason'), refundReason && [refundReason, refundRcExplain].filter(Boolean).join('：')],
    [getLan('noSuggestReson'), comfirmReason],
    [
      getLan('common.cityRestrictionsTitle'),
      overproofReason?.includes(OTHER_CITY) ? getLan('common.cityRestrictions') : '',
    ],
  ]
  // Rows with nothing said are dropped here, so the list above can name each label without a
  // condition.
  return rows.flatMap(([label, said]) => (said ? { label, text: said } : []))
}

export const factsOf = (order: HotelBill): Fact[] => [...reasonsOf(order), ...chargeFacts(order)]

// ---- who ----

const guestsOf = (order: HotelBill): Person[] =>
  (stayDataOf(order).checkiners ?? []).map(({ checkinerName, checkinerPhone, idNumber }) =>
    traveller({ name: checkinerName, mobilePhone: checkinerPhone, idNumber }),
  )

/**
 * Name and phone fall back to the contact separately: a booker without a phone is shown with the
 * contact's number.
 */
function contactOf(order: HotelBill): Person {
  const { bookedName, bookedPhone, contactName, contactPhone, contactEmail } = stayDataOf(order)
  return contact({
    name: bookedName || contactName,
    mobilePhone: bookedPhone || contactPhone,
    email: contactEmail,
  })
}
