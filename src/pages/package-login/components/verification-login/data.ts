import { sysConfigTravel } from '@env/index'
import { readAccount, smsKeys } from '@/components/login-form/remembered-account'
import type { Companies } from '@/components/login-form/use-companies'

/** One showing of the SMS form. */
export function getData(companies: Companies, typed: string) {
  const remembered = readAccount(smsKeys)
  return {
    companies,
    // In the other form an account may have a name.
    userName: /^\d+$/.test(typed) ? typed : remembered,
    smsCode: '',
    isRememberAccount: !!remembered,
    isAcceptPolicy: !sysConfigTravel.isNeedConfirmPolicy,
    /** What has opened a session on the server. */
    admitted: '',
    unanswered: '',
  }
}
export type SmsModel = ReturnType<typeof getData>
