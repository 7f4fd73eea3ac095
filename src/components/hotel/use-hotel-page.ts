import { computed, reactive, ref, shallowRef } from 'vue'
import httpService from '@/api'
import { read } from '@/api/read'
import type { HotelDetail, HotelProduct, HotelQuery, HotelRoom } from '@/api/records/hotel'
import type { ChosenRoom, HotelOrderEntry, HotelRoomEntry } from '@/api/records/hotel-booking'
import type { Rank } from '@/api/records/people'
import { Refused } from '@/api/refusal'
import { codeIs } from '@/api/result'
import { passesSteps } from '@/components/form/checks'
import { useLoad } from '@/components/page/load-state/use-load'
import { format, getLan } from '@/locales'
import { now } from '@/platform/clock'
import { pageNav } from '@/platform/navigation'
import { loginContext } from '@/session'
import { isNullOrUndefined, trim } from '@/utils/commonUtil'
import { addDay, formatDate } from '@/utils/DateUtil'
import { dateParameters } from '@/utils/gates/booking-dates'
import { modal, withLoading } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
import { asText, isTrue, isTrueInAnyCase, readSettings, unset } from '@/utils/settings'
import { admitsStay } from './admits-stay'
import type { HotelKind } from './kind'
import { nightlyStandard, type NightlyStandard } from './nightly-standard'
import { readSeasons, seasonOf } from './seasons'
import { firstNight, stayToCome, type Stay } from './stay'

const parameters = {
  ...dateParameters('hotel'),
  /** What is above the standard is marked as such in the order. */
  isJudged: ['HOTEL_MANDATORY_CONTROL', isTrue],
  control: ['HOTEL_OVER_STANDARD_CONTROL', asText],
  showsInvoice: ['IS_DISP_SUPPORT_INVOICE', isTrue],
  isDifferencePaid: ['IS_OVER_STANDARD_SELF_PAY', isTrueInAnyCase],
} as const

/** One hotel and its rooms, for the stay that somebody is looking for; from here a room goes to its order form. */
export function useHotelPage(entry: HotelRoomEntry, kind: HotelKind) {
  const { hotelFilterParamToDetail: query = {}, applyOrder, isHourRoom = false } = entry
  const { hotelObjToDetail: hotel = { hotelId: '', hotelName: '' } } = entry
  const { loginOrgId: cid, hotelSrc, rankId } = loginContext()
  const source = hotel.source || trim(hotelSrc) || ''

  const stay = ref(stayToCome(pickStay(query), isHourRoom))
  const settings = ref(unset(parameters))
  const rank = shallowRef<Rank>()
  const standard = shallowRef<NightlyStandard>({
    amount: Number(entry.lowestTerm) || undefined,
    people: query.personList ?? [],
    rooms: query.cohabitationInfo ?? [],
  })

  const load = useLoad(async (): Promise<HotelDetail> => {
    const detail = await read.getHotelDetail({
      hotelId: hotel.hotelId,
      hotelName: hotel.hotelName,
      productType: hotel.productType,
      sellChannels: hotel.sellChannels,
      ...stay.value,
      cid,
      hotelSrc: source,
      ...(isHourRoom && { hotelRoomType: 1 }),
    })
    if (!detail || detail.message) throw new Refused(detail?.message ?? '')
    if (kind.hasStandards) void judge(detail)
    return detail
  })

  let judging = 0
  /** The hotel may lie in a part of the city that has a standard of its own. */
  async function judge({ districtZoneId }: HotelDetail): Promise<void> {
    const turn = ++judging
    const found = await nightlyStandard({
      cityId: query.cityId ?? hotel.cityCode ?? '',
      districtId: districtZoneId,
      people: query.personList ?? [],
      rooms: query.cohabitationInfo,
      day: stay.value.checkinDate,
      isHourRoom,
    }).catch(() => undefined)
    if (!found || turn !== judging) return
    const before = standard.value.amount
    standard.value = found
    if (before === undefined || found.amount === undefined || before === found.amount) return
    modal.showToast(format(getLan('hotel_room_detail.termChangeToastTips'), [String(found.amount)]))
  }

  const destination = () => ({ cityId: query.cityId ?? '', districtId: load.data?.districtZoneId })

  async function start(): Promise<void> {
    const known = retryOnce(() => readSettings(parameters)).catch(() => unset(parameters))
    void known.then((found) => (settings.value = found))
    void httpService.getRankById({ id: rankId, cid }).then(
      (answer) => (rank.value = answer.data ?? undefined),
      () => {},
    )
    await load.start()
  }

  function changeStay(chosen: Stay): Promise<void> {
    stay.value = chosen
    return load.refresh()
  }

  // ---- a room is tapped ----

  const amount = computed(() => standard.value.amount)
  const control = computed(() =>
    isNullOrUndefined(standard.value.control) ? settings.value.control : standard.value.control,
  )
  const isOver = ({ avgPrice }: HotelProduct): boolean => Number(avgPrice) > (amount.value ?? Infinity)

  const chosen = shallowRef<ChosenRoom>()

  async function choose(room: HotelRoom, product: HotelProduct): Promise<void> {
    if (codeIs(control.value, 1) && isOver(product)) return
    const seasons = isHourRoom ? [] : await withLoading(retryOnce(() => readSeasons(destination())))
    if (seasonOf(stay.value, seasons) === 'both')
      return modal.showToast(getLan('book_hotel.limitRangeBtnTips'), 'none', { duration: 3000 })
    if (await isForLastNight()) return
    chosen.value = {
      room,
      product,
      image: hotel.bigPicture,
      hotelPhone: load.data?.phone,
      checkiner: { cid, userId: standard.value.checkiner?.userId ?? query.checkiner?.userId },
      currentRank: rank.value,
      isDisInvoice: settings.value.showsInvoice,
      isOnlyQuery: entry.isOnlyQuery,
      isEmergencyQuery: entry.isEmergencyQuery,
      isDifferentCity: hotel.isDifferentCity,
    }
  }

  /** In the small hours, who books for today may want the bed now: that is last evening's night. */
  async function isForLastNight(): Promise<boolean> {
    const { checkinDate, checkoutDate } = stay.value
    const [today, lastEvening] = [formatDate(now()), firstNight()]
    if (isHourRoom || checkinDate !== today || lastEvening === today) return false
    const text = textOfRoom('midNightBookTips')
    const answer = await modal.showConfirm(getLan('tips'), format(text, [lastEvening]), {
      confirmText: textOfRoom('bookSecondDay'),
      cancelText: textOfRoom('yes'),
      mustChoose: true,
    })
    if (answer.confirm) return false
    await changeStay({ checkinDate: lastEvening, checkoutDate: addDay(checkoutDate, -1) })
    return true
  }

  async function book(): Promise<void> {
    const picked = chosen.value
    if (!picked || !(await passesSteps(picked, kind.steps, () => {}))) return
    const isOverStandar = kind.hasStandards && settings.value.isJudged && isOver(picked.product)
    const isOverStandarSelfPay =
      isOverStandar && !isHourRoom && !entry.isEmergencyQuery && settings.value.isDifferencePaid
    const params: HotelOrderEntry = {
      hotelRoom: { ...picked, isOverStandar, isOverStandarSelfPay },
      hotelDetail: detailForOrder(),
      filterParams: {
        ...query,
        ...stay.value,
        personList: standard.value.people,
        cohabitationInfo: standard.value.rooms,
        checkiner: standard.value.checkiner ?? query.checkiner,
      },
      applyOrder,
      isBookAgain: entry.isBookAgain,
      isHourRoom,
      hotelInfo: hotel,
    }
    chosen.value = undefined
    await pageNav.navigateTo({ url: kind.order, params, needsOpener: true })
  }

  function detailForOrder(): HotelOrderEntry['hotelDetail'] {
    const detail = load.data!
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

  return reactive({
    hotel,
    load,
    stay,
    settings,
    amount,
    control,
    chosen,
    isOver,
    start,
    choose,
    book,
    changeStay,
    admitsStay: (wanted: Stay) =>
      admitsStay(wanted, {
        destination: destination(),
        application: applyOrder,
        dates: settings.value,
        isHourRoom,
      }),
  })
}

const textOfRoom = (key: 'midNightBookTips' | 'bookSecondDay' | 'yes') =>
  getLan(`hotel_room_detail.hotel_room.${key}`)

const pickStay = ({ checkinDate = '', checkoutDate = '' }: Partial<HotelQuery>): Stay => ({
  checkinDate,
  checkoutDate,
})
