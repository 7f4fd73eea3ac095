/*
 * Describes what the calls around hotel bookings answer, refunds and reviews included. index.ts
 * loads the exported table and puts POST before each path, as none here starts with GET; a path
 * that another file also claims makes it throw at load. Some calls give a bare code and message,
 * others wrap their data in the envelope. Both order lists share one row shape, so a field added
 * to it reaches both.
 */
import { envelope, fields, inOrder, page, sometimes, text, type Answers } from './notation.ts'

/**
 * Some names stand on two levels. hotelName and endDate are plain fields of the row and again of
 * orderData, which needs its own shape because it travels as JSON text. source and sellChannels
 * are promised only inside that text; on the row they are marked as sometimes there.
 */
const order = {
  ...fields(`
    id orderNum typeId userId orderStatus aprvStatus payStatus corpPersonType personPayAmount totalAmount refundType
    hotelName roomName hotelRoomType startDate endDate liveCount hourRoomStartTime hourRoomEndTime passengerName`),
  ...sometimes(
    'orignalNum orderType applyId source sellChannels comfirmStatus refundOrderId aCityId aCityName',
  ),
  orderData: text({
    ...fields(`
      bookedName bookedPhone contactName contactPhone contactEmail emergencyResaon hotelId hotelName hotelPhone
      roomTypeId productId productType roomName cname sellChannels source hotelRoomType checkinDate checkoutDate endDate
      cancelRule canCancel isCostShare`),
    checkiners: inOrder(fields('checkinerName checkinerPhone idNumber')),
  }),
}

/** Stays from the checks before a booking to the guest's opinion. */
export const hotelOrders: Answers = {
  '/travel/hotel/hotelOrderCheck': fields('code message'),
  '/travel/hotel/createBeforeCheck': fields('code message'),
  '/travel/hotel/submitOrderBatch': envelope('value'),
  '/travel/hotel/submitPrivateOrderBatch': envelope('value'),
  '/travel/hotel/getHotelProductByProductId': { dailyPrices: fields('price') },
  '/travel/orderCreate/hotelorderlist': page(inOrder(order)),
  '/travel/hotel/getHistoryHotelOrderList': page(inOrder(order)),
  '/travel/orderCreate/cancelOrderBillPerson': fields('code message'),
  '/travel/hotel/getH5LoginParam': envelope('value'),
  '/travel/hotel/refundHotel': fields('code message'),
  '/travel/hotel/refundHotelBatch': fields('id code message'),
  '/travel/hotelEvaluate/getEvaluateByOrderNums': envelope(fields('orderNum isReview')),
  '/travel/hotelEvaluate/getEvaluate': envelope(fields('appraise score createTime imagesList')),
  '/travel/hotelEvaluate/uploadPic': envelope(fields('message')),
  '/travel/hotelEvaluate/addEvaluate': fields('code message'),
}
