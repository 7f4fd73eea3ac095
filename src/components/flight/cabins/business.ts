/*
 * Takes a person from a chosen flight to the order form: it loads the rules and the cabins,
 * completes a cabin's policy, and checks a tapped seat before it opens the form. `chooseCabin`
 * joins these steps and answers with an `Outcome` that tells the page whether its list still
 * holds. The `Opening` goes through nearly all of them, and its `flight` is shared: `renew` writes
 * fresh cabins into that same object. Failures are treated by weight: a missing policy or train
 * price is replaced by a default, while missing standards or a refused price check reject.
 */
import httpService from '@/api'
import { parsed } from '@/api/answers'
import { read } from '@/api/read'
import type { Cabin, Flight, FlightPolicy } from '@/api/records/flight'
import type { ChosenCabin, ChosenFlight, SelectedCabin } from '@/api/records/flight-booking'
import { refusal, Refused } from '@/api/refusal'
import { codeIs } from '@/api/result'
import { feeRulesIn } from '@/components/booking/fare-rules/fare-rules'
import { takeoffOf } from '@/components/booking/leg-view/legs'
import { format, getLan, type TextKey } from '@/locales'
import { now } from '@/platform/clock'
import { pageNav } from '@/platform/navigation'
import type { Route } from '@/platform/routes'
import { loginContext } from '@/session'
import { applyIsValid } from '@/utils/common-buession'
import { ask } from '@/utils/asked'
import { isOn } from '@/utils/commonUtil'
import { timeThere } from '@/utils/date-format'
import { getNowFormatDate } from '@/utils/DateUtil'
import { legsIn } from '@/utils/flight/order'
import { readStandards } from '@/utils/flight/standards'
import { supplierRefusal } from '@/utils/flight/supplier'
import { readOwnRank } from '@/utils/login/login-context'
import { modal, withLoading } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
import {
  comparedWithTrain,
  dearestFirst,
  flightRule,
  flightRuleAbroad,
  flightsAreJudged,
  onlyLowestPrices,
  upgradeLimit,
  upgradesAreLimited,
} from '@/utils/company-settings/flights'
import { readSettings } from '@/utils/settings'
import { checkChange } from '../change-fee'
import type { FlightKind } from '../kind'
import { fetchFlights, isListOld } from '../list/business'
import {
  allowedDiscount,
  areTestsOff,
  hasCheaperNearby,
  isLate,
  isOver,
  luggageRemark,
  parsePolicy,
  seatsLeft,
  unjudged,
  type BookingTests,
  type CabinRules,
  type ListedCabin,
} from './rules'

/** What the page was opened for. */
export interface Opening extends ChosenFlight {
  isInter: boolean
  /**
   * With `isPrivate` set, no standard, application or upgrade limit is looked at; `booking` and
   * `change` are the routes of the two forms.
   */
  kind: FlightKind
}

/** Of a ticket that is changed, those that were paid. */
export const feesOf = ({ order, flight }: Opening): Flight => (order ?? flight) as Flight

/**
 * Spread into a request, this leaves the field out altogether where the list is absent or empty.
 */
const extInfoOf = ({ extInfo }: Partial<Cabin>) => (extInfo?.length ? { extInfo } : {})

// ---- opening ----

/** Within the last two hours, seats are sold that may not be reached any more. */
export function warnOfTakeoff({ flight, searchCondition }: ChosenFlight): void {
  // Takeoff is a clock reading at the airport, so the present has to be read by the same clock. At
  // 08:30 in China a flight at 10:00 has 90 minutes left, wherever the phone is.
  const present = searchCondition.from.isNationalCity ? now() : timeThere()
  const left = (takeoffOf(flight).getTime() - present.getTime()) / 60_000
  // Exactly 120 minutes still warns; a flight that has left gives zero or less and stays silent.
  // Nothing waits for the alert to be closed.
  if (left > 0 && left <= 120) void modal.showAlert(getLan('tips'), getLan('flight_cabin.nearTakeoffFlight'))
}

const ruleOf = (isInter: boolean) => (isInter ? flightRuleAbroad : flightRule)

/** Rejects where the travellers' standard isn't to be had: a seat that is forbidden would pass for an allowed one. */
export async function readRules({ searchCondition, flight, isInter, kind }: Opening): Promise<CabinRules> {
  // Nobody is kept from a seat by the order in which they stand.
  if (kind.isPrivate)
    return {
      ...unjudged,
      ...(await retryOnce(() => readSettings({ isDearestFirst: dearestFirst })).catch(() => ({}))),
    }
  // Neither needs the other, so both start at once, and one failure rejects the whole. The private
  // branch above falls back on `unjudged` instead.
  const [{ all, lowest }, settings] = await Promise.all([
    readStandards(searchCondition, isInter),
    readSettings({
      control: ruleOf(isInter).control,
      isComparedWithTrain: comparedWithTrain,
      isCutToLowest: onlyLowestPrices,
      isDearestFirst: dearestFirst,
    }),
  ])
  // `??` lets a 0 in the lowest standard win over the setting. The number matters as well:
  // `chooseCabin` tests it for truth, and the text "0" would count as true.
  const control = Number(lowest?.rankOverStandardControl ?? settings.control)
  // `settings` goes first, so that the `control` worked out above replaces the one that was read.
  // The train is asked about only now, because the question needs the rank of the last standard.
  return {
    ...settings,
    standards: all,
    lowest,
    control: control as CabinRules['control'],
    trainPrice: settings.isComparedWithTrain ? await readTrainPrice(flight, all.at(-1)?.rankId) : 0,
  }
}

/** 0 where it isn't to be had: then the standard alone counts. */
async function readTrainPrice({ fromCityName, toCityName, flightDate }: Flight, passengerRankId?: unknown) {
  const question = {
    cid: loginContext().loginOrgId,
    passengerRankId: passengerRankId as string,
    startCity: fromCityName,
    endCity: toCityName,
    flightDate,
  }
  // `|| 0` also catches an answer that is no number, which would otherwise go into the comparison
  // as NaN.
  return Number(await retryOnce(() => read.getTrainComparePrice(question)).catch(() => 0)) || 0
}

/**
 * The flag may be a boolean or text. Where it is absent the cabins are asked for.
 */
const haveComeWithList = ({ needInvokeCabinList }: Flight): boolean => String(needInvokeCabinList) === 'false'

/** `isAgain`: the prices that are shown count no more. */
export async function fetchCabins(opening: Opening, isAgain = false): Promise<Cabin[]> {
  const { flight, order, isInter } = opening
  // This changes `flight` in place, so the next line tests the renewed flag: if the fresh list no
  // longer brings cabins along, they are asked for below.
  if (isAgain && haveComeWithList(flight)) await renew(opening)
  if (haveComeWithList(flight)) return (flight.cabinInfos ?? []).map((cabin) => withLegs(cabin, flight))
  // An order with a bill number decides before `isInter` does: a change goes through the same call
  // at home and abroad.
  const isChange = !!order?.billNum
  const call = isChange
    ? 'getChangeFlightCabinList'
    : isInter
      ? 'queryFlightCabinlistByIntair'
      : 'queryFlightCabinlist'
  const { flightSessionId, flightNum, fromCity, toCity, takeoffPort, landingPort, source, extra } = flight
  const answer = await httpService[call]({
    cid: loginContext().loginOrgId,
    orderType: isChange ? 'G' : 'O',
    airportPrice: flight.adultAirportPrice,
    fuelPrice: flight.adultFuelPrice,
    flightSessionId,
    flightNum,
    fromCity,
    toCity,
    flightDate: flight.flightDate || getNowFormatDate(),
    takeoffPort,
    landingPort,
    source,
    extra,
    ...extInfoOf(flight.cabinInfos?.[0] ?? {}),
    ...(isChange && { billNum: order.billNum, ticketNum: order.ticketNum }),
  })
  const reason = refusal(call, answer)
  // Compared with `undefined`, not tested for truth, so that a refusal without words is thrown
  // too. An answer that is no refusal but has no data gives an empty list.
  if (reason !== undefined) throw new Refused(reason)
  return (answer.data ?? []).map((cabin) => withLegs(cabin, flight))
}

/** Seats that have come with the list can't be asked for alone. */
async function renew({ flight, searchCondition }: Opening): Promise<void> {
  const { flightNum, takeoffTime, landingTime, flightDate = '', fromCityName, toCityName } = flight
  const known = { flightNum, takeoffTime, landingTime }
  // All three must agree: a flight whose takeoff or landing has moved counts as gone. Inside this
  // function `now` is the flight found, not the clock.
  const now = (await fetchFlights(searchCondition, flightDate)).find((one) =>
    Object.entries(known).every(([name, value]) => one[name as keyof typeof known] === value),
  )
  // The object is filled rather than replaced, because others hold it. A flight that isn't found
  // loses its cabins; date and city names come last, so that those of the opening outlast what the
  // list says.
  Object.assign(flight, now ?? { cabinInfos: [] }, { flightDate, fromCityName, toCityName })
}

/** Of a flight with transfers a cabin knows its legs only in part, and their classes may stand beside it. */
function withLegs(given: Cabin, { flightInfos, clazzInfo }: Flight): Cabin {
  // A cabin without a code takes the flight's classes; one with a code does so only if some leg
  // has it. With legs in Y and M, cabin M takes them and cabin C doesn't.
  const areIts = !given.cabin || clazzInfo?.some((leg) => leg.cabin === given.cabin)
  const cabin = given.clazzInfo?.length || !areIts ? given : { ...given, clazzInfo }
  if (!flightInfos?.length) return cabin
  const extInfo = cabin.extInfo?.map((entry) => {
    if (entry.key !== 'flightInfoItem') return entry
    const item = parsed(entry.value) as { flightInfos?: object[] }
    // Legs are matched by position, and what the cabin says of a leg wins over what the flight
    // says. The entry holds JSON text, so it is read, filled up and written again into a copy.
    const legs = item.flightInfos?.map((leg, at) => ({ ...flightInfos[at], ...leg }))
    return { ...entry, value: JSON.stringify({ ...item, flightInfos: legs }) }
  })
  return { ...cabin, extInfo }
}

/** The stops are named only when somebody looks closer. */
export async function readStops(flight: Flight): Promise<string> {
  // No request is made without stops or once they are named. A failed one gives an empty text
  // further down, so that looking closer never breaks the page.
  if (!(Number(flight.stops) > 0) || flight.stopDesc) return flight.stopDesc ?? ''
  const { flightSessionId, flightNum, source, airline, takeoffPort, landingPort, flightDate } = flight
  const query = { flightSessionId, flightNum, source, airline, takeoffPort, landingPort, flightDate }
  const answer = await httpService.queryFlightStopOver(query).catch(() => undefined)
  return answer?.data?.stopDesc ?? ''
}

// ---- a cabin's policy ----

const isLuggageUnknown = ({ isLuggage = -1 }: Cabin): boolean => codeIs(isLuggage, -1)

/** Luggage, changing and giving back. A cabin that has its policy already keeps it, and may still say nothing of luggage. */
export async function readPolicy<Seat extends Cabin>(cabin: Seat, flight: Flight): Promise<Seat> {
  // Nothing has to be asked, but `withPolicy` still runs, to add amounts to the percentages.
  if (cabin.signPolicy && !isLuggageUnknown(cabin)) return withPolicy(cabin, {})
  // Sent as a tenth of the cabin's own figure: 85 becomes 8.5.
  const question = () =>
    read.getFlightChangeRefundPolicy({
      flightSessionId: flight.flightSessionId,
      flightNum: flight.flightNum,
      cabin: cabin.cabin,
      zcid: cabin.zcid,
      discount: Number(cabin.discount) / 10,
      source: cabin.source || flight.source,
      ...extInfoOf(cabin),
    })
  // With `signPolicy` there, only luggage is missing, so a second failure is swallowed. Without it
  // the failure goes to the caller; `withKnownPolicy` then tries once more before it does without.
  return withPolicy(
    cabin,
    (await (cabin.signPolicy ? retryOnce(question).catch(() => null) : question())) ?? {},
  )
}

/** Without its rules a seat can still be had. */
export const withKnownPolicy = <Seat extends Cabin>(cabin: Seat, flight: Flight): Promise<Seat> =>
  retryOnce(() => readPolicy(cabin, flight)).catch(() => withPolicy(cabin, {}))

function withPolicy<Seat extends Cabin>(listed: Seat, policy: FlightPolicy): Seat {
  // Luggage is taken over only where the cabin is silent and the answer reports success; otherwise
  // the cabin's own value stands.
  const isTold = isLuggageUnknown(listed) && policy.returnCode === '0000'
  const cabin = isTold ? { ...listed, isLuggage: policy.isLuggage } : listed
  // Structured fees pass unchanged; only plain words go through `parsePolicy`. At a price of 800,
  // "收取10%" becomes "收取10%(￥80)".
  const rules = (fees?: string, words?: string) =>
    feeRulesIn(fees) ? fees : parsePolicy(words, cabin.finallyPrice)
  const { signPolicy, backPolicy, changePolicy } = cabin
  // Such a cabin has one field for both forms, so the same text is offered first as fees and then
  // as words.
  if (signPolicy)
    return {
      ...cabin,
      backPolicy: rules(backPolicy, backPolicy),
      changePolicy: rules(changePolicy, changePolicy),
    }
  // Where nothing was told, `signPolicy` becomes an empty text, which `readPolicy` takes as not
  // yet known, so the seat can be asked about again.
  return {
    ...cabin,
    signPolicy: policy.signPolicy ?? '',
    luggagePolicy: policy.luggagePolicy ?? '',
    backPolicy: rules(policy.refundPolicyFees, policy.backPolicy),
    changePolicy: rules(policy.changePolicyFees, policy.changePolicy),
  }
}

// ---- booking ----

const stop = async (key: TextKey | { text: string }): Promise<false> => {
  await modal.showAlert(getLan('tips'), typeof key === 'string' ? getLan(key) : key.text)
  // Callers build on this `false`: `|| 'stopped'` turns it into an outcome, and `admitsSameFlight`
  // hands it on as its own answer.
  return false
}

/** Whether the seat is still there, at this price. */
export async function isOnSale(cabin: Cabin, flight: Flight): Promise<boolean> {
  const { flightNum, flightDate, takeoffPort, landingPort, fromCity, toCity, source } = flight
  const answer = await httpService.checkPrice({
    cabin: cabin.cabin,
    zcid: cabin.zcid,
    patFlag: cabin.patFlag,
    finallyPrice: cabin.finallyPrice,
    flightNum,
    flightDate,
    takeoffPort,
    landingPort,
    fromCity,
    toCity,
    source,
    ...extInfoOf(cabin),
  })
  const status = answer.data?.status
  // A busy platform hasn't said that the seat is gone.
  const reason = status === undefined ? refusal('checkPrice', answer) : undefined
  // Thrown, not returned as `false`, which `chooseCabin` would tell the person as sold out.
  if (reason !== undefined) throw new Refused(reason)
  return isOn(status)
}

/** Whoever needs an application only looks round without one. */
async function isOnlyLooking({ searchCondition, order }: Opening): Promise<boolean> {
  if (order || !searchCondition.isOnlyQuery) return false
  // A rank that can't be had compares as NaN, so the person isn't held to be only looking.
  return Number((await readOwnRank())?.isApplyRelation) > 0
}

const hasApplication = ({ searchCondition, order, kind }: Opening): boolean | Promise<boolean> =>
  !!order || kind.isPrivate || applyIsValid('1', searchCondition, loginContext())

/** `sold out`: the price on the screen counts no more. `outdated`: nor does any other of the search. */
export type Outcome = 'done' | 'stopped' | 'sold out' | 'outdated'

/**
 * From a tap on a cabin to the order form. What is independent is asked at once, and told in its order. The seat may have
 * been listed before its rules were known.
 */
export async function chooseCabin(
  opening: Opening,
  listed: ListedCabin,
  knownRules: () => Promise<CabinRules>,
): Promise<Outcome> {
  const { flight, order } = opening
  // Kept out of the `Promise.all` below, so that a slow policy can't hold up the tap: `inTime` may
  // give nothing, and the cabin then goes on marked `areRulesLate`.
  const policy = ask(() => withKnownPolicy(listed, flight))
  // The places in this list must match the names taken from `known` below. A single rejection ends
  // the tap before any dialog of this function is shown.
  const asked = Promise.all([
    knownRules(),
    isOnlyLooking(opening),
    retryOnce(() => isOnSale(listed, flight)),
    hasApplication(opening),
    order ? undefined : readTests(opening),
  ])
  // The order asks for late ones again, and waits for them.
  const known = async () => [...(await asked), await policy.inTime()] as const
  const [rules, isLooking, isThere, isApplied, tests, found] = await withLoading(known, getLan('ordering'))
  const cabin = {
    ...(found ?? { ...listed, areRulesLate: true }),
    isOver: isOver(listed, rules, feesOf(opening)),
  }
  // The first reason that applies is the only one told, so the order of these lines decides what a
  // person reads.
  if (isLooking) return (await stop('flight_cabin.onlyQueryModal')) || 'stopped'
  // With a `control` of 0 the seat goes through, and its `isOver` travels on to the form.
  if (cabin.isOver && rules.control) return (await stop({ text: '该舱位超出差标，不可预订' })) || 'stopped'
  // An old list is reported without a dialog, before the seat could be called sold out on the
  // strength of it.
  if (!isThere && isListOld()) return 'outdated'
  if (!isThere) return (await stop('flight_cabin.flightCabinSoldOut')) || 'sold out'
  if (!(await acceptsLuggage(cabin))) return 'stopped'
  if (!isApplied) return (await stop('flight_cabin.noValidApply')) || 'stopped'
  // `tests` is missing only where there is an order, so it also tells a booking from a change.
  const isOpened = tests ? await bookCabin(opening, cabin, tests) : await changeTo(opening, cabin, rules)
  return isOpened ? 'done' : 'stopped'
}

export async function acceptsLuggage({ isLuggage }: Cabin): Promise<boolean> {
  const remark = luggageRemark(isLuggage)
  if (!remark) return true
  // Only a question can be declined; the notice below is shown and then lets the person go on.
  if (remark.isQuestion) return (await modal.showConfirm(getLan('tips'), remark.text)).confirm
  await modal.showAlert(getLan('tips'), remark.text, { confirmText: getLan('iKnow') })
  return true
}

async function readTests({ searchCondition, isInter, kind }: Opening): Promise<BookingTests> {
  if (kind.isPrivate) return { isOn: false }
  const { daysAhead, minutesAround } = ruleOf(isInter)
  const tests = await retryOnce(() =>
    readSettings({
      isOn: flightsAreJudged,
      daysAhead,
      minutesAround,
    }),
  )
  // Both must agree: the setting switches the tests on, and the search may still switch them off.
  return { ...tests, isOn: tests.isOn && !areTestsOff(searchCondition) }
}

const openForm = (url: Route, flightCabin: ChosenCabin, isInter: boolean): Promise<void> =>
  pageNav.navigateTo({ url, params: { flightCabin, isInter }, needsOpener: true })

const selected = (cabin: ListedCabin): SelectedCabin => ({ ...cabin, trianPrice: 0 })

/** Some platforms number the legs of a journey abroad only in its cabins. */
const flownIn = (cabin: Cabin, flight: Flight): Flight => {
  const flightInfos = legsIn(cabin)
  return flightInfos.length ? { ...flight, flightInfos } : flight
}

/** Some of the travellers may still get a seat: that is for the person to decide, before the form. */
async function acceptsFewSeats({ searchCondition }: Opening, cabin: ListedCabin): Promise<boolean> {
  const left = seatsLeft(cabin)
  const { length: people } = searchCondition.passengers
  // An unknown number asks nothing, as does one that just suffices: 5 seats for 5 people pass, 3
  // for 5 bring the question.
  if (left === undefined || left >= people) return true
  const question = `该舱位仅剩${left}张，少于出行人数（${people}人），部分出行人可能无法出票，是否继续预订？`
  return (await modal.showConfirm(getLan('tips'), question)).confirm
}

async function bookCabin(opening: Opening, cabin: ListedCabin, tests: BookingTests): Promise<boolean> {
  const { flight, isInter, kind } = opening
  if (!(await acceptsFewSeats(opening, cabin))) return false
  // With the tests off this is `false`, and spreading it below adds nothing to the search
  // condition.
  const reasons = tests.isOn && {
    isCheapFlight: hasCheaperNearby(cabin.price, opening, tests),
    isAdvanceBook: isLate(flight.flightDate ?? '', tests),
    isOverStandard: cabin.isOver,
  }
  // Of the three findings only this one is put to the person here; the other two go to the form
  // unasked.
  if (reasons && reasons.isCheapFlight) {
    const question = format(getLan('flight_cabin.cheapNearTimeTips'), [String(tests.minutesAround)])
    const options = { confirmText: getLan('flight_cabin.continueText') }
    if (!(await modal.showConfirm(getLan('tips'), question, options)).confirm) return false
  }
  const searchCondition = { ...opening.searchCondition, ...reasons }
  await openForm(
    kind.booking,
    { selectedCabin: selected(cabin), selectedFlightInfo: flownIn(cabin, flight), searchCondition },
    isInter,
  )
  return true
}

// ---- changing a ticket ----

/** A better seat on the very flight that was booked. */
async function admitsSameFlight({ flight, order }: Opening): Promise<boolean> {
  // Another day or another flight is no upgrade and passes at once. The order's start may carry a
  // time, so only its first ten characters, the date, are compared.
  if (flight.flightDate !== order!.startDate?.slice(0, 10) || flight.flightNum !== order!.flightNum)
    return true
  const { isLimited, option } = await retryOnce(() =>
    readSettings({
      isLimited: upgradesAreLimited,
      option: upgradeLimit,
    }),
  )
  if (!isLimited) return true
  // Once upgrades are limited, "1" leaves the decision to the person; anything else refuses
  // outright.
  if (option !== '1') return stop('flight_cabin.existSameTripAlert')
  const title = getLan('flight_cabin.tips0')
  return (await modal.showConfirm(title, getLan('flight_cabin.existSameTripConfirm'))).confirm
}

async function changeTo(opening: Opening, cabin: ListedCabin, rules: CabinRules): Promise<boolean> {
  const { flight, order, isInter, kind } = opening
  if (!kind.isPrivate && !(await admitsSameFlight(opening))) return false
  const data = await checkChange(order!, flight, cabin)
  // A missing answer stops here as well as a refusal, so below this line `data` is there.
  if (data?.returnCode !== '0000') return stop({ text: supplierRefusal(data) })
  const searchCondition = {
    ...opening.searchCondition,
    isOverStandard: cabin.isOver,
    curRankDiscount: allowedDiscount(cabin, rules.lowest),
  }
  // A fee that isn't told counts as 0.
  const selectedCabin = { ...selected(cabin), preChangeFee: data.fee ?? 0 }
  const selectedFlightInfo = flownIn(cabin, flight)
  await openForm(kind.change, { selectedCabin, selectedFlightInfo, searchCondition }, isInter)
  return true
}
