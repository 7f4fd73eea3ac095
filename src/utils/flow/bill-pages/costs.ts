import { billTypeTravel } from '@/utils/common/codes'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { page, type BillPages } from '../bill-pages'

export const costPage = page('cost/cost-details/cost-details')

export const billPages: Record<string, BillPages> = {
  [billTypeTravel.account]: {
    approver: costPage,
    link: ({ applyId, billId, cid, businessKey }, isDecided) => ({
      applyId,
      // The engine may name it as it names its own bills.
      ...(!isDecided && { id: [billId, cid, businessKey].find((id) => !isNullOrUndefined(id)) }),
    }),
  },
}
