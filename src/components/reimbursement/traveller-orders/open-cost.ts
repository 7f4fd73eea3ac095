import type { Id } from '@/api/records/common'
import type { TripCost } from '@/api/records/push'
import { isHandedOver } from '@/components/reimbursement/cost-item/cost-item-text'
import { openCostItem } from '@/components/reimbursement/cost-item/open-cost-item'
import { pageNav } from '@/platform/navigation'
import type { PackagePage } from '@/platform/routes'
import { orderType, orderTypeId, urlTranParams } from '@/utils/common'

const { G, T } = orderType
const { flight, hotel, train, useCar, account } = orderTypeId

/** By what was booked: the page of the booking itself, and those of its change and its refund, where they have one. */
const pages: Record<number, { order: PackagePage; [G]?: PackagePage; [T]?: PackagePage }> = {
  [flight]: {
    order: 'flight/flight-order-details/order-detail/order-detail',
    [G]: 'flight/flight-order-details/order-detail-change/order-detail-change',
    [T]: 'flight/flight-order-details/order-detail-refund/order-detail-refund',
  },
  [hotel]: {
    order: 'hotel/hotel-order-details/order-detail/order-detail',
    [T]: 'hotel/hotel-order-details/order-detail-refund/order-detail-refund',
  },
  [train]: {
    order: 'train/train-order-details/order-details/order-details',
    [G]: 'train/train-order-details/order-details-change/order-details-change',
    [T]: 'train/train-order-details/order-details-refund/order-details-refund',
  },
  [useCar]: { order: 'car/car-order-details/order-details' },
}

/** A ride is found by its number, which not every list has. */
export const hasPage = ({ typeId, orderNum }: TripCost): boolean =>
  Number(typeId) === account || (Number(typeId) === useCar ? !!orderNum : !!pages[Number(typeId)])

interface Where {
  applyId?: Id
  isReadOnly?: boolean
  /** What was booked can still be changed or given back from there. */
  isOpen?: boolean
}

/** An order shows as it is; what was entered by hand can be mended, until it has been handed over. */
export async function openCost(cost: TripCost, { applyId, isReadOnly, isOpen }: Where): Promise<void> {
  const { id, orderNum, userId, costTypeId, costType } = cost
  const kind = Number(cost.typeId)
  if (kind === account) {
    const mode = isReadOnly ? 'read' : isHandedOver(cost) ? 'settled' : 'edit'
    await openCostItem({ id, applyId, costTypeId, costType }, mode)
    return undefined
  }
  const page = pages[kind]?.[cost.orderType as typeof G] ?? pages[kind]?.order
  if (!page) return undefined
  const link =
    kind === useCar
      ? { userId, isShowScreenshotDel: false, orderNum }
      : { id, ...(!isOpen && { isForbidEdit: true, isShowScreenshotDel: !isReadOnly }) }
  return pageNav.navigateTo({ url: `/src/pages/package-${page}?transParams=${urlTranParams(link)}` })
}
