import { computed, reactive, watch } from 'vue'
import httpService from '@/api'
import { read } from '@/api/read'
import type { TravelApply, Traveller } from '@/api/records/application'
import type { HotelKeyword, HotSeason, SharedRoom } from '@/api/records/hotel'
import { codeIs } from '@/api/result'
import { useRankControl } from '@/components/booking/rank-control/use-rank-control'
import {
  groundsOf,
  tripSteps,
  unconfirmedText,
  type TripSearch,
} from '@/components/booking/trip-basis/trip-steps'
import { useTripBasis } from '@/components/booking/trip-basis/use-trip-basis'
import { passesSteps, type Step } from '@/components/form/checks'
import { admitsStay } from '@/components/hotel/admits-stay'
import { placeOf, type HotelPlace } from '@/components/hotel/place'
import { recentHotels } from '@/components/hotel/recent-hotels'
import type { HotelCity, HotelSearch } from '@/components/hotel/search'
import { readSeasons, seasonOf } from '@/components/hotel/seasons'
import { stayFrom, stayToCome, type Stay } from '@/components/hotel/stay'
import { getLan } from '@/locales'
import { now } from '@/platform/clock'
import { pick } from '@/platform/pick'
import { readStorage, writeStorage } from '@/platform/storage'
import { loginContext } from '@/session'
import { applyType } from '@/utils/common'
import { looseEqual } from '@/utils/commonUtil'
import { formatDate } from '@/utils/DateUtil'
import { refuse } from '@/utils/gates/gate'
import { locate } from '@/utils/location'
import { modal, withLoading } from '@/utils/ModalsManager'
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

type Search = TripSearch & {
  form: HotelForm
  /** Undefined: everybody has a room alone. */
  rooms?: readonly SharedRoom[]
  seasons: readonly HotSeason[]
}

/** Rooms are good for the people for whom they were filled, and for nobody else. */
function areFor(rooms: readonly SharedRoom[], people: readonly Traveller[]): boolean {
  const mates = rooms.flatMap(({ p1, p2 }) => [p1, p2]).filter(({ userId }) => !!userId)
  return (
    mates.length === people.length &&
    people.every((one) => mates.some((mate) => looseEqual(mate.userId, one.userId)))
  )
}

const lacksCity: Step<Search> = ({ form }) => !form.city && { text: getLan('book_hotel.message.selectCity') }
const isOver: Step<Search> = ({ basis }) => !basis.isOpenToBook() && 'told'
const lacksRooms: Step<Search> = ({ rooms }) =>
  !!rooms && !rooms.length && { text: getLan('cohabitation.cohabitationEmpty') }
const isAcrossSeasons: Step<Search> = ({ form, seasons }) =>
  !form.isHourRoom &&
  seasonOf(form.stay, seasons) === 'both' && { text: getLan('book_hotel.limitRangeBtnTips') }

/** Where and when somebody wants to sleep, for whom, and for which application. */
export function useHotelSearch() {
  const form: HotelForm = reactive({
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
    isHotSeason: computed((): boolean => !form.isHourRoom && seasonOf(form.stay, search.seasons) === 'hot'),
    keywordTip: getLan('hotel_keywords.workPlaceholder'),
    mayShareRooms: computed((): boolean => search.settings.mayShareRooms && !!basis.application),
    rooms: computed((): SharedRoom[] => (areFor(form.rooms, basis.passengers) ? form.rooms : [])),
    start,
    setHourRoom,
    setCity,
    locate: locateHere,
    chooseKeyword,
    shareRooms,
    recent: () => recentHotels(form.isHourRoom ? '-hotelSearchData-hourRoom' : '-hotelSearchData'),
    admitsStay: (stay: Stay) =>
      admitsStay(stay, {
        destination: form.city,
        application: basis.application,
        dates: basis.settings,
        isHourRoom: form.isHourRoom,
      }),
    find,
    findFavourites,
  })

  /** A city has seasons of its own, and perhaps places near which its visitors work. */
  watch(
    () => form.city,
    async (city) => {
      search.seasons = []
      if (!city) return
      const cityName = city.districtName || city.cityName
      const [seasons, circles] = await Promise.all([
        readSeasons(city).catch(() => []),
        httpService.queryWorkcircle({ cityName, cid: loginContext().loginOrgId }).catch(() => undefined),
      ])
      if (city !== form.city) return
      search.seasons = seasons
      search.keywordTip = getLan(
        circles?.data?.length ? 'hotel_keywords.workPlaceholder' : 'hotel_keywords.businessPlaceholder',
      )
    },
  )

  function setCity(city: HotelCity | undefined, place?: HotelPlace): void {
    Object.assign(form, { city, place })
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

  // ---- what is chosen elsewhere ----

  /** Around the person; the city is the platform's own, whatever the map calls it. */
  async function locateHere(): Promise<void> {
    await withLoading(async () => {
      const found = await locate()
      if (!found) return
      const { city = '', district = '', street = '', streetNum = '' } = found.address
      const name = city.replace(getLan('shi'), '')
      const known = (await read.getCityInfoByName({ name }))?.[0]
      if (!known) return
      const address = street && `${district}${street}${streetNum}`
      const { latitude: lat, longitude: lon } = found.location
      const place = {
        name: address || getLan('book_hotel.currentLocation'),
        query: { lat, lon },
        isHere: true,
      }
      setCity({ cityId: known.code, cityName: known.city }, place)
    }, getLan('locating'))
  }

  async function chooseKeyword(): Promise<void> {
    const { city, isHourRoom } = form
    if (!city) return modal.showToast(getLan('book_hotel.message.selectCity'), 'none', { duration: 2000 })
    const chosen = await pick<HotelKeyword>('/src/pages/package-hotel/hotel-keywords/hotel-keywords', {
      hotelCityCode: city.cityId,
      hotelCity: city.cityName,
      districtId: city.districtId,
      districtName: city.districtName,
      isHourRoom,
    })
    if (chosen) form.place = placeOf(chosen)
  }

  /** The rooms that are shared say who travels. */
  async function shareRooms(): Promise<void> {
    const { application, passengers } = basis
    const rooms = await pick<SharedRoom[]>('/src/pages/package-hotel/cohabitation-info/cohabitation-info', {
      cohabitationInfo: search.rooms,
      travelApplyUsers: [...passengers],
      travelApplyId: application?.id,
      travelApplyUserId: application?.userId,
      state: application?.state,
      cityCode: form.city?.cityId,
      districtId: form.city?.districtId,
      checkinDate: form.stay.checkinDate,
    })
    if (!rooms?.length) return
    form.rooms = rooms
    basis.passengers = rooms
      .flatMap(({ p1, p2 }) => [p1, p2])
      .filter((mate): mate is Traveller => !!mate.userId)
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
    const { city, place, stay } = form
    const to = city && { name: city.cityName, code: city.cityId }
    const steps = [lacksCity, isOver, lacksRooms, isAcrossSeasons, ...tripSteps]
    const wanted: Search = { form, basis, rankControl, rooms: sharedRooms(), seasons: search.seasons, to }
    if (!(await passesSteps(wanted, steps, () => {}))) return undefined
    // Next time, the person is elsewhere.
    const kept = { city: city!, place: place?.isHere ? undefined : place }
    search.recent().add(kept)
    if (!basis.needsApplication) writeStorage(lastKey(), { ...kept, ...stay })
    return { ...wish(), city: city!, place }
  }

  const sharedRooms = () => (search.mayShareRooms && form.isShared ? search.rooms : undefined)

  /** For whom and when, wherever it will be. */
  function wish(): Omit<HotelSearch, 'city' | 'place'> {
    const { stay, isHourRoom } = form
    const { passengers: personList, isBookOther: isHotelBook, ...grounds } = groundsOf(basis)
    return {
      ...stay,
      ...grounds,
      isHourRoom,
      personList,
      isHotelBook,
      cohabitationInfo: sharedRooms()?.map((room) => ({ ...room, checked: true })),
    }
  }

  /** With what somebody's favourites are opened: they, too, are booked for these people and days. */
  async function findFavourites() {
    const refused = await withLoading(unconfirmedText(basis))
    if (refused) return void refuse({ text: refused })
    return wish()
  }

  return search
}
