/*
 * Checks that a new search takes its station codes from the ticket, whether they stand in its JSON
 * text or on the order itself.
 */
import { expect, test } from 'vitest'
import type { TrainOrder } from '@/api/records/train-order'
import { searchFor } from './ticket'

const stations = { takeoffPort: 'BJP', landingPort: 'SHH' }

test.each([{ orderData: JSON.stringify(stations) }, stations])(
  'another train is looked for between the stations of the ticket: %o',
  (told) => {
    // The city ids differ from the codes, so falling back to them would show.
    const order = { id: 1, dCityId: 10, aCityId: 20, ...told } as TrainOrder
    const { from, to } = searchFor({ order, passenger: { userId: 1 } }, '2027-01-06')
    expect([from.code, to.code]).toEqual(['BJP', 'SHH'])
  },
)
