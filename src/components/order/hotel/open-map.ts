import { sysConfigTravel } from '@env/index'
import type { StayPlace } from '@/api/records/trip'
import { pointOf } from '@/components/hotel/list/hotel-marks'
import { getLan } from '@/locales'
import { pageNav } from '@/platform/navigation'
import { writeStorage } from '@/platform/storage'
import { isMobileIM, qqMapTransBMap } from '@/utils/common'
import type { Coordinates } from '@/utils/common/coordinates'
import { refuse } from '@/utils/gates/gate'
import { findPoint } from '@/utils/location'
import { withLoading } from '@/utils/ModalsManager'

/**
 * One firm has maps in its messenger only, and only of hotels for work: none of private ones, nor of houses for recuperation.
 * Who asks for another one is told so.
 */
export function hasMap(isForWork: boolean): boolean {
  const isThere = !sysConfigTravel.needsMessenger || (isForWork && isMobileIM())
  if (!isThere) refuse({ text: getLan('feedback_index.isNotSupportKeFuOnline'), button: getLan('iKnow') })
  return isThere
}

interface Question {
  isForWork?: boolean
  city?: string
  /** May know where the hotel is if its order doesn't say so; else the map's vendor is asked. */
  find?: () => Promise<Coordinates | undefined>
}

/** Shows the hotel and what lies around it. */
export async function openMap(
  place: StayPlace,
  { isForWork = true, city = '', find }: Question,
): Promise<void> {
  if (!hasMap(isForWork)) return
  const { hotelId, hotelName = '', address = '' } = place
  const where = pointOf({ latitude: place.baiduLat, longitude: place.baiduLon })
  if (!where) {
    // Of its city alone, the vendor would name the middle.
    const known = city + (address || hotelName)
    const point = await withLoading(
      async () => (await find?.().catch(() => undefined)) ?? (await findPoint(known)),
    )
    if (!point) return
    const { lat, lng } = qqMapTransBMap(point.lng, point.lat)
    writeStorage('hotelDetail', { hotelId, hotelName, address, latitude: lat, longitude: lng })
    writeStorage('filterParams', {
      latitude: point.lat,
      longitude: point.lng,
      isHotelBook: false,
      lowestTerm: 100,
    })
  } else {
    writeStorage('hotelDetail', { hotelId, hotelName, address, ...where })
    writeStorage('filterParams', where)
  }
  await pageNav.navigateTo({
    url: '/src/pages/package-hotel/hotel-traffic/hotel-traffic',
    needsOpener: true,
  })
}
