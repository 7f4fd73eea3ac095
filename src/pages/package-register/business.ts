import httpService from '@/api'
import { codeIs } from '@/api/result'
import { isLoginMobile, passes, type Check } from '@/components/login-form/checks'
import { encryptCredential, encryptFields } from '@/components/login-form/credentials'
import type { SmsButton } from '@/components/login-form/use-sms-button'
import { getLan } from '@/locales'
import { base64Encode } from '@/request'
import { isNullOrUndefined, mathRand } from '@/utils/commonUtil'
import { checkID } from '@/utils/identity-numbers'
import { modal, withLoading } from '@/utils/ModalsManager'
import { chooseUnit, loadOptions, offered } from './choices'
import { step, type Model } from './data'

const text = (key: string): string => getLan(`staffRegister.${key}`)
const networkError = (): string => getLan('networkError.networkErrorMsg')

const mobileChecks = (mobilePhone: string): Check[] => [
  [isNullOrUndefined(mobilePhone), text('pleaseInputMobilePhone')],
  [!isLoginMobile(mobilePhone), text('pleaseCorrectInputMobilePhone')],
]

// ---- who somebody is ----

export function refVfcode(model: Model): void {
  httpService.builderverifcode(mathRand(8), (source) => (model.verCodeSrc = source))
}

export async function sendSMSCode(model: Model, button: SmsButton): Promise<void> {
  const { mobilePhone, verCode, email } = model
  const isReady = passes([
    ...mobileChecks(mobilePhone),
    [isNullOrUndefined(verCode), text('pleaseCorrectInputImageCode')],
    [isNullOrUndefined(email), text('validateTips.emailTip')],
  ])
  if (!isReady) return
  await button.send(async () => {
    const picture = await httpService.verifCode({ verifCode: base64Encode(base64Encode(verCode)) })
    if (!codeIs(picture, 200)) return picture
    return httpService.getRegisterSms({ email, mobilePhone: await encryptCredential(mobilePhone) })
  })
}

export async function nextStep(model: Model): Promise<void> {
  const { mobilePhone, code, email } = model
  const isReady = passes([
    ...mobileChecks(mobilePhone),
    [isNullOrUndefined(code), text('pleaseInputSMSCode')],
    [isNullOrUndefined(email), text('validateTips.emailTip')],
  ])
  if (isReady && (await withLoading(findPerson(model)))) model.active = step.confirm
}

async function findPerson(model: Model): Promise<boolean> {
  const { mobilePhone, code, email } = model
  const found = await httpService.getContentFromCache({
    loginOrRegister: 1,
    ...(await encryptFields({ mobilePhone, verifCode: code, email })),
    cid: '',
  })
  const records = (codeIs(found, 200) && found.result?.flat()) || []
  if (!passes([[!records.length, found.msg || networkError()]])) return false
  const infos = records.filter(
    ({ compid }, index) => records.findIndex((other) => other.compid === compid) === index,
  )

  const units = await httpService.getCompanyByThirdCompId(infos.map(({ compid }) => compid))
  if (!passes([[!codeIs(units, 200), units.msg || networkError()]], modal.showToast)) return false
  const rows = units.result ?? []
  // The staff records name a company by its number in the client's own system.
  model.infos = infos.map((record) => ({
    ...record,
    compid: rows.find(({ thirdCompId }) => thirdCompId === record.compid)?.cid ?? record.compid,
  }))
  model.options.unitName = rows.map(({ cname, cid }) => ({ name: cname, value: cid }))
  chooseUnit(model, model.options.unitName[0])
  return true
}

// ---- what the administrator gets to see ----

/** The last but one digit of an identity number is odd for men. */
export function readSex({ formData: { idNumber }, choices, options }: Model): void {
  choices.sex = checkID(idNumber) ? options.sex[Number(idNumber[16]) % 2] : undefined
}

function assembleData({ formData, choices, mobilePhone, email }: Model) {
  const { sex, unitName, compName, costCenterName, rankName } = choices
  return {
    ...formData,
    sex: sex?.value ?? '',
    cname: unitName?.name ?? '',
    cid: unitName?.value ?? '',
    compName: compName?.name ?? '',
    compId: compName?.value ?? '',
    costCenterName: costCenterName?.name ?? '',
    costCenterId: costCenterName?.value ?? '',
    rankName: rankName?.name ?? '',
    rankId: rankName?.value ?? '',
    mobile: mobilePhone,
    email,
  }
}
type Submission = ReturnType<typeof assembleData>

const mustHave = (record: Submission, field: keyof Submission, tip: string): Check => [
  isNullOrUndefined(record[field]),
  text(`validateTips.${tip}`),
]

const isComplete = (record: Submission): boolean =>
  passes([
    ...mobileChecks(record.mobile),
    mustHave(record, 'userName', 'userCnNameTip'),
    mustHave(record, 'sex', 'sexTip'),
    mustHave(record, 'idNumber', 'idNumberTip'),
    [!checkID(record.idNumber), text('validateTips.idNumberCorrectTip')],
    mustHave(record, 'cname', 'unitNameTip'),
    mustHave(record, 'compName', 'compNameTip'),
    mustHave(record, 'dxid', 'dxidTip'),
    mustHave(record, 'costCenterName', 'costCenterNameTip'),
    mustHave(record, 'rankName', 'rankNameTip'),
    mustHave(record, 'userCode', 'thirdUserIdTip'),
  ])

/** The unit may have changed its lists since the person chose from them. */
async function isStillOffered(model: Model): Promise<boolean> {
  await Promise.all(offered.map((type) => loadOptions(model, type)))
  return passes(
    offered.map((type) => [
      !model.options[type].some(({ value }) => value === model.choices[type]?.value),
      text(`validateTips.${type}ErrorTip`),
    ]),
  )
}

export async function submit(model: Model): Promise<void> {
  const record = assembleData(model)
  if (isComplete(record)) await withLoading(send(model, record))
}

async function send(model: Model, record: Submission): Promise<void> {
  if (!(await isStillOffered(model))) return
  const { mobile, idNumber, email } = record
  const answer = await httpService.submitRegister({
    ...record,
    ...(await encryptFields({ mobile, idNumber, email })),
  })
  if (codeIs(answer, 200)) model.active = step.done
  else modal.showToast(answer.message || networkError())
}
