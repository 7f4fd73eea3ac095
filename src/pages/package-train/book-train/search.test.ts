import { expect, it, vi } from 'vitest'
import type { TravelApply } from '@/api/records/application'
import { useTrainSearch } from './search'

vi.mock('@/api', () => ({
  default: {
    getTrainStationInfoByName: async ({ stationName }: { stationName: string }) => ({
      data:
        stationName === '大理' ? {} : { code: 'BJP', cityCode: '110000', stationName: `${stationName}南` },
    }),
  },
}))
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
  setRoute({ from: { city: '昆明' }, to: { city: '广州' } })
  await basis.bind({ ...trip, ...own } as TravelApply)
  expect([form.from?.city, form.to?.city]).toEqual(cities)
})
