import { write } from '@/api/read'
import type { TravelApply, TravelApplyBill } from '@/api/records/application'
import { passesSteps, type Step } from '@/components/form/checks'
import { copied } from '@/components/form/draft'
import { shownRows, valueOf, type FormRow } from '@/components/form/rows'
import { getLan } from '@/locales'
import { convertNullValuesToEmptyString, convertSpecialSymbol } from '@/utils/common'
import { looseEqual, uuid } from '@/utils/commonUtil'
import { toldIfRefused } from '@/utils/tell-failure'
import type { ApplyForm, SentAs } from './apply-form'
import { budgetShow } from './budget'
import { findLeft, objectionToLeaving, type BookedOrder } from './booked-orders'
import type { ApplyKind, Submission } from './apply-kind'
import { chooseRouteCities, objectionToRoute } from './places'
import { toRecord } from './record'
import { areDaysOver, asking, changeSteps, exceedsEstimate, losesFiles, wasChangedMeanwhile } from './steps'
import { arrivalOf, prepareApproval, underWay, type SubmitPage, type Sent } from './submit'
import { itemsToRecord, travelItemRows } from './travel-items'
import { withRanks } from './travellers'
import { datesUnder } from './travel-type'

type Row = FormRow<ApplyForm>

const changeReasonRow: Row = {
  name: 'changeReason',
  label: () => getLan('travel_apply_change.changeReason'),
  placeholder: () => getLan('travel_apply_change.changeReasonPlaceholder'),
  isRequired: true,
  missing: () => getLan('travel_apply_change.changeReasonTips'),
  text: ({ changeReason }) => changeReason ?? '',
  write: (form, text) => (form.changeReason = text),
  keyboard: 'lines',
  maxlength: 200,
}

/** Once the accounts work on the trip, they keep the type and the items that they know. */
const ofAccounts = [
  'tripSelectItem',
  'projectSelectItem',
  ...travelItemRows.map(({ name }) => name).filter((name) => name !== 'expenseSelectItem'),
]
/** A trip that was approved without them is not sent back for them. */
const optional = ['selectedResources', 'selectedRange']
const isWithAccounts = ({ orderReimburseStatus }: ApplyForm): boolean => !!orderReimburseStatus

/** The same rows as for a new application, save for what a change can't touch any more. */
export const changeRows = ({ rows }: ApplyKind, orders: () => readonly BookedOrder[]): Row[][] => [
  [changeReasonRow],
  ...rows.map((card) =>
    card.map((row): Row => {
      if (ofAccounts.includes(row.name)) return { ...row, isFixed: isWithAccounts }
      if (optional.includes(row.name)) return { ...row, isRequired: false }
      if (row.name === 'dispatchType') return { ...row, isFixed: true }
      // A route may keep the cities in which something has been booked.
      if (row.name === 'selectedRouteCity')
        return {
          ...row,
          choose: (form) => chooseRouteCities(form, form.settings.cityReservationControl ? orders() : []),
        }
      return row
    }),
  ),
]

/** The form keeps the people and the cities for which something is booked, as far as it knew of it. */
const leavesOrders =
  (orders: () => readonly BookedOrder[]): Step<Submission> =>
  ({ form }) => {
    const left = findLeft(form.stored?.travelApplyUsers ?? [], form.travelApplyUsers, orders())
    if (left) return { text: objectionToLeaving(left), field: 'travelApplyUsers' }
    const text = form.settings.cityReservationControl && objectionToRoute(form, orders())
    return text ? { text, field: 'selectedRouteCity' } : undefined
  }

/** To whom a trip is charged, and what hangs on its type. */
const chargedFields = [
  'tripSelectItem',
  'currFormData',
  'projectSelectItem',
  'budgetForm',
  'budgetEstimateForm',
  'financialAttributes',
  'contractId',
  'contractName',
] as const
export type Charges = Pick<ApplyForm, (typeof chargedFields)[number]>
export const chargesOf = (form: ApplyForm): Charges =>
  Object.fromEntries(chargedFields.map((name) => [name, copied(form[name])])) as unknown as Charges

/** Its expense item can still be chosen under the same type. */
function accountsKept(form: ApplyForm, approved: Charges): Partial<ApplyForm> {
  const { tripSelectItem, currFormData, projectSelectItem } = approved
  if (!looseEqual(tripSelectItem?.id, form.tripSelectItem?.id))
    return { ...approved, ...datesUnder(form, tripSelectItem) }
  const { expenseSelectItem } = form.currFormData
  return { currFormData: { ...currFormData, expenseSelectItem }, projectSelectItem }
}

/**
 * The accounts may have begun to work on the trip since its form was opened. They keep what they know: the form shows it
 * again, and nothing is sent before the person has heard of it.
 */
export const changesKeptAccounts =
  (approved: () => Charges): Step<Submission> =>
  ({ form, kind: { rows } }) => {
    if (!isWithAccounts(form)) return undefined
    const kept = accountsKept(form, copied(approved()))
    const row = shownRows(rows.flat(), form).find(
      ({ name, text }) => ofAccounts.includes(name) && text(form) !== text({ ...form, ...kept }),
    )
    if (!row) return undefined
    const label = valueOf(row.label, form)
    Object.assign(form, kept)
    return {
      text: `该申请单已有订单进入报销，“${label}”不可再变更，已恢复为原内容，请核对后重新提交`,
      field: row.name,
    }
  }

/** Some kinds have no say in the accounts. */
const hasItems = ({ rows }: ApplyKind): boolean =>
  rows.flat().some(({ name }) => travelItemRows.some((item) => item.name === name))

/** The stored record with everything that may have been changed. */
export function toChange(form: ApplyForm, kind: ApplyKind, areFilesChanged: boolean): TravelApplyBill {
  const { stored, userInfo } = form
  const record = toRecord(form, kind, stored!.billType as SentAs)
  const shares = form.costShareList.map(({ percentage, ...share }) => ({
    ...share,
    id: uuid(),
    extendFiled: '',
    travelApplyId: stored!.id,
    percent: percentage,
  }))
  const ofAccountsStored = Object.fromEntries(
    [
      'travelType',
      'travelTypeId',
      'travelTypeSpot',
      'reimburseType',
      ...Object.keys(itemsToRecord(form)),
    ].map((name) => [name, stored![name as keyof TravelApply]]),
  )
  const { costItemID = '', costItemName = '' } = form.currFormData.expenseSelectItem ?? {}
  return convertNullValuesToEmptyString({
    ...stored,
    ...record,
    ...(stored!.taskCode && { taskCode: record.taskNumber }),
    ...(isWithAccounts(form) && ofAccountsStored),
    billTypeID: kind.billType,
    billId: stored!.id,
    state: 2,
    zcid: userInfo?.cid,
    aprvUserName: userInfo?.userCnName,
    userCnName: userInfo?.userCnName,
    creditFractionEmpty: 'false',
    changeReason: convertSpecialSymbol(form.changeReason ?? ''),
    travelApplyUsers: form.travelApplyUsers.map((traveller) => ({
      ...traveller,
      idCard: traveller.idNumber,
      last_name: traveller.lastName || traveller.userCnName?.slice(-1),
    })),
    travelApplyDetail: shares,
    detailTravelApply: shares,
    billCostCenters: shares,
    travelSubApply: [],
    travelSubApplyList: [],
    routeCityNames: form.selectedRouteCity.map(({ showName }) => showName),
    costItemID,
    costItemName,
    orderReimburseStatus: isWithAccounts(form) || !hasItems(kind) ? 0 : 1,
    ...(budgetShow(form) && { oldFszNum: stored!.fszNum || 0 }),
    isChangeAccountFile: areFilesChanged,
    pictureData: areFilesChanged ? record.pictureData : [],
  }) as TravelApplyBill
}

interface ChangePage extends SubmitPage {
  areFilesChanged(): boolean
  /** What is booked for the trip, as it was read last. */
  orders(): readonly BookedOrder[]
  readOrders(): Promise<void>
  /** To whom it was charged when it was approved. */
  approved(): Charges
}

/** Answers once the change counts, or waits for approval. */
export async function submitChange(
  form: ApplyForm,
  kind: ApplyKind,
  page: ChangePage,
): Promise<Sent | undefined> {
  form.travelApplyUsers = await asking(() => withRanks(form.travelApplyUsers))
  const buildRecord = () => toChange(form, kind, page.areFilesChanged())
  const losesOrders = leavesOrders(page.orders)
  const submission: Submission = {
    form,
    kind: { ...kind, checks: [losesOrders, ...(kind.checks ?? [])] },
    as: form.stored!.billType as SentAs,
    buildRecord,
  }
  const passes = (...steps: Step<Submission>[]) => passesSteps(submission, steps, page.mend)
  // New ids in each record would make every attempt look like another one.
  const typed = { ...toRecord(form, kind, submission.as), changeReason: form.changeReason }
  const changesAccounts = changesKeptAccounts(page.approved)
  const sending = page.send(typed, async () => {
    const fileSteps = page.areFilesChanged() ? [losesFiles] : []
    if (!(await passes(changesAccounts, ...fileSteps, ...changeSteps))) return undefined
    // The orders that the change leaves outside: nobody is asked twice about the same one.
    if (!(await page.confirm()) || !(await passes(exceedsEstimate))) return undefined
    const record = await prepareApproval(buildRecord(), submission, page)
    if (!record) return undefined
    // While the approvers are chosen, colleagues go on booking, and hand in what they have booked.
    await asking(page.readOrders)
    if (!(await passes(changesAccounts, losesOrders)) || !(await page.confirm())) return undefined
    if (!(await passes(areDaysOver, wasChangedMeanwhile))) return undefined
    const sent = { id: form.stored!.id!, isDraft: false }
    return {
      work: () => write.updateTravelApply(record).then(() => sent),
      arrival: arrivalOf(record, underWay),
    }
  })
  return (await toldIfRefused(sending))?.result
}
