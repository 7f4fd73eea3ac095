import { expect, test } from 'vitest'
import { getNowFormatDate } from '@/utils/DateUtil'
import { contactOf, newForm, objectionTo, objectionToDays, recordOf, type TeamForm } from './form'

const complete: TeamForm = {
  ...newForm(),
  startDate: '2024-09-10',
  endDate: '2024-09-10',
  dayCount: 1,
  startCity: '北京',
  endCity: '天津',
  reason: '秋游',
  resource: '酒店',
  costDeptId: '1',
  costDeptName: '研发中心',
  ...contactOf({ userCnName: '李岚', mobilePhone: '13800002001', email: 'li.lan@example.com' }),
}

test.each<[Partial<TeamForm>, string | undefined]>([
  [{}, undefined],
  [{ startDate: '', reason: '' }, '申请日期不可为空！'],
  [{ userCount: '0', avgBudget: '很多' }, '团体人数应大于0！'],
  [{ userCount: '2.5', avgBudget: '1.5' }, '人均预算只能为整数！'],
  [{ avgBudget: '0100' }, '人均预算只能为整数！'],
  [{ userCount: '2.5' }, '团体人数只能为整数！'],
  [{ contactPhone: '' }, '联系人手机号不可为空！'],
  [{ contactPhone: '1980000200' }, '联系人手机号格式有误！'],
  [{ contactPhone: '198 0000 2001', contactMail: 'li.lan@firm.cn ' }, undefined],
  [{ contactMail: 'li.lan@example.com.' }, '联系人邮箱格式有误！'],
  [{ contactMail: '' }, undefined],
])('%o: %s', (change, objection) => {
  expect(objectionTo({ ...complete, ...change })?.text).toBe(objection)
})

test('days that are over are applied for no more, today still is', () => {
  expect(objectionToDays(complete)?.field).toBe('days')
  expect(objectionToDays({ ...complete, startDate: `${getNowFormatDate()} 00:00:00` })).toBeUndefined()
})

test('masked contacts go out whole, typed ones as they are; what the platform knows besides stays', () => {
  const stored = { id: 7, state: 3, costRule: 'x' }
  const sent = recordOf({ ...complete, contactMail: 'a@b.cn' }, 1, stored, { cid: '1001' })
  expect(sent).toMatchObject({
    id: 7,
    costRule: 'x',
    state: 1,
    contactPhone: '13800002001',
    contactMail: 'a@b.cn',
  })
})
