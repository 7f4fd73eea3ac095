import { envelope, fields, page, perhapsEnvelope, sometimes, type Answers } from './notation.ts'

const bill = {
  ...fields('id no title type from to total status'),
  ...sometimes('info reason'),
  order: {
    ...fields('count price'),
    applies: fields('type fromCity toCity change status hotelName fromTime toTime price'),
  },
  allowance: {
    ...fields('day'),
    applies: { ...fields('city fromTime day info price'), ...sometimes('toTime') },
  },
}

/** Bills that finance has made of trips, and the trips that still wait for one. */
export const reimbursementBills: Answers = {
  '/travel/reimburse/getTravelReimburseTodoList': perhapsEnvelope(bill),
  '/travel/reimburse/getTravelReimburseDoneList': perhapsEnvelope(bill),
  '/travel/reimburse/getTripApplyList': perhapsEnvelope(fields('title change from to handler completed')),
  // Amounts by their names.
  '/travel/reimburse/travelReimbursement': perhapsEnvelope(
    page({
      ...fields('title from to total'),
      priceInfo: 'anything',
    }),
  ),
  '/travel/home/getReimburseUrl': envelope('value'),
}
