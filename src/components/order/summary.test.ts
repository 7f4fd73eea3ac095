/*
 * Checks what an approver is shown of an order: first the amounts, kind by kind, then the reason
 * and the facts. Each row of the table holds a case, its bill type, the fields laid over a bare
 * order, and the amounts expected from top to bottom. The last test reads one booking without an
 * application, with one, and with one that shares its costs.
 */
import { expect, test } from 'vitest'
import type { TravelApply } from '@/api/records/application'
import { billTypeTravel } from '@/utils/common'
import { summaryOf, type OrderToApprove } from './summary'

const { flight, hotel, train, toPrivateFlightRefund, toPrivateTrainChange } = billTypeTravel
/**
 * Has no `typeId` of its own: a row that gives none gets no amounts at all, as the last row shows.
 */
const order = (special: Partial<OrderToApprove>): OrderToApprove => ({ id: 1, ...special })
/**
 * Two nights at a standard of ￥400. A total of 900 makes 450 a night, 50 too much; 800 makes
 * exactly 400, and no excess is shown.
 */
const stay = { typeId: 1, liveCount: 2, chaibiaoDiscount: 400 }

test.each<[string, string, Partial<OrderToApprove>, string[]]>([
  [
    'a flight',
    flight,
    {
      typeId: 0,
      orderType: 'O',
      totalAmount: 860,
      cabinName: '明珠舱',
      discount: 4.5,
      chaibiaoDiscount: 8.5,
    },
    ['￥860', '明珠舱 | 4.5折', '经济舱 | 8.5折'],
  ],
  [
    'a flight of whoever may pay every fare',
    flight,
    { typeId: '0', orderType: 'O', totalAmount: 0, cabinName: '头等舱', chaibiaoDiscount: 10 },
    ['￥0', '头等舱', '头等舱 | 全价'],
  ],
  ...['8.50折', '8.5'].map((chaibiaoDiscount): [string, string, Partial<OrderToApprove>, string[]] => [
    `a standard given as ${chaibiaoDiscount}`,
    flight,
    { typeId: 0, orderType: 'O', totalAmount: 0, cabinName: '经济舱', chaibiaoDiscount },
    ['￥0', '经济舱', '经济舱 | 8.5折'],
  ]),
  [
    'a flight abroad, where there are no full fares to compare with',
    flight,
    {
      typeId: 0,
      totalAmount: 4200,
      cabinName: '经济舱',
      discount: 6,
      chaibiaoDiscount: 8,
      orderData: '{"ifInternational":1}',
    },
    ['￥4200', '经济舱', '经济舱'],
  ],
  [
    'a train',
    train,
    {
      typeId: 6,
      cabinName: '一等座',
      chaibiaoDiscount: '二等座,硬座',
      orderData: '{"finallyPrice":553}',
    },
    ['￥553 一等座', '二等座、硬座'],
  ],
  ['a train that names its sum only', train, { typeId: 6, totalAmount: 553 }, ['￥553', '-']],
  ['a stay above the standard', hotel, { ...stay, totalAmount: 900 }, ['￥900', '￥50/晚', '￥400/晚']],
  [
    'a room by the hour',
    hotel,
    { ...stay, liveCount: 1, hotelRoomType: 1, totalAmount: 450 },
    ['￥450', '￥50', '￥400'],
  ],
  ['a stay within it', hotel, { ...stay, totalAmount: 800 }, ['￥800', '￥400/晚']],
  [
    'a stay that has become dearer',
    hotel,
    { ...stay, totalAmount: 760, newPriceWithAddPrice: 1200 },
    ['￥760', '￥1200', '￥200/晚', '￥400/晚'],
  ],
  ['a guest without one', hotel, { ...stay, totalAmount: 800, chaibiaoDiscount: 0 }, ['￥800', '无']],
  [
    'a stay that the guest pays in part',
    hotel,
    { ...stay, totalAmount: 900, corpPayType: 0, personPayAmount: 100 },
    ['￥900', '￥100', '￥400/晚'],
  ],
  ['a fee that goes to the traveller', toPrivateFlightRefund, { typeId: 0, checkRefundFee: 86 }, ['￥86']],
  [
    "all that a train's change has cost its traveller",
    toPrivateTrainChange,
    { typeId: 6, changeFee: 60.5, checkChangeFee: 154.5 },
    ['￥154.5'],
  ],
  ['a fee of nothing', toPrivateFlightRefund, { typeId: 0, checkRefundFee: 0 }, ['￥0']],
  ['a fee that nobody knows', toPrivateFlightRefund, { typeId: 0 }, []],
  ['an order of no known kind', flight, {}, []],
])('%s', (_, type, special, amounts) => {
  // Labels and `isStrong` aren't compared, but a missing, additional or misplaced amount fails.
  expect(summaryOf(order(special), type).amounts.map(({ text }) => text)).toEqual(amounts)
})

test('with an application, its reason and cost centres count', () => {
  const booked = order({
    typeId: 0,
    reason: '临时',
    passengerName: '李岚',
    billCostCenters: [{ costCenterId: 7, costCenterDxmc: '研发中心', percentage: 100 }],
  })
  // The user's centre is the text '7', the order's the number 7: they must still be found equal.
  // The shares of 60 and 40 count only once `isCostShare` is on.
  const application: TravelApply = {
    reason: '客户回访',
    travelApplyUsers: [{ userId: 1, costCenterId: '7', costCenterName: '研发中心' }],
    travelApplyDetail: [
      { costCenterId: 7, costCenterName: '研发中心', percent: 60 },
      { costCenterId: 8, costCenterName: '市场部', percent: 40 },
    ],
  }
  // The reason comes first, then each fact with its label in front. Only the first cost row has a
  // label, so a second one reads as its bare text.
  const read = (given: OrderToApprove, trip?: TravelApply) => {
    const { reason, facts } = summaryOf(given, flight, trip)
    return [reason, ...facts.map(({ label, text }) => label + text)]
  }
  expect(read(booked)).toEqual(['临时', '出差人员李岚', '费用归属研发中心 100%'])
  // The application's reason wins. Its user's centre is that of the order, so this one bears 100%,
  // not the 60% of the detail.
  expect(read(booked, application)).toEqual(['客户回访', '出差人员李岚', '费用归属研发中心 100%'])
  // An emergency has no reason, even where the application gives one.
  expect(read({ ...booked, isEmergency: 1 }, { ...application, isCostShare: 1 })).toEqual([
    '',
    '出差人员李岚',
    '费用归属研发中心 60%',
    '市场部 40%',
  ])
})
