import type { Id } from '@/api/records/common'
import type { HotelKeyword, HotelSuggestion, HotelZone } from '@/api/records/hotel'

/** What can be tapped: a zone, a brand, one of the company's own sites, or what the typed letters may mean. */
export type Entry = Partial<HotelZone> & Partial<HotelSuggestion>

const isSet = (value: unknown): value is Id => !!value && String(value) !== '0'

export const areaTypes = { brand: '200', district: '300', business: '400', hotel: '500' } as const
/** Of these, the platform wants the id alone. */
const zoneTypes: string[] = [areaTypes.brand, areaTypes.district, areaTypes.business]

/** In a group all entries are of one kind, which they needn't repeat. */
export const ofKind = (areaType: Id, entries: readonly Entry[] = []): Entry[] =>
  entries.map((entry) => ({ ...entry, areaType }))

/** Suggestions tell by the field that they fill what they are. Places have a point, and no id. */
function areaOf({ areaId, areaType, ...entry }: Entry): { areaId: Id; areaType: Id } {
  if (isSet(areaId)) return { areaId, areaType: areaType ?? '' }
  if (isSet(entry.districtZoneId)) return { areaId: entry.districtZoneId, areaType: areaTypes.district }
  if (isSet(entry.bussinessZoneId)) return { areaId: entry.bussinessZoneId, areaType: areaTypes.business }
  if (isSet(entry.hotelBrandIds)) return { areaId: entry.hotelBrandIds, areaType: areaTypes.brand }
  if (isSet(entry.hotelId)) return { areaId: entry.hotelId, areaType: areaTypes.hotel }
  return { areaId: '', areaType: '' }
}

export function keywordOf(entry: Entry, cityId: Id): HotelKeyword {
  const name = entry.areaName ?? entry.name ?? ''
  const { areaId, areaType } = areaOf(entry)
  const kind = String(areaType)
  return {
    ...entry,
    sqkey: `${cityId}${name}`,
    cityId,
    areaName: name,
    areaId,
    areaType,
    hotelName: zoneTypes.includes(kind) ? '' : name,
    keyword: name,
    type: entry.type ?? '',
    latitude: entry.latitude ?? '',
    longitude: entry.longitude ?? '',
    score: entry.score ?? '',
    districtZoneId: kind === areaTypes.district ? areaId : 0,
    bussinessZoneId: kind === areaTypes.business ? areaId : 0,
    hotelBrandIds: kind === areaTypes.brand ? areaId : '',
    hotelId: entry.hotelId ?? '',
    centerPort: kind && !zoneTypes.includes(kind) ? areaId : '',
  }
}

const TYPED = 'keyword'

/** The words themselves, whatever they mean. */
export const typedKeyword = (text: string, cityId: Id): HotelKeyword => ({
  ...keywordOf({ name: text, type: '1' }, cityId),
  sqkey: text + TYPED,
})

export const isTyped = ({ sqkey }: HotelKeyword): boolean => sqkey.endsWith(TYPED)
