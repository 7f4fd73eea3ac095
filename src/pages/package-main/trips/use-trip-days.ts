import { computed } from 'vue'
import httpService from '@/api'
import { Refused } from '@/api/refusal'
import type { Id } from '@/api/records/common'
import type { TripDay, TripOrder, TripQuery } from '@/api/records/trip'
import { useLoad } from '@/components/page/load-state/use-load'
import { loginContext } from '@/session'
import { isOn } from '@/utils/commonUtil'
import { dayOfArrival } from '@/utils/DateUtil'

export interface TripDays {
  rows: TripDay[]
  total: number
}

/** A part of somebody's trips, in days. */
export async function findTripDays(query: Omit<TripQuery, 'userId' | 'cid'>): Promise<TripDays> {
  const { userId, loginOrgId: cid } = loginContext()
  const { data } = await httpService.getUserTripPage({ userId, cid, ...query })
  if (!data || !isOn(data.success)) throw data?.message ? new Refused(data.message) : data
  const { rows = [], total = 0 } = data.result ?? {}
  return { rows: rows.map((day) => whole(day, query.travelerId)), total }
}

/**
 * Whose trips were asked for, and on which day each begins, is known also where a trip itself doesn't say it. Others than
 * its traveller only look.
 */
function whole(day: TripDay, userId: Id): TripDay {
  const trips = day.tripOrderList?.map(
    (trip) =>
      trip && {
        ...trip,
        ...periodOf(trip, day.tripDay),
        exDataMap: { userId, replaceUserId: userId, ...trip.exDataMap },
      },
  )
  return { ...day, tripOrderList: trips }
}

/** A journey without its last day ends as long after its beginning as it takes. */
export function periodOf(trip: TripOrder, tripDay?: string): Pick<TripOrder, 'startDate' | 'endDate'> {
  const startDate = (trip.startDate ?? tripDay)?.slice(0, 10)
  const end = trip.endDate?.slice(0, 10)
  if (end || !startDate || !trip.startTime) return { startDate, endDate: end }
  return { startDate, endDate: dayOfArrival(startDate, trip.startTime, trip.timeDesc) }
}

const PART = 100

/** Trips ahead of somebody. */
export const findTripsAhead = (travelerId: Id, pageIndex = 0): Promise<TripDays> =>
  findTripDays({ travelerId, finish: false, from_: 1, pageIndex, pageSize: PART })

/** All trips ahead of somebody. The first part shows at once; what follows it comes by itself. */
export function useTripDays(travelerId: () => Id | Promise<Id>) {
  const find = async (pageIndex: number): Promise<TripDays> => {
    const traveller = await travelerId()
    return traveller ? findTripsAhead(traveller, pageIndex) : { rows: [], total: 0 }
  }
  let given: Promise<TripDays> | undefined
  const load = useLoad(() => given ?? find(0))

  async function findRest(): Promise<void> {
    for (let part = 1; load.data && part * PART < load.data.total; part++) {
      const before = load.data
      const next = await find(part)
      // Meanwhile somebody may have asked anew.
      if (load.data !== before) return
      load.data = { ...next, rows: [...before.rows, ...next.rows] }
    }
  }

  /** Somebody else has asked for the first part. */
  function take(answer: Promise<TripDays>): Promise<void> {
    given = answer
    const taken = load.refresh()
    given = undefined
    return taken.then(findRest)
  }

  return {
    load,
    take,
    days: computed(() =>
      (load.data?.rows ?? []).toSorted((a, b) => (a.tripDay ?? '').localeCompare(b.tripDay ?? '')),
    ),
    start: () => load.start().then(findRest),
    refresh: () => load.refresh().then(findRest),
  }
}
