import { finderOf, learnSounds } from '@/components/choice/search-hits/find-names'
import { isOn } from '@/utils/commonUtil'
import type { City } from './city'

/** An airport that stands behind its city in the list. */
export const isAirport = ({ gid, isFlightCity }: City): boolean => !!gid && !isOn(isFlightCity)

/** Airports are known by their city, too: 北京首都机场. */
export const fullName = (city: City): string =>
  isAirport(city) && !city.portName?.startsWith(city.name) ? city.name + (city.portName ?? '') : city.name

const SHORTEST_CODE = 3

/** By name, pinyin, initials or code. What begins with the keyword stands before what only has it in it. */
export function* findCities(cities: readonly City[], keyword: string): Generator<City, void> {
  const typedCode = keyword.length < SHORTEST_CODE ? undefined : keyword.toUpperCase()
  const isCode = ({ code, cityCode, flightPortCode }: City): boolean =>
    code === typedCode || cityCode === typedCode || flightPortCode === typedCode
  if (typedCode) yield* cities.filter(isCode)
  // Lists have 西安, people write 西安市, too.
  const find = finderOf(keyword.replace(/^(..+)市$/, '$1'))
  const others: City[] = []
  for (const city of cities) {
    const way = find(fullName(city))
    if (!way || (typedCode && isCode(city))) continue
    if (way === 'begins') yield city
    else others.push(city)
  }
  yield* others
}

export const learnCities = (cities: readonly City[]): Promise<void> => learnSounds(cities.map(fullName))
