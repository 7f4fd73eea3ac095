import { sysConfigTravel } from '@env/index'
import { isLoginMobile, type Check } from '@/components/form/checks'
import { textsOf } from '@/locales'
import { validatePassword } from '@/utils/common'
import { checkPassword } from '@/utils/common-buession'
import { plainMobile } from '@/utils/phone-numbers'

const SHORTEST = 8
const LONGEST = 20

export interface NewPassword {
  mobilePhone: string
  /** Only where the person has one to give. */
  oldPassword?: string
  newPassword: string
  confirmNewPassword: string
  smsCode: string
}

const text = textsOf('forget_password_page')

export const mobileChecks = (mobilePhone: string): Check[] => [
  [!mobilePhone, text('enterPhone'), 'username'],
  // The number of an account may come from a staff record, and goes out as it stands there.
  [!isLoginMobile(plainMobile(mobilePhone)), text('wrongPhone'), 'username'],
]

/** All that must be right before a new password is sent. `initialPassword` is the one that it replaces, if any. */
export function newPasswordChecks(form: NewPassword, initialPassword?: string): Check[] {
  const { mobilePhone, oldPassword, newPassword, confirmNewPassword, smsCode } = form
  return [
    ...mobileChecks(mobilePhone),
    [oldPassword === '', text('emptyPsd'), 'old-password'],
    [!newPassword, text('emptyPsd'), 'new-password'],
    [!confirmNewPassword, text('emptyPsd'), 'confirm-password'],
    [newPassword === oldPassword, '新密码不能与旧密码相同', 'new-password'],
    [newPassword !== confirmNewPassword, text('confirmPsdNotSame'), 'confirm-password'],
    [!smsCode, text('enterVerification'), 'sms-code'],
    [newPassword.length > LONGEST, text('psdOverLen'), 'new-password'],
    ...(sysConfigTravel.hasStrictPasswords
      ? strictChecks(mobilePhone, newPassword, initialPassword)
      : usualChecks(newPassword)),
  ]
}

function strictChecks(mobilePhone: string, password: string, initialPassword?: string): Check[] {
  const { isValid, message } = validatePassword(mobilePhone, password)
  return [
    [password === initialPassword, text('psdSameAsInit'), 'new-password'],
    [!isValid, message, 'new-password'],
  ]
}

const usualChecks = (password: string): Check[] => [
  [password.length < SHORTEST, text('passWordLengthLasetMsg'), 'new-password'],
  [!checkPassword(password), text('passWordComplexityMsg'), 'new-password'],
]

/** The rule as people read it. The "&" is one of the signs that its first half ends with. */
export const passwordRule = (): string =>
  sysConfigTravel.hasStrictPasswords
    ? `${text('tips_f_new')}&${text('tips_l_new')}`
    : `${text('tips_f')}&${text('tips_l')}`
