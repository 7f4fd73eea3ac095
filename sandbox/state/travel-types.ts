import { seeds } from '../seeds/index.ts'
import { memory, type Platform } from './platform.ts'

/** The kind of a trip decides what its application asks for. Most switches are "1" or "0". */
export interface TravelType {
  id: string
  paramValue: string
  paramOrder: number
  /** 0 trip, 1 car, 2 international, 3 dispatch to a site, 4 recuperation, 5 family visit. */
  applyTypes: number[]
  /** "002" and "008": the company bears what its rooms cost above the standard. */
  travelTypeCode?: string
  /** "1": its dates carry times. */
  travelTypeSpot: '0' | '1'
  /** "1": at least one attachment. */
  accessory: '0' | '1'
  /** "1": the application names a cost item, with this label. */
  nameControl: '0' | '1'
  showName: string
  hasRequired: '0' | '1'
  tabType: 'input' | 'select'
  /** The cost item that it begins with: its number, or what would be typed. */
  defaultValue?: string
  /** The finance system controls its budget: "1" as one amount, "2" in four parts. */
  budget: '0' | '1' | '2'
  /** The category that its expenses belong to, and the matter within it. */
  reimburseType: '0' | '1'
  travelTypeItem: '0' | '1'
  remindContent: string
  /** Only earlier applications still have it. */
  isStop?: '1'
  /** Its trips are paid from a project's estimate: "0" refuses what exceeds it, "1" asks. */
  isEstimateControl?: '0' | '1'
  /** Which accounts it asks for: 1 must be named, 2 may be. */
  [account: `isShow${string}`]: 0 | 1 | 2
}

const ordinary = {
  travelTypeSpot: '0',
  accessory: '0',
  nameControl: '0',
  showName: '费用项目',
  hasRequired: '0',
  tabType: 'select',
  budget: '0',
  reimburseType: '0',
  travelTypeItem: '0',
  remindContent: '',
} as const

/** What it doesn't say is that of an ordinary trip. */
export type GivenType = Partial<TravelType> & Pick<TravelType, 'id' | 'paramValue'>

const whole = (type: GivenType): TravelType => ({
  ...ordinary,
  applyTypes: [0],
  paramOrder: Number(type.id) % 100,
  ...type,
})

export const travelTypesOf = memory(() => seeds().flatMap(({ travelTypes = [] }) => travelTypes.map(whole)))

/** One that stood there already under its number is replaced as a whole. */
export function setTravelType(platform: Platform, given: GivenType): void {
  const types = travelTypesOf(platform)
  const at = types.findIndex(({ id }) => id === given.id)
  types.splice(at < 0 ? types.length : at, 1, whole(given))
}

const categoryNames = ['日常差旅', '工程差旅']
const matterNames = ['出差', '巡检']

const groupsOf = <Group>(
  types: TravelType[],
  field: 'reimburseType' | 'travelTypeItem',
  make: (code: string, of: TravelType[]) => Group,
): Group[] =>
  [...new Set(types.map((type) => type[field]))].map((code) =>
    make(
      code,
      types.filter((type) => type[field] === code),
    ),
  )

/** The types in two steps: category, type. */
export const byCategory = (types: TravelType[]) =>
  groupsOf(types, 'reimburseType', (reimburseType, reimburseTypeList) => ({
    reimburseType,
    reimburseName: categoryNames[Number(reimburseType)],
    reimburseTypeList,
  }))

/** The same in three: category, matter, type. */
export const byMatter = (types: TravelType[]) =>
  groupsOf(types, 'reimburseType', (reimburseType, ofCategory) => ({
    reimburseType,
    reimburseName: categoryNames[Number(reimburseType)],
    travelTypeItemList: groupsOf(ofCategory, 'travelTypeItem', (travelTypeItem, reimburseTypeList) => ({
      travelTypeItem,
      travelTypeItemName: matterNames[Number(travelTypeItem)],
      reimburseTypeList,
    })),
  }))
