/*
 * Logs a person in with a phone number and an SMS code. The code does double duty: bindCompany has
 * it checked before the companies of the number are looked up, and admit sends it again with the
 * chosen company. login runs findProblem, the consent and then admit through enter, and each step
 * reads the same model.
 */
import httpService from '@/api'
import { unlessBusy } from '@/api/refusal'
import { codeIs } from '@/api/result'
import {
  isLoginMobile,
  passes,
  refusalOf,
  tellRefusal,
  type Check,
  type Refusal,
} from '@/components/form/checks'
import type { SmsButton } from '@/components/form/use-sms-button'
import { hasConsent } from '@/components/login-form/consent'
import { enter } from '@/components/login-form/establish-session'
import { saveAccount, smsKeys } from '@/components/login-form/remembered-account'
import { getLan } from '@/locales'
import { encryptFields } from '@/utils/login/credentials'
import { timestamp } from '@/platform/clock'
import { writeStorage } from '@/platform/storage'
import { withLoading } from '@/utils/ModalsManager'
import type { SmsModel } from './data'

const CODE_LENGTH = 6

/**
 * Sending, checking and logging in share these fields. The number goes out under two names, and
 * cid is whatever company is chosen at that moment.
 */
const request = ({ userName, smsCode, companies }: SmsModel) =>
  encryptFields({ mobilePhone: userName, userName, verifCode: smsCode, cid: companies.cid })

const mobileChecks = ({ userName }: SmsModel): Check[] => [
  [!userName, getLan('login.inptMobilePhoneMsg'), 'mobile'],
  [!isLoginMobile(userName), getLan('login.inptCorrectMobilePhoneMsg'), 'mobile'],
]

export function sendSMSCode(model: SmsModel, button: SmsButton): Promise<void> | void {
  if (passes(mobileChecks(model)))
    return button.send(async () => httpService.sendValidateCode(await request(model)))
}

/** Only a right code opens the companies of a number. Each code is tried once: too many wrong ones lock the number. */
export async function bindCompany(model: SmsModel): Promise<void> {
  const [number, code] = [model.userName.trim(), model.smsCode.trim()]
  // A code of 5 digits clears the companies and sends nothing; the sixth starts the lookup.
  if (!isLoginMobile(number) || code.length < CODE_LENGTH) return model.companies.clear()
  // The typed code goes along with its check, so that the lookup can tell a new code from one
  // already tried.
  await model.companies.find(number, {
    typed: code,
    async check() {
      const { data } = unlessBusy(await httpService.checkVerIfCode(await request(model)))
      // An empty text means that nothing speaks against the code; any other text is the reason to
      // tell.
      if (codeIs(data, 1)) return ''
      return codeIs(data, 5) ? '非法登录次数过多被锁定，请联系客服解锁' : getLan('login.smsCodeInvalid')
    },
  })
}

/** Answers the field to mend, where there is one. */
export async function login(model: SmsModel): Promise<string | undefined> {
  const problem = await withLoading(findProblem(model), getLan('login.logining'))
  if (problem) return tellRefusal(problem)
  if (!(await hasConsent(model))) return undefined
  const { userName, smsCode, companies } = model
  // The account is remembered through the last callback, not in admit.
  const entering = enter(
    model,
    [userName, smsCode, companies.cid],
    () => admit(model),
    () => saveAccount(smsKeys, userName, model.isRememberAccount),
  )
  const refusal = await withLoading(entering, getLan('login.logining'))
  return refusal && tellRefusal(refusal)
}

async function findProblem(model: SmsModel): Promise<Refusal | undefined> {
  const missing = refusalOf([
    ...mobileChecks(model),
    [model.smsCode.trim().length < CODE_LENGTH, getLan('login.inptVfcodeMsg'), 'sms-code'],
  ])
  // Stops before the lookup, so that an incomplete code is not spent on a try.
  if (missing) return missing
  // Whoever is quick may log in before the lookup has ended. If it brings a choice that the person
  // has not seen, the company counts as not chosen.
  const isUnseen = await model.companies.bringsChoice(() => bindCompany(model))
  await model.companies.recheckStopped()
  const { cid, names, state } = model.companies
  const isChosen = cid && cid !== 'MA==' && !isUnseen
  // With no companies to pick from, the code is what has to be mended.
  const field = names.length ? 'company' : 'sms-code'
  // A problem from the lookup says more than the general request to choose a company, so it goes
  // first.
  return refusalOf([[!isChosen, state.problem || getLan('login.selectCompanyMsg'), field]])
}

async function admit(model: SmsModel): Promise<Refusal | undefined> {
  const answer = unlessBusy(await httpService.loginVerification(await request(model)))
  // A status of any kind is a refusal here, unlike in the password form, where its number decides
  // the field.
  if (answer?.stauts) return { text: answer.message || getLan('login.loginFailMsg'), field: 'sms-code' }
  writeStorage('loginTime', timestamp())
  return undefined
}
