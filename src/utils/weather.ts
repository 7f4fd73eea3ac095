import { read } from '@/api/read'
import { remember } from './remember'

const HALF_HOUR = 30 * 60_000

/** What the weather is like by now: in a city, or in the one where a station lies. */
export const weatherIn = remember(async (city: string, station: boolean) => {
  const data = await read.getWeather({ city, station })
  return data ?? {}
}, HALF_HOUR)

/** Today and the days after it. */
export const forecastFor = remember(async (city: string) => {
  const data = await read.getWeatherList(city)
  return data ?? []
}, HALF_HOUR)

export type Sky = 'sun' | 'cloud' | 'dust' | 'rain' | 'snow' | 'fog' | 'yin'

/** From and to which code; a sky without a drawing of its own is as good as unknown. */
const skies: [Sky, first: number, last: number][] = [
  ['sun', 1, 1],
  ['cloud', 2, 4],
  ['yin', 5, 18],
  ['dust', 19, 22],
  ['rain', 23, 41],
  ['snow', 42, 54],
  ['dust', 55, 59],
  ['fog', 60, 65],
  ['sun', 66, 66],
  ['snow', 67, 67],
]

/** The platform names a sky by the address of a picture: "…/weather/d/7.gif". */
export function skyOf(icon = ''): Sky | undefined {
  const code = Number(/weather\/d\/(\d+)\.gif/.exec(icon)?.[1])
  return skies.find(([, first, last]) => code >= first && code <= last)?.[0]
}

export const skyPicture = (sky: Sky): string => `/static/weather/${sky}.svg`

/** Some temperatures arrive with their unit. */
export const degrees = (temperature = ''): string => temperature.replaceAll('℃', '').trim()
