/*
 * Checks which trip nextTrip puts first, and how nearestFirst sorts applications, with the clock
 * set to 15:00 on 10 May 2026. Most rows set a trip against that moment, and undefined means that
 * none is left to show.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { TripOrder } from '@/api/records/trip'
import { setClock } from '@/platform/clock'
import { nearestFirst } from '../applications/nearest-first'
import { nextTrip } from './next-trip'

beforeAll(() => setClock(new Date(2026, 4, 10, 15)))
afterAll(() => setClock())

const [flight, hotel] = [0, 1]
const trip = (
  id: string,
  typeId: number,
  startDate: string,
  startTime: string,
  more: Partial<TripOrder> = {},
) => ({ id, typeId, startDate, endDate: startDate, startTime, endTime: startTime, ...more }) as TripOrder

/**
 * Began yesterday, so it ranks behind any journey up to tomorrow, 11 May. A flight on the 12th is
 * not near yet, and the stay leads again.
 */
const stay = trip('stay', hotel, '2026-05-09', '', { endDate: '2026-05-12' })
const night = { endDate: '2026-05-10', endTime: '16:30' }
/**
 * By the arrival time of 08:30 both flights with these values would be over at 15:00. By their
 * 11.5 hours in the air, the one leaving at 13:00 lasts until 00:30, and the one leaving at 03:00
 * ended at 14:30.
 */
const overPacific = { endTime: '08:30', timeDesc: '11小时30分', exDataMap: { isInternational: 1 } }
/**
 * A landing outweighs the timetable: the flight is over although its hour, 16:00, is still ahead.
 */
const landed = { flightStatus: '到达' }
// A live status that isn't cancelled adds 24 hours to the end. The late flight of 13:00 today thus
// stays, while the one of 8 May ran out at 13:00 on the 9th. A cancelled one gets no such
// extension.
test.each<[string, (TripOrder | null)[], string | undefined]>([
  [
    'the way there, before the room',
    [trip('room', hotel, '2026-05-11', ''), trip('way', flight, '2026-05-11', '09:00')],
    'way',
  ],
  ['the way home, during a stay', [stay, trip('home', flight, '2026-05-11', '18:00')], 'home'],
  ['the stay, while nothing else is near', [stay, trip('later', flight, '2026-05-12', '18:00')], 'stay'],
  [
    'a flight that is late',
    [
      stay,
      trip('late', flight, '2026-05-10', '13:00', { flightDynamicsInformation: { flightStatus: '延误' } }),
    ],
    'late',
  ],
  [
    'nothing of a flight of which nobody has heard for days',
    [trip('old', flight, '2026-05-08', '13:00', { flightDynamicsInformation: { flightStatus: '计划' } })],
    undefined,
  ],
  ['a train that left last evening', [trip('night', 6, '2026-05-09', '21:00', night)], 'night'],
  ['a flight to where it is earlier', [trip('west', flight, '2026-05-10', '13:00', overPacific)], 'west'],
  [
    'nothing once such a flight has landed',
    [trip('west', flight, '2026-05-10', '03:00', overPacific)],
    undefined,
  ],
  [
    'nothing after a landing',
    [trip('over', flight, '2026-05-10', '16:00', { flightDynamicsInformation: landed })],
    undefined,
  ],
  [
    'nothing after the hour of a flight that was cancelled',
    [trip('off', flight, '2026-05-10', '14:00', { flightDynamicsInformation: { flightStatus: '取消' } })],
    undefined,
  ],
  ['nothing of what is broken, or of another kind', [null, trip('car', 7, '2026-05-10', '16:00')], undefined],
])('next comes %s', (_, trips, id) => {
  // The empty first day stands for one without a list of orders, which must not break the search.
  expect(nextTrip([{}, { tripOrderList: trips as TripOrder[] }])?.id).toBe(id)
})

test('applications: the trip under way leads, those that are over follow', () => {
  const days = [
    ['2026-05-01', '2026-05-02'],
    ['2026-06-01', '2026-06-02'],
    ['2026-05-05', '2026-05-06'],
    ['2026-05-09', '2026-05-10 18:00:00'],
  ]
  // The ids are the places in the list above. Trip 3 ends today and so isn't over; 1 is ahead; of
  // the past ones, 2 began later than 0 and comes first.
  const sorted = nearestFirst(days.map(([startDate, endDate], id) => ({ id, startDate, endDate })))
  expect(sorted.map(({ id }) => id)).toEqual([3, 1, 2, 0])
})
