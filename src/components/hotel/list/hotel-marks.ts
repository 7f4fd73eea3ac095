import type { Id } from '@/api/records/common'
import type { HotelRow } from '@/api/records/hotel'
import type { MapMarker } from '@/components/map/marker-map.vue'
import { getLan } from '@/locales'
import type { Position } from '@/platform/location'
import { toBaiduMap } from '@/utils/common/coordinates'
import { inYuan } from '@/utils/money'

/** Where a hotel stands, as the map has it: suppliers tell it in the map's own system. Undefined: nobody knows. */
export function pointOf({ latitude, longitude }: { latitude?: Id; longitude?: Id }): Position | undefined {
  const point = { latitude: Number(latitude), longitude: Number(longitude) }
  return point.latitude && point.longitude ? point : undefined
}

/** Of a place that a person has chosen: those are told in the system of Chinese maps. */
export function placePointOf({ lat, lon }: { lat?: Id; lon?: Id }): Position | undefined {
  const point = pointOf({ latitude: lat, longitude: lon })
  if (!point) return undefined
  const { lng: longitude, lat: latitude } = toBaiduMap({ lng: point.longitude, lat: point.latitude })
  return { latitude, longitude }
}

/** Of those that have one. `isBare`: without name and price, for a small map. */
export const marksOf = (hotels: readonly HotelRow[], isBare = false): MapMarker[] =>
  hotels.flatMap((hotel) => {
    const point = pointOf(hotel)
    if (!point) return []
    const price = Number(hotel.lowestPrice) ? `\n${inYuan(hotel.lowestPrice)}${getLan('start')}` : ''
    return { ...point, id: hotel.hotelId, label: isBare ? undefined : hotel.hotelName + price }
  })
