import { expect, it, vi } from 'vitest'
import { endSession } from '@/session'
import { fetchCitiesAbroad } from './city-lists'
import { cityKind } from './kinds'

const listOf = (...names: string[]) => ({
  citys: { A: names.map((cityname) => ({ cityname, citycode: cityname })) },
  hotCitys: [],
})
const flights = vi.hoisted(() => ({ abroad: undefined as object | undefined }))
vi.mock('@/api', () => ({
  default: {
    queryFlightCity: async ({ soruce }: { soruce?: string }) => ({
      code: 0,
      data: soruce === 'diz' ? listOf('北京') : flights.abroad,
    }),
    getNationalCity: async ({ soruce }: { soruce?: string }) => ({
      code: 0,
      data: { data: soruce === 'isInternational' ? listOf('东京') : {} },
    }),
  },
}))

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
  expect(groups.flatMap(({ subList }) => subList)).toMatchObject([{ name: city, isNationalCity: '1' }])
})
