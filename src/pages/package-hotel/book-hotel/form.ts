import { computed, reactive, watch } from 'vue'
import type { TravelApply, Traveller } from '@/api/records/application'
import type { HotSeason, SharedRoom } from '@/api/records/hotel'
import { codeIs } from '@/api/result'
import { useRankControl } from '@/components/booking/rank-control/use-rank-control'
import {
  groundsOf,
  isRefused,
  isTooLate,
  lacksPassengers,
  tripSteps,
  type TripSearch,
} from '@/components/booking/trip-basis/trip-steps'
import { useTripBasis } from '@/components/booking/trip-basis/use-trip-basis'
import { passesSteps, type Step } from '@/components/form/checks'
import { admitsStay, areTooMany, readNightsLimit } from '@/components/hotel/dates/admits-stay'
import type { HotelSearch } from '@/components/hotel/search/search'
import { readSeasons, seasonOf } from '@/components/hotel/dates/seasons'
import { nightsOf, stayFrom, type Stay } from '@/components/hotel/dates/stay'
import { guestsIn } from '@/components/hotel/rooms/shared-room'
import { useStaySearch, type StayForm } from '@/components/hotel/search/use-stay-search'
import { getLan } from '@/locales'
import { pick } from '@/platform/pick'
import { ask, type Asked } from '@/utils/asked'
import { applyType } from '@/utils/common'
import { looseEqual } from '@/utils/commonUtil'
import { getNowFormatDate } from '@/utils/DateUtil'
import { withLoading } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
import { hourRooms, sharedRooms } from '@/utils/company-settings/hotels'
import { readSettings, unset, type Settings } from '@/utils/settings'
import type { QuickBooking } from '@/utils/start-booking'
import { readSelf } from '../hotel-collection/favourites'

const parameters = {
  hasHourRooms: hourRooms,
  /** Two people of one application may take a room together. */
  mayShareRooms: sharedRooms,
} as const

/** Two who share a room are put together beforehand. */
type HotelForm = StayForm & { isShared: boolean; rooms: SharedRoom[] }

type Search = TripSearch & {
  form: HotelForm
  /** Undefined: everybody has a room alone. */
  rooms?: readonly SharedRoom[]
  seasons: readonly HotSeason[]
}

/** Rooms are good for the people for whom they were filled, and for nobody else. */
function areFor(rooms: readonly SharedRoom[], people: readonly Traveller[]): boolean {
  const mates = guestsIn(rooms)
  return (
    mates.length === people.length &&
    people.every((one) => mates.some((mate) => looseEqual(mate.userId, one.userId)))
  )
}

const lacksCity: Step<Search> = ({ form }) => !form.city && { text: getLan('book_hotel.message.selectCity') }
const lacksRooms: Step<Pick<Search, 'rooms'>> = ({ rooms }) =>
  !!rooms && !rooms.length && { text: getLan('cohabitation.cohabitationEmpty') }
const isAcrossSeasons: Step<Search> = ({ form, seasons }) =>
  !form.isHourRoom &&
  seasonOf(form.stay, seasons) === 'both' && { text: getLan('book_hotel.limitRangeBtnTips') }

/** Where and when somebody wants to sleep, for whom, and for which application. */
export function useHotelSearch() {
  const where = useStaySearch((isHourRoom) => (isHourRoom ? '-hourHotelLeaderQuery' : '-hotelLeaderQuery'))
  const { setCity } = where
  const form: HotelForm = Object.assign(where.form, { isShared: false, rooms: [] })
  const rankControl = useRankControl()
  const basis = useTripBasis({ kind: 'hotel', onBound: fillFrom, onEmergency: () => {} })

  const search = reactive({
    where,
    form,
    basis,
    rankControl,
    settings: unset(parameters),
    seasons: [] as HotSeason[],
    isHotSeason: computed((): boolean => !form.isHourRoom && seasonOf(form.stay, search.seasons) === 'hot'),
    mayShareRooms: computed((): boolean => search.settings.mayShareRooms && !!basis.application),
    rooms: computed((): SharedRoom[] => (areFor(form.rooms, basis.passengers) ? form.rooms : [])),
    start,
    layOut,
    mayOpenStay,
    setHourRoom,
    shareRooms,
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

  watch(
    () => form.city,
    async (city) => {
      search.seasons = []
      const seasons = city ? await readSeasons(city).catch(() => []) : []
      if (city === form.city) search.seasons = seasons
    },
  )

  /** The application's first day, or today if that is over. */
  function freshStay(): void {
    const today = getNowFormatDate()
    const start = basis.application?.startDate?.slice(0, 10) ?? ''
    Object.assign(form, {
      stay: stayFrom(start > today ? start : today, form.isHourRoom),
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
    // Not every application says what kind of place it leads to; a town has its city's code besides.
    const isDistrict = cityType === undefined ? !!endParentCityCode : codeIs(cityType, 2)
    if (isDistrict) return setCity({ ...city, districtId: endCityCode, districtName: endVillage })
    setCity(city, codeIs(cityType, 3) ? { name: endVillage, query: { keyword: endVillage } } : undefined)
  }

  // ---- what is chosen elsewhere ----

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
    basis.passengers = guestsIn(rooms)
  }

  let settings: Asked<Settings<typeof parameters>> | undefined
  /** Rows that only some companies have. Late ones would push the others, and join while something else covers them. */
  function layOut(): void {
    search.settings = settings?.data ?? search.settings
  }
  watch(() => [basis.isChoosing, basis.isFilling], layOut)
  /** The calendar covers the form, too: whoever needs no application may open nothing else. */
  function mayOpenStay(): boolean {
    const mayOpen = basis.isOpenToBook()
    if (mayOpen) layOut()
    return mayOpen
  }

  let nightsLimit: Asked<{ most: number }>
  const isTooLong = () => areTooMany(nightsOf(form.stay), nightsLimit.known())

  async function start(quick?: QuickBooking): Promise<void> {
    nightsLimit = ask(readNightsLimit)
    settings = ask(() => retryOnce(() => readSettings(parameters)))
    void settings.soon().then(layOut)
    const empty = JSON.stringify(form)
    await basis.start(quick)
    // The rank may be late: whoever has begun by then goes on with that. The usual city waits, or it would give way to another.
    const isFree = !quick && (await basis.isFree().catch(() => false))
    if (isFree && !basis.way && JSON.stringify(form) === empty) where.fillInLast()
    if (!form.city && !basis.application) await where.fillInUsual(() => !basis.application)
  }

  /** What to look for. Undefined: something speaks against it, and the person knows what. */
  async function find(): Promise<HotelSearch | undefined> {
    await withLoading(basis.filledIn())
    const { city, place } = form
    const to = city && { name: city.cityName, code: city.cityId }
    const steps = [lacksCity, lacksRooms, isTooLong, isAcrossSeasons, ...tripSteps]
    const wanted: Search = { form, basis, rankControl, rooms: sharedRooms(), seasons: search.seasons, to }
    if (!(await passesSteps(wanted, steps, () => {}))) return undefined
    where.remember({ isLast: !basis.needsApplication })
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
    await withLoading(basis.filledIn())
    if (!basis.application && !basis.passengers.length) basis.passengers = [await withLoading(readSelf())]
    const steps = [lacksRooms, isTooLate, lacksPassengers, isRefused]
    if (!(await passesSteps({ basis, rankControl, rooms: sharedRooms() }, steps, () => {}))) return undefined
    // The room that is chosen asks for the rank once more.
    const hasGrounds = await withLoading(basis.hasGrounds()).catch(() => false)
    return { ...wish(), ...(!hasGrounds && { isOnlyQuery: true }) }
  }

  return search
}
