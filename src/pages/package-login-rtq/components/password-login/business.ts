import { sysConfigTravel } from '@env/index'
import httpService from '@/api'
import { codeIs } from '@/api/result'
import { firstFailure, passes, type Check } from '@/components/form/checks'
import type { SmsButton } from '@/components/form/use-sms-button'
import { passwordKeys, readAccount } from '@/components/login-form/remembered-account'
import { keepCentreToken } from '@/utils/login/centre-token'
import { getLan, isTextOf } from '@/locales'
import { encryptCredential, secEncrypt } from '@/utils/login/credentials'
import { readStorage, removeStorage, writeStorage } from '@/platform/storage'
import { mathRand } from '@/utils/commonUtil'
import { modal } from '@/utils/ModalsManager'
import { enterUnit } from '../../enter-unit'
import type { CentreAnswer, Identity } from '../../use-identity'

/** One showing of the password form. */
export function getData(identity: Identity, typed: string) {
  const remembered = readAccount(passwordKeys)
  return {
    identity,
    userName: typed || remembered,
    passWord: '',
    /** The password that went out last. */
    triedPassword: '',
    /** The picture code, asked for after a wrong password. */
    verCode: '',
    verCodeSrc: '',
    randCode: '',
    vfcodeShow: false,
    /** The SMS code, where the platform wants one beside the password. */
    verifCode: '',
    acceptCodePhone: '',
    isRememberAccount: !!remembered,
    isChangingPassword: false,
  }
}
export type PasswordModel = ReturnType<typeof getData> & { readonly isShowPhoneCode: boolean }

// ---- picture and SMS code ----

/** Stands inside longer texts of the platform too. */
const WRONG_PASSWORD = '用户名或密码错误'

const countKey = (userName: string): string => `${userName}rtqErrorCount`
const failureCount = (userName: string): number => Number(readStorage(countKey(userName)) ?? 0)

export function getVerCode(model: PasswordModel): void {
  const randCode = mathRand(8)
  Object.assign(model, { randCode, verCode: '', verCodeSrc: '' })
  httpService.getGraphicValidteCode(randCode, 4, (source) => {
    if (randCode === model.randCode) model.verCodeSrc = source
  })
}

/** The picture belongs to an account whose password was typed wrongly. Each is good for one try. */
export function changeUserName(model: PasswordModel): void {
  model.vfcodeShow =
    !!model.userName &&
    !model.isShowPhoneCode &&
    failureCount(model.userName) >= sysConfigTravel.passwordErrorCount
  if (model.vfcodeShow) getVerCode(model)
}

export function sendSMSCode(model: PasswordModel, button: SmsButton): Promise<void> | void {
  if (!passes([[!model.userName.trim(), getLan('login.userNamePH')]])) return
  return button.send(async () => {
    model.acceptCodePhone = ''
    const mobilePhone = await encryptCredential(model.userName)
    const answer = (await httpService.sendValidateCode({ mobilePhone })) as { mobile?: string } | null
    if (codeIs(answer, 1)) model.acceptCodePhone = answer?.mobile ?? ''
    return answer
  })
}

// ---- the two steps ----

const checksOf = (model: PasswordModel): Check[] => {
  const { userName, passWord, vfcodeShow, verCode, isShowPhoneCode, verifCode } = model
  return [
    [!userName.trim(), getLan('login.loginKeyNoEmptyMsg')],
    [!passWord.trim(), getLan('login.passWordNoEmptyMsg')],
    [(vfcodeShow && !verCode) || (isShowPhoneCode && !verifCode), getLan('login.inptVfcodeMsg')],
  ]
}

/** Finds out who the person is, as soon as all that takes has been typed. */
export async function login(model: PasswordModel, options?: { insists: boolean }): Promise<boolean> {
  if (firstFailure(checksOf(model))) return false
  const { userName, passWord, vfcodeShow, randCode, verCode, isShowPhoneCode, verifCode } = model
  model.triedPassword = passWord
  const clientInfo = vfcodeShow ? { rc: randCode, rvc: verCode } : {}
  return model.identity.find(
    {
      input: JSON.stringify([userName, passWord, clientInfo, verifCode]),
      ask: async () =>
        httpService.loginPassWordRtq({
          userName,
          passWord,
          clientInfo,
          verifyCode: isShowPhoneCode ? await secEncrypt(verifCode) : '',
        }),
      known: () => removeStorage(countKey(userName)),
      refused: (answer) => void explainRefusal(model, answer),
    },
    options,
  )
}

/** A password that was typed for another account is tried on this one only when the person says so. */
export function leaveUserName(model: PasswordModel): void {
  if (model.passWord !== model.triedPassword) void login(model)
}

async function explainRefusal(model: PasswordModel, { message, data }: CentreAnswer): Promise<void> {
  const { userName } = model
  if (data?.rET_MODIFYTOEKN && isTextOf('login.initPassWord', message)) {
    keepCentreToken(data.rET_MODIFYTOEKN)
    await modal.showAlert(getLan('tips'), message!)
    model.isChangingPassword = true
    return
  }
  const isWrongCode = (['login.smsCodeError', 'login.smsCodeOverTime'] as const).some((key) =>
    isTextOf(key, message),
  )
  if (message?.includes(WRONG_PASSWORD)) writeStorage(countKey(userName), failureCount(userName) + 1)
  // The platform has counted on another phone: it wants a picture code that this one has not asked for yet.
  else if (isWrongCode && !failureCount(userName) && !model.isShowPhoneCode)
    writeStorage(countKey(userName), sysConfigTravel.passwordErrorCount)
  changeUserName(model)
  modal.showToast(message || getLan('login.loginFailMsg'))
}

export async function loginClick(model: PasswordModel): Promise<void> {
  if (passes(checksOf(model))) await enterUnit(login(model, { insists: true }), model, passwordKeys)
}
