/*
 * Completes a train order in place from the timetable, the people concerned and the values given
 * in special. The ride is merged first and special last; then turn sets the status and the seat
 * number, and holdFor the time left to pay. Those two work on the order itself, so they must
 * follow the merge.
 */
import { applicationsOf } from '../state/applications.ts'
import { approvalStatus } from '../state/orders.ts'
import { findPerson, userRecord } from '../state/people.ts'
import { newId, type Platform } from '../state/platform.ts'
import { trainAround } from '../state/trains.ts'
import {
  asBooker,
  asTraveller,
  describeRide,
  holdFor,
  seatNoOf,
  trainStatus,
  turn,
  type TrainOrder,
} from '../rules/train-orders.ts'
import { seatsAllowed } from '../rules/train-standards.ts'

const withTicket: string[] = [trainStatus.issued, trainStatus.refunded, trainStatus.changed]

/**
 * An added order reads as if it had been booked: it is the train of the timetable that leaves closest to its time, unless
 * it names its number or time.
 */
export function asBooked(platform: Platform, order: TrainOrder, special: Partial<TrainOrder>): void {
  const { dCityName, aCityName, startDate, endDate, takeoffTime } = order
  const found = trainAround(platform, [dCityName, aCityName, startDate.slice(0, 10), takeoffTime])
  // An unknown class falls back to the first seat of the train.
  const seat = found?.trainSeatList.find(({ name }) => name === order.cabinName) ?? found?.trainSeatList[0]
  // Without a train or a seat the order stays exactly as it was.
  if (!found || !seat) return
  const isNamed = !!special.flightNum || !!special.takeoffTime
  // A named train borrows the seats of the one found but keeps its own number and times. Its
  // arrival date loses the dashes: 2030-05-03 becomes 20300503.
  const train = isNamed
    ? {
        ...found,
        trainNo: order.flightNum,
        startTime: takeoffTime,
        arriveTime: String(order.landingTime),
        arriveDate: endDate.slice(0, 10).replaceAll('-', ''),
      }
    : found
  const price = special.totalAmount ?? seat.price
  const person = findPerson(platform, order.replaceUserId)!
  const booker = findPerson(platform, order.userId)!
  const { rankId, rankName } = userRecord(platform, person, order.cid)
  // A status given in special wins over the review that a waiting approval would bring.
  const waits = order.aprvStatus === approvalStatus.waiting && !special.orderStatus
  const orderStatus = waits ? trainStatus.inReview : order.orderStatus
  const hasTicket = withTicket.includes(orderStatus)
  Object.assign(
    order,
    describeRide({ train, seat: { ...seat, price, Price: price } }, asTraveller(person), {
      ...order,
      ...asBooker(booker),
    }),
    {
      totalAmount: price,
      orignalNum: order.orderNum,
      bookingNum: `TB${order.id}`,
      place: 'F',
      ticketNum: hasTicket ? `E${newId(platform).padStart(9, '0')}` : '',
      reason: applicationsOf(platform).find(({ id }) => id === order.applyId)?.reason ?? '',
      corpPersonType: 0,
      userCnName: booker.userCnName,
      phone: booker.mobilePhone,
      replaceRankId: rankId,
      rankName,
      chaibiaoDiscount: seatsAllowed(rankId),
    },
    special,
  )
  // With orderData given, neither turn nor holdFor runs.
  if (special.orderData !== undefined) return
  // A held order has a seat already, though no ticket number.
  const hasSeat = hasTicket || orderStatus === trainStatus.held
  turn(order, orderStatus, hasSeat ? seatNoOf(order) : '')
  if (typeof special.payLastTimeSec === 'number') holdFor(platform, order, special.payLastTimeSec)
}
