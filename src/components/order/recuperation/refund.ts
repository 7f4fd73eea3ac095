import httpService from '@/api'
import { textOf } from '@/api/refusal'
import { codeIs } from '@/api/result'
import { getLan, textsOf } from '@/locales'
import { pageNav } from '@/platform/navigation'
import { modal, withLoading } from '@/utils/ModalsManager'

interface Stay {
  id: string | number
  orderNum?: string
}

const text = textsOf('recuperation')

/** `loss`: what is lost with it, in the platform's words. */
async function findLoss({ orderNum = '' }: Stay): Promise<{ loss?: string; refusal?: string }> {
  const answer = await withLoading(httpService.refundRecuperationOrderCheck({ orderNum }))
  const { canCancel, canCancelMessage = '' } = codeIs(answer, 200) ? (answer.data ?? {}) : {}
  if (canCancel === 'T') return {}
  if (canCancel === 'F') return { loss: canCancelMessage }
  // Why a stay can't go back stands with the verdict; beside it stands how the question itself went.
  return { refusal: textOf(answer.data) || answer.message || text('operateError') }
}

/** Asks about what wasn't `accepted` before. */
async function isAccepted(loss: string | undefined, accepted?: string): Promise<boolean> {
  if (loss === undefined || loss === accepted) return true
  const question = `${text('refundTipPre')}${loss}${text('refundTipNext')}`
  const words = { confirmText: text('continueRefund') }
  return (await modal.showConfirm(getLan('tips'), question, words)).confirm
}

/** Gives a stay for recuperation back. Where that costs something, the person is asked first. */
export async function refundStay(order: Stay): Promise<void> {
  const { loss, refusal } = await findLoss(order)
  if (refusal) return void modal.showToast(refusal)
  if (!(await isAccepted(loss))) return
  await pageNav.navigateTo({
    url: `/src/pages/package-recuperation/recuperation-refund/recuperation-refund?id=${order.id}`,
    params: { acceptedLoss: loss },
  })
}

/** The form may have stood open until it costs more, and a platform that doesn't say so hasn't said that it costs nothing. */
export async function isStillWorthIt(order: Stay, hasGone: () => Promise<boolean>): Promise<boolean> {
  const accepted = pageNav.getParams('acceptedLoss')
  const { loss, refusal } = await findLoss(order)
  // What went back with a lost answer can't go back again: its page hears that it is done.
  if (!refusal || (await hasGone())) return isAccepted(loss, accepted)
  modal.showToast(refusal)
  return false
}
