/*
 * Takes somebody from a mobile number to a submitted registration. sendSMSCode needs a picture
 * code to get an SMS sent, nextStep turns the SMS code into the person's staff records and units,
 * and submit checks the assembled record and sends it. They work on the model passed to them, and
 * its active step moves forward only on success. Where a check fails, the person is told and the
 * step answers the field concerned, if the refusal names one.
 */
import httpService from '@/api'
import { codeIs } from '@/api/result'
import {
  isLoginMobile,
  mentionRefusal,
  refusalOf,
  tellRefusal,
  type Check,
  type Refusal,
} from '@/components/form/checks'
import type { SmsButton } from '@/components/form/use-sms-button'
import { askForAccount, reasonAgainst } from '@/components/login-form/registration'
import { getLan, textsOf, type KeyIn } from '@/locales'
import { encryptCredential, encryptFields } from '@/utils/login/credentials'
import { base64Encode } from '@/request'
import { isNullOrUndefined, looseEqual, mathRand } from '@/utils/commonUtil'
import { checkID, checkPaper, plainNumber } from '@/utils/identity-numbers'
import { modal, withLoading } from '@/utils/ModalsManager'
import { chooseUnit, loadOptions, offered } from './choices'
import { step, type Model } from './data'

const text = textsOf('staffRegister')
const networkError = (): string => getLan('networkError.networkErrorMsg')

/**
 * Shared by all three steps. A missing number comes before a malformed one, so that an empty field
 * gets the request to fill it in.
 */
const mobileChecks = (mobilePhone: string): Check[] => [
  [isNullOrUndefined(mobilePhone), text('pleaseInputMobilePhone'), 'mobile'],
  [!isLoginMobile(mobilePhone), text('pleaseCorrectInputMobilePhone'), 'mobile'],
]

// ---- who somebody is ----

export function refVfcode(model: Model): void {
  httpService.builderverifcode(mathRand(8), (source) => (model.verCodeSrc = source))
}

const accountCheck = (email: string): Check => [
  isNullOrUndefined(email),
  text('validateTips.emailTip'),
  'username',
]

/** Answers the field to mend, where there is one; so do the other steps. */
export async function sendSMSCode(model: Model, button: SmsButton): Promise<string | undefined> {
  const { mobilePhone, verCode, email } = model
  const refusal = refusalOf([
    ...mobileChecks(mobilePhone),
    [isNullOrUndefined(verCode), text('pleaseCorrectInputImageCode'), 'picture-code'],
    accountCheck(email),
  ])
  if (refusal) return tellRefusal(refusal)
  // The answer of the request goes to the button, so the field to mend leaves the closure through
  // this variable.
  let toMend: string | undefined
  await button.send(async () => {
    const picture = await httpService.verifCode({ verifCode: base64Encode(base64Encode(verCode)) })
    // No SMS is asked for until the picture code is accepted; otherwise the button gets the
    // refusal of the picture instead.
    if (codeIs(picture, 200))
      return httpService.getRegisterSms({ email, mobilePhone: await encryptCredential(mobilePhone) })
    toMend = 'picture-code'
    return picture
  })
  return toMend
}

export async function nextStep(model: Model): Promise<string | undefined> {
  const { mobilePhone, code, email } = model
  const missing = refusalOf([
    ...mobileChecks(mobilePhone),
    [isNullOrUndefined(code), text('pleaseInputSMSCode'), 'sms-code'],
    accountCheck(email),
  ])
  if (missing) return tellRefusal(missing)
  // findUnits reads the records that findRecords leaves in model.infos, so the two can't run side
  // by side.
  const refusal = await withLoading(findRecords(model))
  if (refusal) return tellRefusal(refusal)
  const problem = await withLoading(findUnits(model))
  if (problem) return mentionRefusal(problem)
  model.active = step.confirm
  return undefined
}

async function findRecords(model: Model): Promise<Refusal | undefined> {
  const { mobilePhone, code, email } = model
  const found = await httpService.getContentFromCache({
    loginOrRegister: 1,
    ...(await encryptFields({ mobilePhone, verifCode: code, email })),
    cid: '',
  })
  // The result may be nested one level and have gaps. A failed answer ends as an empty list, just
  // as one without records does.
  const records = (codeIs(found, 200) && found.result?.flat().filter(Boolean)) || []
  if (!records.length) return { text: found.msg || networkError(), field: 'sms-code' }
  // Keeps the first record of each company: 7, 8, 7 leaves 7 and 8. isFixed counts these records
  // to tell whether there is a unit to choose.
  model.infos = records.filter(
    ({ compid }, index) => records.findIndex((other) => looseEqual(other.compid, compid)) === index,
  )
  return undefined
}

async function findUnits(model: Model): Promise<Refusal | undefined> {
  const units = await httpService.getCompanyByThirdCompId(model.infos.map(({ compid }) => compid))
  if (!codeIs(units, 200)) return { text: units.msg || networkError() }
  const rows = units.result ?? []
  // The staff records name a company by its number in the client's own system.
  model.infos = model.infos.map((record) => ({
    ...record,
    compid: rows.find(({ thirdCompId }) => looseEqual(thirdCompId, record.compid))?.cid ?? record.compid,
  }))
  model.options.unitName = rows.map(({ cname, cid }) => ({ name: cname, value: cid }))
  // Comes after the renumbering above, because chooseUnit finds the person's record by comparing
  // its compid with the unit's cid.
  chooseUnit(model, model.options.unitName[0])
  return undefined
}

// ---- what the administrator gets to see ----

/** The last but one digit of an identity number is odd for men. Passports and permits don't tell: there the choice stays. */
export function readSex({ formData: { idNumber }, choices, options }: Model): void {
  const number = plainNumber(idNumber)
  // The 17th digit stands at index 16: a 0 takes sex[0], a 9 takes sex[1], so the order of the
  // options matters. What is neither an identity number nor another paper clears the choice.
  if (checkID(number)) choices.sex = options.sex[Number(number[16]) % 2]
  else if (!checkPaper(number)) choices.sex = undefined
}

function assembleData({ formData, choices, mobilePhone, email }: Model) {
  const { sex, unitName, compName, costCenterName, rankName } = choices
  // Absent choices become empty strings, which mustHave counts as missing, while the value 0 of
  // the first sex passes.
  return {
    ...formData,
    idNumber: plainNumber(formData.idNumber),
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

const mustHave = (
  record: Submission,
  field: keyof Submission,
  tip: KeyIn<'staffRegister.validateTips'>,
): Check => [isNullOrUndefined(record[field]), text(`validateTips.${tip}`), field]

const recordChecks = (record: Submission): Check[] => [
  ...mobileChecks(record.mobile),
  mustHave(record, 'userName', 'userCnNameTip'),
  mustHave(record, 'sex', 'sexTip'),
  mustHave(record, 'idNumber', 'idNumberTip'),
  [!checkPaper(record.idNumber), text('validateTips.idNumberCorrectTip'), 'idNumber'],
  mustHave(record, 'cname', 'unitNameTip'),
  mustHave(record, 'compName', 'compNameTip'),
  mustHave(record, 'dxid', 'dxidTip'),
  mustHave(record, 'costCenterName', 'costCenterNameTip'),
  mustHave(record, 'rankName', 'rankNameTip'),
  mustHave(record, 'userCode', 'thirdUserIdTip'),
]

/** The unit may have changed its lists since the person chose from them. */
async function findOutdated(model: Model): Promise<Refusal | undefined> {
  // Needs a chosen unit, since loadOptions reads its value; submit has checked that before it
  // comes here.
  await Promise.all(offered.map((type) => loadOptions(model, type)))
  return refusalOf(
    offered.map((type) => [
      !model.options[type].some(({ value }) => looseEqual(value, model.choices[type]?.value)),
      text(`validateTips.${type}ErrorTip`),
    ]),
  )
}

export async function submit(model: Model): Promise<string | undefined> {
  const record = assembleData(model)
  // The lists are loaded again only when the record itself gives nothing to refuse.
  const refusal = refusalOf(recordChecks(record)) ?? (await withLoading(findOutdated(model)))
  if (refusal) return tellRefusal(refusal)
  await withLoading(send(model, record))
  // send deals with a refused submission itself, so no field is named here.
  return undefined
}

async function send(model: Model, record: Submission): Promise<void> {
  const { mobile, idNumber, email } = record
  const secrets = await encryptFields({ mobile, idNumber, email })
  // The encrypted fields are spread last and so replace the plain mobile, idNumber and email of
  // the record.
  const answer = await askForAccount(() => httpService.submitRegister({ ...record, ...secrets }))
  if (!answer) return
  if (codeIs(answer, 200)) model.active = step.done
  else modal.showToast(reasonAgainst(answer))
}
