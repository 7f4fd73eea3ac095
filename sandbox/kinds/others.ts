/*
 * Describes two kinds that are never listed among a traveller's trips: subsidies and car rides.
 * Each fills in its own sample orders: a subsidy takes its amount from the standard for its trip,
 * a ride its city and calling time from the order itself.
 */
import { applicationsOf } from '../state/applications.ts'
import { rideKind } from '../state/cars.ts'
import { DAY } from '../state/clock.ts'
import { standardsOf } from '../state/cost-types.ts'
import { orderKind, type Order } from '../state/orders.ts'
import type { Platform } from '../state/platform.ts'
import type { Kind } from './kind.ts'

const never = () => false

/** Entered for an application, and never a way anywhere. */
export const subsidy: Kind = {
  typeId: orderKind.subsidy,
  names: { O: '补助', G: '补助', T: '补助' },
  billType: () => '10007',
  ordinary: { orderStatus: '1', costType: '伙食补助', costTypeId: '14917998', totalAmount: 300 },
  complete: completeSubsidy,
  // A subsidy counts as ended from the start, whatever its status.
  hasEnded: () => true,
  isTrip: never,
  title: ({ costType }) => String(costType ?? ''),
}

/** People enter it for where their trip went, and get as much a day as their company pays. */
function completeSubsidy(platform: Platform, order: Order, special: Partial<Order>): void {
  // Both lookups may find nothing. Without a trip the order keeps its own city, and without a
  // standard its own amount; whatever `special` holds wins over either.
  const trip = applicationsOf(platform).find(({ id }) => id === order.applyId)
  const [standard] = standardsOf(order.cid, String(order.costTypeId), trip).standards
  // Both the first and the last day count: 3 May to 5 May is a difference of 2, plus 1, so 3 days,
  // and a standard of 100 a day gives 300.
  const days = Math.round((Date.parse(order.endDate) - Date.parse(order.startDate)) / DAY) + 1
  Object.assign(order, {
    totalAmount: standard ? standard.price * days : order.totalAmount,
    aCityName: trip?.endCity ?? order.aCityName,
    objTypeId: standard?.id,
    objTypeName: standard?.typeName,
    servicesFee: standard?.price,
    dayRuleType: standard?.dayRuleType,
    ...special,
  })
}

const [REFUSED, CANCELLED, PAID_BACK] = ['706', '705', '710']

export const car: Kind = {
  typeId: orderKind.car,
  names: { O: '用车订单', G: '用车订单', T: '用车退款' },
  billType: () => '10006',
  ordinary: {
    orderStatus: '704',
    takeoffTime: '18:20',
    airlineName: '经济型',
    flightNum: '',
    totalAmount: 68,
    applyType: rideKind.trip,
  },
  // People ride within the city in which they are, as soon as they have called.
  complete(_, order, { aCityName = order.dCityName, createDate }) {
    // With a start on 2026-05-03 and a `takeoffTime` of 18:20, this gives "2026-05-03 18:20:00",
    // used only where `special` has no `createDate`.
    const called = `${order.startDate.slice(0, 10)} ${String(order.takeoffTime)}:00`
    Object.assign(order, { aCityName, createDate: createDate ?? called })
  },
  hasEnded: ({ orderStatus }) => [REFUSED, CANCELLED, PAID_BACK].includes(orderStatus),
  isTrip: never,
  title: ({ aCityName }) => String(aCityName ?? ''),
}
