/*
 * Reads stays for recuperation from the platform and turns them into what lists, order pages and
 * the page of results show. State, view and partial refund are borrowed from the hotel's code, so
 * these records are reshaped to the fields that it expects. `readStay` adds the type and
 * application that a bill needs, and `staySheet` builds the page from that bill. After a change,
 * `tellStaysChanged` has to be called for the other pages to hear of it.
 */
import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { RecuperationOrder } from '@/api/records/recuperation'
import { codeIs } from '@/api/result'
import { existing } from '@/api/refusal'
import type { Action } from '@/components/form/action'
import type { Part } from '@/components/page/paged-list/use-paged-list'
import type { BillState } from '@/components/text/corner-state/corner-state'
import { format, getLan, textsOf } from '@/locales'
import { emit } from '@/platform/events'
import { loginContext } from '@/session'
import { openOrderPage, orderTypeId } from '@/utils/common'
import { looseEqual } from '@/utils/commonUtil'
import { compDate, getNowFormatDate } from '@/utils/DateUtil'
import type { BillRecord } from '@/utils/flow/records'
import { inYuan } from '@/utils/money'
import { asGiven, wholeList } from '@/utils/whole-list'
import { hotelStatus, partialRefundOf, stateOf as stateOfStay } from '../hotel/stay'
import type { ShownStay } from '../hotel/result'
import { contact, traveller, type Person } from '../people'
import type { OrderSheet } from '../sheet'
import { refundStay } from './refund'

/** A stay for recuperation as its pages know it. */
export type StayBill = RecuperationOrder & BillRecord & { applyId?: Id }

export async function readStay(id: Id): Promise<StayBill> {
  const order = existing(await read.recuperationOrderDetail({ orderId: id }))
  // The additions stand after the spread, so they win over fields of the same name in the record.
  return { ...order, typeId: orderTypeId.recuperation, applyId: order.travelApplyId } as StayBill
}

/** What this person has booked. The platform counts the parts of the list from 0. */
export function readStays({ page, size: pageSize }: Pick<Part, 'page' | 'size'>) {
  // The person is known here by company and phone number, not by user id.
  const { loginOrgId: cid, mobilePhone: bookedPhone } = loginContext()
  return read.recuperationOrderList({ cid, pageNum: page - 1, pageSize, bookedPhone })
}

/** Until when a stay can be given back, and at what cost: only the list says it. */
export const readCancelRule = async (id: Id): Promise<string | undefined> =>
  (await asGiven(wholeList(readStays))).find((stay) => looseEqual(stay.id, id))?.cancelRule

/** It stands as a hotel's order does. */
export const stateOf = ({ aprvStatus = 1, ...order }: RecuperationOrder): BillState =>
  stateOfStay({ ...order, aprvStatus })

/**
 * Without both dates there is nothing to count, so the result is 0 and `nightsText` still has a
 * number to put in.
 */
export const nightsOf = ({ checkinDate, checkoutDate }: RecuperationOrder): number =>
  checkinDate && checkoutDate ? compDate(checkinDate, checkoutDate) : 0

/**
 * The id has to fit the type: with 'T' it is that of the refund, as `stayActions` passes it, not
 * that of the stay.
 */
export const openStay = ({ id }: Pick<RecuperationOrder, 'id'>, orderType: 'O' | 'T' = 'O'): Promise<void> =>
  openOrderPage({ typeId: orderTypeId.recuperation, orderType }, { id })

/** The lists and pages that show it. */
export function tellStaysChanged(): void {
  for (const event of ['refreshRecuperationOrderList', 'refreshTripList', 'refreshHotelDetails'] as const)
    emit(event)
}

/** Until the day of departure a stay can be given back; what became of that has a page of its own. */
export function stayActions(order: RecuperationOrder): Action[] {
  const { orderStatus, checkoutDate = '', refundOrderId } = order
  const text = textsOf('hotel_order_button')
  // Days are compared as text, with the time cut off. A stay that ends on the 12th can still be
  // given back on the 12th, but not on the 13th. A missing date becomes an empty text, which sorts
  // before every day, so nothing is offered.
  if (codeIs(orderStatus, hotelStatus.confirmed) && checkoutDate.slice(0, 10) >= getNowFormatDate())
    return [{ text: text('refundOrderBtn'), run: () => refundStay(order) }]
  // A refunded stay whose record names no refund order gets no button, as there would be no page
  // to open.
  return codeIs(orderStatus, hotelStatus.refunded) && refundOrderId
    ? [{ text: text('checkRefundOrderBtn'), run: () => openStay({ id: refundOrderId }, 'T') }]
    : []
}

/**
 * The description stands in only where the room's name is null or undefined; an empty name is
 * kept.
 */
export const shownStay = (order: RecuperationOrder): ShownStay => ({
  hotelName: order.tourismName,
  startDate: order.checkinDate,
  endDate: order.checkoutDate,
  liveCount: nightsOf(order),
  roomName: order.roomName ?? order.desc,
  breakfastDesc: order.breakfast,
  address: order.address,
  cancelRule: order.cancelRule,
})

type Guest = Pick<RecuperationOrder, 'checkiner' | 'checkinerPhone' | 'checkinerIdNumber'>
/**
 * No kind of paper is passed on, so a number that isn't an identity card's gets the general label
 * for card numbers.
 */
export const guestOf = ({ checkiner, checkinerPhone, checkinerIdNumber }: Guest): Person =>
  traveller({ name: checkiner, mobilePhone: checkinerPhone, idNumber: checkinerIdNumber })

export function staySheet(order: StayBill, isRefund: boolean): OrderSheet {
  const text = textsOf('recuperation')
  const { dizMessage, refundAmount, refundReason, memo } = order
  // Rows without text are dropped below, so a missing specification leaves no row, while a missing
  // remark or reason shows as '-'. A refund amount that is missing or no number counts as 0.
  const facts: [label: string, text?: string][] = [
    [text('productSpecificationsLabel'), order.productSpec],
    ...(isRefund
      ? ([
          [text('happenedFee'), inYuan(Number(refundAmount) || 0)],
          [getLan('hotel_order_details.refundReason'), refundReason || '-'],
        ] as [string, string][])
      : []),
    [getLan('travel_order_details.remarkLabel'), memo || '-'],
  ]
  const { createTime, contactName, contactPhone } = order
  return {
    head: {
      order: { ...order, createDate: createTime } as NonNullable<OrderSheet['head']>['order'],
      state: stateOf(order),
      tail: partialRefundOf(order as Parameters<typeof partialRefundOf>[0]),
    },
    notices: dizMessage ? [`${getLan('hotel_order_details.failReason')}：${dizMessage}`] : [],
    trip: { typeId: order.typeId, applyId: order.travelApplyId, reason: order.travelReason },
    facts: facts.flatMap(([label, said]) => (said ? { label, text: said } : [])),
    people: [
      { title: text('travelerLabel'), people: [guestOf(order)] },
      { title: text('contactor'), people: [contact({ name: contactName, mobilePhone: contactPhone })] },
    ],
  }
}

/** "共2晚" */
export const nightsText = (order: RecuperationOrder): string =>
  format(getLan('totalNightText'), [nightsOf(order)])
