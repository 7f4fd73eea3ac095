import httpService from '@/api'
import type { Id } from '@/api/records/common'
import type { PushApplication } from '@/api/records/push'
import { codeIs } from '@/api/result'
import { getLan } from '@/locales'
import { modal, withLoading } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
import { failureText } from '@/utils/tell-failure'

export const ordersOf = ({ applyUserList }: PushApplication) =>
  (applyUserList ?? []).flatMap(({ orderList }) => orderList ?? [])

/**
 * Whether applications may be handed over now, with the orders that they bring along. The platform refuses, which the person
 * is told, or leaves it to him or her.
 */
export async function verifyPush(applications: readonly PushApplication[]): Promise<boolean> {
  const pushApplyVerifyList = applications.map((application) => ({
    applyId: application.applyId,
    orderIdList: ordersOf(application).map(({ id }): Id => id),
  }))
  const answer = await withLoading(
    () => retryOnce(() => httpService.getPushApplyVerify({ pushApplyVerifyList })),
    getLan('pushOrder.verifying'),
  )
  if (codeIs(answer, 200)) return true
  if (!codeIs(answer.data, 2)) {
    const reason = answer.message || failureText(answer)
    // Shown even where an earlier word is still to be read.
    modal.showToast(reason)
    return false
  }
  const { confirm } = await modal.showConfirm(getLan('tips'), answer.message ?? '', {
    confirmText: getLan('yes'),
    cancelText: getLan('no'),
  })
  return confirm
}
