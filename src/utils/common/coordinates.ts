import { globalData } from '@/global-data'

/** Degrees. */
export interface Coordinates {
  lng: number
  lat: number
}

const EARTH_RADIUS = 6_378_137
const radians = (degrees: number): number => (degrees * Math.PI) / 180

/** Metres along the surface. */
export function getDistance(lng1: number, lat1: number, lng2: number, lat2: number): number {
  const [latitude1, latitude2] = [radians(lat1), radians(lat2)]
  const h =
    Math.sin((latitude2 - latitude1) / 2) ** 2 +
    Math.cos(latitude1) * Math.cos(latitude2) * Math.sin(radians(lng2 - lng1) / 2) ** 2
  return 2 * Math.asin(Math.sqrt(h)) * EARTH_RADIUS
}

// Baidu shifts the national coordinates (GCJ-02) once more (BD-09). Where the app's own maps are Baidu's, nothing needs
// converting.
const K = (Math.PI * 3000) / 180
const isBaidu = (): boolean => globalData.location_plat_form === 'baidu'

/** GCJ-02 to BD-09. */
export const qqMapTransBMap = (lng: number | string, lat: number | string): Coordinates =>
  isBaidu() ? { lng: Number(lng), lat: Number(lat) } : toBaiduMap({ lng: Number(lng), lat: Number(lat) })

/** The same for what comes from the phone, which knows no Baidu. */
export function toBaiduMap({ lng: x, lat: y }: Coordinates): Coordinates {
  const z = Math.hypot(x, y) + 0.00002 * Math.sin(y * K)
  const theta = Math.atan2(y, x) + 0.000003 * Math.cos(x * K)
  return { lng: z * Math.cos(theta) + 0.0065, lat: z * Math.sin(theta) + 0.006 }
}

/** BD-09 to GCJ-02. */
export const bMapTransQQMap = (lng: number | string, lat: number | string): Coordinates =>
  isBaidu() ? { lng: Number(lng), lat: Number(lat) } : fromBaiduMap({ lng: Number(lng), lat: Number(lat) })

/** The same for other vendors, whichever the app's own maps are. */
export function fromBaiduMap({ lng, lat }: Coordinates): Coordinates {
  const [x, y] = [lng - 0.0065, lat - 0.006]
  const z = Math.hypot(x, y) - 0.00002 * Math.sin(y * K)
  const theta = Math.atan2(y, x) - 0.000003 * Math.cos(x * K)
  return { lng: z * Math.cos(theta), lat: z * Math.sin(theta) }
}

/** The same for a point that the app's own maps have told. */
export const fromOwnMap = (point: Coordinates): Coordinates => (isBaidu() ? fromBaiduMap(point) : point)
