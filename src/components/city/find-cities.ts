import { finderOf, learnSounds } from '@/components/choice/picker-page/find-names'
import type { City } from './city'

/** An airport that stands behind its city in the list. */
export const isAirport = ({ gid, isFlightCity }: City): boolean => !!gid && !isFlightCity

/** Airports are known by their city, too: 北京首都机场. */
export const fullName = (city: City): string =>
  isAirport(city) && !city.portName?.startsWith(city.name) ? city.name + (city.portName ?? '') : city.name

const SHORTEST_CODE = 3

/** By name, pinyin, initials or code. What begins with the keyword stands before what only has it in it. */
export function findCities(cities: readonly City[], keyword: string): City[] {
  const typedCode = keyword.length < SHORTEST_CODE ? undefined : keyword.toUpperCase()
  const found = { code: [] as City[], begins: [] as City[], has: [] as City[] }
  const find = finderOf(keyword)
  for (const city of cities) {
    const { code, cityCode, flightPortCode } = city
    const isCode = typedCode && (code === typedCode || cityCode === typedCode || flightPortCode === typedCode)
    const way = isCode ? 'code' : find(fullName(city))
    if (way) found[way].push(city)
  }
  return [...found.code, ...found.begins, ...found.has]
}

export const learnCities = (cities: readonly City[]): Promise<void> => learnSounds(cities.map(fullName))
