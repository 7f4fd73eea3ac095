/*
 * Opens the details of one trip's subsidy; the flag travels in the address as 'true' or 'false'.
 */
import type { Id } from '@/api/records/common'
import { pageNav } from '@/platform/navigation'

export const openSupplements = (applyId: Id, isToRead: boolean): Promise<unknown> =>
  pageNav.navigateTo({
    url: `/src/pages/package-confirm/subsidy-confirm/subsidy-details/subsidy-details?subsidyConfirmId=${applyId}&isDetailsPage=${isToRead}`,
  })
