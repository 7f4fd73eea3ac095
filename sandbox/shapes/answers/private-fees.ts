import { envelope, fields, page, perhapsEnvelope, sometimes, text, type Answers } from './notation.ts'

const order = {
  ...fields(`
    id typeId orderType orderNum isCostShare corpPersonType dCityName aCityName hotelName startDate endDate
    takeoffTime hotelRoomType hourRoomStartTime hourRoomEndTime passengerName totalAmount personPayAmount`),
  billCostCenters: fields('costCenterId costCenterName|costCenterDxmc percent|percentage userId'),
  orderData: text({ checkiners: fields('checkinerName') }),
}

/** Fees that the company doesn't bear, and bookings that people take over themselves. */
export const privateFees: Answers = {
  '/travel/personalPay/converPrivateOrderlist': perhapsEnvelope(
    page({
      ...order,
      ...fields('applyId checkChangeFee checkRefundFee aprvstatus corpPersonStatus'),
    }),
  ),
  '/travel/personalPay/personPrivateOrderlist': perhapsEnvelope(
    page({
      ...order,
      ...fields('aprvStatus corpPayType orderStatus payStatus'),
    }),
  ),

  // All orders of one number: the booking, its changes and refunds, and those of colleagues who travel along.
  '/travel/flight/findOrderListByOrderNum': {
    ...fields('id applyId orderType corpPersonStatus totalAmount servicesFee checkChangeFee checkRefundFee'),
    ...sometimes('replaceUserId'),
  },
  '/travel/personalPay/findRecuperationOrderListByOrderNum': perhapsEnvelope(
    fields(`
    id travelApplyId orderType corpPersonStatus totalAmount servicesFee refundAmount`),
  ),

  // Names the orders that stay as they are.
  '/travel/personalPay/convertCorpPayType': envelope('value'),
  '/travel/personalPay/startOfficialToPrivateFlow': fields('code message'),
  '/travel/personalPay/startTourismOrderToPrivateFlow': fields('code message'),
}
