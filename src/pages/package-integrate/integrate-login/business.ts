import httpService from '@/api'
import { codeIs } from '@/api/result'
import { refusalOf, tellRefusal } from '@/components/form/checks'
import { getLan } from '@/locales'
import { loginContext } from '@/session'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { modal, withLoading } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
import type { HandOver } from '../hand-over'
import { getCompanyList, type Arrival } from '../host-login/use-host-login'
import { gotoAprve } from '../landing'
import { refuse } from '../refuse'

/** A partner's platform sends its own user id, which must be bound to an account of ours first. */
export async function initData(handOver: HandOver, isBound: boolean): Promise<Arrival | string | undefined> {
  const { thirdUserId = '', mode } = handOver
  const userName = await getUserName(thirdUserId)
  if (!userName || !(await checkIsBindSingleUser(userName))) {
    // Bound a moment ago and still unknown: another form would not help.
    return isBound ? getLan('home.userStopOrNoExistUser') : undefined
  }
  return {
    companies: await getCompanyList(userName),
    prove: ({ cid }) => ({ token: `${cid}#${thirdUserId}`, loginKey: userName, authWay: 'jc' }),
    ...(mode === 'aprve' && { goOn: () => openApproval(handOver) }),
  }
}

async function getUserName(thirdUserId: string): Promise<string> {
  const { data } = await retryOnce(() => httpService.getUserNameByInegrateInfo({ thirdUserId }))
  return isNullOrUndefined(data) ? '' : String(data)
}

async function checkIsBindSingleUser(userName: string): Promise<boolean> {
  const { code, data, message } = await retryOnce(() => httpService.checkIsBindSingleUser({ userName }))
  if (codeIs(code, 200)) return !!data
  if (message) modal.showToast(message)
  return false
}

async function openApproval(handOver: HandOver): Promise<void> {
  const isApprover = String(handOver.aprvId) === loginContext().userId
  await (isApprover ? gotoAprve(handOver) : refuse(getLan('home.noCanApprovalBill')))
}

/**
 * Has the platform bind the host's person to the account of this phone number, and goes on then. Otherwise answers the
 * field to mend.
 */
export async function bindUser(
  { bindUserName, userName }: { bindUserName: string; userName: string },
  goOn: () => void,
): Promise<string | undefined> {
  const missing = refusalOf([
    [isNullOrUndefined(bindUserName), getLan('integrate.thirdUserCodeNoEmpty'), 'staff-code'],
    [isNullOrUndefined(userName), getLan('integrate.userCodeNoEmpty'), 'mobile'],
  ])
  if (missing) return tellRefusal(missing)
  const { code, data, message } = await withLoading(
    () => httpService.bindUser({ thirdUserId: bindUserName, mobilePhone: userName }),
    getLan('integrate.binding'),
  )
  const isBound = codeIs(code, 200) && !!data
  const outcome = getLan(isBound ? 'integrate.bindSucess' : 'integrate.bindFail')
  await modal.showAlert(
    getLan('tips'),
    codeIs(code, 200) ? outcome : message || getLan('services.servicesError'),
  )
  if (!isBound) return 'mobile'
  goOn()
  return undefined
}
