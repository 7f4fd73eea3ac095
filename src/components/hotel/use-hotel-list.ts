/*
 * Keeps the state of one hotel search and turns it, part by part, into rows for a paged list. The
 * search, the filter and the standard are separate refs that `fetchPart` joins into a query, so a
 * change replaces one of them and starts the list again. The standard is read late and kept until
 * a change of stay or place clears it. `start` settles the filter before the first part is asked
 * for, and `open` hands the same three values on to the room page.
 */
import { computed, reactive, ref, shallowRef } from 'vue'
import httpService from '@/api'
import { read } from '@/api/read'
import type { HotelLabels, HotelPage, HotelRow } from '@/api/records/hotel'
import type { HotelRoomEntry } from '@/api/records/hotel-booking'
import { Refused } from '@/api/refusal'
import { readCityLimit } from '@/components/booking/city-limit'
import { usePagedList, type Part } from '@/components/page/paged-list/use-paged-list'
import { getLan } from '@/locales'
import { pageNav } from '@/platform/navigation'
import { loginContext } from '@/session'
import { looseEqual } from '@/utils/commonUtil'
import { isTrue, readSettings } from '@/utils/settings'
import type { HotelKind } from './kind'
import { nightlyStandard, type NightlyStandard } from './nightly-standard'
import type { HotelPlace } from './place'
import { hotelQuery, type HotelCity, type HotelFilter, type HotelSearch } from './search'
import type { Stay } from './stay'

const PAGE_SIZE = 15

/**
 * Builds new arrays with each call, so a reset filter shares nothing with the one it replaces.
 */
const freshFilter = (isWithinStandard: boolean): HotelFilter => ({
  isWithinStandard,
  brands: [],
  facilities: [],
  channels: [],
})

/** The hotels of a search, and all that can be changed about it while one looks through them. */
export function useHotelList(given: HotelSearch, kind: HotelKind) {
  const search = shallowRef(given)
  const filter = ref(freshFilter(false))
  const standard = shallowRef<NightlyStandard>()
  const labels = shallowRef<HotelLabels>({})
  /** A company may leave it to the traveller whether dear hotels are shown. */
  const hasStandardFilter = ref(false)
  /** What the company says to this city. */
  const cityLimit = ref(0)

  const list = usePagedList<HotelRow>(async (part) => fetchPart(part), PAGE_SIZE)

  async function fetchPart(part: Part) {
    // Read with the first part that needs it and reused for later ones; `changeStay` and
    // `changePlace` empty it so that this line asks again. If the reading fails, the part fails
    // too and the standard stays empty, so the next attempt reads it once more.
    if (kind.hasStandards && !standard.value) standard.value = await readStandard(search.value)
    const page: HotelPage | null = await read.searchHotel(
      hotelQuery(search.value, filter.value, standard.value, part),
    )
    // A message counts as a refusal even if rows came with it. An empty answer doesn't: it ends as
    // no rows and a total of 0.
    if (page?.message) throw new Refused(page.message)
    return { rows: page?.hotels ?? [], total: Number(page?.totalRecord ?? 0) }
  }

  // The district of the city goes before that of the place. With `||` an empty text falls through
  // to the place as well, which `??` would not do.
  const readStandard = ({
    city,
    place,
    checkinDate,
    personList,
    cohabitationInfo,
    isHourRoom,
  }: HotelSearch) =>
    nightlyStandard({
      cityId: city.cityId,
      districtId: city.districtId || place?.districtId,
      people: personList,
      rooms: cohabitationInfo,
      day: checkinDate,
      isHourRoom,
    })

  async function readLabels({ cityId, cityName, districtName }: HotelCity): Promise<void> {
    const { loginOrgId: cid, userId } = loginContext()
    const found = await httpService
      .getHotelLabel({ cid, userId, cityId, cityName: districtName || cityName })
      .catch(() => undefined)
    // Labels are taken over only if the search still names the city they were asked for. A failed
    // call has become undefined by now and empties them.
    if (search.value.city.cityId === cityId) labels.value = found?.data ?? {}
  }

  async function start(): Promise<void> {
    // Not awaited, so the rows don't wait for their labels; `readLabels` catches a failed call
    // itself.
    void readLabels(given.city)
    if (kind.hasStandards) {
      // A setting that can't be read counts as false: the list then opens unfiltered instead of
      // not at all.
      const { isMandatory } = await readSettings({ isMandatory: ['HOTEL_MANDATORY_CONTROL', isTrue] }).catch(
        () => ({ isMandatory: false }),
      )
      hasStandardFilter.value = isMandatory
      // Has to come before `list.start()`, as the first part already reads the filter.
      filter.value = freshFilter(isMandatory)
    }
    await list.start()
  }

  const names = {
    bookedHotel: 'hotel_list.hotelLabel.bookedHotel',
    stayedHotel: 'hotel_list.hotelLabel.stayedHotel',
  } as const
  const labelsOf = ({ hotelId }: HotelRow): string[] =>
    (['bookedHotel', 'stayedHotel'] as const).flatMap((name) =>
      labels.value[name]?.some((id) => looseEqual(id, hotelId)) ? getLan(names[name]) : [],
    )

  return reactive({
    list,
    search,
    filter,
    standard,
    hasStandardFilter,
    cityLimit,
    labelsOf,
    start,
    // Other nights may have another standard, so the old one goes before the list starts. The
    // filter stays as the person left it.
    changeStay(stay: Stay) {
      search.value = { ...search.value, ...stay }
      standard.value = undefined
      return list.start()
    },
    // Besides the standard this resets the filter, back to what `start` found out about the
    // company. Without an argument it removes the last place.
    changePlace(place?: HotelPlace) {
      search.value = { ...search.value, place }
      standard.value = undefined
      filter.value = freshFilter(hasStandardFilter.value)
      return list.start()
    },
    // The standard is kept, since `readStandard` takes nothing from the filter.
    change(part: Partial<HotelFilter>) {
      filter.value = { ...filter.value, ...part }
      return list.start()
    },
    amount: computed(() => standard.value?.amount),
    open(hotel: HotelRow) {
      const { city, applyOrder, isOnlyQuery, isEmergencyQuery, isHourRoom } = search.value
      const params: HotelRoomEntry = {
        hotelObjToDetail: {
          ...hotel,
          cityRealId: city.cityId,
          sellChannels: hotel.sellChannels || 0,
          isDifferentCity: cityLimit.value,
        },
        hotelFilterParamToDetail: hotelQuery(search.value, filter.value, standard.value),
        isMatchStandard: filter.value.isWithinStandard,
        lowestTerm: standard.value?.amount,
        applyOrder,
        isOnlyQuery,
        isEmergencyQuery,
        isHourRoom,
        isProtocol: filter.value.channels.includes('1'),
      }
      return pageNav.navigateTo({ url: kind.room, params, needsOpener: true })
    },
    // `cityLimit` stays 0 until this has been run, and `start` doesn't run it; `open` passes on
    // whatever is there at that moment.
    async readLimit() {
      const { cityId: code, cityName: name } = search.value.city
      cityLimit.value = await readCityLimit(search.value.applyOrder, { kind: 'hotel', to: { name, code } })
    },
  })
}
