/*
 * Takes the costs entered for several trips through two questions and then sends them as one bill.
 * Declining the first, or choosing no receiver, ends it with `false` before anything is sent. The
 * request is handed over together with a way to read whether the trips are confirmed, and the list
 * is told to refresh at the end.
 */
import { write } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { PushApplication } from '@/api/records/push'
import type { ReceiverOfBill } from '@/components/reimbursement/push/receiver-choice.vue'
import { getLan, textsOf } from '@/locales'
import { emit } from '@/platform/events'
import { loginContext } from '@/session'
import { modal, withLoading } from '@/utils/ModalsManager'
import { sendingOnce } from '@/utils/sending-once'
import { readSupplements } from './supplements'

/** Confirms what was entered for trips: asks whether that is all, who receives the bill, and makes it once. */
export function useConfirming(
  chooseReceiver: (application: PushApplication) => Promise<ReceiverOfBill | undefined> | undefined,
) {
  const text = textsOf('subsidy_confirm')
  // Made once for each use of `useConfirming`, so repeated calls of `confirm` share it.
  const sending = sendingOnce<true>()

  /** False when the person has thought better of it. `first` says who can receive the bill. */
  return async function confirm(applyIds: readonly Id[], first: PushApplication): Promise<boolean> {
    const answer = await modal.showConfirm(text('subsidyConfirmTips'), text('subsidyConfirmContent'))
    if (!answer.confirm) return false
    const { applyId, agentUserList } = first
    const receiver = await chooseReceiver({ applyId, agentUserList })
    if (!receiver) return false
    const { userId, loginOrgId: cid } = loginContext()
    // Trips 12 and 15 go out as the one text '12,15'.
    const id = applyIds.join(',')
    const { agentUserId } = receiver
    await withLoading(
      sending.send(
        async () => {
          await write.confirmAdditionalApply({ cid, userId, applyId: id, agentUserId })
          return true as const
        },
        {
          id,
          contents: {},
          read: async () => {
            const rows = (await readSupplements({ offset: 0, size: 50 }, 1))?.rows ?? []
            // An id may be a number or a text, and a Set tells 12 from '12': both sides are made
            // texts before they are compared.
            const done = new Set(rows.map((row) => String(row.applyId)))
            // Finding only some of the trips counts as finding nothing: the bill stands for all of
            // them together.
            return applyIds.every((one) => done.has(String(one))) ? [{ id }] : []
          },
          result: () => true as const,
        },
      ),
    )
    modal.showToast(getLan('common_button.operateSuccessfully'), 'success')
    emit('refreshSubsidyConfirmList')
    return true
  }
}
