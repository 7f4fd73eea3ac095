import { isEdition, sysConfigTravel } from '@env/index'
import httpService from '@/api'
import { codeIs } from '@/api/result'
import { passes, isLoginMobile } from '@/components/login-form/checks'
import { hasConsent } from '@/components/login-form/consent'
import { encryptCredential, encryptFields } from '@/components/login-form/credentials'
import { establishSession } from '@/components/login-form/establish-session'
import { passwordKeys, saveAccount } from '@/components/login-form/remembered-account'
import type { SmsButton } from '@/components/login-form/use-sms-button'
import { STOPPED } from '@/components/login-form/use-companies'
import { format, getLan } from '@/locales'
import { timestamp } from '@/platform/clock'
import { pageNav } from '@/platform/navigation'
import { writeSecret } from '@/platform/secure-store'
import { writeStorage } from '@/platform/storage'
import { base64Encode } from '@/request'
import { setJgAlias } from '@/utils/common'
import { modal, withLoading } from '@/utils/ModalsManager'
import type { PasswordModel } from './data'
import { countFailure, failureCount, forgetFailures, isPictureStale, notePicture } from './failures'

/** What the platform says of a login. Its two login calls number their answers differently. */
interface LoginAnswer {
  stauts?: string
  message?: string
  userName?: string
  passWord?: string
}

const alert = (text: string) => void modal.showAlert(getLan('tips'), text)

// ---- while the person types ----

/** Looks the companies up as soon as account and password (or SMS code) are there. */
export async function bindCompany(model: PasswordModel): Promise<void> {
  const account = model.userName.trim()
  if (!account || !model.passWord.trim()) return model.companies.clear()
  showPictureIfNeeded(model)
  await model.companies.find(account)
}

export function changeUserName(model: PasswordModel): void {
  if (model.userName.trim()) return showPictureIfNeeded(model)
  model.passWord = ''
  model.vfcodeShow = false
  model.companies.clear()
}

const needsPicture = (model: PasswordModel): boolean =>
  !model.isShowPhoneCode && failureCount(model.userName) >= sysConfigTravel.passwordErrorCount

function showPictureIfNeeded(model: PasswordModel): void {
  const wasShown = model.vfcodeShow
  model.vfcodeShow = needsPicture(model)
  if (model.vfcodeShow && !wasShown) getVerCode(model)
}

export function getVerCode(model: PasswordModel): void {
  const account = model.userName
  if (!account) return
  const digits = Array.from({ length: 8 }, () => Math.floor(Math.random() * 10)).join('')
  httpService.builderverifcode(digits, (source) => {
    model.verCodeSrc = source
    notePicture(account)
  })
}

export function sendSMSCode(model: PasswordModel, button: SmsButton): Promise<void> | void {
  const isReady = passes([
    [!model.userName, getLan('login.inptMobilePhoneMsg')],
    [!isLoginMobile(model.userName), getLan('login.inptCorrectMobilePhoneMsg')],
  ])
  if (!isReady) return
  return button.send(async () =>
    httpService.sendValidateCode({ mobilePhone: await encryptCredential(model.userName) }),
  )
}

/**
 * Some companies keep their virtual business people out. Asked as soon as the company is known, so that the login need
 * not wait. Without an answer nobody is kept out here: the server decides.
 */
export function checkVirtualPerson(model: PasswordModel): void {
  const { cid } = model.companies
  model.isBarred =
    cid && cid !== STOPPED ? isVirtualWithoutRight(cid, model.userName).catch(() => false) : false
}

async function isVirtualWithoutRight(cid: string, mobilePhone: string): Promise<boolean> {
  const parameter = async (paramName: string) => {
    const { data } = await httpService.getManagementParamValue({ paramName, cid })
    return (data as { paramValue?: string } | null)?.paramValue
  }
  const [isGoverned, right, person] = await Promise.all([
    parameter('VIRTUAL_BUSINESS_PERMISSIONS'),
    parameter('BUSINESS_PERMISSIONS'),
    httpService.getCostCenter({ mobilePhone, cid }),
  ])
  return !!isGoverned && codeIs(right, 1) && codeIs((person as { isVirtual?: unknown } | null)?.isVirtual, 1)
}

// ---- logging in ----

export async function login(model: PasswordModel): Promise<void> {
  if (!(await withLoading(isReady(model), getLan('login.logining'))) || !(await hasConsent(model))) return
  await withLoading(send(model), getLan('login.logining'))
}

async function isReady(model: PasswordModel): Promise<boolean> {
  const { companies, userName, passWord, verifCode, verCode, isShowPhoneCode } = model
  const isTyped = passes([
    [!userName.trim(), getLan('login.loginKeyNoEmptyMsg')],
    [!passWord.trim(), getLan('login.passWordNoEmptyMsg')],
    [isShowPhoneCode && !verifCode, getLan('login.inptVfcodeMsg')],
  ])
  if (!isTyped) return false
  // A tap on the button may be what leaves the password field and begins the lookup.
  await companies.find(userName.trim())
  const isBarred = await model.isBarred
  const wantsPicture = needsPicture(model)
  if (wantsPicture) showPictureIfNeeded(model)
  return passes([
    [!companies.cid || companies.cid === 'MA==', getLan('login.selectCompanyMsg')],
    [companies.cid === STOPPED, getLan('login.selectStopCompanyMsg')],
    [isBarred, getLan('login.noLoginAuthor')],
    [wantsPicture && !verCode, getLan('login.inptVfcodeMsg')],
    [wantsPicture && isPictureStale(userName), getLan('login.vfcodeInvalidMsg')],
  ])
}

async function send(model: PasswordModel): Promise<void> {
  const { userName, passWord, isShowPhoneCode, companies } = model
  const code = isShowPhoneCode ? model.verifCode : model.verCode
  const request = {
    ...(await encryptFields({ userName, loginPssd: passWord, cid: companies.cid })),
    verifCode: code && base64Encode(base64Encode(code)),
    cardType: companies.selected?.userAuthWay,
  }
  const call = isShowPhoneCode ? httpService.loginByDoubleFactor : httpService.loginPassWord
  const answer = ((await call(request)) ?? {}) as LoginAnswer
  setJgAlias(userName)
  saveAccount(passwordKeys, userName, model.isRememberAccount)

  const isEcho = answer.userName === request.userName && answer.passWord === request.loginPssd
  if (!(await isAccepted(model, answer, isEcho))) return
  writeStorage('loginTime', timestamp())
  forgetFailures(userName)
  // The switch to another company logs in again with it.
  await establishSession(userName, () => writeSecret('mobileH5passWord', passWord))
}

async function isAccepted(model: PasswordModel, answer: LoginAnswer, isEcho: boolean): Promise<boolean> {
  const { stauts = '', message } = answer
  const isInitialPassword = stauts === (model.isShowPhoneCode ? '-1' : '3')
  if (stauts === '4') {
    const hasCodeRow = model.isShowPhoneCode || model.vfcodeShow
    alert(getLan(isEdition('dv') && hasCodeRow ? 'login.psdOrvfCodeError' : 'login.errorVfcodeMsg'))
    if (!model.isShowPhoneCode) demandPicture(model)
  } else if (isInitialPassword) {
    await changeInitialPassword(model)
  } else if (stauts === '6' && !model.isShowPhoneCode) {
    alert(format(getLan('login.passWordErrorTotleMsg'), [sysConfigTravel.passwordErrorCount]))
    demandPicture(model)
  } else if (stauts === '5') {
    alert(message || getLan('login.loginFailMsg'))
  } else if (!isEcho || message) {
    alert(isEcho ? message! : getLan('login.userNameSerialModifyMsg'))
    countFailure(model.userName)
    showPictureIfNeeded(model)
  } else {
    return true
  }
  return false
}

/** The server has counted more failures than this phone knows of, so the picture stays until the account gets in. */
function demandPicture(model: PasswordModel): void {
  while (failureCount(model.userName) < sysConfigTravel.passwordErrorCount) countFailure(model.userName)
  model.vfcodeShow = true
  model.verCode = ''
  getVerCode(model)
}

async function changeInitialPassword(model: PasswordModel): Promise<void> {
  const { confirm } = await modal.showConfirm(getLan('tips'), getLan('login.initPassWordNeedUpdateMsg'))
  if (!confirm) return
  const user = (await httpService.getUserLoginKeyAndCid({
    userName: model.userName,
    cid: model.companies.cid,
  })) as Record<string, unknown> | null
  if (!user?.cid) return alert(getLan('login.userInfoError'))
  writeSecret('modifyPwsUserData', { ...user, oldPssd: model.passWord })
  model.passWord = ''
  await pageNav.navigateTo({ url: '/src/pages/package-login/modify-password/modify-password' })
}
