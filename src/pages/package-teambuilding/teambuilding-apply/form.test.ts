/*
 * Covers the form's objections and their order, the checks that a draft may fail on a later day,
 * and the record that is sent. The server and the confirm dialog are replaced, so nothing leaves
 * the test.
 */
import { expect, test, vi } from 'vitest'

/**
 * Hoisted because vi.mock is moved above the imports, and its factory needs this object by then.
 */
const server = vi.hoisted(() => ({
  isCostCenterStop: async ({ id }: { id: string }) => ({ data: id === 'closed' }),
}))
vi.mock('@/api', () => ({ default: server }))

import { firstObjection } from '@/components/form/checks'
import { addDay, getNowFormatDate } from '@/utils/DateUtil'
import { modal } from '@/utils/ModalsManager'
import { contactOf, lapsingSteps, newForm, objectionTo, recordOf, type TeamForm } from './form'

/**
 * contactOf comes last, so its masked contacts and their originals replace the blanks of newForm.
 */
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

// Rows with two faults pin the order: with 2.5 people and a budget of 1.5, the budget is named
// first, though its field comes second.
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

test.each<[string, Partial<TeamForm>, field?: string]>([
  ['that begins today', {}],
  ['whose first day is over', { startDate: addDay(getNowFormatDate(), -1) }, 'days'],
  ['whose department was closed', { costDeptId: 'closed' }, 'costDept'],
])('a draft %s', async (_, change, field) => {
  // Any question is answered with cancel, so no check waits for a person.
  vi.spyOn(modal, 'showConfirm').mockResolvedValue({ confirm: false, cancel: true })
  const form = { ...complete, startDate: getNowFormatDate(), endDate: getNowFormatDate(), ...change }
  const objection = await firstObjection(form, lapsingSteps)
  expect(objection && (objection as { field?: string }).field).toBe(field)
})

// The stored state 3 gives way to the 1 passed in, while id and costRule survive.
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
