import type { WaitingBill } from '@/api/records/approval'
import type { PackagePage, Route } from '@/platform/routes'
import type { ApprovalLink } from './records'

/** Where bills of one type open. What is left out has no page. */
export interface BillPages {
  /** For whoever decides about it. */
  approver?: Route | ((bill: WaitingBill, areRefundsApproved: boolean) => Route)
  /** Once it is decided, its approver finds nothing there. */
  isOnlyToDecide?: boolean
  /** What the approver's page is told beyond, or instead of, what all of them are. */
  link?(bill: WaitingBill, isDecided: boolean): ApprovalLink
  traveller?: Route | ((bill: WaitingBill) => Route)
}

export const page = (name: PackagePage): Route => `/src/pages/package-${name}`
