/*
 * Reads the signed-in person's stays, flights and activities one page at a time. The readers share
 * a helper that renames the part's `page` and `size` for the query and takes company and user from
 * the login at the time of the call. Each then adds its own conditions.
 */
import { read } from '@/api/read'
import type { Page } from '@/api/records/common'
import type { HotelOrder } from '@/api/records/hotel-order'
import type { Part } from '@/components/page/paged-list/use-paged-list'
import { loginContext } from '@/session'
import type { ActivityOrder } from './activity-link'

/** What people have booked and pay themselves, as the platform lists it. */

const mine = ({ page: pageNum, size: pageSize }: Part) => {
  const { loginOrgId: cid, userId } = loginContext()
  return { cid, userId, pageNum, pageSize }
}

/** Their rows don't say who pays: the question does. */
export async function readStays(part: Part): Promise<Page<HotelOrder> | null | undefined> {
  const corpPayType = 1
  const page = await read.getHotelOrderList({ ...mine(part), corpPayType })
  // An empty answer is handed on as it is, and a page without `rows` stays without them.
  return page && { ...page, rows: page.rows?.map((order) => ({ ...order, corpPayType })) }
}

export const readFlights = (part: Part) =>
  read.getFlightOrderList({ ...mine(part), passengerMobile: loginContext().mobilePhone, corpPayType: 1 })

/**
 * Unless `isPast` is set, `model` is left out of the query altogether.
 */
export const readActivities = (part: Part, isPast = false) =>
  read.getPersonalOrderList({
    ...mine(part),
    bookedPhone: loginContext().mobilePhone,
    ...(isPast && { model: 'his' }),
  }) as Promise<Page<ActivityOrder> | null | undefined>
