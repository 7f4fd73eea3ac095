import { sysConfigTravel } from '@env/index'
import { readAccount, smsKeys } from '@/components/login-form/remembered-account'
import type { Companies } from '@/components/login-form/use-companies'

/** One showing of the SMS form. */
export function getData(companies: Companies, typed: string) {
  const remembered = readAccount(smsKeys)
  const userName = typed || remembered
  return {
    companies,
    userName,
    smsCode: '',
    isRememberAccount: !!remembered,
    isAcceptPolicy: !sysConfigTravel.isNeedConfirmPolicy,
    /** Number and code that the platform has found right. */
    checked: '',
  }
}
export type SmsModel = ReturnType<typeof getData>
