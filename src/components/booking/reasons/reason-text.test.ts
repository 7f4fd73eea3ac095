/*
 * Checks that `readReason` recovers kind and text from the one string an order holds, and that it
 * undoes `writeReason`.
 */
import { expect, it } from 'vitest'
import { readReason, writeReason, type ReasonChoice } from './reason-text'

const reasons = [{ id: 1, name: '行程紧张' }]
const specialReasons = [{ id: 9, name: '重大活动保障' }]

// Only the last bracket belongs to the mark, so those around 下午 stay. A special reason no longer
// listed keeps its kind but loses its text.
it.each<[string, ReasonChoice]>([
  ['行程紧张', { kind: 'listed', text: '行程紧张' }],
  ['其它原因(会议(下午)改期)', { kind: 'other', text: '会议(下午)改期' }],
  ['其它原因( )', { kind: 'other', text: ' ' }],
  ['特殊超标原因:重大活动保障', { kind: 'special', text: '重大活动保障' }],
  ['特殊超标原因:已停用', { kind: 'special', text: undefined }],
  ['已停用', {}],
  ['', {}],
])('an order with the reason "%s" opens with it chosen', (reason, choice) => {
  expect(readReason(reason, reasons, specialReasons)).toEqual(choice)
})

it('what was chosen is found again in the text', () => {
  for (const choice of [
    { kind: 'listed', text: '行程紧张' },
    { kind: 'other', text: '会议改期' },
    { kind: 'special', text: '重大活动保障' },
  ] as const)
    expect(readReason(writeReason(choice), reasons, specialReasons)).toEqual(choice)
})
