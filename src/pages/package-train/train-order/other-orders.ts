import { read } from '@/api/read'
import type { Traveller } from '@/api/records/application'
import type { Conflicts as Found } from '@/api/records/flight-checks'
import type { TrainBooking, TrainConflicts } from '@/api/records/train-booking'
import type { TrainOrder } from '@/api/records/train-order'
import type { Wish } from '@/api/records/waitlist'
import {
  bookedAmong,
  conflictsIn,
  objectionToConflicts,
  unlessUnseen,
  type Decide,
} from '@/components/booking/ordering/conflicts'
import type { Step, Verdict } from '@/components/form/checks'
import { loginContext } from '@/session'
import { addDay, getNowFormatDate } from '@/utils/DateUtil'
import { retryWithLoading } from '@/utils/retry-once'
import { wholeList } from '@/utils/whole-list'
import type { TrainOrderForm } from './order-form'
import { toOrder } from './record'

/**
 * What the travellers have booked already: a new order may collide with it, and by it an order is found again whose answer was
 * lost.
 */

export const collidesWithOrders =
  (decide: Decide): Step<TrainOrderForm> =>
  async (form) => {
    const [there, then] = await retryWithLoading(async () => {
      const sameJourney = await read.checkTrainCityBeforeSubmitOrder(toOrder(form))
      return [sameJourney, await readSameHours(form)] as const
    })
    form.knownOrders = (then?.data ?? []).map(({ id }) => id)
    const conflicts = conflictsIn(there as Found | null, then as Found | null, form.change?.order.id)
    return objectionToConflicts(conflicts, decide)
  }

function readSameHours(form: TrainOrderForm): Promise<TrainConflicts | null> {
  const { startDate = '', endDate = '', takeoffTime = '', landingTime = '' } = toOrder(form)
  return readOrdersDuring({ trainDate: startDate, endDate, takeoffTime, landingTime }, form.travelApplyUsers)
}

export const departureOf = ({ startDate, takeoffTime }: TrainBooking) => ({ startDate, takeoffTime })

/**
 * The trains that the travellers have at that time, and what has been booked since yesterday. The first needn't name tickets
 * in review, or being issued; in the second a new one may show later.
 */
export async function readBooked(form: TrainOrderForm): Promise<TrainOrder[]> {
  const [then, latest] = await Promise.all([readSameHours(form), readLatest()])
  return [...bookedAmong(then, 'train', departureOf(toOrder(form))), ...latest]
}

/** Booked by, or for, this person. */
export function readLatest(): Promise<readonly TrainOrder[]> {
  const { loginOrgId: cid, userId, mobilePhone: passengerMobile } = loginContext()
  const endDate = getNowFormatDate()
  const days = { startDate: addDay(endDate, -1), endDate }
  return wholeList(({ offset: pageNum, size: pageSize }) =>
    read.getTrainOrderHistoryList({ cid, userId, passengerMobile, pageNum, pageSize, ...days }),
  )
}

type Ride = Pick<Wish, 'trainDate' | 'endDate' | 'takeoffTime' | 'landingTime'>
async function readOrdersDuring(
  ride: Ride,
  travellers: readonly Traveller[],
): Promise<TrainConflicts | null> {
  const { trainDate, endDate = trainDate, takeoffTime, landingTime } = ride
  return read.checkTrainDateBeforeSubmitOrder({
    trainDate,
    endDate,
    takeoffTime,
    landingTime,
    replaceUserIds: travellers.map(({ userId }) => userId),
  })
}

/** A wish that comes true is a further ticket: whoever has one for these hours already decides whether to wait. */
export async function wishesCollide(
  wishes: readonly Wish[],
  travellers: readonly Traveller[],
  decide: Decide,
): Promise<Verdict> {
  const found = await retryWithLoading(() =>
    Promise.all(wishes.map((wish) => readOrdersDuring(wish, travellers))),
  )
  const orders = new Map(
    found.flatMap((one) => unlessUnseen(one)?.data ?? []).map((order) => [String(order.id), order]),
  )
  const conflicts = conflictsIn(null, { code: '201', data: [...orders.values()] } as Found)
  return objectionToConflicts(conflicts, decide)
}
