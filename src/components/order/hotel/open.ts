import type { Id } from '@/api/records/common'
import type { HotelOrder } from '@/api/records/hotel-order'
import { emit } from '@/platform/events'
import { openOrderPage, orderTypeId } from '@/utils/common'
import { findHotelOrder } from './read'

/** The year is that of the archive in which the order lies. */
export const openHotelOrder = (
  {
    id,
    orderType = 'O',
    toPrivateBillType,
    isShowEvaluate,
  }: Pick<HotelOrder, 'id' | 'orderType' | 'toPrivateBillType' | 'isShowEvaluate'>,
  archiveYear?: Id,
): Promise<void> =>
  openOrderPage(
    { typeId: orderTypeId.hotel, orderType },
    { id, toPrivateBillType, ...(archiveYear && { archiveYear, isArchiveYearQuery: true }) },
    async () => {
      const order = await findHotelOrder(id, archiveYear)
      return order && { ...order, isShowEvaluate }
    },
  )

/** The lists and cards that show it. */
export function tellStayChanged(): void {
  const lists = ['refreshHotelOrderList', 'refreshHotelOrderListHome', 'refreshTripList'] as const
  for (const event of [...lists, 'refreshHotelDetails'] as const) emit(event)
}
