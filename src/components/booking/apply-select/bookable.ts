import { read } from '@/api/read'
import type { TravelApply, Traveller } from '@/api/records/application'
import { codeIs } from '@/api/result'
import { existing } from '@/api/refusal'
import type { StayOrder } from '@/api/records/trip'
import { hotelStatus, isIn } from '@/components/order/hotel/stay'
import { loginContext } from '@/session'
import { ask, type Asked } from '@/utils/asked'
import { kindsToBook } from '@/utils/application-kinds'
import { isNullOrUndefined, isOn, looseEqual } from '@/utils/commonUtil'
import { getNowFormatDate } from '@/utils/DateUtil'
import { isAllowOrderFlightNoAprv } from '@/utils/flight/flightUtil'
import { isTooLateToBook } from '@/utils/gates/booking-dates'
import { isPursued } from '@/utils/gates/pursued'
import type { TravelTools } from '@/utils/company-settings/travel-tools'
import { readBindingTools, type BookingKind } from '@/utils/gates/travel-tools'
import { readOwnRank } from '@/utils/login/login-context'
import { retryOnce } from '@/utils/retry-once'
import { dateRules } from '@/utils/company-settings/dates'
import { creditControl, emergencyTravel, flightsAskedFor } from '@/utils/company-settings/who-may-book'
import { readSettings, type Settings } from '@/utils/settings'

/** Against which of a person's applications something can be booked, and who may go without one. */

/** How the platform calls the kinds. */
const sources: Record<BookingKind, string> = {
  flight: 'flight',
  hotel: 'hotel',
  train: 'train',
  useCar: 'car',
}

const parametersOf = (kind: BookingKind) =>
  ({
    ...dateRules[kind],
    isFlightAskedFor: flightsAskedFor,
    hasCreditControl: creditControl,
    isEmergencyOpen: emergencyTravel,
  }) as const

type Rules = Settings<ReturnType<typeof parametersOf>>

export interface Bookable {
  applications: TravelApply[]
  rules: Rules
  tools: TravelTools
  /** The person may file one here. Nobody waits for that who has one. */
  canCreate: Asked<boolean>
}

const FIRST_PART = 15

export async function loadBookable(kind: BookingKind): Promise<Bookable> {
  const { loginOrgId: cid, userId } = loginContext()
  const rulesThere = readSettings(parametersOf(kind))
  const canCreate = ask(() => rulesThere.then(mayCreate))
  const [applications, rules, tools] = await Promise.all([
    read.getTravelApplyListForHomePage({
      cid,
      userId,
      travelerId: '',
      model: 'selected',
      applyTypeList: kindsToBook(kind),
      fromSource: sources[kind],
      pageNum: 0,
      pageSize: FIRST_PART,
    }),
    rulesThere,
    readBindingTools(),
  ])
  return { applications: await onlyBookable(existing(applications), kind, rules), rules, tools, canCreate }
}

/** Whoever needs no approval, or has credit, can book for a new one at once; not knowing, the sheet does without the link. */
async function mayCreate({ hasCreditControl }: Rules): Promise<boolean> {
  const { loginOrgId: cid, userId } = loginContext()
  const found = await Promise.allSettled([
    readOwnRank().then((rank) => codeIs(rank?.isApplyRelation, 2)),
    hasCreditControl && read.getCreditStandard({ cid, userId }).then((credit) => Number(credit) > 0),
  ])
  return found.some((one) => one.status === 'fulfilled' && one.value)
}

export async function onlyBookable(
  applications: TravelApply[],
  kind: BookingKind,
  rules: Rules,
): Promise<TravelApply[]> {
  const hasWindow = rules.isBound && (kind === 'useCar' || codeIs(rules.control, 2))
  const isAskedFor = kind === 'flight' && rules.isFlightAskedFor
  const takesSomebody = ({ travelApplyUsers = [], ...row }: TravelApply) =>
    travelApplyUsers.some((one) => !isAllowOrderFlightNoAprv(one)) || asksForFlights(row)
  const suitable = applications.filter((one) => isPursued(one) && codeIs(one.applyType, ...kindsToBook(kind)))
  const areOpen = await Promise.all(
    suitable.map(
      async (one) =>
        !(hasWindow && (await isTooLateToBook(kind, one, rules.daysAfter))) &&
        (!isAskedFor || takesSomebody(one)),
    ),
  )
  return suitable.filter((_, at) => areOpen[at])
}

/** A row may leave that to the application itself. If that can't be read now, whoever chooses it hears more. */
export async function asksForFlights({ id, openBookFlight }: TravelApply): Promise<boolean> {
  if (!isNullOrUndefined(openBookFlight)) return isOn(openBookFlight)
  const whole = await retryOnce(() => read.getTravelApply({ id: id! }).then(existing)).catch(() => undefined)
  return !whole || isOn(whole.openBookFlight)
}

/**
 * The stay comes first; the way there is booked after it. One that was given up before it began is none, while whoever has
 * left early still has to get home.
 */
export async function checkIsExistRecuperationOrder({ travelApplyNum = '' }: TravelApply): Promise<boolean> {
  const stays = await retryOnce(() =>
    read.recuperationOrderListOfApply({ travelApplyNumList: [travelApplyNum] }),
  )
  const hasBegun = ({ checkinDate = '' }: StayOrder) => checkinDate.slice(0, 10) <= getNowFormatDate()
  const { cancelled, refunded } = hotelStatus
  return (stays?.rows ?? []).some((stay) => !isIn(stay, cancelled, refunded) || hasBegun(stay))
}

/**
 * The application with these travellers alone; nothing where none of them travels along. Rows needn't say who is who: the
 * platform has been asked for their applications.
 */
export function onlyTheir(
  application: TravelApply,
  people: readonly Pick<Traveller, 'userId'>[],
): TravelApply | undefined {
  if (application.travelApplyUsers?.every((one) => isNullOrUndefined(one.userId))) return application
  const theirs = application.travelApplyUsers?.filter((traveller) =>
    people.some(({ userId }) => looseEqual(traveller.userId, userId)),
  )
  return theirs?.length ? { ...application, travelApplyUsers: theirs } : undefined
}
