/*
 * Translates between the hotel filter and the groups of a filter sheet: otherGroups builds what
 * can be chosen, otherChoices marks what is chosen already, and otherFilter turns choices back
 * into a part of the filter. All three must get the same hasTypes, or channels are offered without
 * being read back.
 */
import type { HotelZones } from '@/api/records/hotel'
import type { Choices, FilterGroup } from '@/components/booking/results/filter'
import { getLan } from '@/locales'
import { facilities } from './row-facts'
import type { HotelFilter } from '../search/search'
import { zonesIn } from './zones'

/** Brands, what a house offers, and by whose agreement it is sold. */

export function otherGroups({ brand }: HotelZones, hasTypes: boolean): FilterGroup[] {
  const brands = zonesIn(brand)
  const groups = [
    {
      name: 'brands',
      title: '酒店品牌',
      options: brands.map(({ areaId, areaName }) => ({ value: String(areaId), text: areaName })),
    },
    { name: 'facilities', title: '设施服务', options: facilities() },
    {
      name: 'channels',
      title: '酒店类型',
      options: hasTypes
        ? [
            { value: '1', text: getLan('hotel_list.tabVerticalHotelType.typeName') },
            { value: '3', text: getLan('hotel_list.hotel_type.platformRecommend') },
          ]
        : [],
    },
  ]
  // Groups without options vanish, which is how channels stay hidden when hasTypes is false.
  return groups.filter(({ options }) => options.length).map((group) => ({ ...group, isMultiple: true }))
}

/**
 * Brand ids become strings because the options carry String(areaId).
 */
export const otherChoices = ({ brands, facilities, channels }: HotelFilter, hasTypes: boolean): Choices => ({
  brands: brands.map(String),
  facilities,
  ...(hasTypes && { channels: [...channels] }),
})

/**
 * A group missing from the choices clears its filter, except channels: when they weren't on offer,
 * the earlier ones stay.
 */
export const otherFilter = (
  { brands = [], facilities = [], channels = [] }: Choices,
  before: HotelFilter,
  hasTypes: boolean,
): Partial<HotelFilter> => ({ brands, facilities, channels: hasTypes ? channels : before.channels })
