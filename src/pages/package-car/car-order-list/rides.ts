/*
 * Reads a passenger's car orders in two lists, recent and old, finds a single ride and opens its
 * page. Both lists go through `readRides`, which adds the person and the company of the login, and
 * they meet at the day `turnOfLists` gives.
 */
import { read } from '@/api/read'
import type { CarOrder } from '@/api/records/car'
import { existing } from '@/api/refusal'
import type { Part } from '@/components/page/paged-list/use-paged-list'
import { pageNav } from '@/platform/navigation'
import { loginContext } from '@/session'
import { looseEqual } from '@/utils/commonUtil'
import { getNowFormatDate, getPreMonthDay } from '@/utils/DateUtil'
import { dayAndTime } from '@/utils/day-text'
import { asGiven, wholeList } from '@/utils/whole-list'

/** Before that day nobody rode with us. */
const FIRST_DAY = '2016-12-30'

/**
 * Worked out at each call, so the border between the lists moves on with the calendar.
 */
const turnOfLists = (): string => getPreMonthDay(getNowFormatDate(), -3)

function readRides(
  { offset: pageNum, size: pageSize }: Part,
  startDate: string,
  endDate: string,
  requestTime: string,
) {
  const { loginOrgId: cid, userId: passengerId } = loginContext()
  return read.getCarOrderList({ pageNum, pageSize, passengerId, startDate, endDate, requestTime, cid })
}

/** Of the last three months. */
export const readNewRides = (part: Part) => readRides(part, turnOfLists(), getNowFormatDate(), turnOfLists())

/**
 * Here `requestTime` is a span, the first day and the turn joined by "~", whereas the recent list
 * sends a single day.
 */
export const readOldRides = (part: Part) =>
  readRides(part, FIRST_DAY, turnOfLists(), `${FIRST_DAY}~${turnOfLists()}`)

export const readRide = async (orderNum: string): Promise<CarOrder> =>
  existing((await read.getCarOrderDetails({ orderNum }))?.data)

/** Its row in one of the lists. */
export async function findRide(orderNum: string): Promise<CarOrder | undefined> {
  const isIt = (ride: CarOrder) => looseEqual(ride.orderNum, orderNum)
  const findIn = async (readPart: typeof readNewRides) => (await asGiven(wholeList(readPart))).find(isIt)
  // The old list is read only when the recent one doesn't have the ride, which spares reading
  // years of orders.
  return (await findIn(readNewRides)) ?? (await findIn(readOldRides))
}

export const openRide = ({ orderNum, bookedId = '' }: CarOrder): Promise<void> =>
  pageNav.navigateTo({
    url: `/src/pages/package-car/car-order-details/order-details?orderNum=${encodeURIComponent(orderNum)}&userId=${bookedId}`,
  })

/** When the ride was called. Suppliers may leave out zeros; what is no day and time shows as it came. */
export function callTime(given = ''): string {
  // Pads a lone digit after the start, a hyphen or a space: "2023-3-5 9:30:00" becomes "2023-03-05
  // 09:30:00". The neighbours are only looked at, not consumed, so digits that share a hyphen are
  // both found.
  const whole = given.replace(/(?<=^|[- ])(\d)(?=[-: ])/g, '0$1')
  return dayAndTime(whole) || given
}
