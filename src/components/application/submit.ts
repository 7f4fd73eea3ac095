import { write } from '@/api/read'
import type { TravelApplyBill } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import type { Rank } from '@/api/records/people'
import { codeIs } from '@/api/result'
import { passesSteps } from '@/components/form/checks'
import { globalData } from '@/global-data'
import { getLan } from '@/locales'
import { centreToken } from '@/utils/login/centre-token'
import type { Address } from '@/platform/routes'
import { getLoginContextSync } from '@/session'
import { getBizDataModel } from '@/utils/applyFlow'
import type { Asked } from '@/utils/asked'
import type { BudgetControl } from '@/utils/budgetControl'
import { applyState, billTypeTravel } from '@/utils/common'
import { looseEqual } from '@/utils/commonUtil'
import { chooseApprovers } from '@/utils/flow/choose-approvers'
import { flowHelper } from '@/utils/flow/flowHelper'
import type { BillRecord } from '@/utils/flow/records'
import { startsInEngine } from '@/utils/flow/starts-in-engine'
import { modal } from '@/utils/ModalsManager'
import { toldIfRefused } from '@/utils/tell-failure'
import { added, changed, formSender, type Arrival } from '@/utils/sending-once'
import type { KeptDraft } from '@/utils/unheard'
import { sentAs, isChange, type ApplyForm, type SentAs } from './apply-form'
import { budgetShow } from './budget'
import { flowTypeOf, type ApplyKind, type Submission } from './apply-kind'
import { readApplication } from './actions'
import { readListed } from '@/utils/listed-applications'
import { toRecord } from './record'
import { areDaysOver, asking, processing, tripSteps, wasRewritten } from './steps'
import { withRanks } from './travellers'
import { findReturned } from './withdraw'

/** What the road to a submission needs of the page on which it starts. */
export interface SubmitPage {
  /** Leads the person to a field. */
  mend(field: string | undefined): void
  /** Shows what follows from the submission, and waits for a yes. */
  confirm(): Promise<boolean>
  send: ReturnType<typeof sendingApplication>
  /** Of this form. */
  budget: BudgetControl
  /** The workflow engine has sent the application back. */
  isReturned?(): boolean
}

export interface Sent {
  id: Id
  isDraft: boolean
}

/**
 * A form is for one application: one that has arrived isn't sent again for a new reason, but a draft is written on. `list`:
 * where people find a new one.
 */
export const sendingApplication = (name: string, list?: Address, draft?: KeptDraft) =>
  formSender<object, Sent>({
    name,
    list,
    draft,
    busy: getLan('common_button.processing'),
    mayFollow: ({ isDraft }) => isDraft,
  })

/** People of some ranks need nobody's approval. No form shows by that: it is asked meanwhile, and counts when something is sent. */
export async function howToSend(isDraft: boolean, rank: Asked<Rank | null>): Promise<SentAs> {
  if (isDraft) return sentAs.draft
  return codeIs((await processing(rank.known()))?.isApplyRelation, 2)
    ? sentAs.withoutApproval
    : sentAs.submission
}

/** Answers once the application counts; undefined when something objected or the person thought better of it. */
export async function submitApply(
  form: ApplyForm,
  kind: ApplyKind,
  as: SentAs,
  page: SubmitPage,
): Promise<Sent | undefined> {
  if (as !== sentAs.draft) form.travelApplyUsers = await asking(() => withRanks(form.travelApplyUsers))
  const submission: Submission = { form, kind, as, buildRecord: () => toRecord(form, kind, as) }
  let isBegun = false
  const prepare = async (earlier: Sent | undefined, mayBeOwn: boolean) => {
    isBegun = true
    if (earlier) form.stored ??= { id: earlier.id, state: applyState.draft }
    if (!(await passesSteps(submission, kind.steps ?? tripSteps, page.mend))) return undefined
    if (!mayBeOwn && !(await passesSteps(submission, [wasRewritten], page.mend))) return undefined
    const record = submission.buildRecord()
    const approved = as === sentAs.draft ? record : await prepareApproval(record, submission, page)
    if (!approved) return undefined
    const isDraft = approved.billType === sentAs.draft
    if (!isDraft && !(await passesSteps(submission, [areDaysOver], page.mend))) return undefined
    return {
      work: async () => ({ id: (await write.submitTravelBill(approved))!.id!, isDraft }),
      arrival: arrivalOf(approved, isDraft ? [applyState.draft] : underWay, page.isReturned?.()),
    }
  }
  const sending = page.send(submission.buildRecord(), prepare, { isStored: !!form.stored })
  const sent = await toldIfRefused(sending)
  if (sent) page.budget.settle()
  // Before that, whoever looks for an earlier one leaves it its budget.
  else if (isBegun) await page.budget.giveBack()
  return sent?.result
}

/** What was submitted waits for approval, or is in effect already. */
export const underWay: readonly number[] = [applyState.inReview, applyState.inEffect]

/** By what the platform shows that an application has arrived, in one of these states. `isReturned`: the engine had sent it back. */
export const arrivalOf = (
  record: TravelApplyBill,
  states: readonly number[],
  isReturned?: boolean,
): Arrival<Sent> => (record.id ? sameRecord(record, states, isReturned) : newRecord(record, states))

const sentIn = (states: readonly number[], id: Id): Sent => ({
  id,
  isDraft: states.includes(applyState.draft),
})

/** By these an application is known: the platform words most other things in its own way. */
const factsOf = ({ reason, startDate, endDate, startCity, endCity, travelApplyUsers }: TravelApplyBill) => ({
  reason,
  startDate,
  endDate,
  startCity,
  endCity,
  travelApplyUsers: travelApplyUsers?.map(({ userId }) => ({ userId })),
})

/** What is new and alike is the one that was sent: sent again for a difference in detail, it would be there twice. */
function newRecord(record: TravelApplyBill, states: readonly number[]): Arrival<Sent> {
  return added({
    among: async () => (await readListed(record)).filter(({ state }) => codeIs(state, ...states)),
    maker: 'userId',
    facts: factsOf(record),
    details: { read: ({ id }) => readApplication(id!) },
    result: ({ id }) => sentIn(states, id!),
  })
}

/** What was there before has arrived once it stands as it was written, and no longer waits for its maker. */
function sameRecord(
  record: TravelApplyBill,
  states: readonly number[],
  isReturned: boolean | undefined,
): Arrival<Sent> {
  const id = record.id!
  return changed({
    async now() {
      const application = await readApplication(id)
      const isThere = codeIs(application.state, ...states) && !(isReturned && (await findReturned(id)))
      return isThere ? application : undefined
    },
    facts: {
      ...factsOf(record),
      changeReason: record.changeReason,
      // What is in effect waits once it is changed; of a draft, perhaps only these were written anew.
      state: undefined,
      remark: undefined,
      travelType: undefined,
      transportation: undefined,
    },
    result: () => sentIn(states, id),
  })
}

/** Who approves, and whether the budget has room for it. A change can't become a draft. */
export async function prepareApproval(
  record: TravelApplyBill,
  { form, kind, as }: Submission,
  { confirm, mend, budget }: Pick<SubmitPage, 'confirm' | 'mend' | 'budget'>,
): Promise<TravelApplyBill | undefined> {
  const bill = record as BillRecord
  const isInEngine = startsInEngine()
  const isJudged =
    !looseEqual(as, sentAs.withoutApproval) && (isInEngine || form.settings.isAuditsetTypeControl)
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
    if (confirmStatus !== 'confirm' || !(await isCovered()) || !(await confirm())) return undefined
    if (!(await processing(budget.occupy(budgetShow(form), bill)))) return undefined
    return { ...record, billType: sentAs.draft }
  }
  if (!(await confirm())) return undefined
  const context = getLoginContextSync() ?? undefined
  const model = getBizDataModel(kind.applyType, bill, { ...form, context }, isChange(form) ? 1 : 0)
  // The engine has one process for applications of all kinds.
  const approvers = await chooseApprovers(bill, isInEngine ? billTypeTravel.apply : flowTypeOf(kind), model)
  if (!approvers || !(await isCovered())) return undefined
  // In the platform's own flow everybody who travels needs an approver.
  const ofFlow = isInEngine
    ? { kvxToken: centreToken() }
    : { passengerList: record.travelApplyUsers?.map((traveller) => ({ ...traveller, isOver: true })) }
  return { ...record, ...approvers, ...ofFlow } as TravelApplyBill
}
