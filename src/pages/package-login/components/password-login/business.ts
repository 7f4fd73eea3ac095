/*
 * Takes a person from typing an account and a password to an open session. While they type, the
 * company lookup runs and the failures stored for the account decide whether a picture code is
 * shown. login then goes through findProblem, the consent and admit, and turns the verdict into a
 * told refusal or a change of the initial password. The steps share the model, which keeps the
 * account of the current picture and the answer about virtual people, so that repeated calls do
 * not ask again.
 */
import httpService from '@/api'
import { unlessBusy } from '@/api/refusal'
import { codeIs } from '@/api/result'
import { isLoginMobile, passes, refusalOf, tellRefusal, type Refusal } from '@/components/form/checks'
import type { SmsButton } from '@/components/form/use-sms-button'
import { hasConsent } from '@/components/login-form/consent'
import { enter } from '@/components/login-form/establish-session'
import { passwordKeys, saveAccount } from '@/components/login-form/remembered-account'
import { STOPPED } from '@/components/login-form/use-companies'
import { getLan } from '@/locales'
import { encryptCredential, encryptFields } from '@/utils/login/credentials'
import { timestamp } from '@/platform/clock'
import { pageNav } from '@/platform/navigation'
import { writeSecret } from '@/platform/secure-store'
import { writeStorage } from '@/platform/storage'
import { base64Encode } from '@/request'
import { modal, withLoading } from '@/utils/ModalsManager'
import { virtualPeopleAreBarred, virtualPeopleAreGoverned } from '@/utils/company-settings/people'
import { readSettings } from '@/utils/settings'
import { judge, type Verdict } from './answers'
import type { PasswordModel } from './data'
import { addFailures, forgetFailures, hasManyFailures, isPictureStale, notePicture } from './failures'

// ---- while the person types ----

/** Looks the companies up as soon as account and password (or SMS code) are there. */
export async function bindCompany(model: PasswordModel): Promise<void> {
  const account = model.userName.trim()
  if (!account || !model.passWord.trim()) return model.companies.clear()
  showPictureIfNeeded(model)
  await model.companies.find(account)
}

export async function changeUserName(model: PasswordModel): Promise<void> {
  // An empty account takes the password with it, so bindCompany clears the companies below.
  if (!model.userName.trim()) model.passWord = ''
  // bindCompany returns before its own picture check while the password is blank, so a new account
  // needs the check here. Where both run, the second finds pictureOf already set and draws
  // nothing.
  showPictureIfNeeded(model)
  await bindCompany(model)
}

/**
 * An SMS code takes the place of the picture, however many failures the account has.
 */
const needsPicture = (model: PasswordModel): boolean =>
  !model.isShowPhoneCode && hasManyFailures(model.userName)

/**
 * A picture is drawn once for each account: calls while the password is typed find pictureOf equal
 * to userName and leave it alone. Emptying pictureOf is therefore the way to force a new one, as
 * admit does after a refusal.
 */
function showPictureIfNeeded(model: PasswordModel): void {
  model.vfcodeShow = needsPicture(model)
  if (!model.vfcodeShow) model.pictureOf = ''
  else if (model.pictureOf !== model.userName) getVerCode(model)
}

export function getVerCode(model: PasswordModel): void {
  const account = model.userName
  if (!account) return
  // Set before the request goes out, so that further calls do not start a second one while it
  // runs.
  model.pictureOf = account
  // What was typed belonged to the former picture.
  model.verCode = ''
  // Joined as text, so leading zeros stay and the length is always 8.
  const digits = Array.from({ length: 8 }, () => Math.floor(Math.random() * 10)).join('')
  httpService.builderverifcode(digits, (source) => {
    model.verCodeSrc = source
    // The lifetime starts when the picture arrives, and is noted under the account it was asked
    // for, even if another has been typed since.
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
  const of = `${model.userName}/${cid}`
  // The pair is the key: for 13800002001 at company 1001 it is "13800002001/1001". The same pair
  // keeps its promise, pending or done; a new account or company replaces it.
  if (of === model.entry.of) return
  const isKnown = cid && cid !== STOPPED
  // The catch sits on the promise from the start, because findProblem may await it much later or
  // not at all. No company, or a stopped one, needs no question.
  const isBarred = isKnown ? isVirtualWithoutRight(cid, model.userName).catch(() => false) : false
  model.entry = { of, isBarred: Promise.resolve(isBarred) }
}

async function isVirtualWithoutRight(cid: string, mobilePhone: string): Promise<boolean> {
  const table = {
    isGoverned: virtualPeopleAreGoverned,
    isBarred: virtualPeopleAreBarred,
  } as const
  // Settings and person are asked for side by side; if either fails, the whole fails, and the
  // caller takes that as not barred.
  const [{ isGoverned, isBarred }, person] = await Promise.all([
    readSettings(table, { cid }),
    httpService.getCostCenter({ mobilePhone, cid }),
  ])
  // All three must hold: the company governs virtual people, it bars them, and this person is one.
  return isGoverned && isBarred && codeIs(person?.isVirtual, 1)
}

// ---- logging in ----

/** Answers the field to mend, where there is one. */
export async function login(model: PasswordModel): Promise<string | undefined> {
  const problem = await withLoading(findProblem(model), getLan('login.logining'))
  if (problem) return tellRefusal(problem)
  // Asked only once nothing else stands in the way; without consent nothing is sent and no field
  // is named.
  if (!(await hasConsent(model))) return undefined
  const { userName, passWord, verifCode, companies } = model
  const entering = enter(
    model,
    [userName, passWord, verifCode, companies.cid],
    () => admit(model),
    // The switch to another company logs in again with the password.
    () => writeSecret('mobileH5passWord', passWord),
  )
  const verdict = await withLoading(entering, getLan('login.logining'))
  // An undefined verdict passes through as it is, a refusal is told and yields its field. An
  // initial password is neither, and goes on to its own dialog.
  if (verdict !== 'initialPassword') return verdict && tellRefusal(verdict)
  await changeInitialPassword(model)
  return undefined
}

/**
 * Checks what is typed first, so that an incomplete form costs no request. The rest depends on its
 * order: the lookup settles the company, the virtual person is asked about for that company, and
 * the picture is settled before its age is judged.
 */
async function findProblem(model: PasswordModel): Promise<Refusal | undefined> {
  const { companies, userName, passWord, verifCode, isShowPhoneCode } = model
  const missing = refusalOf([
    [!userName.trim(), getLan('login.loginKeyNoEmptyMsg'), 'username'],
    [!passWord.trim(), getLan('login.passWordNoEmptyMsg'), 'password'],
    [isShowPhoneCode && !verifCode, getLan('login.inptVfcodeMsg'), 'sms-code'],
  ])
  if (missing) return missing
  const isUnseen = await companies.bringsChoice(() => companies.find(userName.trim()))
  await companies.recheckStopped()
  checkVirtualPerson(model)
  // Usually asked while the person typed; if the lookup above changed the company,
  // checkVirtualPerson has just put a new promise here.
  const isBarred = await model.entry.isBarred
  // May draw a new picture and empty verCode; the refusal below then asks for the new code.
  showPictureIfNeeded(model)
  const { isLost, problem } = companies.state
  // An empty cid and 'MA==' both count as no choice, and so does a company found only now among
  // others that the person has not seen.
  const isChosen = companies.cid && companies.cid !== 'MA==' && !isUnseen
  const isStale = model.vfcodeShow && isPictureStale(userName)
  // Without company names there is no list to pick from, so the field to mend is then the account.
  const refusal = refusalOf([
    [isLost, problem],
    [!isChosen, getLan('login.selectCompanyMsg'), companies.names.length ? 'company' : 'username'],
    [companies.cid === STOPPED, getLan('login.selectStopCompanyMsg')],
    [isBarred, getLan('login.noLoginAuthor')],
    [model.vfcodeShow && !model.verCode, getLan('login.inptVfcodeMsg'), 'picture-code'],
    [isStale, getLan('login.vfcodeInvalidMsg')],
  ])
  // In its place the person finds the way to a new one.
  if (isStale) model.verCodeSrc = ''
  return refusal
}

async function admit(model: PasswordModel): Promise<Verdict> {
  // Taken before the request, so that the verdict and the failures belong to what was sent, even
  // if the form changes meanwhile.
  const { userName, isShowPhoneCode, vfcodeShow, companies } = model
  // The SMS code goes before the picture code; with neither, the text stays empty and is not
  // encoded.
  const code = isShowPhoneCode ? model.verifCode : vfcodeShow ? model.verCode : ''
  const request = {
    ...(await encryptFields({ userName, loginPssd: model.passWord, cid: companies.cid })),
    verifCode: code && base64Encode(base64Encode(code)),
    cardType: companies.selected?.userAuthWay,
  }
  const call = isShowPhoneCode ? httpService.loginByDoubleFactor : httpService.loginPassWord
  // A missing answer becomes an empty one. It echoes nothing, so judge refuses it instead of
  // letting the person in.
  const answer = unlessBusy(await call(request)) ?? {}
  saveAccount(passwordKeys, userName, model.isRememberAccount)

  // Compares the encrypted texts, not the typed ones; the password goes out as loginPssd and comes
  // back as passWord.
  const isEcho = answer.userName === request.userName && answer.passWord === request.loginPssd
  const verdict = judge(answer, { isEcho, isShowPhoneCode, vfcodeShow })
  // An initial password takes neither branch: it does not clear the failures and does not add to
  // them.
  if (!verdict) {
    writeStorage('loginTime', timestamp())
    forgetFailures(userName)
  } else if (verdict !== 'initialPassword') {
    // Counted before the picture is settled below, which reads the count. With a limit of 3 and 2
    // failures stored, this one makes 3 and the picture appears at once.
    if (verdict.failures) addFailures(userName, verdict.failures)
    // A picture is good for one try.
    model.pictureOf = ''
    showPictureIfNeeded(model)
  }
  return verdict
}

async function changeInitialPassword(model: PasswordModel): Promise<void> {
  const { confirm } = await modal.showConfirm(getLan('tips'), getLan('login.initPassWordNeedUpdateMsg'))
  if (!confirm) return
  const { userName, passWord, companies } = model
  const user = unlessBusy(
    await withLoading(httpService.getUserLoginKeyAndCid({ userName, cid: companies.cid })),
  )
  if (!user?.cid) return void (await tellRefusal({ text: getLan('login.userInfoError') }))
  // Must be written before the page opens, since that page reads it once on opening and removes
  // it.
  writeSecret('modifyPwsUserData', { ...user, oldPssd: passWord })
  model.passWord = ''
  await pageNav.navigateTo({
    url: '/src/pages/package-login/modify-password/modify-password',
    needsOpener: true,
  })
}
