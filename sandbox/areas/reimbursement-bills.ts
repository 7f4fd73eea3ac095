/*
 * Presents the members' trips as bills in another system's form. Both lists come from costsOfTrips
 * and are told apart by whether the push has been paid. Each bill adds up its orders and divides
 * them into booked ones and subsidies. Trips that are over have a list of their own, and one
 * company gets the address of a small expenses page.
 */
import { envelope, File, type Area, type Member } from '../area.ts'
import { amountOf, sumOf } from '../rules/pushes.ts'
import { costsOfTrips, ownTripsOver } from '../rules/reimbursement.ts'
import { orderKind, type Order } from '../state/orders.ts'

const TO_SEND = 1
const IN_REVIEW = 3
const PAID = 4

/** Bills word the state of all tickets as that of a flight. */
const ticketStatusOf = ({ typeId, orderType, orderStatus }: Order): string => {
  // Other orders keep their own status. Trains are given one of two codes by orderType: 'T' counts
  // as refunded, the rest as issued.
  if (typeId !== orderKind.train) return orderStatus
  return orderType === 'T' ? REFUNDED : ISSUED
}
/**
 * Stands below the function that uses it, which works because that runs only on a request, after
 * the module has loaded.
 */
const [ISSUED, REFUNDED] = ['40000', '50202']

/** A bill of what has been handed over, in the reimbursement system's own words. */
function bills(member: Member, isDone: boolean) {
  return costsOfTrips(member).flatMap(({ application, push, orders }) => {
    // A trip without a push counts as not paid, so it belongs to the list of things to do.
    if (!!push?.isPaid !== isDone) return []
    // No push gives 1, a push awaiting payment 3 and a paid one 4; the status text further down
    // follows the same three cases.
    const type = push ? (push.isPaid ? PAID : IN_REVIEW) : TO_SEND
    // A push may cover several applications, so the number is taken from this one's entry. Before
    // a push there is none, and application 12 gets 'CG12' instead.
    const no =
      push?.applications.find(({ applyId }) => applyId === application.id)?.ywId ?? `CG${application.id}`
    const isSubsidy = ({ typeId }: Order) => typeId === orderKind.subsidy
    // Each order lands in exactly one of the two lists, so the booked price and the subsidies
    // together make up the total. An empty list turns its section into null.
    const [subsidies, booked] = [orders.filter(isSubsidy), orders.filter((order) => !isSubsidy(order))]
    return {
      title: application.reason,
      type,
      no,
      id: no,
      from: application.startDate,
      to: application.endDate,
      total: sumOf(orders),
      status: push ? (push.isPaid ? '已付款' : '财务初审') : '待核对',
      order: booked.length
        ? {
            count: booked.length,
            price: sumOf(booked),
            applies: booked.map((order) => ({
              type: Number(order.typeId === orderKind.hotel),
              fromCity: order.dCityName,
              toCity: order.aCityName,
              hotelName: order.hotelName,
              fromTime: order.startDate,
              toTime: order.endDate,
              change: order.orderType === 'G',
              status: ticketStatusOf(order),
              price: amountOf(order),
            })),
          }
        : null,
      allowance: subsidies.length
        ? {
            day: application.totalDate,
            applies: subsidies.map((order) => ({
              city: application.endCity,
              fromTime: order.startDate,
              toTime: order.endDate,
              day: application.totalDate,
              info: order.costType,
              price: amountOf(order),
            })),
          }
        : null,
    }
  })
}

/** What the reimbursement system has made of people's trips. */
export const reimbursementBills: Area = {
  members: {
    '/travel/reimburse/getTravelReimburseTodoList': (_: unknown, member: Member) => bills(member, false),
    '/travel/reimburse/getTravelReimburseDoneList': (_: unknown, member: Member) => bills(member, true),
    '/travel/reimburse/getTripApplyList': (_: unknown, member: Member) =>
      ownTripsOver(member).map(({ reason, startDate, endDate, changeReason, user }) => ({
        title: reason,
        change: !!changeReason,
        from: startDate,
        to: endDate,
        handler: user.userCnName,
        completed: true,
      })),
    /** That system is another firm's. Only the company whose people confirm their orders has one that answers. */
    '/travel/home/getReimburseUrl': (_: unknown, { company, origin }: Member) =>
      company.cid === '1003'
        ? envelope(`${origin}/sandbox/expenses`)
        : envelope(null, 500, '报销系统暂不可用'),
  },
  everyone: {
    'GET /sandbox/expenses': () =>
      new File(
        'text/html; charset=utf-8',
        '<!doctype html><meta name="viewport" content="width=device-width"><title>移动报销</title><h1>移动报销</h1>',
      ),
  },
}
