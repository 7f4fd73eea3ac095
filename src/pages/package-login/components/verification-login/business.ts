import httpService from '@/api'
import { codeIs } from '@/api/result'
import { isLoginMobile, passes } from '@/components/login-form/checks'
import { hasConsent } from '@/components/login-form/consent'
import { encryptFields } from '@/components/login-form/credentials'
import { establishSession } from '@/components/login-form/establish-session'
import { saveAccount, smsKeys } from '@/components/login-form/remembered-account'
import type { SmsButton } from '@/components/login-form/use-sms-button'
import { getLan } from '@/locales'
import { timestamp } from '@/platform/clock'
import { writeStorage } from '@/platform/storage'
import { setJgAlias } from '@/utils/common'
import { modal, withLoading } from '@/utils/ModalsManager'
import type { SmsModel } from './data'

const request = ({ userName, smsCode, companies }: SmsModel) =>
  encryptFields({ mobilePhone: userName, userName, verifCode: smsCode, cid: companies.cid })

const mobileChecks = ({ userName }: SmsModel) =>
  [
    [!userName, getLan('login.inptMobilePhoneMsg')],
    [!isLoginMobile(userName), getLan('login.inptCorrectMobilePhoneMsg')],
  ] as const

export function sendSMSCode(model: SmsModel, button: SmsButton): Promise<void> | void {
  if (passes(mobileChecks(model)))
    return button.send(async () => httpService.sendValidateCode(await request(model)))
}

/** Only a right code opens the companies of a number. */
export async function bindCompany(model: SmsModel): Promise<void> {
  const [number, code] = [model.userName.trim(), model.smsCode.trim()]
  const typed = `${number}/${code}`
  if (number.length < 11 || code.length < 6) {
    model.checked = ''
    return model.companies.clear()
  }
  if (typed !== model.checked) {
    const { data } = await httpService.checkVerIfCode(await request(model))
    // Typed on meanwhile: the next check decides.
    if (typed !== `${model.userName.trim()}/${model.smsCode.trim()}`) return
    if (codeIs(data, 5)) return modal.showToast('非法登录次数过多被锁定，请联系客服解锁')
    if (!codeIs(data, 1)) return modal.showToast(getLan('login.smsCodeInvalid'))
    model.checked = typed
  }
  await model.companies.find(number)
}

export async function login(model: SmsModel): Promise<void> {
  if (!(await withLoading(isReady(model), getLan('login.logining'))) || !(await hasConsent(model))) return
  await withLoading(send(model), getLan('login.logining'))
}

async function isReady(model: SmsModel): Promise<boolean> {
  if (!passes([...mobileChecks(model), [!model.smsCode, getLan('login.inptVfcodeMsg')]])) return false
  if (!model.companies.cid) await bindCompany(model)
  // A wrong code has been shown as such.
  if (model.smsCode.length >= 6 && !model.checked) return false
  return passes([[!model.companies.cid || model.companies.cid === 'MA==', getLan('login.selectCompanyMsg')]])
}

async function send(model: SmsModel): Promise<void> {
  const { userName } = model
  const answer = (await httpService.loginVerification(await request(model))) as {
    stauts?: string
    message?: string
  } | null
  if (answer?.stauts)
    return void modal.showAlert(getLan('tips'), answer.message || getLan('login.loginFailMsg'))
  writeStorage('loginTime', timestamp())
  setJgAlias(userName)
  saveAccount(smsKeys, userName, model.isRememberAccount)
  await establishSession(userName)
}
