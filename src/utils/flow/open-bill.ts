import { expenseActivities } from '@env/expense-system'
import type { WaitingBill } from '@/api/records/approval'
import type { Id } from '@/api/records/common'
import { getLan } from '@/locales'
import { pageNav, type Params } from '@/platform/navigation'
import type { PackagePage, Route } from '@/platform/routes'
import { loginContext } from '@/session'
import { applicationKind, applicationKinds, type ApplicationKind } from '@/utils/application-kinds'
import { billTypeTravel, flowSource, newDate, orderType, urlTranParams } from '@/utils/common'
import { isNullOrUndefined, isOn, looseEqual } from '@/utils/commonUtil'
import { modal } from '@/utils/ModalsManager'
import type { ApprovalLink } from './records'

/** The one way from a bill in a list to its page: to decide about it, to see what was decided, or as its traveller. */

const page = (name: PackagePage): Route => `/src/pages/package-${name}`

/** By an application's `applyType`. */
export const pagesOfApplication = (kind: Id | undefined): ApplicationKind['pages'] =>
  applicationKind(kind).pages

const {
  apply,
  flight,
  flightChange,
  toPrivateFlightRefund,
  toPrivateFlightChange,
  hotel,
  toPrivateHotelRefund,
  train,
  toPrivateTrainRefund,
  toPrivateTrainChange,
  car,
  account,
  registerApprove,
  recuperateOrderRefundApprove,
} = billTypeTravel

const costPage = page('cost/cost-details/cost-details')
const carPage = page('car/car-apply-detail/car-apply-detail')

// ---- approvers ----

const leaderPages: Record<string, Route> = {
  ...Object.fromEntries(
    applicationKinds.map(({ billType, approvalType = billType, pages }) => [approvalType, pages.details]),
  ),
  ...sharing(page('flight/flight-order-details/order-detail-leader/order-detail-leader'), [
    flight,
    flightChange,
    toPrivateFlightRefund,
    toPrivateFlightChange,
  ]),
  ...sharing(page('hotel/hotel-order-details/order-detail-leader/order-detail-leader'), [
    hotel,
    toPrivateHotelRefund,
  ]),
  ...sharing(page('train/train-order-details/order-details-leader/order-details-leader'), [
    train,
    toPrivateTrainRefund,
    toPrivateTrainChange,
  ]),
  [account]: costPage,
  [registerApprove]: page('approval/register-details/register-details'),
  [recuperateOrderRefundApprove]: page(
    'recuperation/recuperation-order-details/order-details-leader/order-details-leader',
  ),
}

function sharing(route: Route, types: string[]): Record<string, Route> {
  return Object.fromEntries(types.map((type) => [type, route]))
}

const refundPage = page('flight/flight-order-details/order-detail-leader-refund/order-detail-leader-refund')

/** Refunds have a page of their own where the company has them approved; emergencies never do. */
function leaderPage(bill: WaitingBill, areRefundsApproved: boolean): Route | undefined {
  const type = String(bill.type)
  const isRefund = type === flight && bill.orderType === orderType.T && !looseEqual(bill.isEmergency, 1)
  if (isRefund && areRefundsApproved) return refundPage
  return type === apply ? pagesOfApplication(bill.applyType).details : leaderPages[type]
}

const isInEngine = ({ dataType }: WaitingBill): boolean => looseEqual(dataType, 1)

/** For whoever has to decide. An application that the engine has sent back opens in its maker's form. */
export function openForApproval(bill: WaitingBill, areRefundsApproved = false): Promise<unknown> {
  if (isExpense(bill)) return openExpense(bill, true)
  const { qarnTask } = bill
  if (looseEqual(bill.type, apply) && qarnTask?.firstActivity) {
    const applyId = isNullOrUndefined(bill.cid) ? bill.businessKey : bill.cid
    const { taskId, processInstId } = qarnTask
    return openWith(pagesOfApplication(bill.applyType).form, {
      applyId,
      hasStartedFlow: true,
      taskId,
      processInstId,
    })
  }
  return openLinked(leaderPage(bill, areRefundsApproved), approvalLink(bill))
}

function approvalLink(bill: WaitingBill): ApprovalLink {
  const type = String(bill.type)
  const { userId, userDisplayName, userCnName } = loginContext()
  const ownId = isInEngine(bill) ? bill.businessKey : bill.cid
  const aprvCid = type === recuperateOrderRefundApprove ? bill.billId : ownId
  const costId = isNullOrUndefined(bill.billId) ? bill.cid : bill.billId
  return {
    cid: bill.comId,
    id: type === account ? costId : aprvCid,
    aprv: true,
    aprvCid,
    aprvType: type,
    costCenterId: bill.costCenterId,
    uid: userId,
    aprvUserName: userDisplayName ?? userCnName,
    taskId: bill.taskId,
    businessKey: aprvCid,
    flowSource: isInEngine(bill) ? flowSource.qarn : flowSource.travel,
    processInstId: bill.qarnTask?.processInstId ?? '',
    ...(type === account && { applyId: bill.applyId }),
    ...(type === registerApprove && { details: bill.userRegisters }),
  }
}

/** The approver's view of a bill that was decided. */
export function openDecided(bill: WaitingBill, areRefundsApproved = false): Promise<unknown> {
  if (isExpense(bill)) return openExpense(bill, false)
  const type = String(bill.type)
  const isShown = !unlistedTypes.has(type)
  return openLinked(isShown ? leaderPage(bill, areRefundsApproved) : undefined, {
    aprv: false,
    aprvType: type,
    cid: bill.comId,
    id: isInEngine(bill) ? bill.businessKey : bill.billId,
    ...(type === account && { applyId: bill.applyId }),
  })
}

// ---- expenses ----

/** The expense system lists its bills here, too; they have no type, and pages of its own. */
const isExpense = ({ type }: WaitingBill): boolean => isNullOrUndefined(type)

function openExpense(bill: WaitingBill, isWaiting: boolean): Promise<unknown> {
  const { aprvUser, orderTitle, orderType: typeName, postDatetime, totalAmount, userId, userCnName } = bill
  const ownId = isInEngine(bill) ? bill.businessKey : bill.cid
  const workItem = {
    billId: isNullOrUndefined(bill.billId) ? ownId : bill.billId,
    ...(isWaiting
      ? { actType: 2, activityDefId: 'kvxUserTask', activityId: expenseActivities.waiting }
      : { activityId: expenseActivities.decided, creater: aprvUser }),
    summary: orderTitle,
    summey: String(totalAmount ?? ''),
    timeOrder: newDate(postDatetime)?.getTime(),
    typeName,
    xsmc: userId,
    yhmc: userCnName,
  }
  return openWith('/src/pages/web-view/reimbursement-web-view/reimbursement-web-view', {
    directPage: isWaiting ? 'edit-bill' : 'done-bill',
    workItem: JSON.stringify(workItem),
  })
}

const unlistedTypes = new Set<string>([
  toPrivateFlightRefund,
  toPrivateFlightChange,
  toPrivateTrainRefund,
  toPrivateTrainChange,
  toPrivateHotelRefund,
  registerApprove,
])

// ---- travellers ----

const travellerPages: Record<string, Route> = {
  [flight]: page('flight/flight-order-details/order-detail/order-detail'),
  [flightChange]: page('flight/flight-order-details/order-detail-change/order-detail-change'),
  [hotel]: page('hotel/hotel-order-details/order-detail/order-detail'),
  [train]: page('train/train-order-details/order-details/order-details'),
  [car]: carPage,
}
const trainChangePage = page('train/train-order-details/order-details-change/order-details-change')

/** The traveller's view, without anything to decide. `isCost`: the row speaks of the costs of its application. */
export function openToRead(bill: WaitingBill, isCost = false): Promise<unknown> {
  const type = String(bill.type)
  const id = isNullOrUndefined(bill.billId) ? bill.businessKey : bill.billId
  const { applyId } = bill
  if (type === apply && isCost)
    return openLinked(costPage, { id: isNullOrUndefined(id) ? applyId : id, applyId, aprv: false })
  if (type === apply)
    return openLinked(pagesOfApplication(bill.applyType).details, { id: applyId, aprv: false })
  const isTrainChange = type === train && bill.orderType === orderType.G
  return openLinked(isTrainChange ? trainChangePage : travellerPages[type], { id, aprv: false })
}

/** The page of a booking; cars and subsidies have none of this kind. */
export const hasOrderPage = (type: Id | undefined): boolean =>
  [flight, hotel, train].some((one) => looseEqual(type, one))
export const openOrder = (type: Id, id: Id): Promise<unknown> =>
  openLinked(travellerPages[String(type)], { id })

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

export const isRefundApproved = (parameters: Record<string, string>): boolean =>
  isOn(parameters.FLIGHT_REFUND_APPROVAL_CONTROL)
