import httpService from '@/api'
import { getLan } from '@/locales'
import { emit, off, once } from '@/platform/events'
import { pageNav, stack, topPage } from '@/platform/navigation'
import type { LoginContext } from '@/session'
import { store } from '@/store'
import { BudgetControl } from '@/utils/budgetControl'
import { billTypeTravel, flowSource } from '@/utils/common'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { modal, withLoading } from '@/utils/ModalsManager'
import { answerWithoutChoice, openChoice, pause } from './approver-choice'
import { busy, isBusy } from './busy-page'
import { applicationTypes, decision, plainBill, unlessEmpty, type BillKind } from './bill-kinds'
import { FlowBill, isNamedApprover } from './flow-bill'
import { readManagementParameter, renewSnapshot } from './snapshot'
import type { ApprovalLink, ApprovalPanel, ApprovalPayload, BillRecord, Traveller } from './records'

/**
 * A bill in the platform's own approval flow. A form that submits it asks `getNextPostApprover` first. An approver's
 * panel calls `beforeAgree` and `agree`, or `beforeReject` and `reject`, and hands over what follows the decision:
 * `afterAgree` and `afterReject`.
 */
export class BaseBill extends FlowBill {
  readonly flowSource = flowSource.travel

  constructor(
    billType: string,
    readonly kind: BillKind = plainBill,
  ) {
    super(billType)
  }

  isApprover(link: ApprovalLink | undefined, context: LoginContext, bill: BillRecord): boolean {
    return isNamedApprover(link, context) && this.kind.isWaiting(bill)
  }

  /** Answers with "nextPostApprover" or "noNextPostApprover", in time for whoever listens as soon as this returns. */
  async getNextPostApprover(bill: BillRecord): Promise<void> {
    const { billType, kind, page } = this
    if (isBusy(page)) return
    const travelUserList = bill.passengerList ?? []
    if (kind.isApprovedByTraveller && travelUserList.length > 1) {
      void busy(page, openChoice('eachTraveller', { billData: bill, billTypeId: billType }, page))
      return
    }
    const query = kind.nextPostQuery(bill, billType)
    const { data: nextPost } = await busy(page, httpService.getNextPost(query))
    const choice = { nextPost, billType, travelUserList, isMult: false }
    void busy(page, nextPost?.length ? openChoice('wholeBill', choice, page) : answerWithoutChoice(page))
  }

  /** Listens for one answer, in place of whoever waited for it before. */
  once<T>(event: string, handler: (payload: T) => void): void {
    off(event)
    once(event, handler)
  }

  async beforeAgree(panel: ApprovalPanel): Promise<boolean> {
    return this.beforeReject(panel.dataObj)
  }

  async beforeReject(payload: ApprovalPayload): Promise<boolean> {
    if (this.kind.action) payload.aprvInfo = this.kind.action(payload)
    return true
  }

  async agree(whenDone: Concluded, given: ApprovalPayload): Promise<void> {
    if (!isFree(this)) return
    // With a second press the panel puts a new, unfinished decision in place of this one.
    const payload = { ...given }
    const action = payload.aprvInfo!
    action.state = decision.agree
    if (await busy(this.page, isLastStep(this, payload))) return sendAgreement(this, whenDone, payload)
    if (isLeft(this)) return
    const billCostCenters = payload.billData.billCostCenters?.map((row) => ({
      ...row,
      billId: action.billId,
    }))
    await this.getNextPostApprover({ ...payload.billData, billCostCenters })
    this.once<Traveller[] | undefined>('nextPostApprover', (travellers) => {
      action.auditUser = travellers?.[0]?.auditUserList?.[0] ?? {}
      return sendAgreement(this, whenDone, payload, PAGE_CHANGE)
    })
    this.once('noNextPostApprover', () => sendAgreement(this, whenDone, payload, PAGE_CHANGE))
  }

  async reject(whenDone: Concluded, payload: ApprovalPayload): Promise<void> {
    if (!isFree(this)) return
    const { kind } = this
    const { billData, aprvInfo } = payload
    aprvInfo!.state = decision.reject
    const isChange = kind.hasChanges && !isNullOrUndefined(billData.changeReason)
    const complaint = isChange
      ? unlessEmpty(await busy(this.page, httpService.changeRejectBill(billData)))
      : kind.complaint(await busy(this.page, kind.send(aprvInfo!)))
    conclude(this, whenDone, payload, complaint)
  }

  /** Handed on as a plain function, like `afterReject`. */
  afterAgree(isDone: boolean, payload: ApprovalPayload, bill: BaseBill): void {
    leavePage(isDone, payload, bill)
    const { billId: id, billTypeID, cid, aprvUser: userId } = payload.aprvInfo ?? {}
    const hasSnapshot = [...applicationTypes, billTypeTravel.car].includes(String(billTypeID))
    if (isDone && hasSnapshot) void renewSnapshot({ id, cid, userId })
  }

  afterReject(isDone: boolean, payload: ApprovalPayload, bill: BaseBill): void {
    leavePage(isDone, payload, bill)
  }
}

type Concluded = (isDone: boolean, payload: ApprovalPayload, bill: BaseBill) => unknown

const PAGE_CHANGE = 100
const READING = 1000

const isFree = (bill: BaseBill): boolean => !isBusy(bill.page) && !isLeft(bill)

/** Whoever leaves the page half-way has not decided. */
function isLeft({ page }: BaseBill): boolean {
  const isLeft = !stack.some(({ id }) => id === page)
  if (isLeft) modal.hideLoading()
  return isLeft
}

/** Nobody follows the last approver, and only some companies let approvers name who does. */
async function isLastStep({ kind }: BaseBill, { aprvInfo }: ApprovalPayload): Promise<boolean> {
  const { billTypeID, billId, costCenterId, reason, aprvUser, orderNum, cid } = aprvInfo!
  if ((await readManagementParameter(cid, 'AUDITSET_TYPE_CONTROL')) !== 'true') return true
  const state = kind.lastStepState
  const question = { billTypeID, billId, costCenterId, state, reason, aprvUser, orderNum, cid }
  return (await httpService.checkIsLastNode<boolean>(question)).data === true
}

async function sendAgreement(
  bill: BaseBill,
  whenDone: Concluded,
  payload: ApprovalPayload,
  delay = 0,
): Promise<void> {
  const { kind } = bill
  const { billData, aprvInfo } = payload
  if (kind.isBudgetChecked && billData.budgetShow) {
    if (!(await busy(bill.page, new BudgetControl().checkBudget(billData.budgetShow, billData)))) return
  }
  if (delay) await busy(bill.page, pause(delay))
  if (isLeft(bill)) return
  conclude(bill, whenDone, payload, kind.complaint(await busy(bill.page, kind.send(aprvInfo!))))
}

function conclude(bill: BaseBill, whenDone: Concluded, payload: ApprovalPayload, complaint?: string): void {
  if (complaint === undefined) return void whenDone(true, payload, bill)
  modal.showToast(complaint, 'none', { duration: READING, mask: true })
  // The next message would take its place before anybody has read it.
  setTimeout(() => whenDone(false, payload, bill), READING)
}

function leavePage(isDone: boolean, { transParams }: ApprovalPayload, { page }: BaseBill): void {
  if (!isDone) return modal.showToast(getLan('services.operateError'))
  const success = (): void => {
    for (const event of ['aprveRefreshData', 'refreshApplyOrderList', 'refreshHomeTravelApprovalCount'])
      emit(event)
  }
  const isOpenedFromOutside = transParams?.from === 'thirdSystem' || stack.length === 1
  // Whoever has gone while the decision was on its way stands on a page that must not close.
  if (topPage()?.id !== page) success()
  else if (isOpenedFromOutside) void withLoading(pageNav.navigateTo({ url: store.homeRoutePath, success }))
  else void withLoading(pageNav.navigateBack({ success }))
  setTimeout(() => modal.showToast(getLan('services.operateSuccess')), PAGE_CHANGE)
}
