import { read } from '@/api/read'
import { readCircles, readZones, zonesIn } from '@/components/hotel/list/zones'
import type { HotelCity } from '@/components/hotel/search/search'
import type { TextKey } from '@/locales'
import { byTheHour } from '@/utils/hotel/room-types'
import { loginContext } from '@/session'
import { ask } from '@/utils/asked'
import { brandsOfPlatform } from '@/utils/company-settings/hotels'
import { retryOnce } from '@/utils/retry-once'
import { readSettings } from '@/utils/settings'
import { areaTypes, ofKind, type Entry } from './keyword'

export interface Group {
  title: TextKey
  icon: string
  entries: Entry[]
}

/** Near what in a city people look for hotels. Nobody waits long for the company's own sites and the brands. */
export async function readGroups(city: HotelCity, isHourRoom: boolean): Promise<Group[]> {
  const sites = ask(() => retryOnce(() => readCircles(city, isHourRoom)))
  const ownBrands = ask(() => retryOnce(() => readBrands(byTheHour(isHourRoom))))
  const [zones] = await Promise.all([readZones(city, isHourRoom), sites.soon(), ownBrands.soon()])
  const [circles = [], brands] = [sites.data, ownBrands.data]
  const groups: Group[] = [
    {
      title: 'hotel_keywords.listGroup.work',
      icon: 'briefcase',
      entries: circles.map((circle) => ({ ...circle, areaName: circle.name })),
    },
    {
      title: 'hotel_keywords.listGroup.brand',
      icon: 'hotel',
      entries: ofKind(areaTypes.brand, brands ?? zonesIn(zones.brand?.slice(0, 1))),
    },
    {
      title: 'hotel_keywords.listGroup.district',
      icon: 'map',
      entries: ofKind(areaTypes.district, zones.district),
    },
    { title: 'hotel_keywords.listGroup.station', icon: 'plane', entries: zonesIn(zones.station) },
    {
      title: 'hotel_keywords.listGroup.business',
      icon: 'building',
      entries: ofKind(areaTypes.business, zones.business),
    },
    { title: 'hotel_keywords.listGroup.scenicSpot', icon: 'photo', entries: zonesIn(zones.scenicSpot) },
    { title: 'hotel_keywords.listGroup.university', icon: 'office', entries: zones.university ?? [] },
  ]
  return groups.filter(({ entries }) => entries.length)
}

/** Those of the person's own supplier. Undefined: the company takes the brands of the city. */
async function readBrands(byHour: { hotelRoomType?: number }): Promise<Entry[] | undefined> {
  const { isOwnList } = await readSettings({
    isOwnList: brandsOfPlatform,
  })
  if (!isOwnList) return undefined
  const brands = await read.queryHotelBandList({ supplierCode: loginContext().hotelSrc ?? '', ...byHour })
  return brands?.map(({ brandCode, brandName }) => ({ areaId: brandCode, areaName: brandName }))
}
