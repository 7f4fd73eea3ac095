import type { Id } from '@/api/records/common'
import type { HotelOrder } from '@/api/records/hotel-order'
import { emit } from '@/platform/events'
import { pageNav } from '@/platform/navigation'
import type { Route } from '@/platform/routes'
import { openOrderPage, orderTypeId, urlTranParams } from '@/utils/common'
import { findHotelOrder } from './read'

/** The year is that of the archive in which the order lies. */
export const openHotelOrder = (
  { id, orderType = 'O', toPrivateBillType }: Pick<HotelOrder, 'id' | 'orderType' | 'toPrivateBillType'>,
  archiveYear?: Id,
): Promise<void> =>
  openOrderPage(
    { typeId: orderTypeId.hotel, orderType },
    { id, toPrivateBillType, ...(archiveYear && { archiveYear, isArchiveYearQuery: true }) },
    () => findHotelOrder(id, archiveYear),
  )

/** Its page takes the place of the whole road, from `from` on. */
export const showHotelOrder = (id: Id, from: Route): Promise<void> =>
  pageNav.redirectTo({
    url: `/src/pages/package-hotel/hotel-order-details/order-detail/order-detail?transParams=${urlTranParams({ id })}`,
    from,
  })

/** The lists and cards that show it. */
export function tellStayChanged(): void {
  const lists = ['refreshHotelOrderList', 'refreshHotelOrderListHome', 'refreshTripList'] as const
  for (const event of [...lists, 'refreshHotelDetails'] as const) emit(event)
}
