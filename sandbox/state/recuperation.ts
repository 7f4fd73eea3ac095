import { inPieces } from './cities.ts'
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
