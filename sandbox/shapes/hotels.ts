/*
 * Describes hotel bookings and refunds, and checks a booking against these shapes. stay and bill
 * are the two halves of a booking, and companyBooking widens both with what a paying company asks.
 * checkBooking first applies the private or the company shape as a whole, then adds checks that
 * depend on the values sent: the guest's details and the hours of a room.
 */
import { checkShape, type Shape } from '../area.ts'
import type { Sent } from '../rules/hotel-orders.ts'

const stay: Shape = {
  cid: 'value',
  cname: 'value',
  productId: 'value',
  roomTypeId: 'value',
  productType: 'value',
  sellChannels: 'value',
  supportSpecialInvoice: 'flag',
  breakfastDesc: 'value',
  checkinDate: 'value',
  checkoutDate: 'value',
  roomCount: 'value',
  arrivalEarlyTime: 'value',
  arrivalLateTime: 'value',
  totalAmount: 'value',
  originPrice: 'value',
  actTotalAmount: 'value',
  comPayAmount: 'value',
  personPayAmount: 'value',
  hotelId: 'value',
  hotelName: 'value',
  hotelPhone: 'value',
  hotelRoomType: 'value',
  source: 'value',
  picture: 'text',
  roomName: 'value',
  bedType: 'value',
  supplierCode: 'value',
  rateplanCode: 'value',
  cancelRule: 'value',
  canCancel: 'value',
  feeRate: 'value',
  contactName: 'value',
  contactPhone: 'value',
}

/**
 * Several keys, such as cid, source and comPayAmount, stand in stay as well. The halves are nested
 * side by side and not merged, so each has to list them for itself.
 */
const bill: Shape = {
  cid: 'value',
  userId: 'value',
  typeId: 'value',
  liveCount: 'value',
  chaibiaoDiscount: 'value',
  hotelName: 'value',
  source: 'value',
  stars: 'value',
  address: 'value',
  phone: 'value',
  baiduLon: 'value',
  baiduLat: 'value',
  sellChannels: 'value',
  servicesFee: 'value',
  roomName: 'value',
  aCityName: 'value',
  aCityId: 'value',
  overproofReason: 'text',
  remark: 'text',
  passengerList: [{ userId: 'value', userCnName: 'value' }],
  actTotalAmount: 'value',
  originalPrice: 'value',
  comPayAmount: 'value',
  personPayAmount: 'value',
  corpPayType: 'flag',
  isEmergency: 'flag',
  overApprovalFlg: 'flag',
  replaceUserId: 'value',
}

const privateBooking: Shape = { hotelOrderData: stay, orderCreate: bill }

/** Where the company pays, it wants to know why, and from which accounts. */
export const companyBooking: Shape = {
  hotelOrderData: {
    ...stay,
    isCostShare: 'flag',
    isFullyIncluded: 'flag',
    isChummage: 'flag',
    checkinTime: 'text',
    checkoutTime: 'text',
  },
  orderCreate: {
    ...bill,
    alipayType: 'value',
    isDifferentCity: 'value',
    reason: 'text',
    travelType: 'text',
    travelTypeId: 'text',
    ishareCostCenter: 'flag',
    billCostCenters: [{ costCenterId: 'value', costCenterDxmc: 'value', percentage: 'value' }],
  },
}

/** The accounts of its kind of trip. The hotel is asked beforehand without them. */
export const accounts: Shape = { orderCreateDetails: { costItemID: 'text', expenditureType: 'text' } }

const guest: Shape = { id: 'value', checkinerName: 'value', checkinerPhone: 'value', idNumber: 'value' }

/** Refuses a booking, and each check before it, by the name of what is missing. */
export function checkBooking(sent: Sent, { isPrivate = false } = {}): void {
  // Without options isPrivate is false, so a caller that says nothing gets the longer company
  // shape.
  checkShape(sent, isPrivate ? privateBooking : companyBooking)
  // The empty defaults let the reads below work when a half is undefined.
  const { hotelOrderData: data = {}, orderCreate = {} } = sent
  // Guests are looked at only when there is exactly one passenger; with none, with two or more, or
  // without a list, this check is skipped.
  if (orderCreate.passengerList?.length === 1) checkShape(data, { checkiners: [guest] })
  // Number lets 1 and '1' both match; a missing type becomes NaN, which equals nothing, so no
  // hours are asked for.
  if (Number(data.hotelRoomType) === 1)
    checkShape(data, { hourlyRoomDetail: { startTime: 'value', endTime: 'value' } })
}

/** Of a stay that goes back. */
export const refund: Shape = {
  id: 'value',
  orderNum: 'value',
  refundReason: 'value',
  refundReasonCode: 'text',
  refundRcExplain: 'text',
}
