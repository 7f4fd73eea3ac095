import type { FlightCity } from '@/api/records/flight'
import type { Place } from '@/components/booking/city-limit'

/** A city as an application's cities are compared with it. */
export const placeOf = ({ city, cityName, code, cityCode }: FlightCity): Place => ({
  name: cityName || city,
  code: code || cityCode,
})
