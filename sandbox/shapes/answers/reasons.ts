import { fields, inOrder, type Answers } from './notation.ts'

/** Reasons that a company offers, in the order in which they are to be shown. */
export const reasons: Answers = {
  '/travel/flight/getReasonList': inOrder(fields('id paramValue')),
  '/travel/hotel/getHotelRefundReasonList': inOrder(fields('id paramValue value')),
  '/travel/train/getTrainReasonList': inOrder(fields('id paramValue value')),
}
