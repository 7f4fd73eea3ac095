import { writeForMessage } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { PushApplication } from '@/api/records/push'
import type { SupplementedTrip } from '@/api/records/supplement'
import type { ReceiverOfBill } from '@/components/reimbursement/push/receiver-choice.vue'
import { getLan, textsOf } from '@/locales'
import { emit } from '@/platform/events'
import { loginContext } from '@/session'
import { looseEqual } from '@/utils/commonUtil'
import { modal, withLoading } from '@/utils/ModalsManager'
import { reached, sendOnce } from '@/utils/sending-once'
import { wholeList } from '@/utils/whole-list'
import { objectionToBill, readSupplements } from './supplements'

/** Confirms what was entered for trips: asks whether that is all, who receives the bill, and makes it once. */
export function useConfirming(
  chooseReceiver: (application: PushApplication) => Promise<ReceiverOfBill | undefined> | undefined,
) {
  const text = textsOf('subsidy_confirm')

  /**
   * False when the person has thought better of it, or something else is entered by the time of the last answer. `seen`: the
   * trips as they were read; `first` says who can receive the bill; `findObjection` compares them with how they stand by then.
   */
  return async function confirm(
    seen: readonly SupplementedTrip[],
    first: PushApplication,
    findObjection = objectionToBill,
  ): Promise<boolean> {
    const answer = await modal.showConfirm(text('subsidyConfirmTips'), text('subsidyConfirmContent'))
    if (!answer.confirm) return false
    const { applyId, agentUserList } = first
    const receiver = await chooseReceiver({ applyId, agentUserList })
    if (!receiver) return false
    const objection = await withLoading(findObjection(seen))
    if (objection) {
      emit('refreshApplySubsidy')
      modal.showToast(objection)
      return false
    }
    const applyIds = seen.map(({ applyId }) => applyId)
    const { userId, loginOrgId: cid } = loginContext()
    const id = applyIds.join(',')
    const { agentUserId } = receiver
    /**
     * A trip stands among the confirmed ones by its first bill, and nothing more of it waits once this one is there, or what
     * was entered has been deleted: only both say that all is confirmed.
     */
    async function isConfirmed() {
      const [waiting, done] = await Promise.all(
        ([0, 1] as const).map((status) => wholeList((part) => readSupplements(part, status))),
      )
      const isAmong = (id: Id, trips: readonly SupplementedTrip[] = []) =>
        trips.some(({ applyId }) => looseEqual(applyId, id))
      return applyIds.every((one) => !isAmong(one, waiting) && isAmong(one, done))
    }
    const work = () => writeForMessage.confirmAdditionalApply({ cid, userId, applyId: id, agentUserId })
    const message = await withLoading(sendOnce(work, reached(isConfirmed)))
    modal.showToast(message || getLan('common_button.operateSuccessfully'), 'none', { duration: 3000 })
    emit('refreshSubsidyConfirmList')
    return true
  }
}
