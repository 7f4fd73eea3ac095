import httpService from '@/api'
import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'
import { readStorage } from '@/platform/storage'
import { isNullOrUndefined } from '@/utils/commonUtil'

/** A trip whose orders are confirmed is reimbursed by itself: nothing of it changes any more. */
export async function isTripClosed({ applyId }: { applyId?: Id }): Promise<boolean> {
  if (isNullOrUndefined(applyId) || !readStorage('IS_OPEN_AUTO_REIMBURSEMENT')) return false
  const { data } = await httpService.checkApplyOrderIsConfirmed(applyId!)
  return codeIs(data, 200) && codeIs(data?.result, 1)
}
