import { expect, it, vi } from 'vitest'
import httpService from '@/api'
import type { Cabin, Flight } from '@/api/records/flight'
import { isOnSale } from './business'

vi.mock('@/api', () => ({ default: { checkPrice: vi.fn() } }))

it.each([
  [true, true],
  ['true', true],
  [1, true],
  [false, false],
  ['0', false],
  [undefined, false],
])('a seat whose price check says %j is on sale: %j', async (status, expected) => {
  vi.mocked(httpService.checkPrice).mockResolvedValue({ code: 0, message: '', data: { status } } as never)
  expect(await isOnSale({} as Cabin, {} as Flight)).toBe(expected)
})
