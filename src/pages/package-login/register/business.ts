/*
 * Asks for an account for somebody whose company has none for them yet. The person first has a
 * code sent to their number; registerClick then checks the form, has the code confirmed and
 * submits the request. Refusals travel back as a text with an optional field, and only
 * registerClick and getVerificationCode tell them. An administrator still has to approve, so
 * success ends in a notice and not in a login.
 */
import httpService from '@/api'
import { unlessBusy } from '@/api/refusal'
import { codeIs } from '@/api/result'
import {
  isEmail,
  isLoginMobile,
  refusalOf,
  tellRefusal,
  type Check,
  type Refusal,
} from '@/components/form/checks'
import type { SmsButton } from '@/components/form/use-sms-button'
import { askForAccount, reasonAgainst } from '@/components/login-form/registration'
import { getLan, textsOf } from '@/locales'
import { encryptCredential, encryptFields } from '@/utils/login/credentials'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { modal, withLoading } from '@/utils/ModalsManager'

export const getData = () => ({ mobilePhone: '', code: '', userName: '', email: '', compName: '' })
type Model = ReturnType<typeof getData>

const text = textsOf('register')

/** Whoever empties the number begins anew. */
export function mobilePhoneInputEvent(model: Model): void {
  // Puts back the empty form but keeps the number as typed, spaces included, so that the input
  // does not change under the person's hands.
  if (!model.mobilePhone.trim()) Object.assign(model, { ...getData(), mobilePhone: model.mobilePhone })
}

const mobileChecks = ({ mobilePhone }: Model): Check[] => [
  [isNullOrUndefined(mobilePhone), text('pleaseInputMobilePhone'), 'mobile'],
  [!isLoginMobile(mobilePhone), text('pleaseCorrectInputMobilePhone'), 'mobile'],
]

/** Answers the field to mend, where there is one. */
export async function getVerificationCode(model: Model, button: SmsButton): Promise<string | undefined> {
  const refusal = refusalOf(mobileChecks(model))
  if (refusal) return tellRefusal(refusal)
  await button.send(async () =>
    httpService.sendValidateCode({ mobilePhone: await encryptCredential(model.mobilePhone) }),
  )
  return undefined
}

/** Leaves when an administrator has the request; otherwise answers the field to mend, where there is one. */
export async function registerClick(model: Model, leave: () => Promise<void>): Promise<string | undefined> {
  // Nothing is sent while the form itself has a refusal.
  const refusal = refusalOf(formChecks(model)) ?? (await send(model))
  // Nobody knows whether the request arrived, so neither success nor a refusal is told, and the
  // person stays on the page with the form filled in.
  if (refusal === 'unsure') return undefined
  if (refusal) return tellRefusal(refusal)
  await modal.showAlert(getLan('tips'), text('success'))
  await leave()
  return undefined
}

/**
 * An empty text counts as missing too. The key pleaseInputCorrectCompName holds the text about a
 * malformed email address, despite its name.
 */
const formChecks = (model: Model): Check[] => [
  ...mobileChecks(model),
  [isNullOrUndefined(model.code), text('pleaseInputSMSCode'), 'sms-code'],
  [isNullOrUndefined(model.userName), text('pleaseInputUserName'), 'name'],
  [isNullOrUndefined(model.email), text('pleaseInputEmail'), 'email'],
  [!isEmail(model.email), text('pleaseInputCorrectCompName'), 'email'],
  [isNullOrUndefined(model.compName), text('pleaseInputCompName'), 'company'],
]

/**
 * The code is confirmed first, and a wrong one ends here, so submitRegister only gets requests for
 * a number that its owner has confirmed.
 */
async function send(model: Model): Promise<Refusal | 'unsure' | undefined> {
  const { mobilePhone, code, userName, email, compName } = model
  const question = { ...(await encryptFields({ mobilePhone, verifCode: code })), cid: '' }
  const { data } = unlessBusy(await httpService.checkVerIfCode(question))
  if (!codeIs(data, 1)) return { text: text('errorSMSCode'), field: 'sms-code' }

  // The number is encrypted again because this call wants it under another name, mobile.
  const secrets = await encryptFields({ mobile: mobilePhone, email })
  const record = { ...secrets, userName, cname: compName }
  const answer = await withLoading(askForAccount(() => httpService.submitRegister(record)))
  if (!answer) return 'unsure'
  // The code of the whole answer counts here, while the check above looks at its data.
  if (codeIs(answer, 200)) return undefined
  // Names no field: a number that is already registered, for one, cannot be mended in the form.
  return { text: reasonAgainst(answer) }
}
