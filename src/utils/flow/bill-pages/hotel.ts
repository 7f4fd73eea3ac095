/*
 * Tells where hotel bills open: orders and private refunds share the approver's page, and only
 * orders have one for the traveller.
 */
import { billTypeTravel } from '@/utils/common/codes'
import { page, type BillPages } from '../bill-pages'

const approver = page('hotel/hotel-order-details/order-detail-leader/order-detail-leader')

export const billPages: Record<string, BillPages> = {
  [billTypeTravel.hotel]: {
    approver,
    traveller: page('hotel/hotel-order-details/order-detail/order-detail'),
  },
  [billTypeTravel.toPrivateHotelRefund]: { approver, isOnlyToDecide: true },
}
