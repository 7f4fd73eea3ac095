import { expenseSystem } from '@env/expense-system'
import type { WaitingBill } from '@/api/records/approval'
import type { Id } from '@/api/records/common'
import { getLan } from '@/locales'
import { pageNav, type Params } from '@/platform/navigation'
import type { Route } from '@/platform/routes'
import { loginContext } from '@/session'
import { applicationKind, kindOfBill, type ApplicationKind } from '@/utils/application-kinds'
import { ask } from '@/utils/asked'
import { billTypeTravel, flowSource, newDate, urlTranParams } from '@/utils/common'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { openExpenseSystem } from '@/utils/expense-system'
import { modal } from '@/utils/ModalsManager'
import { flightRefundsAreApproved } from '@/utils/company-settings/approval'
import { readSettings } from '@/utils/settings'
import type { BillPages } from './bill-pages'
import { costPage } from './bill-pages/costs'
import type { ApprovalLink } from './records'
import { idOfRegistration } from './waiting-bills'

/** The one way from a bill in a list to its page: to decide about it, to see what was decided, or as its traveller. */

/** By an application's `applyType`. */
export const pagesOfApplication = (kind: Id | undefined): ApplicationKind['pages'] =>
  applicationKind(kind).pages

const { apply, flight, flightChange, hotel, train, recuperateOrderRefundApprove: recovery } = billTypeTravel

/** By type of bill. Each kind brings its own in a file of that folder; applications have theirs in their table. */
const billPages: Record<string, BillPages> = Object.assign(
  {},
  ...Object.values(
    import.meta.glob<Record<string, BillPages>>('./bill-pages/*.ts', { eager: true, import: 'billPages' }),
  ),
)
const pagesOf = ({ type }: WaitingBill): BillPages => billPages[String(type)] ?? {}

// ---- approvers ----

function approverPage(bill: WaitingBill, areRefundsApproved: boolean): Route | undefined {
  const application = kindOfApplication(bill)
  if (application) return application.pages.details
  const { approver } = pagesOf(bill)
  return typeof approver === 'function' ? approver(bill, areRefundsApproved) : approver
}

/** A row with a type of its own may leave out which kind of application it is. Undefined for all other bills. */
const kindOfApplication = ({ type, applyType }: WaitingBill): ApplicationKind | undefined =>
  looseEqual(type, apply) ? applicationKind(applyType) : kindOfBill(type)

const isInEngine = ({ dataType }: WaitingBill): boolean => looseEqual(dataType, 1)

/** The bill's own id in the list of what waits. The two flows write it to different places. */
export function idOfWaiting(bill: WaitingBill): Id | undefined {
  const id = isInEngine(bill) ? bill.businessKey : bill.cid
  return isNullOrUndefined(id) ? idOfRegistration(bill) : id
}

/** Only refunds have a page that depends on the company's parameters. The tap settles which one opens, and waits no longer. */
async function areRefundsApproved({ orderType }: WaitingBill, unlessKnown: boolean): Promise<boolean> {
  if (orderType !== 'T') return false
  const settings = await ask(() => readSettings({ areApproved: flightRefundsAreApproved })).inTime()
  return settings?.areApproved ?? unlessKnown
}

/** For whoever has to decide. An application that the engine has sent back opens in its maker's form. */
export async function openWaiting(bill: WaitingBill, from?: ApprovalLink['from']): Promise<unknown> {
  if (isExpense(bill)) return openExpense(bill, true)
  const { qarnTask } = bill
  const returned = qarnTask?.firstActivity ? kindOfApplication(bill) : undefined
  if (qarnTask && returned) {
    const applyId = isNullOrUndefined(bill.cid) ? bill.businessKey : bill.cid
    const { taskId, processInstId } = qarnTask
    return openWith(returned.pages.form, {
      applyId,
      hasStartedFlow: true,
      taskId,
      processInstId,
    })
  }
  // No refund would wait otherwise.
  const page = approverPage(bill, await areRefundsApproved(bill, true))
  return openLinked(page, { ...approvalLink(bill), ...(from && { from }) })
}

function approvalLink(bill: WaitingBill): ApprovalLink {
  const { userId, userDisplayName, userCnName } = loginContext()
  const id = idOfWaiting(bill)
  return {
    cid: bill.comId,
    id,
    aprv: true,
    aprvCid: id,
    aprvType: String(bill.type),
    costCenterId: bill.costCenterId,
    uid: userId,
    aprvUserName: userDisplayName ?? userCnName,
    taskId: bill.taskId,
    businessKey: id,
    flowSource: isInEngine(bill) ? flowSource.qarn : flowSource.travel,
    processInstId: bill.qarnTask?.processInstId ?? '',
    ...pagesOf(bill).link?.(bill, false),
  }
}

/** The approver's view of a bill that was decided. */
export async function openDecided(bill: WaitingBill): Promise<unknown> {
  if (isExpense(bill)) return openExpense(bill, false)
  const { isOnlyToDecide, link } = pagesOf(bill)
  // There is nothing more to decide: without an answer the page of bookings will do.
  const isRefundPage = await areRefundsApproved(bill, false)
  return openLinked(isOnlyToDecide ? undefined : approverPage(bill, isRefundPage), {
    aprv: false,
    aprvType: String(bill.type),
    cid: bill.comId,
    id: isInEngine(bill) ? bill.businessKey : bill.billId,
    ...link?.(bill, true),
  })
}

// ---- expenses ----

/** The expense system lists its bills here, too; they have no type, and pages of its own. */
const isExpense = ({ type }: WaitingBill): boolean => isNullOrUndefined(type)

function openExpense(bill: WaitingBill, isWaiting: boolean): Promise<unknown> {
  const { aprvUser, orderTitle, orderType: typeName, postDatetime, totalAmount, userId, userCnName } = bill
  const ownId = idOfWaiting(bill)
  const workItem = {
    billId: isNullOrUndefined(bill.billId) ? ownId : bill.billId,
    ...(isWaiting
      ? { actType: 2, activityDefId: 'kvxUserTask', activityId: expenseSystem.waitingActivity }
      : { activityId: expenseSystem.decidedActivity, creater: aprvUser }),
    summary: orderTitle,
    summey: String(totalAmount ?? ''),
    timeOrder: newDate(postDatetime)?.getTime(),
    typeName,
    xsmc: userId,
    yhmc: userCnName,
  }
  return openExpenseSystem({
    directPage: isWaiting ? 'edit-bill' : 'done-bill',
    workItem: JSON.stringify(workItem),
  })
}

// ---- travellers ----

function travellerPage(bill: WaitingBill): Route | undefined {
  const { traveller } = pagesOf(bill)
  return typeof traveller === 'function' ? traveller(bill) : traveller
}

/** The traveller's view, without anything to decide. `isCost`: the row speaks of the costs of its application. */
export function openToRead(bill: WaitingBill, isCost = false): Promise<unknown> {
  const type = String(bill.type)
  const id = isNullOrUndefined(bill.billId) ? bill.businessKey : bill.billId
  const { applyId } = bill
  if (type === apply && isCost)
    return openLinked(costPage, { id: isNullOrUndefined(id) ? applyId : id, applyId, aprv: false })
  if (type === apply)
    return openLinked(pagesOfApplication(bill.applyType).details, { id: applyId, aprv: false })
  return openLinked(travellerPage(bill), { id, aprv: false })
}

/** The page of a booking; cars and subsidies have none of this kind. */
export const hasOrderPage = (type: Id | undefined): boolean =>
  [flight, flightChange, hotel, train, recovery].some((one) => looseEqual(type, one))
export const openOrder = (type: Id, link: Pick<ApprovalLink, 'id' | 'isForbidEdit'>): Promise<unknown> =>
  openLinked(travellerPage({ type }), link)

// ---- opening ----

/** What a page needs to show its bill is in its address, so that a reload finds it again. */
async function openLinked(route: Route | undefined, link: ApprovalLink): Promise<unknown> {
  if (!route) return modal.showAlert(getLan('tips'), getLan('coding'))
  return pageNav.navigateTo({ url: `${route}?transParams=${urlTranParams(link)}` })
}

function openWith(route: Route, params: Params): Promise<void> {
  const query = Object.entries(params).map(([name, value]) => `${name}=${encodeURIComponent(value ?? '')}`)
  return pageNav.navigateTo({ url: `${route}?${query.join('&')}`, params })
}
