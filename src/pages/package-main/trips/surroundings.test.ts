/*
 * Checks what placesOf gathers from several days: cities, stations, and the places for which
 * articles are wanted, in the order they first appear.
 */
import { expect, test } from 'vitest'
import type { TripOrder } from '@/api/records/trip'
import { placesOf } from './surroundings'

const flight = (id: number, dCityName: string, aCityName = '上海'): TripOrder => ({
  id,
  typeId: 0,
  exDataMap: { dCityName, aCityName },
})
const train = (id: number): TripOrder => ({
  id,
  typeId: 6,
  exDataMap: { takeoffPort: '北京南', landingPort: '上海虹桥' },
})

test('each place is looked up once, and broken records are passed over', () => {
  // None of these may leave a trace: a null, a trip without details, and one whose `typeId` is the
  // text '0', which the strict comparison doesn't take for a flight.
  const broken = [null, { id: 9, typeId: 0 }, { id: 10, typeId: '0', exDataMap: { aCityName: '厦门' } }]
  const days = [
    { tripOrderList: [flight(1, '北京'), flight(2, '西安'), ...(broken as TripOrder[])] },
    { tripOrderList: [flight(3, '北京'), train(4), train(5)] },
    { tripOrderList: [{ id: 6, typeId: 1, exDataMap: { aCityName: '上海' } }] },
    {},
  ]
  const { cities, stations, wanted } = placesOf(days, 7)
  expect([cities, stations]).toEqual([
    ['上海', '北京', '西安'],
    ['北京南', '上海虹桥'],
  ])
  // Flight 3 repeats flight 1 and vanishes. Trains 4 and 5 share their stations but both stay, as
  // the id is part of what is compared.
  expect(wanted.map(({ sourceType, startCity, id }) => [sourceType, startCity ?? id])).toEqual([
    [0, '北京'],
    [0, '西安'],
    [6, 4],
    [6, 5],
    [1, '上海'],
  ])
})
