/*
 * Finds what keeps a person from travelling and tells them how to mend it. `findGap` yields at
 * most one gap, the first in a fixed order, and `tellGap` turns it into a dialog whose button
 * leads either to customer service or to the person's own data. The other two checks answer yes or
 * no from the same home info and change nothing.
 */
import { sysConfigTravel } from '@env/index'
import type { User } from '@/api/records/people'
import { codeIs } from '@/api/result'
import { getLan, type KeyIn } from '@/locales'
import { pageNav } from '@/platform/navigation'
import { isNullOrUndefined, isOn } from '@/utils/commonUtil'
import { confirmationReminder, orderConfirmation } from '@/utils/company-settings/who-may-book'
import { modal } from '@/utils/ModalsManager'
import { kefuAtion } from '@/utils/online-service'
import type { HomeInfo } from '../home-info'

/** What has to be in order before anybody can travel. */

/** The account can be stopped while somebody is logged in. */
export const isStopped = ({ user }: HomeInfo): boolean => !user || codeIs(user.enable, 0)

/** Some companies remind people of it before it is overdue. */
export const hasOrdersToConfirm = ({ setting, totalNoConfirm = 0 }: HomeInfo): boolean =>
  setting(orderConfirmation) && setting(confirmationReminder) && totalNoConfirm > 0

export interface Gap {
  text: KeyIn<'home'>
  /** Others may have to mend it. */
  needsService?: boolean
}

export function findGap({ user, isCostCenterStop }: HomeInfo): Gap | undefined {
  const { mobilePhone, idNumber, costCenterId, costCenterName } = user ?? ({} as Partial<User>)
  // Both missing comes first, or the two single checks below would answer and the shared text
  // would never show.
  if (!mobilePhone && !idNumber) return { text: 'settingPhoneAndId' }
  if (!mobilePhone) return { text: 'settingPhone' }
  if (!idNumber) return { text: 'settingId' }
  // The text 'null' counts as missing too: a record with `costCenterName: 'null'` gets the text
  // for a missing cost centre.
  const isMissing = isNullOrUndefined(costCenterName) || isNullOrUndefined(costCenterId)
  if (!isMissing && !isOn(isCostCenterStop)) return undefined
  if (sysConfigTravel.serviceKeepsCostCenters) return { text: 'costCenterChangeTipsDV', needsService: true }
  // A missing cost centre goes before a stopped one when both are true.
  return { text: isMissing ? 'costCenterChangeTipsDV' : 'costCenterChangeTipsNotDV' }
}

export async function tellGap({ text, needsService }: Gap): Promise<void> {
  const confirmText = getLan(needsService ? 'contactService' : 'home.goSetting')
  const { isDismissed } = await modal.showAlert(getLan('tips'), getLan(`home.${text}`), { confirmText })
  // Whoever closes the dialog stays on the page; only a confirmed one leads on.
  if (isDismissed) return
  if (needsService) await kefuAtion('question')
  else await pageNav.navigateTo({ url: '/src/pages/package-my/personal-info/personal-info' })
}
