/*
 * Feeds `conflictsIn` the two answers of the platform, orders to the same place and orders at the
 * same time, and checks which questions come out and in which order. It also covers the ways out
 * of asking: a refusal, a changed ticket that meets only itself, and a platform that hasn't
 * looked.
 */
import { expect, it } from 'vitest'
import { conflictsIn } from './conflicts'

/**
 * The ids mix numbers and strings because they are compared loosely. The train's data can't be
 * parsed, which must not keep it from being listed.
 */
const flight = { id: 1, typeId: 0, orderData: '{"takeoffTime":"09:00","landingTime":"11:00"}' }
const train = { id: '2', typeId: 6, orderData: 'damaged' }
const there = (...data: object[]) => ({ returnCode: '0001', data: data as never })
const then = (...data: object[]) => ({ code: '0001', data: data as never })

// Overlapping orders are asked about first. The same place is asked about only if it brings an
// order that isn't among them: in the last row the train does, and then both orders are shown
// again.
it.each([
  ['nothing', { returnCode: '0000' }, { code: '0000' }, []],
  ['the same place', there(flight), null, [['1', [1], []]]],
  ['the same time', null, then(flight, train), [['2', [1], ['2']]]],
  ['one order at both', there(flight), then({ ...flight, id: '1' }), [['2', ['1'], []]]],
  [
    'another one there',
    there(flight, train),
    then(flight),
    [
      ['2', [1], []],
      ['1', [1], ['2']],
    ],
  ],
])('orders that collide by %s are asked about in turn', (_, city, time, expected) => {
  const { refusal, questions } = conflictsIn(city, time)
  expect(refusal).toBeUndefined()
  expect(
    questions.map(({ kind, flights, trains }) => [
      kind,
      flights.map(({ id }) => id),
      trains.map(({ id }) => id),
    ]),
  ).toEqual(expected)
})

it('a ticket that is changed collides with others only', () => {
  expect(conflictsIn(there(flight), then(flight), '1').questions).toEqual([])
  expect(conflictsIn(there(flight, train), then(flight), '1').questions).toMatchObject([
    { kind: '1', flights: [] },
  ])
})

it('tells when an order flies, and why another is impossible', () => {
  expect(conflictsIn(there(flight), null).questions[0]!.flights[0]).toMatchObject({ takeoffTime: '09:00' })
  // A refusal ends it: the flight at the same time brings no question any more.
  expect(conflictsIn({ returnCode: '5001', message: '已订三张' }, then(flight))).toEqual({
    refusal: '已订三张',
    questions: [],
  })
})

it('a platform that is too busy to look has not said that nothing collides', () => {
  const busy = { code: '1', message: '服务繁忙' }
  const refused = expect.objectContaining({ reason: busy.message })
  expect(() => conflictsIn(busy, null)).toThrow(refused)
  // Either answer alone is enough to throw, while the null beside it passes as one that found
  // nothing.
  expect(() => conflictsIn(null, busy)).toThrow(refused)
})
