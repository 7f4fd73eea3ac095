import httpService from '@/api'
import { read } from '@/api/read'
import type { TravelApply } from '@/api/records/application'
import type { FinanceReply } from '@/api/records/budget'
import type { Id } from '@/api/records/common'
import { dataOf, refusal, Refused, unlessBusy } from '@/api/refusal'
import { codeIs, type ServiceResult } from '@/api/result'
import { getLan, type KeyIn } from '@/locales'
import { readStorage, writeStorage } from '@/platform/storage'
import { loginContext } from '@/session'
import { isNullOrUndefined as isUnset, looseEqual, uuid } from './commonUtil'
import { ErrorManager } from './ErrorManager'
import { refuse } from './gates/gate'
import { retryOnce } from './retry-once'

/** What budget control reads of an application; the finance system gets the whole record. */
export interface BudgetBill extends Pick<
  TravelApply,
  | 'id'
  | 'cid'
  | 'travelApplyNum'
  | 'state'
  | 'changeReason'
  | 'flgid'
  | 'caption'
  | 'fail'
  | 'faname'
  | 'fszNum'
  | 'budgetPeriod'
  | 'budgetType'
  | 'costItemID'
> {
  failId?: Id
}

const HELD = 'heldBudget'

type Check = (bill: BudgetBill) => Promise<ServiceResult<FinanceReply>>
type WhenPassed = (budgetShow: boolean, bill: BudgetBill) => void

const isNothing = (amount: BudgetBill['fszNum']): boolean => isUnset(amount) || Number(amount) === 0

const refuseWith = (text: KeyIn<'budget_control'>): false =>
  refuse({ text: getLan(`budget_control.${text}`) })

/**
 * Holds an application's estimated cost against the enterprise's budget and occupies the budget in the finance system.
 * The platform keeps a record of every occupation; without it the budget would never be released.
 *
 * Each use has an instance of its own. `budgetShow` tells whether the application is under budget control at all.
 * When an answer is false, the person has been told why.
 */
export class BudgetControl {
  checkBudgetResult = false
  /** What has been used of the budget; a changed estimate can't fall below it. */
  curCostValue = 0
  /** What this form has occupied. `isSure`: the finance system has said so. */
  private held?: { bill: BudgetBill; isSure: boolean }

  // ---- checks ----

  async checkBudget(budgetShow: boolean, bill: BudgetBill, whenPassed?: WhenPassed): Promise<boolean> {
    this.checkBudgetResult = false
    if (!budgetShow) return true
    if (isUnset(bill.flgid)) return refuseWith('selectBudgetCaption')
    if (isNothing(bill.fszNum)) return refuseWith('notSetBudgetAmount')
    if (Number(bill.fszNum) < 0) return refuseWith('budgetAmountPositive')
    return this.passes(httpService.checkYsppzxForThrid, bill, whenPassed)
  }

  async modifyCheckBudget(budgetShow: boolean, bill: BudgetBill, whenPassed?: WhenPassed): Promise<boolean> {
    this.checkBudgetResult = false
    if (!budgetShow) return true
    if (isUnset(bill.fszNum)) return isUnset(bill.budgetType) || refuseWith('errorParamCheck')
    return this.passes(httpService.modifyCheckYsppzxForThrid, bill, whenPassed)
  }

  private async passes(check: Check, bill: BudgetBill, whenPassed?: WhenPassed): Promise<boolean> {
    let verdict: unknown
    try {
      const { state, msg } = (await check(bill)).data ?? {}
      if (msg && !(codeIs(state, 1) && msg.includes('{'))) return refuse({ text: msg })
      verdict = JSON.parse(msg ?? '').CHECKRESULT
    } catch {
      return refuseWith('callFailCheckParam')
    }
    if (codeIs(verdict, 3)) return refuseWith('costOverBudget')
    if (codeIs(verdict, 4)) return refuseWith('planNotAvailable')
    this.checkBudgetResult = codeIs(verdict, 1, 2)
    whenPassed?.(true, bill)
    return true
  }

  /** Whether the last check ended in a clear yes. */
  isConnRun(): boolean {
    return this.checkBudgetResult
  }

  /** Asks how much of the budget is executed. */
  _checkBudgetOver80({ billData }: { billData: BudgetBill }) {
    return httpService.checkYsppzxForThridWidthBudget(billData)
  }

  // ---- occupation ----

  /**
   * For a form that is sent next. However often that takes, and whatever is typed in between, it occupies its budget once:
   * what went out before, heard of or not, is given back first.
   */
  async occupy(budgetShow: boolean, bill: BudgetBill): Promise<boolean> {
    if (!budgetShow) return this.giveBack()
    if (this.held?.isSure && isSameBudget(this.held.bill, bill)) return true
    if (!(await this.giveBack())) return refuseWith('callFailCheckParam')
    if (await this.findBudgetInfo(true, bill)) return true
    this.hold({ bill, isSure: false })
    const isSure = await this.writeBudget(true, bill)
    this.held = { bill, isSure }
    return isSure
  }

  /** Until the application has arrived, the phone remembers it: people leave over a broken line. */
  private hold(held: NonNullable<BudgetControl['held']>): void {
    this.held = held
    const { bill } = held
    // The whole record would bring travellers' papers and pictures along.
    const info = { ...this.getBudgetControlInfo(bill), travelApplyNum: bill.travelApplyNum }
    writeStorage(HELD, [...heldBut(bill), info])
  }

  private forget(bill: BudgetBill): void {
    if (bill === this.held?.bill) this.held = undefined
    writeStorage(HELD, heldBut(bill))
  }

  /** The application has arrived, and its budget is its own. */
  settle(): void {
    if (this.held) this.forget(this.held.bill)
  }

  /** What the form has occupied, once the platform has refused it. False where nobody has answered. */
  async giveBack(bill = this.held?.bill): Promise<boolean> {
    if (!bill) return true
    try {
      // There may be nothing to give back.
      await retryOnce(() => release(bill))
    } catch {
      return false
    }
    this.forget(bill)
    await insist(() => this.deleteBudgetInfo(true, bill), `budget record of ${numberOf(bill)} not deleted`)
    return true
  }

  /**
   * For a form that opens. Should the application of an earlier one be there after all, it occupies anew when it is sent. The
   * finance system knows of the present company's budgets only: those of another one wait until somebody is in for it.
   */
  async giveBackForgotten(): Promise<void> {
    const { loginOrgId } = loginContext()
    for (const bill of heldBills()) if (looseEqual(bill.cid, loginOrgId)) await this.giveBack(bill)
  }

  /** An application that occupies its budget already gets false without a word. */
  async writeBudget(budgetShow: boolean, bill: BudgetBill): Promise<boolean> {
    if (!budgetShow) return true
    if (isUnset(bill.fszNum)) return isUnset(bill.flgid) || refuseWith('errorParamCheck')
    try {
      if (await hasRecord(bill)) return false
      const answer = await httpService.writeYszxsForThrid(bill)
      if (refusal('writeYszxsForThrid', answer) !== undefined) return refuseWith('writeBudgetFail')
    } catch {
      return refuseWith('callFailCheckParam')
    }
    await insist(() => this.saveBudgetInfo(true, bill), `budget record of ${numberOf(bill)} not saved`)
    return true
  }

  async deleteBudget(budgetShow: boolean, bill: BudgetBill): Promise<boolean> {
    if (!budgetShow) return true
    if (isNothing(bill.fszNum)) return isUnset(bill.flgid) || refuseWith('errorParamCheck')
    if (!codeIs(bill.state, 1)) return true
    try {
      if (!(await hasRecord(bill))) return true
      let isRepeated = false
      const answer = await release(bill).catch((failure) => {
        isRepeated = !(failure instanceof Refused)
        return release(bill)
      })
      // Nothing may be left for a second try.
      if (!isRepeated && refusal('delYszxByBillidForThird', answer) !== undefined)
        return refuseWith('deleteBudgetFail')
    } catch {
      return refuseWith('callFailCheckParam')
    }
    await insist(() => this.deleteBudgetInfo(true, bill), `budget record of ${numberOf(bill)} not deleted`)
    return true
  }

  // ---- the platform's record of the occupation ----

  async findBudgetInfo(budgetShow: boolean, bill: BudgetBill): Promise<boolean> {
    return budgetShow && hasRecord(bill).catch(() => false)
  }

  async saveBudgetInfo(budgetShow: boolean, bill: BudgetBill): Promise<boolean> {
    return !budgetShow || isDone('saveOneBudgetControl', this.getBudgetControlInfo(bill))
  }

  async deleteBudgetInfo(budgetShow: boolean, bill: BudgetBill): Promise<boolean> {
    const { cid, fail } = bill
    return !budgetShow || isDone('deleteOneBudgetControl', { applyid: numberOf(bill), cid, fail })
  }

  getBudgetControlInfo(bill: BudgetBill) {
    const { cid, budgetPeriod, budgetType, caption, fail, faname, flgid, fszNum } = bill
    const key = { gid: this.generateUUID(), applyid: numberOf(bill), cid }
    return { ...key, budgetPeriod, budgetType, caption, fail, faname, flgid, fszNum }
  }

  generateUUID(): string {
    return uuid()
  }

  // ---- the budget of a changed application ----

  async modifyWriteBudget(budgetShow: boolean, bill?: BudgetBill): Promise<boolean> {
    if (!bill?.changeReason) return false
    if (!isNothing(bill.fszNum) && Number(bill.fszNum) < this.curCostValue) {
      return refuseWith('budgetAmountLessThanUsed')
    }
    return (
      (await this.checkBudgetIsChange(budgetShow, bill)) &&
      (await this.modifyCheckBudget(budgetShow, bill)) &&
      (await this.deleteBudget(budgetShow, bill)) &&
      (await this.writeBudget(budgetShow, bill)) &&
      (await this.updateOrderInfo(budgetShow, bill))
    )
  }

  async checkBudgetIsChange(_budgetShow: boolean, bill?: BudgetBill): Promise<boolean> {
    if (!bill?.changeReason) return false
    try {
      const { data } = await httpService.checkBudgetInfoIsModify(bill)
      return !codeIs(data?.state, 1)
    } catch {
      return false
    }
  }

  /** The orders made under the application carry its budget too. */
  async updateOrderInfo(budgetShow: boolean, bill: BudgetBill): Promise<boolean> {
    return !budgetShow || isDone('batchUpdateOrderCreateBudget', this.getOrderBudgetControlInfo(bill))
  }

  getOrderBudgetControlInfo(bill: BudgetBill) {
    const { caption, cid, faname, fszNum } = bill
    return {
      orderNum: bill.travelApplyNum,
      flgid: bill.failId,
      caption,
      cid,
      faname,
      costItemId: bill.costItemID,
      applyid: bill.id,
      fszNum,
    }
  }
}

const isSameBudget = (one: BudgetBill, other: BudgetBill): boolean =>
  looseEqual(one.flgid, other.flgid) && Number(one.fszNum) === Number(other.fszNum)

/** What forms have occupied on this phone, and nobody has settled or given back. Older versions remembered only one. */
const heldBills = (): BudgetBill[] => [readStorage<BudgetBill | BudgetBill[]>(HELD) ?? []].flat()
const heldBut = (bill: BudgetBill): BudgetBill[] =>
  heldBills().filter((other) => numberOf(other) !== numberOf(bill))

/** Applications without a number share one. */
const numberOf = ({ travelApplyNum }: BudgetBill): string =>
  isUnset(travelApplyNum) ? '100100' : travelApplyNum

/** The platform's own calls answer with a code; "1" is a yes. */
async function hasRecord(bill: BudgetBill): Promise<boolean> {
  const key = { applyid: numberOf(bill), cid: bill.cid }
  return codeIs(await retryOnce(() => read.existsBudgetControl(key)), 1)
}

/** A busy finance system has released nothing. Any other refusal may mean that there was nothing to release. */
async function release(bill: BudgetBill) {
  const answer = await httpService.delYszxByBillidForThird(bill)
  unlessBusy(dataOf(answer))
  return answer
}

type Recording = 'saveOneBudgetControl' | 'deleteOneBudgetControl' | 'batchUpdateOrderCreateBudget'

const isDone = (call: Recording, record: object): Promise<boolean> =>
  httpService[call](record).then(
    (answer) => refusal(call, answer) === undefined,
    () => false,
  )

/** A record that doesn't match the finance system loses budget, so a failure is tried again and then reported. */
async function insist(record: () => Promise<boolean>, failure: string): Promise<void> {
  if ((await record()) || (await record())) return
  new ErrorManager().jsError(failure)
}
