import { DAY, dayFromNow } from './clock.ts'
import { dice } from './flights.ts'

/** Invented, but the same for everybody who asks that day. */

/** By the codes of their pictures; 0 is a sky without one. */
const skies = [
  [1, '晴'],
  [2, '多云'],
  [1, '晴'],
  [5, '阴'],
  [24, '小雨'],
  [2, '多云'],
  [26, '中雨'],
  [61, '雾'],
  [44, '小雪'],
  [20, '浮尘'],
] as const
const FREEZING = 2

/** The coldest day is in the middle of January. */
const seasonOf = (day: string): number => {
  const ofYear = (Date.parse(day) - Date.parse(`${day.slice(0, 4)}-01-15`)) / DAY
  return Math.round(14 - 13 * Math.cos((ofYear / 365) * 2 * Math.PI))
}

function weatherOn(city: string, day: string) {
  const warmest = seasonOf(day) + (dice(city) % 15) - 5 + (dice(city + day) % 5)
  const [code, text] = skies[dice(day + city) % skies.length]!
  const isPossible = warmest <= FREEZING || text !== '小雪'
  const [shownCode, weather] = isPossible ? [code, text] : [24, '小雨']
  return {
    days: day,
    weather,
    weather_icon: `https://weather.example.com/weather/d/${shownCode}.gif`,
    coldest: warmest - 6 - (dice(city) % 4),
    warmest,
  }
}

const DAYS = 7
export const forecast = (city: string) =>
  Array.from({ length: DAYS }, (_, later) => {
    const { coldest, warmest, ...known } = weatherOn(city, dayFromNow(later))
    return { ...known, temperature: later ? `${coldest}~${warmest}℃` : `${warmest}℃` }
  })

/** Stations are named after their cities, but for a few. */
const stationsElsewhere: Record<string, string> = { 汉口: '武汉', 上海虹桥: '上海' }
const cityOfStation = (station: string): string =>
  stationsElsewhere[station] ?? (station.length > 2 ? station.replace(/[东南西北]$/, '') : station)

export function weatherNow(place: string, isStation: boolean) {
  const cityName = isStation ? cityOfStation(place) : place
  const [{ weather, weather_icon, temperature }] = forecast(cityName) as [ReturnType<typeof forecast>[0]]
  return { cityName, temperature, weatherTxt: weather, weatherIcon: weather_icon }
}
