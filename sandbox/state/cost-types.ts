import { ABROAD, type Application } from './applications.ts'
import { ranks } from './companies.ts'
import { hotelStandards } from './standards.ts'

/** What people can enter by hand, with what the company pays for it by the day. */

export interface Standard {
  id: string
  typeName: string
  categoryname?: string
  price: number
  /** 0: working days count, 1: the first and the last day, 2: all days. */
  dayRuleType: 0 | 1 | 2
  /** 1: it depends on the city. */
  costType: 0 | 1
}

interface CostType {
  id: string
  paramValue: string
  icon2: string
}

export const MEALS = '14917998'
export const TRANSPORT = '14917101'
const [ROOM, SHUTTLE] = ['14900002', '14900001']

export const costTypes: CostType[] = [
  [MEALS, '伙食补助', 'huoshi'],
  [TRANSPORT, '交通补助', 'jiaotong'],
  ['14900003', '打车', 'dache'],
  [ROOM, '住宿费', 'zhusu'],
  [SHUTTLE, '机场、车站接送', 'chezhan'],
  ['14917312', '城际交通', 'huoche'],
  ['14917317', '飞机普通座', 'feijiputong'],
  ['14917318', '火车普通座', 'huocheputong'],
  ['14917321', '轮船', 'lunchuan'],
  ['14917458', '汽车', 'qiche'],
  ['14917459', '自驾车', 'zijiache'],
  ['14918000', '核酸检测费', 'hesuan'],
  ['14917999', '其他费用', 'qita'],
].map(([id, paramValue, picture]) => ({ id: id!, paramValue: paramValue!, icon2: `type-${picture}.png` }))

const standard = (id: string, typeName: string, price: number, dayRuleType: 0 | 1 | 2 = 2): Standard => ({
  id,
  typeName,
  price,
  dayRuleType,
  costType: 0,
})
/** The same nights as those that are booked in the app. */
const nights = Object.entries(hotelStandards(ranks[0]!.id)).map(
  ([categoryname, [offSeason]], at): Standard => ({
    ...standard(String(9104 + at), '住宿标准', offSeason!.term),
    categoryname,
    costType: 1,
  }),
)

/** `isTyped`: the receipt says how much it was, and the standard only what is usual. */
const usual: Record<string, { standards: Standard[]; isTyped?: boolean }> = {
  [MEALS]: { standards: [standard('9101', '境内伙食补助', 100)] },
  [TRANSPORT]: { standards: [standard('9102', '市内交通补助', 80), standard('9103', '首尾两日交通', 60, 1)] },
  [ROOM]: { standards: nights, isTyped: true },
  [SHUTTLE]: {
    standards: [standard('9106', '机场接送', 120), standard('9107', '车站接送', 60)],
    isTyped: true,
  },
}
const special: Record<string, typeof usual> = {
  1002: {
    [MEALS]: { standards: [standard('9201', '工作日餐补', 33.3, 0)] },
    [TRANSPORT]: { standards: [standard('9202', '市内交通补助', 19.9, 2)] },
  },
}

const abroad: typeof usual = { [MEALS]: { standards: [standard('9111', '境外伙食补助', 300)] } }

/** What such a cost is worth on a trip; without one, on any within the country. */
export const standardsOf = (
  cid: string,
  costTypeId: string,
  trip?: Pick<Application, 'applyType'>,
): (typeof usual)[string] =>
  (trip?.applyType === ABROAD ? abroad[costTypeId] : undefined) ??
  special[cid]?.[costTypeId] ??
  usual[costTypeId] ?? { standards: [] }
