import type { Id } from '@/api/records/common'
import { topPage } from '@/platform/navigation'
import type { LoginContext } from '@/session'
import { isOn, looseEqual } from '@/utils/commonUtil'
import type { ApprovalLink, BillRecord, SubmitCheck } from './records'

/** What the bills of both approval flows share. */
export abstract class FlowBill {
  abstract readonly flowSource: string
  /** The page that works with the bill: leaving it ends every step that still waits. */
  readonly page = topPage()?.id

  // Pages keep the bill and note here for which step it stands; the approval panels read it.
  activeStatus?: string
  taskId?: Id
  businessKey?: Id
  processInstId?: Id
  transParams?: ApprovalLink
  currentPage?: unknown

  constructor(readonly billType: string) {}

  /** Asked before a submission, which stops unless `isNext`. */
  async beforeSumit(_bill: BillRecord): Promise<SubmitCheck> {
    return { isNext: true, confirmStatus: '' }
  }
}

/** Whether the page was opened for this very person to approve. */
export const isNamedApprover = (link: ApprovalLink | undefined, { userId }: LoginContext): boolean =>
  !!link?.uid && isOn(link.aprv) && looseEqual(link.uid, userId)
