/*
 * NEW + SELECTED is 20 and counts as changed; 12 lacks bit 2, so it doesn't contain 6.
 */
import { expect, it } from 'vitest'
import { kvxConstants } from './kvxConstants'

it('reads the flags of a record’s state', () => {
  const { NEW, SELECTED, DEFAULT, isChange, isTrue } = kvxConstants.ModelState
  expect([isChange(NEW + SELECTED), isChange(DEFAULT + SELECTED)]).toEqual([true, false])
  expect([isTrue(12, 4), isTrue(12, 12), isTrue(12, 6)]).toEqual([true, true, false])
})
