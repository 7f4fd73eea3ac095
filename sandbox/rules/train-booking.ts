import type { Member } from '../area.ts'
import { arrivalOf, orderKind, ordersOf, type Order } from '../state/orders.ts'
import { findPerson } from '../state/people.ts'
import { findTrain, holdsSeat, railwayOf, type Seat } from '../state/trains.ts'
import { isColleague } from './applications.ts'
import {
  cityLimit,
  cityLimits,
  cityMark,
  findOrderMischarge,
  isCovered,
  isEachJudged,
  isJudged,
  takesPlace,
} from './booking.ts'
import { givenUpToday, leavesAt, trainStatus, type Ride, type SentOrder } from './train-orders.ts'
import { isAboveStandard, judgingRank } from './train-standards.ts'

export const dayOf = ({ flightdata }: SentOrder): string =>
  String(flightdata?.startDate ?? '').replace(/^(\d{4})(\d{2})(\d{2})$/, '$1-$2-$3')

/** The seat that an order names, as it sells now. */
export function rideOf(sent: SentOrder, { platform }: Member): Ride | undefined {
  const train = findTrain(platform, sent.flightdata?.trainNo, dayOf(sent))
  const code = sent.cabindata?.code ?? sent.cabindata?.Code
  const seat = train?.trainSeatList.find((one) => one.code === code)
  return train && seat && { train, seat }
}

const travellersOf = ({ passengerList = [] }: SentOrder): string[] =>
  passengerList.map(({ userId }) => String(userId))

type Shop = Pick<Member, 'platform' | 'company'>

/** What the travellers have booked besides; the ticket that is being changed doesn't count. */
const othersOf = ({ platform, company }: Shop, travellers: string[], except?: unknown): Order[] =>
  ordersOf(platform).filter(
    (order) =>
      order.cid === company.cid &&
      order.orderType !== 'T' &&
      takesPlace(order) &&
      order.id !== String(except) &&
      travellers.includes(order.replaceUserId),
  )

/** Between the same cities on that day, by train or by air. */
export const sameJourney = (member: Member, sent: SentOrder, { train }: Ride): Order[] =>
  othersOf(member, travellersOf(sent), sent.orderId).filter(
    ({ startDate, dCityName, aCityName }) =>
      startDate.slice(0, 10) === dayOf(sent) &&
      train.fromStation.name.startsWith(String(dCityName)) &&
      train.toStation.name.startsWith(String(aCityName)),
  )

/** A train that nobody has a seat in yet counts among the orders only. */
const waits = ({ typeId, orderStatus }: Order): boolean =>
  typeId === orderKind.train &&
  [trainStatus.inReview, trainStatus.issuing, trainStatus.occupying].some((status) => status === orderStatus)

/** On the way while the train is; both times are "yyyy-MM-dd HH:mm". */
export const sameHours = (member: Member, travellers: string[], leaves: string, arrives: string): Order[] =>
  othersOf(member, travellers).filter(
    (order) => !waits(order) && leavesAt(order) < arrives && arrivalOf(order) > leaves,
  )

/** Nobody sits twice in one train. */
const sameTrain = (member: Shop, sent: SentOrder): Order | undefined =>
  othersOf(member, travellersOf(sent), sent.orderId).find(
    ({ typeId, flightNum, startDate }) =>
      typeId === orderKind.train &&
      flightNum === sent.flightdata?.trainNo &&
      startDate.slice(0, 10) === dayOf(sent),
  )
export function findDouble(member: Shop, sent: SentOrder): string {
  const order = sameTrain(member, sent)
  return order ? `${order.passengerName}已预订${String(order.flightNum)}次列车，请勿重复预订` : ''
}

/** A ticket without a seat is left as long as the train itself isn't sold out. */
const sellsStanding = ({ platform }: Member, { ifRceiveWSeat }: SentOrder, { train, seat }: Ride): boolean =>
  Number(ifRceiveWSeat) === 1 &&
  ['O', '1'].includes(seat.code) &&
  !railwayOf(platform).soldOut.includes(train.trainNo)

const MOST_GIVEN_UP = 3

/** Seats that wait for a confirmation, by traveller. */
export const heldBy = ({ platform, company }: Member, travellers: string[]): Record<string, number> => {
  const held = ordersOf(platform).filter(
    (order) => order.cid === company.cid && order.orderStatus === '0' && holdsSeat(order),
  )
  return Object.fromEntries(
    travellers.map((userId) => [userId, held.filter(({ replaceUserId }) => replaceUserId === userId).length]),
  )
}

/** Why this order can't be had; '' when it can. */
export function findObstacle(member: Member, sent: SentOrder, isChange = false): string {
  const { platform, company } = member
  const ride = rideOf(sent, member)
  if (!ride) return '该车次已发车或停运，请重新查询'
  const { train, seat } = ride
  const travellers = travellersOf(sent)
  if (!travellers.length) return '请选择乘车人'
  if (seat.count < travellers.length && !sellsStanding(member, sent, ride))
    return '所选席别余票不足，请重新选择'
  if (Number(sent.totalAmount) !== seat.price) return '票价已变动，请重新查询'
  for (const userId of travellers) {
    if (!isColleague(platform, company.cid, userId)) return '乘车人不可预订'
    if (!isCovered(member, sent, userId, dayOf(sent), 'TRAIN'))
      return `${findPerson(platform, userId)!.userCnName}没有可用的出差申请`
  }
  const limit = cityLimit(member, sent.applyId, train.fromStation.name, train.toStation.name)
  if (limit === cityLimits.refused && !isChange) return '预订城市与申请单不一致'
  const refused = findDouble(member, sent) || findOrderMischarge(member, sent)
  if (refused) return refused
  if (Number(sent.autoPay ?? 1) !== 0) return ''
  if (givenUpToday(member) >= MOST_GIVEN_UP) return '由于您取消订单次数过多，今日将无法再进行预订。'
  const waiting = travellers.some((userId) => heldBy(member, travellers)[userId])
  return waiting ? '有待确认的火车票订单，需处理后再进行预订。' : ''
}

/** As it is kept: approvers read in the reason that the train goes elsewhere than the application says. */
export const marked = (member: Member, sent: SentOrder, { train }: Pick<Ride, 'train'>): SentOrder => ({
  ...sent,
  cityMark: cityMark('Train', cityLimit(member, sent.applyId, train.fromStation.name, train.toStation.name)),
})

/** Whatever the client thinks: only the platform knows who has to ask. */
export const judgedBy =
  (
    member: Member,
    sent: SentOrder,
    { train, seat }: { train: Ride['train']; seat: Seat },
    isChange = false,
  ) =>
  (userId: string, costCenterIds: unknown[]): boolean => {
    const rankId = judgingRank(member, userId, travellersOf(sent).length === 1)
    const why = {
      isOver: isAboveStandard(rankId, seat, train),
      cityLimit: cityLimit(member, sent.applyId, train.fromStation.name, train.toStation.name),
      isSpecial: isChange
        ? isEachJudged(member, sent.processDefName, 'TRAIN_CHANGE_APPROVAL_CONTROL')
        : Number(sent.isEmergency) === 1,
    }
    return isJudged(member, why, costCenterIds)
  }
