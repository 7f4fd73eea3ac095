/*
 * Checks which groups readGroups offers and in what order when the answer of the city, the company
 * or the supplier is late, refused or empty. Fake timers let the three seconds of a late answer
 * pass at once. The first name of a group stands for the whole group, so one string shows the
 * order.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'

const server = vi.hoisted(() => ({
  queryShangQuanList: vi.fn(),
  queryWorkcircle: vi.fn(),
  queryHotelBandList: vi.fn(),
  getSystemParameters: async () => ({ code: 0, data: [] }),
  getUserByIdUser: async () => ({ code: 0, data: { userId: '1', hotelSrc: 'diz' } }),
}))
vi.mock('@/api', () => ({ default: server }))

import { Refused } from '@/api/refusal'
import { readGroups } from './groups'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const found = (data: unknown) => async () => ({ code: 0, data })
const late = (data: unknown) => () => new Promise((resolve) => setTimeout(resolve, 3000, { code: 0, data }))
/**
 * The refusal lies one level deeper: the outer code is 0, and the 500 is inside data.
 */
const refused = found({ code: 500, message: '该城市暂无酒店' })
const zones = found({
  data: {
    brand: [{ items: [{ areaId: 9, areaName: '云栖酒店' }] }],
    district: [{ areaId: 1, areaName: '高新区' }],
  },
})
const sites = [{ name: '研发中心' }]
const brands = [{ brandCode: '701', brandName: '江畔酒店' }]

type Answer = () => Promise<unknown>
function ask(ofCity: Answer, ofCompany: Answer, ofSupplier: Answer) {
  server.queryShangQuanList.mockImplementation(ofCity)
  server.queryWorkcircle.mockImplementation(ofCompany)
  server.queryHotelBandList.mockImplementation(ofSupplier)
  return readGroups({ cityId: '310100', cityName: '上海' }, false)
}

// atFirst is what is there when readGroups resolves, later what it has grown to. The last case has
// no later although its sites are late: without zones, readGroups waits for them itself.
test.each<[string, Answer, Answer, Answer, atFirst: string, later?: string]>([
  ['at once', zones, found(sites), found(brands), '研发中心 江畔酒店 高新区'],
  [
    'below the others where they are late',
    zones,
    late(sites),
    late(brands),
    '高新区',
    '高新区 研发中心 江畔酒店',
  ],
  ['with the city’s brands where the supplier’s are refused', zones, found([]), refused, '云栖酒店 高新区'],
  [
    'by a busy platform',
    vi.fn(zones).mockImplementationOnce(refused),
    found(sites),
    found([]),
    '研发中心 高新区',
  ],
  ['in a city without zones', refused, late(sites), found([]), '研发中心 该城市暂无酒店'],
])('the company’s sites and brands are offered %s', async (_, ...rest) => {
  const [ofCity, ofCompany, ofSupplier, atFirst, later = atFirst] = rest
  const reading = ask(ofCity, ofCompany, ofSupplier)
  const shown = async () => {
    const { groups, lacks = [] } = await reading
    return [groups.map(({ entries }) => entries[0]!.areaName), lacks].flat().join(' ')
  }
  // This has to start before the timers run, or the late groups would have joined already. The
  // second call reads the same reactive array and finds them there.
  const first = shown()
  await vi.runAllTimersAsync()
  expect([await first, await shown()]).toEqual([atFirst, later])
})

// Neither sites nor brands have an entry, so the city's refusal is thrown on.
test('nothing at all is a failure', async () => {
  await expect(ask(refused, found([]), found([]))).rejects.toBeInstanceOf(Refused)
})
