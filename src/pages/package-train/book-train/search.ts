import httpService from '@/api'
import type { TrainPlace } from '@/api/records/train-booking'
import { recentSearches } from '@/components/booking/search-form/recent-searches'
import { useRouteSearch } from '@/components/booking/search-form/use-route-search'
import type { City } from '@/components/city/city'
import { getLan } from '@/locales'
import { retryOnce } from '@/utils/retry-once'

export const placeIn = ({ name, code, cityCode }: City): TrainPlace => ({ city: name, code, cityCode })

/** An application names cities. One without a station keeps its name, and the person says where to leave from. */
async function findStation(name: string, applicationCode: unknown): Promise<TrainPlace> {
  const query = { stationName: name }
  const found = await retryOnce(() => httpService.getTrainStationInfoByName(query)).catch(() => undefined)
  const { code, cityCode = applicationCode as string, stationName = name } = found?.data ?? {}
  return code ? { city: stationName, code, cityCode } : { city: name, cityCode: applicationCode as string }
}

export const useTrainSearch = () =>
  useRouteSearch<TrainPlace>({
    kind: 'train',
    recent: recentSearches<TrainPlace>({
      key: '-trainSearchData',
      fields: { '': 'city', Code: 'code', CityCode: 'cityCode' },
    }),
    lastKey: '-trainLeaderQuery',
    findPlace: findStation,
    objections: [
      ({ form: { from, to } }) => !(from!.code && to!.code) && { text: getLan('book_train.selectCity') },
    ],
  })
