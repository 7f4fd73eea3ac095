/*
 * Pins what an approver's card says, for bills whose codes come as numbers or as strings and whose
 * details may be missing or damaged. Each table feeds one function and compares the finished
 * Chinese text, so a changed wording in the locales fails here just as changed logic does. The
 * flow in which bills start is no argument of `badgeOf`; its cases set it in the shared
 * `globalData` first.
 */
import { expect, test } from 'vitest'
import type { WaitingBill } from '@/api/records/approval'
import { globalData } from '@/global-data'
import {
  type ApprovalSettings,
  amountsOf,
  badgeOf,
  costCentersOf,
  datesOf,
  flightPrice,
  peopleOf,
  rowsOf,
  titleOf,
} from './card'

const people = (...names: string[]) => names.map((userCnName) => ({ userCnName }))

// The second bill is a dispatch: one name stands for all, with the count right behind it. Commas
// around a `passengerName` don't add people. A hotel's guest is read from the JSON in `orderData`,
// and damaged JSON leaves the name out without throwing.
test.each<[WaitingBill, string]>([
  [{ type: '10001', travelApplyUsers: people('李岚', '陈屿', '孙淼') }, '李岚、陈屿、孙淼 共3人'],
  [{ type: '10001', applyType: '3', travelApplyUsers: people('李岚', '陈屿') }, '李岚共2人'],
  [{ type: 10006, passengerName: ',李岚,陈屿,' }, '李岚、陈屿 共2人'],
  [{ type: '10001', travelApplyUsers: [] }, ''],
  [{ type: '10003', passengerName: '李岚', passengerCompName: '研发中心' }, '李岚 研发中心'],
  [{ type: '10002', orderData: '{"checkiners":[{"checkinerName":"李岚"}]}' }, '李岚'],
  [{ type: '10002', orderData: '{damaged' }, ''],
])('who travels by %o', (bill, text) => expect(peopleOf(bill)).toBe(text))

// The part before the hyphen goes only where a dispatch has a single payer; with shared costs the
// same caption stays whole.
test.each<[WaitingBill, string[]]>([
  [{ costCenterCaption: '研发中心;研发中心;市场部' }, ['研发中心', '市场部']],
  [{ applyType: '3', costCenterCaption: '华东-研发中心' }, ['研发中心']],
  [{ applyType: '3', isCostShare: true, costCenterCaption: '华东-研发中心' }, ['华东-研发中心']],
])('cost centres of %o', (bill, names) => expect(costCentersOf(bill)).toEqual(names))

// Both ends count as days, so the same dates make three days but two nights.
test.each<[WaitingBill, string]>([
  [{ type: '10001' }, '共3天'],
  [{ type: '10002' }, '共2晚'],
])('from the 8th to the 10th, %o takes %s', (bill, length) =>
  expect(datesOf({ ...bill, startDate: '2027-05-08', endDate: '2027-05-10' })).toContain(length),
)

/**
 * 900 for 2 nights is 450 a night, 50 above the standard of 400. The cases below vary one or two
 * fields of it.
 */
const hotel = { type: '10002', totalAmount: 900, liveCount: 2, chaibiaodiscount: 400 }
const city = { cities: true }

// A standard of 0 means that there is none, not that all 450 are too much. The flight breaks a
// city rule, yet shows no hint, because its settings are still empty. A fee of null leaves only
// the remark, while a refund fee of '0' gives way to the `refundAmount` of 1300.
test.each<[WaitingBill, ApprovalSettings, (string | undefined)[]]>([
  [hotel, {}, ['超出差标 ￥50/晚']],
  [{ ...hotel, chaibiaodiscount: 450 }, {}, []],
  [{ ...hotel, chaibiaodiscount: 0 }, {}, []],
  [{ ...hotel, corpPayType: '0', personPayAmount: 100 }, {}, ['个人自付 ￥100']],
  [{ ...hotel, isEmergency: 1 }, {}, []],
  [
    { ...hotel, liveCount: 0, overproofReason: 'strictHotelCity' },
    city,
    ['注：订单超出申请单可预订城市范围'],
  ],
  [
    {
      type: '10003',
      totalAmount: 800,
      cabinName: '经济舱',
      discount: 8.5,
      overproofReason: 'strictFlightCity',
    },
    {},
    ['订单金额 ￥800 经济舱8.5折'],
  ],
  [{ type: '10011', checkChangeFee: null as never }, {}, ['改签产生详细费用请查看详情']],
  [
    { type: '10017', checkRefundFee: '0', refundAmount: 1300 },
    {},
    ['退订费 ￥1300', '退订产生详细费用请查看详情'],
  ],
  [{ type: '10006' }, {}, []],
])('amounts of %o', (bill, parameters, lines) =>
  expect(
    amountsOf(bill, parameters).map(({ label, amount, text }) =>
      [label, amount, text].filter(Boolean).join(' '),
    ),
  ).toEqual(lines),
)

// The flows count apart: 2 is a rejection in 'travel', 1 is one in 'qarn'. '已审批' is the approver's
// own word while the order is still under review; later the order's status speaks. The last case
// shows that an application's status 1 outweighs the rejection before it.
test.each<[string, 'travel' | 'qarn', WaitingBill, string]>([
  ['a rejected train', 'travel', { type: '10004', billStatus: '7', aprvStatus: 2 }, '已驳回'],
  ['a rejected flight', 'travel', { type: '10003', billStatus: '30000', aprvStatus: 2 }, '已驳回'],
  ['a room that was agreed to', 'travel', { type: '10002', billStatus: '5', aprvStatus: 1 }, '已确认'],
  ['one that others still review', 'travel', { type: '10002', billStatus: '2', aprvStatus: 1 }, '已审批'],
  ['such a train', 'travel', { type: '10004', billStatus: '6', aprvStatus: 1 }, '已审批'],
  ['such a flight', 'qarn', { type: '10003', billStatus: '20000', aprvStatus: 0 }, '已审批'],
  ['one in the engine', 'qarn', { type: '10002', billStatus: '5', aprvStatus: 0, dataType: 1 }, '已确认'],
  [
    'one from before the engine',
    'qarn',
    { type: '10002', billStatus: '5', aprvStatus: 0, dataType: 0 },
    '已确认',
  ],
  ['one rejected there', 'qarn', { type: '10002', billStatus: '7', aprvStatus: 1, dataType: 1 }, '已驳回'],
  [
    'an application, sent back and mended',
    'travel',
    { type: '10001', billStatus: 1, aprvStatus: 2 },
    '已生效',
  ],
])('what became of %s', (_, flow, bill, text) => {
  globalData.startFlowSource = flow
  expect(badgeOf(bill)?.text).toBe(text)
})

// In state 40000 a change costs its fees, 0.1 + 120.2 = 120.3; in 40100 it costs the total of
// 1000.
test.each([
  ['O', '40000', 1000],
  ['G', '40000', 120.3],
  ['G', '40100', 1000],
  ['T', '80002', 120.3],
])('a flight of the kind %s in state %s costs %d', (orderType, billStatus, price) =>
  expect(
    flightPrice({ orderType, billStatus, totalAmount: 1000, addFee: 0.1, checkChangeFee: '120.2' }),
  ).toBe(price),
)

test('of a ticket that is given back, approvers read what comes back', () => {
  const refund = { type: '10003', orderType: 'T', billStatus: '50201', totalAmount: -980 }
  expect([titleOf(refund, {}), flightPrice(refund)]).toEqual(['机票退票单审批', 980])
})

test('where every flight is approved, or one in an emergency, only those beyond the standard are called so', () => {
  const all = { flights: true }
  const over = { type: '10003', overproofReason: '时间不合适' }
  const urgent = { type: '10003', isEmergency: 1 }
  // Without settings an ordinary flight is called beyond the standard. An emergency is not, until
  // it has an `overproofReason`.
  const titles = [{ type: '10003' }, urgent, { ...urgent, ...over }].map((bill) => titleOf(bill, {}))
  expect(titles).toEqual(['机票超标审批', '机票订单', '机票超标审批'])
  expect([titleOf({ type: '10003' }, all), titleOf(over, all)]).toEqual(['机票订单', '机票超标审批'])
  const trains = { trainChanges: true }
  expect(titleOf({ type: '10004', orderType: 'G' }, trains)).toBe('火车票改签')
})

test('the engine names who made a bill, an emergency has no reason, and a registration its person', () => {
  const labels = (bill: WaitingBill) => rowsOf(bill).map(({ label }) => label)
  const bill = { submitUserName: '李岚', submitCompanyName: '晨岭科技', orderTitle: '验收', dataType: 1 }
  // Nobody travels on these bills and no cost centre is named, so those rows are missing
  // altogether. The maker's name belongs to the application, the company to the order.
  expect(labels({ ...bill, type: '10001' })).toEqual(['制单人员', '出差事由'])
  expect(labels({ ...bill, type: '10003', isEmergency: 1 })).toEqual(['制单单位'])
  expect(labels({ type: '10018', userRegisters: { userName: '林夏', rankName: '其他员工' } })).toEqual([
    '人员姓名',
    '职级信息',
  ])
})
