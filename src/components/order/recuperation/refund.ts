import httpService from '@/api'
import type { StayOrder } from '@/api/records/trip'
import { codeIs } from '@/api/result'
import { getLan, textsOf } from '@/locales'
import { pageNav } from '@/platform/navigation'
import { modal, withLoading } from '@/utils/ModalsManager'

/** Gives a stay for recuperation back. Where that costs something, the person is asked first. */
export async function refundStay(order: StayOrder): Promise<void> {
  const text = textsOf('recuperation')
  const { orderNum = '' } = order
  const answer = await withLoading(httpService.refundRecuperationOrderCheck({ orderNum }))
  const { canCancel, canCancelMessage = '' } = codeIs(answer, 200) ? (answer.data ?? {}) : {}
  if (canCancel === 'F') {
    const question = `${text('refundTipPre')}${canCancelMessage}${text('refundTipNext')}`
    const { confirm } = await modal.showConfirm(getLan('tips'), question, {
      confirmText: text('continueRefund'),
    })
    if (!confirm) return
  } else if (canCancel !== 'T') {
    return void modal.showToast(answer.message || text('operateError'))
  }
  await pageNav.navigateTo({
    url: `/src/pages/package-recuperation/recuperation-refund/recuperation-refund?id=${order.id}`,
  })
}
