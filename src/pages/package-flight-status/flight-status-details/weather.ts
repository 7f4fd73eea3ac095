import httpService from '@/api'

/** "多云 12℃" for each city; a place whose weather isn't known says nothing. */
export const readWeather = (cities: (string | undefined)[]): Promise<string[]> =>
  Promise.all(cities.map((city = '') => weatherIn(city).catch(() => '')))

async function weatherIn(city: string): Promise<string> {
  if (!city) return ''
  const { data } = await httpService.getWeather({ city, station: false })
  const { weatherTxt = '', temperature = '' } = data ?? {}
  return temperature && `${weatherTxt} ${temperature.replaceAll('℃', '')}℃`.trim()
}
