/*
 * Runs the cost functions of hotel and train orders on small records and compares the texts that
 * `read` makes of their results. It joins the name, amount, detail and parts of a line and drops
 * only what is undefined, so an amount of 0 still shows.
 */
import { expect, it } from 'vitest'
import { hotelCosts, hotelRefundCosts } from './hotel/order-amounts'
import type { Costs } from './money'
import { trainChangeCosts, trainCosts, trainRefundCosts, waitlistCosts } from './train/order-amounts'

/** As the page shows them: the total, then each line with its amount or its parts. */
const read = ({ title, total, lines }: Costs) => [
  `${title} ${total}`,
  ...lines.map(({ name, amount, detail, parts }) =>
    [name, amount, detail, ...(parts ?? []).map((part) => `${part.name} ${part.amount}`)]
      .filter((part) => part !== undefined)
      .join(' '),
  ),
]

/**
 * The two shares make up the total, 500 + 100 = 600. Rows spread this record and change only what
 * their case is about.
 */
const stay = {
  liveCount: 2,
  totalCostVal: '600',
  roomCostVal: '600',
  comPayAmount: 500,
  personPayAmount: 100,
}

// Nightly rates are the amount divided by `liveCount`: 500 / 2 = 250 and 600 / 2 = 300; with 0
// nights, or by the hour, no rate is told. The refund adds up as 600 - 300 - 50 = 250. With status
// 5, as number or text, a ticket's price is the 500 of its order data; with status 1, or with JSON
// that can't be parsed, it is the total of 553.
it.each<[string, Costs, string[]]>([
  [
    'a stay above the standard, shared with the company',
    hotelCosts(stay, true),
    [
      '总金额 600',
      '公司支付 500 ￥250/晚 共2晚',
      '个人支付 100 ￥50/晚 共2晚',
      '房费 600 ￥300/晚 共2晚',
      '其中增值税 0',
    ],
  ],
  [
    'a room by the hour',
    hotelCosts({ ...stay, liveCount: 1, hotelRoomType: 1 }, false),
    ['总金额 600', '房费 600', '其中增值税 0'],
  ],
  [
    'a stay of unknown length that the traveller pays',
    hotelCosts({ ...stay, corpPayType: '1', liveCount: 0, taxCostVal: 34 }, true),
    ['总金额 600', '房费 600', '其中增值税 34', '服务费 0'],
  ],
  [
    'the refund of one night',
    hotelRefundCosts(
      {
        refundCostVal: 250,
        orderLiveCount: 2,
        orderCostVal: 600,
        refundLiveCount: 1,
        happenedFeeVal: 300,
        quarterageVal: '50',
        corpPayType: 0,
      },
      false,
    ),
    ['实退金额 250', '原订单 订单金额（2）晚 600 其中增值税 0', '需扣款项 住宿费（1）晚 -300 退订费 -50'],
  ],
  [
    'a ticket',
    trainCosts({ totalAmount: 553, orderStatus: 1, orderData: '{"finallyPrice":500}' }),
    ['总金额 553', '票面价 553'],
  ],
  [
    'one that was changed',
    trainCosts({ totalAmount: 553, orderStatus: '5', orderData: '{"finallyPrice":500}' }),
    ['总金额 553', '票面价 500'],
  ],
  [
    'one whose data are damaged',
    trainCosts({ totalAmount: 553, orderStatus: 5, orderData: '{' }),
    ['总金额 553', '票面价 553'],
  ],
  ['a change under review', trainChangeCosts({ totalAmount: 20, aprvStatus: '2' }), ['总金额 20']],
  [
    'a refund after a change',
    trainRefundCosts({
      totalAmountT: -90,
      totalAmountO: 100,
      isShowGFee: true,
      gDiffFee: 5,
      changeAmountG: 3,
      checkRefundFeeT: 7,
    }),
    [
      '实退金额 90',
      '原订单 原价格 100',
      '改签款项 改签票面差价 5 改签费 3 改签退票费 0',
      '需扣款项 改签费 -3 改签退票费 0 退票费 -7',
    ],
  ],
  [
    'a place on the waiting list for two',
    waitlistCosts({ prepayAmount: 501, passengers: [1, 2] }),
    ['预估金额 501', '票面价格 250.5 ×2人'],
  ],
])('%s', (_, costs, lines) => {
  // The whole list is compared, so a line too many or in another place fails as well.
  expect(read(costs)).toEqual(lines)
})

// The negative shares, -200 and '-50', make up the 250 refunded and are shown without their sign.
// The positive 500 and 100 come to 600, more than was refunded, and give no lines.
it.each([
  [
    'its own, which are negative',
    -200,
    '-50',
    ['退还公司支付 200 ￥200/晚 共1晚', '退还个人支付 50 ￥50/晚 共1晚'],
  ],
  ['those of the booking, which say nothing about it', 500, 100, []],
])('a refund tells who gets what by %s', (_, comPayAmount, personPayAmount, told) => {
  const refund = { liveCount: 1, refundCostVal: 250, comPayAmount, personPayAmount }
  expect(read(hotelRefundCosts(refund, true)).filter((line) => line.startsWith('退还'))).toEqual(told)
})
