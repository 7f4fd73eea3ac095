import { sysConfigTravel } from '@env/index'
import httpService from '@/api'
import { codeIs } from '@/api/result'
import { firstFailure, isLoginMobile, passes, type Check } from '@/components/form/checks'
import type { SmsButton } from '@/components/form/use-sms-button'
import { readAccount, smsKeys } from '@/components/login-form/remembered-account'
import { getLan, LanguageLoader } from '@/locales'
import { modal } from '@/utils/ModalsManager'
import { enterUnit } from '../../enter-unit'
import type { Identity } from '../../use-identity'

/** One showing of the SMS form. */
export function getData(identity: Identity, typed: string) {
  const remembered = readAccount(smsKeys)
  return { identity, userName: typed || remembered, smsCode: '', isRememberAccount: !!remembered }
}
export type SmsModel = ReturnType<typeof getData>

export const SENT = 200

const accountChecks = (userName: string): Check[] => [
  [!userName, getLan('login.inptMobilePhoneMsg')],
  [
    // One client's identity service sends codes to other accounts too.
    !sysConfigTravel.hasSmsAccounts && !isLoginMobile(userName),
    getLan('login.inptCorrectMobilePhoneMsg'),
  ],
]

export function sendSMSCode({ userName }: SmsModel, button: SmsButton): Promise<void> | void {
  if (!passes(accountChecks(userName))) return
  return button.send(async () => {
    const answer = sysConfigTravel.hasSmsAccounts
      ? await httpService.iamSendSMCheckCode({ userName, remoteIp: '127.0.0.1' })
      : await httpService.sendLoginSmsVerifiCode(userName, LanguageLoader.choice || 'zh-cn', '-1')
    if (codeIs(answer, SENT) && answer.message) modal.showToast(answer.message)
    return answer
  })
}

const checksOf = ({ userName, smsCode }: SmsModel): Check[] => [
  ...accountChecks(userName),
  [!smsCode.trim(), getLan('login.inptVfcodeMsg')],
]

/** Finds out who the person is, as soon as number and code have been typed. */
export async function login(model: SmsModel, options?: { insists: boolean }): Promise<boolean> {
  if (firstFailure(checksOf(model))) return false
  const { userName, smsCode } = model
  return model.identity.find(
    {
      input: JSON.stringify([userName, smsCode]),
      ask: () =>
        httpService.loginPassWordRtq({
          userName,
          passWord: smsCode,
          clientInfo: {
            movetelValidateCode: smsCode,
            movetelyzm: true,
            ...(sysConfigTravel.hasSmsAccounts && { LOGIN_SMS: 1 }),
          },
          verifyCode: '',
        }),
      refused: ({ message }) => void modal.showAlert(getLan('tips'), message || getLan('login.loginFailMsg')),
    },
    options,
  )
}

export async function loginClick(model: SmsModel): Promise<void> {
  if (passes(checksOf(model))) await enterUnit(login(model, { insists: true }), model, smsKeys)
}
