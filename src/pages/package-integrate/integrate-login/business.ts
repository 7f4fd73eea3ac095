import httpService from '@/api'
import { codeIs } from '@/api/result'
import { passes } from '@/components/login-form/checks'
import { getLan } from '@/locales'
import { loginContext } from '@/session'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { modal, withLoading } from '@/utils/ModalsManager'
import { onceMore } from '@/utils/once-more'
import type { HandOver } from '../hand-over'
import { getCompanyList, type Arrival } from '../host-login/use-host-login'
import { gotoAprve } from '../landing'
import { refuse } from '../refuse'

/** A partner's platform sends its own user id, which must be bound to an account of ours first. */
export async function initData(handOver: HandOver, isBound: boolean): Promise<Arrival | string | undefined> {
  const { thirdUserId = '', mode } = handOver
  const userName = await getUserName(thirdUserId)
  if (!userName || !(await checkIsBindSingleUser(userName))) {
    // Bound a moment ago and still unknown: the host's link is no longer good.
    return isBound ? getLan('integrate.logOutOnceLogin') : undefined
  }
  return {
    companies: await getCompanyList(userName),
    prove: ({ cid }) => ({ token: `${cid}#${thirdUserId}`, loginKey: userName, authWay: 'jc' }),
    ...(mode === 'aprve' && { goOn: () => openApproval(handOver) }),
  }
}

async function getUserName(thirdUserId: string): Promise<string> {
  const { data } = await onceMore(() => httpService.getUserNameByInegrateInfo({ thirdUserId }))
  return isNullOrUndefined(data) ? '' : String(data)
}

async function checkIsBindSingleUser(userName: string): Promise<boolean> {
  const { code, data, message } = await onceMore(() => httpService.checkIsBindSingleUser({ userName }))
  if (codeIs(code, 200)) return !!data
  if (message) modal.showToast(message)
  return false
}

async function openApproval(handOver: HandOver): Promise<void> {
  const isApprover = String(handOver.aprvId) === loginContext().userId
  await (isApprover ? gotoAprve(handOver) : refuse(getLan('home.noCanApprovalBill')))
}

/** True when the platform has bound the host's person to the account of this phone number. */
export async function bindUser(typed: { bindUserName: string; userName: string }): Promise<boolean> {
  const { bindUserName, userName } = typed
  const isTyped = passes([
    [isNullOrUndefined(bindUserName), getLan('integrate.thirdUserCodeNoEmpty')],
    [isNullOrUndefined(userName), getLan('integrate.userCodeNoEmpty')],
  ])
  if (!isTyped) return false
  const { code, data, message } = await withLoading(
    () => httpService.bindUser({ thirdUserId: bindUserName, mobilePhone: userName }),
    getLan('integrate.binding'),
  )
  const isBound = codeIs(code, 200) && String(data) === 'true'
  const outcome = getLan(isBound ? 'integrate.bindSucess' : 'integrate.bindFail')
  await modal.showAlert(
    getLan('tips'),
    codeIs(code, 200) ? outcome : message || getLan('services.servicesError'),
  )
  return isBound
}
