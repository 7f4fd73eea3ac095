/*
 * Drives useHotelSearch with a mocked server and checks what the form, the passengers and the
 * search for favourites come to. Much of it is about timing: an answer is held back by a real
 * timer, and what somebody does meanwhile must not be lost or disturbed by it. The mocked server
 * and globalData are shared by the tests, so a late answer is set for one call only.
 */
import { expect, test, vi } from 'vitest'

/**
 * vi.mock is lifted above the imports, so what its factory uses has to exist by then; vi.hoisted
 * lifts this object as well.
 */
const server = vi.hoisted(() => {
  const nothing = async () => ({ code: 0, data: [] })
  return {
    getUserByIdUser: async () => ({ code: 0, data: { userId: '1', userCnName: '李岚' } }),
    getRankById: vi.fn(async () => ({ code: 0, data: { isApplyRelation: 0 } })),
    getRankOverStandardControl: vi.fn(),
    getSystemParameters: vi.fn(nothing as (query?: object) => Promise<object>),
    getBatchParamSetting: nothing,
    getCityInfoByName: async () => ({ code: 0, data: [{ city: '西安', code: '610100' }] }),
    getCityHotSeasonDate: nothing,
    queryWorkcircle: nothing,
    findAllByMobilePhones: nothing,
    getOverTimeApplyByUserId: nothing,
    filterConsumeUnConfirmUser: nothing,
  }
})
vi.mock('@/api', () => ({ default: server }))
vi.mock('@/platform/pick')
vi.mock('@/utils/location')
vi.mock('@/session', async (original) => ({
  ...(await original<object>()),
  loginContext: () => ({ loginOrgId: '1001', userId: '1', rankId: '1' }),
}))

import { globalData } from '@/global-data'
import { pick } from '@/platform/pick'
import { writeStorage } from '@/platform/storage'
import { toBaiduMap } from '@/utils/common/coordinates'
import { locate } from '@/utils/location'
import { useHotelSearch } from './form'

const [xian, shanghai] = [
  { cityId: '610100', cityName: '西安' },
  { cityId: '310100', cityName: '上海' },
]
const colleague = { userId: '2', userCnName: '王宁' }

test.each([
  ['begins with the last search', 0, false, '上海', '1'],
  ['begins with it though the rank is late', 1100, false, '上海', '1'],
  ['keeps what was chosen before the platform had answered', 0, true, '西安', '2'],
])('the form %s', async (_, wait, isQuick, city, userId) => {
  server.getRankById.mockImplementationOnce(async () => {
    await new Promise((done) => setTimeout(done, wait))
    return { code: 0, data: { isApplyRelation: 0 } }
  })
  // The suffix is the one form.ts gives for stays by the night. The year is far ahead so that the
  // stay isn't over when the test runs.
  writeStorage('1-hotelLeaderQuery', {
    city: shanghai,
    checkinDate: '2099-01-01',
    checkoutDate: '2099-01-03',
  })
  const search = useHotelSearch()
  const started = search.start()
  // start has run up to its first await and has already noted the empty form. The city set here
  // makes the form differ from that note, so the last search, 上海, isn't filled in over it.
  if (isQuick) {
    search.where.setCity(xian)
    search.basis.passengers = [colleague]
  }
  await started
  expect(search.form.city?.cityName).toBe(city)
  expect(search.basis.passengers.map((one) => one.userId)).toEqual([userId])
})

test('what only some companies have pushes nothing when it is late, and joins under the calendar', async () => {
  const hourRooms = { paramKey: 'IS_OPEN_HOUR_ROOM_RESERVATION', paramValue: 'true' }
  server.getSystemParameters.mockImplementationOnce(async () => {
    await new Promise((done) => setTimeout(done, 1100))
    return { code: 0, data: [hourRooms] }
  })
  const search = useHotelSearch()
  // 1200 ms outlast the answer at 1100 ms: the settings are known by then, but hasHourRooms
  // changes only when layOut runs, which mayOpenStay brings about.
  await Promise.all([search.start(), new Promise((done) => setTimeout(done, 1200))])
  expect(search.settings.hasHourRooms).toBe(false)
  search.mayOpenStay()
  expect(search.settings.hasHourRooms).toBe(true)
})

test.each([
  ['of one rule', { 0: [] }, true],
  ['whose ranks may not be booked for together', { 0: [], 1: [] }, false],
])('favourites are opened for people %s, or not', async (_, groups, areOpen) => {
  // One group of ranks passes. With two, findFavourites gives undefined and rankControl keeps the
  // groups.
  server.getRankOverStandardControl.mockResolvedValue({ code: 200, data: groups })
  const search = useHotelSearch()
  await search.start()
  search.basis.passengers = [...search.basis.passengers, colleague]
  expect(!!(await search.findFavourites())).toBe(areOpen)
  expect(!!search.rankControl.groups).toBe(!areOpen)
})

test('who was put into one room, and sleeps alone after all, is judged alone', async () => {
  server.getRankOverStandardControl.mockResolvedValue({ code: 200, data: {} })
  const search = useHotelSearch()
  await search.start()
  const mate = (userId: string) => ({ userId, name: userId, roomNo: '0', standard: 400, costPercentage: 50 })
  vi.mocked(pick).mockResolvedValue([{ key: '1', p1: mate('1'), p2: mate('2'), totalStandard: 800 }])
  // The two mates become the passengers, but form.isShared stays false, so no rooms go into the
  // search. The people must then be bare: a standard or costPercentage left on them would fail the
  // comparison.
  await search.shareRooms()
  expect((await search.findFavourites())!.personList).toEqual([{ userId: '1' }, { userId: '2' }])
})

test.each(['gaode', 'baidu'] as const)(
  'around the person is the same place, located by %s',
  async (vendor) => {
    globalData.location_plat_form = vendor
    const here = { lng: 108.94, lat: 34.26 }
    // Baidu answers in coordinates of its own, so the same point is shifted for it here and has to
    // come back unshifted in the query.
    const { lng: longitude, lat: latitude } = vendor === 'baidu' ? toBaiduMap(here) : here
    vi.mocked(locate).mockResolvedValue({ address: {}, text: '', location: { longitude, latitude } })
    const { where, form } = useHotelSearch()
    await where.locate()
    // Four digits allow a difference below 0.00005 degrees, so the way there and back needn't be
    // exact.
    expect(Number(form.place!.query.lon)).toBeCloseTo(here.lng, 4)
    expect(Number(form.place!.query.lat)).toBeCloseTo(here.lat, 4)
    globalData.location_plat_form = 'gaode'
  },
)
