import httpService from '@/api'
import { codeIs } from '@/api/result'
import { isLoginMobile, passes } from '@/components/login-form/checks'
import { encryptCredential, encryptFields } from '@/components/login-form/credentials'
import { mobileChecks, newPasswordChecks } from '@/components/login-form/new-password'
import { STOPPED, type Companies } from '@/components/login-form/use-companies'
import type { SmsButton } from '@/components/login-form/use-sms-button'
import { getLan } from '@/locales'
import { modal, withLoading } from '@/utils/ModalsManager'

export const getData = (companies: Companies) => ({
  companies,
  mobilePhone: '',
  newPassword: '',
  confirmNewPassword: '',
  smsCode: '',
})
type Model = ReturnType<typeof getData>

/** A number may belong to accounts in several companies. */
export async function bindCompany({ mobilePhone, companies }: Model): Promise<void> {
  if (isLoginMobile(mobilePhone)) await companies.find(mobilePhone)
  else companies.clear()
}

export async function sendSMSCode({ mobilePhone }: Model, button: SmsButton): Promise<void> {
  if (!passes(mobileChecks(mobilePhone), modal.showToast)) return
  await button.send(async () =>
    httpService.getPhoneValidateCode({ mobilePhone: await encryptCredential(mobilePhone) }),
  )
}

/** True when the new password counts from now on. */
export async function updatePassWord(model: Model): Promise<boolean> {
  if (!passes(newPasswordChecks(model), modal.showToast)) return false
  return withLoading(() => send(model), getLan('forget_password_page.updatePassWording'))
}

async function send(model: Model): Promise<boolean> {
  const { companies, mobilePhone, newPassword, smsCode } = model
  const { list: shown } = companies.state
  await bindCompany(model)
  const { cid, selected, state } = companies
  const isReady = passes(
    [
      [state.isLost, state.problem],
      // The companies have only just come: the person has not seen them yet.
      [state.list !== shown && state.list.length > 1, getLan('login.selectConpanyPH')],
      [cid === STOPPED, getLan('login.selectStopCompanyMsg')],
    ],
    modal.showToast,
  )
  if (!isReady) return false
  const answer = await httpService.updatePwdByPhoneValidateCode({
    ...(await encryptFields({ mobilePhone, verifCode: smsCode, loginPssd: newPassword })),
    // Whoever has no account anywhere hears so from the server.
    ...(selected && { cid: await encryptCredential(cid), userAuthWay: selected.userAuthWay }),
  })
  const isChanged = codeIs(answer, 200)
  const text = isChanged ? getLan('forget_password_page.updatePassWordSucess') : answer.message
  modal.showToast(text || getLan('networkError.networkErrorMsg'), isChanged ? 'success' : 'none', {
    duration: 3000,
  })
  return isChanged
}
