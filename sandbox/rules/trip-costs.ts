/*
 * Turns an application and a set of its orders into one nested row: the trip itself, the total
 * cost, and beneath it a row for each chosen traveller with that person's own orders. Control
 * starts in rowOfApplication, which hands each traveller's orders to rowOf for flattening and has
 * momentOf write the two ends of the trip. Nothing is stored here; push state, settings and
 * receivers are looked up on each call.
 */
import { kindOf } from '../kinds/index.ts'
import type { Application } from '../state/applications.ts'
import { hasSnapshot } from '../state/attachments.ts'
import { orderKind, type Order } from '../state/orders.ts'
import { findPerson } from '../state/people.ts'
import type { Platform } from '../state/platform.ts'
import { receiversOf } from '../state/receivers.ts'
import { amountOf, pushStateOf, settingsOf, sumOf } from './pushes.ts'

/**
 * Keyed by orderType, and used only when the order is no subsidy and its kind doesn't report it as
 * ended.
 */
const words = { O: '已完成', G: '已改签', T: '已退订' }

/** Costs as the reimbursement system wants them. */
const rowOf = (order: Order) => ({
  id: order.id,
  orderNum: order.orderNum,
  typeId: order.typeId,
  orderType: order.orderType,
  applyId: order.applyId,
  userId: order.userId,
  replaceUserId: order.replaceUserId,
  passengerName: order.passengerName,
  startDate: order.startDate,
  endDate: order.endDate,
  startCity: order.dCityName ?? '',
  endCity: order.aCityName ?? '',
  takeOffTime: order.takeoffTime ?? '',
  hotelName: order.hotelName ?? '',
  costType: order.costType ?? '',
  costTypeId: order.costTypeId ?? '',
  orderAmount: amountOf(order),
  statusName:
    order.typeId === orderKind.subsidy
      ? ''
      : kindOf(order).hasEnded(order)
        ? '已退改'
        : words[order.orderType],
  push: order.push ?? 0,
  ywBillId: order.ywBillId ?? '',
})

const CAR = 1
/** Cars are applied for by the minute. */
function momentOf(application: Application, which: 'start' | 'end'): string {
  // False for anything but a car, and possibly empty for a car, so both fall back to the date as
  // stored. A car with date 2024-05-01 and time 09:30 gives "2024-05-01 09:30".
  const time = application.applyType === CAR && application[`${which}Time`]
  const day = application[`${which}Date`]
  return time ? `${day.slice(0, 10)} ${String(time)}` : day
}

/** An application with what it has cost for some of its travellers. */
export function rowOfApplication(
  platform: Platform,
  application: Application,
  orders: Order[],
  userIds: string[],
) {
  const { id, travelApplyUsers } = application
  // totalAmount sums the orders as they were passed in, while userIds narrows only the list of
  // travellers, so the caller decides which orders count.
  return {
    applyId: id,
    applyType: application.applyType,
    applyReason: application.reason,
    travelApplyNum: application.travelApplyNum,
    startTime: momentOf(application, 'start'),
    endTime: momentOf(application, 'end'),
    typeId: application.travelTypeId,
    travelTypeName: application.travelType,
    userId: application.userId,
    appointManId: application.appointManId ?? '',
    ...pushStateOf(platform, application),
    totalAmount: sumOf(orders),
    screenshot: hasSnapshot(platform, id),
    settingList: settingsOf(platform, application),
    agentUserList: receiversOf(application.cid),
    applyUserList: travelApplyUsers
      .filter(({ userId }) => userIds.includes(String(userId)))
      .map(({ userId, userCnName }) => {
        // Orders hold the traveller's id as a string, so the application's id is converted before
        // the strict comparison.
        const own = orders.filter(({ replaceUserId }) => replaceUserId === String(userId))
        return {
          userId,
          userCnName,
          mobilePhone: findPerson(platform, String(userId))?.mobilePhone ?? '',
          /** 1 as soon as the costs have gone to their approvers. */
          status: Number(own.some(({ expenseConfirmed }) => !!expenseConfirmed)),
          ...pushStateOf(platform, application, String(userId)),
          orderList: own.map(rowOf),
        }
      }),
  }
}
