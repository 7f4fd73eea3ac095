import httpService from '@/api'
import type { Id } from '@/api/records/common'
import type { ParameterSetting, SystemParameter } from '@/api/records/parameters'
import { readStorage } from '@/platform/storage'
import { isNullOrUndefined } from '@/utils/commonUtil'

const isTrue = (value = ''): boolean => value.toLowerCase() === 'true'
const text = (value?: string): string => value ?? ''
const number =
  (unset: number) =>
  (value?: string): number =>
    isNullOrUndefined(value) ? unset : Number(value)

/** The parameters behind the switches of the forms. One that a company has not set keeps its default. */
const parameters = {
  isShareCost: ['IS_COST_SHARE_CONTROL', isTrue],
  isShowShareSwitch: ['IS_VIEW_COST_SHARE', isTrue],
  isShowSendCar: ['IS_DISP_SEND_CAR', isTrue],
  isOpenProvince: ['SHENG_FEN_SETTING', isTrue],
  provinceValue: ['SHENG_FEN_SETTING_VALUE', text],
  isShowRouteCity: ['IS_ADD_SUBAPPLY', isTrue],
  isOpenGradeSelectTravelApply: ['TRAVEL_TYPE_GRADE_SELECTION', isTrue],
  /** The applicant names who approves. */
  isAuditsetTypeControl: ['AUDITSET_TYPE_CONTROL', isTrue],
  isShowOrderFlight: ['IS_OPEN_BOOK_FLIGHT', isTrue],
  isShowBookResources: ['IS_OPEN_TRATOOLS_CONTROL', isTrue],
  isShowBusinessTripRange: ['IS_OPEN_BUSINESS_TRIP_RANGE', isTrue],
  isOpenCreditAuditControl: ['CREDIT_AUDIT_CONTROL', isTrue],
  creditControlEmergencyTravel: ['CREDIT_AUDIT_CONTROL_EMERGENCY_TRAVEL', (value) => value === '1'],
  isFileRestricted: ['FILE_FORMAT_RESTRICTIONS', isTrue],
  fileRestriction: ['FILE_FORMAT_RESTRICTIONS_OPTION', text],
  /** 2: an estimate is held against the whole amount, else against what is left of it. */
  estimatedAmountVerificationMethod: ['ESTIMATED_AMOUNT_VERIFICATION_METHOD', number(1)],
  isOpenUnsensibleReimbursement: ['IS_OPEN_UNSENSIBLE_REIMBURSEMENT', isTrue],
  isOpenProjectManage: ['OPEN_PROLECT_MANAGE_CONTROLL', isTrue],
  cityReservationControl: ['CITY_RESERVATION_CONTROL', isTrue],
} satisfies Record<string, [name: string, read: (value?: string) => unknown]>

type Parameters = { [Field in keyof typeof parameters]: ReturnType<(typeof parameters)[Field][1]> }

export interface ApplySettings extends Parameters {
  isOpenAutoReimburesement: boolean
  /** A trip of so many days is too long; 0: any length will do. */
  limitMaximumDays: number
  /** What the company calls the row of resources, and which it offers. */
  resourcesLabel: string
  resources: string[]
}

export const defaultSettings = (): ApplySettings => ({
  ...(Object.fromEntries(
    Object.entries(parameters).map(([field, [, read]]) => [field, read(undefined)]),
  ) as unknown as Parameters),
  isShareCost: true,
  isOpenAutoReimburesement: !!readStorage('IS_OPEN_AUTO_REIMBURSEMENT'),
  limitMaximumDays: 0,
  resourcesLabel: '',
  resources: [],
})

const batch = ['IS_OPEN_TRATOOLS_CONTROL', 'LIMIT_MAXIMUM_DAYS', 'OPEN_APPLY_LIMIT_MAXIMUM']

export async function readApplySettings(cid: Id): Promise<ApplySettings> {
  const paramNameList = Object.values(parameters).map(([name]) => name)
  const [{ data: system }, { data: settings }] = await Promise.all([
    httpService.getSystemParameters({ cid, paramNameList }),
    httpService.getBatchParamSetting({ cid, paramNameList: batch }),
  ])
  return { ...defaultSettings(), ...switchesOf(system ?? []), ...limitsOf(settings ?? []) }
}

function switchesOf(found: SystemParameter[]): Partial<Parameters> {
  const values = new Map(found.map(({ paramName, paramValue }) => [paramName, paramValue]))
  return Object.fromEntries(
    Object.entries(parameters)
      .filter(([, [name]]) => values.has(name))
      .map(([field, [name, read]]) => [field, read(values.get(name))]),
  )
}

function limitsOf(found: ParameterSetting[]): Partial<ApplySettings> {
  const settingOf = (name: string) => found.find(({ paramKey }) => paramKey === name)
  const isLimited = isTrue(settingOf('OPEN_APPLY_LIMIT_MAXIMUM')?.paramValue)
  const resources = settingOf('IS_OPEN_TRATOOLS_CONTROL')?.parameterSubitems ?? []
  const isLabel = ({ paramName }: { paramName: string }) => paramName === 'showNameTxt'
  return {
    limitMaximumDays: isLimited ? Math.trunc(Number(settingOf('LIMIT_MAXIMUM_DAYS')?.paramValue)) || 0 : 0,
    resourcesLabel: resources.find(isLabel)?.paramValue ?? '',
    resources: resources
      .filter((one) => !isLabel(one) && isTrue(one.paramValue))
      .map(({ paramName }) => paramName),
  }
}
