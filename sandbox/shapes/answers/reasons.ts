import { fields, inOrder, sometimes, type Answers } from './notation.ts'

const reasonWithCode = { ...fields('id paramValue'), ...sometimes('value') }

/** Reasons that a company offers, in the order in which they are to be shown. */
export const reasons: Answers = {
  '/travel/flight/getReasonList': inOrder(fields('id paramValue')),
  '/travel/hotel/getHotelRefundReasonList': inOrder(reasonWithCode),
  '/travel/train/getTrainReasonList': inOrder(reasonWithCode),
}
