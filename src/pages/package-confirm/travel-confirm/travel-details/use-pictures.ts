import type { Id } from '@/api/records/common'
import { costsQuery } from '@/components/reimbursement/costs-query'
import { areTaken, useScreenshots } from '@/components/reimbursement/push/use-screenshots'
import { getLan, textsOf } from '@/locales'
import { orderTypeId } from '@/utils/common/codes'
import { modal, withLoading } from '@/utils/ModalsManager'
import { tripPictureRule, tripPictures } from '@/utils/company-settings/reimbursement'
import { type Setting } from '@/utils/settings'
import { hasUnfinishedOrders } from '../checks'

const [NONE, IF_WANTED] = ['0', '1']

/** Whether a company wants pictures of a trip before it is over: not at all, if the person likes, or always. */
export const pictureSettings = {
  areWanted: tripPictures,
  option: tripPictureRule,
} as const satisfies Record<string, Setting>

export function usePictures() {
  const text = textsOf('subsidy_confirm')
  const screenshots = useScreenshots()

  /** True once there are as many pictures as the company demands; has them taken where they are missing. */
  async function complete(
    applyId: Id,
    userIdList: Id[],
    { areWanted, option }: { areWanted: boolean; option: string },
  ): Promise<boolean> {
    if (!areWanted || option === NONE) return true
    const { flight, hotel, train } = orderTypeId
    const pictures = costsQuery([{ applyId, userIdList }], [flight, hotel, train])
    if (await withLoading(areTaken(pictures).catch(() => false))) return true
    if (option === IF_WANTED) {
      const answers = { confirmText: getLan('yes'), cancelText: getLan('no') }
      const answer = await modal.showConfirm(getLan('tips'), text('screenShotTips'), answers)
      // Without an answer nothing is sent: it counts for good.
      if (answer.isDismissed) return false
      if (!answer.confirm) return true
    }
    if (await withLoading(hasUnfinishedOrders(applyId))) {
      modal.showToast(text('cannotScreenShotTips'), 'none', { duration: 3000 })
      return false
    }
    return screenshots.take(pictures, getLan('pushOrder.screenshotStop'))
  }
  return { screenshots, complete }
}
