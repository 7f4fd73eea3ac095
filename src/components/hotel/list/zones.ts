/*
 * Reads the zones and work circles of a city, offers them as groups of filter options, and
 * translates between what is ticked there and the place or radius that a search needs. Both
 * directions go through the same table of places, built anew from the surroundings at each call.
 * Options carry a place's name alone as their value, so its query has to be looked up again, and
 * the surroundings passed in should be those from which the groups were made.
 */
import { read } from '@/api/read'
import type { HotelZone, HotelZoneGroup, HotelZones, WorkCircle } from '@/api/records/hotel'
import type { Choices, FilterGroup } from '@/components/booking/results/filter'
import { getLan, textsOf } from '@/locales'
import { loginContext } from '@/session'
import { looseEqual } from '@/utils/commonUtil'
import { hasPoint, type HotelPlace } from '../search/place'
import { byTheHour } from '@/utils/hotel/room-types'
import type { HotelCity } from '../search/search'

/** What lies in a city: people look for hotels near to it. */
export interface Surroundings {
  zones: HotelZones
  circles: WorkCircle[]
}

const common = (isHourRoom?: boolean) => ({ cid: loginContext().loginOrgId, ...byTheHour(isHourRoom) })

export async function readZones(
  { cityId, districtId }: HotelCity,
  isHourRoom?: boolean,
): Promise<HotelZones> {
  // Without an answer the city counts as one without zones, so the groups simply stay empty.
  const answer = await read.queryShangQuanList({ ...common(isHourRoom), cityId, districtId })
  return answer?.data ?? {}
}

export async function readCircles(
  { cityName, districtName }: HotelCity,
  isHourRoom?: boolean,
): Promise<WorkCircle[]> {
  // An empty district name gives way to that of the city, hence || and not ??.
  const query = { ...common(isHourRoom), cityName: districtName || cityName }
  return (await read.queryWorkcircle(query)) ?? []
}

/** What the platform tells in groups, as one list. */
export const zonesIn = (groups: HotelZoneGroup[] = []): HotelZone[] =>
  groups.flatMap(({ items }) => items ?? [])

/**
 * Names the group of distances and also tells locationOf that the ticked value is a radius, not
 * the name of a place.
 */
const RADIUS = 'distance'
/**
 * Metres, kept as text because they serve as option values and as the ends of translation keys.
 */
const radii = ['500', '1000', '2000', '4000', '8000', '10000'] as const

export const circlePlace = ({ name, latitude: lat, longitude: lon }: WorkCircle): HotelPlace => ({
  name,
  query: { keyword: name, lat, lon },
})

/** Each kind of place by its name: what is looked for there, and how the platform is asked. */
function placesIn({ zones, circles }: Surroundings): Record<string, HotelPlace[]> {
  // These kinds are searched by hotel name, so their ids aren't used; a subway station may come
  // with an empty one.
  const named = (all: HotelZone[] = []) =>
    all.map(({ areaName: name }) => ({ name, query: { hotelName: name } }))
  return {
    workCircle: circles.map(circlePlace),
    xingZhengQu: (zones.district ?? []).map(({ areaName: name, areaId, districtId }) => ({
      name,
      query: { districtZoneId: areaId },
      districtId,
    })),
    hotShanQuan: (zones.business ?? []).map(({ areaName: name, areaId }) => ({
      name,
      query: { businessZoneId: areaId },
    })),
    airStation: named(zonesIn(zones.station)),
    hospital: named(zones.hospital),
    scenicSpot: named(zonesIn(zones.scenicSpot)),
    subway: named(zones.subway),
    university: named(zones.university),
  }
}

/**
 * The order is that of the groups on offer, and choiceOf takes the first kind that fits. Each name
 * has to be a key of what placesIn returns, as the lookups assert that it is there.
 */
const kinds = [
  'workCircle',
  'xingZhengQu',
  'hotShanQuan',
  'airStation',
  'hospital',
  'scenicSpot',
  'subway',
  'university',
] as const

const kindText = textsOf('hotel_list.distance_type')

/** A distance is offered around a point only. */
export function locationGroups(surroundings: Surroundings, place?: HotelPlace): FilterGroup[] {
  const places = placesIn(surroundings)
  const around: FilterGroup = {
    name: RADIUS,
    title: kindText(RADIUS),
    options: hasPoint(place)
      ? radii.map((value) => ({ value, text: getLan(`hotel_list.distance_value.${value}`) }))
      : [],
  }
  const near = kinds.map((name) => ({
    name,
    title: kindText(name),
    options: places[name]!.map((one) => ({ value: one.name, text: one.name })),
  }))
  // Groups without options are dropped, which also removes the distances where the place has no
  // point.
  return [around, ...near].filter(({ options }) => options.length)
}

export interface Location {
  place?: HotelPlace
  /** In metres. */
  radius?: number
}

export function locationOf(choices: Choices, surroundings: Surroundings, before?: HotelPlace): Location {
  // The first group with something ticked counts: { subway: [], hospital: ['A'] } gives hospital
  // and 'A'. If nothing is ticked, both stay undefined.
  const [kind, [name] = []] = Object.entries(choices).find(([, values]) => values.length) ?? []
  // A radius keeps the place chosen before as its centre: { distance: ['2000'] } becomes 2000
  // around it.
  if (kind === RADIUS) return { place: before, radius: Number(name) }
  return { place: kind ? placesIn(surroundings)[kind]?.find((one) => one.name === name) : undefined }
}

export function choiceOf({ place, radius }: Location, surroundings: Surroundings): Choices {
  // With a radius the distance is what shows as ticked, even though the location still holds its
  // place.
  if (radius) return { [RADIUS]: [String(radius)] }
  if (!place) return {}
  const places = placesIn(surroundings)
  const find = (isMeant: (one: HotelPlace) => boolean) => kinds.find((name) => places[name]!.some(isMeant))
  const hasName = ({ name }: HotelPlace) => name === place.name
  // A station and the quarter around it may have one name.
  const kind = find((one) => hasName(one) && isAskedAs(one, place)) ?? find(hasName)
  // A place that no group lists, such as a freely typed one, leaves everything unticked.
  return kind ? { [kind]: [place.name] } : {}
}

/** What was chosen on the page of keywords tells its name besides. */
const isAskedAs = ({ query }: HotelPlace, chosen: HotelPlace): boolean =>
  Object.entries(query).every(([field, value]) =>
    looseEqual(value, chosen.query[field as keyof typeof query]),
  )

/** What the bar says of it; undefined where nothing is chosen. */
export function locationName(choices: Choices): string | undefined {
  const [kind, [name] = []] = Object.entries(choices)[0] ?? []
  const radius = kind === RADIUS && radii.find((one) => one === name)
  return radius ? getLan(`hotel_list.distance_value.${radius}`) : name
}
