/*
 * Books stays for recuperation, confirms them and gives them back. A client's request goes through
 * offerFor, which answers with an offer or a text of refusal, and bookStay works from such an
 * offer. Returns follow the same pattern: a refund is an order of its own, linked to its stay in
 * both directions, and conclude settles the two together. Orders sit in the platform's shared list
 * and change in place, partly in delayed callbacks, so a state may move on after a function has
 * returned.
 */
import type { Member } from '../area.ts'
import { applicationState, travelsOn, type Application } from '../state/applications.ts'
import { DAY, dayAfter, dayFromNow, stamp } from '../state/clock.ts'
import { feeStatus } from '../state/fee-status.ts'
import { later } from '../state/later.ts'
import { send } from '../state/messages.ts'
import { approvalStatus, orderKind, ordersOf, type Order } from '../state/orders.ts'
import { findPerson } from '../state/people.ts'
import { newId, type Platform } from '../state/platform.ts'
import { findHouse, houses, productsOf, type House, type StayProduct } from '../state/recuperation.ts'
import { findVisibleApplication } from './approval.ts'

/** Stays for recuperation stand in the states of hotels. */
export const stayStatus = {
  booked: '3',
  confirmed: '5',
  refunding: '8',
  refunded: '10',
  cancelled: '14',
} as const
const { booked, confirmed, refunding, refunded, cancelled } = stayStatus
/**
 * Milliseconds until the house answers, both to a booking and to a return.
 */
const HOUSE_MS = 4000

export interface StayOrder extends Order {
  hotelName: string
  liveCount: number
  productSpec?: string
  /** 0: never, 1: until the day before, 2: until the stay begins. */
  cancelType?: number
  cancelRule?: string
  refundOrderId?: string
  /**
   * What the guest is charged, not what comes back: giveBack sets it to the fee, and conclude
   * copies it to the stay, where usesUp reads it.
   */
  refundAmount?: number
  /** Of a refund: the stay that is given back. */
  bookedId?: string
}
const isStay = (order: Order): order is StayOrder => order.typeId === orderKind.recuperation

/**
 * Fills an order in place from the first house in its city. The guest must exist. Whatever stands
 * in special is assigned last and wins.
 */
export function completeStay(platform: Platform, order: StayOrder, special: Partial<StayOrder>): void {
  // From the 1st to the 5th makes 4 nights and so a product of 5 days; rounding evens out small
  // differences in the time of day.
  const nights = Math.round((Date.parse(order.endDate) - Date.parse(order.startDate)) / DAY)
  const guest = findPerson(platform, order.replaceUserId)!
  const { userCnName, mobilePhone, idNumber } = guest
  const house = houses.find(({ cityName }) => cityName === order.aCityName)
  const product = house && productsOf(house, nights + 1)[0]
  Object.assign(order, {
    hotelId: house?.hotelId,
    hotelName: house?.hotelName ?? order.hotelName,
    address: house?.address,
    source: house?.source,
    roomName: product?.roomName,
    breakfast: product?.breakfastDesc,
    liveCount: nights,
    productSpec: `${nights + 1}天${nights}晚`,
    cancelType: 1,
    cancelRule: '入住前一天18:00前可免费取消；<br/>逾期收取首晚房费',
    checkiner: userCnName,
    checkinerPhone: mobilePhone,
    checkinerIdNumber: idNumber,
    contactName: userCnName,
    contactPhone: mobilePhone,
    ...special,
  })
}

/** What clients call the house and the days of such a stay. */
export const namesOfStay = ({ hotelId, hotelName, startDate, endDate, aCityName }: Order) => ({
  tourismId: hotelId,
  tourismName: hotelName,
  checkinDate: startDate.slice(0, 10),
  checkoutDate: endDate.slice(0, 10),
  acityName: aCityName,
})

export const stayRecord = (member: Member, order: StayOrder) => {
  const application = order.applyId ? findVisibleApplication(member, order.applyId) : undefined
  return {
    ...order,
    ...namesOfStay(order),
    createTime: order.createDate,
    travelApplyId: order.applyId || null,
    travelReason: application?.reason ?? '',
  }
}

/**
 * Both the booker and the guest find the order here, and refunds come along with the stays.
 */
export const staysOf = ({ platform, company, user }: Member): StayOrder[] =>
  ordersOf(platform)
    .filter(isStay)
    .filter((order) => order.cid === company.cid && [order.userId, order.replaceUserId].includes(user.userId))

/** Whoever may see an application sees what was booked for it. */
export const staysFor = (member: Member, numbers: readonly string[]): StayOrder[] =>
  ordersOf(member.platform)
    .filter(isStay)
    .filter(
      ({ applyId, orderType }) =>
        orderType === 'O' &&
        !!applyId &&
        numbers.includes(findVisibleApplication(member, applyId)?.travelApplyNum ?? ''),
    )

// ---- booking ----

export interface Booking extends Record<string, unknown> {
  hotelId?: unknown
  productId?: unknown
  checkinDate?: string
  days?: unknown
  totalAmount?: unknown
  travelApplySyncDTO?: { applyId?: unknown }
  travelers?: { userId?: unknown }[]
}
interface Offer {
  house: House
  product: StayProduct
  application: Application
}

/** A stay that was given back at a loss counts, unless its guest has paid for that. */
function usesUp(platform: Platform, { orderStatus, refundAmount, refundOrderId }: StayOrder): boolean {
  // A stay that is booked, confirmed or still being refunded uses the application up; a cancelled
  // one doesn't. After a refund with a fee of 750 it stays used until that refund is marked as
  // paid; with a fee of 0 it is free at once.
  if (orderStatus === cancelled) return false
  if (orderStatus !== refunded) return true
  const refund = ordersOf(platform).find(({ id }) => id === refundOrderId)
  return Number(refundAmount) > 0 && refund?.corpPersonStatus !== feeStatus.paid
}

/** What is to be booked, or why it can't. */
export function offerFor(member: Member, sent: Booking): Offer | string {
  const house = findHouse(sent.hotelId)
  const days = Number(sent.days)
  const product = house && productsOf(house, days).find(({ productId }) => productId === sent.productId)
  if (!house || !product || product.days !== days) return '产品不存在，请重新查询'
  if (!product.dailyPrices[0]?.count) return '该产品已售完，请选择其他产品'
  const sum = product.dailyPrices.reduce((whole, { price }) => whole + price, 0)
  // The sum from the client must equal the current daily prices: for 300, 300 and 400 only 1000
  // passes. bookStay relies on this when it stores the client's number.
  if (Number(sent.totalAmount) !== sum) return '产品价格已变化，请重新查询'
  const application = findVisibleApplication(member, String(sent.travelApplySyncDTO?.applyId ?? ''))
  const traveller = String(sent.travelers?.[0]?.userId)
  if (application?.state !== applicationState.inEffect || application.isCanceledTrip)
    return '申请单未生效，不可预订'
  if (!travelsOn(application, traveller)) return '入住人不在申请单出行人中'
  const from = sent.checkinDate ?? ''
  const to = dayAfter(from, days - 1)
  // Text comparison, which follows the calendar as long as dates are written year first and
  // zero-padded.
  if (from < String(application.retreatStartTime) || to > String(application.retreatEndTime))
    return '订单日期不在申请单疗休养日期内'
  return staysFor(member, [application.travelApplyNum]).some((stay) => usesUp(member.platform, stay))
    ? '该申请单的疗休养资格已使用，不可重复预订。如有疑问请联系客服@customerServiceMobile'
    : { house, product, application }
}

/**
 * Expects an offer that offerFor has made from the same request; the assertions on traveller and
 * date rest on its checks. The guest checks in, while the booker is kept as the contact.
 */
export function bookStay(member: Member, sent: Booking, { house, product, application }: Offer): StayOrder {
  const { platform, company, user } = member
  const guest = findPerson(platform, String(sent.travelers![0]!.userId))!
  const id = newId(platform)
  const from = sent.checkinDate!
  // Approval is agreed from the start, since offerFor lets only applications in effect through. A
  // product of 5 days is stored with 4 nights and an end date 4 days after check-in.
  const order = {
    id,
    orderNum: `LX${id}`,
    cid: company.cid,
    typeId: orderKind.recuperation,
    orderType: 'O',
    orderStatus: booked,
    aprvStatus: approvalStatus.agreed,
    corpPayType: 0,
    croPayType: 0,
    reimburseStatus: 0,
    userId: user.userId,
    replaceUserId: guest.userId,
    passengerName: guest.userCnName,
    applyId: application.id,
    travelTypeId: String(application.travelTypeId),
    travelType: String(application.travelType),
    startDate: from,
    endDate: dayAfter(from, product.days - 1),
    aCityName: house.cityName,
    dCityName: '',
    hotelId: house.hotelId,
    hotelName: house.hotelName,
    address: house.address,
    source: house.source,
    roomName: product.roomName,
    breakfast: product.breakfastDesc,
    desc: [product.roomName, product.breakfastDesc].join(' '),
    productSpec: product.productSpec,
    cancelType: product.cancelType,
    cancelRule: product.cancelRule,
    liveCount: product.days - 1,
    totalAmount: Number(sent.totalAmount),
    checkiner: guest.userCnName,
    checkinerPhone: guest.mobilePhone,
    checkinerIdNumber: guest.idNumber,
    contactName: user.userCnName,
    contactPhone: user.mobilePhone,
    memo: sent.remark,
    createDate: stamp(),
    billCostCenters: application.travelApplyDetail.map(({ costCenterId, costCenterName, percent }) => ({
      costCenterId,
      costCenterDxmc: costCenterName,
      percentage: percent,
    })),
    auditUserList: [],
  } as unknown as StayOrder
  ordersOf(platform).unshift(order)
  later(platform, HOUSE_MS, () => {
    // The order may have changed while the house was answering; without this check a late answer
    // would overwrite the newer state.
    if (order.orderStatus !== booked) return
    order.orderStatus = confirmed
    tell(platform, order, '预订成功')
  })
  return order
}

/**
 * The message goes to whoever booked the stay; the guest only appears by name in the text.
 */
function tell(platform: Platform, order: StayOrder, end: string): void {
  const { cid, userId, passengerName, startDate, hotelName } = order
  send(platform, {
    cid,
    userId,
    triggerEvent: `疗休养${end}`,
    newsContent: `${passengerName} ${startDate.slice(0, 10)} ${hotelName}`,
  })
}

// ---- giving back ----

/** Some take the first night from whoever is late. */
const feeOf = ({ startDate, cancelType, totalAmount, liveCount }: StayOrder): number =>
  cancelType !== 2 && startDate.slice(0, 10) <= dayFromNow(0) ? Math.round(totalAmount / (liveCount || 1)) : 0

/**
 * An empty answer means that the return may go ahead. As only confirmed stays pass, neither a
 * refund record nor a stay already being refunded can be given back again.
 */
export function refusalOfRefund(order: StayOrder | undefined): string {
  if (!order) return '订单不存在'
  if (order.orderType !== 'O' || order.orderStatus !== confirmed) return '该订单当前状态不可退订'
  return order.cancelType === 0 ? '该产品购买后不可取消' : ''
}

export function refundTerms(order: StayOrder) {
  // From the day of check-in on, 3000 for 4 nights costs 750, unless cancelType is 2. giveBack
  // works the fee out afresh, so it may differ if midnight passes in between.
  const fee = feeOf(order)
  return fee
    ? { canCancel: 'F', canCancelMessage: `已过免费取消时间，将收取首晚房费${fee}元` }
    : { canCancel: 'T' }
}

/** The house takes it back in any case. What that costs waits for its guest, who asks a leader about it or pays. */
export function giveBack(
  { platform, user }: Member,
  order: StayOrder,
  said: { cancelDesc?: unknown; rcExplain?: unknown },
): void {
  const fee = feeOf(order)
  const id = newId(platform)
  // Starts as a copy, so guest, house and dates carry over; the user becomes whoever gives the
  // stay back.
  const refund: StayOrder = {
    ...order,
    id,
    orderNum: `LT${id}`,
    orignalNum: order.orderNum,
    orderType: 'T',
    orderStatus: refunding,
    aprvStatus: approvalStatus.agreed,
    userId: user.userId,
    bookedId: order.id,
    refundAmount: fee,
    checkRefundFee: fee,
    refundReason: [said.cancelDesc, said.rcExplain].filter(Boolean).join('：'),
    createDate: stamp(),
    auditUserList: [],
  }
  ordersOf(platform).unshift(refund)
  // The stay leaves confirmed at once, which bars a second return, and the link lets usesUp find
  // the refund later.
  Object.assign(order, { orderStatus: refunding, refundOrderId: id })
  later(platform, HOUSE_MS, () => {
    conclude(platform, refund, true)
    if (fee) refund.corpPersonStatus = feeStatus.open
  })
}

/**
 * Agreed, both end as refunded; refused, the refund is cancelled and the stay is confirmed again.
 * The refund is settled even when its stay can't be found, but then no message is sent.
 */
export function conclude(platform: Platform, refund: StayOrder, isAgreed: boolean): void {
  const order = ordersOf(platform).find(({ id }) => id === refund.bookedId) as StayOrder | undefined
  refund.orderStatus = isAgreed ? refunded : cancelled
  if (!order) return
  Object.assign(
    order,
    isAgreed ? { orderStatus: refunded, refundAmount: refund.refundAmount } : { orderStatus: confirmed },
  )
  tell(platform, order, isAgreed ? '退订成功' : '退订未通过')
}
