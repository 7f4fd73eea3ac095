import httpService from '@/api'
import type { Flight } from '@/api/records/flight'
import type { FlightSearch } from '@/api/records/flight-booking'
import { refusal, Refused } from '@/api/refusal'
import { format, getLan } from '@/locales'
import { loginContext } from '@/session'
import { looseEqual } from '@/utils/commonUtil'
import { isAllowOrderFlightNoAprv } from '@/utils/flight/flightUtil'
import { readStandards } from '@/utils/flight/standards'
import { admitsDates } from '@/utils/gates/booking-dates'
import { flightsAskedFor } from '@/utils/company-settings/who-may-book'
import { RefreshTimer } from '@/utils/RefreshTimer'
import { readSettings } from '@/utils/settings'

/** Under this name the phone remembers since when the prices are shown. */
export const listTimer = 'loginFlightListTimestamp'

/**
 * A platform keeps the prices of a search for some time only, and says of a seat then what it says of one that is gone. The
 * list tells whoever comes back to it, and asks anew.
 */
export const isListOld = (): boolean => new RefreshTimer(listTimer).isRefshData()

export const isAbroad = ({ from, to }: FlightSearch): boolean => !!(from.isNationalCity || to.isNationalCity)

/** The day's flights. The platform's reason, where it has one for refusing, is the failure. */
export async function fetchFlights(search: FlightSearch, flightDate: string): Promise<Flight[]> {
  const { from, to, billNum, ticketNum } = search
  const isChange = !!billNum
  const call = isChange ? 'flightChangeList' : isAbroad(search) ? 'flightlistByIntair' : 'flightlist'
  const answer = await httpService[call]({
    cid: loginContext().loginOrgId,
    fromCity: from.code || from.cityCode || from.city,
    toCity: to.code || to.cityCode || to.city,
    fromCityName: from.city,
    toCityName: to.city,
    flightDate,
    orderType: isChange ? 'G' : 'O',
    ...(isChange && { billNum, ticketNum }),
  })
  const reason = refusal(call, answer)
  if (reason !== undefined) throw new Refused(reason)
  return Array.isArray(answer.data) ? answer.data : []
}

/** Which flight the user has taken last. */
export async function readBookedLast(): Promise<string | undefined> {
  const { loginOrgId: cid, userId } = loginContext()
  return (await httpService.getFlightLabel({ cid, userId })).data?.flightNum
}

// ---- what the travellers may book, in a line ----

export async function readNotice(search: FlightSearch): Promise<string> {
  const isInter = isAbroad(search)
  const [{ lowest }, { isAskedFor }] = await Promise.all([
    readStandards(search, isInter),
    readSettings({ isAskedFor: flightsAskedFor }),
  ])
  const { passengers, isBookOther } = search
  const classes = [
    [getLan('cabinType.economy'), lowest?.economyDiscount],
    [getLan('cabinType.business'), lowest?.businessDiscount],
    [getLan('cabinType.first'), lowest?.firstDiscount],
  ] as const
  const allowed = classes
    .filter(([, discount]) => discount)
    .map(([name, discount]) => name + (isInter ? '' : discount))
    .join('、')
    .replaceAll(getLan('allPrice'), '')
  const strictest = lowest && passengers.find(({ rankId }) => looseEqual(rankId, lowest.rankId))
  const whose = isBookOther
    ? `${(strictest ?? passengers.at(-1))?.userCnName ?? ''}${getLan('rankChaiBiao')}`
    : getLan('youChaiBiao')
  const judged = strictest ?? passengers[0]
  const isLater = isAskedFor && !isInter && !!judged && isAllowOrderFlightNoAprv(judged)
  return (allowed && whose + allowed) + (isLater ? `（${getLan('beforeAprvOrder')}）` : '')
}

// ---- another day ----

/** A ticket is changed within the days of its application, or after a question. */
export const admitsDay = async ({ billNum, applyOrder }: FlightSearch, day: string): Promise<boolean> =>
  !billNum || admitsDates('flight', { application: applyOrder, dates: [day], purpose: 'search' })

export const emptyText = ({ noAirportCity = [] }: FlightSearch): string[] => {
  const text = noAirportCity.length
    ? format(getLan('flightList.no_airports'), [noAirportCity.join('、')])
    : getLan('flightList.no_flights')
  // The table of texts has the break as two characters.
  return text.split(/\\n|\n/)
}
