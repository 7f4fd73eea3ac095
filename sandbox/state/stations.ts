import { cities, type LngLat } from '../maps/world.ts'

export interface Station {
  name: string
  code: string
  /** The city that it lies in, as applications know it. */
  city: string
  cityCode: string
  /** Bears the city's own name, and stands for all of its stations. */
  isCity: boolean
}

/** A city with its code, then its stations: the one with the city's name has the slow trains, the others the fast ones. */
const table = `北京 110100 北京 BJP 北京南 VNP 北京西 BXP
天津 120100 天津 TJP 天津西 TXP
上海 310100 上海 SHH 上海虹桥 AOH 上海南 SNH
南京 320100 南京 NJH 南京南 NKH
苏州 320500 苏州 SZH 苏州北 OHH
杭州 330100 杭州 HZH 杭州东 HGH
厦门 350200 厦门 XMS 厦门北 XKS
郑州 410100 郑州 ZZF 郑州东 ZAF
武汉 420100 武汉 WHN 汉口 HKN
广州 440100 广州 GZQ 广州南 IZQ
深圳 440300 深圳 SZQ 深圳北 IOQ
重庆 500100 重庆 CQW 重庆北 CUW
成都 510100 成都 CDW 成都东 ICW
昆明 530100 昆明 KMM 昆明南 KOM
楚雄 532300 楚雄 COM
西安 610100 西安 XAY 西安北 EAY`

export interface RailwayCity {
  name: string
  code: string
  stations: Station[]
  center: LngLat
}

export const railwayCities: RailwayCity[] = table.split('\n').map((line) => {
  const [city = '', cityCode = '', ...words] = line.split(' ')
  const stations = words.flatMap((name, at) =>
    at % 2 ? [] : [{ name, code: words[at + 1]!, city, cityCode, isCity: name === city }],
  )
  return { name: city, code: cityCode, stations, center: cities.find(({ name }) => name === city)!.center }
})

export const stations: Station[] = railwayCities.flatMap((city) => city.stations)

/** By the name or code of a station or of its city. */
export const findStation = (place: unknown): Station | undefined =>
  stations.find(({ name, code }) => [name, code].includes(String(place))) ??
  stations.find(({ cityCode }) => cityCode === String(place))

export const cityOf = (place: unknown): RailwayCity | undefined => {
  const code = findStation(place)?.cityCode
  return railwayCities.find((city) => city.code === code)
}

const KM_PER_DEGREE = 111
/** Tracks are longer than the straight line. */
const DETOUR = 1.22

export function kilometres({ center: a }: RailwayCity, { center: b }: RailwayCity): number {
  const east = (a.lng - b.lng) * Math.cos((((a.lat + b.lat) / 2) * Math.PI) / 180)
  return Math.hypot(east, a.lat - b.lat) * KM_PER_DEGREE * DETOUR
}
