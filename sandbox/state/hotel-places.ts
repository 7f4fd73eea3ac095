import { cities as mapped, districts, pointOf, type LngLat } from '../maps/world.ts'
import { places } from './cities.ts'
import { dice } from './flights.ts'

/** Cities with hotels, and what people look for a hotel near to. The map vendors know the same places at the same points. */

export interface HotelCity {
  code: string
  name: string
  towns: { code: string; name: string }[]
}

const cities: HotelCity[] = []
for (const { name, code, parentCode } of places) {
  if (parentCode) cities.at(-1)!.towns.push({ name, code })
  else cities.push({ name, code, towns: [] })
}
const byId = new Map(
  cities.flatMap((city) => [city.code, ...city.towns.map(({ code }) => code)].map((id) => [id, city])),
)

/** A town finds the city that it belongs to. Who comes from an application may know only the city's name. */
export const findHotelCity = (id: unknown, name?: unknown): HotelCity | undefined =>
  byId.get(String(id)) ?? cities.find((city) => city.name === String(name ?? '').replace(/市$/, ''))

export const citiesNamed = (name: string): HotelCity[] =>
  cities.filter((city) => !!name && (name.startsWith(city.name) || city.name.startsWith(name)))

/** The dice give neighbouring numbers to neighbouring ids: here each hotel is another. */
export const scattered = (id: string): number => (dice(id) * 7919) % 9973

// ---- where things are, as the Chinese maps have it (GCJ-02) ----

/** Smaller cities lie somewhere round the capital of their province, the first in the list. */
function centerOf({ name, code }: HotelCity): LngLat {
  const known = mapped.find((city) => city.name === name)
  if (known) return known.center
  const capital = cities.find((city) => city.code.slice(0, 2) === code.slice(0, 2))!
  const { lng, lat } = mapped.find((city) => city.name === capital.name)!.center
  return { lng: lng + (dice(name) % 100) / 100 - 0.5, lat: lat + (dice(code) % 100) / 100 - 0.5 }
}

export function pointIn(city: HotelCity, name: string): LngLat {
  const { lng, lat } = centerOf(city)
  const known = mapped.some((one) => one.name === city.name) ? pointOf(city.name + name) : undefined
  return (
    known ?? {
      lng: lng + (dice(name) % 100) / 1000 - 0.05,
      lat: lat + (dice(`${name}北`) % 80) / 1000 - 0.04,
    }
  )
}

const METRES = 111_320

export const metresBetween = (a: LngLat, b: LngLat): number =>
  Math.round(Math.hypot((a.lng - b.lng) * Math.cos((a.lat * Math.PI) / 180), a.lat - b.lat) * METRES)

/** Suppliers of hotels tell positions by the other vendor's grid (BD-09). */
export function onBaidu({ lng, lat }: LngLat): LngLat {
  const turn = (Math.PI * 3000) / 180
  const distance = Math.hypot(lng, lat) + 0.00002 * Math.sin(lat * turn)
  const angle = Math.atan2(lat, lng) + 0.000003 * Math.cos(lng * turn)
  const rounded = (value: number): number => Number(value.toFixed(6))
  return {
    lng: rounded(distance * Math.cos(angle) + 0.0065),
    lat: rounded(distance * Math.sin(angle) + 0.006),
  }
}

// ---- zones and places ----

export interface Zone {
  areaId: string
  areaName: string
  areaType: string
  districtId: string
}

/** The kinds by which a search names what it looks for. */
export const areaType = { brand: '200', district: '300', business: '400', place: '600' } as const

const businessZones = ['市中心', '会展中心', '火车站', '科技园', '大学城', '滨江']

/** `type`: what a suggestion calls this kind of place. */
const sights = {
  airport: { type: '12', names: ['机场'] },
  station: { type: '12', names: ['火车站', '客运站'] },
  hospital: { type: '8', names: ['人民医院', '中医院'] },
  scenicSpot: { type: '10', names: ['老城', '植物园'] },
  museum: { type: '10', names: ['博物馆', '美术馆'] },
  subway: { type: '11', names: ['市民广场站', '会展中心站', '科技园站'] },
  university: { type: '9', names: ['大学', '理工大学'] },
}
type PlaceKind = keyof typeof sights

const idIn = (city: HotelCity, group: number, at: number): string => `${city.code}${group}${at + 1}`

/** Towns count as districts of their city. */
export const districtsOf = (city: HotelCity): Zone[] =>
  [...districts.map((name, at) => ({ code: idIn(city, 1, at), name })), ...city.towns].map(
    ({ code, name }) => ({
      areaId: code,
      areaName: name,
      areaType: areaType.district,
      districtId: code,
    }),
  )

export const businessZonesOf = (city: HotelCity): Zone[] =>
  businessZones.map((areaName, at) => ({
    areaId: idIn(city, 2, at),
    areaName,
    areaType: areaType.business,
    districtId: idIn(city, 1, at % districts.length),
  }))

export interface Place extends Zone {
  type: string
  kind: PlaceKind
  point: LngLat
}

export const placesOf = (city: HotelCity): Place[] =>
  Object.entries(sights).flatMap(([kind, { type, names }], group) =>
    names.map((name, at) => ({
      areaId: idIn(city, 3 + group, at),
      areaName: city.name + name,
      areaType: areaType.place,
      districtId: '',
      type,
      kind: kind as PlaceKind,
      point: pointIn(city, name),
    })),
  )

/** This district is dear, so more is allowed there. */
export const isDearDistrict = (districtId: unknown): boolean => {
  const city = byId.get(String(districtId).slice(0, 6))
  return !!city && idIn(city, 1, districts.indexOf('高新区')) === String(districtId)
}
