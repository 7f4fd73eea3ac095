/*
 * Answers what is asked about an order once it is booked: archive lookups, prices of a refund,
 * insurance, confirmation of what was consumed, snapshots and late closing. Handlers that read one
 * order get it from `findVisibleOrder`, which is given the member, and decide for themselves what
 * a missing order means: an empty record, an empty list or a refusal. Confirming writes into the
 * order that was found. Insurance isn't stored anywhere; its rows are worked out from the order at
 * each call.
 */
import { asks, envelope, needs, refused, resultEnvelope, type Area, type Member } from '../area.ts'
import { recordOf } from '../kinds/index.ts'
import { findOwnApplication } from '../rules/applications.ts'
import { flightStatus, refundPrices, type FlightOrder } from '../rules/flight-orders.ts'
import { closeLate, findVisibleOrder, ownOrders } from '../rules/orders.ts'
import * as shapes from '../shapes/costs.ts'
import { hasSnapshot, takeSnapshot } from '../state/attachments.ts'
import type { Order } from '../state/orders.ts'

/** Cities whose airports serve each other, too. */
const near: Record<string, string[]> = { 上海: ['杭州', '南京'], 广州: ['深圳'], 成都: ['重庆'] }
/**
 * Looks both ways, because `near` names a pair under one of its cities: 杭州 and 上海 are found
 * through the entry of 上海. Two neighbours of the same city aren't near each other (杭州 and 南京 give
 * false), and neither is a city to itself.
 */
const isNear = (city: unknown, other: unknown): boolean =>
  [
    [city, other],
    [other, city],
  ].some(([one, two]) => near[String(one)]?.includes(String(two)))

const archived = asks(['id', 'archiveYear'], ({ id, archiveYear }, member: Member) => {
  const order = findVisibleOrder(member, id)
  // The year is compared as the beginning of the start date, so "2023" fits "2023-05-01". An empty
  // year, which `asks` lets through, fits any order.
  return order?.startDate.startsWith(archiveYear) ? recordOf(order) : {}
})

const pricesOfRefund = asks(['id'], ({ id }, member: Member) => {
  const refund = findVisibleOrder(member, id)
  if (!refund) return {}
  // Where no prices can be worked out, the fee noted in the order itself is the answer, under the
  // name `checkRefundFeeT`.
  return refundPrices(member.platform, refund as FlightOrder) ?? { checkRefundFeeT: refund.checkRefundFee }
})

const PRODUCT = { insureType: '航空意外险', insureDesc: '飞行全程意外保障，保额100万元', totalAmount: 30 }

/**
 * Gives no row for an order without insurance, one for a purchase, and two once the order has been
 * refunded.
 */
function insuranceOf(order: Order) {
  // `orderData` is JSON kept as text. An order without it is read as an empty record and so counts
  // as not insured.
  const { isBuyInsure, passengerMobile, idNumber } = JSON.parse(String(order.orderData ?? '{}'))
  if (!isBuyInsure) return []
  const isGivenBack = order.orderStatus === flightStatus.refunded
  // Id and number derive from the order, so they stay the same from call to call: order 57 gives
  // "571" and "BX57". The status is "1" just while the order is issued; after a refund the
  // purchase row shows "2".
  const bought = {
    id: `${order.id}1`,
    insureTypeName: PRODUCT.insureType,
    orderNum: `BX${order.id}`,
    orderType: 'O',
    orderStatus: order.orderStatus === flightStatus.issued ? '1' : '2',
    totalAmount: PRODUCT.totalAmount,
    startDate: order.startDate,
    endDate: order.endDate,
    errMessage: '',
    insuredName: order.passengerName,
    insuredMobile: passengerMobile,
    insuredIdNumber: idNumber,
  }
  // The refund repeats the purchase under the same id and number, and its amount is -30, so that
  // both rows add up to 0. `orderType` is what tells them apart.
  const refund = { ...bought, orderType: 'T', orderStatus: '5', totalAmount: -PRODUCT.totalAmount }
  return isGivenBack ? [bought, refund] : [bought]
}

/** What happens to an order later: looked up in archives, confirmed after the trip, pictured for the accounts. */
export const afterBooking: Area = {
  members: {
    '/travel/orderArchiveQuery/findOrder': archived,
    '/travel/flight/queryFlightOrderRefundPrices': pricesOfRefund,
    '/travel/flight/getArchiveFlightOrderRefundPrices': pricesOfRefund,

    'GET /travel/travelApply/checkApplyOrderIsConfirmed/{id}': (id: string, member) => ({
      code: 200,
      result: Number(findOwnApplication(member, id)?.isConfirmed ?? 0),
    }),
    '/travel/travelApply/countCompanyBillItemByOrderNum': (numbers: unknown[], member) =>
      envelope(
        ownOrders(member).filter(
          ({ orderNum, reimburseStatus }) => reimburseStatus && numbers.includes(orderNum),
        ).length,
      ),
    '/travel/travelApply/countPersonalByOrderNum': () => envelope(0),
    /** Only whoever travelled knows what was consumed. */
    '/travel/orderCreate/updateConsumeModelOrder': needs(
      shapes.consumption,
      asks(
        ['id', 'consumeConfirmFlag'],
        ({ id, consumeConfirmFlag, consumeConfirmReason }, member: Member) => {
          const order = findVisibleOrder(member, id)
          // Seeing an order isn't enough to confirm it: its `replaceUserId` must be the member. An
          // order that wasn't found fails the same comparison and gets the same answer.
          if (order?.replaceUserId !== member.user.userId) return refused('该订单不可确认', '500')
          // The flag is kept twice, as a number in the order and as a text in its details. The
          // other details are spread first so that they survive; an order without details simply
          // gets a new record.
          Object.assign(order, {
            comfirmStatus: Number(consumeConfirmFlag),
            comfirmReason: consumeConfirmReason,
            orderCreateDetails: { ...(order.orderCreateDetails as object), consumeConfirmFlag },
          })
          return envelope(null, '200', '操作成功')
        },
      ),
    ),

    '/travel/viruzoraz/getIsExsitPicture': asks(['id'], ({ id }, { platform }: Member) =>
      Number(hasSnapshot(platform, id)),
    ),
    '/travel/travelApply/getScreenShot': asks(['data'], ({ data: id }, member: Member) => {
      // The id arrives in a field named `data`.
      const order = findVisibleOrder(member, id)
      if (!order) return refused('订单不存在')
      // The snapshot is filed under the order's id, the key by which `getIsExsitPicture` asks for
      // it.
      takeSnapshot(member.platform, order.id, order.orderNum)
      return envelope(null, 200, '订单图片已生成')
    }),

    '/travel/orderCreate/closeNoTicketOrExpireBill': asks(['billId'], ({ billId }, member: Member) => ({
      message: closeLate(member, billId),
    })),
    '/travel/api/qarn/closeNoTicketOrExpireBill': asks(['billId'], ({ billId }, member: Member) =>
      envelope({ message: closeLate(member, billId) }, 200),
    ),
    '/travel/flight/getNearFlightCity': (sent: Record<string, unknown>) =>
      isNear(sent.startCityInFlight, sent.startCityInApply) ||
      isNear(sent.endCityInFlight, sent.endCityInApply),

    '/travel/flight/getInsureInfoList': () => envelope([PRODUCT]),
    '/travel/flight/getInsureByOrderId': asks(['origOrderId'], ({ origOrderId }, member: Member) => {
      const order = findVisibleOrder(member, origOrderId)
      // An order the member can't see gives an empty list with the code of success, just like one
      // without insurance.
      return resultEnvelope(order ? insuranceOf(order) : [])
    }),
  },
}
