import { writeForMessage } from '@/api/read'
import type { PushedApplication } from '@/api/records/push'
import { Refused } from '@/api/refusal'
import { getLan, textsOf } from '@/locales'
import { loginContext } from '@/session'
import { isEmpty, looseEqual } from '@/utils/commonUtil'
import { modal, withLoading } from '@/utils/ModalsManager'
import { reached, sendOnce } from '@/utils/sending-once'

export type Billed = Pick<PushedApplication, 'applyId' | 'ywId' | 'pushTime' | 'travelApplyNum'>

/** What comes back together. Entered costs that couldn't be handed over have no bill: they come back by their trip. */
export const billOf = ({ ywId, applyId }: Billed): string =>
  isEmpty(ywId) ? `trip ${applyId}` : String(ywId)

interface Withdrawal {
  /** The easy way asks for none. */
  reason?: string
  /** What the person agrees to, where it isn't a bill of orders. */
  question?: { title: string; content: string }
  /** All that is on a bill: after a lost answer nothing else tells whether this one is gone. */
  billed(): Promise<readonly Billed[]>
}

/**
 * Takes back a bill with all applications on it, once the person has agreed. True when the reimbursement system has voided it;
 * a refusal is thrown.
 */
export async function withdrawBill(
  [first]: readonly Billed[],
  { reason, question, billed }: Withdrawal,
): Promise<boolean> {
  const text = textsOf('pushOrder')
  const { title, content } = question ?? { title: getLan('tips'), content: text('withdrawConfirmTips') }
  const { confirm } = await modal.showConfirm(title, content, {
    confirmText: getLan('yes'),
    cancelText: getLan('no'),
  })
  if (!confirm) return false
  // Handed-over orders come back by their bill alone.
  if (!first || (!question && isEmpty(first.ywId))) throw new Refused(text('ywidTips'))
  const { applyId, ywId: ywid = '', pushTime = '', travelApplyNum } = first
  const { userId, loginOrgId: cid } = loginContext()
  const request = { cid, userId, replaceUserId: userId, pushTime, applyId, push: '1', travelApplyNum, ywid }
  // Meanwhile its costs may have been handed over after all, and have a bill.
  const isStillThere = (row: Billed) =>
    isEmpty(ywid) ? looseEqual(row.applyId, applyId) : looseEqual(row.ywId, ywid)
  const sending = sendOnce(
    () =>
      writeForMessage.withdrawPushedOrder({
        ...request,
        ...(reason !== undefined && { applyReason: reason }),
      }),
    reached(async () => !(await billed()).some(isStillThere)),
  )
  const message = await withLoading(sending)
  modal.showToast(message || getLan('common_button.operateSuccessfully'), 'success')
  return true
}
