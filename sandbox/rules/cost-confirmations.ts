/*
 * Presents confirmations of a trip's costs as bills for approval, and locks or frees the subsidy
 * orders that they list. Bills are built anew from the confirmations at each call. Their conclude
 * writes the verdict into the confirmation and passes it on to the orders through settleCosts. The
 * flag set there, expenseConfirmed, is what isSettled in cost-items.ts looks at before a cost may
 * be changed.
 */
import { applicationsOf } from '../state/applications.ts'
import { confirmationState, confirmationsOf, type CostConfirmation } from '../state/cost-confirmations.ts'
import { orderKind, ordersOf } from '../state/orders.ts'
import { findPerson } from '../state/people.ts'
import type { Platform } from '../state/platform.ts'
import type { Bill } from './bills.ts'
import { sumOf } from './pushes.ts'

const { inReview, agreed, rejected } = confirmationState

/** Costs that were confirmed can't be changed, until they come back. */
export function settleCosts(
  platform: Platform,
  { orderIds, status }: CostConfirmation,
  isGone = false,
): void {
  // Costs are locked as soon as their confirmation is in review, not only once it is agreed. A
  // rejection or isGone opens them again, and orders of other kinds stay untouched even if they
  // are listed.
  for (const order of ordersOf(platform)) {
    if (orderIds.includes(order.id) && order.typeId === orderKind.subsidy)
      order.expenseConfirmed = !isGone && status !== rejected
  }
}

/** What its approvers see. */
function ofConfirmation(platform: Platform, confirmation: CostConfirmation): Bill {
  const { id, cid, applyId, userId, makerId, status, date, costCenterId, totalAmount } = confirmation
  // If there is none, the title is empty and the card's fields about the trip stay undefined.
  const application = applicationsOf(platform).find((one) => one.id === applyId)
  const traveller = findPerson(platform, userId)
  const entered = ordersOf(platform).filter(
    (order) => confirmation.orderIds.includes(order.id) && order.typeId === orderKind.subsidy,
  )
  // What the traveller has paid; the card's addFee is the rest. With a total of 300.10 and 100.05
  // of their own it is (30010 - 10005) / 100 = 200.05, subtracted in whole hundredths to keep
  // binary fractions out. At 0 the card leaves out its fields for this part.
  const ownAmount = sumOf(entered)
  return {
    record: confirmation,
    id,
    type: '10007',
    name: '费用确认单',
    title: application?.reason ?? '',
    cid,
    userId: makerId,
    date,
    isInReview: status === inReview,
    isRejected: status === rejected,
    isChange: false,
    isInEngine: !!confirmation.processDefName,
    costCenters: [costCenterId],
    chosen: (confirmation.auditUserList ?? []) as Bill['chosen'],
    travellerIds: [userId],
    travellers: traveller?.userCnName ?? '',
    card: {
      applyId,
      billStatus: status,
      orderTitle: application?.reason,
      startCity: application?.startCity,
      endCity: application?.endCity,
      startDate: application?.startDate,
      endDate: application?.endDate,
      travelApplyUsers: [{ userId, userCnName: traveller?.userCnName }],
      totalAmount,
      // Cards have no fields of their own for what the company and the traveller have paid.
      addFee: (Math.round(totalAmount * 100) - Math.round(ownAmount * 100)) / 100,
      ...(ownAmount && { overproofReason: '员工自付', checkChangeFee: ownAmount }),
      costCenterCaption: confirmation.costCenterName,
      submitUserName: findPerson(platform, makerId)?.userCnName,
    },
    conclude(isAgreed, reason = '') {
      // The status must change first, since settleCosts reads it from the confirmation.
      Object.assign(confirmation, { status: isAgreed ? agreed : rejected, rejectReason: reason })
      settleCosts(platform, confirmation)
    },
  }
}

export const billsOfCosts = (platform: Platform, cid: string): Bill[] =>
  confirmationsOf(platform)
    .filter((one) => one.cid === cid)
    .map((one) => ofConfirmation(platform, one))
