/*
 * Loads the countries and groups those that match a keyword into titled, sorted sections.
 */
import { read } from '@/api/read'
import type { Country } from '@/api/records/profile'

export const getCountryList = async (): Promise<Country[]> => (await read.getCountryList({})) ?? []

/** The countries whose names contain the keyword, under their initials. */
export function filterCountry(countries: readonly Country[], keyword: string) {
  // An empty keyword keeps every country, and an initial without a match gets no section.
  const groups = new Map<string, Country[]>()
  for (const country of countries) {
    if (!country.name.includes(keyword)) continue
    // Countries without an initial share the section '#'.
    const initial = country.firstLetter || '#'
    groups.set(initial, [...(groups.get(initial) ?? []), country])
  }
  return Array.from(groups, ([title, subList]) => ({ title, subList })).sort((a, b) =>
    a.title.localeCompare(b.title),
  )
}
