/*
 * Tells where train bills open; the approver's page is common to all three types, while the
 * traveller's depends on the order.
 */
import { billTypeTravel, orderType } from '@/utils/common/codes'
import { page, type BillPages } from '../bill-pages'

const approver = page('train/train-order-details/order-details-leader/order-details-leader')
const order = page('train/train-order-details/order-details/order-details')
const change = page('train/train-order-details/order-details-change/order-details-change')

export const billPages: Record<string, BillPages> = {
  [billTypeTravel.train]: {
    approver,
    // An order of type G opens the change page, and whatever other type it has, even none, the
    // order page.
    traveller: (bill) => (bill.orderType === orderType.G ? change : order),
  },
  [billTypeTravel.toPrivateTrainRefund]: { approver, isOnlyToDecide: true },
  [billTypeTravel.toPrivateTrainChange]: { approver, isOnlyToDecide: true },
}
