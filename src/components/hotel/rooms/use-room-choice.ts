import { shallowRef, watch, type Ref } from 'vue'
import type { HotelDetail, HotelProduct, HotelRoom, HotSeason } from '@/api/records/hotel'
import type { ChosenHotel, ChosenRoom, HotelOrderEntry, HotelRoomEntry } from '@/api/records/hotel-booking'
import { codeIs } from '@/api/result'
import { cityLimit, readCityLimit } from '@/components/booking/city-limit'
import { passesSteps } from '@/components/form/checks'
import { format, getLan } from '@/locales'
import { pageNav } from '@/platform/navigation'
import { loginContext } from '@/session'
import { haveFinishedBusiness } from '@/utils/gates/unfinished-business'
import { modal, withLoading } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
import type { HotelKind } from '../kind'
import { NO_LIMIT, type NightlyStandard } from '../nightly-standard'
import { controlOf, type Rules } from './room-rules'
import { hourSlots } from '../dates/hour-slots'
import { seasonOf } from '../dates/seasons'
import { nightBefore, type Stay } from '../dates/stay'

/** What the page of a hotel knows of it by the time a room is tapped. */
interface HotelInHand {
  entry: HotelRoomEntry
  kind: HotelKind
  hotel: ChosenHotel
  source: string
  load: { data?: HotelDetail }
  stay: Ref<Stay>
  seasons(): Promise<HotSeason[]>
  judge(): Promise<[NightlyStandard, Rules]>
  admits(stay: Stay): Promise<boolean>
  changeStay(stay: Stay): Promise<void>
}

/** The way from a tap on a room to its order form. */
export function useRoomChoice(page: HotelInHand) {
  const { entry, kind, hotel, source, load, stay, seasons, judge, admits, changeStay } = page
  const { hotelFilterParamToDetail: query = {}, applyOrder, isHourRoom = false } = entry
  const { loginOrgId: cid } = loginContext()

  const chosen = shallowRef<ChosenRoom>()
  // Left open over night, it, or a question about it, had the price of nights that are over.
  watch(stay, () => (chosen.value = undefined))

  /** People share a room only within what both may spend, and only where their application leads. */
  async function whyNotShared(product: HotelProduct, known: NightlyStandard): Promise<string | undefined> {
    if (!query.isOpenCohabitation) return undefined
    if (isOver(product, known)) return getLan('cohabitation.overStandardTip')
    const to = { name: query.cityName ?? '', code: query.cityId }
    const limit = await withLoading(retryOnce(() => readCityLimit(applyOrder, { kind: 'hotel', to })))
    return codeIs(limit, cityLimit.forbidden, cityLimit.needsApproval)
      ? getLan('cohabitation.differentCityTip')
      : undefined
  }

  /** The strictest standard needn't have the strictest rule: of guests who sleep alone, each keeps to his or her own. */
  function isForbidden(product: HotelProduct, known: NightlyStandard, settings: Rules): boolean {
    const own = known.people.map(({ chaibiaoDiscount, rankOverStandardControl: control }) => ({
      control,
      // 0 sets no limit.
      amount: Number(chaibiaoDiscount) || NO_LIMIT,
    }))
    const standards = query.isOpenCohabitation ? [known] : own
    return standards.some((one) => codeIs(controlOf(one, settings), 1, 2) && isOver(product, one))
  }

  /** Whoever books again hasn't passed the search, where unfinished business is asked about. */
  async function hasOpenBusiness(): Promise<boolean> {
    const { userId, userCnName } = loginContext()
    return !!entry.isBookAgain && !(await haveFinishedBusiness([{ userId, userCnName }], cid, userId))
  }

  /** In the evening hotels still list the hours of the day that is ending. */
  const isTooLate = ({ hourlyRoomDetail }: HotelProduct): boolean =>
    isHourRoom && !!hourlyRoomDetail && !hourSlots(hourlyRoomDetail, stay.value.checkinDate).length

  async function choose(room: HotelRoom, product: HotelProduct): Promise<void> {
    if (isTooLate(product)) return modal.showToast(`${getLan('hourRoom.noTimeRangeSelect')}，请选择其它日期`)
    const days = stay.value
    const [known, settings] = await judge()
    const refused = isForbidden(product, known, settings)
      ? getLan('rankControlStandard.disallowOverstandard')
      : await whyNotShared(product, known)
    if (refused) return modal.showToast(refused)
    if (await hasOpenBusiness()) return
    if (seasonOf(stay.value, await withLoading(seasons())) === 'both')
      return modal.showToast(getLan('book_hotel.limitRangeBtnTips'), 'none', { duration: 3000 })
    if ((await isForLastNight()) || days !== stay.value) return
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
      hasApplication: !!applyOrder?.id,
    }
  }

  /** In the small hours, who books for today may want the bed now: that is last evening's night. */
  async function isForLastNight(): Promise<boolean> {
    const earlier = isHourRoom ? undefined : nightBefore(stay.value)
    if (!earlier) return false
    const text = format(textOfRoom('midNightBookTips'), [earlier.checkinDate])
    const answer = await modal.showConfirm(getLan('tips'), text, {
      confirmText: textOfRoom('bookSecondDay'),
      cancelText: textOfRoom('yes'),
      mustChoose: true,
    })
    if (answer.confirm) return false
    if (await admits(earlier)) await changeStay(earlier)
    return true
  }

  async function book(): Promise<void> {
    const picked = chosen.value
    if (!picked || !(await passesSteps(picked, kind.steps, () => {})) || picked !== chosen.value) return
    const [known, { isJudged, isDifferencePaid }] = await judge()
    const isOverStandar = isJudged && isOver(picked.product, known)
    const isOverStandarSelfPay = isOverStandar && !isHourRoom && !entry.isEmergencyQuery && isDifferencePaid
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

  return { chosen, choose, book }
}

const textOfRoom = (key: 'midNightBookTips' | 'bookSecondDay' | 'yes') =>
  getLan(`hotel_room_detail.hotel_room.${key}`)

const isOver = ({ avgPrice }: HotelProduct, { amount }: Pick<NightlyStandard, 'amount'>): boolean =>
  Number(avgPrice) > amount
