import { read } from '@/api/read'
import type { HomeContent, HomeData } from '@/api/records/home'
import type { SystemParameter } from '@/api/records/parameters'
import { codeIs } from '@/api/result'
import { existing } from '@/api/refusal'
import { loginContext, ownerOfSession } from '@/session'
import { findRank, keepUpToDate } from '@/utils/login/login-context'
import { retryOnce } from '@/utils/retry-once'
import { asText, ifSet, readSettings, settingIn, type Setting } from '@/utils/settings'

/** The parameters of the company that the home page and its cards go by. */
const parameters = [
  'SY_TRAVELAPPLY_CONTROL',
  'CREDIT_AUDIT_CONTROL',
  'IF_CTRIP_H5',
  'ORDER_CONFIRM_CONTROL',
  'MESSAGE_SEND_REIMBURSEMENT',
  'APPLY_BACK_DAY',
  'IS_SHOW_ACTIVITY',
  'CAN_TAKE_Train',
  'APPLY_STRONGLY_RELATE',
  'CAN_TAKE_CAR',
  'CAN_SHOW_REIMBURSE',
  'TRAVEL_END_INTERNALDAYS',
  'ORDER_RULE_REMIND',
  'MSG_NOT_REMIND_PICK_TICKET',
  'PHONEID_CHECK_CONTROL',
  'IS_OPEN_TRATOOLS_CONTROL',
  'IS_OPEN_ORDER_CONFIRM',
  'LIMITATION_CONTROL_DAY',
  'IS_OPEN_LIMITATION_CONTROL',
  'MSG_DIALOG_TIPS_DAYS_LIMIT',
  'APPLY_BACK_DAY_HOTEL',
  'APPLY_BACK_DAY_TRAIN',
  'APPLY_BACK_DAY_FLIGHT',
  'IS_AUTO_PUSH_ACCOUNT',
  'INTERNATIONAL_TRAVEL_CONTROL',
  'IS_OPEN_APPLY_CONFIRM',
  'ENABLE_OFFICIAL_ORDER_TO_PRIVATE_FEATURE',
  'IS_OPEN_AUTO_REIMBURSEMENT',
  'IS_OPEN_CAR_APPLY_CHECK',
  'IS_ON_SITE_DISPATCH',
  'IS_OPEN_OVER_TIME_ORDER',
  'PUSH_ACCOUNT_TYPE',
] as const
/** The platform adds these unasked where a company has them. */
const unasked = ['ENABLE_TRAVEL_REIMBURSEMENT_FEATURE', 'USER_FORBIDDEN'] as const
export type Parameter = (typeof parameters | typeof unasked)[number]

export interface HomeInfo extends HomeData {
  /** The rank books without an application; others find their applications on the page. */
  needsNoApplication: boolean
  /** What the company has set: one of the parameters above, by its row in `company-settings/`. */
  setting<T>(row: Setting<T, Parameter>): T
}

export async function askForHomeInfo(): Promise<HomeInfo> {
  const { userId, loginOrgId: cid, mobilePhone } = loginContext()
  const owner = ownerOfSession()
  // The page shows without it, too.
  const rankId = await findRank().catch(() => undefined)
  const answer = await read.getHomeUserInfo({
    userParams: { userId, cid },
    parametersList: parameters.map((paramName) => ({ cid, paramName })),
    rankParams: { id: rankId, cid },
    overTimeApplyParams: { userId, cid, searchType: 1 },
    untraveledOrderParams: { cid, userId, corpPayType: 0 },
    confirmOrderParams: { userId, cid, passengerMobile: mobilePhone, pageNum: 1, pageSize: 10 },
  })
  const data = existing(answer)
  keepUpToDate(data.user, owner)
  const list = data.managementParametersList ?? (await retryOnce(readParameters))
  const parametersByName = new Map(list.map((one) => [one.paramName, one]))
  return {
    ...data,
    needsNoApplication: codeIs(data.rank?.isApplyRelation, 0),
    setting: (row) => settingIn(row, parametersByName.get(row[0])),
  }
}

/** Only a list says what a company hasn't set: without one, none of its controls would hold. */
async function readParameters(): Promise<Pick<SystemParameter, 'paramName' | 'paramValue'>[]> {
  const names = [...parameters, ...unasked]
  // Some that are set without a value mean something by it.
  const table = Object.fromEntries(names.map((name) => [name, [name, ifSet(asText)] as const]))
  return Object.entries(await readSettings(table)).flatMap(([paramName, paramValue]) =>
    paramValue === undefined ? [] : { paramName, paramValue },
  )
}

export async function askForNews(): Promise<HomeContent> {
  const { loginOrgId: cid } = loginContext()
  const query = { pageNum: 1, pageSize: 15, cid, sBannerType: 4 }
  return existing(await read.getInformationAndBanner(query))
}
