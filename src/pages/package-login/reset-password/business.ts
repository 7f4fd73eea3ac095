import httpService from '@/api'
import { codeIs } from '@/api/result'
import { isLoginMobile, mentionRefusal, refusalOf, type Refusal } from '@/components/form/checks'
import type { SmsButton } from '@/components/form/use-sms-button'
import { mobileChecks, newPasswordChecks } from '@/components/login-form/new-password'
import { STOPPED, type Companies } from '@/components/login-form/use-companies'
import { getLan } from '@/locales'
import { encryptCredential, encryptFields } from '@/utils/login/credentials'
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

export async function sendSMSCode({ mobilePhone }: Model, button: SmsButton): Promise<string | undefined> {
  const refusal = refusalOf(mobileChecks(mobilePhone))
  if (refusal) return mentionRefusal(refusal)
  await button.send(async () =>
    httpService.getPhoneValidateCode({ mobilePhone: await encryptCredential(mobilePhone) }),
  )
  return undefined
}

/** Leaves when the new password counts; otherwise answers the field to mend, where there is one. */
export async function updatePassWord(model: Model, leave: () => Promise<void>): Promise<string | undefined> {
  const refusal =
    refusalOf(newPasswordChecks(model)) ??
    (await withLoading(() => send(model), getLan('forget_password_page.updatePassWording')))
  if (refusal) return mentionRefusal(refusal)
  modal.showToast(getLan('forget_password_page.updatePassWordSucess'), 'success', { duration: 3000 })
  await leave()
  return undefined
}

/** Answers why the old password still counts, if it does. */
async function send(model: Model): Promise<Refusal | undefined> {
  const { companies, mobilePhone, newPassword, smsCode } = model
  const isUnseen = await companies.bringsChoice(() => bindCompany(model))
  await companies.recheckStopped()
  const { cid, selected, state } = companies
  const refusal = refusalOf([
    [state.isLost, state.problem],
    [isUnseen, getLan('login.selectConpanyPH')],
    [cid === STOPPED, getLan('login.selectStopCompanyMsg')],
  ])
  if (refusal) return refusal
  const answer = await httpService.updatePwdByPhoneValidateCode({
    ...(await encryptFields({ mobilePhone, verifCode: smsCode, loginPssd: newPassword })),
    // Whoever has no account anywhere hears so from the server.
    ...(selected && { cid: await encryptCredential(cid), userAuthWay: selected.userAuthWay }),
  })
  if (codeIs(answer, 200)) return undefined
  return {
    text: answer.message || getLan('networkError.networkErrorMsg'),
    // The number has an account and the password keeps the rule: that leaves the code.
    field: selected ? 'sms-code' : 'username',
  }
}
