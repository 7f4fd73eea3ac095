import httpService from '@/api'
import type { TravelApply } from '@/api/records/application'
import type { FlightCity } from '@/api/records/flight'
import type { FlightSearch } from '@/api/records/flight-booking'
import { codeIs } from '@/api/result'
import type { RankControl } from '@/components/booking/rank-control/use-rank-control'
import type { TripBasis } from '@/components/booking/trip-basis/use-trip-basis'
import { passesSteps, type Step } from '@/components/form/checks'
import { getLan, type TextKey } from '@/locales'
import { now } from '@/platform/clock'
import { readStorage, writeStorage } from '@/platform/storage'
import { loginContext } from '@/session'
import { applyType, defaultCalendar, orderTypeId } from '@/utils/common'
import { addDay, formatDate } from '@/utils/DateUtil'
import { checkOverdueReimbursement } from '@/utils/gates/unfinished-business'
import { modal, withLoading } from '@/utils/ModalsManager'
import type { QuickBooking } from '@/utils/start-booking'
import type { FlightForm } from './form'

const today = (): string => formatDate(now())
export const tomorrow = (): string => addDay(now(), 1)

// ---- filling in ----

const findCity = async (name: string, cityCode: unknown): Promise<FlightCity> => {
  const found = await httpService.getCityInfo({ name }).catch(() => undefined)
  const code = Array.isArray(found?.data) ? found.data[0]?.code : undefined
  return { city: name, cityName: name, cityCode: cityCode as string, code: code ?? '' }
}

/** What an application says of the journey. Of one abroad only the days are taken over. */
export async function fillFrom(
  form: FlightForm,
  application: TravelApply,
  admitsDay: (day: string) => Promise<boolean>,
  { setDate }: Partial<QuickBooking>,
): Promise<void> {
  const start = application.startDate?.slice(0, 10) ?? ''
  form.date = start > today() ? start : today()
  if (setDate) form.date = formatDate(await setDate({ checkInRange: admitsDay }, undefined))
  if (codeIs(application.applyType, applyType.international)) {
    Object.assign(form, { from: undefined, to: undefined })
    return
  }
  const { startCity, endCity, startParentCityCode, startCityCode, endParentCityCode, endCityCode } =
    application
  const [from, to] = await Promise.all([
    startCity ? findCity(startCity, startParentCityCode || startCityCode) : undefined,
    endCity ? findCity(endCity, endParentCityCode || endCityCode) : undefined,
  ])
  Object.assign(form, { from, to })
}

// ---- the last search of those who need no application ----

interface LastSearch {
  cityInfo: [FlightCity, FlightCity]
  date: string
}
const lastSearchKey = (): string => `${loginContext().userId}-flightLeaderQuery`

export function fillInLast(form: FlightForm): void {
  const last = readStorage<LastSearch>(lastSearchKey())
  if (!last?.cityInfo) return
  const [from, to] = last.cityInfo
  Object.assign(form, { from, to, date: last.date < today() ? tomorrow() : last.date })
}

const keepLast = ({ from, to, date }: FlightSearch): void =>
  writeStorage(lastSearchKey(), { cityInfo: [from, to], date })

// ---- looking for flights ----

interface Query {
  form: FlightForm
  basis: TripBasis
  rankControl: RankControl
  /** What asks nobody but the platform is asked at once. */
  answers: { unconfirmed: string[]; overdue: string; cityLimit: number }
}

const areCitiesChosen: Step<Query> = ({ form: { from, to } }) =>
  !(from?.city && to?.city) && { text: getLan('book_flight.message.selectCity') }

const areCitiesTwo: Step<Query> = ({ form: { from, to } }) =>
  from!.city === to!.city && { text: getLan('book_flight.message.selectSameCity') }

/** An earlier search may have led further than the company books now. */
const areCitiesOffered: Step<Query> = ({ form: { from, to }, basis }) =>
  !!(from!.isNationalCity || to!.isNationalCity) &&
  !basis.settings.hasCitiesAbroad && { text: getLan('nationalFlight.selectDomesticCity') }

const hasGrounds: Step<Query> = ({ basis }) =>
  basis.needsApplication && !basis.way && { text: getLan('book_flight.message.selectApply') }

const hasPassengers: Step<Query> = ({ basis }) =>
  !basis.passengers.length && { text: getLan('book_flight.selectPassenger') }

async function unconfirmedNames({ passengers }: TripBasis): Promise<string[]> {
  const names = await Promise.all(
    passengers.map(async ({ userId, userCnName = '', mobilePhone }) => {
      const query = {
        userId,
        cid: loginContext().loginOrgId,
        passengerMobile: mobilePhone,
        pageNum: 1,
        pageSize: 10,
      }
      const { data } = await httpService.getConfirmOrderByLimitDay(query)
      return Number(data?.total) > 0 ? userCnName : ''
    }),
  )
  return names.filter(Boolean)
}

async function readCityLimit({ form: { from, to }, basis: { application } }: Query): Promise<number> {
  if (!codeIs(application?.billType, 1)) return 0
  const { data } = await httpService.isLimitCityForSubmitOrder({
    applyId: application!.id!,
    dCityName: from!.city,
    dCityId: from!.code || from!.cityCode,
    aCityName: to!.city,
    aCityId: to!.code || to!.cityCode,
    typeId: orderTypeId.flight,
    cid: loginContext().loginOrgId,
  })
  return Number(data) || 0
}

const ask: Step<Query> = async (query) => {
  const { passengers } = query.basis
  const { loginOrgId: cid, mobilePhone } = loginContext()
  const phones = passengers.flatMap((one) => one.mobilePhone || [])
  const [unconfirmed, overdue, cityLimit] = await withLoading(
    Promise.all([
      unconfirmedNames(query.basis),
      checkOverdueReimbursement(phones, cid, mobilePhone, true),
      readCityLimit(query),
    ]),
  )
  query.answers = { unconfirmed, overdue, cityLimit }
  return undefined
}

const areTripsConfirmed: Step<Query> = ({ answers: { unconfirmed } }) =>
  unconfirmed.length > 0 && {
    text: `${getLan('home.overTimeUserTip')}${unconfirmed.join('、')}${getLan('home.overTimeNoConfirmTip')}`,
  }

const areTripsSettled: Step<Query> = ({ answers: { overdue } }) => !!overdue && { text: overdue }

const areRanksAlike: Step<Query> = async ({ basis: { passengers }, rankControl }) => {
  const userIds = passengers.map(({ userId }) => userId)
  const isAlike = passengers.length < 2 || (await rankControl.passes(orderTypeId.flight, userIds))
  return isAlike ? undefined : 'told'
}

const limits: Record<number, TextKey> = {
  1: 'book_flight.message.approvalYudingApplyNoStartCityOrEndCityCompulsory',
  2: 'book_flight.message.approvalYudingApplyNoStartCityOrEndCity',
  3: 'book_flight.message.approvalYudingApplyNoStartCityOrEndCityWeak',
}

/** Other cities than the application's: forbidden, or only to be known. */
const areCitiesAllowed: Step<Query> = async ({ answers: { cityLimit }, basis }) => {
  const key = limits[cityLimit]
  if (!key) return undefined
  if (cityLimit === 1) return { text: getLan(key) }
  const isStay = cityLimit === 2 && codeIs(basis.application?.applyType, applyType.recuperation)
  const text = getLan(isStay ? 'book_flight.message.limitCityRecuperationTip' : key)
  const { isDismissed } = await modal.showAlert(getLan('tips'), text, { confirmText: getLan('iKnow') })
  return isDismissed ? 'told' : undefined
}

const steps: Step<Query>[] = [
  areCitiesChosen,
  areCitiesTwo,
  areCitiesOffered,
  hasGrounds,
  hasPassengers,
  ask,
  areTripsConfirmed,
  areTripsSettled,
  areRanksAlike,
  areCitiesAllowed,
]

/** The search for the list of flights, or undefined when something speaks against it. */
export async function drawSearch(
  form: FlightForm,
  basis: TripBasis,
  rankControl: RankControl,
): Promise<FlightSearch | undefined> {
  const answers = { unconfirmed: [], overdue: '', cityLimit: 0 }
  if (!(await passesSteps({ form, basis, rankControl, answers }, steps, () => {}))) return undefined
  const { application, way, passengers } = basis
  const [from, to] = [form.from!, form.to!]
  const search: FlightSearch = {
    from,
    to,
    date: form.date,
    passengers: [...passengers],
    isBookOther: basis.isBookOther(),
    applyOrder: application,
    // Only an application's cities may be looked up in vain.
    noAirportCity: [from, to].filter(({ code, cityCode }) => !code && !cityCode).map(({ city }) => city),
    canSelectStartDate: defaultCalendar.startDate,
    canSelectEndDate: defaultCalendar.endDate,
    ...(way === 'emergency' && { isEmergencyQuery: true }),
    ...(way === 'query' && { isOnlyQuery: true }),
  }
  if (!basis.needsApplication) keepLast(search)
  return search
}
