/*
 * Serves the list of trains: it fetches a day's trains, words the line about permitted seats, and
 * decides whether a tapped seat may lead to an order. The line comes from the rank of the user, or
 * of the lowest-ranked traveller when booking for others, and from the seat rules of that rank. On
 * the way to an order, mayBook answers first whether to go on, and openOrder then picks the page:
 * changing a ticket, logging in to the railway, or ordering. State lives in the search and the
 * login context, not here.
 */
import { read } from '@/api/read'
import type { Passenger, RankGroup, TravelApply } from '@/api/records/application'
import type { Train, TrainLabel, TrainSeat } from '@/api/records/train'
import type { ChosenTrain, TrainSearch } from '@/api/records/train-booking'
import { codeIs } from '@/api/result'
import { format, getLan } from '@/locales'
import { now } from '@/platform/clock'
import { pageNav } from '@/platform/navigation'
import { loginContext } from '@/session'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { readMoment } from '@/utils/date-format'
import { admitsDates } from '@/utils/gates/booking-dates'
import { findRank } from '@/utils/login/login-context'
import { modal } from '@/utils/ModalsManager'
import { trainDay } from '@/utils/train/order'
import { isRailwayKnown } from '@/utils/train/railway-login'
import { isUnconditional, lowestRanked, readSeatRules } from '@/utils/train/standards'
import { isSoldOut, type TrainRow } from './rows'

/** The day's trains: all of them, since the phone sorts and filters quicker than it asks. */
export async function fetchTrains(search: TrainSearch, dptime: string): Promise<Train[]> {
  const { from, to, passengers, isBookOther, ticket } = search
  // The request names one traveller apart from the whole list. With nobody chosen these fields are
  // undefined.
  const [passenger] = passengers
  const answer = await read.getTrainSearch({
    cid: loginContext().loginOrgId,
    dptCode: from.code,
    dptName: from.city,
    eptCode: to.code,
    eptName: to.city,
    dptime,
    personList: passengers,
    isBookOther,
    idNumber: passenger?.idNumber,
    passengerMobile: passenger?.mobilePhone,
    passengerName: passenger?.userCnName,
    passengerRankId: passenger?.rankId,
    passengerUserId: passenger?.userId,
    sortField: 'startTime',
    sortType: 0,
    trainType: '',
    timeRange: '-1',
    ...(ticket && { source: ticket.source }),
  })
  return answer?.trainList ?? []
}

/** Which train the user has taken last between these cities. */
export async function readBookedLast({ from, to }: TrainSearch): Promise<TrainLabel | null> {
  const { loginOrgId: cid, userId } = loginContext()
  return read.getTrainLabel({ cid, userId, dCityId: from.cityCode, aCityId: to.cityCode })
}

/** Who returns together wasn't chosen by rank: the application knows whose is the lowest. */
async function withRanks(
  passengers: readonly Passenger[],
  application?: TravelApply,
): Promise<readonly Passenger[]> {
  // A serialNumber of 0 counts as a rank. The application is asked when there are at least two
  // people, one of them lacks the number, and there is an id to ask with; otherwise the list comes
  // back as it was.
  const isRanked = passengers.every(({ serialNumber }) => !isNullOrUndefined(serialNumber))
  if (passengers.length < 2 || isRanked || !application?.id) return passengers
  const question = { source: '', orderType: 'train', travelApplyId: application.id }
  const groups = (await read.getApplyUsersByRank(question)) ?? []
  return passengers.map((one) => {
    const isIn = ({ travelApplyUsers = [] }: RankGroup) =>
      travelApplyUsers.some(({ userId }) => looseEqual(userId, one.userId))
    // The first group that holds the person wins. Copies are returned, so the passengers of the
    // search stay unchanged, and somebody found in no group has an undefined serialNumber.
    return { ...one, serialNumber: groups.find(isIn)?.serialNumber }
  })
}

/** What the travellers may book, in a line. Whoever only looks round has no use for it. */
export async function readNotice({
  isOnlyQuery,
  isBookOther,
  passengers,
  applyOrder,
}: TrainSearch): Promise<string> {
  if (isOnlyQuery) return ''
  // Stays undefined when people book for themselves, which also picks the wording further down.
  const lowest = isBookOther ? lowestRanked(await withRanks(passengers, applyOrder)) : undefined
  const rankId = isBookOther ? lowest?.rankId : await findRank()
  if (!rankId) return ''
  const rules = await readSeatRules(rankId)
  // Several rules may name the same seat; the Set keeps one of each, in the order of the rules.
  const namesOf = (all: typeof rules): string => [...new Set(all.map(({ seatName }) => seatName))].join('、')
  const free = namesOf(rules.filter(isUnconditional))
  const limited = namesOf(rules.filter((rule) => !isUnconditional(rule)))
  if (!free && !limited) return ''
  if (lowest) {
    // With no conditional seats this is an empty string, which the filter below removes, so no
    // stray comma is left.
    const more = limited && getLan('train_list.meetWith') + limited
    const seats = [free, more].filter(Boolean).join('，')
    return format(getLan('train_list.lowestStandardTip'), [lowest.userCnName ?? '', seats])
  }
  // Parts without seats are empty strings and vanish in the join.
  return [
    getLan('train_list.selfStandardTip'),
    free && format(getLan('train_list.unconditionSeat'), [free]),
    limited && format(getLan('train_list.conditionSeat'), [limited]),
  ].join('')
}

/**
 * A ticket that is being changed passes for whatever day, without the application's dates being
 * asked.
 */
export const admitsDay = async ({ ticket, applyOrder }: TrainSearch, day: string): Promise<boolean> =>
  !!ticket || admitsDates('train', { application: applyOrder, dates: [day], purpose: 'search' })

// ---- from a seat to its order ----

const HOURS_TO_GET_THERE = 2
/**
 * A fraction, and negative once the train has left: at 13:00 a train of 14:30 is 1.5 hours away.
 */
const hoursUntil = ({ startDate, startTime }: Train): number =>
  (readMoment(`${trainDay(startDate)} ${startTime}`).getTime() - now().getTime()) / 3_600_000

const tell = (title: string, text: string) =>
  modal.showAlert(title, text, { confirmText: getLan('train_list.iknow') })

/** Why this seat can't be booked has been told, or the person has read what must be known about it. */
export async function mayBook({ isOnlyQuery, ticket }: TrainSearch, train: TrainRow, seat: TrainSeat) {
  // Returns false after the alert is closed, so each refusal below can be told and returned in one
  // step.
  const refuse = async (text: string): Promise<false> => {
    await tell(getLan('tips'), text)
    return false
  }
  // The order matters: a train without seats is told as not running before the single seat is
  // looked at. A search that is for looking only still lets a ticket be changed.
  if (isOnlyQuery && !ticket) return refuse(getLan('train_list.onlyQueryTip'))
  if (!train.trainSeatList.length) return refuse(getLan('train_list.trainOutage'))
  if (isSoldOut(seat)) return refuse(getLan('train_list.trainNoTicket'))
  // Exactly two hours pass without a question; 1.9 hours bring the warning, and dismissing it
  // means no.
  if (hoursUntil(train) >= HOURS_TO_GET_THERE) return true
  const { isDismissed } = await tell(getLan('train_list.tips0'), getLan('train_list.noTimeTip'))
  return !isDismissed
}

/** Some trains are sold only to whom the railway knows; whoever has just logged in isn't asked again. */
export function openOrder(chosenTrain: ChosenTrain): Promise<void> {
  const { search, train } = chosenTrain
  const params = { chosenTrain }
  // A change goes straight to its own page, before the railway login is considered.
  if (search.ticket) {
    const url = '/src/pages/package-train/train-order-change/train-order-change'
    return pageNav.navigateTo({ url, params, needsOpener: true })
  }
  const url = '/src/pages/package-train/train-order/train-order'
  if (!codeIs(train.verifyMode, 1) || isRailwayKnown())
    return pageNav.navigateTo({ url, params, needsOpener: true })
  // The order's url and params travel along as next, so the login page has what it needs to go on
  // to the order.
  return pageNav.navigateTo({
    url: '/src/pages/package-train/train-account-verify/train-account-verify',
    params: { next: { url, params } },
    needsOpener: true,
  })
}
