import httpService from '@/api'
import { Refused, unlessBusy } from '@/api/refusal'
import { codeIs } from '@/api/result'
import { refusalOf, tellRefusal } from '@/components/form/checks'
import { getLan } from '@/locales'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { modal, withLoading } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
import { reached, sendOnce } from '@/utils/sending-once'
import type { HandOver } from '../hand-over'
import { getCompanyList, type Arrival } from '../host-login/use-host-login'
import { gotoAprve } from '../landing'

/** A partner's platform sends its own user id, which must be bound to an account of ours first. */
export async function initData(handOver: HandOver, isBound: boolean): Promise<Arrival | string | undefined> {
  const { thirdUserId = '', mode } = handOver
  const userName = await findAccount(handOver)
  if (!userName) {
    // Bound a moment ago and still unknown: another form would not help.
    return isBound ? getLan('home.userStopOrNoExistUser') : undefined
  }
  return {
    companies: await getCompanyList(userName),
    prove: ({ cid }) => ({ token: `${cid}#${thirdUserId}`, loginKey: userName, authWay: 'jc' }),
    ...(mode === 'aprve' && { goOn: () => gotoAprve(handOver) }),
  }
}

/** The account to which the host's person is bound, if any. */
export async function findAccount({ thirdUserId = '' }: HandOver): Promise<string> {
  const userName = await getUserName(thirdUserId)
  return userName && (await checkIsBindSingleUser(userName)) ? userName : ''
}

async function getUserName(thirdUserId: string): Promise<string> {
  const ask = async () => unlessBusy(await httpService.getUserNameByInegrateInfo({ thirdUserId }))
  const { data } = await retryOnce(ask)
  return isNullOrUndefined(data) ? '' : String(data)
}

async function checkIsBindSingleUser(userName: string): Promise<boolean> {
  const ask = async () => unlessBusy(await httpService.checkIsBindSingleUser({ userName }))
  const { code, data, message } = await retryOnce(ask)
  if (codeIs(code, 200)) return !!data
  if (message) modal.showToast(message)
  return false
}

/**
 * Has the platform bind the host's person to the account of this phone number, and goes on then. Otherwise answers the
 * field to mend. `isBound`: whether the platform knows the person by now, should its answer get lost.
 */
export async function bindUser(
  { bindUserName, userName }: { bindUserName: string; userName: string },
  isBound: () => Promise<boolean>,
  goOn: () => void,
): Promise<string | undefined> {
  const missing = refusalOf([
    [isNullOrUndefined(bindUserName), getLan('integrate.thirdUserCodeNoEmpty'), 'staff-code'],
    [isNullOrUndefined(userName), getLan('integrate.userCodeNoEmpty'), 'mobile'],
  ])
  if (missing) return tellRefusal(missing)
  async function bind(): Promise<void> {
    const question = { thirdUserId: bindUserName, mobilePhone: userName }
    const { code, data, message } = await httpService.bindUser(question)
    if (!codeIs(code, 200)) throw new Refused(message || getLan('services.servicesError'))
    if (!data) throw new Refused(getLan('integrate.bindFail'))
  }
  try {
    await withLoading(sendOnce(bind, reached(isBound)), getLan('integrate.binding'))
  } catch (failure) {
    if (!(failure instanceof Refused)) throw failure
    await modal.showAlert(getLan('tips'), failure.reason)
    return 'mobile'
  }
  await modal.showAlert(getLan('tips'), getLan('integrate.bindSucess'))
  goOn()
  return undefined
}
