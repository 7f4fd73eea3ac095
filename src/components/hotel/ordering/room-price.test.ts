/*
 * Checks when a refused price counts as changed: the refusal alone doesn't tell, so the present
 * offer is compared with the booked total. A different or vanished price returns the reason, an
 * equal or unknown one rejects with it.
 */
import { expect, it, vi } from 'vitest'
import type { HotelBooking } from '@/api/records/hotel-booking'
import { Refused } from '@/api/refusal'
import { objectionToPrice } from './room-price'

/**
 * Hoisted, since the mock below is set up before the imports run.
 */
const [check, offer] = vi.hoisted(() => [vi.fn(), vi.fn()])
vi.mock('@/api', () => ({ default: { hotelOrderCheck: check, getHotelProductByProductId: offer } }))

const fine = { code: 200, data: null, message: '' }
const busy = { code: 500, data: null, message: '系统繁忙' }
/**
 * Has the same code as the busy answer, so only the offer can tell them apart.
 */
const dearer = { code: 500, data: null, message: '价格已变化' }

const offerAt = (...prices: number[]) => ({ dailyPrices: prices.map((price) => ({ price })) })
/**
 * Two nights at 300 match this total, whereas 300 and 360 make 660.
 */
const booking = { hotelOrderData: { totalAmount: 600 } } as HotelBooking

it.each<[string, object[], object | undefined, unknown]>([
  ['holds', [fine], undefined, undefined],
  ['holds, though the platform was busy', [busy, fine], undefined, undefined],
  ['has changed', [dearer, dearer], offerAt(300, 360), '价格已变化'],
  ['is gone with its room', [dearer, dearer], offerAt(), '价格已变化'],
  ['holds, while the platform stays busy', [busy, busy], offerAt(300, 300), new Refused('系统繁忙')],
  ['nobody can tell', [busy, busy], undefined, new Refused('系统繁忙')],
])('a price that %s', async (_, answers, now, objection) => {
  // One answer for each try; a second is needed only where the first is refused.
  for (const answer of answers) check.mockResolvedValueOnce(answer)
  offer.mockImplementation(async () => (now ? { code: 0, data: now } : Promise.reject(undefined)))
  // Turns a rejection into a value, so one table can hold both outcomes.
  expect(await objectionToPrice(booking).catch((failure: unknown) => failure)).toEqual(objection)
})
