/*
 * Checks which position `openMap` stores for the map page: the order's own, or the one looked up
 * when the order has none or says 0. Navigation is mocked, so the stored record is what gets
 * compared.
 */
import { expect, test, vi } from 'vitest'
import { readStorage } from '@/platform/storage'
import { findPoint } from '@/utils/location'
import { openMap } from './open-map'

vi.mock('@/utils/location')
vi.mock('@/platform/navigation', () => ({ pageNav: { navigateTo: vi.fn() } }))

test.each([
  ['told by its order', { baiduLat: '31.2', baiduLon: '121.5' }, ['31.2', '121.5']],
  ['0, as suppliers write who know none', { baiduLat: 0, baiduLon: 0 }, ['39.9', '116.4']],
  ['missing', {}, ['39.9', '116.4']],
])('a hotel shows on the map where its position is %s', async (_, position, shown) => {
  // This point is converted before it is stored; rounding to one decimal keeps the small shift out
  // of the comparison.
  vi.mocked(findPoint).mockResolvedValue({ lat: 39.90866, lng: 116.39763 })
  await openMap({ hotelName: '江畔酒店', address: '人民路1号', ...position }, { city: '北京' })
  const { latitude, longitude } = readStorage<Record<string, number>>('hotelDetail')!
  expect([latitude, longitude].map((degrees) => Number(degrees).toFixed(1))).toEqual(shown)
})
