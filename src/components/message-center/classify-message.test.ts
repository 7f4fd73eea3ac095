/*
 * Checks kind and failure together: 机票 wins over 酒店, and 通过 in the text outweighs 失败 in the
 * headline.
 */
import { expect, test } from 'vitest'
import { classifyMessage } from './classify-message'

test.each([
  ['机票出票成功', '酒店另行通知', 'flight', false],
  ['酒店预订失败', null, 'hotel', true],
  ['出差申请审批结果', '已被驳回', 'travel', true],
  ['出差申请变更失败', '原申请已通过', 'travel', false],
  [undefined, '请及时报销', 'other', false],
])('%s, %s', (headline, text, kind, isFailure) => {
  expect(classifyMessage(headline, text)).toEqual({ kind, isFailure })
})
