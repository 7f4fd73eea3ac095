/*
 * Condenses an order of any kind into the few lines that an approver reads: a reason, facts about
 * traveller and costs, and amounts. `summaryOf` puts them together; the bill type and `typeId`
 * decide between them who is named as traveller and which amounts are shown. Bill types that ask
 * for a fee are settled first, and only the rest are told apart as flight, train or hotel. The
 * order is only read, and an order without a `typeId` yields an empty summary.
 */
import type { TravelApply } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'
import { getLan, textsOf } from '@/locales'
import { billTypeTravel, orderTypeId } from '@/utils/common'
import { isNullOrUndefined, isOn, looseEqual } from '@/utils/commonUtil'
import type { Fact } from '@/utils/fact'
import { allowedFare, fareText } from '@/utils/flight/flightUtil'
import { isInternational } from '@/utils/flight/order'
import { amountToApprove } from '@/utils/flight/order-amounts'
import { beyondStandard, hasStandard, rateText } from '@/utils/hotel/order-amounts'
import { isByHour } from '@/utils/hotel/room-types'
import { inYuan, type Amount } from '@/utils/money'
import { ticketPrice } from '@/utils/train/order-amounts'
import { firstGuestOf } from './hotel/stay'

/** What an approver wants to know first of an order: who travels, who pays, and how it stands to the travel standard. */
export interface Summary {
  /** Emergencies have none. */
  reason: string
  /**
   * Facts without a text are left out, so none of these is an empty line.
   */
  facts: Fact[]
  /**
   * In the order in which they are shown. `isStrong` marks the sum that is to be approved.
   */
  amounts: (Fact & { isStrong?: boolean })[]
}

/** The fields of all kinds of order that the summary reads. */
export interface OrderToApprove {
  id: Id
  typeId?: Id
  applyId?: Id
  reason?: string
  isEmergency?: Id
  passengerName?: string
  passengerCompName?: string
  submitCompanyName?: string
  /** Of a stay for recuperation. */
  checkiner?: string
  billCostCenters?: CostRow[] | null
  /** JSON text. */
  orderData?: string
  orderType?: 'O' | 'G' | 'T'
  orderStatus?: Id
  cabinName?: string
  isInternational?: Id
  discount?: Id
  /** The traveller's standard: a discount, a price for the night, or kinds of seat with commas between. */
  chaibiaoDiscount?: Id
  totalAmount?: Id
  /** What a room costs by now: that is agreed to. */
  newPriceWithAddPrice?: Id
  addFee?: Id
  /**
   * Goes before `changeFee` where an order has both: 154.5 is shown, not 60.5.
   */
  checkChangeFee?: Id
  /** The same of a train. */
  changeFee?: Id
  checkRefundFee?: Id
  refundAmount?: Id
  corpPayType?: Id
  personPayAmount?: Id
  /** Nights. */
  liveCount?: Id
  hotelRoomType?: Id
}

/**
 * A row comes from the order or from an application, which name the centre and its share
 * differently. Readers take `costCenterDxmc` before `costCenterName`, and `percentage` before
 * `percent`.
 */
interface CostRow {
  costCenterId?: Id
  costCenterName?: string
  costCenterDxmc?: string
  percentage?: Id
  percent?: Id
}

const text = textsOf('my_approval')
/**
 * Whatever isn't a number becomes ￥0. Where a missing amount must not look like nothing to pay,
 * the caller has to check for it first, as `fee` does.
 */
const yuan = (amount: Amount): string => inYuan(Number(amount) || 0)

/** With an application, its reason and its cost centres count. */
export function summaryOf(order: OrderToApprove, billType: string, application?: TravelApply): Summary {
  // Without a kind, neither traveller nor amounts can be told.
  if (isNullOrUndefined(order.typeId)) return { reason: '', facts: [], amounts: [] }
  const rows = application ? costsOf(application, order) : (order.billCostCenters ?? [])
  return {
    reason: looseEqual(order.isEmergency, 1) ? '' : (application?.reason ?? order.reason ?? ''),
    facts: [
      { label: getLan('leader_order_info.travelMember'), text: travellerOf(order, billType) },
      { label: text('creatorCompany'), text: order.submitCompanyName ?? '' },
      ...rows.map(({ costCenterDxmc, costCenterName = '', percentage, percent }, at) => ({
        label: at ? '' : getLan('leader_order_info.costBelong'),
        text: `${costCenterDxmc ?? costCenterName} ${percentage ?? percent ?? ''}%`,
      })),
    ].filter((fact) => fact.text),
    amounts: amountsOf(order, billType),
  }
}

/**
 * Shared costs are taken from the application's detail as they are. Otherwise the order's first
 * cost centre is looked up among the application's users, and the one found bears everything. If
 * none matches, the order's own rows stay.
 */
function costsOf(application: TravelApply, { billCostCenters }: OrderToApprove): CostRow[] {
  const { isCostShare, travelApplyDetail = [], travelApplyUsers = [] } = application
  if (isOn(isCostShare)) return travelApplyDetail
  const id = billCostCenters?.[0]?.costCenterId
  // Ids may be text on one side and numbers on the other: '7' has to match 7.
  const payer = travelApplyUsers.find(({ costCenterId }) => looseEqual(costCenterId, id))
  // `percentage` comes after the spread, so that it is 100 whatever the user's record holds.
  return payer ? [{ ...payer, percentage: 100 }] : (billCostCenters ?? [])
}

const { flight, hotel, train } = orderTypeId

function travellerOf(order: OrderToApprove, billType: string): string {
  const { passengerName, passengerCompName = '', checkiner = '', typeId } = order
  // Of the other kinds, only the refund of a recuperation stay names its guest. An empty text here
  // drops the whole fact from the summary.
  if (!codeIs(typeId, flight, hotel, train))
    return billType === billTypeTravel.recuperateOrderRefundApprove ? checkiner : ''
  // Only a stay has a guest to fall back on, and he is used only if the order names no passenger.
  const guest = codeIs(typeId, hotel) ? firstGuestOf(order) : ''
  // Trimming removes the blank that is left over when name or company is missing; with neither,
  // the text is empty and the fact disappears.
  return `${passengerName || guest || ''} ${passengerCompName}`.trim()
}

// ---- amounts ----

const { toPrivateFlightChange, toPrivateTrainChange, recuperateOrderRefundApprove } = billTypeTravel
const { toPrivateFlightRefund, toPrivateHotelRefund, toPrivateTrainRefund } = billTypeTravel
const isOneOf = (type: string, ...types: string[]): boolean => types.includes(type)

/**
 * The fee bills must be checked before `typeId`: their orders have one as well, and would
 * otherwise show the price of the ticket or room instead of the fee. An unknown fee gives no row,
 * a fee of 0 gives ￥0.
 */
function amountsOf(order: OrderToApprove, billType: string): Summary['amounts'] {
  const total = (amount: string) => ({ label: getLan('orderTotalAmount'), text: amount, isStrong: true })
  // A fee that nobody has told isn't ￥0.
  const fee = (name: 'changeFee' | 'refundFee', amount: Amount) =>
    isNullOrUndefined(amount)
      ? []
      : [{ label: getLan(`toPrivate.${name}`), text: yuan(amount), isStrong: true }]
  // Of a train, `changeFee` is only a part of what is asked where something came back, too.
  if (isOneOf(billType, toPrivateFlightChange, toPrivateTrainChange))
    return fee('changeFee', order.checkChangeFee ?? order.changeFee)
  if (isOneOf(billType, toPrivateFlightRefund, toPrivateHotelRefund, toPrivateTrainRefund))
    return fee('refundFee', order.checkRefundFee)
  if (billType === recuperateOrderRefundApprove) return fee('refundFee', order.refundAmount)

  const standard = { label: getLan('flight_order_detail.selfStandard') }
  if (codeIs(order.typeId, flight)) {
    const { cabinName = '', discount } = order
    // Both an empty name and the `false` of a flight abroad are filtered out, so no separator is
    // left hanging: '明珠舱' at 4.5 gives "明珠舱 | 4.5折", abroad the class stands alone.
    const seat = [cabinName, !isInternational(order) && fareText(discount)].filter(Boolean).join(' | ')
    return [
      total(yuan(amountToApprove(order))),
      { label: getLan('flight_order_detail.cabinDiscount'), text: seat },
      { ...standard, text: flightStandardOf(order) },
    ]
  }
  if (codeIs(order.typeId, train))
    return [
      total(`${yuan(ticketPrice(order))} ${order.cabinName ?? ''}`.trim()),
      { ...standard, text: String(order.chaibiaoDiscount ?? '-').replaceAll(',', '、') },
    ]
  if (codeIs(order.typeId, hotel)) {
    // Without a new price, `now` is the total itself and nothing counts as changed.
    const { totalAmount, newPriceWithAddPrice: now = totalAmount } = order
    // Compared as numbers, since either may come as text: '800.00' and 800 are the same price.
    const hasChanged = Number(now) !== Number(totalAmount)
    return [
      { ...total(yuan(totalAmount)), isStrong: !hasChanged },
      ...(hasChanged ? [{ label: '当前总价', text: yuan(now), isStrong: true }] : []),
      ...standardOfStay({ ...order, totalAmount: now }),
    ]
  }
  return []
}

/**
 * Expects the current price in `totalAmount`; the caller puts it there. A stay booked at 760 that
 * now costs 1200 for two nights is measured at 600 a night, 200 above a standard of 400.
 */
function standardOfStay(order: OrderToApprove): Fact[] {
  const { chaibiaoDiscount } = order
  const standard = {
    label: getLan('flight_order_detail.selfStandard'),
    text: hasStandard(chaibiaoDiscount)
      ? rateText(chaibiaoDiscount, isByHour(order))
      : getLan('flight_order_detail.nothing'),
  }
  // What goes beyond the standard is put before it, and only if there is such an amount. A
  // standard of 0 reads as none.
  const beyond = beyondStandard(order, chaibiaoDiscount)
  return beyond ? [{ label: beyond.label, text: beyond.amount }, standard] : [standard]
}

/**
 * `name` is the class under which the standard is shown, `parts` are the text names of the cabins
 * that belong to it. The first entry that matches wins, so the order matters if a cabin's name
 * contains the words of two.
 */
const cabins = [
  { name: 'first', parts: ['first'] },
  { name: 'business', parts: ['business', 'offBusiness'] },
  { name: 'economy', parts: ['economy', 'bright'] },
] as const

/**
 * "经济舱 | 8.5折": the class that was booked, and up to which discount the traveller may; a dash where not at all. Abroad the
 * class alone counts.
 */
function flightStandardOf(order: OrderToApprove): string {
  const { cabinName = '', chaibiaoDiscount } = order
  const cabin = textsOf('cabinType')
  // The booked name only has to contain the cabin's text, so additions around it do no harm. '明珠舱'
  // is found this way and shown as '经济舱'.
  const known = cabins.find(({ parts }) => parts.some((part) => cabinName.includes(cabin(part))))
  // A cabin that fits no class keeps its own name.
  const name = known ? cabin(known.name) : cabinName
  const limit = allowedFare(chaibiaoDiscount)
  // The dash depends on the limit alone: without one, the class isn't named either, at home or
  // abroad.
  return limit ? [name, !isInternational(order) && limit].filter(Boolean).join(' | ') : '- -'
}
