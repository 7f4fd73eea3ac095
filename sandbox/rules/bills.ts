import { kindOf } from '../kinds/index.ts'
import { applicationsOf, applicationState, travellersOf, type Application } from '../state/applications.ts'
import { changeStatus, closeChange } from '../state/change-log.ts'
import { findCompany } from '../state/companies.ts'
import { approvalStatus, ordersOf, type Order } from '../state/orders.ts'
import { findPerson } from '../state/people.ts'
import type { Platform } from '../state/platform.ts'
import { concludeFee, feeState, isFeeInReview } from '../state/fee-status.ts'
import { dropChange, hasPendingChange } from './application-changes.ts'
import { billsOfCosts } from './cost-confirmations.ts'

/** What approval needs to know of a bill, whatever area keeps it. */
export interface Bill {
  record: object
  id: string
  type: string
  /** What people call it, and this one among its kind. */
  name: string
  title: string
  cid: string
  /** Who made it. */
  userId: string
  date: string
  isInReview: boolean
  isRejected: boolean
  /** What is judged is a change; the bill itself has been agreed to. */
  isChange: boolean
  /** The workflow engine runs its approval. */
  isInEngine: boolean
  costCenters: string[]
  /** The first approvers, as its maker chose them. */
  chosen: { costCenterId?: unknown; userId?: unknown }[]
  travellerIds: string[]
  /** Their names. */
  travellers: string
  /** What lists show of it. */
  card: Record<string, unknown>
  conclude(isAgreed: boolean, reason?: string): void
}

const TRIP = '10001'
export const CAR = '10006'
/** By kind of application: trip, car, international, dispatch to a site, recuperation, family visit. */
export const applicationTypes = [TRIP, CAR, '10013', '10016', '10014', '10015']

/** The engine tells only cars from the rest; what the rest is stands in `applyType`. */
const typeOf = ({ applyType }: Application, isInEngine: boolean): string =>
  isInEngine && applicationTypes[applyType] !== CAR ? TRIP : applicationTypes[applyType]!

const applicationNames = ['出差申请', '用车申请', '国际出差申请', '现场派工', '疗休养申请', '探亲申请']
/** Everything of a company that can go through approval. */
export const billsOf = (platform: Platform, cid: string): Bill[] => [
  ...applicationsOf(platform)
    .filter((application) => application.cid === cid)
    .map((application) => ofApplication(platform, application)),
  ...ordersOf(platform)
    .filter((order) => order.cid === cid && !!order.billCostCenters && !!kindOf(order).conclude)
    .map((order) => ofOrder(platform, order)),
  ...billsOfCosts(platform, cid),
]

function ofOrder(platform: Platform, order: Order): Bill {
  const { id, cid, userId, aprvStatus, replaceUserId, passengerName, billCostCenters = [] } = order
  // Lists for approvers spell it in a way of their own.
  const { chaibiaoDiscount: chaibiaodiscount, ...shown } = order
  const kind = kindOf(order)
  // What was decided last counts, also once it is over.
  const isFee = !!order.toPrivateBillType
  const company = findCompany(platform, cid)
  const costCenters = [...new Set(billCostCenters.map(({ costCenterId }) => String(costCenterId)))]
  const nameOf = (wanted: string) => company?.costCenters.find((center) => center.id === wanted)?.name
  return {
    record: order,
    id,
    type: isFee ? String(order.toPrivateBillType) : kind.billType(order),
    name: kind.names[order.orderType],
    title: kind.title(order),
    cid,
    userId,
    // Its booking may be long over when somebody asks about a fee.
    date: String((isFee && order.feeDate) || order.createDate),
    isInReview: aprvStatus === approvalStatus.waiting,
    isRejected: aprvStatus === approvalStatus.rejected,
    isChange: false,
    isInEngine: !!order.processDefName,
    costCenters,
    chosen: [...(order.auditUserList ?? []), ...participantsOf(order)],
    travellerIds: kind.travellerIds?.(order) ?? [replaceUserId],
    travellers: passengerName,
    card: {
      passengerCompName: company?.cname,
      ...shown,
      chaibiaodiscount,
      orderTitle: order.reason,
      billStatus: isFee ? feeState(order) : order.orderStatus,
      startCity: order.dCityName,
      endCity: order.aCityName,
      costCenterCaption: costCenters.map(nameOf).join(';'),
      submitUserName: findPerson(platform, userId)?.userCnName,
      submitCompanyName: company?.cname,
    },
    conclude(isAgreed) {
      if (isFeeInReview(order)) return concludeFee(order, isAgreed)
      order.aprvStatus = isAgreed ? approvalStatus.agreed : approvalStatus.rejected
      kind.conclude!(platform, order, isAgreed)
    },
  }
}

export const findBill = (platform: Platform, cid: string, id: unknown): Bill | undefined =>
  billsOf(platform, cid).find((bill) => bill.id === String(id))

/** The engine calls the first approvers so. */
const participantsOf = ({ nextTaskAssignments }: Application | Order): Bill['chosen'] =>
  ((nextTaskAssignments ?? []) as { orgId?: unknown; participantId?: unknown }[]).map(
    ({ orgId, participantId }) => ({ costCenterId: orgId, userId: participantId }),
  )

function ofApplication(platform: Platform, application: Application): Bill {
  const { id, cid, userId, user, state, applyType, submitDate, travelApplyDetail } = application
  const isInEngine = !!application.processDefName
  const costCenters = [...new Set(travelApplyDetail.map(({ costCenterId }) => String(costCenterId)))]
  const company = findCompany(platform, cid)
  const nameOf = (wanted: string) => company?.costCenters.find((center) => center.id === wanted)?.name
  return {
    record: application,
    id,
    type: typeOf(application, isInEngine),
    name: applicationNames[applyType]!,
    title: String(application.reason),
    cid,
    userId,
    date: submitDate,
    isInReview: state === applicationState.inReview,
    isRejected: state === applicationState.rejected,
    isChange: hasPendingChange(platform, application),
    isInEngine,
    costCenters,
    chosen: [...(application.auditUserList as Bill['chosen']), ...participantsOf(application)],
    travellerIds: application.travelApplyUsers.map((traveller) => String(traveller.userId)),
    travellers: travellersOf(application),
    card: {
      applyId: id,
      applyType,
      billStatus: state,
      orderTitle: application.reason,
      changeOrderTitle: application.changeReason ?? '',
      orderNum: application.travelApplyNum,
      startCity: application.startCity,
      endCity: application.endCity,
      startDate: application.startDate,
      endDate: application.endDate,
      travelApplyUsers: application.travelApplyUsers,
      isCostShare: application.isCostShare,
      costCenterCaption: costCenters.map(nameOf).join(';'),
      submitUserName: user.userCnName,
      submitCompanyName: company?.cname,
      isEmergency: application.isEmergency ?? 0,
    },
    conclude(isAgreed) {
      if (!isAgreed && dropChange(platform, application, changeStatus.rejected)) return
      closeChange(platform, id, changeStatus.inEffect)
      application.state = isAgreed ? applicationState.inEffect : applicationState.rejected
    },
  }
}
