/*
 * Turns the record of a decided bill into the title, lines, price and hint that a list shows.
 * `decidedRow` is the way in: it makes refunds positive on a copy of the bill, then hands the copy
 * to the builder that `kinds` holds for its type. The builders share small helpers that put an
 * empty text where a value is missing. Hotels have a function of their own, since their price and
 * hint are calculated.
 */
import type { WaitingBill } from '@/api/records/approval'
import { format, getLan, textsOf } from '@/locales'
import { billTypeTravel, orderType } from '@/utils/common'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { compDate } from '@/utils/DateUtil'
import { dayAndTime, dayText, periodText } from '@/utils/day-text'
import { allowedFare } from '@/utils/flight/flightUtil'
import { hasStandard } from '@/utils/hotel/order-amounts'
import { accDiv, accSub, inYuan } from '@/utils/money'
import { wayText } from '@/utils/way-text'

/** What the tabs of decided bills show: each kind of bill has lines of its own. */
export interface DecidedRow {
  title: string
  isChange?: boolean
  /**
   * Three for each kind of bill. A missing value leaves an empty text or a bare label, so the
   * others keep their places.
   */
  lines: string[]
  price?: string
  /**
   * Set for hotels alone, when the average night costs more than the standard.
   */
  hint?: string
}

const text = textsOf('approval_history')

/**
 * The first day counts as well, hence the 1: from 1 to 3 March the dates are 2 apart, which makes
 * 3 days. Without both dates the text is empty.
 */
const days = ({ startDate, endDate }: WaitingBill): string =>
  startDate && endDate ? format(text('totalDay'), [compDate(startDate, endDate) + 1]) : ''

const wayOf = ({ startCity, endCity }: WaitingBill): string => wayText(startCity, endCity)

/**
 * An amount of 0 is still an amount and goes to `inYuan`; only a missing one leaves the price
 * empty.
 */
const yuan = (amount: WaitingBill['totalAmount']): string => (isNullOrUndefined(amount) ? '' : inYuan(amount))

const kinds: Record<string, (bill: WaitingBill) => DecidedRow> = {
  [billTypeTravel.apply]: (bill) => ({
    title: bill.orderTitle ?? '',
    isChange: !!bill.changeOrderTitle,
    lines: [wayOf(bill), periodText(bill.startDate, bill.endDate), days(bill)],
  }),
  [billTypeTravel.flight]: (bill) => ({
    title: wayOf(bill),
    lines: [
      `${dayText(bill.startDate)} ${bill.takeoffTime ?? ''} ${bill.airlineName ?? ''} | ${bill.flightNum ?? ''}`,
      `${bill.cabinName ?? ''} | ${bill.discount ?? ''}${text('discount')}`,
      flightStandard(bill),
    ],
    price: yuan(bill.totalAmount),
  }),
  // Trains come in the fields of flights: `flightNum` and `cabinName` make up the second line.
  // `||` lets an empty standard become a dash, too, which `??` would not.
  [billTypeTravel.train]: (bill) => ({
    title: wayOf(bill),
    lines: [
      `${dayText(bill.startDate)} ${bill.takeoffTime ?? ''}`,
      `${bill.flightNum ?? ''} | ${bill.cabinName ?? ''}`,
      `${text('standard')}：${bill.chaibiaodiscount || '-'}`,
    ],
    price: yuan(bill.totalAmount),
  }),
  [billTypeTravel.hotel]: hotelRow,
  [billTypeTravel.car]: (bill) => ({
    title: bill.orderTitle ?? '',
    lines: [
      text('applyNum') + (bill.orderNum ?? ''),
      text('useCarCity') + (bill.startCity ?? ''),
      text('useCarTime') + dayAndTime(bill.endDate),
    ],
  }),
  [billTypeTravel.account]: (bill) => ({
    title: getLan('module.costConfirm'),
    lines: [
      bill.orderTitle ?? '',
      `${periodText(bill.startDate, bill.endDate)} ${days(bill)}`,
      firstTraveller(bill),
    ],
  }),
}

/** Money that comes back is below 0 in the record. */
const amountOf = ({ orderType: kind, totalAmount }: WaitingBill): WaitingBill['totalAmount'] =>
  kind === orderType.T && totalAmount ? Math.abs(Number(totalAmount)) : totalAmount

/**
 * `type` has to be a key of `kinds`; any other throws here. A refund of -300 reaches the builder
 * as 300, so a hotel's average is worked out from the positive amount, too.
 */
export const decidedRow = (type: string, bill: WaitingBill): DecidedRow =>
  kinds[type]!({ ...bill, totalAmount: amountOf(bill) })

function hotelRow(bill: WaitingBill): DecidedRow {
  const { liveCount, chaibiaodiscount, totalAmount } = bill
  // Without a number of nights above 0 there is no average, and so neither price nor hint; this
  // also keeps a division by 0 away.
  const average = Number(liveCount) > 0 ? accDiv(totalAmount, liveCount) : undefined
  const isLimited = hasStandard(chaibiaodiscount)
  // For 1000 over 4 nights the average is 250; with a standard of 200, 50 is beyond it. At or
  // below the standard the result isn't above 0, and the hint stays away.
  const beyond = average && isLimited ? accSub(average, chaibiaodiscount) : 0
  return {
    title: bill.orderTitle ?? '',
    lines: [
      `${periodText(bill.startDate, bill.endDate)} ${format(text('totalLiveCount'), [liveCount ?? 0])}`,
      bill.roomName ?? '',
      `${text('standard')} ${isLimited ? inYuan(chaibiaodiscount) : getLan('flight_order_detail.nothing')}`,
    ],
    price: average && `${text('avgPrice')} ${inYuan(average)}`,
    hint: beyond > 0 ? `${text('overStandard')} ${inYuan(beyond)}` : undefined,
  }
}

/**
 * `part` is the key of the text looked for in a cabin's name, `name` the key of the text shown
 * instead. The first match wins, so the order matters if a name holds more than one of them.
 */
const cabins = [
  { part: 'firstClass', name: 'firstClass' },
  { part: 'officialBisiness', name: 'business' },
  { part: 'economy', name: 'economy' },
] as const

/**
 * Grades of a cabin fall together: '超级经济舱' contains '经济舱' and is shown as that. A cabin that
 * matches nothing keeps its own name, and without a limit the cabin isn't named at all.
 */
export function flightStandard({ chaibiaodiscount, cabinName = '' }: WaitingBill): string {
  const limit = allowedFare(chaibiaodiscount)
  if (!limit) return `${text('standard')}：-`
  const known = cabins.find(({ part }) => cabinName.includes(text(part)))
  const cabin = known ? format(text('cabin'), [text(known.name)]) : cabinName
  return `${text('standard')}：${cabin} | ${limit}`
}

/**
 * The number includes the first traveller, hence the 1: three people give '李岚等3人', one gives the
 * bare name, and none an empty text.
 */
export function firstTraveller({ travelApplyUsers }: WaitingBill): string {
  const [first, ...others] = travelApplyUsers ?? []
  const name = first?.userCnName ?? ''
  return others.length ? `${name}${getLan('wait')}${others.length + 1}${getLan('person')}` : name
}
