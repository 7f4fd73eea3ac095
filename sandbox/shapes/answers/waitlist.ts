import { envelope, fields, inOrder, page, perhapsEnvelope, type Answers } from './notation.ts'

/** Orders for seats that are sold out, each with several wishes. */
export const waitlist: Answers = {
  '/travel/train/getHbOrderSuccessRate': perhapsEnvelope(envelope(fields('trainNum cabin trainDate level'))),
  // Only the first is paid.
  '/travel/train/createHbOrder': envelope(inOrder(fields('orderNum prepayAmount lostTime'))),
  '/travel/train/getHbOrderList': perhapsEnvelope(
    envelope(
      page(
        inOrder({
          ...fields('orderNum hbOrderId orderStatus lostTime'),
          passengers: fields('passengerName'),
          tickets: fields('trainNum takeOffName landingName trainDate'),
        }),
      ),
    ),
  ),
  '/travel/train/getHbOrderDetail': perhapsEnvelope(
    envelope({
      ...fields(`
      orderNum orderStatus lostTime createDate realizeLimitTimeType ifRceiveWSeat applyId applyReason userCnName
      userCnNameMobile prepayAmount`),
      passengers: fields('passengerName passengerMobile idNumber'),
      tickets: inOrder(
        fields(
          'trainNum trainDate takeoffTime landingTime takeOffName landingName cabinName batchOrderStatus',
        ),
      ),
    }),
  ),
  '/travel/train/payHbOrder': fields('code message'),
  '/travel/train/cancelHbOrder': fields('code message'),
  '/travel/train/refundHbOrder': fields('code message'),
  '/travel/train/updateHbOrderRealizeLimitTime': fields('code message'),
}
