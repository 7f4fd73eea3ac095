import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'
import { isReimbursedByItself } from '@/utils/common-buession'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { retryOnce } from '@/utils/retry-once'

/** A trip whose orders are confirmed is reimbursed by itself: nothing of it changes any more. */
export async function isTripClosed({ applyId }: { applyId?: Id }): Promise<boolean> {
  if (isNullOrUndefined(applyId)) return false
  // Where it can't be had, it matters for confirmed trips only.
  const isByItself = await isReimbursedByItself().catch(() => undefined)
  if (isByItself === false) return false
  const verdict = await retryOnce(() => read.checkApplyOrderIsConfirmed(applyId!))
  return codeIs(verdict, 200) && codeIs(verdict?.result, 1) && (isByItself ?? isReimbursedByItself())
}
