import type { Member } from '../area.ts'
import { applicationsOf, type Application } from '../state/applications.ts'
import { rules } from '../state/cars.ts'
import { dayFromNow, stamp } from '../state/clock.ts'
import { orderKind, ordersOf, type Order } from '../state/orders.ts'
import { readParameter } from '../state/parameters.ts'
import type { Platform } from '../state/platform.ts'

/** The kind of application. */
export const CAR = 1

interface Ride {
  startDate?: string
  endDate?: string
  startTime?: unknown
  endTime?: unknown
  startCity?: unknown
  endCity?: unknown
  requlationId?: unknown
  requlationName?: unknown
}

export const ruleOf = ({ requlationId, requlationName }: Ride) =>
  rules.find((rule) => rule.vehiclePolicyCode === requlationId && rule.vehicleType === requlationName)

const minutes = (time: unknown): number => {
  const [hours = 0, rest = 0] = String(time ?? '')
    .split(':')
    .map(Number)
  return hours * 60 + rest
}
const DAY = 24 * 60
/** What ends no later than it begins ends on the next day. */
const spanOf = (from: unknown, to: unknown): [number, number] => {
  const [start, end] = [minutes(from), minutes(to)]
  return [start, end <= start ? end + DAY : end]
}
const dayNumber = (date = ''): number => Date.parse(date.slice(0, 10)) / (DAY * 60_000)
const timeOf = (instant: number): string => stamp(instant).slice(11, 16)

/** Why an application for a car can't be granted; '' when it can. */
export function objectionToRide(ride: Ride): string {
  const rule = ruleOf(ride)
  if (!rule) return '用车类别有误'
  if (!ride.startTime || !ride.endTime) return '用车时间有误'
  const cities = rule.dailyCity ? rule.dailyCity.split(',') : []
  const places = [String(ride.startCity ?? ''), String(ride.endCity ?? '')]
  if (places.some((city) => !city || (cities.length && !cities.includes(city)))) return '用车城市有误'
  if (rule.allowedCity === '1' && places[0] !== places[1]) return '该用车类别不允许跨城用车'
  const { availableStartTime, availableEndTime } = rule
  if (!availableStartTime || !availableEndTime) return ''
  const [from, to] = spanOf(timeOf(Number(availableStartTime)), timeOf(Number(availableEndTime)))
  const [start, end] = spanOf(ride.startTime, ride.endTime)
  return start < from || end > to ? '用车时间超出制度允许的范围' : ''
}

/** Some companies let people ride at night without asking. */
export function isExempt(platform: Platform, cid: string, ride: Ride & { applyType?: unknown }): boolean {
  const read = (name: string) => readParameter(platform, cid, name)
  if (Number(ride.applyType) !== CAR || read('ENABLE_CAR_APPLY_APPROVAL_EXEMPT') !== 'true') return false
  const hours = [read('CAR_APPLY_APPROVAL_EXEMPT_START_TIME'), read('CAR_APPLY_APPROVAL_EXEMPT_END_TIME')]
  if (!hours.every(Boolean)) return false
  const [from, to] = spanOf(hours[0], hours[1])
  const days = dayNumber(ride.endDate) - dayNumber(ride.startDate)
  const [start, end] = days
    ? [minutes(ride.startTime), minutes(ride.endTime) + days * DAY]
    : spanOf(ride.startTime, ride.endTime)
  if (to - from === DAY) return end - start <= DAY
  // After midnight the night of the day before goes on.
  return [0, DAY].some((shift) => start + shift >= from && end + shift <= to)
}

/** Under which somebody rides; suppliers know it by its number. */
export const applicationNumbered = (
  { platform, company }: Member,
  number: unknown,
): Application | undefined =>
  applicationsOf(platform).find(
    ({ cid, travelApplyNum }) => cid === company.cid && travelApplyNum === String(number),
  )

/** Why nobody gets into a car right now for an application that is good for bookings; '' when somebody does. */
export function objectionNow({ isCanceledTrip, applyType, ...ride }: Application): string {
  const { startDate, endDate, startTime, endTime } = ride as Ride & Application
  if (isCanceledTrip) return '申请单已取消，不能用车'
  const [today = '', clock = ''] = stamp().split(' ')
  const isOn = (day: string) => day >= startDate.slice(0, 10) && day <= endDate.slice(0, 10)
  const hasHours = applyType === CAR && !!startTime
  const [from, to] = hasHours ? spanOf(startTime, endTime) : [0, DAY]
  const at = minutes(clock)
  // The night of a day ends on the next one.
  if (isOn(dayFromNow(-1)) && at + DAY < to) return ''
  if (!isOn(today)) return `当前不在申请单的用车日期内（${startDate.slice(0, 10)}至${endDate.slice(0, 10)}）`
  return at >= from && at <= to ? '' : `当前不在申请单的用车时间内（${startTime}-${endTime}）`
}

export const ridesOf = (platform: Platform, cid: string): Order[] =>
  ordersOf(platform).filter((order) => order.typeId === orderKind.car && order.cid === cid)

const COUNTED = ['705', '706', '710']
/** The limit of an application for a car is one of each day, that of a trip one of all its days. */
export const countOf = (platform: Platform, { id, cid, applyType }: Application, userId: string): number =>
  ridesOf(platform, cid).filter(
    (ride) =>
      ride.applyId === id &&
      ride.replaceUserId === userId &&
      !COUNTED.includes(ride.orderStatus) &&
      (applyType !== CAR || ride.startDate === stamp().slice(0, 10)),
  ).length
