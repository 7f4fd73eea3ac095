/*
 * Builds the train search on top of the shared route search, adding stations and the company's
 * rule on booking for others. Binding an application turns its city names into stations where it
 * can; searching first fills in the codes still lacking, writes them to the form and only then
 * hands over to the shared search with its objections. The settings are asked for in start, so
 * start must run before a search or a choice of passengers needs them.
 */
import { computed, shallowRef } from 'vue'
import { read } from '@/api/read'
import type { FoundStation } from '@/api/records/train'
import type { TrainPlace } from '@/api/records/train-booking'
import { codeIs } from '@/api/result'
import { recentSearches } from '@/components/booking/search-form/recent-searches'
import { useRouteSearch } from '@/components/booking/search-form/use-route-search'
import type { City } from '@/components/city/city'
import { tellRefusal } from '@/components/form/checks'
import { getLan } from '@/locales'
import { loginContext } from '@/session'
import { ask, type Asked } from '@/utils/asked'
import { isOpenHomeMenuAccess } from '@/utils/common-buession/menu-access'
import { withLoading } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
import { trainsForOthers } from '@/utils/company-settings/who-may-book'
import { readSettings, type Settings } from '@/utils/settings'
import type { QuickBooking } from '@/utils/start-booking'

export const placeIn = ({ name, code, cityCode }: City): TrainPlace => ({ city: name, code, cityCode })

const readStation = (stationName: string): Promise<FoundStation> =>
  retryOnce(async () => (await read.getTrainStationInfoByName({ stationName })) ?? {})

/** An application names cities. One without a station keeps its name, and the person says where to leave from. */
async function findStation(name: string, applicationCode: unknown): Promise<TrainPlace> {
  // A failed lookup counts as no station here, so the application can still be bound: 北京 keeps its
  // name and city code, and its missing code makes find ask again.
  const found: FoundStation = await readStation(name).catch(() => ({}))
  const { code, cityCode = applicationCode as string, stationName = name } = found
  return code ? { city: stationName, code, cityCode } : { city: name, cityCode: applicationCode as string }
}

/**
 * Whoever looks for trains needs the station, which the platform may have been too busy to tell. Lists of stations may not say
 * in which city one lies: orders, and the company's limits, go by it.
 */
async function withStation(place?: TrainPlace): Promise<TrainPlace | undefined> {
  // Nothing is asked for an empty place or for one that has both codes.
  if (!place?.city || (place.code && place.cityCode)) return place
  const { code, cityCode, stationName } = await readStation(place.city)
  // A station already chosen keeps its name and code; only its city is filled in.
  if (place.code) return { ...place, cityCode }
  // If there is still no station, the place goes back unchanged, and the objection about missing
  // codes can speak.
  return code ? { city: stationName ?? place.city, code, cityCode: cityCode ?? place.cityCode } : place
}

const rule = { isForOthers: trainsForOthers } as const

export function useTrainSearch() {
  const settings = shallowRef<Asked<Settings<typeof rule>>>()
  // Compared with false itself, so that settings still loading or failed don't count as a ban.
  const isForSelfOnly = computed(() => settings.value?.data?.isForOthers === false)
  const refusal = { text: getLan('book_train.bookOtherTip') }

  const search = useRouteSearch<TrainPlace>({
    kind: 'train',
    recent: recentSearches<TrainPlace>({
      key: '-trainSearchData',
      fields: { '': 'city', Code: 'code', CityCode: 'cityCode' },
    }),
    lastKey: '-trainLeaderQuery',
    findPlace: async (name, code, { isNzApply }) =>
      codeIs(isNzApply, 1) ? undefined : findStation(name, code),
    objections: [
      ({ form: { from, to } }) => !(from!.code && to!.code) && { text: getLan('book_train.selectCity') },
      async () => !(await withLoading(isOpenHomeMenuAccess(loginContext(), 'train'))) && 'told',
      async ({ basis }) =>
        basis.way !== 'query' &&
        !(await withLoading(settings.value!.known())).isForOthers &&
        basis.isBookOther() &&
        refusal,
    ],
  })
  const { basis, form } = search
  // Taken before it is replaced below, or the new function would call itself.
  const { choosePassengers } = basis
  basis.choosePassengers = async (isUnasked) => {
    // Settings that can't be read leave the choice open; the objection before the search reads
    // them again without this catch.
    const known = await settings.value!.known().catch(() => undefined)
    if (known?.isForOthers !== false) return choosePassengers()
    // Whoever books stands there already: nobody has asked for others.
    if (!isUnasked || !basis.passengers.length) await tellRefusal(refusal)
  }

  return {
    ...search,
    isForSelfOnly,
    async start(quick?: QuickBooking): Promise<void> {
      // Each start asks anew, so a page that is opened again doesn't go by an old answer.
      settings.value = ask(() => readSettings(rule))
      await search.start(quick)
    },
    async find() {
      // Both ends must be settled before the form changes: if either lookup fails, find rejects
      // and the form stays as it was.
      const [from, to] = await withLoading(Promise.all([withStation(form.from), withStation(form.to)]))
      // The objections read the codes from the form, so this has to come before the shared search.
      Object.assign(form, { from, to })
      return search.find()
    },
  }
}
