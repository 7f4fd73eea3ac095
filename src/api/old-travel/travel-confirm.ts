import { body, calls, envelope, resultEnvelope } from '../calls'

/** What travellers confirm after a trip: the trip, its subsidies, its orders. */
export const travelConfirmService = calls('/travel/', {
  getTravelApplyList: body({}, 'travelApply/getTravelApplyList'),
  getConfirmOrderList: body({}, 'orderCreate/getConfirmOrderList'),
  getConfirmedDetail: resultEnvelope('travelApply/confirmedDetail'),
  confirmTravelApply: resultEnvelope('travelApply/confirmTravelApply'),
  getAdditionalApplyPage: resultEnvelope('travelApply/getAdditionalApplyPage'),
  confirmedAdditionalDetail: resultEnvelope('travelApply/confirmedAdditionalDetail'),
  confirmAdditionalApply: resultEnvelope('travelApply/confirmAdditionalApply'),
  updateOrderConfirm: envelope('orderCreate/updateOrderConfirm'),
  getOrderConfrimPelList: body({}, 'orderCreate/getOrderConfrimPelList'),
  orderConfirmPel: envelope('orderCreate/orderConfirmPel'),
})
