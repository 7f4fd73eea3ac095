import type { Member } from '../area.ts'
import { replaceAttachments } from '../state/attachments.ts'
import { stamp } from '../state/clock.ts'
import { statusOfRefund } from '../state/fee-status.ts'
import { findOffer, nightsOf, type Offer, type Stay } from '../state/hotel-rooms.ts'
import { atDeadline, later } from '../state/later.ts'
import { markets } from '../state/market.ts'
import { send } from '../state/messages.ts'
import { approvalStatus, orderKind, ordersOf, type CostRow, type Order } from '../state/orders.ts'
import { findPerson, rankOf } from '../state/people.ts'
import { newId, type Platform } from '../state/platform.ts'
import { accountsOfOrder, rowsOf } from './charges.ts'

export const hotelStatus = {
  inReview: '2',
  booked: '3',
  confirmed: '5',
  full: '6',
  refunding: '8',
  refunded: '10',
  cancelled: '14',
} as const
/** Of the part that the guest pays. */
export const payStatus = { due: '0', paid: '1', paying: '5' } as const

/** What a hotel takes to confirm a room, or to take it back. */
const HOTEL_MS = 4000

export interface HotelOrder extends Order {
  hotelName: string
  liveCount: number
  hotelRoomType: number
  payStatus?: string
  personPayAmount?: number
  /** "2026-05-01,2026-05-02": the nights that are given back. */
  refundDate?: string
  refundType?: string
  refundOrderId?: string
  originalOrderCreate?: { id: string }
  dailyPrices?: { date: string; price: number }[]
  cancelType?: string
}

/** Who sleeps in one room: one person, or two. */
export interface Guest extends Record<string, unknown> {
  userId: string | number
  roomNo?: string
  /** What he or she bears of a shared room. */
  costPercentage?: number
  auditUserList?: Order['auditUserList']
}

export interface Sent extends Record<string, unknown> {
  hotelOrderData?: Record<string, unknown>
  orderCreate?: Record<string, unknown> & {
    applyId?: string | number
    isEmergency?: unknown
    passengerList?: Guest[]
    billCostCenters?: CostRow[]
    auditUserList?: Order['auditUserList']
    pictureData?: string[]
  }
  orderCreateDetails?: Record<string, unknown>
  processDefName?: string
  nextTaskAssignments?: Order['nextTaskAssignments']
}

/** The engine needn't be told which process it is: whoever names the next approvers has asked it. */
export const processOf = ({ processDefName, nextTaskAssignments }: Sent): string | undefined =>
  processDefName || (nextTaskAssignments && 'travel.10002')

export interface Room {
  guests: Guest[]
  /** What a night may cost for those who share it. */
  standard: number
  isOver: boolean
  waits: boolean
}

export interface Booking {
  offer: Offer
  stay: Stay
  rooms: Room[]
  /** Of one room, by its guests. */
  personPayAmount: number
  /** The company has no part in it. */
  isPrivate?: boolean
  /** Stands in the reason where the city isn't one of the application's. */
  cityMark?: string
}

/** The stay as the hotel knows it, with its guests and with whoever has booked it. */
function dataOf(
  { user }: Member,
  said: object,
  { offer, stay }: Booking,
  guests: Guest[],
  platform: Platform,
) {
  const { hotel, product } = offer
  return {
    ...said,
    // A booking for several leaves that to the platform.
    checkiners: guests.map(({ userId: id, costPercentage }) => {
      const { userId, userCnName, mobilePhone, idNumber } = findPerson(platform, String(id))!
      return { id: userId, checkinerName: userCnName, checkinerPhone: mobilePhone, idNumber, costPercentage }
    }),
    bookedName: user.userCnName,
    bookedPhone: user.mobilePhone,
    cname: hotel.hotelName,
    endDate: stay.checkoutDate,
    canCancel: product.cancelType === '不可退订' ? '1' : '0',
  }
}

/** One order for each room, under one number; each has its own approval and fate from then on. */
export function bookRooms(member: Member, sent: Sent, booking: Booking): HotelOrder[] {
  const { platform, company, user } = member
  const { stay, rooms, personPayAmount, isPrivate, cityMark = '' } = booking
  const { hotelOrderData: data = {}, orderCreate = {}, orderCreateDetails = {} } = sent
  const {
    passengerList: _,
    pictureData = [],
    billCostCenters = [],
    auditUserList = [],
    ...said
  } = orderCreate
  const { hotel, product } = booking.offer
  const orderNum = `HD${newId(platform)}`
  const hours = data.hourlyRoomDetail as { startTime?: string; endTime?: string } | undefined
  const hourRoom = {
    hotelRoomType: Number(data.hotelRoomType) || 0,
    hourRoomStartTime: hours?.startTime ?? '',
    hourRoomEndTime: hours?.endTime ?? '',
  }
  return rooms.map(({ guests, standard, isOver, waits }) => {
    const ids = guests.map(({ userId }) => String(userId))
    const [first = ''] = ids
    const order = {
      ...said,
      processDefName: processOf(sent),
      nextTaskAssignments: sent.nextTaskAssignments,
      ...hourRoom,
      id: newId(platform),
      orderNum,
      orignalNum: orderNum,
      cid: company.cid,
      typeId: orderKind.hotel,
      orderType: 'O',
      orderStatus: waits ? hotelStatus.inReview : hotelStatus.booked,
      aprvStatus: waits ? approvalStatus.waiting : approvalStatus.agreed,
      payStatus: personPayAmount ? payStatus.due : payStatus.paid,
      corpPayType: Number(!!isPrivate),
      corpPersonType: 0,
      croPayType: 0,
      reimburseStatus: 0,
      userId: user.userId,
      userCnName: user.userCnName,
      replaceUserId: first,
      replaceRankId: rankOf(platform, first, company.cid)?.id,
      passengerName: ids.map((id) => findPerson(platform, id)!.userCnName).join(),
      passengerList: guests,
      isChummage: Number(ids.length > 1),
      applyId: String(said.applyId ?? ''),
      travelTypeId: String(said.travelTypeId ?? ''),
      travelType: String(said.travelType ?? ''),
      hotelId: hotel.hotelId,
      dCityName: '',
      bedType: data.bedType,
      breakfastDesc: data.breakfastDesc,
      cancelType: product.cancelType,
      startDate: stay.checkinDate,
      endDate: stay.checkoutDate,
      startTime: '14:00',
      endTime: '12:00',
      dailyPrices: product.dailyPrices,
      totalAmount: product.totalAmount,
      comPayAmount: product.totalAmount - personPayAmount,
      personPayAmount,
      realFee: 0,
      chaibiaoDiscount: standard,
      overproofReason: cityMark + (isOver ? String(said.overproofReason ?? '') : ''),
      billCostCenters: rowsOf(billCostCenters, ids, said.ishareCostCenter),
      auditUserList: [...auditUserList, ...guests.flatMap((guest) => guest.auditUserList ?? [])],
      orderCreateDetails: { ...accountsOfOrder(orderCreateDetails), ...hourRoom },
      createDate: stamp(),
      orderData: JSON.stringify(dataOf(member, { ...data, ...hourRoom }, booking, guests, platform)),
    } as unknown as HotelOrder
    replaceAttachments(platform, order.id, pictureData)
    ordersOf(platform).unshift(order)
    if (!waits) askHotel(platform, order)
    return order
  })
}

/** Approvers read what the room costs by now, and agree to that. */
export function takePriceNow(platform: Platform, order: HotelOrder): void {
  const { productId } = JSON.parse(String(order.orderData ?? '{}')) as { productId?: string }
  const product = findOffer(platform, productId, stayOf(order))?.product
  if (!product) return
  const { totalAmount, dailyPrices } = product
  const comPayAmount = totalAmount - Number(order.personPayAmount ?? 0)
  Object.assign(order, { totalAmount, dailyPrices, comPayAmount })
}

export const isUnpaid = ({ orderStatus, payStatus: status, personPayAmount }: Order): boolean =>
  orderStatus === hotelStatus.booked &&
  [payStatus.due, payStatus.paying].includes(status as never) &&
  Number(personPayAmount) > 0

/** The hotel confirms the room, or says that it is full. It is asked once the guest has paid his or her part. */
export function askHotel(platform: Platform, order: HotelOrder): void {
  order.orderStatus = hotelStatus.booked
  if (isUnpaid(order)) return holdUnpaid(platform, order)
  later(platform, HOTEL_MS, () => {
    if (order.orderStatus !== hotelStatus.booked) return
    const { refusal } = markets.hotels(platform)
    order.orderStatus = refusal ? hotelStatus.full : hotelStatus.confirmed
    order.dizMessage = refusal
    tell(platform, order, refusal ? '预订失败' : '预订成功', refusal || '酒店已确认')
  })
}

const MS_TO_PAY = 15 * 60_000

/** Nobody keeps a room for ever for a guest who doesn't pay. */
function holdUnpaid(platform: Platform, order: HotelOrder): void {
  const due = Date.now() + MS_TO_PAY
  order.payLastTime = stamp(due)
  atDeadline(platform, due, () => {
    if (isUnpaid(order)) order.orderStatus = hotelStatus.cancelled
  })
}

function tell(platform: Platform, order: HotelOrder, end: string, more: string): void {
  const { cid, userId, passengerName, startDate, hotelName } = order
  send(platform, {
    cid,
    userId,
    triggerEvent: `酒店${end}`,
    newsContent: `${passengerName} ${startDate.slice(0, 10)} ${hotelName}，${more}`,
  })
}

/** The guest has paid his or her part. */
export function takePayment(platform: Platform, order: HotelOrder): void {
  order.payStatus = payStatus.paid
  askHotel(platform, order)
}

// ---- giving back ----

const EVENING = 18

/** From its evening on a night counts as slept. */
export const isOver = (night: string): boolean => stamp() >= `${night} ${EVENING}:00:00`

const stayOf = ({ startDate, endDate, hotelRoomType }: HotelOrder): Stay => ({
  checkinDate: startDate.slice(0, 10),
  checkoutDate: endDate.slice(0, 10),
  isHourRoom: hotelRoomType === 1,
})

export const nightsLeft = (order: HotelOrder): string[] =>
  nightsOf(stayOf(order)).filter((night) => !isOver(night))

/** Why a stay can't be given back; '' when it can. */
export function refusalOfRefund(order: HotelOrder): string {
  if (order.orderType !== 'O' || order.orderStatus !== hotelStatus.confirmed) return '该订单当前状态不可退订'
  const { canCancel } = JSON.parse(String(order.orderData ?? '{}')) as { canCancel?: string }
  if (canCancel === '1') return '根据酒店规定，该房型预订后不可退订。'
  return nightsLeft(order).length ? '' : '因时间超过订单正常退订的时间，请联系客服退订'
}

/** A stay of one night goes back whole; of others its guest chooses the nights. */
export const refundTerms = (order: HotelOrder) =>
  nightsOf(stayOf(order)).length > 1
    ? { refundType: 'partRefund', partialRefundDate: nightsLeft(order).map((date) => ({ date })) }
    : { refundType: 'totalRefund' }

const priceOf = ({ dailyPrices, totalAmount, liveCount }: HotelOrder, night: string): number =>
  dailyPrices?.find(({ date }) => date === night)?.price ?? Math.round(totalAmount / (liveCount || 1))

/** Some rates take half a night from whoever is late. */
function feeFor(order: HotelOrder, nights: string[]): number {
  const [first = ''] = nights
  const isLate = order.cancelType === '限时退订' && first <= stamp().slice(0, 10)
  return isLate ? Math.round(priceOf(order, first) / 2) : 0
}

export interface RefundWish {
  refundReason?: unknown
  refundReasonCode?: unknown
  refundRcExplain?: unknown
  /** Without it: every night that is left. */
  refundDate?: unknown
}

/** '': on its way back; otherwise why not. */
export function giveBack(platform: Platform, order: HotelOrder, wish: RefundWish): string {
  const refusal = refusalOfRefund(order)
  if (refusal) return refusal
  const left = nightsLeft(order)
  const wanted = String(wish.refundDate ?? '')
    .split(',')
    .filter(Boolean)
  const nights = wanted.length ? wanted : left
  if (nights.some((night) => !left.includes(night))) return '所选日期不可退订'
  const all = nightsOf(stayOf(order))
  const isWhole = nights.length === all.length
  const sumOf = (some: string[]): number => some.reduce((sum, night) => sum + priceOf(order, night), 0)
  const checkRefundFee = feeFor(order, nights)
  const totalAmount = checkRefundFee - sumOf(nights)
  // What guest and company have paid together comes back to both.
  const ownShare = Number(order.personPayAmount ?? 0) / order.totalAmount
  const personPayAmount = Math.round(totalAmount * ownShare) || 0
  const said = {
    refundReason: wish.refundReason,
    refundRcExplain: wish.refundRcExplain,
    refundType: isWhole ? 'totalRefund' : 'partRefund',
    refundDate: isWhole ? '' : nights.join(),
  }
  const refund = {
    ...order,
    ...statusOfRefund(order),
    ...said,
    id: newId(platform),
    orderNum: `HT${newId(platform)}`,
    orignalNum: order.orderNum,
    orderType: 'T',
    orderStatus: hotelStatus.refunding,
    orgOrderStatus: order.orderStatus,
    originalOrderCreate: { id: order.id },
    refundDayCount: nights.length,
    happenedFee: sumOf(all.filter((night) => !nights.includes(night))),
    checkRefundFee,
    totalAmount,
    personPayAmount,
    comPayAmount: totalAmount - personPayAmount,
    createDate: stamp(),
  } as HotelOrder
  ordersOf(platform).unshift(refund)
  Object.assign(order, said, { refundOrderId: refund.id, orderStatus: hotelStatus.refunding })
  later(platform, HOTEL_MS, () => {
    const { refusal: answer } = markets.hotels(platform)
    // Its guest still has the room.
    order.orderStatus = answer ? hotelStatus.confirmed : hotelStatus.refunded
    refund.orderStatus = answer ? hotelStatus.cancelled : hotelStatus.refunded
    refund.dizMessage = answer
    tell(platform, order, answer ? '退订失败' : '退订成功', answer || `退订${nights.length}晚`)
  })
  return ''
}
