/*
 * Checks the line by which a sent opinion is listed, and when it counts as answered.
 */
import { expect, test } from 'vitest'
import { isAnswered, kindAndDay } from './sent-opinion'

const sent = { id: 1, title: '江畔酒店', content: '价格不符' }

// Codes come as text or as number: '99' and 9 are both recognised. Category '1' isn't about a
// hotel, so the day stands alone.
test.each([
  [{ category: '99', createDate: '2024-05-02 09:00:00' }, '酒店投诉 · 2024年05月02日'],
  [{ category: 9, createDate: '2024-05-02 09:00:00' }, '酒店提报 · 2024年05月02日'],
  [{ category: '1', title: '机票', createDate: '2024-05-02 09:00:00' }, '2024年05月02日'],
])('what was sent is listed by its kind and day: %o', (given, line) => {
  expect(kindAndDay({ ...sent, ...given })).toBe(line)
})

test('an answer without its time is none yet', () => {
  expect(isAnswered({ ...sent, fdContent: '已处理', fdDate: undefined })).toBe(false)
  expect(isAnswered({ ...sent, fdContent: '已处理', fdDate: '2024-05-03 10:00:00' })).toBe(true)
})
