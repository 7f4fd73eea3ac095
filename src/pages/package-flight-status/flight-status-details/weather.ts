import { degrees, weatherIn } from '@/utils/weather'

/** "多云 12℃" for each city; a place whose weather isn't known says nothing. */
export const readWeather = (cities: (string | undefined)[]): Promise<string[]> =>
  Promise.all(cities.map((city = '') => describe(city).catch(() => '')))

async function describe(city: string): Promise<string> {
  if (!city) return ''
  const { weatherTxt = '', temperature } = await weatherIn(city, false)
  return temperature ? `${weatherTxt} ${degrees(temperature)}℃`.trim() : ''
}
