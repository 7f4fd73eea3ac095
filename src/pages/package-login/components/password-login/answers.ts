import { sysConfigTravel } from '@env/index'
import type { LoginAnswer } from '@/api/records/login'
import { codeIs } from '@/api/result'
import type { Refusal } from '@/components/form/checks'
import { format, getLan } from '@/locales'

interface Circumstances {
  /** The answer repeats the texts that were sent: nobody changed them on the way. */
  isEcho: boolean
  /** An SMS code was sent beside the password. */
  isShowPhoneCode: boolean
  /** A picture code was. */
  vfcodeShow: boolean
}

interface Refused extends Refusal {
  /**
   * What it adds to the account's failures. `enough`: the platform knows of more than this phone, and wants a picture
   * code from now on.
   */
  failures?: 'one' | 'enough'
}
/** Undefined: the person is in. */
export type Verdict = Refused | 'initialPassword' | undefined

const refused = (text: string, field = 'password', failures?: Refused['failures']): Refused => ({
  text,
  field,
  failures,
})

/** The two login calls number their answers differently. */
export function judge({ stauts, message }: LoginAnswer, { isEcho, ...shown }: Circumstances): Verdict {
  const { isShowPhoneCode } = shown
  if (codeIs(stauts, 4)) {
    const hasCode = isShowPhoneCode || shown.vfcodeShow
    const text = getLan(
      sysConfigTravel.isCodeErrorVague && hasCode ? 'login.psdOrvfCodeError' : 'login.errorVfcodeMsg',
    )
    return isShowPhoneCode ? refused(text, 'sms-code') : refused(text, 'picture-code', 'enough')
  }
  if (codeIs(stauts, isShowPhoneCode ? -1 : 3)) return 'initialPassword'
  if (codeIs(stauts, 6) && !isShowPhoneCode) {
    const text = format(getLan('login.passWordErrorTotleMsg'), [sysConfigTravel.passwordErrorCount])
    return refused(text, 'picture-code', 'enough')
  }
  if (codeIs(stauts, 5)) return refused(message || getLan('login.loginFailMsg'))
  if (!isEcho) return refused(getLan('login.userNameSerialModifyMsg'), 'password', 'one')
  return message ? refused(message, 'password', 'one') : undefined
}
