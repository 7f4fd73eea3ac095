/*
 * Checks how hotels and chosen places become points on the map, and that those without usable
 * coordinates are left out.
 */
import { expect, test } from 'vitest'
import { marksOf, placePointOf } from './hotel-marks'

// An empty latitude becomes 0 and a missing longitude NaN; pointOf takes either for no position. A
// price of 0 leaves the label with the name alone.
test('hotels are marked with name and price, those without a position not at all', () => {
  const at = { latitude: '39.9', longitude: '116.4' }
  const hotels = [
    { hotelId: 1, hotelName: '江畔酒店', lowestPrice: 320, ...at },
    { hotelId: 2, hotelName: '云栖酒店', lowestPrice: 0, ...at },
    { hotelId: 3, hotelName: '竹里客栈', latitude: '', longitude: undefined },
  ]
  expect(marksOf(hotels)).toEqual([
    { id: 1, label: '江畔酒店\n￥320起', latitude: 39.9, longitude: 116.4 },
    { id: 2, label: '云栖酒店', latitude: 39.9, longitude: 116.4 },
  ])
})

// Only placePointOf converts; pointOf keeps a hotel's coordinates as they are.
test('a chosen place is moved into the system of the map', () => {
  const { latitude, longitude } = placePointOf({ lat: '39.90866', lon: '116.39763' })!
  expect([latitude.toFixed(4), longitude.toFixed(4)]).toEqual(['39.9150', '116.4040'])
  expect(placePointOf({ lat: '', lon: '116.4' })).toBeUndefined()
})
