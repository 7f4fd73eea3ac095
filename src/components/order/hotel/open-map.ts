import { sysConfigTravel } from '@env/index'
import type { StayPlace } from '@/api/records/trip'
import { getLan } from '@/locales'
import { pageNav } from '@/platform/navigation'
import { writeStorage } from '@/platform/storage'
import { isMobileIM, qqMapTransBMap } from '@/utils/common'
import type { Coordinates } from '@/utils/common/coordinates'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { refuse } from '@/utils/gates/gate'
import { findPoint } from '@/utils/location'
import { withLoading } from '@/utils/ModalsManager'

/**
 * Shows the hotel and what lies around it. Where its order doesn't say where it is, `find` may know; else the map's vendor
 * is asked.
 */
export async function openMap(
  place: StayPlace,
  city = '',
  find?: () => Promise<Coordinates | undefined>,
): Promise<void> {
  // In this firm's messenger hotels have a map, and houses for recuperation have none.
  if (sysConfigTravel.needsMessenger && (find || !isMobileIM()))
    return void refuse({ text: getLan('feedback_index.isNotSupportKeFuOnline'), button: getLan('iKnow') })
  const { hotelId, hotelName, address = '', baiduLat, baiduLon } = place
  if (isNullOrUndefined(baiduLat)) {
    const point = await withLoading(
      async () => (await find?.().catch(() => undefined)) ?? (await findPoint(city + address)),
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
    const where = { latitude: baiduLat, longitude: baiduLon }
    writeStorage('hotelDetail', { hotelId, hotelName, address, ...where })
    writeStorage('filterParams', where)
  }
  await pageNav.navigateTo({
    url: '/src/pages/package-hotel/hotel-traffic/hotel-traffic',
    needsOpener: true,
  })
}
