/*
 * Checks on hand-made guests how `roomsOf` bars single rooms and adds up standards, and how
 * `lowestStandard` passes over rooms without one.
 */
import { expect, it, vi } from 'vitest'
import { lowestStandard, roomsOf } from './rooms'

// Vitest hoists this above the imports, so it holds before `./rooms` is loaded.
vi.mock('@/api', () => ({ default: {} }))

const guests = [
  { userId: 1, hotelsStandard: '350.1', creditFraction: 4, applyState: '2' },
  { userId: 2, hotelsStandard: 500.2, creditFraction: 5, applyState: 2 },
  { userId: 3, creditFraction: 4, applyState: 1 },
]
/**
 * The second id is a string, so a pair finds its guest only by loose comparison.
 */
const pair = (one: number, other: number) => ({
  p1: { userId: one, name: '甲' },
  p2: { userId: String(other) },
})

it('only who lacks credit under control, while the application is in review, cannot be chosen', () => {
  const disabled = (hasControl: boolean) =>
    roomsOf(guests, undefined, hasControl).map((room) => room.isDisabled)
  expect([disabled(true), disabled(false)]).toEqual([
    [true, false, false],
    [false, false, false],
  ])
})

it('the lowest standard is that of the rooms of which it is known', () => {
  expect(lowestStandard(roomsOf(guests, undefined, false))).toBe(350.1)
  // 350.1 + 500.2 gives 850.3; guest 3 has no standard and nobody is guest 9, so those sums stay
  // undefined.
  const pairs = roomsOf(guests, [pair(1, 2), pair(2, 3), pair(2, 9)], true)
  expect(pairs.map(({ standard }) => standard)).toEqual([850.3, undefined, undefined])
  expect([lowestStandard(pairs), lowestStandard(pairs.slice(1))]).toEqual([850.3, undefined])
})
