/*
 * Holds the clock at noon and checks both the waiting time, counted from the first step's date,
 * and that the latest step comes first.
 */
import { expect, test } from 'vitest'
import { setClock } from '@/platform/clock'
import { appealSteps } from './appeal'

// Begun days round up: 24 hours give one day, 25 hours two.
test.each([
  ['2024-05-10 11:59:01', '已停留不足一分钟'],
  ['2024-05-10 11:30:00', '已停留30分钟'],
  ['2024-05-10 09:29:30', '已停留2小时30分钟'],
  ['2024-05-09 12:00:00', '已停留1天'],
  ['2024-05-09 11:00:00', '已停留2天'],
])('an objection of %s waits: %s', (consumeConfirmDate, waited) => {
  setClock(() => Date.parse('2024-05-10T12:00+08:00'))
  const steps = appealSteps([{ flowStep: 0, consumeConfirmDate }, { flowStep: '1' }])
  expect(steps.map(({ state, organisation }) => state + organisation)).toEqual([
    `待处理${waited}`,
    '提交申诉',
  ])
})
