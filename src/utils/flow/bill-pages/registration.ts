/*
 * Opens registrations for their approver only, while undecided.
 */
import { billTypeTravel } from '@/utils/common/codes'
import { page, type BillPages } from '../bill-pages'

export const billPages: Record<string, BillPages> = {
  [billTypeTravel.registerApprove]: {
    approver: page('approval/register-details/register-details'),
    isOnlyToDecide: true,
    // The page gets the registered users themselves, not an id.
    link: ({ userRegisters }) => ({ details: userRegisters }),
  },
}
