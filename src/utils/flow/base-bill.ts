/*
 * Takes an approver's decision on a bill through the platform's own flow. What differs between
 * types of bill comes from `kind`, and subclasses add their questions in `isAgreeable`. An
 * agreement passes those questions, the choice of the next approver, the budget and a last
 * objection before it is sent; each of them can end it. The result is "done", "given-up" or a
 * complaint to show. A rejection skips all this and is sent at once.
 */
import { read } from '@/api/read'
import { getLan } from '@/locales'
import type { LoginContext } from '@/session'
import { BudgetControl } from '@/utils/budgetControl'
import { billTypeTravel, flowSource } from '@/utils/common'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { withLoading } from '@/utils/ModalsManager'
import { approversAreChosen } from '@/utils/company-settings/approval'
import { readSettings } from '@/utils/settings'
import { applicationTypes, billKind, decision, sendDecision } from './bill-kinds'
import { chooseInOwnFlow } from './choose-approvers'
import { FlowBill, isNamedApprover, type ConfirmFlights, type Outcome } from './flow-bill'
import { renewSnapshot } from './snapshot'
import type { ApprovalAction, ApprovalLink, ApprovalPayload, NextApprover, BillRecord } from './records'

/** A bill in the platform's own approval flow. */
export class BaseBill extends FlowBill {
  readonly flowSource = flowSource.travel
  /**
   * Derived from `billType`, which the parent constructor must have set by then, as fields of a
   * subclass are filled in after it returns.
   */
  readonly kind = billKind(this.billType)

  /**
   * Being named isn't enough: the bill must also still be waiting, by the rule of its kind.
   */
  isApprover(link: ApprovalLink | undefined, context: LoginContext, bill: BillRecord): boolean {
    return isNamedApprover(link, context) && this.kind.isWaiting(bill)
  }

  /** What the approver must know, or has to be asked, before agreeing. */
  protected async isAgreeable(_payload: ApprovalPayload, _confirmFlights: ConfirmFlights): Promise<boolean> {
    return true
  }

  /**
   * Nothing is sent until every check has passed, so giving up on the way leaves no decision
   * behind.
   */
  protected async sendAgreement(
    payload: ApprovalPayload,
    opinion: string,
    confirmFlights: ConfirmFlights,
    findObjection: () => Promise<Outcome | undefined>,
  ): Promise<Outcome> {
    const { kind } = this
    const { billData } = payload
    if (!(await this.isAgreeable(payload, confirmFlights))) return 'given-up'
    const action = this.actionOf(payload, decision.agree, opinion)
    const next = await this.nextApprover(billData, action)
    // An empty object means that nobody follows and goes on; only undefined stops here. `isLeft`
    // is asked after the choice, which lasts as long as the person takes.
    if (!next || this.isLeft()) return 'given-up'
    if (kind.isBudgetChecked && billData.budgetShow) {
      if (!(await waitFor(new BudgetControl().checkBudget(billData.budgetShow, billData)))) return 'given-up'
    }
    const objection = await waitFor(findObjection())
    if (objection) return objection
    // `next` adds `auditUser` to the action, or nothing after the last step.
    const complaint = await waitFor(sendDecision(kind.call, { ...action, ...next }))
    return complaint === undefined ? 'done' : { complaint }
  }

  /**
   * The snapshot is renewed in the background; nobody waits for it. The type is turned into text
   * because the list holds strings, and cars are added as that list leaves them out.
   */
  override afterAgreement(payload: ApprovalPayload): void {
    const { billId: id, billTypeID, cid, aprvUser: userId } = this.actionOf(payload, decision.agree)
    if ([...applicationTypes, billTypeTravel.car].includes(String(billTypeID)))
      void renewSnapshot({ id, cid, userId })
  }

  protected async sendRejection(payload: ApprovalPayload, opinion: string): Promise<Outcome> {
    const { kind } = this
    const { billData } = payload
    // A pending change is rejected with the whole bill and without the opinion; other bills send
    // the action with its state and reason.
    const complaint = await waitFor(
      this.isChange(billData)
        ? sendDecision('changeRejectBill', billData)
        : sendDecision(kind.call, this.actionOf(payload, decision.reject, opinion)),
    )
    return complaint === undefined ? 'done' : { complaint }
  }

  private isChange({ changeReason }: BillRecord): boolean {
    return this.kind.hasChanges && !isNullOrUndefined(changeReason)
  }

  /** A change is dropped without a word. */
  override takesReason(bill: BillRecord): boolean {
    return !this.isChange(bill)
  }

  /**
   * A kind without an action of its own uses the page's `aprvInfo`. State and reason come last, so
   * they replace any that the page brought.
   */
  private actionOf(payload: ApprovalPayload, state: number, reason?: string): ApprovalAction {
    return { ...(this.kind.action?.(payload) ?? payload.aprvInfo), state, reason }
  }

  /** Nobody follows the last approver, and only some companies let approvers name who does. Undefined: given up. */
  private async nextApprover(
    bill: BillRecord,
    action: ApprovalAction,
  ): Promise<{ auditUser?: NextApprover } | undefined> {
    if (await waitFor(this.isLastStep(action))) return {}
    // The rows are copied to carry the bill's id, so those of the bill itself stay as they are.
    const billCostCenters = bill.billCostCenters?.map((row) => ({ ...row, billId: action.billId }))
    const chosen = await chooseInOwnFlow({ ...bill, billCostCenters }, this.billType, this.page)
    if (!chosen) return undefined
    // Approvers chosen per traveller go before those for the whole bill, and only the first is
    // sent: from [A] and [B] it is A.
    const ofTravellers = chosen.passengerList?.flatMap(({ auditUserList }) => auditUserList ?? [])
    const [auditUser] = ofTravellers?.length ? ofTravellers : chosen.auditUserList
    return auditUser ? { auditUser } : {}
  }

  /**
   * Where approvers don't choose, each step counts as the last and the platform isn't asked.
   */
  private async isLastStep(action: ApprovalAction): Promise<boolean> {
    const { billTypeID, billId, costCenterId, reason, aprvUser, orderNum, cid } = action
    const table = { hasSteps: approversAreChosen } as const
    if (!(await readSettings(table, { cid, from: 'management' })).hasSteps) return true
    // 1 for most kinds, but 2 for cars.
    const state = this.kind.lastStepState
    const question = { billTypeID, billId, costCenterId, state, reason, aprvUser, orderNum, cid }
    return !!(await read.checkIsLastNode(question))
  }
}

/**
 * The work has already begun when it arrives here, as it comes as a promise; this only shows the
 * loading text meanwhile.
 */
const waitFor = <T>(work: Promise<T>): Promise<T> => withLoading(work, getLan('loading'))
