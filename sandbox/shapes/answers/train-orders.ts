import { envelope, fields, inOrder, page, text, type Answers } from './notation.ts'

/** Lists give the order as its details do. */
const order = {
  ...fields(`
    id orderNum orignalNum orderType orderStatus aprvStatus comfirmStatus userId applyId source startDate endDate takeoffTime
    cabinName totalAmount payLastTimeSec
    changeOrderId refundOrderId aCityId dCityId reason idNumber passengerName passengerMobile replaceRankId replaceUserId
    alipayType isCostShare travelType travelTypeId reimburseType costItemID overproofReason isEmergency`),
  originalOrderCreate: fields('id'),
  orderData: text({
    ...fields(`
      trainNum orderStatus takeoffPort landingPort departureCityName departureStationName arrivalStationName takeoffTime
      landingTime lastTimeText`),
    passengerList: inOrder(fields('seatNo')),
  }),
}

/** An order that stands in the way of the one that is being made. */
const clash = {
  ...fields('id typeId passengerName dCityName aCityName startDate'),
  orderData: text(fields('takeoffTime landingTime')),
}

const refundPrices = fields('totalAmountO haveGorder totalAmountG changeFeeG checkRefundFeeT totalAmountT')

/** Tickets from the checks before a booking to their refund. */
export const trainOrders: Answers = {
  '/travel/train/checkTrainOrderBeforeSubmit': fields('code msg'),
  '/travel/train/checkTrainCityBeforeSubmitOrder': { ...fields('returnCode message'), data: clash },
  '/travel/train/checkTrainDateBeforeSubmitOrder': envelope(clash),
  '/travel/train/countTodayCancelTimes': fields('code data massage'),
  // By traveller.
  '/travel/train/countUsersWaitPayOrders': envelope('anything'),
  '/travel/train/submitTrainOrder': fields('code message'),
  '/travel/train/submitChangeTrainOrder': fields('code message'),
  '/travel/train/countSupplierOriginalOrder': envelope('value'),
  '/travel/train/payOrderForTmc': envelope(text(fields('status'))),
  '/travel/train/cancelOrderForTmc': envelope(text(fields('status'))),
  '/travel/train/getTrainOrderHistoryList': page(inOrder(order)),
  '/travel/train/getHistoryTrainOrderList': page(inOrder(order)),
  '/travel/train/findByTidForTrain': refundPrices,
  '/travel/train/findByTidForTrainArchive': refundPrices,
  '/travel/train/checkTicketRefund': envelope(fields('returnRate returnCost returnPrice')),
  '/travel/train/refundOrder': fields('code message'),
}
