/*
 * Loads one hotel for a stay, decides whether a tapped room may be booked, and hands the chosen
 * room to the order form. The rules and the standard are each wrapped by `ask`: what is shown
 * reads their `data`, while `choose` and `book` wait for `known()`. `start` sets the rules, and
 * each detail that loads sets a new standard, because that depends on the district in the detail.
 * So `start` has to come before `choose`, which fills `chosen`, and `book` does nothing while that
 * is empty.
 */
import { computed, reactive, ref, shallowRef, watch } from 'vue'
import httpService from '@/api'
import { read } from '@/api/read'
import type { HotelDetail, HotelProduct, HotelQuery, HotelRoom, HotelRow } from '@/api/records/hotel'
import type { ChosenRoom, HotelOrderEntry, HotelRoomEntry } from '@/api/records/hotel-booking'
import type { Rank } from '@/api/records/people'
import { Refused } from '@/api/refusal'
import { codeIs } from '@/api/result'
import { cityLimit, readCityLimit } from '@/components/booking/city-limit'
import { passesSteps } from '@/components/form/checks'
import { useLoad } from '@/components/page/load-state/use-load'
import { format, getLan } from '@/locales'
import { pageNav } from '@/platform/navigation'
import { loginContext } from '@/session'
import { ask, type Asked } from '@/utils/asked'
import { isNullOrUndefined, looseEqual, trim } from '@/utils/commonUtil'
import { dateParameters } from '@/utils/gates/booking-dates'
import { haveFinishedBusiness } from '@/utils/gates/unfinished-business'
import { modal, withLoading } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
import { asText, isTrue, isTrueInAnyCase, readSettings, type Settings } from '@/utils/settings'
import { admitsStay } from './admits-stay'
import type { HotelKind } from './kind'
import { isLimit, NO_LIMIT, nightlyStandard, type NightlyStandard } from './nightly-standard'
import { roomTypes } from './room-types'
import { readSeasons, seasonOf } from './seasons'
import { nightBefore, stayToCome, type Stay } from './stay'
import { useFavourite } from './use-favourite'

const parameters = {
  ...dateParameters('hotel'),
  /** What is above the standard is marked as such in the order. */
  isJudged: ['HOTEL_MANDATORY_CONTROL', isTrue],
  /** Above the standard, as in `NightlyStandard`; ranks may have rules of their own. */
  overStandard: ['HOTEL_OVER_STANDARD_CONTROL', asText],
  showsInvoice: ['IS_DISP_SUPPORT_INVOICE', isTrue],
  isDifferencePaid: ['IS_OVER_STANDARD_SELF_PAY', isTrueInAnyCase],
} as const
/** What the company has set, and the rank of whoever books. */
type Rules = Settings<typeof parameters> & { rank?: Rank }

/**
 * One hotel and its rooms, for the stay that somebody is looking for; from here a room goes to its order form.
 * `areRoomsAll`: the page shows neither whether the hotel is marked nor others nearby.
 */
export function useHotelPage(entry: HotelRoomEntry, kind: HotelKind, { areRoomsAll = false } = {}) {
  const { hotelFilterParamToDetail: query = {}, applyOrder, isHourRoom = false } = entry
  const { hotelObjToDetail: hotel = { hotelId: '', hotelName: '' } } = entry
  const { loginOrgId: cid, hotelSrc, rankId } = loginContext()
  const source = hotel.source || trim(hotelSrc) || ''

  const stay = ref(stayToCome(pickStay(query), isHourRoom))
  const rules = shallowRef<Asked<Rules>>()
  const standard = shallowRef<Asked<NightlyStandard>>()

  const load = useLoad(async (): Promise<HotelDetail> => {
    const detail = await read.getHotelDetail({
      hotelId: hotel.hotelId,
      hotelName: hotel.hotelName,
      productType: hotel.productType,
      sellChannels: hotel.sellChannels,
      ...stay.value,
      cid,
      hotelSrc: source,
      ...(isHourRoom && { hotelRoomType: roomTypes.hour }),
    })
    // No detail at all is a refusal too, only with an empty text.
    if (!detail || detail.message) throw new Refused(detail?.message ?? '')
    // Made anew for each detail, as the stay or the district may differ. The load doesn't wait for
    // it, so the rooms can appear first.
    standard.value = ask(() => readStandard(detail))
    return detail
  })

  /** The hotel may lie in a part of the city that has a standard of its own. */
  async function readStandard({ districtZoneId }: HotelDetail): Promise<NightlyStandard> {
    const { personList: people = [], cohabitationInfo: rooms = [] } = query
    // Even without standards the people and rooms are filled in, because `book` copies both from
    // here into the order.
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
  watch(
    () => standard.value?.data,
    (found) => {
      if (!found) return
      const { amount: before } = shown.value
      shown.value = found
      // No toast for the first amount that becomes known, for an unchanged one, or where the new
      // one is no limit. Going from 400 to a limit of 500 tells of 500; going from nothing to 500
      // stays silent.
      if (before === undefined || before === found.amount || !isLimit(found.amount)) return
      modal.showToast(format(getLan('hotel_room_detail.termChangeToastTips'), [String(found.amount)]))
    },
  )

  const favourite = useFavourite(hotel, query, source)

  const near = shallowRef<HotelRow[]>([])
  /** Others around it that can be had for the same days, whatever the person has looked for by name. */
  async function readNear(): Promise<void> {
    const { lat, lon } = load.data ?? {}
    // Remembered to recognise this request later: `changeStay` puts another object there, so
    // comparing identity is enough.
    const days = stay.value
    if (!lat || entry.onlyCheckHotel) return
    // The order of the spreads matters. The query replaces the empty `cityId`, `noPlace` then
    // blanks its names and zones, and the current stay goes over the dates it was opened with.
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
      })
      .catch(() => undefined)
    // An answer for days that are no longer wanted is dropped; the load for the new stay brings
    // its own.
    if (days !== stay.value) return
    // The search is made around this hotel's own coordinates, so it may be among the answers and
    // is taken out. A failed call leaves an empty list.
    near.value = (answer?.data?.hotels ?? []).filter((one) => !looseEqual(one.hotelId, hotel.hotelId))
  }

  // The coordinates come with the detail, so the search for others waits for it and is repeated
  // when a new detail arrives.
  if (!areRoomsAll) watch(() => load.data, readNear)

  // A function and not a value, since the district is unknown until the detail has loaded.
  const destination = () => ({ cityId: query.cityId ?? '', districtId: load.data?.districtZoneId })

  async function start(): Promise<void> {
    // Set before the load begins, because `judge` relies on it being there. The settings and the
    // rank are read side by side.
    rules.value = ask(async () => {
      const [settings, rank] = await Promise.all([
        readSettings(parameters),
        // People without a rank are free to book.
        isNullOrUndefined(rankId) ? undefined : read.getRankById({ id: rankId, cid }),
      ])
      return { ...settings, rank: rank ?? undefined }
    })
    if (!areRoomsAll) void favourite.find()
    await load.start()
  }

  /** Nobody may book a room at the price of other nights: those of the last stay go at once. */
  function changeStay(chosen: Stay): Promise<void> {
    // Goes first, as the load reads the dates from here.
    stay.value = chosen
    return load.start()
  }

  // Takes the rules as far as they have arrived, without waiting: `dates` is undefined until then.
  const admits = (wanted: Stay): Promise<boolean> =>
    admitsStay(wanted, {
      // What it says of seasons is about standards.
      destination: kind.hasStandards ? destination() : undefined,
      application: applyOrder,
      dates: rules.value?.data,
      isHourRoom,
    })

  // ---- a room is tapped ----

  const controlOf = ({ control }: Partial<NightlyStandard>, { overStandard }: Partial<Rules> = {}) =>
    isNullOrUndefined(control) ? overStandard : control

  /** By what a room is judged. What isn't known yet allows nothing. */
  const judge = () => withLoading(Promise.all([standard.value!.known(), rules.value!.known()]))
  // Strictly above: with a standard of 500, a price of 500 is within it and 501 is over.
  const isOver = ({ avgPrice }: HotelProduct, { amount }: NightlyStandard): boolean =>
    Number(avgPrice) > amount

  // Filled once `choose` has nothing left to object to, and emptied when `book` moves on.
  const chosen = shallowRef<ChosenRoom>()

  /** People share a room only within what both may spend, and only where their application leads. */
  async function whyNotShared(product: HotelProduct, known: NightlyStandard): Promise<string | undefined> {
    if (!query.isOpenCohabitation) return undefined
    // The amount alone decides here, whatever the control says, so a shared room can be refused
    // where a single traveller could go on.
    if (isOver(product, known)) return getLan('cohabitation.overStandardTip')
    const to = { name: query.cityName ?? '', code: query.cityId }
    const limit = await withLoading(retryOnce(() => readCityLimit(applyOrder, { kind: 'hotel', to })))
    // Needing approval is enough to refuse a shared room, just as a forbidden city is.
    return codeIs(limit, cityLimit.forbidden, cityLimit.needsApproval)
      ? getLan('cohabitation.differentCityTip')
      : undefined
  }

  /** Whoever books again hasn't passed the search, where unfinished business is asked about. */
  async function hasOpenBusiness(): Promise<boolean> {
    const { userId, userCnName } = loginContext()
    // The order of the conditions keeps the question to those who book again.
    return !!entry.isBookAgain && !(await haveFinishedBusiness([{ userId, userCnName }], cid, userId))
  }

  async function choose(room: HotelRoom, product: HotelProduct): Promise<void> {
    const [known, settings] = await judge()
    // It takes both a control of 1 or 2 and a price over the standard. With a standard of 500 and
    // a room at 620, control 1 refuses and control 3 goes on; a room at 480 passes under either.
    const isForbidden = codeIs(controlOf(known, settings), 1, 2) && isOver(product, known)
    const refused = isForbidden
      ? getLan('rankControlStandard.disallowOverstandard')
      : await whyNotShared(product, known)
    if (refused) return modal.showToast(refused)
    if (await hasOpenBusiness()) return
    // Hour rooms skip the reading and are judged against an empty list of seasons.
    const seasons = isHourRoom ? [] : await withLoading(retryOnce(() => readSeasons(destination())))
    if (seasonOf(stay.value, seasons) === 'both')
      return modal.showToast(getLan('book_hotel.limitRangeBtnTips'), 'none', { duration: 3000 })
    // True ends the choice even when the stay was just moved to the earlier night: the product in
    // hand belongs to the old dates, so a room has to be tapped again.
    if (await isForLastNight()) return
    // The `checkiner` found with the standard goes before the one in the query; `book` keeps the
    // same order.
    chosen.value = {
      room,
      product,
      image: hotel.bigPicture,
      hotelPhone: load.data?.phone,
      checkiner: { cid, userId: (known.checkiner ?? query.checkiner)?.userId },
      currentRank: settings.rank,
      isDisInvoice: settings.showsInvoice,
      isOnlyQuery: entry.isOnlyQuery,
      isEmergencyQuery: entry.isEmergencyQuery,
    }
  }

  /** In the small hours, who books for today may want the bed now: that is last evening's night. */
  async function isForLastNight(): Promise<boolean> {
    const earlier = isHourRoom ? undefined : nightBefore(stay.value)
    if (!earlier) return false
    const text = format(textOfRoom('midNightBookTips'), [earlier.checkinDate])
    // Confirming means the day as searched, so the answer is false and `choose` goes on. The
    // cancel button carries the "yes" to the earlier night.
    const answer = await modal.showConfirm(getLan('tips'), text, {
      confirmText: textOfRoom('bookSecondDay'),
      cancelText: textOfRoom('yes'),
      mustChoose: true,
    })
    if (answer.confirm) return false
    // The stay moves only if the earlier night is admitted, but true is returned either way, which
    // stops the booking for today.
    if (await admits(earlier)) await changeStay(earlier)
    return true
  }

  async function book(): Promise<void> {
    const picked = chosen.value
    if (!picked || !(await passesSteps(picked, kind.steps, () => {}))) return
    // Asked for again and not carried over from `choose`, so the order is marked by the standard
    // that holds now.
    const [known, { isJudged, isDifferencePaid }] = await judge()
    const isOverStandar = isJudged && isOver(picked.product, known)
    // Narrower than `isOverStandar`. A judged room at 620 against 500 is over the standard in any
    // case, but paying the difference also needs the company's setting, a stay by the night and no
    // emergency query.
    const isOverStandarSelfPay = isOverStandar && !isHourRoom && !entry.isEmergencyQuery && isDifferencePaid
    // In `filterParams` the query comes first, so that the current stay and the people and rooms
    // of the standard replace what the page was opened with.
    const params: HotelOrderEntry = {
      hotelRoom: { ...picked, isOverStandar, isOverStandarSelfPay },
      hotelDetail: detailForOrder(),
      filterParams: {
        ...query,
        ...stay.value,
        personList: known.people,
        cohabitationInfo: known.rooms,
        checkiner: known.checkiner ?? query.checkiner,
      },
      applyOrder,
      isBookAgain: entry.isBookAgain,
      isHourRoom,
      hotelInfo: hotel,
    }
    // Emptied before leaving, so that another call of `book` from here on returns at its first
    // check.
    chosen.value = undefined
    await pageNav.navigateTo({ url: kind.order, params, needsOpener: true })
  }

  function detailForOrder(): HotelOrderEntry['hotelDetail'] {
    const detail = load.data!
    // The detail is spread first so that the ids of the entry win over its own. `star`, `baiduLon`
    // and `baiduLat` go out twice, under these names and the ones given here.
    return {
      ...detail,
      hotelId: hotel.hotelId,
      cityRealId: hotel.cityRealId,
      source: detail.source || source,
      stars: detail.star,
      longitude: detail.baiduLon,
      latitude: detail.baiduLat,
    }
  }

  // ---- elsewhere ----

  /** It takes the place of this one: the way back leads to the list. */
  const openNear = (row: HotelRow): Promise<void> =>
    pageNav.redirectTo({
      url: kind.room,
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

  function openStandards(): Promise<void> {
    // The first person of the query stands for the whole party; without people these fields are
    // undefined.
    const first = query.personList?.[0]
    const cityInfo = {
      cityId: query.cityId,
      cityName: query.cityName,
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

  // `reactive` unwraps the refs, so the page reads `stay` or `chosen` without `.value`.
  return reactive({
    hotel,
    load,
    near,
    openNear,
    openStandards,
    isFavourite: computed(() => !!favourite.id.value),
    // Wrapped so that it passes the detail that is there at the tap; when this object is made none
    // has loaded.
    toggleFavourite: () => favourite.toggle(load.data),
    stay,
    showsInvoice: computed(() => rules.value?.data?.showsInvoice),
    amount: computed(() => shown.value.amount),
    control: computed(() => controlOf(shown.value, rules.value?.data)),
    chosen,
    start,
    choose,
    book,
    changeStay,
    admitsStay: admits,
  })
}

/**
 * Spread over a query, it blanks what ties that to a name, a brand or a zone.
 */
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

const textOfRoom = (key: 'midNightBookTips' | 'bookSecondDay' | 'yes') =>
  getLan(`hotel_room_detail.hotel_room.${key}`)

/**
 * Leaves the rest of the query behind and turns missing dates into empty texts, so a stay has both
 * fields.
 */
const pickStay = ({ checkinDate = '', checkoutDate = '' }: Partial<HotelQuery>): Stay => ({
  checkinDate,
  checkoutDate,
})
