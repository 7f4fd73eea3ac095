import { computed, reactive, ref, shallowRef, watch } from 'vue'
import httpService from '@/api'
import { read } from '@/api/read'
import type { HotelDetail, HotelQuery, HotelRow, HotSeason } from '@/api/records/hotel'
import type { HotelRoomEntry } from '@/api/records/hotel-booking'
import { Refused } from '@/api/refusal'
import { useLoad } from '@/components/page/load-state/use-load'
import { format, getLan } from '@/locales'
import { pageNav } from '@/platform/navigation'
import { loginContext } from '@/session'
import { ask, type Asked } from '@/utils/asked'
import { looseEqual, trim } from '@/utils/commonUtil'
import { modal, withLoading } from '@/utils/ModalsManager'
import { admitsStay } from '../dates/admits-stay'
import { readSeasons } from '../dates/seasons'
import type { HotelKind } from '../kind'
import { isLimit, NO_LIMIT, nightlyStandard, type NightlyStandard } from '../nightly-standard'
import { controlOf, noRules, readRules, type Rules } from '../rooms/room-rules'
import { byTheHour, roomTypes } from '@/utils/hotel/room-types'
import { followNights, stayToCome, type Stay } from '../dates/stay'
import { useFavourite } from './use-favourite'
import { isSoldHere } from '../list/supplier'
import { useRoomChoice } from '../rooms/use-room-choice'

/**
 * One hotel and its rooms, for the stay that somebody is looking for.
 * `areRoomsAll`: the page shows neither whether the hotel is marked nor others nearby.
 */
export function useHotelPage(entry: HotelRoomEntry, kind: HotelKind, { areRoomsAll = false } = {}) {
  const { hotelFilterParamToDetail: query = {}, applyOrder, isHourRoom = false } = entry
  const { hotelObjToDetail: hotel = { hotelId: '', hotelName: '' } } = entry
  const { loginOrgId: cid, hotelSrc } = loginContext()
  const source = hotel.source || trim(hotelSrc) || ''

  const stay = ref(stayToCome(pickStay(query), isHourRoom))
  const rules = shallowRef<Asked<Rules>>()
  const standard = shallowRef<Asked<NightlyStandard>>()
  let seasons: Asked<HotSeason[]> | undefined

  const load = useLoad(async (): Promise<HotelDetail> => {
    const detail = await read.getHotelDetail({
      hotelId: hotel.hotelId,
      hotelName: hotel.hotelName,
      productType: hotel.productType,
      sellChannels: hotel.sellChannels,
      ...stay.value,
      cid,
      hotelSrc: source,
      ...byTheHour(isHourRoom),
    })
    if (!detail || detail.message) throw new Refused(detail?.message ?? '')
    standard.value = ask(() => readStandard(detail))
    // By the time a room is tapped they are there.
    if (!isHourRoom) seasons ??= ask(() => readSeasons(destinationOf(detail)))
    return detail
  })

  /** The hotel may lie in a part of the city that has a standard of its own. */
  async function readStandard({ districtZoneId }: HotelDetail): Promise<NightlyStandard> {
    const { personList: people = [], cohabitationInfo: rooms = [] } = query
    if (!kind.hasStandards) return { amount: NO_LIMIT, people, rooms }
    return nightlyStandard({
      cityId: query.cityId ?? hotel.cityCode ?? '',
      districtId: districtZoneId,
      people,
      rooms,
      day: stay.value.checkinDate,
      isHourRoom,
    })
  }

  /** The last that was known, to show until the newest is there. */
  const shown = shallowRef<Partial<NightlyStandard>>({ amount: Number(entry.lowestTerm) || undefined })
  /** It has turned out not to be the city's. */
  const isOfDistrict = ref(false)
  watch(
    () => standard.value?.data,
    (found) => {
      if (!found) return
      const { amount: before } = shown.value
      shown.value = found
      if (before === undefined || before === found.amount) return
      isOfDistrict.value = true
      if (!isLimit(found.amount)) return
      const told = format(getLan('hotel_room_detail.termChangeToastTips'), [String(found.amount)])
      modal.showToast(isHourRoom ? told.replace(`/${getLan('nightText')}`, '') : told)
    },
  )

  const favourite = useFavourite(hotel, query, source)

  const near = shallowRef<HotelRow[]>([])
  /** Others around it that can be had for the same days, whatever the person has looked for by name. */
  async function readNear(): Promise<void> {
    const { lat, lon } = load.data ?? {}
    const days = stay.value
    if (!lat || entry.onlyCheckHotel) return
    const answer = await httpService
      .searchHotel({
        cityId: '',
        ...query,
        ...noPlace,
        cid,
        ...stay.value,
        sellChannels: String(hotel.sellChannels ?? ''),
        lat,
        lon,
        pageIndex: 1,
        pageSize: 10,
        ...byTheHour(isHourRoom),
      })
      .catch(() => undefined)
    if (days !== stay.value) return
    near.value = (answer?.data?.hotels ?? []).filter((one) => !looseEqual(one.hotelId, hotel.hotelId))
  }

  if (!areRoomsAll) watch(() => load.data, readNear)

  const destinationOf = (detail?: HotelDetail) => ({
    cityId: query.cityId ?? '',
    districtId: detail?.districtZoneId,
  })

  async function start(): Promise<void> {
    const goesByRank = !applyOrder?.id && !entry.isEmergencyQuery
    rules.value = ask(async () => (kind.isForWork ? readRules(goesByRank) : noRules()))
    if (!areRoomsAll) favourite.find().catch(() => undefined)
    await load.start()
  }

  /** Nobody may book a room at the price of other nights: those of the last stay go at once. */
  function changeStay(chosen: Stay): Promise<void> {
    stay.value = chosen
    return load.start()
  }

  followNights(() => ({ stay: stay.value, isHourRoom }), changeStay)

  const admits = (wanted: Stay): Promise<boolean> =>
    admitsStay(wanted, {
      // What it says of seasons is about standards.
      destination: kind.hasStandards ? destinationOf(load.data) : undefined,
      application: applyOrder,
      dates: rules.value?.data,
      isHourRoom,
    })

  /** By what a room is judged. What isn't known yet allows nothing. */
  const judge = () => withLoading(Promise.all([standard.value!.known(), rules.value!.known()]))
  const choice = useRoomChoice({
    entry,
    kind,
    hotel,
    source,
    load,
    stay,
    // Without the calendar there are none; the order form asks for it once more.
    seasons: async () => (await seasons?.known().catch(() => [])) ?? [],
    judge,
    admits,
    changeStay,
  })

  // ---- elsewhere ----

  /** It takes the place of this one: the way back leads to the list. */
  const openNear = async (row: HotelRow): Promise<void> => {
    if (!isSoldHere(row)) return
    await pageNav.redirectTo({
      url: kind.room,
      needsOpener: true,
      params: {
        ...entry,
        hotelObjToDetail: {
          ...row,
          cityRealId: hotel.cityRealId,
          sellChannels: row.sellChannels || 0,
        },
        hotelFilterParamToDetail: { ...query, ...stay.value },
        lowestTerm: shown.value.amount,
        isProtocol: false,
        rebookData: undefined,
        isBookAgain: false,
      } satisfies HotelRoomEntry,
    })
  }

  function openStandards(): Promise<void> {
    const first = query.personList?.[0]
    const district = load.data?.districtZoneName || hotel.districtZoneName
    const cityInfo = {
      cityId: query.cityId,
      cityName: (isOfDistrict.value && district) || query.cityName,
      districtId: load.data?.districtZoneId,
      checkinDate: stay.value.checkinDate,
      hotelRoomType: isHourRoom ? roomTypes.hour : roomTypes.night,
      rankId: first?.rankId,
      rankName: first?.rankName,
      compName: first?.compName,
      userCnName: first?.userCnName,
      sex: first?.sex,
    }
    return pageNav.navigateTo({
      url: '/src/pages/package-common/trip-standar/trip-standar',
      params: { currentTab: 1, cityInfo },
    })
  }

  return reactive({
    hotel,
    load,
    near,
    openNear,
    openStandards,
    isFavourite: computed(() => !!favourite.id.value),
    toggleFavourite: () => favourite.toggle(load.data),
    stay,
    showsInvoice: computed(() => rules.value?.data?.showsInvoice),
    amount: computed(() => shown.value.amount),
    control: computed(() => controlOf(shown.value, rules.value?.data)),
    start,
    ...choice,
    changeStay,
    admitsStay: admits,
  })
}

const noPlace = {
  keyword: '',
  hotelName: '',
  hotelId: '',
  centerPort: '',
  hotelBrandIds: '',
  businessZoneId: '',
  districtZoneId: '',
  radius: 0,
}

const pickStay = ({ checkinDate = '', checkoutDate = '' }: Partial<HotelQuery>): Stay => ({
  checkinDate,
  checkoutDate,
})
