/*
 * Runs the sandbox's hotel endpoints as a logged-in phone would and checks searches, room prices,
 * the standard per rank, and favourites. The first four tests each call `start()` and work through
 * the helpers it returns, feeding ids from one answer into later requests. The last test needs no
 * phone: it freezes the clock and calls two date rules directly.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { dayFromNow } from './state/clock.ts'
import { isOver } from './rules/hotel-orders.ts'
import { canArrive } from './state/hotel-rooms.ts'
import { startSandbox } from './test-client.ts'

const SHANGHAI = '310100'
/**
 * Two nights, counted from today so that they stay in the future. The price test relies on there
 * being exactly two.
 */
const stay = { checkinDate: dayFromNow(5), checkoutDate: dayFromNow(7) }

/**
 * `lowestPrice` and `distance` can be null. Checks on them must rule that out first, because in
 * JavaScript `null <= 400` is true.
 */
interface Row {
  hotelId: string
  hotelName: string
  lowestPrice: number | null
  distance: number | null
  isSaleOut: number
  vipHotel: number
  stars: number
  districtZoneName: string
  businessZoneName: string
}

afterEach(() => vi.useRealTimers())

async function start() {
  const phone = (await startSandbox()).phone()
  await phone.logIn('lilan')
  const ask = async (path: string, query: object) => (await phone.post(`/travel/${path}`, query)).data
  // `more` is spread last, so a test can override the city, the dates or the paging.
  const search = async (more: object = {}) =>
    (await ask('hotel/searchHotel', { cityId: SHANGHAI, ...stay, pageIndex: 1, pageSize: 200, ...more }))
      .data as { hotels: Row[]; totalPage: number; totalRecord: number }
  const detail = (hotelId: string, more: object = {}) =>
    ask('hotelDetail/getHotelDetail', { hotelId, ...stay, ...more })
  const market = (demand: object) => phone.demand('hotels', demand)
  return { ask, search, detail, market }
}

test('hotels are found by what people look for', async () => {
  const { ask, search } = await start()
  const { data: zones } = await ask('hotel/queryShangQuanList', { cid: '1001', cityId: SHANGHAI })
  const [business, station] = [zones.business[1], zones.station[1].items[0]]
  const isNear = ({ distance }: Row) => distance !== null && distance <= 3000
  const wishes: [wish: object, isFitting: (hotel: Row) => boolean][] = [
    [
      { roomPriceStart: 1, roomPriceEnd: 400 },
      ({ lowestPrice }) => lowestPrice !== null && lowestPrice <= 400,
    ],
    [{ stars: '0,1,2' }, ({ stars }) => stars < 3],
    [{ sellChannels: '3' }, ({ vipHotel }) => vipHotel === 2],
    [{ businessZoneId: business.areaId }, ({ businessZoneName }) => businessZoneName === business.areaName],
    [
      { districtZoneId: zones.district[0].areaId },
      ({ districtZoneName }) => districtZoneName === zones.district[0].areaName,
    ],
    [{ hotelBrandIds: zones.brand[0].items[0].areaId }, ({ hotelName }) => hotelName.startsWith('江畔酒店')],
    [{ keyword: '江畔' }, ({ hotelName }) => hotelName.includes('江畔')],
    [{ hotelName: station.areaName }, isNear],
    [{ centerPort: station.areaId, keyword: station.areaName }, isNear],
  ]
  const all = await search()
  for (const [wish, isFitting] of wishes) {
    const { hotels } = await search(wish)
    // An empty result would pass the check below without proving anything, and one as long as the
    // full list could mean that the wish was ignored.
    expect(hotels.length, JSON.stringify(wish)).toBeGreaterThan(0)
    expect(hotels.length, JSON.stringify(wish)).toBeLessThan(all.hotels.length)
    expect(
      hotels.filter((hotel) => !isFitting(hotel)),
      JSON.stringify(wish),
    ).toEqual([])
  }
  const [wanted] = all.hotels
  expect((await search({ centerPort: wanted!.hotelId, keyword: wanted!.hotelName })).hotels).toEqual([wanted])
  expect(all.hotels.some(({ isSaleOut }) => isSaleOut)).toBe(true)
  expect(all.hotels.some(({ lowestPrice }) => lowestPrice === null)).toBe(true)

  // A full second page of 15 needs at least 30 hotels. In the expected order a null price counts
  // as 0, so it belongs at the end.
  const prices = (await search({ sortField: 'PRICE', sortAscOrDesc: 'DESC', pageSize: 15, pageIndex: 2 }))
    .hotels
  expect(prices).toHaveLength(15)
  expect(prices.map(({ lowestPrice }) => lowestPrice)).toEqual(
    prices.map(({ lowestPrice }) => lowestPrice).toSorted((a, b) => b! - a!),
  )
  const { data: found } = await ask('hotel/searchHotelKeyword', {
    cityId: SHANGHAI,
    keyword: '火车站',
    cid: '1001',
  })
  expect(new Set(found.map(({ type }: { type: string }) => type))).toEqual(new Set(['5', '12', '0']))
})

test('rooms cost each night what it costs, and are gone once they are', async () => {
  const { search, detail, market } = await start()
  const { hotels } = await search({ sellChannels: '1' })
  const { hotelId, lowestPrice } = hotels.find(({ isSaleOut }) => !isSaleOut)!
  const { rooms } = await detail(hotelId)
  const [{ products, lowestPrice: cheapest }] = rooms
  expect(cheapest).toBe(lowestPrice)
  const [{ dailyPrices, totalAmount, avgPrice, roomTypeId }] = products
  expect(dailyPrices).toHaveLength(2)
  // Nights of 300 and 340, for example, must give a total of 640 and an average of 320.
  expect([dailyPrices[0].price + dailyPrices[1].price, avgPrice * 2]).toEqual([totalAmount, totalAmount])

  await market({ soldOut: [roomTypeId], raise: 10 })
  // A sold-out room keeps its place in the list, without products, so index 1 is still the room to
  // compare with the earlier `rooms`.
  const [gone, next] = (await detail(hotelId)).rooms
  expect(gone).toMatchObject({ hadRoom: 0, products: [] })
  expect(next.products[0].totalAmount).toBeGreaterThan(rooms[1].products[0].totalAmount)
  await market({ perCity: 150, rates: 60 })
  expect((await search()).totalRecord).toBe(150)
  const rates = (await detail(hotelId)).rooms.flatMap((room: { products: object[] }) => room.products)
  expect(rates.length).toBeGreaterThan(50)

  const byTheHour = await detail(hotelId, { checkoutDate: stay.checkinDate, hotelRoomType: 1 })
  expect(byTheHour.rooms[1].products[0]).toMatchObject({ hourlyRoomDetail: { duration: 4 } })
  expect((await detail(hotelId, { checkinDate: dayFromNow(-2) })).rooms).toEqual([])
})

test('the standard follows city, district, season and rank', async () => {
  const { ask } = await start()
  // The fixed check-in date keeps the expected amounts from depending on the day the test runs;
  // `query` can replace it, as the season check does.
  const term = async (query: object) =>
    (
      await ask('hotel/getNewHotelTerm', {
        cid: '1001',
        cityId: SHANGHAI,
        checkinDate: '2026-04-10',
        ...query,
      })
    ).data
  const terms = async (query: object) => (await term(query)).map((row: { term: number }) => row.term)
  // Rank 31 gets 400 here. Below, another city makes it 300, a district 480, and `hotelRoomType` 1
  // makes it 200.
  expect(await terms({ rankIds: ['31', '32'] })).toEqual([400, 600])
  expect(await terms({ rankIds: ['31'], cityId: '530100' })).toEqual([300])
  expect(await terms({ rankIds: ['31'], districtId: `${SHANGHAI}13` })).toEqual([480])
  expect(await terms({ rankIds: ['31'], hotelRoomType: 1 })).toEqual([200])
  const seaside = { cityId: '370200' }
  const [{ startTime }] = (await ask('hotel/getCityHotSeasonDate', { cid: '1001', ...seaside })).result
  expect(await terms({ rankIds: ['31'], ...seaside, checkinDate: startTime })).toEqual([375])
  // Rank 31 comes first although 32 was asked for first. With a `cityTerm` of 480 against its term
  // of 400, `isChange` is 1; without `cityTerm` it is 0.
  expect(await term({ rankIds: ['32', '31'], cityTerm: 480 })).toMatchObject([
    { rankId: '31', isLowestTerm: 1, isChange: 1 },
    { rankId: '32', isLowestTerm: 0 },
  ])
  expect(await term({ rankIds: ['31'] })).toMatchObject([{ isChange: 0 }])
})

test('a favourite is marked once, found again, and only its owner drops it', async () => {
  const { ask, search } = await start()
  const [{ hotelId }] = (await search()).hotels as [Row]
  const own = { cid: '1001', userId: '2001' }
  const list = () => ask('hotelDetail/getHotelCollectList', { ...own, objectId: hotelId, dataSrc: '' })
  for (const _ of [1, 2])
    expect(await ask('hotelDetail/collectHotel', { ...own, objectId: hotelId })).toBe(true)
  // `toMatchObject` also compares the length of arrays, so marking the hotel twice must have left
  // a single entry.
  expect(await list()).toMatchObject([{ objectId: hotelId }])
  expect(await ask('hotel/getHotelLabel', own)).toMatchObject({ collectHotel: [hotelId] })
  const [{ id }] = await list()
  expect(await ask('hotelDetail/cancelCollectHotel', { id })).toBe(true)
  // The elements are awaited from left to right: the list is read first, then the second attempt
  // finds nothing to drop and gives false.
  expect([await list(), await ask('hotelDetail/cancelCollectHotel', { id })]).toEqual([[], false])
})

// Seen on 2 May, the night of the 1st can still be booked at 04:59 but not from 05:00, and the
// night of the 2nd is over from 18:00.
test.each([
  ['17:59', { canArrive: [false, true], isOver: [true, false] }],
  ['18:00', { canArrive: [false, true], isOver: [true, true] }],
  ['04:59', { canArrive: [true, true], isOver: [true, false] }],
  ['05:00', { canArrive: [false, true], isOver: [true, false] }],
])('at %s the night before and this one can be booked, and have been slept, or not', (time, expected) => {
  // The explicit offset pins the instant, whatever time zone the machine is in.
  vi.useFakeTimers({ now: Date.parse(`2026-05-02T${time}:00+08:00`) })
  const nights = ['2026-05-01', '2026-05-02']
  expect({ canArrive: nights.map(canArrive), isOver: nights.map(isOver) }).toEqual(expected)
})
