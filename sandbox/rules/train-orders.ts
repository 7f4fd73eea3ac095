import type { Member } from '../area.ts'
import { replaceAttachments } from '../state/attachments.ts'
import { stamp } from '../state/clock.ts'
import { statusOfChange, statusOfRefund } from '../state/fee-status.ts'
import { dice } from '../state/flights.ts'
import { atDeadline, later } from '../state/later.ts'
import { send } from '../state/messages.ts'
import { approvalStatus, isTheirs, orderKind, ordersOf, type CostRow, type Order } from '../state/orders.ts'
import { findPerson, userRecord, type Person } from '../state/people.ts'
import { newId, type Platform } from '../state/platform.ts'
import { findStation } from '../state/stations.ts'
import { railwayOf, type Seat, type Train } from '../state/trains.ts'
import { accountsOfOrder, rowsOf } from './charges.ts'
import { changeFees, refundFee } from './train-fees.ts'
import { isAboveStandard, judgingRank, seatsAllowed } from './train-standards.ts'

export const trainStatus = {
  /** The seat is held until somebody confirms it. */
  held: '0',
  issued: '1',
  issuing: '2',
  notIssued: '3',
  refunding: '4',
  refunded: '5',
  inReview: '6',
  cancelled: '7',
  paidBack: '9',
  notRefunded: '12',
  changing: '13',
  changed: '14',
  notChanged: '15',
  changeCancelled: '17',
  /** The railway looks for a seat. */
  occupying: '20',
} as const

/** What the railway takes to find a seat, and to make a ticket or take it back. */
const RAILWAY_MS = 3000
const MINUTE = 60_000

export interface TrainOrder extends Order {
  flightNum: string
  seatCode: string
  takeoffTime: string
  /** What its ticket costs, without what a change did. */
  finallyPrice: number
  /** The travellers of one booking share it: their seats are confirmed and given up together. */
  bookingNum: string
  /** Held before it is paid. */
  isSeatFirst: boolean
  /** A ticket without a seat. */
  isStanding: boolean
  /** Why and when it was given up while its seat was held. */
  givenUpOn?: string
  /** Of a change or a refund: the ticket that it is about. */
  originalOrderCreate?: { id: string; totalAmount: number }
}

/** As clients name them; orders show nobody by another name. */
export interface Traveller {
  userName?: string
  mobilePhone?: string
  idNumber?: string
}

/** People as clients name them, for what is added here without one. */
export const asTraveller = ({ userId, userCnName: userName, mobilePhone, idNumber }: Person) => ({
  userId,
  userName,
  mobilePhone,
  idNumber,
})
export const asBooker = ({ userCnName: name, mobilePhone: phone, email }: Person) => ({
  bookedName: name,
  bookedPhone: phone,
  contactName: name,
  contactPhone: phone,
  contactEmail: email,
  userCnNameMobile: phone,
})

/** What a client sends to book or to change. Price and need of approval are the platform's own. */
export interface SentOrder extends Record<string, unknown> {
  flightdata?: { trainNo?: string; startDate?: string }
  cabindata?: { code?: string; Code?: string; seatAraeList?: { name?: string[] }[]; berthInfo?: unknown }
  totalAmount?: number | string
  applyId?: string | number
  passengerList?: (Traveller & { userId: string | number; auditUserList?: Order['auditUserList'] })[]
  bookedName?: string
  bookedPhone?: string
  contactName?: string
  contactPhone?: string
  contactEmail?: string
  userCnNameMobile?: string
  billCostCenters?: CostRow[]
  auditUserList?: Order['auditUserList']
  /** The platform's own. */
  cityMark?: string
  /** 0: the seat first, the payment later. */
  autoPay?: string | number
  /** 1: a ticket without a seat will do. */
  ifRceiveWSeat?: string | number
  /** Of a change. */
  orderId?: string | number
}

const isoDay = (date: string): string => `${date.slice(0, 4)}-${date.slice(4, 6)}-${date.slice(6, 8)}`
export const leavesAt = ({ startDate, takeoffTime }: Order): string =>
  `${startDate.slice(0, 10)} ${String(takeoffTime)}`

export interface Ride {
  train: Train
  seat: Seat
}

/** What an order says of its train, its traveller and whoever books it. */
export function describeRide(
  { train, seat }: Ride,
  traveller: Traveller & { userId: string },
  sent: SentOrder,
) {
  const [from, to] = [findStation(train.fromStation.code)!, findStation(train.toStation.code)!]
  const known = {
    source: seat.source,
    takeoffTime: train.startTime,
    departureStationName: from.name,
    arrivalStationName: to.name,
    cabinName: seat.name,
    finallyPrice: seat.price,
  }
  const { userId, userName, mobilePhone, idNumber } = traveller
  const passengerList = [
    {
      userId,
      userName,
      userCnName: userName,
      mobilePhone,
      idNumber,
      zwCode: seat.code,
      zwName: seat.name,
      price: seat.price,
      seatNo: '',
    },
  ]
  return {
    ...known,
    flightNum: train.trainNo,
    seatCode: seat.code,
    startDate: isoDay(train.startDate),
    endDate: isoDay(train.arriveDate),
    dCityName: from.city,
    dCityId: from.cityCode,
    aCityName: to.city,
    aCityId: to.cityCode,
    passengerName: userName,
    passengerMobile: mobilePhone,
    idNumber,
    passengerList,
    orderData: JSON.stringify({
      ...known,
      trainNum: train.trainNo,
      landingTime: train.arriveTime,
      lastTimeText: train.lastTimeText,
      takeoffPort: from.code,
      landingPort: to.code,
      departureCityName: from.city,
      arrivalCityName: to.city,
      flightdata: { ...train, trainSeatList: undefined },
      cabindata: { ...seat, seatAraeList: sent.cabindata?.seatAraeList },
      passengerList,
      bookedName: sent.bookedName,
      bookedPhone: sent.bookedPhone,
      contactName: sent.contactName,
      contactPhone: sent.contactPhone,
      contactEmail: sent.contactEmail,
      userCnNameMobile: sent.userCnNameMobile,
      emergencyResaon: sent.emergencyResaon ?? '',
      isCostShare: sent.isCostShare ?? false,
      ifRceiveWSeat: Number(sent.ifRceiveWSeat) || 0,
    }),
  }
}

/** Clients read the state, and the seat, from the booking's data as well. */
export function turn(order: TrainOrder, orderStatus: string, seatNo?: string): void {
  const data = JSON.parse(String(order.orderData))
  const [passenger] = data.passengerList
  const passengerList = [{ ...passenger, seatNo: seatNo ?? passenger.seatNo }]
  const orderData = JSON.stringify({ ...data, orderStatus, passengerList })
  Object.assign(order, { orderStatus, passengerList, orderData })
  if (order.orderType === 'T') order.orgOrderStatus = orderStatus
}

const findById = (platform: Platform, id: unknown): TrainOrder | undefined =>
  ordersOf(platform).find((order) => order.id === String(id)) as TrainOrder | undefined
const ticketOf = (platform: Platform, { originalOrderCreate }: TrainOrder) =>
  findById(platform, originalOrderCreate?.id)

const BERTHS = ['下铺', '中铺', '上铺']

/** Travellers sit side by side, where they have asked to. */
function placesFor({ cabindata }: SentOrder, { seat }: Ride, count: number): string[] {
  const wanted = (cabindata?.seatAraeList ?? []).flatMap(({ name = [] }) => name)
  const usual = seat.name.includes('卧') ? BERTHS.map((berth) => `号${berth}`) : [...'ABCDF']
  return Array.from({ length: count }, (_, at) => wanted[at] ?? usual[(at + wanted.length) % usual.length]!)
}

export const seatNoOf = ({ isStanding, bookingNum, place }: TrainOrder): string => {
  const seed = dice(bookingNum)
  return isStanding
    ? '无座'
    : `${String(1 + (seed % 8)).padStart(2, '0')}车厢,${1 + (seed % 17)}${String(place)}`
}

/** What an order keeps of all that a client says; passwords and tokens aren't among it. */
const kept = [
  'reason',
  'remark',
  'isEmergency',
  'isDifferentCity',
  'isCostShare',
  'costItemID',
  'reimburseType',
  'alipayType',
  'changeReason',
  'rcExplain',
  'processDefName',
  'nextTaskAssignments',
  'opinion',
  'bizDataModel',
]

/** One order for each traveller, with a ticket, an approval and a fate of its own; only while held they stay together. */
export function bookTrain(
  member: Pick<Member, 'platform' | 'company' | 'user'>,
  sent: SentOrder,
  ride: Ride,
  isJudged: (userId: string, costCenterIds: unknown[]) => boolean,
  special: Partial<TrainOrder> = {},
): TrainOrder[] {
  const { platform, company, user } = member
  const { passengerList = [], billCostCenters = [], applyId = '', pictureData = [], cityMark = '' } = sent
  const said = Object.fromEntries(kept.flatMap((name) => (name in sent ? [[name, sent[name]]] : [])))
  const bookingNum = `TB${newId(platform)}`
  const places = placesFor(sent, ride, passengerList.length)
  return passengerList.map(({ userId: id, auditUserList = [], ...traveller }, at) => {
    const userId = String(id)
    const person = findPerson(platform, userId)!
    const { rankId, rankName } = userRecord(platform, person, company.cid)
    const judging = judgingRank(member, userId, passengerList.length === 1)
    const rows = rowsOf(billCostCenters, [userId], sent.isCostShare)
    const waits = isJudged(
      userId,
      rows.map(({ costCenterId }) => costCenterId),
    )
    const orderNum = `TD${newId(platform)}`
    const order = {
      ...said,
      orderCreateDetails: accountsOfOrder(sent.orderCreateDetails),
      ...describeRide(ride, { ...traveller, userId }, sent),
      id: newId(platform),
      orderNum,
      orignalNum: orderNum,
      bookingNum,
      place: places[at],
      ticketNum: '',
      cid: company.cid,
      typeId: orderKind.train,
      orderType: 'O',
      orderStatus: trainStatus.inReview,
      aprvStatus: waits ? approvalStatus.waiting : approvalStatus.agreed,
      corpPayType: 0,
      corpPersonType: 0,
      croPayType: 0,
      userId: user.userId,
      userCnName: user.userCnName,
      phone: user.mobilePhone,
      replaceUserId: userId,
      replaceRankId: rankId,
      rankName,
      chaibiaoDiscount: seatsAllowed(judging),
      // Of several travellers only some are above their standard.
      overproofReason:
        cityMark + (isAboveStandard(judging, ride.seat, ride.train) ? (sent.overproofReason ?? '') : ''),
      applyId: String(applyId),
      travelTypeId: String(sent.travelTypeId ?? ''),
      travelType: String(sent.travelType ?? ''),
      reimburseStatus: 0,
      billCostCenters: rows,
      auditUserList: auditUserList.length ? auditUserList : (sent.auditUserList ?? []),
      createDate: stamp(),
      totalAmount: ride.seat.price,
      realFee: 0,
      servicesFee: ride.seat.serviceFee,
      isSeatFirst: Number(sent.autoPay ?? 1) === 0,
      isStanding: ride.seat.count < passengerList.length,
      ...special,
    } as TrainOrder
    ordersOf(platform).unshift(order)
    replaceAttachments(platform, order.id, pictureData as string[])
    turn(order, trainStatus.inReview)
    if (!waits) proceed(platform, order)
    return order
  })
}

const proceed = (platform: Platform, order: TrainOrder): void =>
  order.isSeatFirst ? occupy(platform, order) : issue(platform, order)

/** The ticket that was to be changed, or given back, is as good as before. */
function keepTicket(platform: Platform, order: TrainOrder): void {
  const ticket = ticketOf(platform, order)
  if (ticket) turn(ticket, trainStatus.issued)
}

function fail(platform: Platform, order: TrainOrder, reason: string): void {
  turn(order, order.orderType === 'G' ? trainStatus.notChanged : trainStatus.notIssued)
  order.dizMessage = reason
  keepTicket(platform, order)
  tell(platform, order, '失败', reason)
}

function occupy(platform: Platform, order: TrainOrder): void {
  turn(order, trainStatus.occupying)
  later(platform, RAILWAY_MS, () => {
    const { refusal, holdMinutes } = railwayOf(platform)
    if (refusal) return fail(platform, order, refusal)
    turn(order, trainStatus.held, seatNoOf(order))
    holdFor(platform, order, holdMinutes * MINUTE)
  })
}

/** Clients count down what is left; then the seat is lost. */
export function holdFor(platform: Platform, order: TrainOrder, ms: number): void {
  const until = Date.now() + ms
  const isHeld = (): boolean => order.orderStatus === trainStatus.held
  Object.defineProperty(order, 'payLastTimeSec', {
    enumerable: true,
    get: () => (isHeld() ? Math.max(0, until - Date.now()) : 0),
  })
  atDeadline(platform, until, () => {
    if (isHeld()) giveUp(platform, order)
  })
}

/** The railway makes the ticket, or says no. A new ticket takes the place of the old one. */
export function issue(platform: Platform, order: TrainOrder): void {
  turn(order, trainStatus.issuing)
  later(platform, RAILWAY_MS, () => {
    const { refusal } = railwayOf(platform)
    if (refusal) return fail(platform, order, refusal)
    const seatNo = seatNoOf(order)
    turn(order, trainStatus.issued, seatNo)
    order.ticketNum = `E${newId(platform).padStart(9, '0')}`
    const ticket = ticketOf(platform, order)
    if (ticket) {
      order.checkChangeFee = Number(order.changeFee) + Number(order.changeRefundFee)
      turn(ticket, trainStatus.changed)
    }
    tell(platform, order, '成功', `${String(order.cabinName)}${seatNo}`)
  })
}

function tell(platform: Platform, order: TrainOrder, end: string, more: string): void {
  const { cid, userId, passengerName, departureStationName, arrivalStationName, flightNum } = order
  send(platform, {
    cid,
    userId,
    triggerEvent: `${order.orderType === 'G' ? '火车改签' : '火车出票'}${end}`,
    newsContent: `${passengerName} ${leavesAt(order)} ${String(departureStationName)}-${String(arrivalStationName)} ${flightNum}，${more}`,
  })
}

/** Nobody travels on it; whatever it was to change stays as it was. */
export function giveUp(platform: Platform, order: TrainOrder): void {
  turn(order, order.orderType === 'G' ? trainStatus.changeCancelled : trainStatus.cancelled)
  keepTicket(platform, order)
}

/** What approval has decided. */
export function concludeTrain(platform: Platform, order: TrainOrder, isAgreed: boolean): void {
  if (isAgreed) return proceed(platform, order)
  turn(order, order.orderType === 'G' ? trainStatus.notChanged : trainStatus.cancelled)
  keepTicket(platform, order)
}

// ---- seats that are held ----

/** The held seats of one booking, if whoever asks has booked them. */
export function findHeld({ platform, company, user }: Member, id: unknown): TrainOrder[] {
  const order = findById(platform, id)
  if (!order || order.cid !== company.cid || order.userId !== user.userId) return []
  return (ordersOf(platform) as TrainOrder[]).filter(
    ({ bookingNum, id: other, orderStatus, typeId }) =>
      typeId === orderKind.train &&
      orderStatus === trainStatus.held &&
      (other === order.id || (!!bookingNum && bookingNum === order.bookingNum)),
  )
}

export function giveUpHeld(platform: Platform, held: TrainOrder[]): void {
  for (const order of held) {
    giveUp(platform, order)
    order.givenUpOn = stamp().slice(0, 10)
  }
}

/** The railway counts how often somebody has taken seats and given them up on one day. */
export const givenUpToday = ({ platform, user }: Member): number =>
  new Set(
    (ordersOf(platform) as TrainOrder[])
      .filter(({ userId, givenUpOn }) => userId === user.userId && givenUpOn === stamp().slice(0, 10))
      .map(({ bookingNum, id }) => bookingNum ?? id),
  ).size

// ---- refund and change ----

/** A ticket that can be given back or changed by whoever asks. */
export function findTicket({ platform, company, user }: Member, id: unknown): TrainOrder | undefined {
  const order = findById(platform, id)
  const isTicket = order?.typeId === orderKind.train && order.orderStatus === trainStatus.issued
  return isTicket && order.cid === company.cid && isTheirs(order, user.userId) ? order : undefined
}

export const hasLeft = (order: Order): boolean => leavesAt(order) <= stamp().slice(0, 16)

export function refund(platform: Platform, ticket: TrainOrder, said: object): void {
  const checkRefundFee = refundFee(ticket.finallyPrice, leavesAt(ticket))
  const order = {
    ...ticket,
    ...statusOfRefund(ticket),
    ...said,
    id: newId(platform),
    orderNum: `TT${newId(platform)}`,
    orignalNum: ticket.orderNum,
    orderType: 'T',
    originalOrderCreate: { id: ticket.id, totalAmount: ticket.totalAmount },
    refundOrderId: undefined,
    changeOrderId: undefined,
    createDate: stamp(),
    checkRefundFee,
    totalAmount: checkRefundFee - ticket.finallyPrice,
  } as TrainOrder
  ordersOf(platform).unshift(order)
  turn(order, trainStatus.refunding)
  turn(ticket, trainStatus.refunding)
  ticket.refundOrderId = order.id
  later(platform, RAILWAY_MS, () => {
    const { refusal } = railwayOf(platform)
    turn(order, refusal ? trainStatus.notRefunded : trainStatus.refunded)
    order.dizMessage = refusal
    turn(ticket, refusal ? trainStatus.issued : trainStatus.refunded)
  })
}

/** What was paid for the ticket that an order gives back, its change included, and what the railway keeps of it. */
export function refundAmounts(platform: Platform, id: string) {
  const asked = findById(platform, id)
  const order = asked?.orderType === 'T' ? asked : findById(platform, asked?.refundOrderId)
  const ticket = order && ticketOf(platform, order)
  if (!ticket) return undefined
  const first = ticketOf(platform, ticket)
  return {
    totalAmountO: (first ?? ticket).finallyPrice,
    checkRefundFeeT: Number(order.checkRefundFee),
    totalAmountT: order.totalAmount,
    haveGorder: !!first,
    ...(first && {
      totalAmountG: ticket.totalAmount,
      changeFeeG: Number(ticket.changeFee) + Number(ticket.changeRefundFee),
    }),
  }
}

/** The difference in price counts at once, also where the new seat is cheaper. */
export function changeTicket(
  member: Member,
  sent: SentOrder,
  ticket: TrainOrder,
  ride: Ride,
  isJudged: Parameters<typeof bookTrain>[3],
): void {
  const { finallyPrice, id, orderNum, replaceUserId, totalAmount } = ticket
  const fees = changeFees(finallyPrice, ride.seat.price, leavesAt(ticket), isoDay(ride.train.startDate))
  turn(ticket, trainStatus.changing)
  const [order] = bookTrain(
    member,
    { ...sent, passengerList: [{ ...sent.passengerList?.[0], userId: replaceUserId }] },
    ride,
    isJudged,
    {
      orderType: 'G',
      ...statusOfChange(ticket),
      orignalNum: orderNum,
      originalOrderCreate: { id, totalAmount },
      ...fees,
      totalAmount: ride.seat.price - finallyPrice + fees.changeFee + fees.changeRefundFee,
      auditUserList: sent.passengerList?.[0]?.auditUserList ?? sent.auditUserList ?? [],
    },
  )
  ticket.changeOrderId = order!.id
}
