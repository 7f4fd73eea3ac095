/*
 * Gives the answers for looking up, cancelling and completing orders of different kinds. The four
 * lookups, current and archived, by order or by refund, share anyOrder from the records, so a
 * change there alters all of them. The lists of open orders build on a smaller local shape and add
 * what each needs.
 */
import { envelope, fields, inOrder, page, text, type Answers } from './notation.ts'
import { anyOrder } from './records/orders.ts'

/**
 * Spread into three answers, two of them paged. Names may wrap over lines because fields splits at
 * any whitespace and drops empty pieces: ' id typeId ' gives just id and typeId. Seats keep their
 * order, as a row holds nothing but seatNo.
 */
const openOrder = {
  ...fields(`
    id typeId orderType orderStatus croPayType aprvStatus dCityName aCityName hotelName roomName liveCount costType startDate endDate
    takeoffTime airlineName flightNum cabinName discount totalAmount realFee servicesFee
  `),
  passengerList: inOrder(fields('seatNo')),
}

/** Orders of every kind: to look at, to cancel, and those that still lack something. */
export const orders: Answers = {
  '/travel/orderCreate/findOrder': anyOrder,
  '/travel/orderArchiveQuery/findOrder': anyOrder,
  '/travel/orderCreate/findOOrderbyRefundId': anyOrder,
  '/travel/orderArchiveQuery/findOrderByRefundId': anyOrder,
  '/travel/orderCreate/cancelBill': envelope('value'),
  '/travel/orderCreate/cancelApproveTourismBill': envelope('value'),
  '/travel/orderCreate/changeRefundCheck': envelope({
    ...fields('refundType'),
    partialRefundDate: fields('date'),
  }),
  '/travel/orderCreate/countOtherSimilarOrder': envelope(fields('flight hotel train')),
  '/travel/home/getUnTravelOrder': page({ ...openOrder, ...fields('type') }),
  '/travel/home/getNoTravelTypeOrder': page({ ...openOrder, ...fields('type cid') }),
  '/travel/home/getNoTravelTypeOrderCount': 'value',
  '/travel/home/getNoTravelApplyOrder': {
    ...openOrder,
    ...fields('passengerName'),
    orderData: text({ checkiners: inOrder(fields('checkinerName')) }),
  },
  '/travel/home/updateOrderTravelType': fields('code message'),
  '/travel/travelApply/isRecuperationByOrderId': fields('result'),
  '/travel/travelApply/updateApplyIdByOrderId': envelope('value'),
}
