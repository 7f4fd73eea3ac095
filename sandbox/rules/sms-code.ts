/*
 * Has a code sent by text message and reports the outcome together with a message to show.
 */
import { findAccount } from '../state/people.ts'
import type { Platform } from '../state/platform.ts'
import { sendSms } from '../state/sms.ts'
import { isMobileNumber } from './personal-numbers.ts'

/**
 * Of eleven digits the first three and the last four stay readable.
 */
const masked = (mobilePhone: string): string => `${mobilePhone.slice(0, 3)}****${mobilePhone.slice(7)}`

/** Sends to the number, or to that of the account. 1 means sent. */
export function sendCodeTo(platform: Platform, account: string) {
  // Text that matches no account is itself taken as the number.
  const mobilePhone = findAccount(platform, account)?.mobilePhone ?? account
  if (!isMobileNumber(mobilePhone)) return { code: 0, message: '没有可接收验证码的手机号码' }
  if (!sendSms(platform, mobilePhone)) return { code: 0, message: '发送过于频繁，请稍后再试' }
  return { code: 1, mobile: masked(mobilePhone), message: '验证码已发送' }
}
