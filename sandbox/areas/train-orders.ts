/*
 * Answers the calls about train tickets that somebody orders, from the checks beforehand to
 * confirmation of held seats, changes and refunds. A sent order goes through findObstacle before
 * rideOf looks up its train, and booking relies on that order of steps. The rules modules do the
 * work on the platform's state, while the handlers here choose which answer and code the client
 * gets. A ticket or held order is looked up through the member who asks before anything is done to
 * it.
 */
import { asks, asksAs, envelope, needs, page, refused, type Area, type Member } from '../area.ts'
import {
  findDouble,
  findObstacle,
  heldBy,
  judgedBy,
  marked,
  rideOf,
  sameHours,
  sameJourney,
} from '../rules/train-booking.ts'
import { refundFee, refundRate } from '../rules/train-fees.ts'
import {
  bookTrain,
  changeTicket,
  findHeld,
  findTicket,
  giveUpHeld,
  givenUpToday,
  hasLeft,
  issue,
  leavesAt,
  refund,
  refundAmounts,
  type SentOrder,
} from '../rules/train-orders.ts'
import { findVisibleOrder, foundBy, ownOrders, rowOfConflict } from '../rules/orders.ts'
import * as shapes from '../shapes/trains.ts'
import { dayFromNow } from '../state/clock.ts'
import { orderKind } from '../state/orders.ts'
import { isLoggedIn } from '../state/railway-accounts.ts'
import { railwayOf } from '../state/trains.ts'

const NOT_YOURS = '该车票不可退改'
const LEFT = '已过列车发车时间，不允许退票'
const NOT_HELD = '该订单已超时或已处理，请刷新后查看'

/** -1: whoever orders has to log in to the railway first. */
const [accepted, logInFirst, refusal] = [0, -1, 1]
/**
 * The data is null in each such answer, so clients tell the outcome by code and message alone: 0
 * accepted, -1 log in first, 1 refused.
 */
const answer = (code: number, message = '') => envelope(null, code, message)

/**
 * Obstacles in the order and refusals by the railway come before the log-in check, so nobody is
 * sent to log in for an order that would be turned down anyway.
 */
function order(sent: SentOrder, member: Member) {
  const { platform, user } = member
  const obstacle = findObstacle(member, sent) || railwayOf(platform).refusal
  if (obstacle) return answer(refusal, obstacle)
  if (!isLoggedIn(platform, user.userId)) return answer(logInFirst)
  // The `!` relies on findObstacle having refused any order whose train can't be found, so this
  // line has to stay below that check.
  const ride = rideOf(sent, member)!
  bookTrain(member, marked(member, sent, ride), ride, judgedBy(member, sent, ride))
  return answer(accepted)
}

/**
 * Judges the old ticket before looking at what was sent: it must be found for this member, must
 * not be from an earlier day, and must not itself come from a change, which orderType 'G' marks.
 */
function change(sent: SentOrder, member: Member) {
  const ticket = findTicket(member, sent.orderId)
  if (!ticket) return answer(refusal, NOT_YOURS)
  if (ticket.startDate < dayFromNow(0)) return answer(refusal, '您的车次已过发车时间，无法改签。')
  if (ticket.orderType === 'G') return answer(refusal, '该车票已改签过，不可再次改签')
  // The trip may go on under another application, and for its own traveller only.
  const { replaceUserId: userId } = ticket
  // Only the first passenger sent counts. With a missing or empty list `first` is undefined, its
  // spread adds nothing, and the passenger consists of the ticket's own traveller alone.
  const [first] = sent.passengerList ?? []
  // `userId` comes after the spread, so the ticket's traveller replaces whatever id was sent. An
  // empty applyId falls back to the application of the old ticket.
  const whole = { ...sent, applyId: sent.applyId || ticket.applyId, passengerList: [{ ...first, userId }] }
  const obstacle = findObstacle(member, whole, true) || railwayOf(member.platform).refusal
  if (obstacle) return answer(refusal, obstacle)
  if (!isLoggedIn(member.platform, member.user.userId)) return answer(logInFirst)
  // Uses `whole` and not `sent`, as the ride, the marks and the judgement must all rest on the
  // traveller and application settled above.
  const ride = rideOf(whole, member)!
  changeTicket(member, marked(member, whole, ride), ticket, ride, judgedBy(member, whole, ride, true))
  return answer(accepted)
}

const MINUTES_TO_BOARD = 60

/** 500: it can't be ordered; 501: only if the traveller means it. */
function check(sent: SentOrder, member: Member) {
  // Type 'G' makes findObstacle judge the order as a change, with the same third argument that
  // `change` passes.
  const obstacle = findObstacle(member, sent, sent.orderType === 'G')
  if (obstacle) return { code: 500, msg: obstacle }
  const { startDate, startTime } = rideOf(sent, member)!.train
  // Inserts hyphens into a date of eight digits: 20250310 and 08:15 become
  // 2025-03-10T08:15:00+08:00. A date that already has hyphens doesn't match the pattern and stays
  // as it is. The fixed offset keeps the result independent of the server's time zone.
  const leaves = Date.parse(`${startDate.replace(/^(\d{4})(\d{2})/, '$1-$2-')}T${startTime}:00+08:00`)
  // The comparison is strict: with 59 minutes left the answer is 501, with exactly 60 it is 200.
  return leaves - Date.now() < MINUTES_TO_BOARD * 60_000
    ? { code: 501, msg: `距发车不足${MINUTES_TO_BOARD}分钟，可能来不及进站乘车，是否继续预订？` }
    : { code: 200, msg: '' }
}

/** The supplier's record of what was done, as text; its `status` "1" would be a failure. */
const handled = (ids: string[]) => envelope(JSON.stringify({ status: '0', orderIds: ids }), '200')

/**
 * Frame for confirming and for giving up held seats. One id may stand for several held orders, so
 * `work` receives them together and the answer names them all.
 */
const handling = (work: (platform: Member['platform'], held: ReturnType<typeof findHeld>) => void) =>
  asks(['id'], ({ id }, member: Member) => {
    const held = findHeld(member, id)
    if (!held.length) return refused(NOT_HELD, '500')
    work(member.platform, held)
    // The ids are read after the work is done, so `work` must leave the array and the ids in it
    // intact.
    return handled(held.map((one) => one.id))
  })

/**
 * Both history lists start from here and pass their whole query to foundBy, then narrow the result
 * by their own dates.
 */
const trainsOf = (member: Member, query: Record<string, unknown>) =>
  ownOrders(member)
    .filter(foundBy(query, member))
    .filter(({ typeId }) => typeId === orderKind.train)
/**
 * An order the member can't see and one without refund amounts give the same answer, an empty
 * object.
 */
const amounts = asks(['id'], ({ id }, member: Member) =>
  findVisibleOrder(member, id) ? (refundAmounts(member.platform, id) ?? {}) : {},
)

/** Trains that somebody has booked: from the checks before it to refund and change. */
export const bookedTrains: Area = {
  members: {
    '/travel/train/checkTrainOrderBeforeSubmit': needs(shapes.order, check),
    /** 5001: refused; 0001: the travellers have other tickets between these cities. */
    '/travel/train/checkTrainCityBeforeSubmitOrder': needs(
      shapes.order,
      (sent: SentOrder, member: Member) => {
        // A double booking ends the check with 5001 and no rows. Other tickets between the cities
        // only yield 0001 with the conflicting rows.
        const double = findDouble(member, sent)
        if (double) return { returnCode: '5001', message: double, data: [] }
        // Here a ride that isn't found is no error: the list of conflicts stays empty and the code
        // is 0000.
        const ride = rideOf(sent, member)
        const data = ride ? sameJourney(member, sent, ride).map(rowOfConflict) : []
        return { returnCode: data.length ? '0001' : '0000', message: '', data }
      },
    ),
    '/travel/train/checkTrainDateBeforeSubmitOrder': needs(
      {
        trainDate: 'value',
        endDate: 'value',
        takeoffTime: 'value',
        landingTime: 'value',
        replaceUserIds: ['value'],
      },
      asks(['trainDate', 'endDate', 'takeoffTime', 'landingTime'], (sent, member: Member) => {
        const { trainDate, endDate, takeoffTime, landingTime } = sent
        const travellers = (sent.replaceUserIds as unknown[]).map(String)
        // Day and clock are joined into one moment for each end, such as "2025-03-10 08:15", so a
        // journey past midnight keeps its true length.
        const data = sameHours(member, travellers, `${trainDate} ${takeoffTime}`, `${endDate} ${landingTime}`)
        return { code: data.length ? '201' : '200', data: data.map(rowOfConflict) }
      }),
    ),
    '/travel/train/submitTrainOrder': needs(shapes.order, order),
    '/travel/train/submitChangeTrainOrder': needs(shapes.change, change),

    // Seats that are held until somebody confirms them.
    '/travel/train/countTodayCancelTimes': asksAs('userId', ['cid'], (_, member) =>
      envelope(givenUpToday(member), '200'),
    ),
    '/travel/train/countUsersWaitPayOrders': needs(
      { cid: 'value', passengerList: [{ userId: 'value' }] },
      ({ passengerList = [] }: SentOrder, member: Member) => {
        const travellers = passengerList.map(({ userId }) => String(userId))
        return envelope(heldBy(member, travellers), '200')
      },
    ),
    '/travel/train/countSupplierOriginalOrder': asks(['id'], ({ id }, member: Member) => {
      // The answer is the number of orders held under this id. None at all is a refusal and not a
      // count of 0, because the hold has then ended.
      const { length } = findHeld(member, id)
      return length ? envelope(length, '200') : refused(NOT_HELD, '500')
    }),
    '/travel/train/payOrderForTmc': handling((platform, held) => held.forEach((one) => issue(platform, one))),
    '/travel/train/cancelOrderForTmc': handling(giveUpHeld),

    /** By the day on which they were booked. */
    '/travel/train/getTrainOrderHistoryList': asksAs(
      'userId',
      ['cid', 'pageNum', 'pageSize', 'startDate', 'endDate'],
      (query, member) =>
        page(
          trainsOf(member, query).filter(({ createDate }) => {
            // Cutting to the day keeps bookings made on endDate itself: as text, "2025-03-10
            // 09:30" would sort after "2025-03-10". Both ends of the range are included.
            const date = String(createDate).slice(0, 10)
            return date >= query.startDate && date <= query.endDate
          }),
          query,
        ),
    ),
    '/travel/train/getHistoryTrainOrderList': asksAs(
      'userId',
      ['cid', 'pageNum', 'pageSize', 'archiveYear'],
      (query, member) =>
        page(
          trainsOf(member, query).filter(({ startDate }) => startDate.startsWith(query.archiveYear)),
          query,
        ),
    ),
    '/travel/train/findByTidForTrain': amounts,
    '/travel/train/findByTidForTrainArchive': amounts,

    '/travel/train/checkTicketRefund': asks(['id', 'orderNum'], ({ id }, member: Member) => {
      const ticket = findTicket(member, id)
      if (!ticket || hasLeft(ticket)) return refused(ticket ? LEFT : NOT_YOURS)
      // returnCost is what is kept back: a price of 200 with a fee of 10 gives a returnPrice of
      // 190.
      const returnCost = refundFee(ticket.finallyPrice, leavesAt(ticket))
      const returnPrice = ticket.finallyPrice - returnCost
      return envelope({ returnRate: refundRate(leavesAt(ticket)), returnCost, returnPrice })
    }),
    '/travel/train/refundOrder': needs(
      shapes.refund,
      asks(['id'], ({ id, refundReason, refundRcExplain }, member: Member) => {
        // Repeats the tests of checkTicketRefund, as the train may have left since then and
        // nothing obliges a client to ask first.
        const ticket = findTicket(member, id)
        if (!ticket || hasLeft(ticket)) return refused(ticket ? LEFT : NOT_YOURS)
        refund(member.platform, ticket, { refundReason, refundRcExplain })
        return envelope(null)
      }),
    ),
  },
}
