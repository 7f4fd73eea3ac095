import {
  envelope,
  fields,
  inOrder,
  page,
  perhapsEnvelope,
  sometimes,
  text,
  type Answers,
} from './notation.ts'

/** Lists give what a change of the ticket goes by; some also what the page of the order shows. */
const order = {
  ...fields(`
    id orderNum orignalNum orderType orderStatus comfirmStatus applyId source startDate takeoffTime
    changeOrderId refundOrderId aCityId dCityId reason idNumber passengerName passengerMobile replaceRankId replaceUserId
    alipayType isCostShare travelType travelTypeId reimburseType costItemID overproofReason isEmergency totalAmount
    payLastTimeSec`),
  ...sometimes('aprvStatus corpPersonType userId endDate cabinName'),
  originalOrderCreate: fields('id'),
  orderData: text({
    ...fields('trainNum takeoffPort landingPort departureCityName arrivalStationName'),
    ...sometimes('orderStatus departureStationName takeoffTime landingTime lastTimeText'),
    passengerList: sometimes(inOrder(fields('seatNo'))),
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
  '/travel/train/countSupplierOriginalOrder': perhapsEnvelope(envelope('value')),
  '/travel/train/payOrderForTmc': envelope(text(fields('status'))),
  '/travel/train/cancelOrderForTmc': envelope(text(fields('status'))),
  '/travel/train/getTrainOrderHistoryList': page(inOrder(order)),
  '/travel/train/getHistoryTrainOrderList': page(inOrder(order)),
  '/travel/train/findByTidForTrain': refundPrices,
  '/travel/train/findByTidForTrainArchive': refundPrices,
  '/travel/train/checkTicketRefund': envelope(fields('returnRate returnCost returnPrice')),
  '/travel/train/refundOrder': fields('code message'),
}
