import { sysConfigTravel } from '@env/index'
import httpService from '@/api'
import { read } from '@/api/read'
import type { Activity, ActivityGroup } from '@/api/records/activity'
import { useSubmit } from '@/components/form/use-submit'
import { useQuestion } from '@/components/popup/app-popup/use-question'
import { isWebAddress } from '@/platform/device'
import { topPage } from '@/platform/navigation'
import { readStorage, writeStorage } from '@/platform/storage'
import { codeIs } from '@/api/result'
import { loginContext } from '@/session'
import { getDeviceType, openInnerPage, openThreeApply } from '@/utils/common'
import { modal } from '@/utils/ModalsManager'
import { partnerLink, type Visitor } from './partner-link'
import { readVisitorToken } from './visitor-token'

const PARTNERS_PAGE = 1

/** Who the person is for partners. Asked for when an activity is opened, so that nothing is made ready unasked. */
async function readVisitor(): Promise<Visitor> {
  const { loginOrgId: cid, userId } = loginContext()
  const user = (await read.getInfoByUserIdAndCid({ cid, userId })) ?? { userId }
  return { ...user, mpuic: await readVisitorToken(user) }
}

const consentKey = () => `notRemindAgain${loginContext().loginOrgId}${loginContext().userId}`

/** What belongs to another kind of phone, or is switched off, doesn't show. */
export const shownIn = ({ travelActivitys }: ActivityGroup): Activity[] =>
  (travelActivitys ?? []).filter(
    (activity) => !partnerLink(activity, { mpuic: '' }, getDeviceType()).isHidden,
  )

/**
 * Opens partners' activities. In the main edition a person agrees first to what partners learn: for each activity, or once
 * for all that a page shows (`isAskedOnce`). `hasAgreed` where the page before has asked.
 */
export function useActivities({ isAskedOnce = false, hasAgreed = false } = {}) {
  const consent = useQuestion()
  let isAgreed = hasAgreed

  async function hasConsent(): Promise<boolean> {
    if (!sysConfigTravel.asksPartnerConsent || isAgreed || readStorage(consentKey())) return true
    const answer = await consent.ask()
    isAgreed = answer && isAskedOnce
    return answer
  }

  const { submit: open } = useSubmit(async (activity: Activity) => {
    if (!activity.articleUrl || !(await hasConsent())) return
    const isOurs = !codeIs(activity.articleUrlType, PARTNERS_PAGE)
    // What tells partners who comes may be out of order: a page of the app that takes nothing opens all the same.
    if (isOurs && !activity.articleUrl.includes('params')) return openInnerPage(activity.articleUrl)
    const who = await readVisitor()
    const { url, signOn } = partnerLink(activity, who, getDeviceType())
    if (isOurs) return openInnerPage(url)
    // Without the partner's sign-on the page opens all the same: people log in there.
    const address = (signOn && (await httpService.getXCSingleH5Url(signOn)).data?.data) || url
    if (!isWebAddress(address)) return modal.showToast('该活动暂时无法打开')
    note(activity, address, who)
    writeStorage('threeAppFromPage', topPage()?.route ?? '')
    openThreeApply(address, activity.articleTitle)
  })

  return {
    open,
    hasConsent,
    isAsking: consent.isOpen,
    answer(isAgreed: boolean, isForGood = false) {
      if (isAgreed && isForGood) writeStorage(consentKey(), true)
      consent.answer(isAgreed)
    },
  }
}

/** The visit is noted by the platform; nobody waits for that. */
function note(activity: Activity, articleUrl: string, { userId, userCnName }: Visitor): void {
  const { cid, articleTitle: activityName, number: activityNumber, articleType } = activity
  httpService
    .saveYinsiLog({
      cid,
      activityName,
      activityNumber,
      articleUrl,
      articleType,
      creatorId: userId!,
      creatorName: userCnName,
      updaterName: userCnName,
    })
    .catch(() => {})
}
