/*
 * Builds the calls for settings, people, their organisations and cost data, and smooths out
 * differences between platforms before pages see the answers. A `sends` function makes the request
 * text first; once the answer has been read, a `gives` function reworks its `data`, unless
 * `nothing` has already taken its place. An error thrown in `gives` ends the call like a failed
 * request, so these helpers allow for null where the platform may send it. One request also draws
 * on the login kept in storage.
 */
import { readStorage } from '@/platform/storage'
import { SmCrypto } from '@/request'
import { succeeded, unpacked } from '../answers'
import {
  body,
  calls,
  either,
  eitherText,
  envelope,
  member,
  noRows,
  plainBody,
  resultEnvelope,
  resultOf,
  segment,
  unencoded,
  withBlanks,
} from '../calls'
import { paths } from '@/request/paths'
import type { Visit } from '../records/activity'
import type { UnsettledTrip } from '../records/application'
import type { BudgetStatus, BudgetStatusQuery, DepositAnswer, DepositQuery } from '../records/budget'
import type {
  CostItem,
  CostItemQuery,
  EstimateProject,
  FinanceQuery,
  ManagedProject,
} from '../records/choices'
import type { Id, InCompany, OfUser, Page, Complaint } from '../records/common'
import type {
  ManagementParameter,
  ParameterQuery,
  ParameterSetting,
  SystemParameter,
  TravelType,
} from '../records/parameters'
import type { Department, EmployeeQuery, Rank, User } from '../records/people'
import type { Agent, AgentQuery, ProfileChange } from '../records/profile'
import type { HotelGuest, HotelGuestQuery } from '../records/standards'
import { codeIs, isOn } from '../result'
import { hasNoObjection } from '../verdicts'

/** Parameters, the platform itself, people and their organisations, budgets and cost items. */
export const baseService = calls('/travel/base/', {
  getManagementParamValue: body<{ cid?: Id; paramName: string }, ManagementParameter>([], {
    // The answer is a list, of which only the first row counts. Null or an empty list leads to
    // `unpacked({})`, so `unpacked` is never handed undefined.
    gives: (rows: unknown[] | null) => unpacked(rows?.[0] ?? {}),
  }),
  getSystemParameters: body<ParameterQuery, SystemParameter[]>([], {
    sends: parameterQuery,
    gives: settingsIn,
  }),
  getBatchParamSetting: body<ParameterQuery, ParameterSetting[]>([], {
    path: paths.parameterSettings,
    sends: parameterQuery,
    gives: settingsIn,
  }),
  getManagementparameterslist: body<{ cid?: Id; id: Id; hasRequired: 'flg' }, TravelType[]>([]),
  getParamsEncode: eitherText<string>({ sends: unencoded }),
  logout: body([], { path: paths.logout, method: 'GET' }),
  getCityCodeListByCode: body({}),
  saveYinsiLog: body<Visit>({}),
  deletePicture: resultEnvelope({ sends: unencoded }),
  getCurUserNotificationMessage: plainBody(),
  getSecurity: resultOf((answer) => ({ ...succeeded(answer), code: 200 }), {
    path: paths.security,
    method: 'GET',
  }),
  sendError: envelope(paths.errorReport),
  getGreyInfoByUser: envelope<OfUser, boolean>({ path: paths.greySetting, gives: isOn }),

  getUser: body<Id, User>({}, { method: 'GET', asks: segment }),
  getRankById: body<{ cid: Id; id?: Id }, Rank>(
    {},
    {
      // { rankName: 'B2' } comes out with `name` 'B2' as well, while a name that is already there
      // stays, even an empty one. Null is passed on as null.
      gives: (rank: (Rank & { rankName?: string }) | null) =>
        rank && { ...rank, name: rank.name ?? rank.rankName },
    },
  ),
  // People from outside may be unknown.
  getUserByIdUser: body<{ userId: Id }, User>({}, { nothing: null }),
  getUserOrganizationByUserId: body<OfUser, { compId?: Id; compName?: string }>({}, { nothing: null }),
  getEmployeeListByIds: body<{ cid: Id; userId: string }, User[]>([], { nothing: [] }),
  getInfoByUserIdAndCid: body<OfUser, User>([], { nothing: null }),
  getOrganizationInfo: body([]),
  getEmployeeListByCondtion: body<EmployeeQuery, Page<User>>([], { gives: readable, nothing: noRows }),
  getUserForbiddenCondition: body<OfUser & { dxid?: string }, boolean>([], { gives: isOn }),
  modifyUserGender: body<ProfileChange, Complaint>([], { isDone: hasNoObjection }),
  modifyUserEmail: body<ProfileChange, Complaint>([], { isDone: hasNoObjection }),
  modifyUserPhone: body<ProfileChange, Complaint>([], { isDone: hasNoObjection }),
  modifyUserIdNumber: body<ProfileChange, Complaint>([], { isDone: hasNoObjection }),
  modifyUserCostCenter: body<ProfileChange, Complaint>([], { isDone: hasNoObjection }),
  getOrganizationListPage: body<{ cid: Id; deptName?: string }, Page<Department>>({}, { nothing: noRows }),
  updateUserDepart: envelope<OfUser & Department>({ isDone: isAcknowledged }),
  getUserAgentList: either<AgentQuery, Agent[]>({ nothing: [] }),
  getRankList: body<{ cid: Id }, Rank[]>({}, { nothing: [] }),
  updateUserAgentByUserId: envelope(),
  findAllByMobilePhones: either<string[], UnsettledTrip[]>({ nothing: [], isDispensable: true }),
  filterConsumeUnConfirmUser: either<unknown, Id[]>({ nothing: [], isDispensable: true }),

  getTravelReimburseTypeList: member('data', null, {
    // { id: 4, paramValue: 'Train', paramOrder: 2 } keeps its fields and gains `value` 4, `name`
    // 'Train' and `order` 2. If `rows` is missing the result is undefined, which `row` turns into
    // null.
    gives: ({ rows }: { rows?: ReimburseType[] }) =>
      rows?.map((row) => ({ ...row, value: row.id, name: row.paramValue, order: row.paramOrder })),
  }),
  getOverBudgetStatusByCostCenterIds: body<BudgetStatusQuery, BudgetStatus>({}),
  getBalanceForPay: body<DepositQuery, DepositAnswer>({}, { sends: withBlanks }),
  getCostItemList: body<CostItemQuery, Page<CostItem & { value: Id; name: string }>>(
    {},
    { gives: withChoices, nothing: noRows },
  ),
  isCostCenterStop: body<{ cid: Id; id: Id; name?: string }, boolean>([], { gives: isOn }),
  getReimburseBillTypeSetting: body([], { sends: reimbursementLogin }),
  getTravelTypeMappReimburseBillList: resultEnvelope(),
  getTravelApplyUserReimburse: resultEnvelope(),
  checkOverTimeOrder: body({}),
  getOverTimeOrderByUserIds: body({}),
  getSubjectList: either<InCompany & { subjectCode: string }, EstimateProject[]>({ nothing: [] }),
  getTravelApplyUserList: either<HotelGuestQuery, HotelGuest[]>({ nothing: [] }),
  getCarTypeList: envelope(),
  getProjectManageList: either<
    FinanceQuery & {
      travelTypeName?: string
      travelTypeId?: Id
      costCenterName?: string
      costCenterId?: string
      projectManageName?: string
    },
    Page<ManagedProject>
  >({ nothing: noRows }),
})

/** Some platforms answer 200, others only without a word. */
function isAcknowledged({ code, message }: { code: unknown; message: unknown }): boolean {
  // Code 200 is enough, whatever the message. A missing code counts as 0, and 0 needs an empty
  // message: { code: 0, message: 'Department is closed' } is not done.
  return codeIs(code, 200) || (codeIs(code ?? 0, 0) && !message)
}

/** Null says that nothing is set. A code doesn't: a busy platform would switch off what the company controls. */
function settingsIn<Row>(settings: Row[] | null): Row[] {
  // The rows that use this have no `nothing`, because that would also make an empty list of an
  // answer with a code from 201 to 299.
  return settings ?? []
}

/**
 * Spreads one query over its names: { cid: 5, paramNameList: ['a', 'b'] } goes out as
 * [{"cid":5,"paramName":"a"},{"cid":5,"paramName":"b"}]. A missing list sends []; null is not
 * covered by the default and would throw.
 */
function parameterQuery({ cid, paramNameList = [] }: ParameterQuery) {
  return JSON.stringify(paramNameList.map((paramName) => ({ cid, paramName })))
}

/**
 * Marks a number as encrypted. `readable` looks for it anywhere in the text and cuts it out before
 * decrypting.
 */
const ENCRYPTED = 'JT0004'

/**
 * The fields `readable` may overwrite. Its loop names them again, so a further one has to be added
 * in both places.
 */
interface Secrets {
  mobilePhone?: string | null
  idNumber?: string | null
}

/** Phone and identity numbers may arrive encrypted. One that can't be read must not lose the whole list. */
async function readable<Page extends { rows?: Secrets[] } | null>(page: Page): Promise<Page> {
  // Rows and fields are handled one after another, each awaited, so the page is complete when it
  // is returned. A null page or one without rows skips the loop.
  for (const row of page?.rows ?? []) {
    for (const field of ['mobilePhone', 'idNumber'] as const) {
      // Null and undefined become an empty text, which has no mark, so such a field is skipped and
      // keeps its value.
      const text = String(row[field] ?? '')
      if (!text.includes(ENCRYPTED)) continue
      try {
        // The await has to be inside the try: a rejected promise would otherwise pass the catch by
        // and fail the whole call.
        row[field] = await SmCrypto.sm2Decrypt(text.replace(ENCRYPTED, ''))
      } catch {
        // Emptied, so that no page shows the encrypted text as if it were a number.
        row[field] = ''
      }
    }
  }
  // The same object that came in, with its rows changed in place.
  return page
}

interface ReimburseType {
  id: string | number
  paramValue: string
  paramOrder?: number
}

/**
 * Gives each cost item the `value` and `name` of a choice: `costItemID` 8 and `costItemName`
 * 'Hotel' are repeated under those names, and the original fields stay.
 */
function withChoices(page: Page<Required<CostItem>> | null) {
  const rows = page?.rows?.map((row) => ({ ...row, value: row.costItemID, name: row.costItemName }))
  // `rows` follows the spread so that the new rows replace the old, while the total is kept. A
  // null page stays null.
  return page && { ...page, rows }
}

/**
 * Ignores the call's argument and reads storage at each request, so a later login is picked up
 * without a reload.
 */
function reimbursementLogin() {
  const login = readStorage<{ companyId?: string; retTokenId?: string }>('reimbursementLoginMsg')
  // The one stored token goes out under two names. Without a stored login all three values are
  // undefined and the text is {}.
  return JSON.stringify({ compid: login?.companyId, token: login?.retTokenId, kvxToken: login?.retTokenId })
}
