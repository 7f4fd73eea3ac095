import { read } from '@/api/read'
import type { ListedCity } from '@/api/records/cities'
import { Missing } from '@/api/refusal'
import { forgetOnLogout } from '@/session'
import { isOn } from '@/utils/commonUtil'
import { cityKind, type City } from './kinds'
import { idOf } from './recent-cities'

/** All cities under their initials, and those that most people go to. */
export interface CityList {
  groups: { title: string; subList: City[] }[]
  hot: City[]
}

type Source = () => Promise<CityList>

/** Other pages read one of several names of a field. The record itself gets them: to copy thousands takes a phone long. */
function complete(given: ListedCity, isAbroad?: boolean): City {
  // Where hotels are looked for, a town is a part of its city.
  const cityCode = given.cityCode ?? given.citycode ?? given.parentCode
  const cityName = given.cityName ?? given.cityname ?? given.parentName
  const name = given.name ?? given.stationName ?? cityName ?? ''
  const code = given.code ?? cityCode
  return Object.assign(
    given,
    { name, code, cityName, cityCode, city: name },
    isAbroad && { isNationalCity: '1', country: given.country ?? given.province ?? given.provinceName },
  )
}

/** Behind a city stand its airports. Where a platform leaves out what tells them apart, one row is left of them all. */
function distinct(cities: City[]): City[] {
  const seen = new Set<string>()
  return cities.filter((city) => seen.size < seen.add(`${idOf(city)},${city.code}`).size)
}

function toList(
  groups: Record<string, ListedCity[] | null> = {},
  hot: ListedCity[] = [],
  isAbroad?: boolean,
): CityList {
  return {
    groups: Object.entries(groups).flatMap(([title, cities]) =>
      cities?.length ? { title, subList: distinct(cities.map((city) => complete(city, isAbroad))) } : [],
    ),
    hot: hot.map((city) => Object.assign(complete(city, isAbroad), { parentName: '', parentCode: '' })),
  }
}

/** The lists change rarely, and people often choose two cities, one after the other. */
const kept = new Map<Source, Promise<CityList>>()
forgetOnLogout(() => kept.clear())

function keep(fetch: Source): Source {
  return () => {
    const earlier = kept.get(fetch)
    if (earlier) return earlier
    const list = fetch()
    kept.set(fetch, list)
    list.catch(() => kept.delete(fetch))
    return list
  }
}

const hotels = (cityType: 0 | 1) =>
  keep(async () => {
    const data = await read.queryHotelCityList({ cityType })
    return toList(data?.citys, data?.hotCitys, cityType === 1)
  })
const flights = (soruce?: 'diz' | 'isInternational') =>
  keep(async () => {
    const data = await read.queryFlightCity({ soruce })
    return toList(data?.citys, data?.hotCitys, soruce === 'isInternational')
  })
const stations = keep(async () => {
  const data = await read.queryTrainStationCity({})
  return toList(data?.stations, data?.hotStations)
})
const abroad = keep(async () => {
  const data = await read.getNationalCity({ soruce: 'isInternational' })
  return toList(data?.data?.citys, data?.data?.hotCitys, true)
})

const home = hotels(0)
const sources = new Map<number, Source>([
  [cityKind.flight, flights('diz')],
  [cityKind.hotel, home],
  [cityKind.hotelAbroad, hotels(1)],
  [cityKind.train, stations],
  [cityKind.any, home],
])
const otherFlights = flights()
const foreignFlights = flights('isInternational')
const namesIn = ({ groups }: CityList) =>
  new Set(groups.flatMap(({ subList }) => subList.map(({ name }) => name)))

/** Some platforms know the cities to fly to at home only, whatever they are asked, and have a list of others besides. */
const flightsAbroad = keep(async () => {
  const [found, home] = await Promise.all([
    foreignFlights().catch((failure) => {
      if (failure instanceof Missing) return toList()
      throw failure
    }),
    fetchCities(cityKind.flight),
  ])
  const known = namesIn(home)
  return [...namesIn(found)].every((name) => known.has(name)) ? abroad() : found
})

export const fetchCities = (typeId: number): Promise<CityList> => (sources.get(typeId) ?? otherFlights)()
export const fetchCitiesAbroad = (typeId: number): Promise<CityList> =>
  typeId === cityKind.flight ? flightsAbroad() : abroad()

/** Whether one of these cities lies abroad, as far as anybody knows: one that no list has may well do. */
export async function leadAbroad(cities: readonly string[]): Promise<boolean> {
  try {
    const abroad = namesIn(await fetchCitiesAbroad(cityKind.any))
    if (cities.some((name) => abroad.has(name))) return true
    const { groups, hot } = await fetchCities(cityKind.any)
    const listed = [...hot, ...groups.flatMap(({ subList }) => subList)].filter(
      // 香港, 澳门 and 台湾 may stand there only, and are marked.
      ({ isNationalCity }) => !isOn(isNationalCity),
    )
    // Of a town, a trip keeps the city.
    const home = new Set(listed.flatMap(({ name, parentName }) => [name, parentName]))
    return cities.some((name) => !home.has(name))
  } catch {
    return true
  }
}
