/*
 * Fills the flight search form and turns it into a search for the list of flights. The form is
 * filled from an application, or from the person's last search where no application is needed.
 * `renderSearch` waits until the trip basis is filled in, runs the checks in order and builds the
 * search, or gives undefined when one of them objects. It also keeps the search that `fillInLast`
 * reads the next time, so both must agree on the key and the shape of what is stored.
 */
import httpService from '@/api'
import type { TravelApply } from '@/api/records/application'
import type { FlightCity } from '@/api/records/flight'
import type { FlightSearch } from '@/api/records/flight-booking'
import { codeIs } from '@/api/result'
import type { RankControl } from '@/components/booking/rank-control/use-rank-control'
import type { TripBasis } from '@/components/booking/trip-basis/use-trip-basis'
import { tripSteps, type TripSearch } from '@/components/booking/trip-basis/trip-steps'
import { passesSteps, type Step } from '@/components/form/checks'
import { getLan } from '@/locales'
import { now } from '@/platform/clock'
import { readStorage, writeStorage } from '@/platform/storage'
import { loginContext } from '@/session'
import { applyType, defaultCalendar, orderTypeId } from '@/utils/common'
import { addDay, formatDate } from '@/utils/DateUtil'
import { withLoading } from '@/utils/ModalsManager'
import type { QuickBooking } from '@/utils/start-booking'
import type { FlightForm } from './form'

const today = (): string => formatDate(now())
export const tomorrow = (): string => addDay(now(), 1)

// ---- filling in ----

const findCity = async (name: string, cityCode: unknown): Promise<FlightCity> => {
  // A failed or empty lookup isn't an error: the city then keeps its name, with an empty `code`.
  const found = await httpService.getCityInfo({ name }).catch(() => undefined)
  const code = Array.isArray(found?.data) ? found.data[0]?.code : undefined
  return { city: name, cityName: name, cityCode: cityCode as string, code: code ?? '' }
}

/** What an application says of the journey. Of one abroad only the days are taken over. */
export async function fillFrom(
  form: FlightForm,
  application: TravelApply,
  basis: TripBasis,
  { setDate }: Partial<QuickBooking>,
): Promise<void> {
  const start = application.startDate?.slice(0, 10) ?? ''
  // Days are compared as text, which works for yyyy-MM-dd. An application that began earlier, or
  // names no day, gives today.
  form.date = start > today() ? start : today()
  if (setDate) form.date = formatDate(await setDate({ checkInRange: basis.admitsDay }, undefined))
  if (codeIs(application.applyType, applyType.international)) {
    Object.assign(form, { from: undefined, to: undefined })
    return
  }
  const { startCity, endCity, startParentCityCode, startCityCode, endParentCityCode, endCityCode } =
    application
  // Noted before the wait, so that a change made during it can be told afterwards.
  const before = { ...form }
  const [from, to] = await Promise.all([
    startCity ? findCity(startCity, startParentCityCode || startCityCode) : undefined,
    endCity ? findCity(endCity, endParentCityCode || endCityCode) : undefined,
  ])
  // Another application may have been chosen meanwhile, or a city by hand.
  if (basis.application !== application) return
  // The two ends are judged separately, by object and not by name: a city chosen meanwhile stays,
  // while the other end is still filled in.
  if (form.from === before.from) form.from = from
  if (form.to === before.to) form.to = to
}

// ---- the last search of those who need no application ----

interface LastSearch {
  cityInfo: [FlightCity, FlightCity]
  date: string
}
/**
 * Worked out at each use, so that it follows the person who is logged in.
 */
const lastSearchKey = (): string => `${loginContext().userId}-flightLeaderQuery`

export function fillInLast(form: FlightForm): void {
  const last = readStorage<LastSearch>(lastSearchKey())
  if (!last?.cityInfo) return
  const [from, to] = last.cityInfo
  // A day that has passed becomes tomorrow; today or a later day is kept.
  Object.assign(form, { from, to, date: last.date < today() ? tomorrow() : last.date })
}

const keepLast = ({ from, to, date }: FlightSearch): void =>
  writeStorage(lastSearchKey(), { cityInfo: [from, to], date })

// ---- looking for flights ----

interface Query extends TripSearch {
  form: FlightForm
}

/**
 * A step gives false when nothing is wrong, otherwise the text to be shown.
 */
const areCitiesChosen: Step<Query> = ({ form: { from, to } }) =>
  !(from?.city && to?.city) && { text: getLan('book_flight.message.selectCity') }

/**
 * `from!` and `to!` rely on `areCitiesChosen` having passed before.
 */
const areCitiesTwo: Step<Query> = ({ form: { from, to } }) =>
  from!.city === to!.city && { text: getLan('book_flight.message.selectSameCity') }

/** An earlier search may have led further than the company books now. */
const areCitiesOffered: Step<Query> = ({ form: { from, to }, basis }) =>
  !!(from!.isNationalCity || to!.isNationalCity) &&
  !basis.settings.hasCitiesAbroad && { text: getLan('nationalFlight.selectDomesticCity') }

/**
 * The order matters: the second and third step read cities whose presence the first one checks.
 */
const steps: Step<Query>[] = [areCitiesChosen, areCitiesTwo, areCitiesOffered, ...tripSteps]

/** The search for the list of flights, or undefined when something speaks against it. */
export async function renderSearch(
  form: FlightForm,
  basis: TripBasis,
  rankControl: RankControl,
): Promise<FlightSearch | undefined> {
  // The form is read after this wait, because filling in may still change its cities and day.
  await withLoading(basis.filledIn())
  const { from, to } = form
  const query = { form, basis, rankControl, typeId: orderTypeId.flight, route: [from, to] as const }
  if (!(await passesSteps<Query>(query, steps, () => {}))) return undefined
  const { application, way, passengers } = basis
  // `passengers` is copied, so that adding or removing people in the basis later doesn't alter
  // this search.
  const search: FlightSearch = {
    from: from!,
    to: to!,
    date: form.date,
    passengers: [...passengers],
    isBookOther: basis.isBookOther(),
    applyOrder: application,
    // Only an application's cities may be looked up in vain.
    noAirportCity: [from!, to!].filter(({ code, cityCode }) => !code && !cityCode).map(({ city }) => city),
    canSelectStartDate: defaultCalendar.startDate,
    canSelectEndDate: defaultCalendar.endDate,
    ...(way === 'emergency' && { isEmergencyQuery: true }),
    ...(way === 'query' && { isOnlyQuery: true }),
  }
  // Those who need an application get their journey from it, so their searches aren't kept.
  if (!basis.needsApplication) keepLast(search)
  return search
}
