/*
 * Checks which booked orders new trip days would leave outside, and how strictly each one is held.
 * Every row sends a single order through ordersOutside with the shared trip and limits, then once
 * more with the limits unbound.
 */
import { expect, test } from 'vitest'
import { noDateLimits, ordersOutside, type BookedOrder } from './booked-orders'

/**
 * With the trip below, flights may lie from 05-01 to 05-05, hotels from 05-02 to 05-06 and trains
 * from 05-02 to 05-05, as the -1 counts as 0.
 */
const limits = {
  ...noDateLimits(),
  isBound: true,
  flightControl: '2',
  flightBefore: 1,
  hotelAfter: 1,
  trainBefore: -1,
}
const trip = { startDate: '2024-05-02', endDate: '2024-05-05' }
const flight = (startDate: string, orderStatus = '40000') => ({ typeId: 0, orderStatus, startDate })
const train = (startDate: string) => ({ typeId: 6, orderStatus: '1', startDate })
/**
 * Booked from 05-01 to 05-05: giving back 05-02 to 05-04 leaves the night of 05-01, a day too
 * early for a hotel.
 */
const refunded = (refundDate: string): BookedOrder => ({
  typeId: 1,
  orderStatus: '10',
  refundType: 'partRefund',
  startDate: '2024-05-01',
  endDate: '2024-05-05',
  refundDate,
})

// The last column: undefined for an order that isn't listed, otherwise its isStrongControl, true
// only for flights here.
test.each<[string, BookedOrder, boolean | undefined]>([
  ['a flight on the day before, which its kind allows', flight('2024-05-01 08:00'), undefined],
  ['a flight too early', flight('2024-04-30 08:00'), true],
  ['a train on the first day, whose kind allows less than none before', train('2024-05-02'), undefined],
  ['a flight that was cancelled', flight('2024-04-30 08:00', '30000'), undefined],
  ['a flight back a day later, which only hotels may', flight('2024-05-06'), true],
  ['a flight that waits for its approvers', { ...flight('2024-04-30', '20000'), aprvStatus: 2 }, true],
  ['a flight that they refused', { ...flight('2024-04-30', '20000'), aprvStatus: 3 }, undefined],
  ['a ticket whose change they refused', { ...flight('2024-04-30'), aprvStatus: 3, corpPersonType: 0 }, true],
  [
    'a room for which its guest still owes a part',
    { typeId: 1, orderStatus: '2', payStatus: 0, startDate: '2024-05-01', endDate: '2024-05-02' },
    false,
  ],
  [
    'a hotel that ends too late',
    { typeId: 1, orderStatus: '5', startDate: '2024-05-04', endDate: '2024-05-07' },
    false,
  ],
  ['a hotel whose first night remains', refunded('2024-05-02~2024-05-04'), false],
  ['a hotel whose first night was given back', refunded('2024-05-01,2024-05-02'), undefined],
  [
    'a car, which has no days of its own',
    { typeId: 7, orderStatus: '702', startDate: '2020-01-01' },
    undefined,
  ],
])('%s', (_, order, isStrong) => {
  expect(ordersOutside(trip, [order], limits).map(({ isStrongControl }) => isStrongControl)).toEqual(
    isStrong === undefined ? [] : [isStrong],
  )
  // Unbound limits end the search before any order is looked at.
  expect(ordersOutside(trip, [order], { ...limits, isBound: false })).toEqual([])
})
