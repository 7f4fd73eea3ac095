/*
 * Runs the train waitlist from request to ticket. joinWaitlist checks a request with findObstacle
 * and stores it through addWait as unconfirmed, to be cancelled unless it is confirmed in time.
 * startWaiting moves it to waiting and sets two timers, one for fulfil and one for close, and
 * whichever gets there first settles the order through end. The timers aren't called off, so each
 * callback looks at orderStatus again before it acts. deadlineOf works out the deadline anew from
 * the order, which is what lets moveDeadline change it.
 */
import type { Member } from '../area.ts'
import { applicationsOf } from '../state/applications.ts'
import { DAY, HOUR, stamp } from '../state/clock.ts'
import { findCompany } from '../state/companies.ts'
import { atDeadline, later } from '../state/later.ts'
import { send } from '../state/messages.ts'
import { orderKind } from '../state/orders.ts'
import { findPerson } from '../state/people.ts'
import { newId, type Platform } from '../state/platform.ts'
import { findTrain, railwayOf, trainsBetween } from '../state/trains.ts'
import { waitlistOf, waitStatus, wishStatus, type WaitOrder, type Wish } from '../state/waitlist.ts'
import { isColleague } from './applications.ts'
import { isCovered } from './booking.ts'
import { findDouble } from './train-booking.ts'
import { asBooker, bookTrain, type Ride } from './train-orders.ts'
import { isAboveStandard, judgingRank } from './train-standards.ts'

/**
 * As it arrives from outside: fields may be missing and ids may be numbers. findObstacle fills in
 * defaults, and joinWaitlist converts to the stored types.
 */
export interface SentWait extends Record<string, unknown> {
  applyNum?: string
  realizeLimitTimeType?: string
  ifRceiveWSeat?: string | number
  tickets?: Wish[]
  applyReason?: string
  userCnName?: string
  userCnNameMobile?: string
  passengers?: (Omit<WaitOrder['passengers'][number], 'userId'> & { userId: string | number })[]
}

const MINUTE = 60_000
const CONFIRM_MINUTES = 30
/** After so long somebody gives back a seat. */
const LUCK_MS = 30_000

/**
 * These agree with each other: two days with five wishes each make the ten.
 */
const [MOST, MOST_A_DAY, MOST_DAYS] = [10, 5, 2]

/**
 * Undefined when the train can't be found or lacks that cabin. It is looked up again at each use,
 * so price and availability are those of the moment.
 */
function rideOf(platform: Platform, { trainNum, trainDate, cabin }: Wish): Ride | undefined {
  const train = findTrain(platform, trainNum, trainDate)
  const seat = train?.trainSeatList.find(({ code }) => code === cabin)
  return train && seat && { train, seat }
}

/** For the first fast train of a day whose cheapest seats are gone. */
export function wishFor(platform: Platform, from: string, to: string, trainDate: string): Wish | undefined {
  const trains = trainsBetween(platform, from, to, trainDate)
  // Looks only at the first seat in each train's list, and takes the train if that is an "O" seat
  // with none left.
  const train = trains.find(({ trainSeatList: [seat] }) => seat?.code === 'O' && !seat.count)
  if (!train) return undefined
  const [seat] = train.trainSeatList
  return {
    trainDate,
    endDate: train.arriveDate.replace(/^(\d{4})(\d{2})/, '$1-$2-'),
    trainNum: train.trainNo,
    takeoffTime: train.startTime,
    landingTime: train.arriveTime,
    takeOffName: train.fromStation.name,
    landingName: train.toStation.name,
    takeoffPort: train.fromStation.code,
    landingPort: train.toStation.code,
    cabin: seat!.code,
    cabinName: seat!.name,
    batchOrderStatus: wishStatus.open,
  }
}

/** "3d" and "12h" before the first train leaves. */
function deadlineOf({
  tickets,
  realizeLimitTimeType,
}: Pick<WaitOrder, 'tickets' | 'realizeLimitTimeType'>): number {
  // Text that doesn't match leaves count undefined, and the result is NaN. Callers therefore test
  // for a deadline greater than now and negate that, which turns NaN down too.
  const [, count, unit] = /^(\d+)([dh])$/.exec(realizeLimitTimeType) ?? []
  const departures = tickets.map(({ trainDate, takeoffTime }) =>
    Date.parse(`${trainDate}T${takeoffTime}:00+08:00`),
  )
  // The earliest departure counts for all wishes. If it is 1 May 08:00, "12h" gives 30 April 20:00
  // and "3d" gives 28 April 08:00.
  return Math.min(...departures) - Number(count) * (unit === 'd' ? DAY : HOUR)
}

/** Two days at most, one after the other, with so many wishes each. */
function isTooMuch(tickets: Wish[]): boolean {
  const days = [...new Set(tickets.map(({ trainDate }) => trainDate))].toSorted()
  // 1 and 2 May are exactly one DAY apart and pass; 1 and 3 May don't.
  const isFar = days.length === MOST_DAYS && Date.parse(days[1]!) - Date.parse(days[0]!) > DAY
  const isFull = days.some((day) => tickets.filter(({ trainDate }) => trainDate === day).length > MOST_A_DAY)
  return tickets.length > MOST || days.length > MOST_DAYS || isFar || isFull
}

const applicationOf = ({ platform, company }: Member, { applyNum }: SentWait) =>
  applicationsOf(platform).find(
    ({ cid, travelApplyNum }) => cid === company.cid && travelApplyNum === applyNum,
  )

const doubleFor = (
  member: Pick<Member, 'platform' | 'company'>,
  userId: string,
  { trainNum, trainDate }: Wish,
): string =>
  findDouble(member, {
    passengerList: [{ userId }],
    flightdata: { trainNo: trainNum, startDate: trainDate.replaceAll('-', '') },
  })

/** Why nobody can wait for this; '' when it can be done. */
function findObstacle(member: Member, sent: SentWait): string {
  const { platform, company } = member
  const { tickets = [], passengers = [], realizeLimitTimeType = '' } = sent
  const application = applicationOf(member, sent)
  if (!application) return '出差申请不能为空！'
  if (!tickets.length || !passengers.length) return '请选择候补车次和乘车人'
  if (isTooMuch(tickets)) return '候补需求超出数量或日期限制'
  if (!(deadlineOf({ tickets, realizeLimitTimeType }) > Date.now())) return '截止兑换时间已过，请重新选择'
  for (const { userId: id } of passengers) {
    const userId = String(id)
    if (!isColleague(platform, company.cid, userId)) return '乘车人不可预订'
    for (const wish of tickets) {
      const ride = rideOf(platform, wish)
      // A train or cabin that can't be found fails here as well, so the checks below can rely on
      // ride.
      if (ride?.seat.isCanHb !== 1) return `${wish.trainNum}次${wish.cabinName}不可候补，请重新查询`
      const double = doubleFor(member, userId, wish)
      if (double) return double
      if (isAboveStandard(judgingRank(member, userId, true), ride.seat, ride.train))
        return '请选择差标内可订席别进行候补'
      if (!isCovered(member, { applyId: application.id }, userId, wish.trainDate, 'TRAIN'))
        return `${findPerson(platform, userId)!.userCnName}没有可用的出差申请`
    }
  }
  // Comes last, so the traveller hears first of what is wrong with the request itself. It is asked
  // again in fulfil, as the answer may have changed by then.
  return railwayOf(platform).refusal
}

/** The order, or why there is none. */
export function joinWaitlist(member: Member, sent: SentWait): WaitOrder | string {
  const obstacle = findObstacle(member, sent)
  if (obstacle) return obstacle
  const { platform, company, user } = member
  // The assertions below hold because findObstacle has already turned down a request without
  // application, tickets or passengers.
  return addWait(platform, {
    cid: company.cid,
    userId: user.userId,
    userCnName: String(sent.userCnName),
    userCnNameMobile: String(sent.userCnNameMobile),
    applyId: applicationOf(member, sent)!.id,
    applyReason: String(sent.applyReason),
    realizeLimitTimeType: String(sent.realizeLimitTimeType),
    ifRceiveWSeat: Number(sent.ifRceiveWSeat) || 0,
    tickets: sent.tickets!.map((wish) => ({ ...wish, batchOrderStatus: wishStatus.open })),
    passengers: sent.passengers!.map((passenger) => ({ ...passenger, userId: String(passenger.userId) })),
  })
}

type NewWait = Omit<
  WaitOrder,
  'hbOrderId' | 'orderNum' | 'orderStatus' | 'lostTime' | 'createDate' | 'prepayAmount'
>

/**
 * Checks nothing about the wishes itself, and needs at least one ticket, as Math.max of no prices
 * is -Infinity. The prepayment covers the dearest wish for everybody: prices of 553 and 933 with
 * two passengers make 1866. A wish whose train can't be found counts as 0.
 */
export function addWait(platform: Platform, known: NewWait): WaitOrder {
  const prices = known.tickets.map((wish) => rideOf(platform, wish)?.seat.price ?? 0)
  const until = Date.now() + CONFIRM_MINUTES * MINUTE
  const order: WaitOrder = {
    ...known,
    hbOrderId: newId(platform),
    orderNum: `HB${newId(platform)}`,
    orderStatus: waitStatus.unconfirmed,
    lostTime: stamp(until).replace(/\D/g, ''),
    createDate: stamp(),
    prepayAmount: Math.max(...prices) * known.passengers.length,
  }
  waitlistOf(platform).unshift(order)
  atDeadline(platform, until, () => {
    // Once the order has been paid its status has moved on, and this does nothing.
    if (order.orderStatus === waitStatus.unconfirmed) order.orderStatus = waitStatus.cancelled
  })
  return order
}

/** It is paid, and the railway looks for a seat until its deadline. */
export function startWaiting(platform: Platform, order: WaitOrder, isLucky = true): void {
  // Set before the timers, since close and fulfil both ignore an order that isn't waiting. Without
  // luck only the deadline remains, and the order fails then unless something else settles it.
  order.orderStatus = waitStatus.waiting
  atDeadline(platform, deadlineOf(order), () => close(platform, order))
  if (isLucky) later(platform, LUCK_MS, () => fulfil(platform, order))
}

/** False: the new deadline is over already. */
export function moveDeadline(platform: Platform, order: WaitOrder, realizeLimitTimeType: string): boolean {
  const deadline = deadlineOf({ ...order, realizeLimitTimeType })
  if (!(deadline > Date.now())) return false
  order.realizeLimitTimeType = realizeLimitTimeType
  // The old timer stays. If the deadline moved forward, this new one closes the order in time; if
  // it moved back, the old one fires early and close merely sets another.
  atDeadline(platform, deadline, () => close(platform, order))
  return true
}

/** The deadline may have been moved since. */
function close(platform: Platform, order: WaitOrder): void {
  if (order.orderStatus !== waitStatus.waiting) return
  const deadline = deadlineOf(order)
  if (deadline > Date.now()) return atDeadline(platform, deadline, () => close(platform, order))
  end(platform, order, undefined, '截止时间前未能兑现，预付款将原路退回')
}

function end(platform: Platform, order: WaitOrder, won: Wish | undefined, message: string): void {
  order.orderStatus = won ? waitStatus.fulfilled : waitStatus.failed
  // Compared by identity, so won has to be an object out of order.tickets and not a copy. Without
  // a winner every wish fails.
  for (const wish of order.tickets)
    wish.batchOrderStatus = wish === won ? wishStatus.fulfilled : wishStatus.failed
  const { cid, userId, orderNum } = order
  send(platform, {
    cid,
    userId,
    triggerEvent: `火车候补${won ? '成功' : '失败'}`,
    newsContent: `候补单${orderNum}：${message}`,
  })
}

/** The first wish that can still come true becomes a ticket for each traveller. */
function fulfil(platform: Platform, order: WaitOrder): void {
  if (order.orderStatus !== waitStatus.waiting) return
  const { refusal } = railwayOf(platform)
  const company = findCompany(platform, order.cid)!
  const user = findPerson(platform, order.userId)!
  const member = { platform, company, user }
  // One passenger with a clashing booking rules the wish out for all, because a wish is booked for
  // the whole group or not at all.
  const isDouble = (wish: Wish) => order.passengers.some(({ userId }) => doubleFor(member, userId, wish))
  // Wishes are tried in the order of the list, so an earlier one is preferred.
  const won = order.tickets.find((wish) => rideOf(platform, wish) && !isDouble(wish))
  if (refusal || !won) return end(platform, order, undefined, refusal || '所选车次均已发车或已预订')
  const { applyId, applyReason: reason, passengers } = order
  // The first passenger's cost centres stand for the whole booking.
  const billCostCenters = passengers[0]!.billCostCenters
  const passengerList = passengers.map(({ userId, passengerName, passengerMobile, idNumber }) => ({
    userId,
    userName: passengerName,
    mobilePhone: passengerMobile,
    idNumber,
  }))
  const sent = { applyId, reason, billCostCenters, passengerList, ...asBooker(user) }
  // Booked before end marks the order as fulfilled and sends the message. The ride was found a
  // moment ago when won was chosen, hence the assertion.
  bookTrain(member, sent, rideOf(platform, won)!, () => false, { isStanding: false })
  end(platform, order, won, `${won.trainDate} ${won.trainNum}次${won.cabinName}已兑现`)
}

/**
 * Belongs to whoever booked, in the current company; passengers who didn't book don't see the
 * order through this.
 */
export const ownWaits = ({ platform, company, user }: Member): WaitOrder[] =>
  waitlistOf(platform).filter(({ cid, userId }) => cid === company.cid && userId === user.userId)

/** The home page reminds of them among the orders that are to be paid. */
export const unconfirmedWaits = (member: Member) =>
  ownWaits(member)
    .filter(({ orderStatus }) => orderStatus === waitStatus.unconfirmed)
    .map(({ hbOrderId, tickets: [wish] }) => ({
      id: hbOrderId,
      hbOrderId,
      typeId: orderKind.train,
      dCityName: wish!.takeOffName,
      aCityName: wish!.landingName,
    }))
