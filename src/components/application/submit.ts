import { read, write } from '@/api/read'
import type { TravelApplyBill } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import { existing } from '@/api/refusal'
import { codeIs } from '@/api/result'
import { passesSteps } from '@/components/form/checks'
import { globalData } from '@/global-data'
import { getLan } from '@/locales'
import { getKvxRelateToken } from '@/mixins/travelMixin'
import { getLoginContextSync } from '@/session'
import { getBizDataModel } from '@/utils/applyFlow'
import { BudgetControl } from '@/utils/budgetControl'
import { applyState, billTypeTravel } from '@/utils/common'
import { isEmpty, looseEqual } from '@/utils/commonUtil'
import { chooseApprovers } from '@/utils/flow/choose-approvers'
import { flowHelper } from '@/utils/flow/flowHelper'
import type { BillRecord } from '@/utils/flow/records'
import { startsInEngine } from '@/utils/flow/starts-in-engine'
import { modal } from '@/utils/ModalsManager'
import { toldIfRefused } from '@/utils/tell-failure'
import { added, changed, sendingOnce, type Arrival } from '@/utils/sending-once'
import { billType, isChange, type ApplyForm, type BillType } from './apply-form'
import { budgetShow } from './budget'
import { flowTypeOf, type ApplyKind, type Submission } from './apply-kind'
import { readOwnAttachments } from './prepare'
import { toForm, toRecord } from './record'
import { processing, tripSteps } from './steps'

/** What the road to a submission needs of the page on which it starts. */
export interface SubmitPage {
  /** Leads the person to a field. */
  mend(field: string | undefined): void
  /** Shows what follows from the submission, and waits for a yes. */
  confirm(): Promise<boolean>
  send: ReturnType<typeof sendingApplication>
}

export interface Sent {
  id: Id
  isDraft: boolean
}

/** A form is for one application: one that has arrived isn't sent again for a new reason, but a draft is written on. */
export const sendingApplication = (name = '申请') =>
  sendingOnce<object, Sent>({
    name,
    busy: getLan('common_button.processing'),
    mayFollow: ({ isDraft }) => isDraft,
  })

/** Answers once the application counts; undefined when something objected or the person thought better of it. */
export async function submitApply(
  form: ApplyForm,
  kind: ApplyKind,
  as: BillType,
  page: SubmitPage,
): Promise<Sent | undefined> {
  const submission: Submission = { form, kind, as, buildRecord: () => toRecord(form, kind, as) }
  const sending = page.send(submission.buildRecord(), async (earlier) => {
    if (earlier) form.stored ??= { id: earlier.id, state: applyState.draft }
    if (!(await passesSteps(submission, kind.steps ?? tripSteps, page.mend))) return undefined
    const record = submission.buildRecord()
    const approved = as === billType.draft ? record : await prepareApproval(record, submission, page)
    if (!approved) return undefined
    const isDraft = approved.billType === billType.draft
    return {
      work: async () => ({ id: (await write.submitTravelBill(approved))!.id!, isDraft }),
      arrival: arrivalOf(approved, isDraft ? [applyState.draft] : underWay, kind),
    }
  })
  return (await toldIfRefused(sending))?.result
}

/** What was submitted waits for approval, or is in effect already. */
export const underWay: readonly number[] = [applyState.inReview, applyState.inEffect]

/** By what the platform shows that an application has arrived, in one of these states. */
export const arrivalOf = (
  record: TravelApplyBill,
  states: readonly number[],
  kind: ApplyKind,
): Arrival<Sent> => (record.id ? sameRecord(record, states, kind) : newRecord(record, states, kind))

const sentIn = (states: readonly number[], id: Id): Sent => ({
  id,
  isDraft: states.includes(applyState.draft),
})

/** What is new and alike is the one that was sent: sent again for a difference in detail, it would be there twice. */
function newRecord(record: TravelApplyBill, states: readonly number[], kind: ApplyKind): Arrival<Sent> {
  const { cid, userId, applyType, travelApplyUsers = [] } = record
  const { reason, startDate, endDate, startCity, endCity, travelTypeId } = record
  const people = travelApplyUsers.map((one) => ({ userId: one.userId }))
  return added({
    async among() {
      const query = { cid, userId: userId!, applyType, pageNum: 0, pageSize: 10 }
      const found = (await read.getTravelApplyListWithParam(query))?.rows ?? []
      return found.filter(({ state }) => codeIs(state, ...states))
    },
    maker: 'userId',
    facts: { reason, startDate, endDate, startCity, endCity, travelTypeId, travelApplyUsers: people },
    details: { read: ({ id }) => readWhole(id!, record, kind), facts: wholeOf(record, kind) },
    result: ({ id }) => sentIn(states, id!),
  })
}

/** What was there before has arrived only with all that the person has written since, files included. */
function sameRecord(record: TravelApplyBill, states: readonly number[], kind: ApplyKind): Arrival<Sent> {
  const id = record.id!
  return changed({
    async now() {
      const whole = await readWhole(id, record, kind)
      return codeIs(whole.state, ...states) ? whole : undefined
    },
    facts: wholeOf(record, kind),
    result: () => sentIn(states, id),
  })
}

const areFilesSent = (record: TravelApplyBill): boolean =>
  (record as { isChangeAccountFile?: boolean }).isChangeAccountFile ?? true

/** All that the person has written. */
function wholeOf(record: TravelApplyBill, kind: ApplyKind) {
  const { changeReason, pictureData } = record
  const { stored: _, tripSelectItem, ...fields } = toForm(record, kind)
  return {
    ...mapValues(fields, withoutGaps),
    tripSelectItem: tripSelectItem && { id: tripSelectItem.id },
    ...(!isEmpty(changeReason) && { changeReason }),
    ...(areFilesSent(record) && { files: pictureData }),
  }
}

/** The same of what is stored. */
async function readWhole(id: Id, record: TravelApplyBill, kind: ApplyKind) {
  const application = existing(await read.getTravelApply({ id }))
  const files = areFilesSent(record) ? (await readOwnAttachments(id)).map((file) => file.base64Content) : []
  const { state, changeReason } = application
  return { ...toForm(application, kind), state, changeReason, files }
}

const mapValues = (values: object, change: (value: unknown) => unknown): object =>
  Object.fromEntries(Object.entries(values).map(([name, value]) => [name, change(value)]))

/** What the form doesn't know of a traveller or a choice, the platform may. */
function withoutGaps(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(withoutGaps)
  if (typeof value !== 'object' || !value) return value
  return mapValues(
    Object.fromEntries(Object.entries(value).filter(([, part]) => !isEmpty(part))),
    withoutGaps,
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
  const model = getBizDataModel(kind.applyType, bill, { ...form, context }, isChange(form) ? 1 : 0)
  // The engine has one process for applications of all kinds.
  const approvers = await chooseApprovers(bill, isInEngine ? billTypeTravel.apply : flowTypeOf(kind), model)
  if (!approvers || !(await isCovered())) return undefined
  // In the platform's own flow everybody who travels needs an approver.
  const ofFlow = isInEngine
    ? { kvxToken: getKvxRelateToken(globalData.token ?? '') }
    : { passengerList: record.travelApplyUsers?.map((traveller) => ({ ...traveller, isOver: true })) }
  return { ...record, ...approvers, ...ofFlow } as TravelApplyBill
}
