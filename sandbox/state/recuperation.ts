import { inPieces, places } from './cities.ts'
import { memory } from './platform.ts'

/** The provinces of the mainland, each with the first digits of its cities' codes. */
const provinceTable =
  '11 北京 12 天津 13 河北 14 山西 15 内蒙古 21 辽宁 22 吉林 23 黑龙江 31 上海 32 江苏 33 浙江 34 安徽 35 福建 36 江西 37 山东 41 河南 42 湖北 43 湖南 44 广东 45 广西 46 海南 50 重庆 51 四川 52 贵州 53 云南 54 西藏 61 陕西 62 甘肃 63 青海 64 宁夏 65 新疆'

export const provinces = inPieces(provinceTable, 2).map(([code = '', nameCn = '']) => ({
  provinceCode: `${code}0000`,
  nameCn,
  name: nameCn,
  code,
}))

export const specifications = [
  { optValue: '1', optName: '2天1晚', code: '2_1' },
  { optValue: '2', optName: '3天2晚', code: '3_2' },
  { optValue: '3', optName: '5天4晚', code: '5_4' },
]
export const daysOfSpec = (id: unknown): number =>
  parseInt(specifications.find(({ optValue }) => optValue === String(id))?.code ?? '')

/** What a year allows: stays and days in the home province, and elsewhere. */
export interface Entitlement {
  count: number
  days: number
  outCount: number
  outDays: number
}
const usual: Entitlement = { count: 2, days: 6, outCount: 1, outDays: 5 }

/** 孙淼 has had hers already; tests and the demo say so of others. */
export const entitlementsOf = memory(
  () => new Map<string, Entitlement>([['2005', { count: 0, days: 0, outCount: 0, outDays: 0 }]]),
)
export const usualEntitlement = (): Entitlement => ({ ...usual })

// ---- houses and what they sell ----

const names = ['温泉疗养院', '云岭疗养院', '湖滨康养中心']

export interface House {
  hotelId: string
  hotelName: string
  provinceId: string
  cityCode: string
  cityName: string
  address: string
  source: string
}

/** In each province some cities have one, the same each time. */
export const houses: House[] = provinces.flatMap(({ provinceCode, code }) =>
  places
    .filter((place) => place.code.startsWith(code) && !place.parentName)
    .slice(0, 20)
    .map(({ name, code: cityCode }, at) => ({
      hotelId: `9${cityCode}`,
      hotelName: name + names[at % names.length]!,
      provinceId: provinceCode,
      cityCode,
      cityName: name,
      address: `${name}市康养路${at + 1}号`,
      source: 'diz',
    })),
)
export const findHouse = (hotelId: unknown): House | undefined =>
  houses.find((house) => house.hotelId === String(hotelId))

/** What a day of a stay may cost. */
export const DAILY_STANDARD = 400

interface Package {
  roomName: string
  night: number
  cancelType: 0 | 1 | 2
  left: number
}
const packages: Package[] = [
  { roomName: '康养双床房', night: 380, cancelType: 2, left: 8 },
  { roomName: '园景大床房', night: 400, cancelType: 1, left: 2 },
  { roomName: '特惠双床房', night: 300, cancelType: 0, left: 8 },
  { roomName: '湖景双床房', night: 400, cancelType: 2, left: 0 },
  { roomName: '汤泉套房', night: 1200, cancelType: 2, left: 8 },
]
const rules = [
  '该产品预订后不可取消',
  '入住前一天18:00前可免费取消；<br/>逾期收取首晚房费',
  '入住前可免费取消',
]

/** The packages of a house: first those of the length that was asked for. */
export const productsOf = (house: House, days: number) =>
  [days, ...specifications.map(({ optValue }) => daysOfSpec(optValue)).filter((other) => other !== days)]
    .flatMap((length) =>
      packages.slice(0, length === days ? undefined : 1).map((sold, at) => ({ ...sold, length, at })),
    )
    .map(({ roomName, night, cancelType, left, length, at }) => ({
      roomId: `${house.hotelId}${at}`,
      productId: `${house.hotelId}${at}${length}`,
      roomName,
      days: length,
      productSpec: `${length}天${length - 1}晚`,
      price: night * (length - 1),
      dailyPrices: Array.from({ length: length - 1 }, () => ({ price: night, count: left })),
      breakfastDesc: '含双早',
      bedType: roomName.includes('大床') ? '大床' : '双床',
      area: 32 + at * 4,
      windowType: '有窗',
      supportSpecialInvoice: '1',
      tags: ['含三餐', '理疗一次'],
      policyIntro: `每日三餐@中医理疗一次@${house.cityName}一日游@`,
      cancelType,
      cancelRule: rules[cancelType],
    }))
export type StayProduct = ReturnType<typeof productsOf>[number]
