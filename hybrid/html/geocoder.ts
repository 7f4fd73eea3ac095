/*
 * Takes a question from the parent window, passes it to the vendor it names and posts back an
 * `answer`. A question with a `point` goes to `addressOf`, another one to `pointOf` with its
 * `text`. `fromGaode` and `fromBaidu` bring the vendors' addresses to common field names, so the
 * asker needn't know who answered. Nothing found is an answer whose `found` is undefined, while an
 * error comes as `failure`.
 */
import { maps } from '@env/maps'
import { jsonp } from '@/platform/jsonp'
import { loadBaidu, loadGaode, tellApp, type BaiduAddress, type GaodeAddress, type LngLat } from '../vendors'

/** Asks a map vendor what lies at a point, or where an address is. It answers one question, and then it can go. */
const vendors = {
  gaode: {
    async addressOf({ lng, lat }: LngLat) {
      const { Geocoder } = await loadGaode(maps.gaode.key)
      return new Promise((resolve) =>
        new Geocoder({ extensions: 'all' }).getAddress([lng, lat], (status, { regeocode = {} }) => {
          const { formattedAddress: text, addressComponent, pois } = regeocode
          // This is built before the status is checked, so it must bear a missing `regeocode`:
          // `fromGaode` then falls back to its empty default.
          const address = { ...fromGaode(addressComponent), poiName: pois?.[0]?.name }
          resolve(status === 'complete' ? { text, address } : undefined)
        }),
      )
    },
    // What stands before the first 市 narrows the search: 上海市浦东新区 gives 上海. An address without that
    // character is passed whole as the city.
    async pointOf(address: string) {
      const { Geocoder } = await loadGaode(maps.gaode.key)
      return new Promise((resolve) =>
        new Geocoder({ city: address.split('市')[0]! }).getLocation(address, (status, { geocodes }) => {
          const { lng, lat } = (status === 'complete' && geocodes?.[0]?.location) || {}
          // Compared with undefined, because a longitude of 0 is a valid find.
          resolve(lng === undefined ? undefined : { lng, lat })
        }),
      )
    },
  },
  baidu: {
    async addressOf({ lng, lat }: LngLat) {
      const { Geocoder, Point } = await loadBaidu()
      return new Promise((resolve) =>
        new Geocoder().getLocation(new Point(lng, lat), (found) => {
          if (!found) return resolve(undefined)
          const poiName = found.surroundingPois?.[0]?.title
          resolve({ text: found.address, address: { ...fromBaidu(found.addressComponents), poiName } })
        }),
      )
    },
    async pointOf(address: string) {
      const { Geocoder } = await loadBaidu()
      // The split removes 市, and it is put back here: 上海市浦东新区 gives 上海市.
      const city = `${address.split('市')[0]}市`
      return new Promise((resolve) =>
        new Geocoder().getPoint(
          address,
          (point) => resolve(point ? { lng: point.lng, lat: point.lat } : undefined),
          city,
        ),
      )
    },
  },
  /** Inside a host app, whose positions are Baidu's already. */
  baiduService: {
    async addressOf({ lng, lat }: LngLat) {
      const { service, serviceKey } = maps.baidu
      // This service takes the latitude first, unlike the `Geocoder` calls above.
      const query = `ak=${serviceKey}&output=json&coordtype=bd09ll&location=${lat},${lng}`
      const { result } = await jsonp<{ result?: ServiceAnswer }>(`${service}/reverse_geocoding/v3/?${query}`)
      if (!result?.location) return undefined
      const { province, city, street, street_number: streetNumber, district } = result.addressComponent ?? {}
      return {
        text: result.formatted_address,
        address: {
          ...fromBaidu({ province, city, street, streetNumber, district }),
          cityCode: result.cityCode,
        },
        point: { lng: result.location.lng ?? 0, lat: result.location.lat ?? 0 },
      }
    },
    // This vendor looks up points only; a question by text is answered as not found.
    pointOf: async () => undefined,
  },
}

interface ServiceAnswer {
  formatted_address?: string
  addressComponent?: BaiduAddress & { street_number?: string }
  location?: Partial<LngLat>
  cityCode?: number | string
}

function fromGaode({ city, citycode, street, streetNumber, ...rest }: GaodeAddress = {}) {
  // The number comes either as an object with its own street or as plain text beside `street`;
  // both end up in one shape.
  const number = typeof streetNumber === 'object' ? streetNumber : { street, number: streetNumber }
  return {
    country: rest.country,
    province: rest.province,
    city: typeof city === 'string' && city ? city : rest.province,
    district: rest.district,
    street: number.street,
    streetNum: number.number,
    cityCode: citycode,
  }
}

/**
 * An empty `city` falls back to the province, as in `fromGaode`; there is no city code here, so
 * `baiduService` adds its own.
 */
const fromBaidu = ({ country, province, city, district, street, streetNumber }: BaiduAddress = {}) => ({
  country,
  province,
  city: city || province,
  district,
  street,
  streetNum: streetNumber,
})

interface Question {
  vendor: keyof typeof vendors
  point?: LngLat
  text?: string
}

addEventListener('message', async ({ source, data }: MessageEvent<Question>) => {
  // Messages from other windows, without data or with an unknown vendor are dropped without an
  // answer.
  if (source !== parent || !Object.hasOwn(vendors, data?.vendor)) return
  const { addressOf, pointOf } = vendors[data.vendor]
  try {
    const found = await (data.point ? addressOf(data.point) : pointOf(data.text ?? ''))
    // The answer doesn't name its question, so the asker should have only one open at a time.
    tellApp({ action: 'answer', found })
  } catch (error) {
    tellApp({ action: 'answer', failure: String(error) })
  }
})
tellApp({ action: 'ready' })
