/*
 * Checks which notice a person gets before booking, with the API module replaced by two mocks. The
 * table starts from one complete record, spoils a field and compares the text of the gap, where no
 * gap counts as an empty text. The last test turns off a setting that findGap reads on each call.
 */
import { expect, onTestFinished, test, vi } from 'vitest'

/**
 * vi.mock is moved above the imports, so the mocks that its factory hands out have to exist by
 * then; a plain constant would not be initialised yet.
 */
const server = vi.hoisted(() => ({ isCostCenterStop: vi.fn(), getManagementParamValue: vi.fn() }))
vi.mock('@/api', () => ({ default: server }))

import { sysConfigTravel } from '@env/index'
import type { UserRecord } from '../user-record'
import { findGap } from './business'

const user: UserRecord = {
  userId: '2001',
  cid: '1001',
  mobilePhone: '13800002001',
  idNumber: '110101199003072009',
  costCenterId: '100101',
  costCenterName: '研发中心',
}

const stopped = '默认匹配的费用归属部门有变更，请重新设置费用归属部门或联系管理员处理。'
// The word "null" counts as missing, as '' and undefined do. A stopped cost centre outranks a
// missing number: with both, only its notice comes out.
test.each<[string, Partial<UserRecord>, { isStopped?: boolean; asksForNumbers?: string }, string]>([
  ['nothing', {}, {}, ''],
  ['both numbers', { mobilePhone: '', idNumber: 'null' }, {}, '请维护身份证信息与手机号信息'],
  ['the mobile number', { mobilePhone: undefined }, {}, '请维护手机号信息'],
  ['the identity number', { idNumber: '' }, {}, '请维护身份证信息'],
  ['what this company does not ask for', { idNumber: '' }, { asksForNumbers: 'TRUE' }, ''],
  ['a cost centre that still works', { idNumber: '' }, { isStopped: true }, stopped],
  ['any cost centre', { costCenterId: undefined }, { isStopped: true }, ''],
])('a person who lacks %s', async (_, change, { isStopped = false, asksForNumbers = 'true' }, gap) => {
  server.isCostCenterStop.mockResolvedValue({ code: 0, data: isStopped })
  server.getManagementParamValue.mockResolvedValue({ data: { paramValue: asksForNumbers } })
  expect((await findGap({ ...user, ...change }))?.text ?? '').toBe(gap)
})

test('where people can’t change their cost centre, the service does', async () => {
  // Registered before the change, so that the shared setting is put back even if the expectation
  // fails.
  onTestFinished(() => void (sysConfigTravel.mayChangeCostCenter = true))
  sysConfigTravel.mayChangeCostCenter = false
  server.isCostCenterStop.mockResolvedValue({ code: 0, data: true })
  expect(await findGap(user)).toEqual({
    text: '默认匹配的费用归属部门有变更，请联系客服处理',
    needsService: true,
  })
})
