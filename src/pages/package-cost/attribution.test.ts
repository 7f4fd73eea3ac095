/*
 * Checks which department bears a bill and which complaint an incomplete form gets. Each case of
 * the table changes a few fields of a form that is otherwise complete.
 */
import { expect, test } from 'vitest'
import type { TravelType } from '@/api/records/parameters'
import { findMissing } from '@/components/form/rows'
import { attributionRows, bearerOf } from './attribution'

/**
 * Has no `type`, so the empty WBS is no reason for a complaint here.
 */
const complete = {
  costs: { applyId: 1 },
  costCenterName: '研发中心',
  costCenterId: 1,
  costCenterCode: 'CW1',
  isCodeTyped: false,
  wbs: '',
  wbsName: '',
  bankAccount: '6222',
  bankName: '工商银行',
  remark: '',
}
/**
 * By default this type both asks for a WBS and requires it; the cases switch off one or the other.
 */
const asking = (type: Partial<TravelType>) => ({
  type: { nameControl: '1', hasRequired: '1', ...type } as TravelType,
})

test('a bill is borne by the department of its own traveller, shared costs by the first', () => {
  const costCenterList = [
    { userId: 2003, ownCompName: '财务部' },
    { userId: 2001, ownCompName: '研发中心' },
  ]
  // With shared costs, traveller 2001 gets 财务部, the first in the list, although 研发中心 is his or her
  // own entry. Without sharing, 2002 has no entry and gets nothing.
  const bearer = (costShare: boolean, userId: string) =>
    bearerOf({ applyId: 1, costShare, costCenterList }, userId)?.ownCompName
  expect([bearer(false, '2001'), bearer(true, '2001'), bearer(false, '2002')]).toEqual([
    '研发中心',
    '财务部',
    undefined,
  ])
})

test.each([
  [{}, undefined],
  [{ costCenterName: '', costCenterId: '' }, '请选择费用归属部门'],
  [{ isCodeTyped: true, costCenterCode: '' }, '请输入费用部门编码'],
  [asking({ tabType: 'select' }), '请选择WBS'],
  [asking({ tabType: 'input' }), '请输入WBS'],
  [asking({ tabType: 'input', hasRequired: '0' }), undefined],
  [asking({ tabType: 'input', nameControl: '0' }), undefined],
  [{ bankAccount: '' }, '请输入收款账号'],
  [{ bankName: '' }, '请输入开户行'],
])('with %o: %s', (given, complaint) => {
  expect(findMissing(attributionRows, { ...complete, ...given })?.text).toBe(complaint)
})
