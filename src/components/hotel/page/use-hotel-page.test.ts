/*
 * Drives the hotel page from opening to booking against a mocked server, and reads the outcome
 * from what is chosen and from the parameters of the last navigation. The cases cover standards
 * that arrive late or not at all, several guests under different rules, a stay changed in
 * mid-booking, rooms by the hour and people who pay for themselves. Implementations of the mocks
 * outlast a test, so each one sets the standards and settings that it depends on.
 */
import { afterEach, expect, test, vi } from 'vitest'

/**
 * Hoisted, because the mock of the API needs it before the page is imported. The calls without an
 * implementation get theirs in the tests.
 */
const server = vi.hoisted(() => ({
  getHotelDetail: vi.fn(async () => ({ code: 0, data: { hotelName: '江畔酒店' } })),
  getCityHotSeasonDate: vi.fn(async () => ({ code: 0, data: [] })),
  getRankById: vi.fn(async () => ({ code: 0, data: { isApplyRelation: 0 } })),
  getNewHotelTerm: vi.fn(),
  getSystemParameters: vi.fn(),
}))
vi.mock('@/api', () => ({ default: server }))

import type { HotelOrderEntry, HotelRoomEntry } from '@/api/records/hotel-booking'
import { setClock } from '@/platform/clock'
import { pageNav } from '@/platform/navigation'
import { companyHotels, type HotelKind } from '../kind'
import { useHotelPage } from './use-hotel-page'

/**
 * Booking ends in this recorded call instead of a real change of page; its params are what the
 * next page would receive.
 */
const navigateTo = vi.spyOn(pageNav, 'navigateTo').mockResolvedValue()
afterEach(() => {
  // Forgets the calls but keeps the implementations. Without it, the test that expects no
  // navigation would see those of earlier tests.
  vi.clearAllMocks()
  setClock()
})

/**
 * At 1128 on average the room lies far above the 400 of the usual standard.
 */
const [room, product] = [
  { roomName: '标准大床房', products: [] },
  { productId: 1, avgPrice: 1128, dailyPrices: [] },
]
const standard = { code: 0, data: [{ rankId: 31, term: 400 }] }
const settings = {
  code: 0,
  data: ['HOTEL_MANDATORY_CONTROL', 'IS_OVER_STANDARD_SELF_PAY'].map((paramName) => ({
    paramName,
    paramValue: 'true',
  })),
}

/**
 * Opens a page with one guest for each rank, numbered from 1, and waits until it has started. The
 * dates lie far ahead so that the stay isn't over; tests that depend on the hour set the clock
 * themselves.
 */
async function openHotel(
  entry: Partial<HotelRoomEntry> = {},
  rankIds = [31],
  steps: HotelKind['steps'] = [],
  kind = companyHotels,
) {
  const page = useHotelPage(
    {
      ...entry,
      hotelObjToDetail: { hotelId: 7, hotelName: '江畔酒店' },
      hotelFilterParamToDetail: {
        checkinDate: '2099-03-01',
        checkoutDate: '2099-03-02',
        personList: rankIds.map((rankId, at) => ({ userId: at + 1, userCnName: '李岚', rankId })),
      },
    },
    { ...kind, steps },
    { areRoomsAll: true },
  )
  await page.start()
  return page
}

test.each(['getNewHotelTerm', 'getSystemParameters'] as const)(
  'a dear room is judged, however late or lost %s is',
  async (call) => {
    server.getNewHotelTerm.mockResolvedValue(standard)
    server.getSystemParameters.mockResolvedValue(settings)
    // Fetched before the reset below, which would wipe out the answer that is to arrive late.
    const answer = await server[call]()
    // Two losses make the first choice fail; after them the answer comes 50 ms late, so the second
    // choice has to wait for it rather than go on without a standard.
    server[call].mockReset().mockRejectedValueOnce(undefined).mockRejectedValueOnce(undefined)
    server[call].mockImplementation(() => new Promise((resolve) => setTimeout(resolve, 50, answer)))

    const page = await openHotel()
    await expect(page.choose(room, product)).rejects.toBeUndefined()
    // A choice that couldn't be judged must not leave a room that can be booked.
    expect(page.chosen).toBeUndefined()

    await page.choose(room, product)
    await page.book()
    const { hotelRoom, filterParams } = navigateTo.mock.lastCall![0].params as HotelOrderEntry
    // 1128 is above 400, and the settings let the traveller pay the rest.
    expect(hotelRoom).toMatchObject({ isOverStandar: true, isOverStandarSelfPay: true })
    expect(filterParams.checkiner).toMatchObject({ userId: 1, chaibiaodiscount: 400 })
  },
)

test('without the calendar of seasons, and in a part of the city with a standard of its own, a room can be had', async () => {
  server.getNewHotelTerm.mockResolvedValue(standard)
  server.getSystemParameters.mockResolvedValue(settings)
  // Holds for one call only, so later tests get the plain hotel again. The cast is needed because
  // the mock's type knows just the name.
  server.getHotelDetail.mockResolvedValueOnce({ code: 0, data: { districtZoneName: '静安区' } } as never)
  server.getCityHotSeasonDate.mockRejectedValueOnce(undefined).mockRejectedValueOnce(undefined)
  const page = await openHotel({ lowestTerm: 300 })
  await page.choose(room, product)
  expect(page.chosen).toBeDefined()
  await page.openStandards()
  // The district of the hotel itself stands in place of the city, though the search named neither.
  expect(navigateTo.mock.lastCall![0].params).toMatchObject({ cityInfo: { cityName: '静安区' } })
})

test('who may not go above his or her standard does not do so beside a colleague who may', async () => {
  // The higher amount goes with the stricter rule: control 1 forbids going above 1000, control 0
  // allows going above 400.
  const [strict, free] = [
    { rankId: 31, term: 1000, rankOverStandardControl: 1 },
    { rankId: 32, term: 400 },
  ]
  server.getNewHotelTerm.mockResolvedValue({
    code: 0,
    data: [strict, { ...free, rankOverStandardControl: 0 }],
  })
  server.getSystemParameters.mockResolvedValue(settings)
  const page = await openHotel({}, [31, 32])
  // 1128 exceeds both standards, so the ban on the first guest decides.
  await page.choose(room, product)
  expect(page.chosen).toBeUndefined()
  // 900 exceeds only the 400 of the guest who may go above it, and stays within the other's 1000.
  await page.choose(room, { ...product, avgPrice: 900 })
  expect(page.chosen).toBeDefined()
})

test('a room that was chosen for other nights has to be chosen again', async () => {
  server.getNewHotelTerm.mockResolvedValue(standard)
  server.getSystemParameters.mockResolvedValue(settings)
  let answer = () => {}
  // Keeps the booking waiting at its step until answer is called; before the question is asked,
  // answer does nothing.
  const question = () => new Promise<undefined>((resolve) => (answer = () => resolve(undefined)))
  const page = await openHotel({}, [31], [question])
  await page.choose(room, product)
  expect(page.chosen).toBeDefined()
  const booking = page.book()
  // The nights change while the step is still open, which has to drop the chosen room.
  await page.changeStay({ checkinDate: '2099-03-02', checkoutDate: '2099-03-03' })
  expect(page.chosen).toBeUndefined()
  answer()
  await booking
  // Even with the step answered, the booking must not carry the old room on to the next page.
  expect(navigateTo).not.toHaveBeenCalled()
})

test.each([
  ['19:59', true],
  ['20:01', false],
])('at %s a room until midnight can be had for four hours: %j', async (time, isOffered) => {
  // Four hours from 19:59 end a minute before midnight, from 20:01 a minute after it, when the
  // room is no longer to be had.
  setClock(new Date(`2099-03-01T${time}+08:00`))
  server.getNewHotelTerm.mockResolvedValue(standard)
  server.getSystemParameters.mockResolvedValue(settings)
  const page = await openHotel({ isHourRoom: true })
  const hours = { duration: '4', hourlyRoomStartTime: '08:00', hourlyRoomEndTime: '24:00' }
  await page.choose(room, { ...product, hourlyRoomDetail: hours })
  expect(!!page.chosen).toBe(isOffered)
})

test('whoever pays alone needs no word of the company', async () => {
  // These rejections stay in force after this test; one added below it has to set its own answers.
  for (const call of ['getNewHotelTerm', 'getSystemParameters', 'getRankById'] as const)
    server[call].mockRejectedValue(undefined)
  const page = await openHotel({}, [31], [], { ...companyHotels, isForWork: false, hasStandards: false })
  await page.choose(room, product)
  await page.book()
  const { hotelRoom } = navigateTo.mock.lastCall![0].params as HotelOrderEntry
  // With the standards unreadable the same 1128 isn't over anything, and choosing doesn't fail for
  // want of them.
  expect(hotelRoom).toMatchObject({ isOverStandar: false, isDisInvoice: false })
})
