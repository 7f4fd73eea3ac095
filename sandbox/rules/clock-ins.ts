/*
 * Records when people on a dispatch clock in and works out the subsidy that each day earns them. A
 * request passes through the checks of clockIn and then to addClockIn, which stores it and works
 * out that person's whole day anew. The last clock-in of a day carries the amount: defaultAmount
 * keeps what was earned, subsidyAmount what is claimed. Through setAmount people may claim less,
 * but a further clock-in on that day puts the earned amount back.
 */
import type { Member } from '../area.ts'
import { applicationState, findApplication, travelsOn, type Application } from '../state/applications.ts'
import { stamp } from '../state/clock.ts'
import { clockInsOf, type ClockIn } from '../state/clock-ins.ts'
import type { Platform } from '../state/platform.ts'

export const DISPATCH = 3
const PUSHED = 1
export const isPushed = ({ reiType }: Application): boolean => Number(reiType) === PUSHED

/**
 * Paid for each change of period between the first and last clock-in of a day: 08:30 and 18:00 lie
 * in periods 0 and 2, so they earn 50 * 2 = 100, while 08:30 and 11:00 earn nothing.
 */
const MEAL = 50
/** Morning, noon, evening. */
const periodOf = ({ replenishTime }: ClockIn): number => {
  const hour = Number(replenishTime.slice(11, 13))
  return hour < 12 ? 0 : hour < 17 ? 1 : 2
}

const isOn = (day: string) => (one: ClockIn) => one.replenishTime.startsWith(day)

export const clockInsFor = (platform: Platform, applyId: string, userId: string): ClockIn[] =>
  clockInsOf(platform).filter((one) => one.applyId === applyId && one.userId === userId)

/** Whoever is there over a change of period misses a meal; the last clock-in of the day earns it. */
export function addClockIn(
  platform: Platform,
  { applyId, userId, ...rest }: Omit<ClockIn, 'subsidyAmount' | 'defaultAmount'>,
): void {
  clockInsOf(platform).push({ ...rest, applyId, userId, subsidyAmount: 0, defaultAmount: 0 })
  // Times are compared as text, and one entered afterwards may be earlier than those already
  // stored. Without sorting, the first and last of the day below would be wrong and the amount
  // could turn negative.
  clockInsOf(platform).sort((one, other) => one.replenishTime.localeCompare(other.replenishTime))
  const ofDay = clockInsFor(platform, applyId, userId).filter(isOn(rest.replenishTime.slice(0, 10)))
  const earned = MEAL * (periodOf(ofDay.at(-1)!) - periodOf(ofDay[0]!))
  // The clock-in that was last until now has to fall back to 0, or the day would be paid twice.
  for (const one of ofDay) {
    const amount = one === ofDay.at(-1) ? earned : 0
    Object.assign(one, { subsidyAmount: amount, defaultAmount: amount })
  }
}

/** Why nothing is recorded; empty when it is. */
export function clockIn(member: Member, sent: Record<string, unknown>): string {
  const { platform, company, user } = member
  const applyId = String(sent.applyId)
  const application = findApplication(platform, company.cid, applyId)
  if (application?.applyType !== DISPATCH || !travelsOn(application, user.userId))
    return '您不在该派工的人员中'
  const isOpen = application.state === applicationState.inEffect && !application.isCanceledTrip
  if (!isOpen || isPushed(application)) return '该派工当前不可打卡'
  const replenishTime = String(sent.replenishTime || stamp())
  const day = replenishTime.slice(0, 10)
  if (day < application.startDate.slice(0, 10) || day > application.endDate.slice(0, 10))
    return '不在派工日期内'
  if (replenishTime > stamp()) return '打卡时间不可晚于当前时间'
  const ofDay = clockInsFor(platform, applyId, user.userId).filter(isOn(day))
  if (ofDay.length >= 2) return '当天已打卡两次'
  // Over a connection that breaks, browsers send a request a second time without a word.
  const isAgain = ofDay.some((one) => one.replenishTime.slice(0, 16) === replenishTime.slice(0, 16))
  // Compared to the minute, so 09:15:02 and 09:15:40 are the same clock-in. A time that the person
  // entered is let through.
  if (isAgain && !sent.replenishTime) return '请勿重复打卡'
  const place = sent.replenishTime
    ? { replenishLocation: String(sent.replenishLocation ?? '') }
    : { location: String(sent.location ?? '') }
  addClockIn(platform, { applyId, userId: user.userId, replenishTime, ...place })
  return ''
}

export function setAmount({ platform, company, user }: Member, sent: Record<string, unknown>): string {
  const applyId = String(sent.applyId)
  const application = findApplication(platform, company.cid, applyId)
  const ofDay = clockInsFor(platform, applyId, user.userId).filter(isOn(String(sent.date)))
  // No clock-in on that day makes this 0, and then no amount can pass the check below; text that
  // isn't a number fails it, too.
  const most = ofDay.reduce((sum, { defaultAmount }) => sum + defaultAmount, 0)
  const amount = Number(sent.subsidyAmount)
  if (!application || isPushed(application) || !(amount > 0 && amount <= most)) return '补助金额有误'
  for (const one of ofDay) one.subsidyAmount = one === ofDay.at(-1) ? amount : 0
  return ''
}

/** Nobody gives up a dispatch for which somebody, perhaps a colleague, gets a subsidy. */
export const hasSubsidy = (platform: Platform, applyId: string): boolean =>
  clockInsOf(platform).some((one) => one.applyId === applyId && one.subsidyAmount > 0)
