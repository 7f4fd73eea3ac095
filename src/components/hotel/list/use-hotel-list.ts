import { computed, reactive, ref, shallowRef } from 'vue'
import { sysConfigTravel } from '@env/index'
import httpService from '@/api'
import { read } from '@/api/read'
import type { HotelLabels, HotelPage, HotelRow } from '@/api/records/hotel'
import type { HotelRoomEntry } from '@/api/records/hotel-booking'
import type { HotelGuest } from '@/api/records/standards'
import { Refused } from '@/api/refusal'
import { codeIs } from '@/api/result'
import { cityLimit, readCityLimit } from '@/components/booking/city-limit'
import { hasMap } from '@/components/order/hotel/open-map'
import { useLoad } from '@/components/page/load-state/use-load'
import { usePagedList, type Part } from '@/components/page/paged-list/use-paged-list'
import { getLan, type TextKey } from '@/locales'
import { pageNav, pageScrollTo } from '@/platform/navigation'
import { loginContext } from '@/session'
import { ask, type Asked } from '@/utils/asked'
import { looseEqual } from '@/utils/commonUtil'
import { modal, withLoading } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
import { hotelsAreJudged } from '@/utils/company-settings/hotels'
import { readSettings } from '@/utils/settings'
import type { HotelKind } from '../kind'
import { nightlyStandard, type NightlyStandard } from '../nightly-standard'
import { byTheHour } from '@/utils/hotel/room-types'
import type { HotelPlace } from '../search/place'
import { hotelQuery, type HotelCity, type HotelFilter, type HotelSearch } from '../search/search'
import { followNights, type Stay } from '../dates/stay'
import { isSoldHere } from './supplier'
import { readCircles, readZones, type Surroundings } from './zones'

const PAGE_SIZE = 15

const labelTexts = {
  bookedHotel: 'hotel_list.hotelLabel.bookedHotel',
  collectHotel: 'hotel_list.hotelLabel.collectHotel',
  stayedHotel: 'hotel_list.hotelLabel.stayedHotel',
} as const

const notices: Record<number, TextKey> = {
  1: 'hotel_list.differentCityApprovalMsgCompulsory',
  2: 'hotel_list.differentCityApprovalMsg',
  3: 'hotel_list.differentCityApprovalMsgWeak',
}

/** What a list is opened with. */
export interface HotelListEntry {
  searchCondition: HotelSearch
  /** The person looks elsewhere now: the search knows it when he or she comes back. */
  onMoved?: (city: HotelCity, place?: HotelPlace) => void
}

/** The hotels of a search, and all that can be changed about it while somebody looks through them. */
export function useHotelList({ searchCondition, onMoved }: HotelListEntry, kind: HotelKind) {
  const search = shallowRef(searchCondition)
  /** Asked for anew with each search: one that was left behind never judges the next. */
  const asked = shallowRef<Asked<NightlyStandard>>()
  const standard = computed(() => asked.value?.data)
  const labels = shallowRef<HotelLabels>({})
  const zones = useLoad(() => readZones(search.value.city, search.value.isHourRoom))
  const circles = useLoad(() => readCircles(search.value.city, search.value.isHourRoom))
  const hasStandardFilter = ref(kind.hasStandards && sysConfigTravel.keepsWithinStandard)
  const hidesFull = ref(false)

  const freshFilter = (isWithinStandard: boolean): HotelFilter => ({
    isWithinStandard,
    brands: [],
    facilities: [],
    channels: kind.channels,
  })
  const filter = shallowRef(freshFilter(false))

  const isFull = ({ isSaleOut }: HotelRow): boolean => codeIs(isSaleOut, 1)
  const list = usePagedList<HotelRow>(fetchPart, PAGE_SIZE, (hotel) => !hidesFull.value || !isFull(hotel))

  /** So many there are, shown or not. Not every platform counts more than its pages. */
  let total = 0

  async function fetchPart(part: Part) {
    if (kind.hasStandards) await (asked.value ??= ask(readStandard)).known()
    const query = hotelQuery(search.value, filter.value, standard.value, part)
    const page: HotelPage | null = await read.searchHotel(query)
    if (page?.message) throw new Refused(page.message)
    total = Number(page?.totalRecord ?? Number(page?.totalPage ?? 0) * part.size)
    return { rows: page?.hotels ?? [], total }
  }

  function readStandard(): Promise<NightlyStandard> {
    const { city, place, checkinDate, personList, cohabitationInfo, isHourRoom } = search.value
    return nightlyStandard({
      cityId: city.cityId,
      districtId: city.districtId || place?.districtId,
      people: personList,
      rooms: cohabitationInfo,
      day: checkinDate,
      isHourRoom,
    })
  }

  /** What the person has to do with hotels of the city. They show without it, too. */
  async function readLabels(): Promise<void> {
    const { city, isHourRoom } = search.value
    const { loginOrgId: cid, userId } = loginContext()
    const cityName = city.districtName || city.cityName
    const query = { cid, userId, cityId: city.cityId, cityName, ...byTheHour(isHourRoom) }
    const found = await httpService.getHotelLabel(query).catch(() => undefined)
    if (city === search.value.city) labels.value = found?.data ?? {}
  }

  /** The hotels don't wait for what is told of the city. */
  function readCity(): void {
    void readLabels()
    void zones.start()
    void circles.start()
  }

  /** What got lost of the places, and only that. */
  async function findPlaces(): Promise<void> {
    await Promise.all([zones, circles].map((load) => load.state === 'error' && load.start()))
  }

  async function start(): Promise<void> {
    readCity()
    if (kind.hasStandards) {
      asked.value = ask(readStandard)
      const settings = retryOnce(() => readSettings({ isMandatory: hotelsAreJudged }))
      // The company may want dear hotels to stay out of sight at first.
      const isWithinStandard = await settings.then(
        ({ isMandatory }) => isMandatory,
        () => false,
      )
      hasStandardFilter.value ||= isWithinStandard
      // On a slow line, people have chosen some by now, perhaps this one.
      if (isWithinStandard) filter.value = { ...filter.value, isWithinStandard }
    }
    await list.start()
  }

  /** Another place is another search. Of the filters, business trips keep one: by whose agreement hotels are sold. */
  function beginAnew(): void {
    hasStandardFilter.value = kind.hasStandards
    // Whoever looks for another hotel wants to know that it is full, too.
    hidesFull.value = false
    const { channels } = kind.isForWork ? filter.value : kind
    filter.value = { ...freshFilter(kind.hasStandards && sysConfigTravel.keepsWithinStandard), channels }
  }

  function lookAgain(): Promise<void> {
    pageScrollTo(0)
    return list.start()
  }

  function look(changed: Partial<HotelSearch>): Promise<void> {
    search.value = { ...search.value, ...changed }
    if (!search.value.place) hidesFull.value = false
    asked.value = undefined
    const { city, place } = search.value
    onMoved?.(city, place)
    return lookAgain()
  }

  // After a reload there is no search, and the page leads home.
  if (searchCondition) followNights(() => ({ stay: search.value, isHourRoom: search.value.isHourRoom }), look)

  /** A company may have a word to say about it, or refuse. */
  async function moveTo(city: HotelCity, place?: HotelPlace): Promise<void> {
    const to = { name: city.cityName, code: city.cityId }
    const found = await withLoading(
      retryOnce(() => readCityLimit(search.value.applyOrder, { kind: 'hotel', to })),
    )
    const notice = notices[found]
    if (notice) await modal.showAlert(getLan('tips'), getLan(notice))
    if (found === cityLimit.forbidden) return
    beginAnew()
    const looking = look({ city, place })
    readCity()
    await looking
  }

  // ---- to a hotel ----

  const query = () => hotelQuery(search.value, filter.value, standard.value)

  function open(hotel: HotelRow): Promise<void> | void {
    if (!isSoldHere(hotel)) return
    const { city, applyOrder, isOnlyQuery, isEmergencyQuery, isHourRoom } = search.value
    const params: HotelRoomEntry = {
      hotelObjToDetail: {
        ...hotel,
        cityRealId: city.cityId,
        sellChannels: hotel.sellChannels || 0,
      },
      hotelFilterParamToDetail: query(),
      isMatchStandard: filter.value.isWithinStandard,
      lowestTerm: standard.value?.amount,
      applyOrder,
      isOnlyQuery,
      isEmergencyQuery,
      isHourRoom,
      isProtocol: filter.value.channels.includes('1'),
    }
    return pageNav.navigateTo({ url: kind.room, params, needsOpener: true })
  }

  function openMap(): Promise<void> | void {
    if (!hasMap(kind.isForWork)) return
    return pageNav.navigateTo({
      url: '/src/pages/package-hotel/hotel-map/hotel-map',
      params: {
        filterParams: query(),
        hotelDetail: { hotels: list.rows, totalRecord: total },
        standard: search.value.isHotelBook ? undefined : standard.value?.amount,
        openHotel: open,
      },
      needsOpener: true,
    })
  }

  const isShared = computed(() => !!search.value.cohabitationInfo?.some(({ checked }) => checked !== false))

  return reactive({
    list,
    search,
    filter,
    zones,
    findPlaces,
    /** Of this city: while another's are on their way, the last one's are gone. */
    surroundings: computed((): Surroundings => ({
      zones: (zones.state === 'done' && zones.data) || {},
      circles: (circles.state === 'done' && circles.data) || [],
    })),
    hasStandardFilter,
    hidesFull,
    amount: computed(() => standard.value?.amount),
    isShared,
    /** The travellers' ranks may spend different amounts: the strictest counts, unless they share their rooms. */
    hasSeveralStandards: computed(
      () =>
        !isShared.value &&
        new Set(standard.value?.people.map(({ chaibiaoDiscount }) => String(chaibiaoDiscount))).size > 1,
    ),
    /** Those who share rooms, as they were put together. */
    pairs: searchCondition?.cohabitationInfo?.flatMap(({ p1, p2 }) =>
      p1.userId && p2.userId ? { p1: { ...p1, userId: p1.userId }, p2: { ...p2, userId: p2.userId } } : [],
    ),
    /** Somebody who looks for one hotel finds it full: others can be left out. */
    mayHideFull: computed(() => hidesFull.value || (!!search.value.place && list.rows.some(isFull))),
    labelOf: ({ hotelId }: HotelRow): string =>
      (['bookedHotel', 'collectHotel', 'stayedHotel'] as const)
        .filter((name) => labels.value[name]?.some((id) => looseEqual(id, hotelId)))
        .map((name) => getLan(labelTexts[name]))
        .join(' · '),
    readLabels,
    start,
    moveTo,
    changeStay: (stay: Stay) => look(stay),
    lookFor(place?: HotelPlace) {
      beginAnew()
      return look({ place })
    },
    /** Within the same search. */
    lookNear(place: HotelPlace | undefined, radius?: number) {
      filter.value = { ...filter.value, radius }
      return look({ place })
    },
    change(part: Partial<HotelFilter>) {
      filter.value = { ...filter.value, ...part }
      return lookAgain()
    },
    /** Something of the filters may be why nothing is found. */
    isNarrowed: computed(() => {
      const { isWithinStandard, radius, price, stars, brands, facilities, channels } = filter.value
      return (
        hidesFull.value ||
        isWithinStandard ||
        !!(radius || price || stars) ||
        !![...brands, ...facilities, ...channels].length
      )
    }),
    widen() {
      const { sort } = filter.value
      filter.value = { sort, isWithinStandard: false, brands: [], facilities: [], channels: [] }
      hidesFull.value = false
      return lookAgain()
    },
    toggleFull() {
      hidesFull.value = !hidesFull.value
      return lookAgain()
    },
    /** Whose stay it is, out of those for whom it was looked for. */
    changePeople(chosen: readonly HotelGuest[]) {
      const { applyOrder, personList, cohabitationInfo } = searchCondition
      // The sheet of standards knows less of them: no identity number, no cost centre.
      const known = [...personList, ...(applyOrder?.travelApplyUsers ?? [])]
      const people = chosen.map((one) => ({
        ...known.find(({ userId }) => looseEqual(userId, one.userId)),
        ...one,
      }))
      const isChosen = ({ userId }: { userId?: unknown }) =>
        chosen.some((one) => looseEqual(one.userId, userId))
      const isOwn = people.length === 1 && looseEqual(people[0]!.userId, loginContext().userId)
      return look({
        personList: people,
        isHotelBook: !isOwn,
        cohabitationInfo: cohabitationInfo?.map((room) => ({
          ...room,
          checked: isChosen(room.p1) && isChosen(room.p2),
        })),
      })
    },
    open,
    openMap,
  })
}
