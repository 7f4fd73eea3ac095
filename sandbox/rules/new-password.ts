import { dropCentreTokensOf } from '../state/centre-tokens.ts'
import { forgetWrongPasswords } from '../state/password-tries.ts'
import type { Person } from '../state/people.ts'
import type { Platform } from '../state/platform.ts'
import { closeSessionsOf } from '../state/sessions.ts'
import { useUpSms } from '../state/sms.ts'

export const CHANGED = '修改密码成功'

/** Says how it went. Whoever got in with the old one is out. */
export function changePassword(platform: Platform, person: Person, password: string): string {
  if (!isGood(password)) return '不符合密码规则!'
  if (password === person.password) return '新密码不能与旧密码相同'
  Object.assign(person, { password, hasInitialPassword: false })
  useUpSms(platform, person.mobilePhone)
  forgetWrongPasswords(platform, person.userId)
  closeSessionsOf(platform, person.userId)
  dropCentreTokensOf(platform, person.userId)
  return CHANGED
}

/** At least twelve characters of three kinds, or eight of all four. */
function isGood(password: string): boolean {
  const kinds = [/[a-z]/, /[A-Z]/, /\d/, /[^a-zA-Z\d]/].filter((kind) => kind.test(password)).length
  const isLongEnough = (password.length >= 12 && kinds >= 3) || (password.length >= 8 && kinds === 4)
  return isLongEnough && password.length <= 20
}
