import httpService from '@/api'
import { passes } from '@/components/login-form/checks'
import { encryptFields } from '@/components/login-form/credentials'
import { mobileChecks, newPasswordChecks } from '@/components/login-form/new-password'
import type { SmsButton } from '@/components/login-form/use-sms-button'
import { getLan, isTextOf } from '@/locales'
import { readSecret, removeSecret, writeSecret } from '@/platform/secure-store'
import { base64Encode } from '@/request'
import { modal, withLoading } from '@/utils/ModalsManager'

const HAND_OVER = 'modifyPwsUserData'
/** Whoever is in changes company with it. */
const KEPT = 'mobileH5passWord'

/** Whose password is to be changed. The page that sends a person here leaves it in the secure store. */
interface UserData {
  cid?: string
  userAuthWay?: string
  mobilePhone?: string
  /** The password that the person has just logged in with. */
  oldPssd?: string
}

export function getData() {
  const userData = readSecret<UserData>(HAND_OVER) ?? {}
  removeSecret(HAND_OVER)
  return {
    userData,
    mobilePhone: userData.mobilePhone ?? '',
    oldPassword: userData.oldPssd ?? '',
    newPassword: '',
    confirmNewPassword: '',
    smsCode: '',
  }
}
type Model = ReturnType<typeof getData>

export async function getVerificationCode({ mobilePhone }: Model, button: SmsButton): Promise<void> {
  if (!passes(mobileChecks(mobilePhone), modal.showToast)) return
  await button.send(() => httpService.getVerificationCode(base64Encode(mobilePhone)))
}

/** True when the new password counts from now on. */
export async function modifyUserPassword(model: Model): Promise<boolean> {
  const { userData, mobilePhone, oldPassword, newPassword, smsCode } = model
  if (!passes(newPasswordChecks(model, userData.oldPssd), modal.showToast)) return false
  const send = async () =>
    httpService.modifyUserPassword({
      cid: userData.cid,
      userAuthWay: userData.userAuthWay,
      verifCode: smsCode,
      ...(await encryptFields({ mobilePhone, oldPssd: oldPassword, loginPssd: newPassword })),
    })
  const { data } = await withLoading(send, getLan('forget_password_page.updatePassWording'))
  const result = data?.result
  const isChanged = isTextOf('forget_password_page.updatePassWordSucess', result)
  if (isChanged && readSecret(KEPT)) writeSecret(KEPT, newPassword)
  modal.showToast(result || getLan('networkError.networkErrorMsg'), isChanged ? 'success' : 'none', {
    duration: 3000,
  })
  return isChanged
}
