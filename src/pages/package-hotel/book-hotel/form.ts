import { reactive, watch } from 'vue'
import httpService from '@/api'
import type { TravelApply } from '@/api/records/application'
import type { HotSeason, SharedRoom } from '@/api/records/hotel'
import { codeIs } from '@/api/result'
import { useRankControl } from '@/components/booking/rank-control/use-rank-control'
import { groundsOf, tripSteps, type TripSearch } from '@/components/booking/trip-basis/trip-steps'
import { useTripBasis } from '@/components/booking/trip-basis/use-trip-basis'
import { passesSteps, type Step } from '@/components/form/checks'
import { admitsStay } from '@/components/hotel/admits-stay'
import type { HotelPlace } from '@/components/hotel/place'
import type { HotelCity, HotelSearch } from '@/components/hotel/search'
import { readSeasons, seasonOf } from '@/components/hotel/seasons'
import { stayFrom, stayToCome, type Stay } from '@/components/hotel/stay'
import { getLan } from '@/locales'
import { now } from '@/platform/clock'
import { readStorage, writeStorage } from '@/platform/storage'
import { loginContext } from '@/session'
import { applyType } from '@/utils/common'
import { formatDate } from '@/utils/DateUtil'
import { withLoading } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
import { isTrue, readSettings, unset } from '@/utils/settings'
import type { QuickBooking } from '@/utils/start-booking'

const parameters = {
  hasHourRooms: ['IS_OPEN_HOUR_ROOM_RESERVATION', isTrue],
  /** Two people of one application may take a room together. */
  mayShareRooms: ['HOTEL_HIGH_CONTROL', isTrue],
} as const

interface HotelForm {
  city?: HotelCity
  /** Where the person is, if that was asked for. */
  address: string
  place?: HotelPlace
  stay: Stay
  isHourRoom: boolean
  isShared: boolean
  rooms: SharedRoom[]
}

interface LastSearch extends Stay {
  city: HotelCity
  place?: HotelPlace
}

const today = (): string => formatDate(now())

type Search = TripSearch & { form: HotelForm; seasons: readonly HotSeason[] }

const lacksCity: Step<Search> = ({ form }) => !form.city && { text: getLan('book_hotel.message.selectCity') }
const isOver: Step<Search> = ({ basis }) => !basis.isOpenToBook() && 'told'
const lacksRooms: Step<Search> = ({ form }) =>
  form.isShared && !form.rooms.length && { text: getLan('cohabitation.cohabitationEmpty') }
const isAcrossSeasons: Step<Search> = ({ form, seasons }) =>
  !form.isHourRoom &&
  seasonOf(form.stay, seasons) === 'both' && { text: getLan('book_hotel.limitRangeBtnTips') }

/** Where and when somebody wants to sleep, for whom, and for which application. */
export function useHotelSearch() {
  const form: HotelForm = reactive({
    address: '',
    stay: stayFrom(today()),
    isHourRoom: false,
    isShared: false,
    rooms: [],
  })
  const rankControl = useRankControl()
  const basis = useTripBasis({ kind: 'hotel', onBound: fillFrom, onEmergency: () => {} })

  const search = reactive({
    form,
    basis,
    rankControl,
    settings: unset(parameters),
    seasons: [] as HotSeason[],
    start,
    setHourRoom,
    setCity,
    admitsStay: (stay: Stay) =>
      admitsStay(stay, {
        destination: form.city,
        application: basis.application,
        dates: basis.settings,
        isHourRoom: form.isHourRoom,
      }),
    find,
  })

  /** A city has seasons of its own, and so has a part of it. */
  watch(
    () => form.city,
    async (city) => {
      search.seasons = []
      const seasons = city && (await readSeasons(city).catch(() => []))
      if (city === form.city) search.seasons = seasons ?? []
    },
  )

  function setCity(city: HotelCity | undefined, place?: HotelPlace, address = ''): void {
    Object.assign(form, { city, place, address })
  }

  /** The application's first day, or today if that is over. */
  function freshStay(): void {
    const start = basis.application?.startDate?.slice(0, 10) ?? ''
    Object.assign(form, {
      stay: stayFrom(start > today() ? start : today(), form.isHourRoom),
      isShared: false,
      rooms: [],
    })
  }

  function setHourRoom(isHourRoom: boolean): void {
    if (isHourRoom === form.isHourRoom) return
    form.isHourRoom = isHourRoom
    freshStay()
  }

  function fillFrom(application: TravelApply): void {
    freshStay()
    const { endCity, endCityCode, endParentCityCode, endVillage, cityType, isNzApply } = application
    const isAbroad = codeIs(application.applyType, applyType.international)
    if (isAbroad || codeIs(isNzApply, 1) || !endCity || !endCityCode) return setCity(undefined)
    if (!endVillage) return setCity({ cityId: endCityCode, cityName: endCity })
    const city = { cityId: endParentCityCode || endCityCode, cityName: endCity }
    if (codeIs(cityType, 2)) return setCity({ ...city, districtId: endCityCode, districtName: endVillage })
    setCity(city, codeIs(cityType, 3) ? { name: endVillage, query: { keyword: endVillage } } : undefined)
  }

  // ---- what was looked for last ----

  const lastKey = () =>
    `${loginContext().userId}${form.isHourRoom ? '-hourHotelLeaderQuery' : '-hotelLeaderQuery'}`

  function fillInLast(): void {
    const last = readStorage<LastSearch>(lastKey())
    if (!last?.city) return
    setCity(last.city, last.place)
    form.stay = stayToCome(last, form.isHourRoom)
  }

  async function fillInUsual(): Promise<void> {
    const name = getLan('book_hotel.defaultCity')
    const found = await httpService.getCityInfoByName({ name }).catch(() => undefined)
    const code = found?.data?.[0]?.code
    if (code && !form.city && !basis.application) setCity({ cityId: code, cityName: name })
  }

  async function start(quick?: QuickBooking): Promise<void> {
    const settings = retryOnce(() => readSettings(parameters)).catch(() => search.settings)
    void settings.then((known) => (search.settings = known))
    await basis.start(quick)
    if (!quick && !basis.needsApplication) fillInLast()
    if (!form.city && !basis.application) await fillInUsual()
  }

  /** What to look for. Undefined: something speaks against it, and the person knows what. */
  async function find(): Promise<HotelSearch | undefined> {
    await withLoading(basis.filledIn())
    const { city, place, stay, isHourRoom, isShared, rooms } = form
    const to = city && { name: city.cityName, code: city.cityId }
    const steps = [lacksCity, isOver, lacksRooms, isAcrossSeasons, ...tripSteps]
    if (
      !(await passesSteps<Search>({ form, basis, rankControl, seasons: search.seasons, to }, steps, () => {}))
    )
      return undefined
    if (!basis.needsApplication) writeStorage(lastKey(), { city, place, ...stay })
    const { passengers: personList, isBookOther: isHotelBook, ...grounds } = groundsOf(basis)
    return {
      ...stay,
      ...grounds,
      city: city!,
      place,
      isHourRoom,
      personList,
      isHotelBook,
      ...(isShared && { cohabitationInfo: rooms.map((room) => ({ ...room, checked: true })) }),
    }
  }

  return search
}
