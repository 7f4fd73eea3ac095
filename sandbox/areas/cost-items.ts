/*
 * Handles the costs that travellers enter for a trip themselves, and supplies what the form for
 * them needs. One route prepares the form, one gives a verdict on an entry, and one stores it
 * unless there is an objection. The entries live among the platform's orders, so isCostItem has to
 * tell them from bookings wherever orders are read. Reading, grouping and deleting all work on
 * that shared list.
 */
import { asks, asksAs, needs, resultEnvelope, type Area, type Member } from '../area.ts'
import { findVisibleApplication } from '../rules/approval.ts'
import {
  findCostItem,
  holidays,
  isCostItem,
  isSettled,
  objectionTo,
  saveCost,
  verdictOn,
  type SentCost,
} from '../rules/cost-items.ts'
import { findVisibleOrder, ownOrders } from '../rules/orders.ts'
import { spentFor } from '../rules/pushes.ts'
import * as shapes from '../shapes/costs.ts'
import type { Application } from '../state/applications.ts'
import { DAY } from '../state/clock.ts'
import { costTypes, standardsOf } from '../state/cost-types.ts'
import { orderKind, ordersOf } from '../state/orders.ts'

const invoiceTypes = [
  ['1', '增值税普通发票', '01'],
  ['2', '增值税专用发票', '02'],
  ['3', '电子发票', '03'],
  ['4', '定额发票', '04'],
].map(([id, typeName, typeCode]) => ({ id, typeName, typeCode, taxPoint: 0 }))
const TRANSPORT = '14917101'
/** Nobody gets an invoice for them. */
const ALLOWANCES = ['14917998', TRANSPORT]
const invoiceTypesFor = (costTypeId: string) => (ALLOWANCES.includes(costTypeId) ? [] : invoiceTypes)

/**
 * Counts both the first and the last day: from the 1st to the 3rd is a difference of 2 and gives
 * 3, and a single day gives 1. Only the date part is parsed, so the hours of departure and return
 * have no influence.
 */
const daysBetween = (start: string, end: string): number =>
  Math.round((Date.parse(end.slice(0, 10)) - Date.parse(start.slice(0, 10))) / DAY) + 1

/** Whoever rode on the company's account got about without an allowance. */
const daysWithCar = ({ platform }: Member, application: Application): number =>
  new Set(spentFor(platform, application, [orderKind.car]).map(({ startDate }) => startDate.slice(0, 10)))
    .size

/** What a form begins with: the trip's own days, or those of the stored record. */
const basis = asksAs(
  'userId',
  ['applyId', 'costTypeId', 'orderCreateId'],
  ({ applyId, costTypeId, orderCreateId }, member) => {
    // An id that was sent but leads to no record is refused below. Otherwise the user would get a
    // blank form in place of the record they wanted to change.
    const stored = orderCreateId ? findCostItem(member, orderCreateId) : undefined
    const application = findVisibleApplication(member, applyId)
    if (!application || (orderCreateId && !stored)) return resultEnvelope(null, 500, '记录不存在')
    const { reason, startDate, endDate, travelType, endCity } = application
    // A stored record keeps its own type, whatever costTypeId the request names. The standards,
    // the invoice types and the count of days with a car all follow from it.
    const type = stored ? String(stored.costTypeId) : costTypeId
    const { standards, isTyped } = standardsOf(member.company.cid, type, application)
    // The order of the fields matters: the trip's values are defaults that a stored record
    // overrides, while subsidyTypeInfoMap comes after it and so holds the present standards.
    return resultEnvelope({
      applyId,
      reason,
      startDate: startDate.slice(0, 10),
      endDate: endDate.slice(0, 10),
      travelType,
      isCostShare: '0',
      aCityName: endCity,
      liveCount: daysBetween(startDate, endDate),
      discarCount: type === TRANSPORT ? daysWithCar(member, application) : 0,
      invoiceTypeList: invoiceTypesFor(type),
      ...stored,
      subsidyTypeInfoMap: { costType: isTyped ? 2 : 1, subsidyTypeSettings: standards },
    })
  },
)

/**
 * Pages are counted in trips, not in records, and start at 0: pageIndex 1 with pageSize 10 skips
 * ten trips. The Set keeps the trips in the order in which ownOrders first mentions them.
 */
const groups = asksAs('userId', ['cid', 'typeId', 'pageIndex', 'pageSize'], (query, member) => {
  const items = ownOrders(member).filter(isCostItem)
  const [from, size] = [Number(query.pageIndex) * Number(query.pageSize), Number(query.pageSize)]
  return [...new Set(items.map(({ applyId }) => applyId))].slice(from, from + size).map((applyId) => {
    const own = items.filter((item) => item.applyId === applyId)
    // If the member can't see the application, relatedTravelApply is left out but the records are
    // still listed. A record's own push value replaces the default of 0.
    const application = findVisibleApplication(member, applyId)
    return {
      ...(application && {
        relatedTravelApply: {
          reason: application.reason,
          startDate: application.startDate,
          endDate: application.endDate,
        },
      }),
      expenseConfirmed: own.some(({ expenseConfirmed }) => !!expenseConfirmed),
      personalAccounts: own.map((item) => ({ push: 0, ...item })),
    }
  })
})

/** All or none. What is gone already needs no deleting. */
function remove(wanted: { id: string | number }[], member: Member) {
  const all = wanted.flatMap(
    ({ id }) => ordersOf(member.platform).find((order) => order.id === String(id)) ?? [],
  )
  // By now the list holds only orders that exist, so a failure here means a booking or a record
  // that findCostItem doesn't grant this member. Both checks cover the whole list before the first
  // removal.
  if (!all.every(({ id }) => findCostItem(member, id))) return { message: '记录不存在' }
  if (all.some(isSettled)) return { message: '已推单报销的记录不可删除' }
  for (const order of all) ordersOf(member.platform).splice(ordersOf(member.platform).indexOf(order), 1)
  return true
}

/**
 * The tuple type keeps the names as literals, where a plain array would widen them to string.
 * Verifying and saving share it, so both ask for the same fields.
 */
const saving: ['applyId', 'costTypeId', 'id', 'replaceUserId', 'startDate', 'totalAmount'] = [
  'applyId',
  'costTypeId',
  'id',
  'replaceUserId',
  'startDate',
  'totalAmount',
]

/** What a trip has cost besides its bookings. */
export const costItems: Area = {
  members: {
    '/travel/travelmanagement/costTypeList': asks(['cid'], () => costTypes),
    '/travel/travelmanagement/getHolidays': asks(['code'], holidays),
    '/travel/billInvoice/invoiceTypeList': asks(['cid', 'typeId'], ({ typeId }) =>
      resultEnvelope(invoiceTypesFor(typeId)),
    ),
    '/travel/orderCreate/getOrderCreateAdditionalForJz': basis,
    '/travel/orderCreate/findByIdAndCidAndTypeIdAndUserID': asksAs(
      'userId',
      ['cid', 'id', 'typeId'],
      ({ id }, member) => {
        // A booking, or an order the member can't see, gives an empty object rather than an error.
        const order = findVisibleOrder(member, id)
        return order && isCostItem(order) ? order : {}
      },
    ),
    '/travel/orderCreate/getPersonalAccountList': groups,
    '/travel/orderCreate/getSaveOrderJzVerify': needs(
      shapes.costItem,
      asksAs('userId', saving, (sent, member) => resultEnvelope(verdictOn(member, sent as SentCost))),
    ),
    /** Here, 0 and 2 are refusals. */
    '/travel/viruzoraz/saveOrderJz': needs(
      { ...shapes.costItem, pictureData: 'list' },
      asksAs('userId', saving, (sent, member) => {
        // Saving doesn't count on the verify route having been called: the objection is sought
        // here, and saveCost runs only if there is none.
        const message = objectionTo(member, sent as SentCost)
        if (message) return { code: 2, message, result: null }
        saveCost(member, sent as SentCost)
        return { code: 200, message: '保存成功', result: null }
      }),
    ),
    '/travel/orderCreate/deletePersonalAccountList': remove,
  },
}
