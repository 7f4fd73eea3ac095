/*
 * Pins which amount a trip shows: the 520 really paid only where its traveller pays and that fee
 * isn't 0, otherwise the price of 560.
 */
import { expect, it } from 'vitest'
import { paidFor } from './paid-by'

it.each<[string, Parameters<typeof paidFor>[0], number]>([
  ['the company: the price', { corpPayType: 0, realFee: 520, totalAmount: 560 }, 560],
  ['its traveller: what he has really paid', { corpPayType: 1, realFee: 520, totalAmount: 560 }, 520],
  [
    'its traveller, of whom that is not known: the price',
    { corpPayType: 1, realFee: 0, totalAmount: 560 },
    560,
  ],
])('a trip is paid by %s', (_, trip, amount) => {
  expect(paidFor(trip)).toBe(amount)
})
