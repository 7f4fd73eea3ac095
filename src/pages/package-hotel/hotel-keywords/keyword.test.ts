/*
 * Checks how a tapped entry or typed text becomes a search keyword, and what place `placeOf` makes
 * of it. Each row feeds an entry through `keywordOf` and names the query fields that must come
 * out; a last test does the same for typed words.
 */
import { expect, test } from 'vitest'
import { placeOf } from '@/components/hotel/search/place'
import { areaTypes, isTyped, keywordOf, ofKind, typedKeyword, type Entry } from './keyword'

// In the brand row the zone ids are `0` and `'0'`. Both count as unset, so the entry falls through
// to `hotelBrandIds` instead of becoming a district.
test.each<[string, Entry, object]>([
  [
    'a district',
    { name: '高新区', type: '4', districtZoneId: 12, districtId: 12 },
    { name: '高新区', districtId: 12, query: { keyword: '高新区', districtZoneId: 12 } },
  ],
  [
    'a zone of the list, whose group knows its kind',
    ofKind(areaTypes.business, [{ areaName: '滨江', areaId: '7' }])[0]!,
    { name: '滨江', query: { keyword: '滨江', businessZoneId: '7' } },
  ],
  [
    'a brand',
    { name: '云栖酒店', hotelBrandIds: '702', districtZoneId: 0, bussinessZoneId: '0' },
    { name: '云栖酒店', query: { keyword: '云栖酒店', hotelBrandIds: '702' } },
  ],
  [
    'a hotel',
    { name: '江畔酒店', type: '0', hotelId: 99, score: '4.6' },
    { name: '江畔酒店', query: { keyword: '江畔酒店', hotelName: '江畔酒店', centerPort: 99 } },
  ],
  [
    'a place',
    { name: '植物园', type: '10', latitude: '34.2', longitude: '108.9' },
    { name: '植物园', query: { keyword: '植物园', lat: '34.2', lon: '108.9', type: '10' } },
  ],
])('%s is looked for as what it is', (_, entry, place) => {
  const keyword = keywordOf(entry, '610100')
  expect(placeOf(keyword)).toMatchObject(place)
  expect(keyword.sqkey).toBe(`610100${keyword.areaName}`)
  expect(isTyped(keyword)).toBe(false)
})

test('typed words are taken as they are', () => {
  // The key becomes the text plus `keyword`, without the city, and `isTyped` looks for that ending
  // alone.
  const typed = typedKeyword("O'Neil 店", '610100')
  expect(typed).toMatchObject({ areaId: '', hotelName: "O'Neil 店", keyword: "O'Neil 店", type: '1' })
  expect(isTyped(typed)).toBe(true)
  expect(placeOf(typed)?.query).toMatchObject({ keyword: "O'Neil 店", hotelName: "O'Neil 店" })
})
