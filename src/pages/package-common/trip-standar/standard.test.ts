/*
 * Checks the groups and facts of the hotel, flight and train standards. The first two tables hand
 * literal lists straight to `hotelGroups` and `trainGroups`. The later tests run the whole readers
 * against a mocked server, and set the answer of `getSystemParameters` before reading.
 */
import { expect, it, vi } from 'vitest'
import { readFlightStandard } from './flight-standard'
import { hotelGroups, readHotelStandard } from './hotel-standard'
import type { Standard } from './standard'
import { readTrainStandard, trainGroups } from './train-standard'

/**
 * Vitest moves `vi.mock` above the imports, so the object its factory returns has to be hoisted
 * too, or it would not exist when the readers load.
 */
const server = vi.hoisted(() => ({
  getSystemParameters: vi.fn(),
  getMyHotelTravelManagementList: async () => ({ code: 0, data: {} }),
  queryFlightmanagementByRankIds: async () => ({ code: 0, data: [] }),
  getTrainTravelManagement: async () => ({ code: 0, data: {} }),
}))
vi.mock('@/api', () => ({ default: server }))

it.each([
  ['with hour rooms', true, ['全日房淡季：￥400/间夜', '钟点房淡季：￥200/间']],
  ['without them', false, ['淡季：￥400/间夜']],
])('hotel prices of an area stand together, %s', (_, hasHourRooms, lines) => {
  const prices = [
    { isBusySeason: 0, term: 400, rankId: '31' },
    { isBusySeason: '2', term: 200, rankId: '31' },
  ]
  // 上海 holds text instead of a list of prices. `toMatchObject` compares the length of arrays as
  // well, so the single expected row also shows that this city is left out.
  const list = {
    其他员工: { 北京: prices, 上海: 'none' as never },
    公司领导: { 北京: [{ term: 900, rankId: 33 }] },
  }
  // The rank is the number 31 here and the text '31' in the prices: the own group must open all
  // the same.
  const [own, other] = hotelGroups(list, hasHourRooms, [31])
  expect(own).toMatchObject({ isOpen: true, rows: [{ name: '北京', lines }] })
  expect(other).toMatchObject({ isOpen: false, rows: [{ lines: ['900'] }] })
})

it.each<[string | undefined, number, string]>([
  [undefined, 0, '可订'],
  ['0_0_0', 0, '可订'],
  ['2_0_0', 0, '历时2小时(含)及以上'],
  ['0_08:00_08:30', 0, '发车时间：08:00-08:30'],
  ['0_20:00_06:00', 0, '发车时间：20:00-次日06:00'],
  ['6_20:00_06:00', 1, '历时6小时(含)及以上且发车时间：20:00-次日06:00'],
  ['6_20:00_06:00', 0, '历时6小时(含)及以上或发车时间：20:00-次日06:00'],
])('a seat limited by %s, rule %i: %s', (last, controlRuleType, text) => {
  const [group] = trainGroups({ 其他员工: [{ seatName: '硬卧', last, controlRuleType }] }, '31')
  expect(group!.rows[0]!.lines).toEqual([text])
})

const ofPrices = [() => readHotelStandard(), () => readFlightStandard()]
it.each<[string, boolean, (() => Promise<Standard[]>)[]]>([
  ['', true, [...ofPrices, readTrainStandard]],
  ['0', true, ofPrices],
  ['1', false, ofPrices],
  ['2', false, ofPrices],
  ['false', false, [readTrainStandard]],
])('the company says "%s" of what is above the standard', async (paramValue, isAllowed, reads) => {
  // Echoes whatever names are asked for, each with the same value, so the test needn't know the
  // parameters of each reader.
  server.getSystemParameters.mockImplementation(async ({ paramNameList }) => ({
    code: 0,
    data: (paramNameList as string[]).map((paramName) => ({ paramName, paramValue })),
  }))
  for (const read of reads) {
    const [standard] = await read()
    // A fact that is absent gives `undefined`, which fails both expectations: a refusal must
    // really be shown.
    expect(standard!.facts().find(({ label }) => label === '超标控制')?.isAllowed).toBe(isAllowed)
  }
})

it('without the rules of the company, the standards show all the same, and nothing reads 不允许', async () => {
  server.getSystemParameters.mockResolvedValue({ code: 500, message: '服务繁忙' })
  for (const read of [...ofPrices, readTrainStandard]) expect((await read())[0]!.facts()).toEqual([])
})
