import type { TravelApply, Traveller } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import type { TravelType } from '@/api/records/parameters'
import type { User } from '@/api/records/people'
import { getLan } from '@/locales'
import { now } from '@/platform/clock'
import { accMinusTimeSeconds, AccMinusTime3, addDay, compDate, formatDate } from '@/utils/DateUtil'
import { isOn } from '@/utils/commonUtil'
import { defaultSettings, type ApplySettings } from './settings'

/** What one cost centre bears, for whom. One that was added by hand has no travellers. */
export interface CostShare {
  costCenterId: Id
  costCenterName?: string
  percentage: number
  /** Several joined by commas. */
  userId?: string
  userCnName?: string
}

export interface RouteCity {
  name?: string
  parentName?: string
  showName?: string
  serialNumber?: number
}

/** A file that goes with the application. */
export interface Attachment {
  name: string
  type: string
  /** A data URL. */
  base64Content: string
  orginalFilePath?: string
}

/** An application while a person works on it. Its fields bear the record's names, wherever they hold the same. */
export interface ApplyForm {
  /** As the platform has it; a new one has no record. */
  stored?: TravelApply
  /** Whose application it is. */
  userInfo?: User
  settings: ApplySettings
  /** The one number under which the budget is occupied and the application sent. */
  travelApplyNum?: string

  reason: string
  remark: string
  tripSelectItem?: TravelType
  /** "yyyy-MM-dd", with " HH:mm" where the travel type asks for times. */
  startDate: string
  endDate: string
  startCity: string
  startVillage: string
  startCityCode: Id
  startParentCityCode: Id
  endCity: string
  endVillage: string
  endCityCode: Id
  endParentCityCode: Id
  selectedRouteCity: RouteCity[]
  travelApplyUsers: Traveller[]
  isShareCost: boolean
  costShareList: CostShare[]
  attachmentData: Attachment[]
}

export const newApplyForm = (): ApplyForm => ({
  settings: defaultSettings(),
  reason: '',
  remark: '',
  startDate: addDay(now(), 0),
  endDate: addDay(now(), 1),
  startCity: '',
  startVillage: '',
  startCityCode: '',
  startParentCityCode: '',
  endCity: '',
  endVillage: '',
  endCityCode: '',
  endParentCityCode: '',
  selectedRouteCity: [],
  travelApplyUsers: [],
  isShareCost: true,
  costShareList: [],
  attachmentData: [],
})

// ---- how long the trip takes ----

type Dates = Pick<ApplyForm, 'startDate' | 'endDate' | 'tripSelectItem'>

export const hasTimes = ({ tripSelectItem }: Pick<ApplyForm, 'tripSelectItem'>): boolean =>
  isOn(tripSelectItem?.travelTypeSpot)

/** Both days count. */
export const calcDateDiff = (start: string, end: string): number => compDate(start, end) + 1

export function totalDateOf(form: Dates): number {
  const { startDate, endDate } = form
  if (!startDate || !endDate) return 0
  if (!hasTimes(form)) return calcDateDiff(startDate, endDate)
  return Math.floor(Number(accMinusTimeSeconds(startDate, endDate)) / 1440) || 1
}

export function showTotalDate(form: Dates): string {
  const { startDate, endDate } = form
  if (hasTimes(form))
    return startDate && endDate ? AccMinusTime3(startDate, endDate) : getLan('travel_apply.totalDateTimeText')
  return getLan('travel_apply.totalText') + totalDateOf(form) + getLan('travel_apply.dayText')
}

const shortDay = (date: string, withTime: boolean): string =>
  formatDate(date, withTime ? 'M月d日 HH:mm' : 'M月d日')

export function datesText(form: Dates): string {
  const { startDate, endDate } = form
  if (!startDate || !endDate) return ''
  const withTime = hasTimes(form)
  return `${shortDay(startDate, withTime)} – ${shortDay(endDate, withTime)}`
}

// ---- places ----

/** A district stands behind its city. */
export const placeText = (city?: string, village?: string): string =>
  village && village !== city ? `${city} ${village}` : (city ?? '')
