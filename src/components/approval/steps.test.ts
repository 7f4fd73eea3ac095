/*
 * Feeds canned platform answers to `readSteps` and compares the groups it builds, for the own flow
 * and for the engine. Answers are spies on the API object, so a later `answer` for the same call
 * replaces the earlier one within a test. `brief` then flattens the groups to strings, and its
 * reading of `time` is what runs the getter that formats it.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import httpService from '@/api'
import { storeLoginContext } from '@/session'
import { readSteps, type StepGroup } from './steps'

vi.mock('@/api', async () => ({ default: (await import('@/api/all-calls')).allCalls }))

const answer = (call: string, data: unknown) =>
  vi.spyOn(httpService, call as 'aprvBill').mockResolvedValue({ code: 200, data, message: '' })

beforeEach(() => {
  storeLoginContext({ LoginContext: { userId: '2002', loginOrgId: '1001' } })
  // An empty setting leaves times with hours and minutes, unless a test answers otherwise.
  answer('getManagementParamValue', {})
})

const brief = (groups: StepGroup[]) =>
  groups.map(({ title, steps }) => [
    title,
    ...steps.map(({ person, state, amount, time }) =>
      [person, state, amount, time].filter(Boolean).join(' '),
    ),
  ])

test('the own flow has a group for each cost centre, in the order in which they first occur', async () => {
  const [a, b] = [
    { costCenterId: 31, costCenterName: '研发中心' },
    { costCenterId: 32, costCenterName: '市场部' },
  ]
  const aprvDate = '2031-03-03 08:05:00'
  // The third row's '31' joins the first row's 31, since ids are compared loosely; the last row
  // names no cost centre and is dropped.
  answer('getApproverLogList', [
    { ...a, aprvUserName: '王建业', state: 0 },
    { ...b, aprvUserName: '周青', state: '2', aprvDate },
    { ...a, costCenterId: '31', aprvUserName: '李岚', state: 5, aprvDate },
    { aprvUserName: '无名', state: 1 },
  ])
  const bill = { id: '51', type: '10001', source: 'travel' }
  expect(brief(await readSteps(bill))).toEqual([
    ['研发中心', '王建业 待处理', '李岚 提交 2031年03月03日\u{A0}08:05'],
    ['市场部', '周青 驳回 2031年03月03日\u{A0}08:05'],
  ])
  answer('getManagementParamValue', { paramValue: 'true' })
  expect(brief(await readSteps(bill))[1]).toEqual(['市场部', '周青 驳回 2031年03月03日'])
  vi.spyOn(httpService, 'getManagementParamValue').mockRejectedValue({ status: 0 })
  expect(brief(await readSteps(bill))[1]).toEqual(['市场部', '周青 驳回 2031年03月03日\u{A0}08:05'])
})

test('a hotel tells its price where a step does not', async () => {
  const step = { costCenterId: 31, costCenterName: '研发中心', aprvUserName: '王建业' }
  // The waiting step takes the record's 650.5, rounded to 651, over its own 700. The submission
  // has no amount and falls back to `originPrice`.
  answer('getApproverLogList', [
    { ...step, state: 0, aprvAmount: 700 },
    { ...step, state: 1, aprvAmount: 700 },
    { ...step, state: 5 },
  ])
  const record = Promise.resolve({
    userCnName: '李岚',
    newPriceWithAddPrice: 650.5,
    orderData: '{"originPrice":600}',
  })
  const [group] = brief(await readSteps({ id: '51', type: '10002', source: 'travel', record }))
  expect(group).toEqual(['研发中心', '王建业 待处理 ￥651', '王建业 同意 ￥700', '李岚 提交 ￥600'])
})

test('the engine shows the newest start first, and keeps amounts behind the opinion', async () => {
  const maker = { groupName: '申请人', userName: '李岚', taskStatus: 5, opinion: '#1200#8.5' }
  const leader = { groupName: '审批人', userName: '王建业', taskStatus: 0 }
  // Cycles are reversed, so `two` leads without a title. Its open step borrows 1200 and 8.5 from
  // the submission before it, while the rejection in `one` reads only its own opinion and shows no
  // amount.
  answer('queryAllTracesOfInstance', [
    { one: [maker, { ...leader, taskStatus: 2 }] },
    { two: [maker, leader] },
  ])
  const flight = await readSteps({ id: '51', type: '10003', source: 'qarn' })
  expect(brief(flight)).toEqual([
    ['', '审批人: 王建业 待处理 ￥1200(8.5)', '制单人(申请人): 李岚 提交 ￥1200(8.5)'],
    ['历史审批记录 - 1', '审批人: 王建业 驳回', '制单人(申请人): 李岚 提交 ￥1200(8.5)'],
  ])
})
