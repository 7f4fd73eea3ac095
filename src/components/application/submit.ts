import httpService from '@/api'
import { read } from '@/api/read'
import type { TravelApplyBill } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import { refusal } from '@/api/refusal'
import { passesSteps } from '@/components/form/checks'
import { globalData } from '@/global-data'
import { getLan } from '@/locales'
import { getKvxRelateToken } from '@/mixins/travelMixin'
import { getLoginContextSync } from '@/session'
import { getBizDataModel } from '@/utils/applyFlow'
import { BudgetControl } from '@/utils/budgetControl'
import { billTypeTravel } from '@/utils/common'
import { looseEqual } from '@/utils/commonUtil'
import { chooseApprovers } from '@/utils/flow/choose-approvers'
import { flowHelper } from '@/utils/flow/flowHelper'
import type { BillRecord } from '@/utils/flow/records'
import { startsInEngine } from '@/utils/flow/starts-in-engine'
import { modal } from '@/utils/ModalsManager'
import type { SendingOnce } from '@/utils/sending-once'
import { applyState } from './actions'
import type { ApplyForm } from './apply-form'
import { budgetShow } from './budget'
import { flowTypeOf, type ApplyKind } from './apply-kind'
import { billType, toRecord, type BillType } from './record'
import { processing, tripSteps, type Submission } from './steps'

/** What the road to a submission needs of the page on which it starts. */
export interface SubmitPage {
  /** Leads the person to a field. */
  mend(field: string | undefined): void
  /** Shows what follows from the submission, and waits for a yes. */
  confirm(): Promise<boolean>
  sending: SendingOnce<Sent>
}

export interface Sent {
  id: Id
  isDraft: boolean
  /** As it stood in the form. */
  content?: unknown
}

/** A form is for one application, whatever is written in it: one that has arrived isn't sent again for a new reason. */
const theApplication = 'application'

/** Answers once the application counts; undefined when something objected or the person thought better of it. */
export async function submitApply(
  form: ApplyForm,
  kind: ApplyKind,
  as: BillType,
  page: SubmitPage,
): Promise<Sent | undefined> {
  const submission: Submission = { form, kind, as, buildRecord: () => toRecord(form, kind, as) }
  const content = submission.buildRecord()
  const earlier = await processing(page.sending.findEarlier(theApplication))
  if (earlier) {
    const isEdited = !looseEqual(earlier.content, content)
    if (!isEdited || !earlier.isDraft) {
      if (isEdited) await modal.showAlert(getLan('tips'), '申请此前已提交成功，之后修改的内容未生效。')
      return earlier
    }
    form.stored ??= { id: earlier.id, state: applyState.draft }
  }
  if (!(await passesSteps(submission, kind.steps ?? tripSteps, page.mend))) return undefined
  const record = submission.buildRecord()
  const approved = as === billType.draft ? record : await prepareApproval(record, submission, page)
  if (!approved) return undefined

  const isDraft = approved.billType === billType.draft
  const find = () => findSent(approved, form.stored?.state)
  const sent = async (work: Promise<Id | undefined>): Promise<Sent | undefined> => {
    const id = await work
    return id === undefined ? undefined : { id, isDraft, content }
  }
  return page.sending.send(
    () => sent(processing(sendBill(approved, find))),
    theApplication,
    () => sent(find()),
  )
}

/** Who approves, and whether the budget has room for it. A change can't become a draft. */
export async function prepareApproval(
  record: TravelApplyBill,
  { form, kind, as }: Submission,
  { confirm, mend }: Pick<SubmitPage, 'confirm' | 'mend'>,
): Promise<TravelApplyBill | undefined> {
  const bill = record as BillRecord
  const isInEngine = startsInEngine()
  const isJudged =
    !looseEqual(as, billType.withoutApproval) && (isInEngine || form.settings.isAuditsetTypeControl)
  const budget = new BudgetControl()
  const isCovered = async (): Promise<boolean> => {
    const hasRoom = await processing(budget.checkBudget(budgetShow(form), bill))
    // The person has been told why, and mends the amount after reading it.
    if (!hasRoom) void modal.whenRead().then(() => mend('estimatedAirfare fszNum'))
    return hasRoom
  }
  if (!isJudged) return (await isCovered()) && (await confirm()) ? record : undefined

  const flow = flowHelper.billInit({ billTypeId: flowTypeOf(kind), flowSource: globalData.startFlowSource })
  const { isNext, confirmStatus } = await flow.beforeSumit(bill)
  if (!isNext) {
    // Some cost centres have nobody to approve: the person may keep a draft, whose budget is already taken.
    if (confirmStatus !== 'confirm' || !(await isCovered())) return undefined
    if (!(await budget.findBudgetInfo(budgetShow(form), bill))) {
      if (!(await processing(budget.writeBudget(budgetShow(form), bill)))) return undefined
    }
    return (await confirm()) ? { ...record, billType: billType.draft } : undefined
  }
  if (!(await confirm())) return undefined
  const context = getLoginContextSync() ?? undefined
  const isChange = form.changeReason === undefined ? 0 : 1
  const model = getBizDataModel(kind.applyType, bill, { ...form, context }, isChange)
  // The engine has one process for applications of all kinds.
  const approvers = await chooseApprovers(bill, isInEngine ? billTypeTravel.apply : flowTypeOf(kind), model)
  if (!approvers || !(await isCovered())) return undefined
  const kvxToken = getKvxRelateToken(globalData.token ?? '')
  return { ...record, ...approvers, ...(isInEngine && { kvxToken }) } as TravelApplyBill
}

/**
 * Over a connection that breaks, a browser sends a request a second time without a word. What the platform then
 * refuses is the copy.
 */
async function sendBill(
  record: TravelApplyBill,
  find: () => Promise<Id | undefined>,
): Promise<Id | undefined> {
  const answer = await httpService.submitTravelBill(record)
  const reason = refusal('submitTravelBill', answer)
  if (reason === undefined) return answer.data!.id
  const arrived = await find()
  if (arrived === undefined) void modal.showAlert(getLan('tips'), reason || getLan('services.servicesError'))
  return arrived
}

/** Whether a submission has arrived whose answer was lost. */
async function findSent(record: TravelApplyBill, stateBefore?: Id): Promise<Id | undefined> {
  const { id, cid, userId, applyType, reason, startDate, endDate, travelApplyUsers = [] } = record
  if (id) {
    const data = await read.getTravelApply({ id })
    return data?.id && !looseEqual(data.state, stateBefore) ? id : undefined
  }
  const states = looseEqual(record.billType, billType.draft) ? [5] : [1, 2]
  const query = { cid, userId: userId!, applyType, pageNum: 0, pageSize: 10 }
  const data = await read.getTravelApplyListWithParam(query)
  const travellers = (of: typeof travelApplyUsers) => of.map((one) => String(one.userId)).sort()
  return data?.rows?.find(
    (row) =>
      states.some((state) => looseEqual(row.state, state)) &&
      looseEqual(
        [row.reason, row.startDate, row.endDate, travellers(row.travelApplyUsers ?? [])],
        [reason, startDate, endDate, travellers(travelApplyUsers)],
      ),
  )?.id
}
