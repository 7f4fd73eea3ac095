import { reactive } from 'vue'
import type { TravelApply } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'
import type { Place } from '@/components/booking/city-limit'
import { useRankControl } from '@/components/booking/rank-control/use-rank-control'
import { groundsOf, tripSteps, type TripSearch } from '@/components/booking/trip-basis/trip-steps'
import { useTripBasis } from '@/components/booking/trip-basis/use-trip-basis'
import { passesSteps, type Step } from '@/components/form/checks'
import { getLan } from '@/locales'
import { readStorage, writeStorage } from '@/platform/storage'
import { loginContext } from '@/session'
import { applyType } from '@/utils/common'
import { formatDate } from '@/utils/date-format'
import { addDay, getNowFormatDate, whenDayIsOver } from '@/utils/DateUtil'
import { withLoading } from '@/utils/ModalsManager'
import type { QuickBooking } from '@/utils/start-booking'
import type { RecentSearches } from './recent-searches'

/** A search from one place to another, on a day: for flights and trains, for a company's trip or one's own. */

export interface RoutePlace {
  /** As people read it. */
  city: string
  cityName?: string
  code?: Id
  cityCode?: Id
  /** Neither in the mainland nor on its clocks. */
  isNationalCity?: boolean
}

export interface RouteForm<Place extends RoutePlace> {
  from?: Place
  to?: Place
  /** yyyy-MM-dd */
  date: string
}

/** As an application's cities are compared with it. A train's `code` is that of a station. */
export const placeOf = ({ city, cityName, code, cityCode }: RoutePlace, kind?: Kind): Place => ({
  name: cityName || city,
  code: kind === 'train' ? cityCode : code || cityCode,
})

const tomorrow = (): string => addDay(getNowFormatDate())
/** People fly on another day, and take a train on the same. */
const usualDay = { flight: tomorrow, train: () => getNowFormatDate() }

// ---- where and when ----

const texts = {
  flight: {
    noCity: 'book_flight.message.selectCity',
    sameCity: 'book_flight.message.selectSameCity',
  },
  train: { noCity: 'book_train.selectCity', sameCity: 'book_train.sameCity' },
} as const
type Kind = keyof typeof texts

type OnRoute = { form: RouteForm<RoutePlace> }
const objectionsToRoute = (kind: Kind): Step<OnRoute>[] => [
  ({ form: { from, to } }) => !(from?.city && to?.city) && { text: getLan(texts[kind].noCity) },
  ({ form: { from, to } }) => from!.city === to!.city && { text: getLan(texts[kind].sameCity) },
]

interface RouteOf<Place extends RoutePlace> {
  kind: Kind
  recent: RecentSearches<Place>
}

/** The form alone, for those who travel on their own account. `find` answers what to look for, or says why it can't be. */
export function useRoute<Place extends RoutePlace>({ kind, recent }: RouteOf<Place>) {
  const form = reactive({ date: usualDay[kind]() }) as RouteForm<Place>
  const isFromAbroad = () => form.from?.isNationalCity
  const firstDay = () => getNowFormatDate(isFromAbroad())
  whenDayIsOver(
    () => form.date,
    (today) => (form.date = today),
    isFromAbroad,
  )
  return {
    form,
    firstDay,
    recent,
    setRoute: ({ from, to }: Pick<RouteForm<Place>, 'from' | 'to'>): void =>
      void Object.assign(form, { from, to }),
    async find() {
      if (!(await passesSteps<OnRoute>({ form }, objectionsToRoute(kind), () => {}))) return undefined
      return found(form, recent)
    },
  }
}

function found<Place extends RoutePlace>(
  { from, to, date }: RouteForm<Place>,
  recent: RecentSearches<Place>,
) {
  recent.add(from!, to!)
  return { from: from!, to: to!, date }
}

// ---- for whom, and for which application ----

interface RouteSearch<Place extends RoutePlace> extends TripSearch {
  form: RouteForm<Place>
}

interface SearchOf<Place extends RoutePlace> extends RouteOf<Place> {
  /** What one of an application's cities is here; undefined where the person has to say it. */
  findPlace(name: string, cityCode: unknown, application: TravelApply): Promise<Place | undefined>
  /** Behind the user's id, where the last search of those stands who need no application. */
  lastKey: string
  /** What else speaks against a search; both places are there. */
  objections?: Step<RouteSearch<Place>>[]
}

const leadsAbroad = (application?: TravelApply): boolean =>
  codeIs(application?.applyType, applyType.international)

interface LastSearch<Place> {
  cityInfo: [Place, Place]
  date: string
}

/**
 * The same for a company's trips: `basis` and `rankControl` belong to `<TripBasis>` and `<RankControlConfirm>`, and `start`
 * takes over what the page was opened with.
 */
export function useRouteSearch<Place extends RoutePlace>(search: SearchOf<Place>) {
  const { kind, recent, findPlace, lastKey, objections = [] } = search
  const { form, firstDay, setRoute } = useRoute(search)
  const rankControl = useRankControl()
  const basis = useTripBasis({
    kind,
    onBound: fillFrom,
    // Whoever has to fly at once flies today. A train may be looked for on the day that was chosen.
    onEmergency: () => kind === 'flight' && (form.date = firstDay()),
  })
  const key = `${loginContext().userId}${lastKey}`

  /** What an application says of the journey. Of one abroad only the days are taken over. */
  async function fillFrom(application: TravelApply, { setDate }: Partial<QuickBooking>): Promise<void> {
    const start = application.startDate?.slice(0, 10) ?? ''
    form.date = start > firstDay() ? start : firstDay()
    if (setDate) {
      // Unless the company forbids other days, the search takes them, too.
      const checkInRange = codeIs(basis.settings.control, 2) ? basis.admitsDay : async () => true
      form.date = formatDate(await setDate({ checkInRange }, undefined))
    }
    if (leadsAbroad(application)) return setRoute({})
    const before = { ...form }
    const { startCity, endCity, startParentCityCode, startCityCode, endParentCityCode, endCityCode } =
      application
    const [from, to] = await Promise.all([
      startCity ? findPlace(startCity, startParentCityCode || startCityCode, application) : undefined,
      endCity ? findPlace(endCity, endParentCityCode || endCityCode, application) : undefined,
    ])
    // Another application may have been chosen meanwhile, or a city by hand.
    if (basis.application !== application) return
    if (form.from === before.from) form.from = from
    if (form.to === before.to) form.to = to
  }

  function fillInLast(): void {
    const last = readStorage<LastSearch<Place>>(key)
    if (!last?.cityInfo) return
    const [from, to] = last.cityInfo
    Object.assign(form, { from, to })
    form.date = last.date < firstDay() ? tomorrow() : last.date
  }

  return {
    form,
    basis,
    rankControl,
    recent,
    setRoute,
    /** The way back leads between the same places. Of one abroad they aren't known, so the person says them. */
    isRouteFixed: () => basis.isReturn && !leadsAbroad(basis.application),
    async start(quick?: QuickBooking): Promise<void> {
      const empty = JSON.stringify(form)
      await basis.start(quick)
      // The rank may be late: whoever has begun by then goes on with that.
      const isFree = !quick && (await basis.isFree().catch(() => false))
      if (isFree && !basis.way && JSON.stringify(form) === empty) fillInLast()
    },
    async find() {
      await withLoading(basis.filledIn())
      // Trains found this way can't be booked, by anybody: what bars people from booking keeps nobody from looking.
      const isOnlyLooking = kind === 'train' && basis.way === 'query'
      const steps = [...objectionsToRoute(kind), ...objections, ...(isOnlyLooking ? [] : tripSteps)]
      const { from, to } = form
      const query = {
        form,
        basis,
        rankControl,
        from: from && placeOf(from, kind),
        to: to && placeOf(to, kind),
      }
      if (!(await passesSteps<RouteSearch<Place>>(query, steps, () => {}))) return undefined
      const route = found(form, recent)
      if (!basis.needsApplication) writeStorage(key, { cityInfo: [route.from, route.to], date: route.date })
      return { ...route, ...groundsOf(basis) }
    },
  }
}
