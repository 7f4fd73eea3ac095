/** Degrees. */
export interface Position {
  latitude: number
  longitude: number
}

/** Browsers offer it only to pages on https. */
export const canLocate = (): boolean => !!navigator.geolocation

const PATIENCE = 10_000

/**
 * Where the phone is, in the satellites' system (WGS 84) or in the one of Chinese maps (GCJ-02). Rejects when the person
 * or the browser refuses. A browser knows no address; a map vendor or the platform tells the one of a position.
 */
export async function getLocation(system: 'wgs84' | 'gcj02' = 'wgs84'): Promise<Position> {
  const { coords } = await new Promise<GeolocationPosition>((resolve, reject) => {
    // Browsers offer it only to pages on https.
    if (!navigator.geolocation) return reject(new Error('no location service'))
    navigator.geolocation.getCurrentPosition(resolve, reject, { timeout: PATIENCE, maximumAge: 60_000 })
  })
  const { latitude, longitude } = coords
  return system === 'gcj02' ? toChineseMap({ latitude, longitude }) : { latitude, longitude }
}

const AXIS = 6_378_245
const FLATTENING = 0.006693421622965943

/** Chinese maps are shifted by some hundred metres, each place by its own way. Elsewhere both systems are the same. */
export function toChineseMap({ latitude, longitude }: Position): Position {
  const isInChina = longitude > 72 && longitude < 137.8 && latitude > 0.8 && latitude < 55.8
  if (!isInChina) return { latitude, longitude }
  const [x, y] = [longitude - 105, latitude - 35]
  const wave = (value: number, period: number): number => Math.sin((value * Math.PI) / period)
  const common = (20 * wave(x, 1 / 6) + 20 * wave(x, 0.5)) * (2 / 3)
  const north =
    -100 +
    2 * x +
    3 * y +
    0.2 * y * y +
    0.1 * x * y +
    0.2 * Math.sqrt(Math.abs(x)) +
    common +
    (20 * wave(y, 1) + 40 * wave(y, 3) + 160 * wave(y, 12) + 320 * wave(y, 30)) * (2 / 3)
  const east =
    300 +
    x +
    2 * y +
    0.1 * x * x +
    0.1 * x * y +
    0.1 * Math.sqrt(Math.abs(x)) +
    common +
    (20 * wave(x, 1) + 40 * wave(x, 3) + 150 * wave(x, 12) + 300 * wave(x, 30)) * (2 / 3)
  const angle = (latitude * Math.PI) / 180
  const curve = 1 - FLATTENING * Math.sin(angle) ** 2
  const degree = Math.PI / 180
  return {
    latitude: latitude + north / (((AXIS * (1 - FLATTENING)) / curve ** 1.5) * degree),
    longitude: longitude + east / ((AXIS / Math.sqrt(curve)) * Math.cos(angle) * degree),
  }
}
