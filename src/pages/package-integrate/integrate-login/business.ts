import httpService from '@/api'
import { codeIs } from '@/api/result'
import { passes } from '@/components/login-form/checks'
import { getLan } from '@/locales'
import { loginContext } from '@/session'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { modal, withLoading } from '@/utils/ModalsManager'
import type { HandOver } from '../hand-over'
import { getCompanyList, type HostLogin } from '../host-login/use-host-login'
import { gotoAprve, land } from '../landing'
import { refuse } from '../refuse'

export const getData = () => ({
  /** The person as the host knows them, and as we do. */
  bindUserName: '',
  userName: '',
  isBindView: false,
})
type Model = ReturnType<typeof getData>

/** A partner's platform sends its own user id, which must be bound to an account of ours first. */
export async function initData(host: HostLogin, model: Model, handOver: HandOver): Promise<void> {
  const { thirdUserId = '' } = handOver
  const userName = await getUserName(thirdUserId)
  if (!userName || !(await checkIsBindSingleUser(userName))) {
    // Bound a moment ago and still unknown: the host's link is no longer good.
    if (model.isBindView) return refuse(getLan('integrate.logOutOnceLogin'))
    model.isBindView = true
    return
  }
  const companies = await getCompanyList(userName)
  if (!companies.length) return refuse(getLan('home.userStopOrNoExistUser'))
  await host.offer(companies, {
    prove: ({ cid }) => ({ token: `${cid}#${thirdUserId}`, loginKey: userName, authWay: 'jc' }),
    goOn: () => (handOver.mode === 'aprve' ? openApproval(handOver) : land(handOver)),
  })
}

async function getUserName(thirdUserId: string): Promise<string> {
  const { data } = await httpService.getUserNameByInegrateInfo({ thirdUserId })
  return isNullOrUndefined(data) ? '' : String(data)
}

async function checkIsBindSingleUser(userName: string): Promise<boolean> {
  const { code, data, message } = await httpService.checkIsBindSingleUser({ userName })
  if (codeIs(code, 200)) return !!data
  if (message) modal.showToast(message)
  return false
}

async function openApproval(handOver: HandOver): Promise<void> {
  const isApprover = String(handOver.aprvId) === loginContext().userId
  await (isApprover ? gotoAprve(handOver) : refuse(getLan('home.noCanApprovalBill')))
}

/** True when the platform has bound the host's person to the account of this phone number. */
export async function bindUser({ bindUserName, userName }: Model): Promise<boolean> {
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
