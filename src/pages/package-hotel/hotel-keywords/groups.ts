import { shallowReactive } from 'vue'
import { read } from '@/api/read'
import type { HotelZones, WorkCircle } from '@/api/records/hotel'
import { readCircles, readZones, zonesIn } from '@/components/hotel/list/zones'
import type { HotelCity } from '@/components/hotel/search/search'
import { byTheHour } from '@/utils/hotel/room-types'
import { loginContext } from '@/session'
import { ask, type Asked } from '@/utils/asked'
import { brandsOfPlatform } from '@/utils/company-settings/hotels'
import { readOwnRecord } from '@/utils/login/login-context'
import { retryOnce } from '@/utils/retry-once'
import { readSettings } from '@/utils/settings'
import { failureText } from '@/utils/tell-failure'
import { areaTypes, ofKind, type Entry } from './keyword'

const icons = {
  work: 'briefcase',
  brand: 'hotel',
  district: 'map',
  station: 'plane',
  business: 'building',
  scenicSpot: 'photo',
  university: 'office',
} as const

export interface Group {
  name: keyof typeof icons
  icon: string
  entries: readonly Entry[]
}

/** Near what in a city people look for hotels. `lacks`: why what the platform knows of the city isn't among them. */
export async function readGroups(
  city: HotelCity,
  isHourRoom: boolean,
): Promise<{ groups: readonly Group[]; lacks?: string }> {
  const sites = ask(() => retryOnce(() => readCircles(city, isHourRoom)))
  const brands = ask(() => retryOnce(() => readBrands(byTheHour(isHourRoom))))
  let zones: HotelZones = {}
  let lacks: string | undefined
  try {
    const question = retryOnce(() => readZones(city, isHourRoom))
    ;[zones] = await Promise.all([question, sites.soon(), brands.soon()])
  } catch (failure) {
    // Some cities have none. What the company has there is worth waiting for then.
    const own = await Promise.all([sites, brands].map((asked) => asked.known().catch(() => undefined)))
    if (!own.some((entries) => entries?.length)) throw failure
    lacks = failureText(failure)
  }

  const groups = shallowReactive<Group[]>([])
  const add = (name: Group['name'], entries: readonly Entry[] = []) =>
    void (entries.length && groups.push({ name, icon: icons[name], entries }))
  /** What is late joins below the others, so that nothing moves under a finger. */
  const addOnceKnown = ({ state, known }: Asked<unknown>, join: () => void) =>
    state === 'loading' ? void known().then(join, join) : join()

  const areaOf = (site: WorkCircle): Entry => ({ ...site, areaName: site.name })
  addOnceKnown(sites, () => add('work', sites.data?.map(areaOf)))
  addOnceKnown(brands, () =>
    add('brand', ofKind(areaTypes.brand, brands.data ?? zonesIn(zones.brand?.slice(0, 1)))),
  )
  add('district', ofKind(areaTypes.district, zones.district))
  add('station', zonesIn(zones.station))
  add('business', ofKind(areaTypes.business, zones.business))
  add('scenicSpot', zonesIn(zones.scenicSpot))
  add('university', zones.university)
  return { groups, lacks }
}

/** Those of the person's own supplier. Undefined: the company takes the brands of the city. */
async function readBrands(byHour: { hotelRoomType?: number }): Promise<Entry[] | undefined> {
  const { isOwnList } = await readSettings({
    isOwnList: brandsOfPlatform,
  })
  if (!isOwnList) return undefined
  // Not every platform tells it with the login.
  const supplierCode = loginContext().hotelSrc ?? (await readOwnRecord())?.hotelSrc
  const brands = await read.queryHotelBandList({ supplierCode, ...byHour })
  return brands?.map(({ brandCode, brandName }) => ({ areaId: brandCode, areaName: brandName }))
}
