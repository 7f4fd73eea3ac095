/*
 * Checks which badge text `cornerBadge` picks for bills whose codes come as numbers, as texts or
 * not at all.
 */
import { expect, it } from 'vitest'
import { cornerBadge, type BillState } from './corner-state'

// Flight status 20000 reads 待支付 with pay type 1, but 已预订 on the flight change without one, because
// a missing pay type is passed on as 0.
it.each<[string, BillState, string | undefined]>([
  ['application', { type: '10001', billStatus: 2 }, '审核中'],
  ['type as a number, status as a text', { type: 10001, billStatus: '2' }, '审核中'],
  ['on-site dispatch', { type: '10016', billStatus: 1 }, '已生效'],
  ['flight, to be paid by the traveller', { type: '10003', billStatus: '20000', corpPayType: 1 }, '待支付'],
  ['flight change without a pay type', { type: '10005', billStatus: '20000' }, '已预订'],
  ['flight in review', { type: '10003', billStatus: '40000', aprvStatus: 2, corpPersonType: 0 }, '审核中'],
  ['hotel, unpaid', { type: '10002', billStatus: '5', payStatus: '0', aprvStatus: 3 }, '待支付'],
  ['train for oneself', { type: '10004', billStatus: '1', aprvStatus: 2, corpPersonType: 1 }, '已出票'],
  ['unknown type', { type: '1', billStatus: 2 }, undefined],
  ['unknown status', { type: '10001', billStatus: 77 }, undefined],
  ['no status yet', { type: '10001', billStatus: null }, undefined],
])('%s', (_, state, text) => {
  expect(cornerBadge(state)?.text).toBe(text)
})
