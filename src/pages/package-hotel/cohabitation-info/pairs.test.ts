/*
 * Checks how the costs of a room are split, how a list of people becomes rooms, and which
 * objection a set of rooms meets. Rooms go through withShares first, since the percent and
 * totalStandard that the expectations rest on are set there. People are told apart by userId
 * alone.
 */
import { expect, test } from 'vitest'
import type { SharedRoom } from '@/api/records/hotel'
import { withShares } from '@/components/hotel/rooms/shared-room'
import { emptyRoom, objectionTo, pairUp } from './pairs'

const mate = (userId: number, standard?: number) => ({ userId, name: `客人${userId}`, standard })
const room = (...mates: ReturnType<typeof mate>[]): SharedRoom =>
  withShares({ ...emptyRoom(), p1: mates[0] ?? {}, p2: mates[1] ?? {} })

// 300 of 800 is 37.5 %, shown as 38 %. The other share, 62.5 %, is shown as 62 %, so that the two
// still add up to 100.
test.each([
  [300, 500, '38%', '62%'],
  [710, 290, '71%', '29%'],
  [400, 400, '50%', '50%'],
  [undefined, undefined, '50%', '50%'],
])('standards of %s and %s share a room %s to %s', (one, other, first, second) => {
  const { p1, p2 } = room(mate(1, one), mate(2, other))
  expect([p1.percent, p2.percent]).toEqual([first, second])
})

test('three people take two rooms, and the last pays alone until somebody joins', () => {
  const people = [1, 2, 3].map((userId) => ({ userId, userCnName: `客人${userId}` }))
  const rooms = pairUp(people).map(withShares)
  expect(rooms.map(({ p1, p2 }) => [p1.userId, p2.userId])).toEqual([
    [1, 2],
    [3, undefined],
  ])
  expect(rooms[1]!.p1.percent).toBe('100%')
  expect(objectionTo(rooms, {})).toBe('cohabitation.hasNotFullRoom')
})

test.each([
  ['two centres', [room(mate(1, 400), mate(3, 400))], {}, 'cohabitation.costCenterNotSame'],
  ['two centres that share all costs', [room(mate(1, 400), mate(3, 400))], { isCostShare: 1 }, undefined],
  ['one centre of several people', [room(mate(1, 400), mate(2, 500))], {}, undefined],
  [
    'rooms of different standards',
    [room(mate(1, 400), mate(2, 400)), room(mate(4, 400), mate(5, 500))],
    {},
    'cohabitation.totalStandardNotSame',
  ],
  ['no room', [], {}, 'cohabitation.totalStandardNotSame'],
])('%s', (_, rooms, application, objection) => {
  // A userId may hold several people, as '1,2', or one as a number. 4 and 5 are on neither line,
  // so both lack a centre and count as being of the same one.
  const travelApplyDetail = [
    { costCenterId: 'A', userId: '1,2' },
    { costCenterId: 'B', userId: 3 },
  ]
  expect(objectionTo(rooms, { travelApplyDetail, ...application })).toBe(objection)
})
