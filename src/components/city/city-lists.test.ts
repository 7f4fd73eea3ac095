/*
 * Checks which list of cities abroad is used and when a trip counts as leading abroad, over a
 * mocked API whose answers the cases change. Fetched lists are kept between calls, so a case sets
 * its answer and then ends the session to have them fetched anew.
 */
import { expect, it, vi } from 'vitest'
import { endSession } from '@/session'
import { fetchCitiesAbroad, leadAbroad } from './city-lists'
import { cityKind } from './kinds'

const towns = [
  { name: '上海', code: '31' },
  { name: '昆山', parentName: '苏州', code: '3205' },
  { name: '香港', code: '81', isNationalCity: '1' },
]
const listOf = (...names: string[]) => ({
  citys: { A: names.map((cityname) => ({ cityname, citycode: cityname })) },
  hotCitys: [],
})
const flights = vi.hoisted(() => ({ abroad: undefined as object | undefined }))
const hotels = vi.hoisted(() => ({ code: 0 }))
vi.mock('@/api', () => ({
  default: {
    queryFlightCity: async ({ soruce }: { soruce?: string }) => ({
      code: 0,
      data: soruce === 'diz' ? listOf('北京') : flights.abroad,
    }),
    queryHotelCityList: async () => ({ ...hotels, data: { citys: { A: towns }, hotCitys: [] } }),
    getNationalCity: async ({ soruce }: { soruce?: string }) => ({
      code: 0,
      data: { data: soruce === 'isInternational' ? listOf('东京') : {} },
    }),
  },
}))

// Flights at home list only 北京: where the names found are all known there, or there are none, the
// list with 东京 stands in.
it.each([
  ['names cities abroad to fly to', listOf('首尔'), '首尔'],
  ['names a city and its airport alike', listOf('首尔', '首尔'), '首尔'],
  ['names those at home, whatever it is asked', listOf('北京'), '东京'],
  ['names none', { citys: {}, hotCitys: [] }, '东京'],
  ['says nothing', undefined, '东京'],
])('where a platform %s, flights abroad are found all the same', async (_, list, city) => {
  flights.abroad = list
  endSession()
  const { groups } = await fetchCitiesAbroad(cityKind.flight)
  // Matching an array checks its length too, so a second row for 首尔 would fail.
  expect(groups.flatMap(({ subList }) => subList)).toMatchObject([{ name: city, isNationalCity: '1' }])
})

// 苏州 counts as home because it is the parent of 昆山; 香港 is listed but marked, so it doesn't. Under
// 500 the same cities as in the first case count as abroad.
it.each([
  ['上海 苏州', 0, false],
  ['上海 东京', 0, true],
  ['上海 香港', 0, true],
  // No list has it: nobody is kept from it.
  ['上海 努克', 0, true],
  ['上海 苏州', 500, true],
])('whether %s lead abroad is looked up, under %i', async (cities, code, isAbroad) => {
  hotels.code = code
  endSession()
  expect(await leadAbroad(cities.split(' '))).toBe(isAbroad)
})
