import type { Id } from '@/api/records/common'
import type { NavigateOptions } from '@/platform/navigation'
import { openOrderPage } from '@/utils/common'
import { isOn } from '@/utils/commonUtil'
import type { ApprovalLink } from '@/utils/flow/records'

interface ListedOrder {
  id: Id
  orderType?: string
  toPrivateBillType?: Id
}

/** Opens the page of an order. The year is that of the archive in which it lies. `ask` leaves before the page is there. */
export const openListedOrder = (
  typeId: number,
  { id, orderType, toPrivateBillType }: ListedOrder,
  archiveYear?: Id,
  ask?: NavigateOptions['ask'],
): Promise<void> =>
  openOrderPage(
    { typeId, orderType },
    { id, toPrivateBillType, ...(archiveYear && { archiveYear, isArchiveYearQuery: true }) },
    ask,
  )

/** The same year, as the page finds it in its address. */
export const archiveIn = ({ isArchiveYearQuery, archiveYear }: ApprovalLink): Id | undefined =>
  isOn(isArchiveYearQuery) ? archiveYear : undefined
