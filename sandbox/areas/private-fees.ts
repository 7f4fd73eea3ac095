/*
 * Handles company orders that travellers turn into private ones. The lists show the fees asked for
 * and the orders that can still be converted; conversion or a submitted request then acts on them.
 * The rules live in rules/private-fees.ts, and the handlers only check the request and wrap the
 * answer.
 */
import { asks, asksAs, envelope, needs, numberedPage, refused, type Area, type Member } from '../area.ts'
import { stayRecord, type StayOrder } from '../rules/recuperation-orders.ts'
import { askForFee, convert, convertible, feesIn, ofNumber } from '../rules/private-fees.ts'

/**
 * Shared by the paths for ordinary and recuperation orders. The shape is checked first, so
 * askForFee gets its ids, passengers and cost centres filled in.
 */
const submit = needs(
  {
    id: 'value',
    billTypeId: 'value',
    cid: 'value',
    passengerList: [{ userId: 'value', userCnName: 'value' }],
    billCostCenters: [{ costCenterId: 'value' }],
  },
  (sent: Parameters<typeof askForFee>[1], member: Member) => {
    // A returned text is the reason against it; nothing returned means that the request was
    // accepted.
    const refusal = askForFee(member, sent)
    return refusal ? refused(refusal) : envelope(null)
  },
)

/** Company orders that their travellers pay, in whole or in part. */
export const privateFees: Area = {
  members: {
    '/travel/personalPay/converPrivateOrderlist': asksAs(
      'userId',
      ['cid', 'pageNum', 'pageSize', 'searchType'],
      (query, member) => numberedPage(feesIn(member, query.searchType), query),
    ),
    '/travel/personalPay/personPrivateOrderlist': asksAs(
      'userId',
      ['cid', 'pageNum', 'pageSize'],
      (query, member) => numberedPage(convertible(member), query),
    ),
    '/travel/personalPay/convertCorpPayType': asksAs('userId', ['cid', 'corpPayType'], (query, member) =>
      envelope(convert(member, (query.orderNums ?? []) as string[], query.corpPayType === '1')),
    ),
    '/travel/personalPay/startOfficialToPrivateFlow': submit,
    '/travel/personalPay/startTourismOrderToPrivateFlow': submit,
    '/travel/personalPay/findRecuperationOrderListByOrderNum': asks(
      ['orderNum'],
      ({ orderNum }, member: Member) =>
        ofNumber(member, orderNum).map((order) => stayRecord(member, order as unknown as StayOrder)),
    ),
    '/travel/flight/findOrderListByOrderNum': asks(['orderNum'], ({ orderNum }, member: Member) =>
      ofNumber(member, orderNum),
    ),
  },
}
