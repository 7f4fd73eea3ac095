/*
 * Adds to the basic bill what an application needs before it is submitted and before it is agreed
 * to. On submission, each cost centre may have to be matched with an approval flow, which is
 * written into the bill itself. On agreement, the approver first confirms the flights that
 * travellers may book alone, then a budget that is nearly spent. A refusal at either point stops
 * the agreement before anything is sent.
 */
import { read } from '@/api/read'
import { refusal } from '@/api/refusal'
import { format, getLan } from '@/locales'
import { BudgetControl } from '@/utils/budgetControl'
import { asyncConfirm, billTypeTravel } from '@/utils/common'
import { isNullOrUndefined, isOn, looseEqual } from '@/utils/commonUtil'
import { allowOrderFlightNoAprv } from '@/utils/flight/flightUtil'
import { modal, withLoading } from '@/utils/ModalsManager'
import { BaseBill } from './base-bill'
import type { ConfirmFlights } from './flow-bill'
import type { ApprovalPayload, BillRecord, SubmitCheck } from './records'

const CAREFUL_ABOVE = 80

/** An application of any kind but a car's: it asks about approval flows, flights and the budget. */
export class ApplyBill extends BaseBill {
  constructor(billType: string = billTypeTravel.apply) {
    super(billType)
  }

  /**
   * `isNext` lets the submission go on. A bill with shared costs passes without the company's
   * setting being read.
   */
  override async beforeSumit(bill: BillRecord): Promise<SubmitCheck> {
    const free: SubmitCheck = { isNext: true, confirmStatus: '' }
    if (isOn(bill.isCostShare)) return free
    const { cid, applyType } = bill
    const isFlowPerCostCenter = await read.isEnabledFlowExtend({ cid, applyType })
    return isFlowPerCostCenter ? assignFlows(bill) : free
  }

  protected override async isAgreeable(
    payload: ApprovalPayload,
    confirmFlights: ConfirmFlights,
  ): Promise<boolean> {
    // The order matters: if the flights aren't confirmed, the budget is never asked about.
    return (
      (await confirmsFlights(payload.billData, confirmFlights)) && this._checkBudgetOver80Percent(payload)
    )
  }

  /** Has the approver think twice when most of the budget is spent. */
  async _checkBudgetOver80Percent(payload: ApprovalPayload): Promise<boolean> {
    const { billData: bill } = payload
    const isControlled = looseEqual(bill.budgetShowType, 2)
    // Without budget control, or with one of these three fields missing, there is nothing to ask
    // and the agreement goes on.
    if (!isControlled || [bill.fail, bill.flgid, bill.fszNum].some(isNullOrUndefined)) return true
    const answer = await withLoading(new BudgetControl()._checkBudgetOver80(payload))
    const reason = refusal('checkYsppzxForThridWidthBudget', answer)
    // Undefined means no refusal. An empty text is still a refusal, shown with the general
    // message.
    if (reason !== undefined) {
      modal.showToast(reason || getLan('services.servicesError'), 'none', { duration: 1500 })
      return false
    }
    const [line] = answer.data?.ctrlDetailList ?? []
    // Only the first budget line counts. `parseInt` drops decimals, so "80.9" becomes 80 and asks
    // nothing, while "81" asks. The negated comparison also lets an unreadable percentage pass, as
    // NaN is never above the limit.
    if (!line || !(parseInt(line.executionPercentage) > CAREFUL_ABOVE)) return true
    const question = getLan('budget_control.checkBudgetOver80Percent')
    return (await modal.showConfirm(getLan('tips'), question)).confirm
  }
}

/** Travellers of some ranks book flights of an approved application on their own: the approver must know it first. */
export async function confirmsFlights(bill: BillRecord, confirm: ConfirmFlights): Promise<boolean> {
  // `confirm` is called only when there is someone to name; an empty list counts as confirmed.
  const travellers = isOn(bill.openBookFlight) ? allowOrderFlightNoAprv(bill.travelApplyUsers) : []
  return travellers.length === 0 || confirm(travellers)
}

/** Gives each cost centre the flow that the company has set up for it. */
async function assignFlows(bill: BillRecord): Promise<SubmitCheck> {
  const flows = await read.getAuditFlowExtend(bill)
  if (!flows?.length) {
    modal.showToast(getLan('flow_travel.settingFlow'), 'none', { position: 'center' })
    return { isNext: false, confirmStatus: '' }
  }
  const details = bill.travelApplyDetail ?? []
  // A new list of the same row objects: setting `extendFiled` on them changes the bill that is
  // submitted. Copied rows would lose the flow.
  const rows = [...details, ...(bill.billCostCenters ?? [])]
  const without: string[] = []
  for (const { costCenterId, costCenterName = '' } of details) {
    const flow = flows.find((one) => looseEqual(one.costCenterId, costCenterId))
    // Cost centres with a flow get it even if others turn out to have none. With flows for A and
    // C, those rows are filled and B alone is named in the message.
    if (!flow) without.push(costCenterName)
    else for (const row of rows) if (looseEqual(row.costCenterId, costCenterId)) row.extendFiled = flow.id
  }
  if (without.length === 0) return { isNext: true, confirmStatus: '' }
  const content = format(getLan('flow_travel.partCostCenterNoFlow'), [without.join(',')])
  if (!isNullOrUndefined(bill.changeReason)) {
    // An application in effect can't go back to being a draft.
    await modal.showAlert(getLan('tips'), content)
    return { isNext: false, confirmStatus: '' }
  }
  // `isNext` stays false whichever button is tapped; the answer travels in `confirmStatus`.
  const confirmStatus = await asyncConfirm({
    tips: getLan('tips'),
    content,
    cancelText: getLan('flow_travel.button.cancel'),
    confirmText: getLan('flow_travel.button.save'),
  })
  return { isNext: false, confirmStatus }
}
