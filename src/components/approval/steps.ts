import type { ApprovalLogEntry, EngineTrace } from '@/api/records/approval'
import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { HotelStayData } from '@/api/records/hotel-booking'
import { format, getLan, type KeyIn } from '@/locales'
import { ask } from '@/utils/asked'
import { billTypeTravel, flowSource } from '@/utils/common'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { dayAndTime, dayText } from '@/utils/day-text'
import type { BillRecord } from '@/utils/flow/records'
import { inYuan } from '@/utils/money'
import { orderDataOf } from '@/utils/order-data'
import { stepsTellOnlyDays } from '@/utils/company-settings/approval'
import { readSettings } from '@/utils/settings'

/** What was decided about a bill, by whom and when: one group for each cost centre, or for each start in the engine. */
export interface StepGroup {
  title: string
  steps: Step[]
}

interface Step {
  look: StepLook
  state: string
  /** Who, with his or her part in it. */
  person: string
  organisation: string
  amount: string
  opinion: string
  time: string
}

export type StepLook = 'done' | 'refused' | 'waiting' | 'plain'

export interface BillUnderReview {
  id: Id
  type: string
  source: string
  /** Hotels know their price when a step doesn't. It may still be on its way. */
  record?: Promise<BillRecord>
}

export async function readSteps(bill: BillUnderReview): Promise<StepGroup[]> {
  const settings = ask(() => readSettings({ isOnlyDay: stepsTellOnlyDays }))
  const [groups] = await Promise.all([
    bill.source === flowSource.qarn ? stepsInEngine(bill) : stepsInOwnFlow(bill),
    // How much they tell of the time is no reason to show none.
    settings.soon(),
  ])
  return groups.map(({ title, steps }) => ({
    title,
    steps: steps.map((step) => ({
      ...step,
      get time() {
        return (settings.data?.isOnlyDay ? dayText : dayAndTime)(step.time)
      },
    })),
  }))
}

/** Who has refused a bill, and why; '' where nobody says. */
export function refusalIn(groups: readonly StepGroup[] = []): string {
  const newest = groups.flatMap(({ steps }) => steps).find(({ look }) => look === 'refused')
  return newest?.opinion ? `${newest.person} ${newest.state}：${newest.opinion}` : ''
}

/** By the code of a step, in both flows. */
const states: { text: KeyIn<'flow_record.states'>; look: StepLook }[] = [
  { text: 'dealWith', look: 'waiting' },
  { text: 'agree', look: 'done' },
  { text: 'reject', look: 'refused' },
  { text: 'reject', look: 'refused' },
  { text: 'change', look: 'plain' },
  { text: 'sumit', look: 'plain' },
  { text: 'cancel', look: 'refused' },
  { text: 'revoke', look: 'refused' },
  { text: 'stop', look: 'refused' },
]
const WAITING = 0
const SENT_BACK = 3
const SUBMITTED = 5

function stateOf(code?: Id): Pick<Step, 'state' | 'look'> {
  const { text, look } = states[Number(code)] ?? {}
  return { state: text ? getLan(`flow_record.states.${text}`) : '', look: look ?? 'plain' }
}

const { flight, flightChange, hotel, toPrivateHotelRefund } = billTypeTravel
const wholeYuan = (amount: unknown): string => (Number(amount) ? inYuan(Math.round(Number(amount))) : '')

// ---- the platform's own flow ----

async function stepsInOwnFlow(bill: BillUnderReview): Promise<StepGroup[]> {
  const question = { billId: bill.id, billTypeID: bill.type }
  const [log, record] = await Promise.all([
    read.getApproverLogList(question),
    // It only adds to the steps: without it they are there all the same.
    Promise.resolve(bill.record).catch(() => undefined),
  ])
  const entries = (log ?? []).filter(({ costCenterId }) => !isNullOrUndefined(costCenterId))
  const centers = [...new Set(entries.map(({ costCenterId }) => String(costCenterId)))]
  return centers.map((center) => {
    const own = entries.filter(({ costCenterId }) => looseEqual(costCenterId, center))
    return {
      title: own[0]!.costCenterName ?? '',
      steps: own.map((entry) => ofEntry(entry, bill.type, record)),
    }
  })
}

function ofEntry(entry: ApprovalLogEntry, type: string, record?: BillRecord): Step {
  const isHotel = [hotel, toPrivateHotelRefund].some((one) => one === type)
  const submitter = isHotel && looseEqual(entry.state, SUBMITTED) ? record?.userCnName : undefined
  return {
    ...stateOf(entry.state),
    person: submitter ?? entry.aprvUserName ?? '',
    organisation: '',
    amount: isHotel ? wholeYuan(hotelAmount(entry, record)) : '',
    opinion: entry.reason ?? '',
    time: entry.aprvDate ?? '',
  }
}

function hotelAmount({ state, aprvAmount }: ApprovalLogEntry, record?: BillRecord): Id | undefined {
  const current = looseEqual(state, WAITING) ? record?.newPriceWithAddPrice : undefined
  return current || aprvAmount || orderDataOf<HotelStayData>(record ?? {}).originPrice
}

// ---- the workflow engine ----

/** The newest start comes first, and in each the newest step. */
async function stepsInEngine({ id, type }: BillUnderReview): Promise<StepGroup[]> {
  const cycles = (await read.queryAllTracesOfInstance({ businessKey: id })) ?? []
  return cycles
    .toReversed()
    .flatMap((cycle) => Object.values(cycle))
    .map((traces, index) => {
      const newestFirst = traces.toReversed()
      return {
        title: index ? `历史审批记录 - ${index}` : '',
        steps: newestFirst.map((trace, at) => ofTrace(trace, newestFirst[at + 1], type)),
      }
    })
}

function ofTrace(trace: EngineTrace, before: EngineTrace | undefined, type: string): Step {
  const { taskStatus, groupName = '', userName = '', orgName = '', endTime = '' } = trace
  // Opinions of orders carry an amount, and a flight's discount, behind the text.
  const isOpen = [WAITING, SENT_BACK].some((code) => looseEqual(taskStatus, code))
  const [, amount, discount] = ((isOpen ? before : trace)?.opinion ?? '').split('#')
  const isFlight = [flight, flightChange].some((one) => one === type)
  const hasAmount = isFlight || type === hotel
  const isSubmission = !before
  const role = isSubmission && groupName ? format('制单人({0})', [groupName]) : groupName
  return {
    ...stateOf(taskStatus),
    person: [role, userName].filter(Boolean).join(': '),
    organisation: orgName,
    amount: hasAmount
      ? wholeYuan(amount) + (isFlight && Number(discount) ? `(${Number(discount)})` : '')
      : '',
    opinion: hasAmount ? (trace.opinion ?? '').split('#')[0]! : (trace.opinion ?? ''),
    time: endTime,
  }
}
