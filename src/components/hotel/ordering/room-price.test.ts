import { expect, it, vi } from 'vitest'
import type { HotelBooking } from '@/api/records/hotel-booking'
import { objectionToPrice } from './room-price'

const check = vi.hoisted(() => vi.fn())
vi.mock('@/api', () => ({ default: { hotelOrderCheck: check } }))

const fine = { code: 200, data: null, message: '' }
const busy = { code: 500, data: null, message: '系统繁忙' }
const dearer = { code: 500, data: null, message: '价格已变化' }

it.each([
  ['holds', [fine], undefined],
  ['holds, though the platform was busy', [busy, fine], undefined],
  ['has changed', [dearer, dearer], /^价格已变化/],
])('a price that %s', async (_, answers, objection) => {
  for (const answer of answers) check.mockResolvedValueOnce(answer)
  const found = await objectionToPrice({} as HotelBooking)
  if (objection) expect(found).toMatch(objection)
  else expect(found).toBeUndefined()
})
