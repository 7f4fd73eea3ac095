/*
 * Runs the train search against a mocked platform: binding an application to a route, booking
 * rights, and a station lookup that fails and later succeeds. The real search logic runs; the API,
 * the menu access and the login context are replaced. A shared flag switches the station lookup
 * between busy and answering.
 */
import { expect, it, vi } from 'vitest'
import type { TravelApply } from '@/api/records/application'
import { Refused } from '@/api/refusal'
import { getLan } from '@/locales'
import { dialogState } from '@/platform/dialogs'
import { useTrainSearch } from './search'

/**
 * Hoisted because vi.mock factories are lifted above ordinary declarations, and the one below
 * reads this flag.
 */
const server = vi.hoisted(() => ({ isBusy: false }))
vi.mock('@/api', () => ({
  default: {
    getTrainStationInfoByName: async ({ stationName }: { stationName: string }) => {
      if (server.isBusy) return { code: 0, data: { code: 500, message: '服务繁忙' } }
      const known = { code: 'BJP', cityCode: '110000', stationName: `${stationName}南` }
      // 大理 has no station, so its city name must survive; other names come back with 南 added,
      // which shows that the lookup was used.
      return { code: 0, data: stationName === '大理' ? {} : known }
    },
    getSystemParameters: async () => ({
      data: [{ paramName: 'IS_OPEN_TRAIN_BOOKING', paramValue: 'false' }],
    }),
    getUserByIdUser: async () => ({ data: null }),
  },
}))
vi.mock('@/utils/common-buession/menu-access', () => ({ isOpenHomeMenuAccess: async () => true }))
vi.mock('@/session', async (original) => ({
  ...(await original<object>()),
  loginContext: () => ({ loginOrgId: '1001', userId: '1' }),
}))

const trip = { startCity: '北京', endCity: '大理', startParentCityCode: '110000', endCityCode: '532900' }

it.each<[string, Partial<TravelApply>, unknown[]]>([
  ['leads to its stations, as far as there are any', {}, ['北京南', '大理']],
  ['whose places are no cities leaves them open', { isNzApply: '1' }, [undefined, undefined]],
])('an application %s', async (_, own, cities) => {
  const { basis, form, setRoute } = useTrainSearch()
  // A route is set beforehand, so the second case proves that binding clears it rather than
  // leaving it untouched.
  setRoute({ from: { city: '昆明' }, to: { city: '广州' } })
  await basis.bind({ ...trip, ...own } as TravelApply)
  expect([form.from?.city, form.to?.city]).toEqual(cities)
})

it('whoever may book for nobody but himself, and is unknown, still looks for trains', async () => {
  const { basis, setRoute, start, find } = useTrainSearch()
  await start()
  setRoute({
    from: { city: '北京南', code: 'VNP', cityCode: '110000' },
    to: { city: '上海虹桥', code: 'AOH', cityCode: '310000' },
  })
  // A mere query skips the check on booking for others; the emergency query further down doesn't,
  // and meets the refusal.
  basis.onlyQuery()
  expect(await find()).toMatchObject({ isOnlyQuery: true, passengers: [] })
  basis.emergencyQuery()
  // Not awaited: the dialog is looked for while this call may still be running.
  void find()
  await vi.waitFor(() =>
    expect(dialogState.modals[0]?.options.content).toBe(getLan('book_train.bookOtherTip')),
  )
})

it('a busy platform names no station: it is asked again before trains are looked for', async () => {
  const { basis, form, start, find } = useTrainSearch()
  await start()
  server.isBusy = true
  // 上海 replaces 大理, which would have no code even when the platform answers.
  await basis.bind({ ...trip, endCity: '上海' } as TravelApply)
  expect([form.from, form.to]).toMatchObject([{ city: '北京' }, { city: '上海' }])
  expect([form.from!.code, form.to!.code]).toEqual([undefined, undefined])
  // The failed lookup was swallowed while binding, but here it must reach the caller.
  await expect(find()).rejects.toEqual(new Refused('服务繁忙'))
  server.isBusy = false
  basis.onlyQuery()
  expect(await find()).toMatchObject({ from: { city: '北京南', code: 'BJP' } })
})
