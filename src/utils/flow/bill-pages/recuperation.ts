/*
 * Gives recuperation refunds a page for each side.
 */
import { billTypeTravel } from '@/utils/common/codes'
import { page, type BillPages } from '../bill-pages'

export const billPages: Record<string, BillPages> = {
  [billTypeTravel.recuperateOrderRefundApprove]: {
    approver: page('recuperation/recuperation-order-details/order-details-leader/order-details-leader'),
    traveller: page('recuperation/recuperation-order-details/order-details/order-details'),
    // An undecided bill passes its billId under all three names; a decided one adds nothing to the
    // link.
    link: ({ billId }, isDecided) => (isDecided ? {} : { id: billId, aprvCid: billId, businessKey: billId }),
  },
}
