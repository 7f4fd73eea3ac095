/*
 * Turns the amounts of a train order into the lines and totals that a cost view lists, with one
 * function each for a ticket, a change, a refund and the waiting list. Totals are taken from the
 * order and not summed up from the lines, so the two may differ. The price inside `orderData` is
 * preferred where the ticket has to be told apart from the whole order.
 */
import type { Id } from '@/api/records/common'
import type { TrainOrderData } from '@/api/records/train-order'
import { codeIs } from '@/api/result'
import { getLan, textsOf } from '@/locales'
import { isNullOrUndefined } from '../commonUtil'
import { accAdd, accDiv, deduction, formatNumber, type Amount, type Costs } from '../money'
import { orderDataOf } from '../order-data'
import { trainStatus } from './order'

/** What a train ticket, its change, its refund and a place on the waiting list cost, line by line. */

export interface TrainAmounts {
  orderStatus?: Id
  /** 2: a change that is still under review. */
  aprvStatus?: Id
  /**
   * Stands as the total in each case, and as the ticket's price where `orderData` names none.
   */
  totalAmount?: Amount
  /** JSON text; holds the `finallyPrice`. */
  orderData?: string
  /**
   * Its total is shown as the ticket price before the change.
   */
  originalOrderCreate?: { totalAmount?: Amount }
  changeFee?: Amount
  /**
   * Read only when `changeFee` is null or undefined; a `changeFee` of 0 wins.
   */
  checkChangeFee?: Amount
  /**
   * Left out of the list when missing, but shown when it is 0.
   */
  changeRefundFee?: Amount
}

export interface TrainRefundAmounts {
  totalAmountT?: Amount
  totalAmountO?: Amount
  /** It was changed before. */
  isShowGFee?: unknown
  /**
   * Shown only when `isShowGFee` is truthy, like the two amounts below.
   */
  gDiffFee?: Amount
  changeAmountG?: Amount
  changeRefundFeeG?: Amount
  checkRefundFeeT?: Amount
}

const text = textsOf('train_order_detail')
const total = (amount: Amount) => ({
  title: getLan('travel_order_details.totalCost'),
  total: accAdd(amount, 0),
})

const priceIn = (order: TrainAmounts): Amount => orderDataOf<TrainOrderData>(order).finallyPrice

/** Not every platform tells it apart from what the order costs. */
export const ticketPrice = (order: TrainAmounts): Id => priceIn(order) ?? order.totalAmount ?? 0

export function trainCosts(order: TrainAmounts): Costs {
  const { refunding, refunded, repaid, notRefunded } = trainStatus
  // In these four states the line shows the ticket's own price while the total stays that of the
  // order. With a total of 120 and a `finallyPrice` of 100, a refunded order lists 100 under 120;
  // an issued one lists 120.
  const hasOwnPrice = codeIs(order.orderStatus, refunding, refunded, repaid, notRefunded)
  const amount = hasOwnPrice ? ticketPrice(order) : (order.totalAmount ?? 0)
  return { ...total(order.totalAmount), lines: [{ name: text('ticketPrice'), amount }] }
}

/** Platforms know it by two names. */
export const changeFeeOf = ({ changeFee, checkChangeFee }: TrainAmounts): Amount =>
  changeFee ?? checkChangeFee

export function trainChangeCosts(order: TrainAmounts): Costs {
  // Until the change is approved and has its seat, only the total is given, without lines that
  // would explain it.
  if (codeIs(order.aprvStatus, 2) || codeIs(order.orderStatus, trainStatus.occupying)) {
    return { ...total(order.totalAmount), lines: [] }
  }
  // The price difference has `parts` and no amount of its own, so the filter keeps it even when
  // both prices are missing. The fees need an amount: with a `changeFee` of 0 and no
  // `changeRefundFee`, two lines remain.
  return {
    ...total(order.totalAmount),
    lines: [
      {
        name: text('ticketPriceDiff'),
        hint: text('priceDiffDesc'),
        parts: [
          {
            name: getLan('flight_refund_order_detail.originalTicketPrice'),
            amount: order.originalOrderCreate?.totalAmount,
          },
          {
            name: getLan('flight_refund_order_detail.changeTicketPrice'),
            amount: priceIn(order),
          },
        ],
      },
      { name: text('changeFee'), hint: text('changeFeeDesc'), amount: changeFeeOf(order) },
      { name: text('changeRefundFee'), hint: text('changeRefundFeeDesc'), amount: order.changeRefundFee },
      // A fee that nobody has told isn't ￥0.
    ].filter(({ parts, amount }) => parts || !isNullOrUndefined(amount)),
  }
}

/**
 * A ticket that was changed before lists its change fees twice: as costs in the group of the
 * change, and as deductions in the last group. Missing amounts count as 0 here, unlike in
 * `trainChangeCosts`, where such a fee has no line.
 */
export function trainRefundCosts(prices: TrainRefundAmounts): Costs {
  const { totalAmountT, totalAmountO, isShowGFee, gDiffFee, changeAmountG, changeRefundFeeG } = prices
  const change = { name: text('gFeeLabel'), amount: changeAmountG ?? 0 }
  const refund = { name: text('changeRefundFee'), amount: changeRefundFeeG ?? 0 }
  // Copies the part, since the same object also stands undeducted in the group of the change.
  const minus = (part: typeof change) => ({ ...part, amount: deduction(part.amount) })
  return {
    title: text('totalAmountLabel'),
    total: Math.abs(accAdd(totalAmountT, 0)),
    lines: [
      { name: text('oOrderLabel'), parts: [{ name: text('oPriceLabel'), amount: totalAmountO ?? 0 }] },
      ...(isShowGFee
        ? [
            {
              name: text('gPriceLabel'),
              parts: [{ name: text('gSubPriceLabel'), amount: gDiffFee ?? 0 }, change, refund],
            },
          ]
        : []),
      {
        name: text('needPriceLabel'),
        parts: [
          ...(isShowGFee ? [change, refund].map(minus) : []),
          { name: text('tFeeLabel'), amount: deduction(prices.checkRefundFeeT) },
        ],
      },
    ],
  }
}

/** Who waits for a ticket pays for the dearest of those that are wished for. */
export function waitlistCosts({
  prepayAmount,
  passengers,
}: {
  prepayAmount?: Amount
  passengers?: unknown[]
}): Costs {
  // Without passengers there is no line, which also keeps the division from a zero. A prepayment
  // of 300 for three people gives 100 with "×3" beside it, under a total of 300.
  const count = passengers?.length ?? 0
  return {
    title: getLan('alternateOrder.estimatedAmount'),
    heading: getLan('alternateOrder.estimatedAmountDetail'),
    note: getLan('alternateOrder.estimatedAmountDetailDesc'),
    total: accAdd(prepayAmount, 0),
    lines: count
      ? [
          {
            name: getLan('alternateOrder.estimatedTicketPrice'),
            amount: formatNumber(accDiv(prepayAmount, count)),
            detail: `×${count}${getLan('person')}`,
          },
        ]
      : [],
  }
}
