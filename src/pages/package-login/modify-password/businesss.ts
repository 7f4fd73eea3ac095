import httpService from '@/api'
import { mentionRefusal, refusalOf } from '@/components/form/checks'
import type { SmsButton } from '@/components/form/use-sms-button'
import { mobileChecks, newPasswordChecks } from '@/components/login-form/new-password'
import { getLan, isTextOf } from '@/locales'
import { encryptFields } from '@/utils/login/credentials'
import { forgetHost } from '@/mixins/travelMixin'
import { writeStorage } from '@/platform/storage'
import { readSecret, removeSecret, writeSecret } from '@/platform/secure-store'
import { base64Encode } from '@/request'
import { modal, withLoading } from '@/utils/ModalsManager'
import { unsure } from '@/utils/tell-failure'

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

export async function getVerificationCode(
  { mobilePhone }: Model,
  button: SmsButton,
): Promise<string | undefined> {
  const refusal = refusalOf(mobileChecks(mobilePhone))
  if (refusal) return mentionRefusal(refusal)
  await button.send(() => httpService.getVerificationCode(base64Encode(mobilePhone)))
  return undefined
}

/** Leaves when the new password counts; otherwise answers the field to mend, where there is one. */
export async function modifyUserPassword(
  model: Model,
  leave: () => Promise<void>,
): Promise<string | undefined> {
  const { userData, mobilePhone, oldPassword, newPassword, smsCode } = model
  const refusal = refusalOf(newPasswordChecks(model, userData.oldPssd))
  if (refusal) return mentionRefusal(refusal)
  const send = async () =>
    httpService.modifyUserPassword({
      cid: userData.cid,
      userAuthWay: userData.userAuthWay,
      verifCode: smsCode,
      ...(await encryptFields({ mobilePhone, oldPssd: oldPassword, loginPssd: newPassword })),
    })
  const { data } = await withLoading(send, getLan('forget_password_page.updatePassWording'))
  const result = data?.result
  // The platform says in words what it thinks of a password. Without them it may only have refused the copy that a browser
  // sends over a connection that breaks.
  if (!result) throw unsure
  const isChanged = isTextOf('forget_password_page.updatePassWordSucess', result)
  if (isChanged) {
    if (readSecret(KEPT)) writeSecret(KEPT, newPassword)
    // The platform may have ended the session with the old password: the profile then leads to the login.
    forgetHost()
    writeStorage('modifyPersonalInfoResult', 'true')
  }
  modal.showToast(result, isChanged ? 'success' : 'none', { duration: 3000 })
  if (isChanged) await leave()
  return undefined
}
