/*
 * Builds the lists of places from which a traveller chooses: cities with hotels, cities with
 * airports, and stations. Each list is put together from the static data at its first request and
 * kept from then on. The results share one form, a record grouped by initial plus a separate list
 * of popular entries, though field names differ from list to list. The handlers merely choose
 * between the home and the foreign list.
 */
import { pinyin } from 'pinyin-pro'
import type { Area } from '../area.ts'
import { abroad } from '../data/abroad.ts'
import { inPieces, places } from '../state/cities.ts'
import { airports } from '../state/flights.ts'
import { stations } from '../state/stations.ts'

/** Lists are made when somebody asks first, and are the same for all. */
function once<T>(make: () => T): () => T {
  // Filled by the first call; later calls return the very same object, so nobody may change a list
  // they receive.
  let made: T | undefined
  return () => (made ??= make())
}

/**
 * Takes the first letter of the first syllable: 北京 gives 'B'.
 */
const initialOf = (name: string): string =>
  pinyin(name, { pattern: 'first', toneType: 'none', type: 'array' })[0]!.toUpperCase()

/** Under their initials, as clients show them. */
function byInitial<City>(cities: City[], nameOf: (city: City) => string): Record<string, City[]> {
  // Within a group the cities keep the order in which they come in. Callers rely on this, both for
  // towns after cities and for airports right behind their city.
  const groups: Record<string, City[]> = {}
  for (const city of cities) (groups[initialOf(nameOf(city))] ??= []).push(city)
  return Object.fromEntries(Object.entries(groups).toSorted(([a], [b]) => a.localeCompare(b)))
}

// ---- cities to travel to, and to stay in ----

const hotHome = [
  '北京',
  '上海',
  '广州',
  '深圳',
  '杭州',
  '成都',
  '重庆',
  '西安',
  '昆明',
  '南京',
  '武汉',
  '厦门',
]

const homeCities = once(() => {
  // A place with a parentName counts as a town, type 1, and gets its own code as districtZoneId;
  // the rest are type 0.
  const cities = places.map((place) =>
    place.parentName ? { ...place, type: 1, districtZoneId: place.code } : { ...place, type: 0 },
  )
  // The popular cities follow the order of hotHome. Each name there must exist in places, or an
  // undefined entry ends up in the list.
  const hotCitys = hotHome.map((name) => cities.find((city) => city.name === name)!)
  // Under each initial the towns come last.
  const sorted = cities.toSorted((a, b) => a.type - b.type)
  return { citys: byInitial(sorted, ({ name }) => name), hotCitys }
})

const hotAbroad = ['香港', '东京', '首尔', '新加坡', '曼谷', '伦敦', '巴黎', '纽约']

/**
 * Each country's data is read four values at a time, as name, code, port and portName; eight
 * values make two cities.
 */
const placesAbroad = once(() =>
  Object.entries(abroad).flatMap(([country, cities]) =>
    inPieces(cities, 4).map(([name = '', code = '', port = '', portName = '']) => ({
      country,
      name,
      code,
      port,
      portName,
    })),
  ),
)
const isHotAbroad = ({ name }: { name: string }): boolean => hotAbroad.includes(name)

const hotelsAbroad = once(() => {
  const cities = placesAbroad().map(({ name, code, country }) => ({ name, code, country, type: 0 }))
  return { citys: byInitial(cities, ({ name }) => name), hotCitys: cities.filter(isHotAbroad) }
})

/** This list, which is an older one, spells its fields in a way of its own. */
const nationalCities = once(() => {
  const cities = placesAbroad().map(({ name, code, country }) => ({
    cityname: name,
    citycode: code,
    cityid: code,
    province: country,
    provinceName: country,
    country,
    isNationalCity: '1',
  }))
  const hotCitys = cities.filter(({ cityname }) => hotAbroad.includes(cityname))
  return { citys: byInitial(cities, ({ cityname }) => cityname), hotCitys }
})

// ---- cities to fly to: each is followed by its airports ----

interface Port {
  name: string
  code: string
  port: string
  portName: string
  country?: string
}

/**
 * Turns each port into two neighbouring entries, first the city and then its airport. Both carry
 * the same cityName, so they fall under the same initial.
 */
function withAirports(ports: Port[], hot: string[]) {
  const cities = ports.flatMap(({ name, code, port, portName, country }) => {
    const city = { cityName: name, cityCode: code, reCityCode: code, flightPortCode: port, country }
    return [
      { ...city, isFlightCity: true },
      { ...city, gid: port, portName },
    ]
  })
  // The airport entries bear the city's name too; without the test for isFlightCity each popular
  // city would appear a second time as its airport.
  const hotCitys = cities.filter((city) => 'isFlightCity' in city && hot.includes(city.cityName))
  return { citys: byInitial(cities, ({ cityName }) => cityName), hotCitys }
}

const flightCities = once(() =>
  withAirports(
    airports.map(({ city, cityCode, port, portName }) => ({ name: city, code: cityCode, port, portName })),
    hotHome,
  ),
)
const flightCitiesAbroad = once(() => withAirports(placesAbroad(), hotAbroad))

// ---- stations ----

const stationList = once(() => {
  // A station is hot only if it has isCity set and its name is in hotHome; an ordinary station in
  // a popular city gets 0.
  const listed = stations.map(({ name: stationName, code, cityCode, isCity }) => ({
    stationName,
    code,
    cityCode,
    isCity,
    is_hot: isCity && hotHome.includes(stationName) ? 1 : 0,
  }))
  const hotStations = listed.filter((station) => station.is_hot)
  return { stations: byInitial(listed, ({ stationName }) => stationName), hotStations }
})

/** Where people travel to, by what takes them there. */
export const cities: Area = {
  members: {
    '/travel/hotel/queryHotelCityList': (query: { cityType?: number } | undefined) =>
      query?.cityType ? hotelsAbroad() : homeCities(),
    /** The body is a bare word. */
    '/travel/flight/queryFlightCity': (kind?: string) =>
      kind === 'isInternational' ? flightCitiesAbroad() : flightCities(),
    '/travel/flight/getNationalCity': (kind?: string) => ({
      code: 0,
      data: kind === 'isInternational' ? nationalCities() : {},
    }),
    '/travel/train/queryTrainStationCity': stationList,
  },
}
