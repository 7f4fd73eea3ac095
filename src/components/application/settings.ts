import type { Id } from '@/api/records/common'
import { isReimbursedByItself } from '@/utils/common-buession/menu-access'
import { travelToolsIn } from '@/utils/gates/travel-tools'
import {
  asNumber,
  asText,
  ifSet,
  isOne,
  isTrueInAnyCase as isTrue,
  isTrueOrNumber,
  isTrueOrUnknown,
  readSettings,
  unset,
  type Setting,
  type Settings,
} from '@/utils/settings'

/** The parameters behind the switches of the forms. */
const switches = {
  /** Costs are shared unless a company says otherwise, as it does by leaving the value empty. */
  isShareCost: ['IS_COST_SHARE_CONTROL', isTrueOrUnknown],
  /** Where a company doesn't say, it depends on the kind of application. */
  isShowShareSwitch: ['IS_VIEW_COST_SHARE', ifSet(isTrue)],
  isShowSendCar: ['IS_DISP_SEND_CAR', isTrue],
  isOpenProvince: ['SHENG_FEN_SETTING', isTrue],
  provinceValue: ['SHENG_FEN_SETTING_VALUE', asText],
  isShowRouteCity: ['IS_ADD_SUBAPPLY', isTrue],
  isOpenGradeSelectTravelApply: ['TRAVEL_TYPE_GRADE_SELECTION', isTrue],
  /** The applicant names who approves. */
  isAuditsetTypeControl: ['AUDITSET_TYPE_CONTROL', isTrue],
  isShowOrderFlight: ['IS_OPEN_BOOK_FLIGHT', isTrueOrNumber],
  isShowBusinessTripRange: ['IS_OPEN_BUSINESS_TRIP_RANGE', isTrue],
  isOpenCreditAuditControl: ['CREDIT_AUDIT_CONTROL', isTrue],
  creditControlEmergencyTravel: ['CREDIT_AUDIT_CONTROL_EMERGENCY_TRAVEL', isOne],
  isFileRestricted: ['FILE_FORMAT_RESTRICTIONS', isTrue],
  fileRestriction: ['FILE_FORMAT_RESTRICTIONS_OPTION', asText],
  /** 2: an estimate is held against the whole amount, else against what is left of it. */
  estimatedAmountVerificationMethod: ['ESTIMATED_AMOUNT_VERIFICATION_METHOD', asNumber(1)],
  isOpenUnsensibleReimbursement: ['IS_OPEN_UNSENSIBLE_REIMBURSEMENT', isTrue],
  isOpenProjectManage: ['OPEN_PROLECT_MANAGE_CONTROLL', isTrue],
  /** People who have not settled their earlier trips are barred. */
  isUserForbidden: ['USER_FORBIDDEN', isTrue],
  /** Applications are kept in another system of the company. */
  isKeptElsewhere: ['SY_TRAVELAPPLY_CONTROL', isTrue],
  /** When the platform takes a picture of an application; 2: once it is approved. */
  snapshotPoint: ['AUTO_SCREENSHOT_POINT', asNumber()],
  isShowReimbursement: ['CAN_SHOW_REIMBURSE', isTrue],
  /** Orders also belong into that picture. */
  isShowOrderList: ['ENABLE_SHOW_ORDER_LIST', isTrue],
  cityReservationControl: ['CITY_RESERVATION_CONTROL', isTrue],
} as const

/** Those that the platform keeps with their parts. */
const limits = {
  isLengthLimited: ['OPEN_APPLY_LIMIT_MAXIMUM', isTrue],
  /** A trip of so many days is too long. */
  limitMaximumDays: ['LIMIT_MAXIMUM_DAYS', asNumber()],
  isShowBookResources: ['IS_OPEN_TRATOOLS_CONTROL', isTrue],
  resources: ['IS_OPEN_TRATOOLS_CONTROL', (_, setting) => travelToolsIn(setting)],
} as const satisfies Record<string, Setting>

export interface ApplySettings extends Settings<typeof switches>, Settings<typeof limits> {
  isOpenAutoReimburesement: boolean
}

export const defaultSettings = (): ApplySettings => ({
  ...unset(switches),
  ...unset(limits),
  isOpenAutoReimburesement: false,
})

export async function readApplySettings(cid: Id): Promise<ApplySettings> {
  const [found, foundLimits, isOpenAutoReimburesement] = await Promise.all([
    readSettings(switches, { cid }),
    readSettings(limits, { cid, from: 'travel' }),
    isReimbursedByItself(),
  ])
  return { isOpenAutoReimburesement, ...found, ...foundLimits }
}
