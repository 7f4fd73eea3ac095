import type { Id } from '@/api/records/common'
import type { Train, TrainSeat } from '@/api/records/train'
import type { TrainSearch } from '@/api/records/train-booking'
import type { Chance, Wish } from '@/api/records/waitlist'
import { codeIs } from '@/api/result'
import { getLan } from '@/locales'
import { addDay, compDate } from '@/utils/DateUtil'
import { dayText } from '@/utils/day-text'
import { findRank } from '@/utils/login/login-context'
import { trainDay } from '@/utils/train/order'
import { isOverStandard, readSeatRules } from '@/utils/train/standards'

/** A train that is sold out, and the kind of seat that somebody would like in it. */
export interface Wished {
  train: Train
  seat: TrainSeat
}

export const toWish = ({ train, seat }: Wished): Wish => ({
  trainDate: trainDay(train.startDate),
  endDate: trainDay(train.arriveDate ?? train.startDate),
  trainNum: train.trainNo,
  takeoffTime: train.startTime,
  landingTime: train.arriveTime,
  takeoffPort: train.fromStation.code,
  landingPort: train.toStation.code,
  takeOffName: train.fromStation.name,
  landingName: train.toStation.name,
  cabin: seat.code,
  cabinName: seat.name,
  secretStr: train.secretStr,
})

/** A train that calls at two stations of a city is two wishes. */
export const wishKey = ({ trainNum, trainDate, takeoffTime, landingTime, cabin, cabinName }: Wish): string =>
  [trainNum, trainDay(trainDate), takeoffTime, landingTime, cabin ?? cabinName].join('-')

export const departureOf = ({ trainDate, takeoffTime }: Wish): string =>
  `${trainDay(trainDate)} ${takeoffTime}`

/** With its day, where that is a later one. Platforms needn't tell it of a wish that was sent. */
export function landingOf({ trainDate, endDate, takeoffTime, landingTime }: Wish): string {
  const start = trainDay(trainDate)
  const end = endDate ? trainDay(endDate) : addDay(start, landingTime < takeoffTime ? 1 : 0)
  if (end <= start) return landingTime
  return (end === addDay(start) ? getLan('train_standard.nextDay') : `${dayText(end)} `) + landingTime
}

const FULFILLED = 1
/** By departure; a wish that has come true leads. */
export const inOrder = <Row extends Wish>(wishes: readonly Row[]): Row[] =>
  wishes.toSorted(
    (a, b) =>
      Number(codeIs(b.batchOrderStatus, FULFILLED)) - Number(codeIs(a.batchOrderStatus, FULFILLED)) ||
      departureOf(a).localeCompare(departureOf(b)),
  )

/** Some trains are known by several numbers: "G1/G4". */
export const levelOf = (chances: readonly Chance[], { trainNum, cabin, trainDate }: Wish): Id | undefined =>
  chances.find(
    (chance) =>
      chance.trainNum.includes(trainNum) &&
      chance.cabin === cabin &&
      trainDay(chance.trainDate) === trainDay(trainDate),
  )?.level

// ---- before an order ----

/** Two days at most, one after the other. */
export function areDaysApart(wishes: readonly Wished[]): boolean {
  const days = [...new Set(wishes.map(({ train }) => trainDay(train.startDate)))]
  return days.length > 2 || (days.length === 2 && compDate(days[0]!, days[1]!) > 1)
}

/** The railway's list is for seats within the standard of everybody who travels. */
export async function areAboveStandard(
  { isBookOther, passengers }: TrainSearch,
  wishes: readonly Wished[],
): Promise<boolean> {
  const own = await findRank()
  const ranks = new Set(isBookOther ? passengers.map(({ rankId }) => rankId || own) : [own])
  const rules = await Promise.all(Array.from(ranks, async (rank) => (rank ? readSeatRules(rank) : [])))
  return rules.some((allowed) => wishes.some(({ train, seat }) => isOverStandard(allowed, seat, train)))
}
