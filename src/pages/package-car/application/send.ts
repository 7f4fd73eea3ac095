/*
 * Takes a car application from its form through checks, approval and writing. `submitCar` serves
 * drafts and new submissions, `changeCar` an application that is already stored. Both hand
 * `page.send` a function that runs the steps, builds the record and returns the write as `work`,
 * together with an `arrival` that tells how to recognise the record on the platform. As soon as a
 * step objects or the person declines, that function returns undefined and there is no write to
 * run.
 */
import { read, write } from '@/api/read'
import type { CarApply } from '@/api/records/car'
import type { Id } from '@/api/records/common'
import { Refused } from '@/api/refusal'
import { codeIs } from '@/api/result'
import { readApplication } from '@/components/application/actions'
import { isChange, sentAs, type SentAs } from '@/components/application/apply-form'
import { readListed } from '@/utils/listed-applications'
import {
  asking,
  haveClosedCostCenters,
  lackPapers,
  losesFiles,
  objectionToSigns,
  processing,
  wasChangedMeanwhile,
  wasRewritten,
} from '@/components/application/steps'
import { underWay, type sendingApplication, type Sent } from '@/components/application/submit'
import { objectionToLeavers, withRanks } from '@/components/application/travellers'
import { passesSteps, type Step } from '@/components/form/checks'
import { findMissing } from '@/components/form/rows'
import { globalData } from '@/global-data'
import { getLan } from '@/locales'
import { centreToken } from '@/utils/login/centre-token'
import { getLoginContextSync } from '@/session'
import { getBizDataModel } from '@/utils/applyFlow'
import { applyState, applyType, billTypeTravel } from '@/utils/common'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { chooseApprovers } from '@/utils/flow/choose-approvers'
import { flowHelper } from '@/utils/flow/flowHelper'
import type { BillRecord } from '@/utils/flow/records'
import { startsInEngine } from '@/utils/flow/starts-in-engine'
import { added, changed, type Arrival } from '@/utils/sending-once'
import { toldIfRefused } from '@/utils/tell-failure'
import { carRows, objectionToDays, type CarForm } from './car-form'
import type { CarSettings } from './open'
import { forApproval, submission, toCarChange, toCarRecord } from './record'
import { brokenCarRule, isExempt } from './rules'

/** The way of an application for a car from its form to the platform. */

interface FormPage {
  /**
   * Decides, together with the engine, whether approvers are asked, and holds the times of day
   * that need no approval.
   */
  settings: CarSettings
  /** Leads the person to a field. */
  mend(field: string | undefined): void
  /** The last question: who bears the costs. */
  confirm(): Promise<boolean>
  send: ReturnType<typeof sendingApplication>
}

// ---- what it must pass ----

const lacksFields: Step<CarForm> = (form) => findMissing(carRows.flat(), form)

const isIllegible: Step<CarForm> = ({ reason }) =>
  objectionToSigns(reason, { text: getLan('carApply.tipsMessage.reasonIncorrectTips'), field: 'reason' })

/**
 * With no rule on the form this yields undefined, the same answer `brokenCarRule` gives when
 * nothing is broken.
 */
const breaksRule: Step<CarForm> = (form) => form.rule && brokenCarRule(form, form.rule)

const lacksPapers: Step<CarForm> = ({ travellers }) => lackPapers({ form: { travelApplyUsers: travellers } })

/** The platform knows more of its rules than it tells. */
async function judge(record: CarApply): Promise<{ text: string } | undefined> {
  // A refusal is an answer about the application, so it becomes an objection, with a general text
  // when no reason came. Any other failure says nothing about the application and is thrown on to
  // the caller.
  try {
    await processing(read.judgeEvectionCarApply(record))
    return undefined
  } catch (failure) {
    if (failure instanceof Refused) return { text: failure.reason || getLan('services.servicesError') }
    throw failure
  }
}

/**
 * The platform is asked only when the rule names a vehicle policy; otherwise this is false, which
 * is no objection. Drafts pass here too and are judged as if they were being submitted for
 * approval.
 */
const isUnfit: Step<CarForm> = (form) =>
  !isNullOrUndefined(form.rule?.vehiclePolicyName) && judge(forApproval(toCarRecord(form, submission)))

/** The calendar accepted them on another day: a draft may lie for long, and a form stay open over night. */
const areDaysOver: Step<CarForm> = (form) => {
  // A form without a start date raises no objection here; that is left to the check for missing
  // fields.
  const { startDate: start, endDate: end } = form
  const text = start && objectionToDays(form, { start, end })
  return text ? { text, field: 'dates' } : undefined
}

const haveLeft: Step<CarForm> = async ({ travellers }) => {
  const text = await objectionToLeavers(travellers)
  return text ? { text, field: 'travellers' } : undefined
}

/** What a form that is filled in from earlier hears of when it opens, and what counts when it is sent. */
export const lapsingSteps: readonly Step<CarForm>[] = [areDaysOver, haveLeft]

/**
 * What can be told from the form itself, such as missing fields and a broken rule, stands at the
 * front; `isUnfit` sends the whole record to the platform and stands last. A draft may keep days
 * that are over or travellers who have left, so the lapsing steps are left out for it and count
 * once it is submitted.
 */
const newSteps = (isDraft: boolean): Step<CarForm>[] => [
  lacksFields,
  isIllegible,
  breaksRule,
  lacksPapers,
  (form) => losesFiles({ form }),
  ...(isDraft ? [] : lapsingSteps),
  isUnfit,
]

/**
 * A change is checked against the cost shares of the stored application, not of the form, with
 * `percent` renamed to `percentage` and turned into a number. With nothing stored the list is
 * empty. Unlike `isUnfit`, the last step asks the platform whether or not the rule names a vehicle
 * policy.
 */
const changeSteps: Step<CarForm>[] = [
  lacksFields,
  breaksRule,
  ({ stored }) =>
    haveClosedCostCenters({
      form: {
        isShareCost: false,
        costShareList: (stored?.travelApplyDetail ?? []).map(({ userId, ...share }) => ({
          ...share,
          userId: String(userId ?? ''),
          percentage: Number(share.percent),
        })),
      },
    }),
  (form) => judge(toCarChange(form)),
]

// ---- who approves it ----

const areApproversAsked = (form: CarForm, settings: CarSettings): boolean =>
  (startsInEngine() || settings.areApproversChosen) && !isExempt(form, settings)

/** Undefined when the person thought better of it. */
async function withApprovers(record: CarApply, form: CarForm): Promise<CarApply | undefined> {
  // The travellers are copied before they are marked, so the record handed in stays as it was. The
  // bill carries the same list under both names.
  const travellers = (record.travelApplyUsers ?? []).map((traveller) => ({ ...traveller, isOver: true }))
  const bill = { ...record, travelApplyUsers: travellers, passengerList: travellers } as BillRecord
  const model = getBizDataModel(
    applyType.car,
    // By the department that pays the engine knows who approves.
    { ...bill, billCostCenters: record.travelApplyDetail },
    {
      userInfo: form.userInfo,
      tripSelectItem: { name: form.type?.paramValue },
      context: getLoginContextSync(),
    },
    isChange(form) ? 1 : 0,
  )
  // Read once, because the bill type and the token below must follow the same answer.
  const isInEngine = startsInEngine()
  // The engine has one process for applications of all kinds.
  const approvers = await chooseApprovers(bill, isInEngine ? billTypeTravel.apply : billTypeTravel.car, model)
  // Undefined travels up to `submitCar` or `changeCar`, which then stop before anything is
  // written.
  if (!approvers) return undefined
  const kvxToken = centreToken()
  // The approvers are spread after the bill, so their fields win over fields of the same name.
  // Outside the engine `false` is spread, which adds no token.
  return { ...bill, ...approvers, ...(isInEngine && { kvxToken }) } as CarApply
}

/** Whether the flow takes it. */
async function isAccepted(record: CarApply): Promise<boolean> {
  // The flow is asked with the bill type of a car, also when `withApprovers` chooses approvers
  // under the engine's common type.
  const flow = flowHelper.billInit({ billTypeId: billTypeTravel.car, flowSource: globalData.startFlowSource })
  return !!(await flow.beforeSumit(record as BillRecord)).isNext
}

// ---- sending ----

/** By what the platform shows that it has arrived. */
const contentsOf = ({
  reason,
  startDate,
  endDate,
  startTime,
  endTime,
  startVillage,
  endVillage,
  requlationId,
  remark,
}: CarApply) => ({
  reason,
  startDate,
  endDate,
  startTime,
  endTime,
  startVillage,
  endVillage,
  requlationId,
  remark,
})

/** Some platforms add seconds to the times of a day. */
async function readSent(id: Id): Promise<CarApply> {
  const stored: CarApply = await readApplication(id)
  const { startTime, endTime } = stored
  // "08:30:00" becomes "08:30", so that seconds don't make a stored time differ from the one sent.
  // A missing time stays undefined.
  return { ...stored, startTime: startTime?.slice(0, 5), endTime: endTime?.slice(0, 5) }
}

/**
 * Describes how to recognise the record once the platform has it in one of `states`. With an id it
 * is a change and is read directly; without one it has to be found among the listed applications,
 * first by the facts in `listed`, then by the details of a candidate.
 */
function arrivalOf(record: CarApply, states: readonly number[]): Arrival<Sent> {
  const { id, changeReason } = record
  const isThere = ({ state }: CarApply) => codeIs(state, ...states)
  const { startDate, endDate, startVillage, endVillage, requlationId, ...others } = contentsOf(record)
  const listed = { startDate, endDate, startVillage, endVillage, requlationId }
  // The reason for a change is compared only when one was given; an empty one would otherwise have
  // to match as well.
  const facts = { ...listed, ...others, ...(changeReason && { changeReason }) }
  const result = (stored: CarApply) => ({ id: stored.id!, isDraft: states.includes(applyState.draft) })
  if (id)
    return changed({
      async now() {
        // Being stored is not enough. A draft that is being submitted already exists under its id,
        // but counts as arrived only when its state is one of `states`.
        const found = await readSent(id)
        return isThere(found) ? found : undefined
      },
      facts,
      result,
    })
  return added({
    among: async () => ((await readListed(record)) as CarApply[]).filter(isThere),
    maker: 'userId',
    // The times of a day stand in the application only.
    facts: listed,
    details: { read: (one) => readSent(one.id!), facts },
    result,
  })
}

/** Answers once the application counts; undefined when something objected or the person thought better of it. */
export async function submitCar(form: CarForm, usual: SentAs, page: FormPage): Promise<Sent | undefined> {
  // `submission` from the record module stands in for the general way of submitting; other ways
  // are kept. The comparison with `submission` further down relies on this.
  const as = usual === sentAs.submission ? submission : usual
  const isDraft = as === sentAs.draft
  // Written back to the form, so that the steps and the record built later see the travellers with
  // their ranks. Drafts do without.
  if (!isDraft) form.travellers = await asking(() => withRanks(form.travellers))
  const prepare = async (earlier: Sent | undefined, mayBeOwn: boolean) => {
    // An earlier sending has left an application with this id. The form takes it on as a stored
    // draft unless it already has one, and this must happen before the steps run and the record is
    // built.
    if (earlier) form.stored ??= { id: earlier.id, state: applyState.draft } as CarApply
    if (!(await passesSteps(form, newSteps(isDraft), page.mend))) return undefined
    // Left out when `mayBeOwn` is set, since a rewrite found then could stem from this form's own
    // earlier sending.
    if (!mayBeOwn && !(await passesSteps({ form }, [wasRewritten], page.mend))) return undefined

    let record: CarApply | undefined = toCarRecord(form, as)
    if (!isDraft) {
      // Only a submission for approval goes through the flow and the choice of approvers. A ride
      // that is exempt, or sent another way, still needs the person's confirmation below.
      const isJudged = as === submission && areApproversAsked(form, page.settings)
      if (isJudged) record = forApproval(record)
      // The order matters: the flow is asked first, so nobody confirms what it turns down, and
      // approvers are chosen only after the confirmation.
      if ((isJudged && !(await isAccepted(record))) || !(await page.confirm())) return undefined
      if (isJudged) record = await withApprovers(record, form)
      // The questions may have stood open over night.
      if (!record || !(await passesSteps(form, lapsingSteps, page.mend))) return undefined
    }
    // `record` is reassigned above, so the closure below needs a constant that is known to be
    // defined.
    const sent = record
    return {
      work: async () => ({ id: (await write.submitBill(sent))!.id!, isDraft }),
      arrival: arrivalOf(sent, isDraft ? [applyState.draft] : underWay),
    }
  }
  // This record is built before any step has run; the one that gets written is built afresh in
  // `prepare`, with ranks, approvers and the stored id taken into account.
  const sending = page.send(toCarRecord(form, as), prepare, { isStored: !!form.stored })
  return (await toldIfRefused(sending))?.result
}

/**
 * Works like `submitCar` without drafts, the lapsing steps and the last confirmation. The form
 * must have a stored application, as its `billType` is read without a check.
 */
export async function changeCar(form: CarForm, page: Omit<FormPage, 'confirm'>): Promise<Sent | undefined> {
  const sending = page.send(toCarChange(form), async () => {
    if (!(await passesSteps(form, changeSteps, page.mend))) return undefined
    // An application that was first sent without approval stays so when it is changed: no flow is
    // asked and no approvers are chosen.
    const isJudged =
      !codeIs(form.stored!.billType, sentAs.withoutApproval) && areApproversAsked(form, page.settings)
    let record: CarApply | undefined = toCarChange(form)
    // A no from the flow and a person who chooses no approvers end alike, with undefined and no
    // write.
    if (isJudged) record = (await isAccepted(record)) ? await withApprovers(record, form) : undefined
    // Checked after the approvers are chosen, because that may take a while and somebody else may
    // change the application in the meantime.
    if (!record || !(await passesSteps({ form }, [wasChangedMeanwhile], page.mend))) return undefined
    const changed = record
    // The result is put together from the known id, so the answer to the update isn't needed.
    const sent = { id: changed.id!, isDraft: false }
    return {
      work: () => write.updateTravelApply(changed).then(() => sent),
      arrival: arrivalOf(changed, underWay),
    }
  })
  return (await toldIfRefused(sending))?.result
}
