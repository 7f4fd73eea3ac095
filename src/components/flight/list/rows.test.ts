/*
 * Checks how the list folds flights sold under several numbers, marks the cheapest, sorts, filters
 * and adds tax. Flights are built from a number and seat prices, with the airline taken from the
 * number's first two characters.
 */
import { expect, test } from 'vitest'
import type { Flight } from '@/api/records/flight'
import { sorted } from '@/components/booking/results/use-results'
import { filterRows, toRows } from './rows'

const flight = (flightNum: string, prices: number[], more: Partial<Flight> = {}): Flight => ({
  flightNum,
  airline: flightNum.slice(0, 2),
  takeoffTime: '20260510083000',
  landingTime: '20260510104500',
  takeoffPort: 'PEK',
  landingPort: 'SHA',
  cabinInfos: prices.map((finallyPrice) => ({ cabin: 'Y', baseCabin: 'Y', discount: 100, finallyPrice })),
  ...more,
})
const shared = (by: string) => ({ shareFlag: 'Y', shareFlightNum: by })

test('what is sold under several numbers is one flight; the cheapest are marked', () => {
  const rows = toRows(
    [
      flight('QK2', [700], shared('YF1')),
      flight('QK3', [650], shared('YF1')),
      flight('YF1', [900, 680]),
      flight('QK4', [650], shared('ZZ9')),
      flight('LM5', []),
    ],
    false,
  )
  const line = ({ flightNum, price, isLowestPrice }: (typeof rows)[0]) =>
    `${flightNum} ${price}${isLowestPrice ? '!' : ''}`
  // ZZ9 isn't in the answer, so QK4 stands by itself, behind the flights that aren't shared. LM5
  // has no seats and thus no price.
  expect(rows.map(line)).toEqual(['YF1 680', 'LM5 undefined', 'QK4 650!'])
  expect(rows[0]!.children.map(line)).toEqual(['QK3 650!', 'QK2 700'])
  const byPrice = (isDescending: boolean) =>
    sorted(rows, ({ price }) => price, isDescending).map(({ flightNum }) => flightNum)
  // A row without a price stays last in both directions.
  expect([byPrice(false), byPrice(true)]).toEqual([
    ['QK4', 'YF1', 'LM5'],
    ['YF1', 'QK4', 'LM5'],
  ])

  // YF1 stays for the sake of its QK children, and is unfolded to show them; `toRows` had left it
  // folded.
  expect(filterRows(rows, { airline: ['QK'] }).map(({ flightNum }) => flightNum)).toEqual(['YF1', 'QK4'])
  expect(rows[0]!.isShowShareFlight).toBe(true)
})

test('abroad, a price has its tax in it', () => {
  // Prices may come as strings: these have to be added as numbers, not joined, and without a
  // binary remainder.
  const cabinInfos = [{ cabin: 'Y', baseCabin: 'Y', discount: 100, finallyPrice: '3000.1', tax: '415.2' }]
  expect(toRows([flight('QK1', [], { cabinInfos })], true)[0]!.price).toBe(3415.3)
})
