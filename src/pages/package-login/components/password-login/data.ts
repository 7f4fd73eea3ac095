import { sysConfigTravel } from '@env/index'
import { passwordKeys, readAccount } from '@/components/login-form/remembered-account'
import type { Companies } from '@/components/login-form/use-companies'
import { getLan } from '@/locales'

/** One showing of the password form. */
export function getData(companies: Companies, typed: string) {
  const remembered = readAccount(passwordKeys)
  return {
    companies,
    userName: typed || remembered,
    passWord: '',
    /** The SMS code, where the platform wants one beside the password. */
    verifCode: '',
    /** The picture code, asked for after a wrong password. */
    verCode: '',
    verCodeSrc: '',
    /** The account for which the picture was drawn. */
    pictureOf: '',
    vfcodeShow: false,
    /** Whether a company keeps this person out, and of whom and which company that was asked. */
    entry: { of: '', isBarred: Promise.resolve(false) },
    /** What has opened a session on the server. */
    admitted: '',
    unanswered: '',
    isRememberAccount: !!remembered,
    isAcceptPolicy: !sysConfigTravel.isNeedConfirmPolicy,
    userNamePH:
      sysConfigTravel.userNameHint ??
      getLan(sysConfigTravel.logsInByPhone ? 'login.phonePH' : 'login.userNamePH'),
  }
}
export type PasswordModel = ReturnType<typeof getData> & { readonly isShowPhoneCode: boolean }
