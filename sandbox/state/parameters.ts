import { memory, type Platform } from './platform.ts'

/** The switches of the whole platform stand under this company number. */
export const EVERY_COMPANY = '0'

type Values = Record<string, string>

/** What every company starts with. Values are texts, numbers and lists too. */
const common: Values = {
  APPLY_STRONGLY_RELATE: 'true',
  APPLY_STRONGLY_RELATE_CONTROL_FLIGHT: '2',
  APPLY_ADVANCE_DAY_FLIGHT: '2',
  APPLY_BACK_DAY_FLIGHT: '1',
  AUDITSET_TYPE_CONTROL: 'true',
  AUTO_SCREENSHOT_POINT: '2',
  CREDIT_AUDIT_CONTROL: 'false',
  FLIGHT_MANDATORY_CONTROL: 'true',
  IS_OPEN_APPLY_CONFIRM: 'false',
  SENSITIVE_WORD_CONTROL: 'true',
  ENSITIVE_WORDS: '机密,绝密',
  FLIGHT_OVER_STANDARD_CONTROL: '0',
  HOTEL_OVER_STANDARD_CONTROL: '0',
  IS_OPEN_HOUR_ROOM_RESERVATION: 'true',
  SELECT_SHOW_RULE: '1',
  TRAIN_EXCEED_STANDARD: 'true',
}

const platformWide: Values = {
  IS_OPEN_EMPLOYEE_REGISTRATION: 'true',
  IS_OPEN_RETURN_ORDER: 'true',
}

/** 云帆协作 lets only its own staff log in. */
const staffOnly: Values = {
  VIRTUAL_BUSINESS_PERMISSIONS: 'true',
  BUSINESS_PERMISSIONS: '1',
}

/** 晨岭科技 also books journeys abroad, has colleagues file each other's expenses, and people settle their trips themselves. */
const largeCompany: Values = {
  INTERNATIONAL_TRAVEL_CONTROL: 'true',
  DISPLAY_ACCOUNTANT: 'true',
  ENABLE_OFFICIAL_ORDER_TO_PRIVATE_FEATURE: 'true',
  ENABLE_TRAVEL_REIMBURSEMENT_FEATURE: 'true',
}

const parametersOf = memory(
  () =>
    new Map<string, Values>([
      [EVERY_COMPANY, { ...platformWide }],
      ['1001', { ...largeCompany }],
      ['1005', { ...staffOnly }],
    ]),
)

/** An absent parameter is one that the company has not set. */
export const readParameter = (platform: Platform, cid: string, name: string): string | undefined =>
  parametersOf(platform).get(cid)?.[name] ?? (cid === EVERY_COMPANY ? undefined : common[name])

export function writeParameter(platform: Platform, cid: string, name: string, value: string): void {
  const parameters = parametersOf(platform)
  parameters.set(cid, { ...parameters.get(cid), [name]: value })
}

/** Some parameters have parts, each with a switch of its own: `parameterSubitems`, `parameterSettingSubs`. */
const parts = memory(() => new Map<string, object>())
export const partsOf = (platform: Platform, cid: string, name: string): object | undefined =>
  parts(platform).get(`${cid}/${name}`)
export const writeParts = (platform: Platform, cid: string, name: string, given: object): unknown =>
  parts(platform).set(`${cid}/${name}`, given)
