import type { EngineActivity } from '@/api/records/approval'
import httpService from '@/api'
import { read } from '@/api/read'
import type { ApprovalPost } from '@/api/records/approval'
import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'
import { format, getLan } from '@/locales'
import { topPage } from '@/platform/navigation'
import { currentPage } from '@/platform/page-at-work'
import { pick } from '@/platform/pick'
import { pageIn, type PageIn } from '@/platform/routes'
import { loginContext } from '@/session'
import { billTypeTravel } from '@/utils/common'
import { isNullOrUndefined, isOn, looseEqual } from '@/utils/commonUtil'
import { modal, withLoading } from '@/utils/ModalsManager'
import { ownBillsAreBarred } from '@/utils/company-settings/approval'
import { readSettings } from '@/utils/settings'
import { applicationTypes, billKind, type BillKind } from './bill-kinds'
import { startsInEngine } from './starts-in-engine'
import type { NextApprover, BillRecord, BillTraveller } from './records'

/**
 * Who approves a bill next. What is chosen goes into the bill as it stands, whichever flow runs it:
 *
 *   const approvers = await chooseApprovers(bill, billType, model)
 *   if (approvers) await send({ ...bill, ...approvers })
 *
 * It always answers: with nobody in the list where nobody has to be named, and with undefined when the person went back
 * without a choice. No indicator of the caller's may lie above it: a person chooses on a page of its own.
 */
export function chooseApprovers(
  bill: BillRecord,
  billType: string,
  bizDataModel: Record<string, unknown> = {},
): Promise<ChosenApprovers | undefined> {
  return startsInEngine() ? chooseInEngine(billType, bizDataModel) : chooseInOwnFlow(bill, billType)
}

export type ChosenApprovers = OwnFlowStart | EngineStart

export interface OwnFlowStart {
  auditUserList: NextApprover[]
  /** Orders: the travellers, each with the approvers of his or her own cost centre. */
  passengerList?: BillTraveller[]
}

/** Who does the first step in the engine, and what its rules know of the bill. */
export interface EngineStart {
  processDefName: string
  nextTaskAssignments: Participant[]
  opinion: string
  bizDataModel: Record<string, unknown>
}

export interface Participant {
  activityDefId: Id
  orgId: Id
  participantId: Id
  participantType: 0
  userName: string
}

/** A step of the flow on the page of candidates, in the words of either flow. */
export interface Step<Choice = unknown> {
  title: string
  /** What it is called when nobody is chosen for it. */
  name: string
  candidates: Candidate<Choice>[]
}

export interface Candidate<Choice = unknown> {
  name: string
  isFemale: boolean
  /** Nobody approves what is his or her own, where the company says so. */
  isBarred: boolean
  choice: Choice
}

const APPROVAL = '/src/pages/package-approval'

/** One choice for each step; undefined when the page was left. */
const choose = <Choice>(
  page: PageIn<typeof APPROVAL>,
  steps: Step<Choice>[],
  notice = '',
): Promise<Choice[] | undefined> => {
  modal.hideLoading()
  return pick(pageOf(page), { steps, notice })
}
const pageOf = pageIn(APPROVAL)

// ---- the platform's own flow ----

export async function chooseInOwnFlow(
  bill: BillRecord,
  billType: string,
  asker = currentPage(),
): Promise<OwnFlowStart | undefined> {
  const kind = billKind(billType)
  const travellers = bill.passengerList ?? []
  if (kind.isApprovedByTraveller && travellers.length > 1) {
    modal.hideLoading()
    const passengerList = await pick<BillTraveller[]>(pageOf('select-approver-travel-mult'), {
      bill,
      billType,
    })
    return passengerList && { auditUserList: [], passengerList }
  }
  const posts = await nextPosts(kind.nextPostQuery(bill, billType), bill, billType)
  // Whoever has gone meanwhile is not asked above another page.
  if (topPage() !== asker) return undefined
  const auditUserList = posts.length ? await choosePosts(posts, billType, bill) : []
  if (!auditUserList) return undefined
  const [first, ...others] = travellers
  return kind.isApprovedByTraveller && first
    ? { auditUserList, passengerList: [{ ...first, auditUserList }, ...others] }
    : { auditUserList }
}

type Query = ReturnType<BillKind['nextPostQuery']>

/** The posts that come next, with those who hold them. */
export async function nextPosts(
  query: Query,
  bill: BillRecord,
  billType: string,
): Promise<Step<NextApprover>[]> {
  const [posts, barred] = await withLoading(
    Promise.all([read.getNextPost(query), barredFrom(bill, billType)]),
    getLan('loading'),
  )
  return (posts ?? []).map((post) => stepOf(post, barred))
}

export const choosePosts = (
  steps: Step<NextApprover>[],
  billType: string,
  bill: BillRecord,
): Promise<NextApprover[] | undefined> => choose('select-approver-travel', steps, noticeOf(billType, bill))

function stepOf({ userList, ...post }: ApprovalPost, barred: Id[]): Step<NextApprover> {
  const { postId, postName, costCenterId, costCenterName = '', orderNum } = post
  return {
    title: `${costCenterName} (${postName ?? ''})`,
    name: costCenterName,
    candidates: (userList ?? []).map(({ userId, userCnName = '', gender }) => ({
      name: userCnName,
      isFemale: looseEqual(gender, 0),
      isBarred: barred.some((id) => looseEqual(id, userId)),
      choice: { postId, postName, costCenterId, orderNum, userId, userCnName },
    })),
  }
}

const barringTypes = [...applicationTypes, billTypeTravel.account]

/** Travellers and applicant, where the company lets nobody approve what is his or her own. */
async function barredFrom(bill: BillRecord, billType: string): Promise<Id[]> {
  if (!barringTypes.includes(billType)) return []
  const { userId } = loginContext()
  if (!(await readSettings({ isOwnBarred: ownBillsAreBarred })).isOwnBarred) return []
  const travellers = bill.travelApplyUsers ?? bill.applyUserList ?? bill.passengerList ?? []
  return [bill.userId ?? userId, ...travellers.map((traveller) => traveller.userId)].filter(
    (id) => id !== undefined,
  )
}

const peopleOf = new Map<
  string,
  'book_flight.passenger' | 'book_hotel.checkInPerson' | 'train_order.passengers'
>([
  [billTypeTravel.flight, 'book_flight.passenger'],
  [billTypeTravel.flightChange, 'book_flight.passenger'],
  [billTypeTravel.hotel, 'book_hotel.checkInPerson'],
  [billTypeTravel.train, 'train_order.passengers'],
])

/** Some are asked about for another reason than the standard: the city, or a company that has all orders approved. */
function noticeOf(billType: string, bill: BillRecord): string {
  const people = peopleOf.get(billType)
  if (!people) return ''
  const { isAbove, isElsewhere } = isInReview(bill)
    ? causeInRecord(bill)
    : causeAmong(bill.passengerList ?? [], bill)
  if (isAbove) return format(getLan('flow_travel.bookTips'), [getLan(people)])
  return isElsewhere ? getLan('common.cityRestrictions') : ''
}

export const isInReview = ({ billCostCenters }: BillRecord): boolean =>
  !!billCostCenters?.some(({ billId }) => billId)

const isWithinStandard = ({ isOver }: BillTraveller): boolean => !isNullOrUndefined(isOver) && !isOn(isOver)

/** Of a train, the order itself says where it goes. */
const causeAmong = (travellers: BillTraveller[], order: BillRecord) => ({
  isAbove: !travellers.length || !travellers.every(isWithinStandard),
  isElsewhere: [order, ...travellers].some(({ isDifferentCity }) => Number(isDifferentCity)),
})

/** In a reason, it says that the city isn't one of the application's. */
const OTHER_CITY = /strict(Flight|Hotel|Train)City/

/** What an approver has before him or her doesn't judge each traveller, but keeps why it was booked so. */
const causeInRecord = ({ overproofReason }: BillRecord) => ({
  isAbove: !!overproofReason?.replace(OTHER_CITY, '').trim(),
  isElsewhere: OTHER_CITY.test(overproofReason ?? ''),
})

// ---- the workflow engine ----

/** The engine often knows by itself who comes next; then nobody is asked. */
async function chooseInEngine(
  billType: string,
  bizDataModel: Record<string, unknown>,
): Promise<EngineStart | undefined> {
  const asker = currentPage()
  const { processDefName, answer } = await withLoading(async () => {
    const { rtqLoginOrgId = '' } = loginContext()
    // The engine may know the process by itself, but a busy one would let the bill out without an approver.
    const config = await read.getConfigByRtqOrgIdAndBillTypeId(rtqLoginOrgId, billType)
    const processDefName = config?.processDefName ?? ''
    const question = { processDefName, action: 'start', bizDataModel }
    return { processDefName, answer: await httpService.getNextNodeQarn(question) }
  }, getLan('loading'))
  if (topPage() !== asker) return undefined
  if (!codeIs(answer, 200)) {
    modal.showToast(answer.message || getLan('services.servicesError'))
    return undefined
  }
  const activities = answer.data ?? []
  const nextTaskAssignments = activities.length
    ? await choose('select-approver-travel-qarn', activities.map(stepInEngine))
    : []
  return nextTaskAssignments && { processDefName, nextTaskAssignments, opinion: '', bizDataModel }
}

function stepInEngine({
  activityDefId,
  activityDefName = '',
  participant,
  userList,
}: EngineActivity): Step<Participant> {
  const { orgId = '', orgName = '', groupName = '' } = participant ?? {}
  return {
    title: `${activityDefName} ${orgName}(${groupName})`,
    name: orgName,
    candidates: (userList ?? []).map(({ userId, userName, gender }) => ({
      name: userName,
      isFemale: looseEqual(gender, 0),
      isBarred: false,
      choice: { activityDefId, orgId, participantId: userId, participantType: 0, userName },
    })),
  }
}
