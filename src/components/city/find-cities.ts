import { beginsWith, findByName, learnSounds } from '@/components/choice/picker-page/find-names'
import type { City } from './city'

/** An airport that stands behind its city in the list. */
export const isAirport = ({ gid, isFlightCity }: City): boolean => !!gid && !isFlightCity

/** Airports are known by their city, too: 北京首都机场. */
export const fullName = (city: City): string =>
  isAirport(city) && !city.portName?.startsWith(city.name) ? city.name + (city.portName ?? '') : city.name

const SHORTEST_CODE = 3

const hasCode = ({ code, cityCode, flightPortCode }: City, typed: string): boolean =>
  [code, cityCode, flightPortCode].some((one) => String(one) === typed)

/** By name, pinyin, initials or code. What begins with the keyword stands before what only has it in it. */
export function findCities(cities: readonly City[], keyword: string): City[] {
  const code = keyword.toUpperCase()
  const byCode = code.length < SHORTEST_CODE ? [] : cities.filter((city) => hasCode(city, code))
  const byName = findByName(cities, keyword, fullName).filter((city) => !byCode.includes(city))
  const ranked: City[][] = [byCode, [], []]
  for (const city of byName) ranked[beginsWith(fullName(city), keyword) ? 1 : 2]!.push(city)
  return ranked.flat()
}

export const learnCities = (cities: readonly City[]): Promise<void> => learnSounds(cities.map(fullName))
