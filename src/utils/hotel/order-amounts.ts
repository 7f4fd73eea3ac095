import { sysConfigTravel } from '@env/index'
import type { Id } from '@/api/records/common'
import { format, getLan, textsOf } from '@/locales'
import { accAdd, accDiv, accSub, deduction, inYuan, type Amount, type CostLine, type Costs } from '../money'
import { codeIs } from '@/api/result'
import { isByHour } from './room-types'

/** What a stay costs, and what its refund brings back, line by line. */

export interface HotelAmounts {
  /** 1: the traveller pays. */
  corpPayType?: Id
  /** Nights: those that were booked, or that are given back. */
  liveCount?: Id
  hotelRoomType?: Id
  totalCostVal?: Amount
  roomCostVal?: Amount
  taxCostVal?: Amount
  personPayServiceFee?: Amount
  /** Above the standard, the traveller may bear a part. */
  comPayAmount?: Amount
  personPayAmount?: Amount
}

export interface HotelRefundAmounts extends HotelAmounts {
  refundCostVal?: Amount
  /** The order before its refund. */
  orderCostVal?: Amount
  orderLiveCount?: Id
  /** The nights that were slept there, and the fee. */
  happenedFeeVal?: Amount
  refundLiveCount?: Id
  quarterageVal?: Amount
}

const text = textsOf('hotel_order_details')
const isPrivate = ({ corpPayType }: HotelAmounts): boolean => codeIs(corpPayType, 1)
const tax = ({ taxCostVal }: HotelAmounts) => ({ name: text('taxCost'), amount: taxCostVal ?? 0 })

/** `isSplit`: the company lets people pay what is above their standard (IS_OVER_STANDARD_SELF_PAY). */
export function hotelCosts(order: HotelAmounts, isSplit: boolean): Costs {
  const room = { name: text('roomCost'), amount: order.roomCostVal ?? 0 }
  const lines = isPrivate(order)
    ? [room, tax(order), { name: text('serviceFee'), amount: order.personPayServiceFee ?? 0 }]
    : [
        ...(isSplit ? shares(order, order.roomCostVal, 'companyPay', 'selfPay') : []),
        room,
        ...(sysConfigTravel.showsHotelTax ? [tax(order)] : []),
      ]
  return {
    title: getLan('travel_order_details.totalCost'),
    total: accAdd(order.totalCostVal, 0),
    lines: lines.map(byNight(order)),
  }
}

export function hotelRefundCosts(order: HotelRefundAmounts, isSplit: boolean): Costs {
  const nights = (key: 'orderCost' | 'quarterage', count?: Id) => format(text(key), [count])
  const fee = { name: text('happenedFee'), amount: deduction(order.quarterageVal) }
  const stay = { name: nights('orderCost', order.orderLiveCount), amount: order.orderCostVal ?? 0 }
  const slept = {
    name: nights('quarterage', order.refundLiveCount),
    amount: deduction(order.happenedFeeVal),
  }
  const isPlain = isPrivate(order)
  const lines: CostLine[] = [
    ...(isSplit && !isPlain ? refundShares(order) : []),
    {
      name: text('originalCost'),
      parts: [stay, ...(!isPlain && sysConfigTravel.showsHotelTax ? [tax(order)] : [])],
    },
    { name: text('deductCost'), parts: isPlain && !Number(order.happenedFeeVal) ? [fee] : [slept, fee] },
  ]
  return {
    title: text('refundCost'),
    total: accAdd(order.refundCostVal, 0),
    lines: lines.map(byNight(order)),
  }
}

type Payer = 'companyPay' | 'selfPay' | 'refundCompanyPay' | 'refundSelfPay'

const shares = (
  { comPayAmount, personPayAmount }: HotelAmounts,
  whole: Amount,
  company: Payer,
  self: Payer,
): CostLine[] => [
  { name: getLan(`book_hotel.${company}`), amount: (personPayAmount ? comPayAmount : whole) ?? 0 },
  { name: getLan(`book_hotel.${self}`), amount: personPayAmount ?? 0 },
]

/**
 * Who gets what back. A refund's amounts may be negative, and some platforms repeat the booking's: shares that don't make up
 * the refund say nothing about it.
 */
function refundShares(order: HotelRefundAmounts): CostLine[] {
  const [comPayAmount, personPayAmount] = [order.comPayAmount, order.personPayAmount].map((share) =>
    Math.abs(Number(share) || 0),
  )
  const areShares =
    !personPayAmount || accAdd(comPayAmount, personPayAmount) === accAdd(order.refundCostVal, 0)
  return areShares
    ? shares({ comPayAmount, personPayAmount }, order.refundCostVal, 'refundCompanyPay', 'refundSelfPay')
    : []
}

/** "￥300/晚"; a room by the hour has no nights. */
export const rateText = (amount: Amount, isHourRoom = false): string =>
  isHourRoom ? inYuan(amount) : `${inYuan(amount)}/${getLan('nightText')}`

const byNight =
  (order: HotelAmounts) =>
  (line: CostLine): CostLine => {
    const { liveCount } = order
    if (!Number(line.amount) || !Number(liveCount) || isByHour(order)) return line
    const nights = `${getLan('totalText')}${liveCount}${getLan('nightText')}`
    return { ...line, detail: `${rateText(accDiv(line.amount, liveCount))} ${nights}` }
  }

interface StayToApprove extends Pick<
  HotelAmounts,
  'corpPayType' | 'liveCount' | 'hotelRoomType' | 'personPayAmount'
> {
  isEmergency?: Id
  totalAmount?: Amount
}

/** Whoever has none may book at any price, and the platform says 0 or nothing. */
export const hasStandard = (standard: Amount): boolean => Number(standard) > 0

/**
 * What exceeds the traveller's standard: what he or she bears of the stay, else so much a night. In an emergency nobody
 * asks, and without a standard there is nothing to exceed.
 */
export function beyondStandard(
  stay: StayToApprove,
  standard: Amount,
): { label: string; amount: string } | undefined {
  const { isEmergency, corpPayType, personPayAmount, totalAmount, liveCount } = stay
  if (codeIs(isEmergency, 1)) return undefined
  if (codeIs(corpPayType, 0) && Number(personPayAmount) > 0)
    return { label: getLan('selfPayAmount'), amount: inYuan(personPayAmount) }
  const beyond =
    Number(liveCount) > 0 && hasStandard(standard) ? accSub(accDiv(totalAmount, liveCount), standard) : 0
  if (!(beyond > 0)) return undefined
  return { label: getLan('my_approval.overPrice'), amount: rateText(beyond, isByHour(stay)) }
}
