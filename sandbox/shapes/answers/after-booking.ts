import { envelope, fields, perhapsEnvelope, text, type Answers } from './notation.ts'

/** Orders that have been made: their pictures, their confirmation, and bills that have run out. */
export const afterBooking: Answers = {
  'GET /travel/travelApply/checkApplyOrderIsConfirmed/{id}': fields('code result'),
  '/travel/travelApply/countCompanyBillItemByOrderNum': perhapsEnvelope(envelope('value')),
  '/travel/travelApply/countPersonalByOrderNum': perhapsEnvelope(envelope('value')),
  '/travel/orderCreate/updateConsumeModelOrder': envelope('value'),
  '/travel/viruzoraz/getIsExsitPicture': 'value',
  '/travel/travelApply/getScreenShot': envelope('value'),
  '/travel/orderCreate/closeNoTicketOrExpireBill': fields('message'),
  '/travel/api/qarn/closeNoTicketOrExpireBill': envelope(text(fields('message'))),
}
