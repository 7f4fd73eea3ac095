import type { Id } from '@/api/records/common'
import type { HotelKeyword, HotelQuery } from '@/api/records/hotel'

/** What in a city is looked for: a hotel, a brand, a part of the city, or whatever lies near a point. */
export interface HotelPlace {
  name: string
  query: Partial<
    Pick<
      HotelQuery,
      | 'keyword'
      | 'hotelName'
      | 'hotelId'
      | 'hotelBrandIds'
      | 'businessZoneId'
      | 'districtZoneId'
      | 'centerPort'
      | 'lat'
      | 'lon'
      | 'type'
      | 'score'
    >
  >
  /** The part of the city in which it lies, which may have a standard of its own. */
  districtId?: Id
  /** Where the person is. */
  isHere?: boolean
}

const isSet = (value: unknown): boolean => !!value && String(value) !== '0' && String(value) !== '0.0'

/** Of what was chosen on the page of keywords. Undefined where nothing was. */
export function placeOf(chosen: HotelKeyword): HotelPlace | undefined {
  const { keyword, areaName, areaId, areaType, hotelName, latitude, longitude, type, score, districtId } =
    chosen
  if (!keyword) return undefined
  const place = { name: areaName || keyword, districtId: isSet(districtId) ? districtId : undefined }
  if (isSet(areaId)) {
    const byKind: Record<string, HotelPlace['query']> = {
      200: { hotelBrandIds: areaId },
      300: { districtZoneId: areaId },
      400: { businessZoneId: areaId },
    }
    return {
      ...place,
      query: { keyword, ...(byKind[String(areaType)] ?? { hotelName, centerPort: areaId }) },
    }
  }
  if (!isSet(latitude)) return { ...place, query: { keyword, hotelName, type, score } }
  return { ...place, query: { keyword, lat: latitude, lon: longitude, type } }
}

export const hasPoint = (place?: HotelPlace): boolean => isSet(place?.query.lat)
