/*
 * Checks which reasons the page of an order tells and in what order, and that the traveller is
 * found under either pair of names, with the paper's number masked.
 */
import { expect, test } from 'vitest'
import type { TrainOrder } from '@/api/records/train-order'
import { factsOf, trainSheet } from './sheet'

/**
 * `overproofReason` holds words and the city mark together, so it yields two facts: the words
 * without the mark, and the city restriction.
 */
const order: TrainOrder = {
  id: 1,
  applyId: 1,
  overproofReason: '标准内席位已售完 strictTrainCity',
  comfirmReason: '未乘坐',
  refundReason: '行程取消',
  changeReason: '行程变更',
  rcExplain: '会议推迟',
  orderData: '{"emergencyResaon":"现场抢修"}',
}
const [over, objection, emergency] = [
  '超标原因标准内席位已售完',
  '订单确认有异议原因未乘坐',
  '紧急预订原因现场抢修',
]
const [change, refund] = ['改签原因行程变更：会议推迟', '退票原因行程取消']
const city = '城市限订此订单超出申请单可预订城市范围'

test.each<[Parameters<typeof factsOf>[1], string[]]>([
  ['O', [over, emergency, objection, city]],
  ['G', [over, objection, emergency, change, city]],
  ['T', [refund, over, objection, emergency, city]],
  ['approver', [over, emergency, objection, refund, change, city]],
])('reasons on the page of %s', (page, expected) => {
  const read = (given: TrainOrder) => factsOf(given, page).map(({ label, text }) => label + text)
  expect(read(order)).toEqual([...expected, '备注-'])
  // With the mark alone nothing is left to tell, so the label goes too; the broken JSON must not
  // throw.
  expect(read({ ...order, overproofReason: 'strictTrainCity', orderData: '{' })).not.toContain('超标原因')
})

test.each([
  ['userCnName', 'idNumber'],
  ['userName', 'idCard'],
])('whoever has the seat is known by %s and %s', (name, paper) => {
  const passengerList = [{ [name]: '李岚', [paper]: '110101199003072009' }]
  const [passengers] = trainSheet({ ...order, orderData: JSON.stringify({ passengerList }) }).people
  // `{}` matches whatever fact comes first. Of 18 digits the first six and last two stay.
  expect(passengers).toMatchObject({
    people: [{ name: '李岚', facts: [{}, { label: '身份证', text: '110101**********09' }] }],
  })
})
