/*
 * Answers what people ask about flight tickets, from the checks before a booking to refund and
 * change. The booking and change paths turn the sent seat into a quote through quoteOf, then pass
 * a row of checks that ends at the first objection, and write as their last step. Refund paths
 * start from the ticket instead and meet in giveBack. Most objections go back as ordinary data, in
 * a form that differs from address to address, while an order that contradicts its own seat
 * throws. Prices and fees are worked out here from the quote or the ticket.
 */
import { asks, asksAs, envelope, needs, numberedPage, refused, type Area, type Member } from '../area.ts'
import { cityLimit, cityLimits, findOrderMischarge, isWithinDays } from '../rules/booking.ts'
import { isBarred, judgedBy, marked, mayBook, sameRoute, sameTime } from '../rules/flight-booking.ts'
import {
  book,
  changeFee,
  changeTicket,
  findTicket,
  isDue,
  payFlight,
  refund,
  refundFee,
  ticketPrice,
  type FlightOrder,
  type Sent,
} from '../rules/flight-orders.ts'
import { objectionToPapers } from '../rules/flight-papers.ts'
import { findVisibleApplication, hasApprover } from '../rules/approval.ts'
import {
  cancelOrder,
  findVisibleOrder,
  foundBy,
  isArchived,
  ownOrders,
  paidAs,
  rowOfConflict,
} from '../rules/orders.ts'
import { Refusal, status } from '../server/refusal.ts'
import * as shapes from '../shapes/flights.ts'
import { findQuote, type Quote } from '../state/flights.ts'
import { markets } from '../state/market.ts'
import { orderKind } from '../state/orders.ts'

/**
 * '0000' means done and '9999' refused, with the text to show in message. Some handlers spread
 * done into a larger answer, so its two keys must not clash with theirs.
 */
const done = { returnCode: '0000', message: '' }
const refuse = (message: string) => ({ returnCode: '9999', message })

const PRICE_CHANGED = '该航班价格已变动，请重新查询'
const ABOVE_STANDARD = '超出差旅标准，不可预订'
const NOT_YOURS = '该机票不可退改'
const NOT_CANCELLABLE = '该订单不可取消'

/** An order names its flight again; of a journey abroad, each leg. */
function quoteOf(sent: Sent, { platform }: Member): Quote | undefined {
  // Undefined when the seat has no quote. The callers decide what that means: submitting answers
  // PRICE_CHANGED, while the two conflict checks report no conflicts.
  const quote = findQuote(platform, sent.zcid)
  const legs = quote && (quote.flight.flightInfos ?? [quote.flight])
  // The numbers are joined by a comma without a blank, in the order of the legs: legs AB12 and
  // AB34 need exactly 'AB12,AB34'. A missing quote skips the test, so an expired seat isn't
  // mistaken for a contradiction.
  if (legs && sent.flightNum !== legs.map(({ flightNum }) => flightNum).join())
    throw new Refusal(status.badRequest, 'the order names another flight than its seat')
  return quote
}

function submit(sent: Sent, member: Member) {
  const quote = quoteOf(sent, member)
  // A seat without a quote and one with another price get the same answer. The sent amount may be
  // text: '1250' matches 1250, and a missing one becomes NaN, which equals nothing.
  if (!quote || Number(sent.totalAmount) !== ticketPrice(quote)) return refuse(PRICE_CHANGED)
  const { refusal } = markets.flights(member.platform)
  if (refusal) return refuse(refusal)
  const objection = objectionToPapers(sent, quote, member)
  if (objection) return refuse(objection)
  // Ids of those who may be booked. They are compared as text below, because a client may send 7
  // where the list holds '7'.
  const names = mayBook(member, sent, quote).map(({ userId }) => userId)
  const passengerList = (sent.passengerList ?? []).filter(({ userId }) => names.includes(String(userId)))
  // One person who may not be booked stops the whole order: of three sent, two remain, and 2 < 3
  // refuses. The first half also catches a missing list, so the second half doesn't read its
  // length then.
  if (!passengerList.length || passengerList.length < sent.passengerList!.length)
    return refuse('出行人不可预订')
  // One barred person is enough to refuse the order for all.
  if (names.some((userId) => isBarred(member, userId, quote))) return refuse(ABOVE_STANDARD)
  if (
    cityLimit(member, sent.applyId, quote.flight.fromCityName, quote.flight.toCityName) === cityLimits.refused
  )
    return refuse('预订城市与申请单不一致')
  // The text of an objection to the charged cost centres or the like; an empty result lets the
  // order through.
  const mischarge = findOrderMischarge(member, sent)
  if (mischarge) return refuse(mischarge)
  // Nothing above writes an order, so a refusal leaves no booking behind. Keep new checks before
  // this call.
  book(member, marked(member, sent, quote), quote, judgedBy(member, sent, quote))
  return done
}

/** People book for themselves at their own expense, and nobody has to agree. */
function submitPrivate(sent: Sent, member: Member) {
  // The same opening as submit, but without its tests of application, travel standard, city and
  // charging, none of which apply to a trip at one's own expense.
  const quote = quoteOf(sent, member)
  if (!quote || Number(sent.totalAmount) !== ticketPrice(quote)) return refuse(PRICE_CHANGED)
  const { refusal } = markets.flights(member.platform)
  if (refusal) return refuse(refusal)
  // Exactly one passenger, the member. An empty list is refused, and so is a list of two that
  // includes the member.
  const passengerList = sent.passengerList ?? []
  if (passengerList.length !== 1 || String(passengerList[0]!.userId) !== member.user.userId)
    return refuse('因私机票只能为本人预订')
  const objection = objectionToPapers(sent, quote, member)
  if (objection) return refuse(objection)
  // Overwrites whatever application and cost centres the client sent, so that a private ticket
  // can't be charged to the company.
  const own = { ...sent, applyId: '', billCostCenters: [] }
  // The function that says false stands where submit passes judgedBy. The truthy corpPayType is
  // the kind of mark by which change later tells private tickets from those of the company.
  book(member, own, quote, () => false, { corpPayType: 1 })
  return done
}

/** `isPrivate`: of tickets that people have paid themselves; the company knows nothing of those. */
const change = (isPrivate: boolean) => (sent: Sent, member: Member) => {
  const quote = quoteOf(sent, member)
  const ticket = findTicket(member, sent.ticketNum)
  // A ticket of the other kind is answered like an unknown one: corpPayType 1 gives true, which
  // change(false) refuses, and a missing or zero one gives false, which change(true) refuses.
  if (!ticket || !!ticket.corpPayType !== isPrivate) return refuse(NOT_YOURS)
  // The amount has to be the full price of the new seat, not the difference from the old ticket.
  if (!quote || Number(sent.totalAmount) !== ticketPrice(quote)) return refuse(PRICE_CHANGED)
  // The standard is judged for the traveller named on the ticket, not for anybody named in the
  // request.
  if (!isPrivate && isBarred(member, ticket.replaceUserId, quote)) return refuse(ABOVE_STANDARD)
  // The trip may go on under another application.
  const applyId = sent.applyId || ticket.applyId
  // The application chosen above replaces the sent one here and in both uses below. All three have
  // to get the same one, or the change would be checked against one application and recorded under
  // another.
  const mischarge = isPrivate ? '' : findOrderMischarge(member, { ...sent, applyId })
  if (mischarge) return refuse(mischarge)
  changeTicket(
    member,
    marked(member, { ...sent, applyId }, quote),
    ticket,
    quote,
    isPrivate ? () => false : judgedBy(member, { ...sent, applyId }, quote, true),
  )
  return done
}

/**
 * Each flight order falls either into the current list or into the archive, depending on isPast,
 * so the two lists never share one.
 */
const flightOrders = (member: Member, query: Record<string, unknown>, isPast: boolean) =>
  ownOrders(member)
    .filter(paidAs(query))
    .filter(foundBy(query, member))
    .filter((order) => order.typeId === orderKind.flight && isArchived(order) === isPast)

/** The customer service gives these tickets back by hand. */
const BY_TELEPHONE = '9999999'
/**
 * One list serves both refund and change. Clients pick a value from it, and giveBack compares that
 * value with BY_TELEPHONE, so both have to use the constant.
 */
const reasons = [
  { name: '行程变更', value: '1', freeWillFlag: 'Y' },
  { name: '个人原因', value: '2', freeWillFlag: 'Y' },
  { name: '其它原因', value: BY_TELEPHONE, freeWillFlag: 'Y' },
  { name: '航班延误或取消', value: '3', freeWillFlag: 'N' },
]

/**
 * What a client may say when it gives a ticket back. No price is among the fields, because the fee
 * isn't taken from the client.
 */
interface Refund {
  ticketNum?: unknown
  /**
   * Just BY_TELEPHONE changes the course of a refund; other codes are not looked at here.
   */
  refundReasonCode?: string
  /** N: the airline has moved or cancelled the flight, and keeps nothing. */
  freewillFlag?: string
  explain?: string
  rcExplain?: string
}

/** Whether the ticket is on its way back; what a client says of its price doesn't count. */
function giveBack(sent: Refund, member: Member, approval?: { isJudged: boolean; start: object }): boolean {
  // An unknown ticket is the one case that gives false, which both callers turn into NOT_YOURS.
  const ticket = findTicket(member, sent.ticketNum)
  if (!ticket) return false
  // Reports success without calling refund, so the ticket stays as it is until somebody deals with
  // it. With startRefund, no approval begins either.
  if (sent.refundReasonCode === BY_TELEPHONE) return true
  // Spreading false or undefined adds no key. Without the 'N' flag, checkRefundFee is therefore
  // absent rather than zero, and without an approval none of its starting data appears.
  const said = {
    refundReason: sent.explain,
    refundRcExplain: sent.rcExplain,
    ...(sent.freewillFlag === 'N' && { checkRefundFee: 0 }),
    ...approval?.start,
  }
  // The last argument is undefined when the refund comes straight from refundFlightOrder, which
  // knows no approval.
  refund(member.platform, ticket, said, approval?.isJudged)
  return true
}

/** The workflow engine asks the approvers first. */
function startRefund(
  sent: Refund & { processDefName?: string; nextTaskAssignments?: unknown },
  member: Member,
) {
  const { processDefName, nextTaskAssignments } = sent
  if (!processDefName) return refused('流程不存在', '500')
  const { platform, company, user } = member
  // Undefined for an unknown ticket. The empty list below keeps hasApprover callable, and giveBack
  // then refuses for the same reason.
  const payers = findTicket(member, sent.ticketNum)?.billCostCenters.map(({ costCenterId }) => costCenterId)
  const isJudged = hasApprover(platform, { cid: company.cid, userId: user.userId }, payers ?? [])
  // The user id comes from the session, not from the request, so nobody starts a refund in
  // another's name.
  const start = { processDefName, nextTaskAssignments, userId: user.userId }
  return giveBack(sent, member, { isJudged, start }) ? envelope(null, 200) : refused(NOT_YOURS, '500')
}

/** Flights that somebody has booked: from the checks before it to refund and change. */
export const bookedFlights: Area = {
  members: {
    '/travel/flight/isLimitCityForSubmitOrder': asks(
      ['applyId', 'aCityName'],
      // Whoever stays somewhere comes from nowhere.
      ({ applyId, aCityName, dCityName = aCityName }, member: Member) =>
        cityLimit(member, applyId, String(dCityName), aCityName),
    ),
    /** Whether somebody may travel on that day, on an application that he or she has already. */
    '/travel/travelApply/travelApplyDateRange': asks(
      ['id', 'startDate'],
      ({ id, startDate, fromSource }, member: Member) => {
        const application = findVisibleApplication(member, id)
        // Anything but the exact word 'train', a missing source included, counts as a flight.
        const means = fromSource === 'train' ? 'TRAIN' : 'FLIGHT'
        return { state: !!application && isWithinDays(member, application, startDate, means) }
      },
    ),
    '/travel/flight/checkFilghtCityBeforeSubmitOrder': needs(
      shapes.companyOrder,
      (sent: Sent, member: Member) => {
        const quote = quoteOf(sent, member)
        // Without a quote the list is empty and the answer '0000'. This check then lets the client
        // go on, and submit stops the order with PRICE_CHANGED.
        const data = quote ? sameRoute(member, sent, quote.flight).map(rowOfConflict) : []
        return { returnCode: data.length ? '0001' : '0000', message: '', data }
      },
    ),
    '/travel/flight/checkFilghtDateBeforeSubmitOrder': needs(
      shapes.companyOrder,
      (sent: Sent, member: Member) => {
        const quote = quoteOf(sent, member)
        const data = quote ? sameTime(member, sent, quote.flight).map(rowOfConflict) : []
        // The result is under code here, but under returnCode in the city check above, although
        // both use '0001' for conflicts.
        return { code: data.length ? '0001' : '0000', data }
      },
    ),
    '/travel/flight/checkFlightOrderBeforeSubmit': needs(
      shapes.companyOrder,
      (sent: Sent, member: Member) => {
        const quote = quoteOf(sent, member)
        if (!quote) return { code: 500, msg: PRICE_CHANGED }
        // The same rule that submit applies, so people offered here aren't dropped there unless
        // something has changed in between.
        const canBookList = mayBook(member, sent, quote)
        return canBookList.length
          ? { code: 200, canBookList }
          : { code: 500, msg: '出行人没有可用的出差申请' }
      },
    ),
    '/travel/flight/getFlightSubmitOrder': needs(shapes.companyOrder, submit),
    '/travel/flight/submitPrivateOrderBatchFlight': needs(shapes.privateOrder, submitPrivate),

    '/travel/flight/getFlightOrderList': asksAs('userId', ['cid', 'pageNum', 'pageSize'], (query, member) =>
      numberedPage(flightOrders(member, query, false), query),
    ),
    '/travel/flight/getHistoryFlightOrderList': asksAs(
      'userId',
      ['cid', 'pageNum', 'pageSize', 'archiveYear'],
      (query, member) =>
        numberedPage(
          flightOrders(member, query, true).filter(({ startDate }) =>
            startDate.startsWith(query.archiveYear),
          ),
          query,
        ),
    ),
    '/travel/flight/queryFlightOrderDetails': asks(
      ['id'],
      ({ id }, member: Member) => findVisibleOrder(member, id) ?? {},
    ),

    '/travel/flightOrder/cancelFlightOrder': asks(['id'], ({ id }, member: Member) =>
      cancelOrder(member, id) ? {} : { message: NOT_CANCELLABLE },
    ),
    '/travel/api/qarn/cancelOrder': asks(['id'], ({ id }, member: Member) =>
      cancelOrder(member, id) ? envelope(null) : refused(NOT_CANCELLABLE),
    ),
    '/travel/flightOrder/checkChangeOrRefund': needs(
      shapes.permission,
      asks(['orderNum'], ({ orderNum }, member: Member) =>
        ownOrders(member).some((order) => order.orderNum === orderNum)
          ? envelope(null, '200')
          : refused(NOT_YOURS, '500'),
      ),
    ),
    '/travel/flightOrder/checkFlightOrderRefund': needs(
      shapes.refundCheck,
      asks(['ticketNum'], ({ ticketNum }, member: Member) => {
        const ticket = findTicket(member, ticketNum)
        // The fee is worked out from the stored ticket when asked; nothing is given back yet.
        return ticket ? { ...done, flag: '1', fee: refundFee(ticket) } : refuse(NOT_YOURS)
      }),
    ),
    '/travel/flight/refundFlightOrder': needs(shapes.refund, (sent: Refund, member: Member) =>
      giveBack(sent, member) ? done : refuse(NOT_YOURS),
    ),
    '/travel/api/qarn/startWithFlightRefund': needs(shapes.refund, startRefund),
    '/travel/flight/getFlightRefundReasonTMC': () => reasons,

    '/travel/flight/flightChangeCheck': needs(
      shapes.changeCheck,
      asks(['ticketNum'], ({ ticketNum }, member: Member) => {
        const ticket = findTicket(member, ticketNum)
        return ticket ? { ...done, fee: changeFee(ticket) } : refuse(NOT_YOURS)
      }),
    ),
    '/travel/flight/saveflightChangeApplyData': needs(shapes.companyChange, change(false)),
    '/travel/flight/submitPrivateChangeOrderBatchFlight': needs(shapes.privateChange, change(true)),
    /** A change for which nothing is left to pay goes to the airline once its traveller has agreed. */
    '/travel/flight/changeOrderPaymentSrv': asks(['billNum'], ({ billNum }, member: Member) => {
      const order = ownOrders(member).find((one) => one.orderNum === billNum) as FlightOrder | undefined
      // Pays for an order that is due, is a change ('G') and costs nothing more: a total of 0 or
      // -80 passes, 30 is refused.
      const isFree = !!order && isDue(order) && order.orderType === 'G' && order.totalAmount <= 0
      if (isFree) payFlight(member.platform, order)
      // The result is JSON text inside the envelope, so a client has to parse it a second time.
      return envelope(JSON.stringify(isFree ? done : refuse(NOT_YOURS)))
    }),
    '/travel/flight/getFlightChangeReasonTMC': () => reasons,
  },
}
