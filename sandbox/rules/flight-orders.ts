/*
 * Books, changes and gives back flight tickets, and moves each order through its statuses. The
 * path starts in book, which keeps one order per traveller; changeTicket runs through it too,
 * while refund builds its order from the ticket itself. An order then waits for concludeFlight, is
 * held until payFlight, or goes straight on to issue or takeBack, where the airline's answer
 * arrives after a delay. Changes and refunds point to their ticket by originalOrderCreate, and
 * both orders must move together: the ticket is locked while the other is under way and becomes
 * issued again if that fails. All of this happens on the shared order objects in
 * ordersOf(platform).
 */
import type { Member } from '../area.ts'
import { applicationsOf } from '../state/applications.ts'
import { replaceAttachments } from '../state/attachments.ts'
import { stamp } from '../state/clock.ts'
import { statusOfChange, statusOfRefund } from '../state/fee-status.ts'
import type { Cabin, Flight, Quote } from '../state/flights.ts'
import { markets } from '../state/market.ts'
import { atDeadline, later } from '../state/later.ts'
import { approvalStatus, isTheirs, orderKind, ordersOf, type CostRow, type Order } from '../state/orders.ts'
import { send } from '../state/messages.ts'
import { findPerson, rankOf, userRecord, type Person } from '../state/people.ts'
import { newId, type Platform } from '../state/platform.ts'
import { accountsOfOrder, rowsOf } from './charges.ts'
import { feeNow, feeTable } from './flight-fees.ts'
import { paperOf } from './flight-papers.ts'
import { discountFor, isOverStandard } from './flight-standards.ts'

/**
 * A new order goes from booked (somebody has to agree) or straight from issuing to issued or
 * notIssued. During a change the new order and its old ticket both stand at changing; on success
 * the new one is issued and the old one changed. A refund order and its ticket share refunding and
 * refunded, but on a no the order becomes notRefunded and the ticket issued.
 */
export const flightStatus = {
  booked: '20000',
  cancelled: '30000',
  issued: '40000',
  issuing: '40100',
  notIssued: '40200',
  refunding: '50201',
  refunded: '50202',
  notRefunded: '50203',
  changing: '50301',
  changed: '50302',
  notChanged: '50303',
  // Of flights that people pay themselves: the seat is held, then it has to be paid.
  holding: '90001',
  due: '70000',
  paid: '70002',
} as const

/** What an airline takes to do something. */
const AIRLINE_MS = 4000

export interface FlightOrder extends Order {
  /**
   * Empty until the airline has made the ticket. A refund carries the number of its ticket, so the
   * number alone doesn't tell the two apart; findTicket looks at the status as well.
   */
  ticketNum: string
  ticketStatus: string
  /** By what the traveller flies. */
  idType: string
  idNumber: string
  /**
   * The fare alone, without tax, fuel or airport charge. Fees for refunds and changes are per
   * cents of it, and the price difference of a change is taken from it.
   */
  originalPrice: number
  /** Only abroad, besides the price; it comes back with it. */
  tax?: number
  billCostCenters: CostRow[]
  auditUserList: NonNullable<Order['auditUserList']>
  takeoffTime: string
  /** Of a change: the ticket that it takes the place of. */
  originalOrderCreate?: { id: string }
}

/** What a client sends to book or to change. Flight, price and need of approval are the platform's own. */
export interface Sent extends Record<string, unknown> {
  zcid?: string
  totalAmount?: number | string
  applyId?: string | number
  isEmergency?: unknown
  passengerList?: {
    userId: string | number
    idType?: string | number
    idNumber?: string
    auditUserList?: FlightOrder['auditUserList']
  }[]
  billCostCenters?: CostRow[]
  /** The contents of what is attached. */
  pictureData?: string[]
  /** The platform's own. */
  cityMark?: string
}

/**
 * A missing tax counts as 0: a fare of 800 with an airport charge of 50 and fuel of 30 makes 880.
 */
export const ticketPrice = ({ flight, cabin }: Quote): number =>
  cabin.finallyPrice + flight.adultAirportPrice + flight.adultFuelPrice + (cabin.tax ?? 0)

/** Of a time as the timetable has it, yyyyMMddHHmmss. */
export const day = (time: string): string => `${time.slice(0, 4)}-${time.slice(4, 6)}-${time.slice(6, 8)}`
/**
 * Takes the hours and minutes at places 8 to 11, so a time that ends in 083000 gives 08:30.
 */
export const minute = (time: string): string => `${time.slice(8, 10)}:${time.slice(10, 12)}`
/**
 * Gives the "yyyy-MM-dd HH:mm" that feeNow parses. This relies on describe having stored
 * takeoffTime as "HH:mm" and not as the timetable has it.
 */
export const takeoffOf = ({ startDate, takeoffTime }: Order): string =>
  `${startDate.slice(0, 10)} ${String(takeoffTime)}`

/**
 * Somebody without a rank is looked up as '', which has no standard, and so counts as over it in
 * every cabin.
 */
export const isOver = (platform: Platform, cid: string, userId: string, cabin: Cabin): boolean =>
  isOverStandard(rankOf(platform, userId, cid)?.id ?? '', cabin)

/** A cabin only numbers its legs; the ticket describes them. */
const extInfoOf = ({ extInfo = [] }: Cabin, { flightInfos }: Flight) =>
  extInfo.map(({ key, value }) => ({
    key,
    value: key === 'flightInfoItem' ? JSON.stringify({ flightInfos }) : value,
  }))

/**
 * Copies flight and cabin into the order, so that it no longer depends on the quote. What lists
 * and sums need lies on the order itself; the details of the journey go into orderData as one JSON
 * string. The discount changes its scale on the way: 85 in the cabin is 8.5 on the order.
 */
function describe(
  { flight, cabin }: Quote,
  person: Person,
  more: { cname: string; email: unknown; isBuyInsure: number; idType: string; idNumber: string },
) {
  const takeoff = `${day(flight.takeoffTime)} ${minute(flight.takeoffTime)}`
  // Both tables are worked out from the fare that is also stored as originalPrice, and feeNow uses
  // the same steps. The table shown with an order therefore agrees with the fee charged later.
  const rules = {
    refundPolicy: JSON.stringify(feeTable('refund', cabin.finallyPrice, takeoff)),
    changePolicy: JSON.stringify(feeTable('change', cabin.finallyPrice, takeoff)),
  }
  return {
    ...rules,
    isInternational: flight.isInternational ?? 0,
    flightNum: flight.flightNum,
    airlineName: flight.airlineName,
    source: flight.source,
    startDate: day(flight.takeoffTime),
    endDate: day(flight.landingTime),
    takeoffTime: minute(flight.takeoffTime),
    dCityName: flight.fromCityName,
    dCityId: flight.fromCity,
    aCityName: flight.toCityName,
    aCityId: flight.toCity,
    cabinName: cabin.cabinGrade,
    discount: cabin.discount / 10,
    originalPrice: cabin.finallyPrice,
    originPrice: cabin.finallyPrice,
    initTicketPrice: cabin.initTicketPrice,
    standardPrice: cabin.standardPrice,
    awardPricing: cabin.awardPricing,
    vipFlight: cabin.isVipCabin,
    tax: cabin.tax ?? 0,
    airportPrice: flight.adultAirportPrice,
    fuelPrice: flight.adultFuelPrice,
    stops: flight.stops,
    stopDesc: flight.stopDesc,
    orderData: JSON.stringify({
      passengerName: person.userCnName,
      passengerMobile: person.mobilePhone,
      ...more,
      cabin: cabin.cabin,
      takeoffPort: flight.takeoffPort,
      takeoffPortName: flight.takeoffPortName,
      landingPort: flight.landingPort,
      landingPortName: flight.landingPortName,
      fromTerminal: flight.fromTerminal,
      toTerminal: flight.toTerminal,
      fromCity: flight.fromCityName,
      toCity: flight.toCityName,
      planeType: flight.planeType,
      takeoffTime: minute(flight.takeoffTime),
      landingTime: minute(flight.landingTime),
      hasMeal: flight.hasMeal,
      shareFlag: flight.shareFlag,
      finallyPrice: cabin.finallyPrice,
      fuelPrice: flight.adultFuelPrice,
      airportPrice: flight.adultAirportPrice,
      extra: flight.extra,
      flightInfos: flight.flightInfos,
      totalDurationTime: flight.totalDurationTime,
      ifInternational: flight.isInternational ?? 0,
      extInfo: extInfoOf(cabin, flight),
    }),
  }
}

/** By this number people know an application. */
export const numberOf = (platform: Platform, applyId: unknown): string =>
  applicationsOf(platform).find(({ id }) => id === String(applyId))?.travelApplyNum ?? ''

/** What an order keeps of all that a client says; the rest is the platform's own. */
const kept = [
  'reason',
  'remark',
  'isEmergency',
  'emergencyResaon',
  'isDifferentCity',
  'isCostShare',
  'isBuyInsure',
  'costItemID',
  'reimburseType',
  'alipayType',
  'passengerType',
  'explain',
  'changeReason',
  'changeReasonCode',
  'rcExplain',
  'freeWillFlag',
  'isOverPrize',
  'signPolicy',
  'luggagePolicy',
  'processDefName',
  'nextTaskAssignments',
  'opinion',
  'bizDataModel',
]

/** One order for each traveller, under one number; each has its own ticket, approval and fate from then on. */
export function book(
  { platform, company, user }: Member,
  sent: Sent,
  { flight, cabin }: Quote,
  isJudged: (userId: string, costCenterIds: unknown[]) => boolean,
  special: Partial<FlightOrder> = {},
): FlightOrder[] {
  // Without a passengerList nothing is booked and the result is empty.
  const { passengerList = [], billCostCenters = [], applyId = '', pictureData = [], cityMark = '' } = sent
  // Only names that the client really sent are copied, so a field left out doesn't turn up on the
  // order as undefined.
  const said = Object.fromEntries(kept.flatMap((name) => (name in sent ? [[name, sent[name]]] : [])))
  // Drawn once, outside the loop, because all travellers of a booking share it; the id is drawn
  // anew for each.
  const orderNum = `FD${newId(platform)}`
  return passengerList.map((passenger) => {
    const { userId: id, auditUserList = [] } = passenger
    const userId = String(id)
    // Each traveller must be known by now. For an unknown one describe would throw, when the
    // orders of those before are already kept.
    const person = findPerson(platform, userId)!
    const rows = rowsOf(billCostCenters, [userId], sent.isCostShare)
    // Asked for each traveller with his or her own cost centres, so in one booking one ticket may
    // wait for approval while another is issued at once.
    const waits = isJudged(
      userId,
      rows.map(({ costCenterId }) => costCenterId),
    )
    const paper = paperOf(passenger, person)
    // The order of the spreads decides who wins. What the client said comes first, so the
    // platform's fields overwrite it; `special` comes last, so a change can replace defaults such
    // as orderType, orignalNum, totalAmount and corpPayType.
    const order: FlightOrder = {
      ...said,
      orderCreateDetails: accountsOfOrder(sent.orderCreateDetails),
      ...paper,
      ...describe({ flight, cabin }, person, {
        cname: company.cname,
        // Whoever books hears of it.
        email: sent.email,
        isBuyInsure: Number(said.isBuyInsure) || 0,
        ...paper,
      }),
      id: newId(platform),
      orderNum,
      orignalNum: orderNum,
      ticketNum: '',
      ticketStatus: '',
      cid: company.cid,
      typeId: orderKind.flight,
      orderType: 'O',
      orderStatus: waits ? flightStatus.booked : flightStatus.issuing,
      aprvStatus: waits ? approvalStatus.waiting : approvalStatus.agreed,
      corpPayType: 0,
      corpPersonType: 0,
      croPayType: 0,
      userId: user.userId,
      userCnName: user.userCnName,
      phone: user.mobilePhone,
      replaceUserId: userId,
      passengerName: person.userCnName,
      passengerCompName: company.cname,
      submitCompanyName: company.cname,
      rankName: userRecord(platform, person, company.cid).rankName,
      chaibiaoDiscount: discountFor(rankOf(platform, userId, company.cid)?.id, cabin),
      applyId: String(applyId),
      travelApplyNum: numberOf(platform, applyId),
      travelTypeId: String(sent.travelTypeId ?? ''),
      travelType: String(sent.travelType ?? ''),
      // Of several travellers only some are above their standard.
      overproofReason: cityMark + (isOver(platform, company.cid, userId, cabin) ? (sent.chaobiao ?? '') : ''),
      noLowestReason: sent.zuidi ?? '',
      noDueReason: sent.tiqian ?? '',
      reimburseStatus: 0,
      billCostCenters: rows,
      auditUserList,
      createDate: stamp(),
      totalAmount: ticketPrice({ flight, cabin }),
      realFee: 0,
      servicesFee: cabin.serviceFee,
      ...special,
    } as FlightOrder
    // Newest first: after booking for A and then B the list starts with B, A, while the returned
    // array is A, B.
    ordersOf(platform).unshift(order)
    replaceAttachments(platform, order.id, pictureData)
    // Read from the finished order, because a corpPayType other than 0 only comes in by `special`.
    // Such an order is held whether or not it waits, since holdSeat overwrites the status set
    // above. Of the others, one that waits stays booked until concludeFlight.
    if (order.corpPayType) holdSeat(platform, order)
    else if (!waits) issue(platform, order)
    return order
  })
}

/**
 * Ids are compared as strings. An order without originalOrderCreate asks for undefined and finds
 * nothing, which is how issue and cancelFlight tell a plain booking from a change. The list holds
 * other kinds of orders too, and the cast doesn't check the kind.
 */
const findById = (platform: Platform, id: unknown): FlightOrder | undefined =>
  ordersOf(platform).find((order) => order.id === String(id)) as FlightOrder | undefined

/**
 * 900,000 ms, counted from the airline's yes and not from the booking.
 */
const MS_TO_PAY = 15 * 60_000

/** The airline keeps a seat for a while for whoever pays it himself. */
function holdSeat(platform: Platform, order: FlightOrder): void {
  order.orderStatus = flightStatus.holding
  later(platform, AIRLINE_MS, () => {
    // The order may have been cancelled while the airline was thinking; going on would bring it
    // back to life as due.
    if (order.orderStatus !== flightStatus.holding) return
    const { refusal } = markets.flights(platform)
    if (refusal) {
      // Cancelling also frees the old ticket if this was a change.
      cancelFlight(platform, order)
      order.dizMessage = refusal
      return tellOf(platform, order, '失败', refusal)
    }
    // Worked out once, so the time that the client is shown and the moment at which the seat is
    // given up are the same.
    const end = Date.now() + MS_TO_PAY
    Object.assign(order, { orderStatus: flightStatus.due, payLastTime: stamp(end) })
    atDeadline(platform, end, () => {
      // By then a paid order has left `due`. Without this check the deadline would cancel tickets
      // that are paid for.
      if (isDue(order)) cancelFlight(platform, order)
    })
  })
}

export const isDue = ({ orderStatus }: Order): boolean => orderStatus === flightStatus.due

/** Paid, or agreed to where nothing is left to pay. */
export function payFlight(platform: Platform, order: FlightOrder): void {
  // Leaving `due` is what stops the deadline of holdSeat. The airline's delay then counts twice:
  // 4000 ms until issue starts and 4000 ms more until it answers. The status on entry isn't looked
  // at, so callers have to ask isDue where it matters.
  order.orderStatus = flightStatus.paid
  later(platform, AIRLINE_MS, () => issue(platform, order))
}

/** The airline makes the ticket, or says no. A new ticket takes the place of the old one. */
function issue(platform: Platform, order: FlightOrder): void {
  // Found only for a change. It is kept for the callback, which has to settle both orders.
  const old = findById(platform, order.originalOrderCreate?.id)
  order.orderStatus = old ? flightStatus.changing : flightStatus.issuing
  later(platform, AIRLINE_MS, () => {
    // Read when the answer is due, not when the order was sent, so a refusal set in between still
    // counts.
    const { refusal } = markets.flights(platform)
    if (refusal) {
      order.orderStatus = old ? flightStatus.notChanged : flightStatus.notIssued
      order.dizMessage = refusal
      // findTicket only finds issued tickets, so this lets the traveller use, change or give back
      // the old one again.
      if (old) old.orderStatus = flightStatus.issued
      tellOf(platform, order, '失败', refusal)
      return
    }
    order.orderStatus = flightStatus.issued
    order.ticketStatus = '_10_OPEN_FOR_USE'
    // The id is filled up to ten digits: 1234 gives 7810000001234. A longer id isn't cut.
    order.ticketNum = `781${newId(platform).padStart(10, '0')}`
    tellOf(platform, order, '成功', `票号${order.ticketNum}`)
    if (!old) return
    // Only now is the fee of a change final. If a fare of 800 becomes 900 and the fee is 40,
    // addFee is 100 and the total 140; a cheaper seat may bring the total below zero.
    order.checkChangeFee = order.preChangeFee
    order.totalAmount = Number(order.addFee) + Number(order.preChangeFee)
    Object.assign(old, { orderStatus: flightStatus.changed, ticketStatus: '_70_EXCHANG' })
  })
}

/**
 * Goes to whoever booked, not to the traveller, whose name is in the text. Only the order type 'G'
 * is announced as a change.
 */
function tellOf(platform: Platform, order: FlightOrder, end: string, more: string): void {
  const { cid, userId, passengerName, dCityName, aCityName, startDate, flightNum } = order
  send(platform, {
    cid,
    userId,
    triggerEvent: `${order.orderType === 'G' ? '机票改签' : '机票出票'}${end}`,
    newsContent: `${passengerName} ${startDate.slice(0, 10)} ${String(dCityName)}-${String(aCityName)} ${String(flightNum)}，${more}`,
  })
}

/** A ticket that was to be changed stays as it was. */
export function cancelFlight(platform: Platform, order: FlightOrder): void {
  // Works for a plain booking, too, where there is no old ticket to free.
  order.orderStatus = flightStatus.cancelled
  const old = findById(platform, order.originalOrderCreate?.id)
  if (old) old.orderStatus = flightStatus.issued
}

/** What approval has decided. */
export function concludeFlight(platform: Platform, order: FlightOrder, isAgreed: boolean): void {
  // Refunds have to be sorted out first. They also point to a ticket by originalOrderCreate, so
  // issue would treat them as changes and make a new ticket.
  if (order.orderType === 'T') return isAgreed ? takeBack(platform, order) : keepTicket(platform, order, '')
  if (isAgreed) return issue(platform, order)
  // On a no the order ends here without the airline being asked, and a ticket that was to be
  // changed is valid again.
  order.orderStatus = order.orderType === 'G' ? flightStatus.notChanged : flightStatus.cancelled
  const old = findById(platform, order.originalOrderCreate?.id)
  if (old) old.orderStatus = flightStatus.issued
}

/** A ticket that can be given back or changed by whoever asks. */
export const findTicket = (
  { platform, company, user }: Member,
  ticketNum: unknown,
): FlightOrder | undefined =>
  ordersOf(platform).find(
    (order) =>
      order.cid === company.cid &&
      !!ticketNum &&
      order.ticketNum === String(ticketNum) &&
      order.orderStatus === flightStatus.issued &&
      isTheirs(order, user.userId),
  ) as FlightOrder | undefined

/**
 * Depends on the moment of the call: for a fare of 1000 it is 100 with 48 hours or more left, 200
 * from 4 hours on and 400 after that. A fee shown earlier may have risen by the time of the
 * refund.
 */
export const refundFee = (ticket: FlightOrder): number =>
  feeNow('refund', ticket.originalPrice, takeoffOf(ticket))
/**
 * Works like refundFee at half the rate: with 10 hours left a fare of 1000 costs 100 to change.
 */
export const changeFee = (ticket: FlightOrder): number =>
  feeNow('change', ticket.originalPrice, takeoffOf(ticket))

/** What was paid for the ticket that an order gives back, its change included, and what the airline keeps of it. */
export function refundPrices(platform: Platform, refund: FlightOrder) {
  // Only follows the links to the ticket and the one before it, so it works for a refund that
  // isn't in the list yet; refund relies on that. Undefined if the ticket isn't found.
  const ticket = findById(platform, refund.originalOrderCreate?.id)
  if (!ticket) return undefined
  const first = findById(platform, ticket.originalOrderCreate?.id)
  // For a changed ticket the fare comes from the one before, and the difference is given apart as
  // addFeeG: 800 and 100 add up to the 900 of the new ticket. One step back is enough even after
  // several changes, as each addFee is measured from the ticket directly before.
  const { originalPrice, tax = 0, fuelPrice, airportPrice } = first ?? ticket
  return {
    finallyPriceO: originalPrice + tax,
    fuelPriceO: Number(fuelPrice),
    airportPriceO: Number(airportPrice),
    checkRefundFeeT: Number(refund.checkRefundFee),
    haveGorder: !!first,
    addFeeG: first ? Number(ticket.addFee) : 0,
    changeFeeG: first ? Number(ticket.checkChangeFee) : 0,
  }
}

/** `isJudged`: somebody has to agree before the airline gets the ticket back. */
export function refund(
  platform: Platform,
  ticket: FlightOrder,
  said: Partial<FlightOrder>,
  isJudged = false,
): void {
  // Starts as a copy of the ticket. `said` may fill in the process, the approvers and the fee, but
  // it stands before id, type, status and link, so it can't touch those. addFee and checkChangeFee
  // are emptied because they belong to the ticket, where refundPrices reads them.
  const order = {
    ...ticket,
    ...statusOfRefund(ticket),
    processDefName: undefined,
    auditUserList: [],
    ...said,
    id: newId(platform),
    orderNum: `FT${newId(platform)}`,
    orignalNum: ticket.orderNum,
    orderType: 'T',
    orderStatus: flightStatus.refunding,
    aprvStatus: isJudged ? approvalStatus.waiting : approvalStatus.agreed,
    originalOrderCreate: { id: ticket.id },
    createDate: stamp(),
    checkRefundFee: said.checkRefundFee ?? refundFee(ticket),
    addFee: undefined,
    checkChangeFee: undefined,
  } as FlightOrder
  // The ticket must be among the platform's orders, otherwise there are no prices to read.
  const prices = refundPrices(platform, order)!
  const paid = prices.finallyPriceO + prices.fuelPriceO + prices.airportPriceO + prices.addFeeG
  // Below zero, as money comes back: of 1100 paid with a fee of 200 the total is -900. The fee of
  // an earlier change isn't in `paid`, so it isn't returned.
  order.totalAmount = prices.checkRefundFeeT - paid
  ordersOf(platform).unshift(order)
  // Locks the ticket: findTicket no longer finds it, so it can't be given back twice or changed
  // meanwhile. This holds while approval is pending, too.
  Object.assign(ticket, { refundOrderId: order.id, orderStatus: flightStatus.refunding })
  if (!isJudged) takeBack(platform, order)
}

/** The airline takes a ticket back, or says no; then its traveller still has it. */
function takeBack(platform: Platform, order: FlightOrder): void {
  later(platform, AIRLINE_MS, () => {
    const { refusal } = markets.flights(platform)
    // The ticket was only locked until now, so a refusal just has to unlock it.
    if (refusal) return keepTicket(platform, order, refusal)
    order.orderStatus = flightStatus.refunded
    const ticket = findById(platform, order.originalOrderCreate?.id)!
    Object.assign(ticket, { orderStatus: flightStatus.refunded, ticketStatus: '_30_REFOUND' })
  })
}

/**
 * Also used when approval says no; the reason is empty then, because no airline refused.
 */
function keepTicket(platform: Platform, order: FlightOrder, reason: string): void {
  Object.assign(order, { orderStatus: flightStatus.notRefunded, dizMessage: reason })
  findById(platform, order.originalOrderCreate?.id)!.orderStatus = flightStatus.issued
}

/** The difference in price counts at once, also where the new seat is cheaper; a fee is due only for a new ticket. */
export function changeTicket(
  member: Member,
  sent: Sent,
  ticket: FlightOrder,
  quote: Quote,
  isJudged: Parameters<typeof book>[3],
): void {
  // Compares fares only, without tax, fuel and airport charge. From 900 to 800 it is -100.
  const addFee = quote.cabin.finallyPrice - ticket.originalPrice
  // The airline has moved or cancelled the flight.
  const isForced = sent.freeWillFlag === 'N'
  // Taken at the moment of the request. Waiting for approval doesn't raise it, though the
  // airline's steps go on.
  const preChangeFee = isForced ? 0 : changeFee(ticket)
  // The traveller and the paper come from the old ticket and not from the client, so a change
  // can't pass it on to somebody else. It also makes sure that book returns exactly one order. The
  // approvers the client named are lost with the replaced list and come back through auditUserList
  // below.
  const [order] = book(
    member,
    {
      ...sent,
      passengerList: [{ userId: ticket.replaceUserId, idType: ticket.idType, idNumber: ticket.idNumber }],
    },
    quote,
    isJudged,
    {
      orderType: 'G',
      ...statusOfChange(ticket),
      originalOrderCreate: { id: ticket.id },
      orignalNum: ticket.orderNum,
      addFee,
      preChangeFee,
      changeReason: sent.changeReason ?? sent.changeTypeVal,
      checkChangeFee: 0,
      // What the company pays is only added up once there is a ticket.
      totalAmount: ticket.corpPayType ? addFee + preChangeFee : 0,
      corpPayType: ticket.corpPayType,
      auditUserList: sent.passengerList?.[0]?.auditUserList ?? [],
    },
  )
  // Locks the old ticket even where the new one still waits for approval or payment. The outcome
  // only arrives after the airline's delay, so this doesn't overwrite it; issue, cancelFlight or
  // concludeFlight set the final status.
  Object.assign(ticket, { changeOrderId: order!.id, orderStatus: flightStatus.changing })
}
