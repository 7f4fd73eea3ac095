/*
 * Builds the weather page's address and opens it; the city is encoded to survive the query string.
 */
import { pageNav } from '@/platform/navigation'

export const addressOfWeather = (cityName = '') =>
  `/src/pages/package-main/trips/weather-info/weather-info?cityName=${encodeURIComponent(cityName)}` as const

export const openWeather = (cityName?: string): Promise<void> =>
  pageNav.navigateTo({ url: addressOfWeather(cityName) })
