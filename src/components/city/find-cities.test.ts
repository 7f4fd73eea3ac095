/*
 * Searches one small list of cities and airports and compares full names in exact order, so
 * ranking is tested along with matching.
 */
import { expect, test } from 'vitest'
import type { City } from './city'
import { findCities, fullName, learnCities } from './find-cities'

/**
 * Both entries carry the same flightPortCode, so "pek" finds the city and its airport.
 */
const withAirport = (name: string, cityCode: string, gid: string, portName: string): City[] => [
  { name, cityCode, flightPortCode: gid, isFlightCity: true },
  { name, cityCode, flightPortCode: gid, gid, portName },
]
const cities: City[] = [
  ...withAirport('北京', 'BJS', 'PEK', '首都机场'),
  ...withAirport('上海', 'SHA', 'SHA', '虹桥机场'),
  { name: '长沙', code: '430100' },
  { name: '沙河', code: '130582', parentName: '邢台' },
  { name: '沈阳', code: '210100' },
]

test.each([
  ['沙', ['沙河', '长沙']],
  ['sh', ['上海', '上海虹桥机场', '沙河', '沈阳', '北京首都机场', '长沙']],
  ['shangh', ['上海', '上海虹桥机场']],
  ['hongqiao', ['上海虹桥机场']],
  ['pek', ['北京', '北京首都机场']],
  ['210100', ['沈阳']],
  ['沈阳市', ['沈阳']],
  ['<b>', []],
])('%s finds by name, pinyin, initials and code, the best first', async (keyword, names) => {
  // The search never calls learnCities itself, so the names are handed over beforehand.
  await learnCities(cities)
  expect(Array.from(findCities(cities, keyword), fullName)).toEqual(names)
})
