/*
 * Checks the wording of each line against the real Chinese texts, so a changed translation fails
 * here as well as changed code. The rows cover the several places where a bill keeps its names,
 * and bills whose names are missing or unreadable.
 */
import { expect, test } from 'vitest'
import type { WaitingBill } from '@/api/records/approval'
import { lineOfBill, lineOfPrivateOrder } from './bill-line'

const three = [{ userCnName: '李岚' }, { userCnName: '陈屿' }, { userCnName: '何琳' }]
// Stray commas don't count: ',李岚,陈屿,' is two people. Broken `orderData` costs the line its name
// but must not throw.
test.each<[WaitingBill, string]>([
  [{ type: '10001', applyType: '2', travelApplyUsers: three }, '李岚等3人国际出差申请'],
  [{ type: '10001', applyType: 5, travelApplyUsers: [three[1]!] }, '陈屿探亲申请'],
  [{ type: '10006', passengerName: ',李岚,陈屿,' }, '李岚等2人用车申请'],
  [{ type: '10006' }, '用车申请'],
  [{ type: '10004', orderType: 'G', passengerName: '李岚' }, '李岚火车改签超标审批'],
  [{ type: '10002', orderData: '{"checkiners":[{"checkinerName":"何琳"}]}' }, '何琳酒店超标审批'],
  [{ type: '10002', orderData: 'broken' }, '酒店超标审批'],
  [{ type: '10018', userRegisters: { userName: '林夏' } }, '林夏账号注册审批'],
  [{ type: '10012', passengerName: '{"checkiners":[{"checkinerName":"何琳"}]}' }, '何琳酒店退订单审批'],
  [{ type: '99' }, ''],
])('%o reads %s', (bill, line) => expect(lineOfBill(bill)).toBe(line))

// Kinds arrive as numbers or as text, and 99 stands for one that nobody knows.
test.each([
  [0, '北京-上海机票'],
  ['1', '江畔酒店'],
  [99, '未知订单'],
])('an order of the kind %s to pay oneself reads %s', (typeId, line) => {
  expect(lineOfPrivateOrder({ id: 1, typeId, dCityName: '北京', aCityName: '上海', hotelName: '江畔' })).toBe(
    line,
  )
})
