/*
 * Follows a hotel search from the chosen city or keyword, through `cityOf`, `placeIn` and
 * `placeOf`, into the fields that `hotelQuery` asks for, under the limit `judge` finds from ranks
 * and shared rooms. It also checks the text about a hotel's position and the list of recent
 * searches. Fixtures are shared between tables, and a row's changes are spread into copies. The
 * session is mocked because both the query and the storage key take the user from it.
 */
import { expect, test, vi } from 'vitest'
import type { HotelKeyword, HotelTerm } from '@/api/records/hotel'
import { judge, NO_LIMIT } from '../nightly-standard'
import { placeOf } from './place'
import { recentHotels, textOfRecent } from './recent-hotels'
import { whereabouts } from '../list/row-facts'
import { cityOf, hotelQuery, placeIn, type HotelFilter, type HotelSearch } from './search'

vi.mock('@/session', () => ({ loginContext: () => ({ userId: '1', loginOrgId: 'c', loginOrgName: '公司' }) }))

/**
 * With type 1, a `districtZoneId` of 12 keeps the city's id, 320500; without one, the town's own
 * code, 320583, is used.
 */
const kunshan = { name: '昆山', code: '320583', cityName: '苏州', cityCode: '320500', type: 1 }
test.each([
  ['as a part of its city', { ...kunshan, districtZoneId: 12 }, ['320500', '苏州', 12, '昆山']],
  ['by itself, where nobody names its district', kunshan, ['320583', '昆山', undefined, undefined]],
])('hotels in a town are looked for %s', (_, town, place) => {
  const { cityId, cityName, districtId, districtName } = cityOf(town)
  expect([cityId, cityName, districtId, districtName]).toEqual(place)
})

const chengdu = { cityName: '成都', cityCode: '510100' }
// A `bussinessZoneId` makes `placeIn` pass areaType 400, which `placeOf` turns into
// `businessZoneId`. Types 0 and 1 give no place, even where a district is named.
test.each([
  [
    'a quarter',
    { ...chengdu, name: '春熙路', type: 3, bussinessZoneId: 77 },
    { businessZoneId: 77, keyword: '春熙路' },
  ],
  ['a city', { ...chengdu, name: '成都', type: 0 }, undefined],
  ['a town', { ...kunshan, districtZoneId: 12 }, undefined],
])('the list of cities may hold %s', (_, chosen, query) => {
  expect(placeIn(chosen)?.query).toEqual(query)
})

const search: HotelSearch = {
  city: { cityId: '310100', cityName: '上海' },
  checkinDate: '2026-05-10',
  checkoutDate: '2026-05-12',
  personList: [{ userId: '1', userCnName: '李岚', rankId: '31' }],
  isHotelBook: false,
}
const filter: HotelFilter = { isWithinStandard: false, brands: [], facilities: [], channels: [] }
/**
 * The rank is a number here but a string in the person; the 400 expected below needs `judge` to
 * match them all the same.
 */
const standard = judge([{ rankId: 31, term: '400' }], search.personList, [])
const chosen = (more: Partial<HotelKeyword>) =>
  placeOf({ sqkey: '', cityId: '310100', areaName: '', keyword: '外滩', ...more })

const point = { lat: '31.2', lon: '121.4' }
const nearBund = chosen({ latitude: point.lat, longitude: point.lon, type: '6' })
// A price up to 300 under a standard of 400 asks for 300, the lower of the two. An unset sort
// becomes DISTANCE where the place has a point, while `near` without one falls back to DEFAULT.
// `placeOf` has no entry for areaType 500, so that id goes out as `centerPort`.
test.each<[string, Partial<HotelSearch>, Partial<HotelFilter>, object]>([
  [
    'anything',
    {},
    {},
    { roomPriceStart: 1, roomPriceEnd: 10_000, sortField: 'DEFAULT', checkoutDate: '2026-05-12' },
  ],
  ['what the standard allows', {}, { isWithinStandard: true }, { roomPriceEnd: 400, fuHeChaiBiao: true }],
  [
    'even less than that',
    {},
    { isWithinStandard: true, price: { from: 150, to: 300 }, sort: 'dear' },
    { roomPriceStart: 150, roomPriceEnd: 300, sortField: 'PRICE', sortAscOrDesc: 'DESC' },
  ],
  ['near a place', { place: nearBund }, { radius: 500 }, { ...point, radius: 500, sortField: 'DISTANCE' }],
  ['near nothing', {}, { radius: 500, sort: 'near' }, { sortField: 'DEFAULT' }],
  ['a brand', { place: chosen({ areaId: '701', areaType: '200' }) }, {}, { hotelBrandIds: '701' }],
  ['a zone', { place: chosen({ areaId: '5', areaType: '400' }) }, {}, { businessZoneId: '5' }],
  [
    'one hotel',
    { place: chosen({ areaId: '310100001', areaType: '500', hotelName: '江畔' }) },
    {},
    { centerPort: '310100001', hotelName: '江畔' },
  ],
  [
    'brands, and what a house offers',
    {},
    { brands: ['701', '702'], facilities: ['102'], channels: ['1', '3'] },
    { hotelBrandIds: '701,702', facilitiesCodes: '102', sellChannels: '1,3' },
  ],
  ['a few hours', { isHourRoom: true }, {}, { hotelRoomType: 1 }],
])('the platform is asked for %s', (_, part, wishes, asked) => {
  const query = hotelQuery({ ...search, ...part }, { ...filter, ...wishes }, standard)
  expect(query).toMatchObject(asked)
  expect(query.checkiner).toMatchObject({ userId: '1', chaibiaodiscount: 400 })
})

const terms: HotelTerm[] = [
  { rankId: '31', term: 400, rankOverStandardControl: '0' },
  { rankId: 32, term: '600.5', rankOverStandardControl: '1' },
  { rankId: 33, term: '0' },
]
/**
 * The index becomes the `userId`, which the last column of the next table refers to. Rank 99 is
 * missing from `terms` and rank 33 has a term of 0: two ways to have no limit.
 */
const [lan, wang, chen, sun] = ['31', '32', '99', '33'].map((rankId, at) => ({
  userId: at,
  userCnName: `${at}`,
  rankId,
}))
const pair = (p1: object, p2: object, checked = true) => ({
  key: '',
  p1: { ...p1, name: '客人' },
  p2: { ...p2, name: '客人' },
  totalStandard: 0,
  checked,
})
// Two who share add up: 400 + 600.5 = 1000.5. The unchecked room would come to 400 + 400 = 800 and
// be the stricter one, so 1000.5 shows that it is left out.
test.each([
  ['the strictest counts', [wang!, lan!], [], 400, 0],
  ['a rank without a standard has no limit', [chen!], [], NO_LIMIT, 2],
  ['nor has one whose standard is 0', [sun!], [], NO_LIMIT, 3],
  ['nor does it loosen that of others', [chen!, wang!], [], 600.5, 1],
  ['who shares a room adds up', [lan!, wang!], [pair(lan!, wang!)], 1000.5, 0],
  ['who has no limit alone has none in a shared room', [chen!, sun!], [pair(chen!, sun!)], NO_LIMIT, 3],
  ['nor has his or her colleague there', [lan!, sun!], [pair(lan!, sun!)], NO_LIMIT, 0],
  [
    'a room that is not booked counts no more',
    [lan!, wang!],
    [pair(lan!, lan!, false), pair(lan!, wang!)],
    1000.5,
    0,
  ],
])('%s', (_, people, rooms, amount, userId) => {
  const found = judge(terms, people, rooms)
  expect([found.amount, found.checkiner?.userId]).toEqual([amount, userId])
})

// Values of an earlier judgement come in with the people and must be replaced: the shares of 50
// give way to 400 / 1000.5, rounded to 40%, and the remaining 60%.
test('what was true of another city or day holds no longer', () => {
  const before = { chaibiaoDiscount: 300, rankOverStandardControl: 1 }
  const mates = [lan!, wang!].map((one) => ({ ...one, name: one.userCnName, costPercentage: 50 }))
  const { people, rooms } = judge(terms, [{ ...chen!, ...before }], [pair(mates[0]!, mates[1]!)])
  expect(people[0]).toMatchObject({ chaibiaoDiscount: undefined, rankOverStandardControl: undefined })
  expect([rooms[0]!.p1.percent, rooms[0]!.p2.percent]).toEqual(['40%', '60%'])
})

// The zones stand in where the distance is unknown, or where the place has no point, as with a
// brand.
test.each([
  [1234.6, nearBund, '距外滩直线1.2公里'],
  [999, { ...nearBund!, isHere: true }, '距您999米'],
  [undefined, nearBund, '陆家嘴 世纪公园'],
  [1234.6, undefined, '陆家嘴 世纪公园'],
  [1234.6, chosen({ areaId: '701', areaType: '200' }), '陆家嘴 世纪公园'],
])('%s metres from %o', (distance, place, text) => {
  const row = { hotelId: 1, hotelName: '', distance, businessZoneName: '陆家嘴、世纪公园' }
  expect(whereabouts(row, place)).toBe(text)
})

test('a search that is repeated keeps its place among the recent ones', () => {
  const recent = recentHotels('-hotelSearchData')
  const part = { ...search.city, districtId: '9', districtName: '浦东新区' }
  const searches = [{ city: part, place: nearBund }, { city: part }, { city: search.city }]
  // The first search is added again last; its `ckey` is already stored, so it stays the oldest and
  // is read at the end.
  for (const one of [...searches, searches[0]!]) recent.add(one)
  expect(recent.read().map(textOfRecent)).toEqual(['上海', '浦东新区', '外滩（浦东新区）'])
})
