/*
 * Opens a hotel order from a list and announces changes to whatever shows it. The shared opener
 * gets a function that reads the full order when called for.
 */
import type { Id } from '@/api/records/common'
import type { HotelOrder } from '@/api/records/hotel-order'
import { emit } from '@/platform/events'
import { orderTypeId } from '@/utils/common'
import { openListedOrder } from '../open-order'
import { findHotelOrder } from './read'

type Listed = Pick<HotelOrder, 'id' | 'orderType' | 'toPrivateBillType' | 'isShowEvaluate'>

export const openHotelOrder = (listed: Listed, archiveYear?: Id): Promise<void> =>
  openListedOrder(orderTypeId.hotel, listed, archiveYear, async () => {
    const order = await findHotelOrder(listed.id, archiveYear)
    // The list's word on reviewing replaces the record's, even when it is undefined; an order that
    // wasn't found passes through as it is.
    return order && { ...order, isShowEvaluate: listed.isShowEvaluate }
  })

/** The lists and cards that show it. */
export function tellStayChanged(): void {
  const lists = ['refreshHotelOrderList', 'refreshHotelOrderListHome', 'refreshTripList'] as const
  for (const event of [...lists, 'refreshHotelDetails'] as const) emit(event)
}
