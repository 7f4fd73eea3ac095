import { envelope, fields, page, resultEnvelope, type Answers } from './notation.ts'

/** What people pay themselves, at the cashier or on the phone, and what they have ordered from partners. */
export const payments: Answers = {
  '/travel/cashier/queryPayOrderByCode': resultEnvelope(
    fields('payOrderNum amount subjectTitle payStatus cashierUrl redirectUrl'),
  ),
  '/travel/rest/v1/pay/h5Pay': resultEnvelope(fields('message h5PayUrl')),
  // `info` is for the phone's own payment, the address for the cashier.
  '/travel/rest/v1/pay/app': resultEnvelope(fields('info message h5PayUrl')),

  '/travel/information/getTmcActivityOrderList': envelope(
    page(
      fields(`
        id orderNum productName orderStatus bookedTime startDate travelCount totalAmount detailUrl articleUrl`),
    ),
  ),
}
