/*
 * Turns a waiting bill into the texts of its card: title, icon, rows, route, dates, amounts and
 * badge. Each exported function takes the bill and branches on its type, mostly through `isOf`, so
 * a new type has to be considered in each of them. Title and amounts also need the company's
 * `ApprovalSettings`, which may still be empty and are then read as "not switched on". Nothing
 * here is stored between calls, so they may come in any order; only `badgeOf` depends on something
 * outside its arguments, the flow in which bills start now.
 */
import type { WaitingBill } from '@/api/records/approval'
import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'
import { firstGuestOf, hotelStatus } from '@/components/order/hotel/stay'
import { cornerBadge } from '@/components/text/corner-state/corner-state'
import { format, getLan, type TextKey } from '@/locales'
import { applicationKind, applicationKinds } from '@/utils/application-kinds'
import { applyType, billTypeTravel as type, flowSource, orderType } from '@/utils/common'
import { isNullOrUndefined, isOn, looseEqual } from '@/utils/commonUtil'
import { compDate } from '@/utils/DateUtil'
import { dayText, periodText } from '@/utils/day-text'
import { applicationTypes } from '@/utils/flow/bill-kinds'
import { startsInEngine } from '@/utils/flow/starts-in-engine'
import { namesOnBill } from '@/utils/flow/waiting-bills'
import { fareText } from '@/utils/flight/flightUtil'
import { flightStatus } from '@/utils/flight/order'
import { amountToApprove } from '@/utils/flight/order-amounts'
import { beyondStandard } from '@/utils/hotel/order-amounts'
import { inYuan } from '@/utils/money'
import { converyOrderAprvStatus, type StatusBadge } from '@/utils/status-badges'
import { citiesAreControlled } from '@/utils/company-settings/applications'
import {
  flightChangesAreApproved,
  flightsAreApproved,
  hotelsAreApproved,
  trainChangesAreApproved,
} from '@/utils/company-settings/approval'
import type { Settings } from '@/utils/settings'
import { trainStatus } from '@/utils/train/order'
import { ticketPrice } from '@/utils/train/order-amounts'
import { wayText } from '@/utils/way-text'

/** What the card of a bill says, in the approver's lists. */

/** What a company has decided about approvals. */
export const approvalParameters = {
  flights: flightsAreApproved,
  flightChanges: flightChangesAreApproved,
  hotels: hotelsAreApproved,
  trainChanges: trainChangesAreApproved,
  cities: citiesAreControlled,
}
/** Empty as long as nobody knows. */
export type ApprovalSettings = Partial<Settings<typeof approvalParameters>>

/**
 * As `rowsOf` answers it, a row has at least one text.
 */
export interface Row {
  label: string
  texts: string[]
}

/** An amount, with what comes before and after it. */
interface CardAmount {
  label?: string
  amount?: string
  text?: string
  /**
   * Set on remarks, which here have a text but neither label nor amount.
   */
  isHint?: boolean
}

/**
 * `includes` compares strictly, while a bill's type may be 10006 or '10006'; hence the string. A
 * missing type matches nothing.
 */
const isOf = (bill: WaitingBill, ...types: string[]): boolean => types.includes(String(bill.type))
export const isEmergency = (bill: WaitingBill): boolean => isOn(bill.isEmergency)
/**
 * Only for these does `billRows` name the maker or the maker's company.
 */
const isFromEngine = (bill: WaitingBill): boolean => looseEqual(bill.dataType, 1)

export const isApplication = (bill: WaitingBill): boolean => isOf(bill, ...applicationTypes)
const isFamilyVisit = (bill: WaitingBill): boolean =>
  isOf(bill, type.apply) && looseEqual(bill.applyType, applyType.visitFamily)
/**
 * Goes by `applyType` alone. `peopleOf` asks it only for bills that can list several people.
 */
const isDispatch = (bill: WaitingBill): boolean => looseEqual(bill.applyType, applyType.fieldAssignment)

// ---- title ----

/** Where a company has every booking approved, one within the standard is no "超标". */
const orderTitles: Record<string, { over: TextKey; plain: TextKey; control?: keyof ApprovalSettings }> = {
  [type.flight]: {
    over: 'todo.flightOverApproval',
    plain: 'billTypeTravel.flight',
    control: 'flights',
  },
  [type.flightChange]: {
    over: 'todo.flightChangeOverApproval',
    plain: 'billTypeTravel.flightChange',
    control: 'flightChanges',
  },
  [type.hotel]: {
    over: 'todo.hotelOverApproval',
    plain: 'billTypeTravel.hotel',
    control: 'hotels',
  },
  [type.train]: { over: 'todo.trainOverApproval', plain: 'billTypeTravel.train' },
}
/**
 * Trains and their changes share one bill type and differ in `orderType`, so this can't be an
 * entry of `orderTitles`, which is keyed by bill type. Changes of flights have a type of their
 * own.
 */
const trainChangeTitle: (typeof orderTitles)[string] = {
  over: 'todo.trainChangeOverApproval',
  plain: 'book_train_change.bookTrainChange',
  control: 'trainChanges',
}

/**
 * A kind without an `approvalType` is found by its `billType`. The entries written out below the
 * spread win where a key occurs twice.
 */
const otherTitles: Record<string, TextKey> = {
  ...Object.fromEntries(
    applicationKinds.map(({ billType, approvalType = billType, title }) => [approvalType, title]),
  ),
  [type.account]: 'module.costConfirm',
  [type.toPrivateFlightChange]: 'toPrivate.toPrivateFlightChange',
  [type.toPrivateFlightRefund]: 'toPrivate.toPrivateFlightRefund',
  [type.toPrivateHotelRefund]: 'toPrivate.toPrivateHotelRefund',
  [type.toPrivateTrainChange]: 'toPrivate.toPrivateTrainChange',
  [type.toPrivateTrainRefund]: 'toPrivate.toPrivateTrainRefund',
  [type.recuperateOrderRefundApprove]: 'todo.recuperateOrderRefundApprove',
  [type.registerApprove]: 'todo.registerApproveText',
}

/**
 * Goes from the special to the general: applications by kind, tickets given back, orders with two
 * titles, then all the rest. As long as the settings are empty, an order that is no emergency is
 * called beyond the standard: type '10003' gives '机票超标审批', and with `flights` on '机票订单'. An
 * `overproofReason` brings the first title back in either case.
 */
export function titleOf(bill: WaitingBill, settings: ApprovalSettings): string {
  // One bill type covers several kinds of application, which only `applyType` tells apart; a
  // lookup by type couldn't.
  if (isOf(bill, type.apply)) return getLan(applicationKind(bill.applyType).title)
  // Giving a ticket back exceeds nothing.
  if (isOf(bill, type.flight) && bill.orderType === orderType.T)
    return getLan('toPrivate.toPrivateFlightRefund')
  const isTrainChange = isOf(bill, type.train) && bill.orderType === orderType.G
  const order = isTrainChange ? trainChangeTitle : orderTitles[String(bill.type)]
  if (!order) {
    const title = otherTitles[String(bill.type)]
    return title ? getLan(title) : ''
  }
  // The company has all of them looked at, or all emergencies.
  const isPlain =
    ((order.control && settings[order.control]) || isEmergency(bill)) &&
    isNullOrUndefined(bill.overproofReason)
  return getLan(isPlain ? order.plain : order.over)
}

const icons: Record<string, string> = {
  [type.flight]: 'ticket-flight',
  [type.flightChange]: 'ticket-flight',
  [type.toPrivateFlightChange]: 'ticket-flight',
  [type.toPrivateFlightRefund]: 'ticket-flight',
  [type.hotel]: 'hotel',
  [type.toPrivateHotelRefund]: 'hotel',
  [type.train]: 'train',
  [type.toPrivateTrainChange]: 'train',
  [type.toPrivateTrainRefund]: 'train',
  [type.car]: 'car',
  [type.account]: 'cost-confirm',
  [type.registerApprove]: 'user-plus',
  [type.recuperateOrderRefundApprove]: 'recuperation',
}
/**
 * Types without an entry, such as `type.apply`, get the icon of an application. Nothing but `type`
 * is read, so the card of an unlinked order can pass an object with that alone.
 */
export const iconOf = (bill: WaitingBill): string => icons[String(bill.type)] ?? 'application'

// ---- rows ----

export function rowsOf(bill: WaitingBill): Row[] {
  const { userRegisters: person } = bill
  // A registration that comes without its person falls back to the rows of other bills.
  const rows: [label: TextKey, texts: (string | undefined)[]][] =
    isOf(bill, type.registerApprove) && person
      ? [
          ['my_approval.registerUserLabel', [person.userName]],
          ['my_approval.registerCnameLabel', [person.cname]],
          ['my_approval.registerDeptLabel', [person.compName]],
          ['my_approval.registerRankLabel', [person.rankName]],
        ]
      : billRows(bill)
  // Texts are sifted before rows: a row whose texts are all missing has to be empty by then, or
  // its label would stand alone.
  return rows
    .map(([label, texts]) => ({ label: getLan(label), texts: texts.filter((text) => !!text) as string[] }))
    .filter(({ texts }) => texts.length > 0)
}

/**
 * Lists the rows in their fixed order, also those that don't apply; these get a text that `rowsOf`
 * drops. So maker and company never appear together: an application from the engine names the
 * person, another bill from it the company.
 */
function billRows(bill: WaitingBill): [TextKey, (string | undefined)[]][] {
  const isVisit = isFamilyVisit(bill)
  const isTrip = isOf(bill, type.apply)
  // `||` and not `??`, so that a blank title also gives way to the title of the change.
  const reason = bill.orderTitle || bill.changeOrderTitle
  return [
    ['my_approval.creatorLabel', [isFromEngine(bill) && isTrip ? bill.submitUserName : '']],
    [isVisit ? 'visitFamily.createApply.creatorLabel' : 'my_approval.travelMember', [peopleOf(bill)]],
    ['my_approval.creatorCompany', [isFromEngine(bill) && !isTrip ? bill.submitCompanyName : '']],
    ['my_approval.costBelong', costCentersOf(bill)],
    [
      isVisit ? 'visitFamily.createApply.reasonLabel' : 'apply_order_details.reason',
      [isEmergency(bill) ? '' : reason],
    ],
  ]
}

/** A dispatch names its department before the one cost centre. */
export function costCentersOf({ applyType: kind, isCostShare, costCenterCaption }: WaitingBill): string[] {
  if (!costCenterCaption) return []
  const parts = costCenterCaption.trim().split('-')
  // Exactly two parts are asked for, because a hyphen may belong to a name: '华东-研发中心' becomes
  // '研发中心', but a caption with two hyphens stays whole.
  const isOne = looseEqual(kind, applyType.fieldAssignment) && !isOn(isCostShare) && parts.length === 2
  // The set drops repeated names and keeps the order of the first ones: '研发中心;研发中心;市场部' leaves
  // '研发中心' and '市场部'.
  return isOne ? [parts[1]!] : [...new Set(costCenterCaption.split(';'))]
}

/**
 * Bills that may be for several people list them with a count; the others show one person and the
 * company.
 */
export function peopleOf(bill: WaitingBill): string {
  const { passengerName = '', passengerCompName = '' } = bill
  if (isApplication(bill) || isOf(bill, type.car, type.account, type.recuperateOrderRefundApprove)) {
    const names = namesOnBill(bill)
    // A single traveller isn't counted.
    const count = names.length > 1 ? format(getLan('totalPerson'), [names.length]) : ''
    // A dispatch shows its first name, yet the count is of all: '李岚共2人', where another application
    // says '李岚、陈屿 共2人'.
    return isDispatch(bill)
      ? `${names[0] ?? ''}${count}`
      : [names.join('、'), count].filter(Boolean).join(' ')
  }
  const isHotel = isOf(bill, type.hotel, type.toPrivateHotelRefund)
  const name = isHotel ? firstGuestOf(bill) : passengerName
  // Name or company may be missing; `trim` removes the space that is then left over.
  return `${name} ${passengerCompName}`.trim()
}

// ---- what became of it ----

/** Lists of decided bills tell what this approver has said, and the two flows count that apart. */
export function verdictOf(source: string, { aprvStatus }: WaitingBill): 'agreed' | 'rejected' | undefined {
  // Taking off the flow's first number makes an index: 2 in the travel flow and 1 in the engine
  // both become 1, 'rejected'. A travel status of 0 gives -1, an undefined one NaN, and both
  // answer undefined.
  const first = source === flowSource.qarn ? 0 : 1
  return (['agreed', 'rejected'] as const)[Number(aprvStatus) - first]
}

/** An order counts otherwise: its 2 waits for an approver. Once agreed to, its own status says how far it is. */
const asOrderCounts = { agreed: 1, rejected: 3 }

/** All of a list of decided bills counts as the flow does in which bills start now, also what is older than that. */
export function badgeOf(bill: WaitingBill): StatusBadge | undefined {
  const { type: billType, billStatus, aprvStatus } = bill
  const verdict = verdictOf(startsInEngine() ? flowSource.qarn : flowSource.travel, bill)
  // The next approver still has it: there is no more to say than what this one has said.
  if (verdict === 'agreed' && waitsOn(bill))
    return { ...converyOrderAprvStatus(1), text: getLan<string[]>('approval_history.aprvStatus', [])[0] }
  // The verdict is translated into the orders' count first. A rejection in the travel flow is a 2,
  // which for an order would mean waiting, so it goes in as 3. Without a verdict the bill's own
  // status passes unchanged.
  return cornerBadge({
    type: billType,
    billStatus,
    aprvStatus: verdict ? asOrderCounts[verdict] : aprvStatus,
    corpPersonType: 0,
  })
}

const waitsOn = (bill: WaitingBill): boolean =>
  (isOf(bill, type.flight, type.flightChange) && codeIs(bill.billStatus, flightStatus.booked)) ||
  (isOf(bill, type.hotel) && codeIs(bill.billStatus, hotelStatus.inReview)) ||
  (isOf(bill, type.train) && codeIs(bill.billStatus, trainStatus.inReview))

// ---- where and when ----

export function journeyOf(bill: WaitingBill): string {
  const { startCity, endCity } = bill
  // The place of the route is taken by the room for a hotel, and for a car by the start alone.
  if (isOf(bill, type.hotel, type.toPrivateHotelRefund)) return bill.roomName ?? ''
  if (isOf(bill, type.car)) return startCity ?? ''
  return wayText(startCity, endCity)
}

export function datesOf(bill: WaitingBill): string {
  const { startDate, endDate, takeoffTime = '', liveCount } = bill
  // A bill with a takeoff time shows day, time and flight number, and no length.
  if (!isNullOrUndefined(takeoffTime))
    return `${dayText(startDate)} ${takeoffTime} ${bill.flightNum ?? ''}`.trim()
  // Without both ends there is no length to count.
  if (!startDate || !endDate) return dayText(startDate)
  const isStay = isOf(bill, type.hotel, type.toPrivateHotelRefund)
  // Nights come from `liveCount` when the bill has it, even if that is 0, and from the dates
  // otherwise. Days include both ends, hence the 1: the 8th to the 10th are 2 nights but 3 days.
  const length = isStay
    ? format(getLan('my_approval.longNight'), [liveCount ?? compDate(startDate, endDate)])
    : format(getLan('my_approval.longDay'), [compDate(startDate, endDate) + 1])
  return `${periodText(startDate, endDate)} ${length}`
}

// ---- amounts ----

const yuan = (amount: Id | undefined): string => inYuan(amount || 0)

/** The city's rule, when the order breaks it and the company follows it. */
function cityTip(bill: WaitingBill, settings: ApprovalSettings, rule: string): CardAmount[] {
  // `cities` is undefined until the settings are known, so the hint stays away until then. The
  // rule may be one part of a longer reason, which is why it is searched for and not compared.
  const isBroken = settings.cities && bill.overproofReason?.includes(rule)
  return isBroken ? [{ text: getLan('todo.overCityLimitTip'), isHint: true }] : []
}

/**
 * The first matching branch answers the whole list. Types without a branch, such as `type.apply`,
 * get an empty one, so callers can't count on an amount.
 */
export function amountsOf(bill: WaitingBill, settings: ApprovalSettings): CardAmount[] {
  if (isOf(bill, type.flight, type.flightChange)) {
    // Stands behind the price, as in '￥800 经济舱8.5折'.
    const cabin = `${bill.cabinName ?? ''}${fareText(bill.discount)}`
    const total = { label: getLan('orderTotalAmount'), amount: yuan(flightPrice(bill)), text: cabin }
    return [total, ...cityTip(bill, settings, 'strictFlightCity')]
  }
  if (isOf(bill, type.train)) {
    const total = { label: getLan('orderTotalAmount'), amount: yuan(ticketPrice(bill)), text: bill.cabinName }
    return [total, ...cityTip(bill, settings, 'strictTrainCity')]
  }
  if (isOf(bill, type.hotel)) {
    // A hotel shows what exceeds the standard, not its total: 900 for 2 nights against 400 gives
    // ￥50 a night, against 450 nothing, and then only the city's hint can remain.
    const beyond = beyondStandard(bill, bill.chaibiaodiscount)
    return [...(beyond ? [beyond] : []), ...cityTip(bill, settings, 'strictHotelCity')]
  }
  if (isOf(bill, type.account)) {
    // The traveller's own part is in `checkChangeFee` here, and is named only when there is an
    // `overproofReason`. Otherwise `own` is falsy, and the filter below drops it together with the
    // separator.
    const own = bill.overproofReason && `${getLan('selfPayAmount')}${yuan(bill.checkChangeFee)}`
    return [
      { label: getLan('my_approval.costCalcLabel'), amount: yuan(bill.totalAmount) },
      {
        text: [`${getLan('travelPayAmount')}${yuan(bill.addFee)}`, own].filter(Boolean).join(' | '),
        isHint: true,
      },
    ]
  }
  if (isOf(bill, type.toPrivateFlightChange, type.toPrivateTrainChange))
    return feeLines('changeFee', bill.checkChangeFee)
  // Here 0 is a known fee and is shown as such; only a missing one loses its line.
  if (isOf(bill, type.toPrivateFlightRefund, type.toPrivateHotelRefund, type.toPrivateTrainRefund))
    return feeLines('refundFee', bill.checkRefundFee)
  // Its order knows the fee by the other name only.
  if (isOf(bill, type.recuperateOrderRefundApprove))
    return feeLines('refundFee', Number(bill.checkRefundFee) ? bill.checkRefundFee : bill.refundAmount)
  return []
}

const feeLines = (fee: 'changeFee' | 'refundFee', amount?: Id): CardAmount[] => [
  // What nobody has told isn't ￥0.
  ...(isNullOrUndefined(amount) ? [] : [{ label: getLan(`toPrivate.${fee}`), amount: yuan(amount) }]),
  { text: getLan(`toPrivate.${fee}TipDetail`), isHint: true },
]

/** The same as on the page that the card leads to. */
export const flightPrice = ({ billStatus, ...bill }: WaitingBill): number =>
  amountToApprove({ ...bill, orderStatus: billStatus } as Parameters<typeof amountToApprove>[0])
