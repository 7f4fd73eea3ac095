import httpService from '@/api'
import type { TravelApplyBill } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import { refusal } from '@/api/refusal'
import { passesSteps } from '@/components/form/checks'
import { globalData } from '@/global-data'
import { getLan } from '@/locales'
import { getBizDataModel } from '@/utils/applyFlow'
import { flowSource } from '@/utils/common'
import { looseEqual } from '@/utils/commonUtil'
import { chooseApprovers } from '@/utils/flow/choose-approvers'
import { flowHelper } from '@/utils/flow/flowHelper'
import type { BillRecord } from '@/utils/flow/records'
import { modal } from '@/utils/ModalsManager'
import type { SendingOnce } from '@/utils/sending-once'
import { billType, toRecord } from './record'
import { processing, type Submission } from './steps'

/** What the road to a submission needs of the page on which it starts. */
export interface Desk {
  /** Leads the person to a field. */
  mend(field: string | undefined): void
  /** Shows who bears the costs, and waits for a yes. */
  confirm(): Promise<boolean>
  sending: SendingOnce<Sent>
}

export interface Sent {
  id: Id
  isDraft: boolean
}

/** Answers once the application counts; undefined when something objected or the person thought better of it. */
export async function submitApply(submission: Submission, desk: Desk): Promise<Sent | undefined> {
  const { form, kind, as } = submission
  const draw = () => toRecord(form, kind, as)
  const arrived = await processing(desk.sending.findEarlier(draw()))
  if (arrived !== undefined) return arrived
  if (!(await passesSteps(submission, kind.steps, desk.mend))) return undefined
  const record = draw()
  const approved = as === billType.draft ? record : await onTheWayToApproval(record, submission, desk)
  return approved && send(approved, submission, desk)
}

async function onTheWayToApproval(
  record: TravelApplyBill,
  { form, kind, as }: Submission,
  desk: Desk,
): Promise<TravelApplyBill | undefined> {
  const isInEngine = globalData.startFlowSource === flowSource.qarn
  const isJudged = as === billType.submission && (isInEngine || form.settings.isAuditsetTypeControl)
  if (!isJudged) return (await desk.confirm()) ? record : undefined

  const bill = flowHelper.billInit({ billTypeId: kind.billType, flowSource: globalData.startFlowSource })
  const asked = record as BillRecord
  const { isNext, confirmStatus } = await bill.beforeSumit(asked)
  if (!isNext) {
    const isDraft = confirmStatus === 'confirm' && (await desk.confirm())
    return isDraft ? { ...record, billType: billType.draft } : undefined
  }
  if (!(await desk.confirm())) return undefined
  const approvers = await chooseApprovers(
    asked,
    kind.billType,
    getBizDataModel(kind.applyType, asked, form, 0),
  )
  return approvers && ({ ...record, ...approvers } as TravelApplyBill)
}

async function send(
  record: TravelApplyBill,
  { form, kind, as }: Submission,
  { sending }: Desk,
): Promise<Sent | undefined> {
  const sent = (id: Id | undefined) =>
    id === undefined ? undefined : { id, isDraft: record.billType === billType.draft }
  const find = () => findSent(record, form.stored?.state)
  return sending.send(
    async () => sent(await processing(sendBill(record, find))),
    toRecord(form, kind, as),
    async () => sent(await find()),
  )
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
    const { data } = await httpService.getTravelApply({ id })
    return data?.id && !looseEqual(data.state, stateBefore) ? id : undefined
  }
  const states = looseEqual(record.billType, billType.draft) ? [5] : [1, 2]
  const query = { cid, userId: userId!, applyType, pageNum: 0, pageSize: 10 }
  const { data } = await httpService.getTravelApplyListWithParam(query)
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
