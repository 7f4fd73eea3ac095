import httpService from '@/api'
import { codeIs } from '@/api/result'
import { isLoginMobile, passes } from '@/components/login-form/checks'
import { encryptCredential, encryptFields } from '@/components/login-form/credentials'
import type { SmsButton } from '@/components/login-form/use-sms-button'
import { getLan } from '@/locales'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { modal, withLoading } from '@/utils/ModalsManager'

export const getData = () => ({ mobilePhone: '', code: '', userName: '', email: '', compName: '' })
type Model = ReturnType<typeof getData>

const text = (key: string): string => getLan(`register.${key}`)

/** Looser than the profile's rule: any provider's address, with a dot and two letters at its end. */
const isEmail = (email: string): boolean => /^[A-Za-z\d._%+-]+@[A-Za-z\d.-]+\.[A-Za-z]{2,}$/.test(email)

/** Whoever empties the number begins anew. */
export function mobilePhoneInputEvent(model: Model): void {
  if (!model.mobilePhone.trim()) Object.assign(model, { ...getData(), mobilePhone: model.mobilePhone })
}

const mobileChecks = ({ mobilePhone }: Model) =>
  [
    [isNullOrUndefined(mobilePhone), text('pleaseInputMobilePhone')],
    [!isLoginMobile(mobilePhone), text('pleaseCorrectInputMobilePhone')],
  ] as const

export async function getVerificationCode(model: Model, button: SmsButton): Promise<void> {
  if (!passes(mobileChecks(model))) return
  await button.send(async () =>
    httpService.sendValidateCode({ mobilePhone: await encryptCredential(model.mobilePhone) }),
  )
}

/** True when an administrator has the request. */
export async function registerClick(model: Model): Promise<boolean> {
  const { mobilePhone, code, userName, email, compName } = model
  const isComplete = passes([
    ...mobileChecks(model),
    [isNullOrUndefined(code), text('pleaseInputSMSCode')],
    [isNullOrUndefined(userName), text('pleaseInputUserName')],
    [isNullOrUndefined(email), text('pleaseInputEmail')],
    [!isEmail(email), text('pleaseInputCorrectCompName')],
    [isNullOrUndefined(compName), text('pleaseInputCompName')],
  ])
  if (!isComplete) return false
  const { data } = await httpService.checkVerIfCode({
    ...(await encryptFields({ mobilePhone, verifCode: code })),
    cid: '',
  })
  if (!passes([[!codeIs(data, 1), text('errorSMSCode')]])) return false

  const send = async () =>
    httpService.submitRegister({
      ...(await encryptFields({ mobile: mobilePhone, email })),
      userName,
      cname: compName,
    })
  const answer = await withLoading(send)
  if (!passes([[!codeIs(answer, 200), answer.message || getLan('networkError.networkErrorMsg')]]))
    return false
  await modal.showAlert(getLan('tips'), text('success'))
  return true
}
