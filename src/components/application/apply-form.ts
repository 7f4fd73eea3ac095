import type { TravelApply, Traveller } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import type { TravelType } from '@/api/records/parameters'
import type { User } from '@/api/records/people'
import type { Attachment } from '@/components/attachment/attachment'
import { billUploads } from '@/components/attachment/upload-rules'
import type { CostShare } from '@/components/cost-center-switch/cost-shares'
import { getLan } from '@/locales'
import { formatDate } from '@/utils/date-format'
import { accMinusTimeSeconds, AccMinusTime3, addDay, compDate, getNowFormatDate } from '@/utils/DateUtil'
import { isOn, mathRand } from '@/utils/commonUtil'
import { periodText, periodWithTimes, tellsTime } from '@/utils/day-text'
import { defaultSettings, type ApplySettings } from './settings'
import type { CurrFormData } from './travel-items'

/**
 * As what an application is sent: to be approved, of somebody who needs no approval, or as a draft. The platform calls that
 * `billType`, as it calls the codes of bills ("10001"), which alone have the name here.
 */
export const sentAs = { submission: 1, withoutApproval: 2, draft: 5 } as const
export type SentAs = (typeof sentAs)[keyof typeof sentAs]

export interface RouteCity {
  cid?: Id
  name?: string
  parentName?: string
  showName?: string
  serialNumber?: Id
  isNationalCity?: Id
}

/** The line of the finance system that pays for the trip, and what the trip is expected to cost. */
export interface BudgetForm {
  budgetList: BudgetLine[]
  flgid: Id
  caption: string
  faname: string
  failId: Id
  budgetPeriod: string
  budgetTypeId: Id
  budgetType: string
  /** The whole amount, where it isn't the sum of the four below. */
  fszNum: string
  estimatedAirfare: string
  estimatedHotelCost: string
  estimatedTrainFare: string
  estimatedAllowance: string
}

export interface BudgetLine {
  FLGID: Id
  CAPTION: string
  FAMC: string
}

/** An engineering project, the item of its estimate that pays, and how much of it. */
export interface BudgetEstimateForm {
  budgetEstimateProjectId: Id
  budgetEstimateProjectName: string
  budgetEstimateId: Id
  budgetEstimateName: string
  estimateAmount: string
}

/** An application while a person works on it. Its fields bear the record's names, wherever they hold the same. */
export interface ApplyForm {
  /** As the platform has it; a new one has no record. */
  stored?: TravelApply
  /** How large each of its files is there: by that others are told from them. */
  storedFiles?: number[]
  /** Whose application it is. */
  userInfo?: User
  settings: ApplySettings
  /** Why an application in effect is to be changed; a new one has no such reason. */
  changeReason?: string
  /** Something booked for the trip is already with the accounts. */
  orderReimburseStatus?: boolean
  /** What is asked for unless the travel type says that it isn't; of everything else the type must say that it is. */
  askedUnlessOff?: readonly (keyof TravelType)[]
  /** Its budget is one amount: where the travel type wants it in four parts, there is none. */
  isBudgetWhole?: boolean
  /** No budget and no estimate pays for it, whatever its travel type says. */
  isUnbudgeted?: boolean
  /** The kinds of files to which a company limits its other forms don't concern it. */
  takesAnyFile?: boolean
  /** It is applied for by days, also where its travel type asks trips for their times. */
  isByDay?: boolean
  /** On the way, cities abroad can be chosen, too. */
  leadsAbroad?: boolean
  /** The one number under which the budget is occupied and the application sent. */
  travelApplyNum?: string

  reason: string
  remark: string
  /** False in a company that has no travel types. */
  isShowTravelType: boolean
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

  // What only some companies and travel types ask for. Texts of several hold them side by side.
  /** Joined by "、". */
  selectedResources: string
  /** Joined by ",". */
  selectedTraTools: string
  selectedRange: string
  businessTripRange: string
  /** The kind of car that is sent; none is sent without one. */
  dispatchType: string
  orderFlight: string
  isEmergencyTravel: string
  projectSelectItem?: { id?: Id; name?: string }
  currFormData: CurrFormData
  budgetForm: BudgetForm
  budgetEstimateForm: BudgetEstimateForm
  financialAttributes: string
  contractId: Id
  contractName: string
}

/** Answers are sent and compared as they stand, whatever language the app speaks. */
export const answers = { yes: '是', no: '否', noWay: '否，其他方式' } as const

export const noBudget = (): BudgetForm => ({
  budgetList: [],
  flgid: '',
  caption: '',
  faname: '',
  failId: '',
  budgetPeriod: getNowFormatDate(),
  budgetTypeId: 0,
  budgetType: '',
  fszNum: '',
  estimatedAirfare: '',
  estimatedHotelCost: '',
  estimatedTrainFare: '',
  estimatedAllowance: '',
})

export const noEstimate = (): BudgetEstimateForm => ({
  budgetEstimateProjectId: '',
  budgetEstimateProjectName: '',
  budgetEstimateId: '',
  budgetEstimateName: '',
  estimateAmount: '',
})

/** Some companies take only certain kinds of files. */
export const uploadsOf = ({ settings, takesAnyFile }: Pick<ApplyForm, 'settings' | 'takesAnyFile'>) =>
  billUploads(settings.isFileRestricted && !takesAnyFile, settings.fileRestriction)

/** An application in effect is changed; a new one has no reason for that. */
export const isChange = ({ changeReason }: Pick<ApplyForm, 'changeReason'>): boolean =>
  changeReason !== undefined

/** Some travel types insist on files. What is in effect was approved as it stands. */
export const needsFiles = (form: Pick<ApplyForm, 'tripSelectItem' | 'changeReason'>): boolean =>
  !isChange(form) && isOn(form.tripSelectItem?.accessory)

/** Today, and eight digits. */
const newNumber = (): string => `${formatDate(getNowFormatDate(), 'yyyyMMdd')}1${mathRand(7)}`

export const newApplyForm = (): ApplyForm => ({
  settings: defaultSettings(),
  travelApplyNum: newNumber(),
  reason: '',
  remark: '',
  isShowTravelType: true,
  tripSelectItem: undefined,
  startDate: getNowFormatDate(),
  endDate: addDay(getNowFormatDate(), 1),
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
  selectedResources: '',
  selectedTraTools: '',
  selectedRange: '',
  businessTripRange: '',
  dispatchType: '',
  orderFlight: '',
  isEmergencyTravel: answers.no,
  projectSelectItem: undefined,
  currFormData: {},
  budgetForm: noBudget(),
  budgetEstimateForm: noEstimate(),
  financialAttributes: '',
  contractId: '',
  contractName: '',
})

/** With what its kind begins with. */
export const newFormOf = ({ begin }: { begin?(): Partial<ApplyForm> }): ApplyForm => ({
  ...newApplyForm(),
  ...begin?.(),
})

// ---- how long the trip takes ----

type Timed = Pick<ApplyForm, 'tripSelectItem' | 'isByDay' | 'stored' | 'changeReason'>
type Dates = Pick<ApplyForm, 'startDate' | 'endDate'> & Timed

export const hasTimes = (form: Timed): boolean =>
  isOn(form.tripSelectItem?.travelTypeSpot) &&
  (!form.isByDay || (isChange(form) && carriesTimes(form.stored)))

/** What goes by days may have been filed with times elsewhere. */
export const carriesTimes = ({ startDate, endDate }: TravelApply = {}): boolean =>
  tellsTime(startDate) || tellsTime(endDate)

/** Both days count. */
const calcDateDiff = (start: string, end: string): number => compDate(start, end) + 1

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

export function datesText(form: Dates): string {
  const { startDate, endDate } = form
  if (!startDate || !endDate) return ''
  return hasTimes(form) ? periodWithTimes(startDate, endDate) : periodText(startDate, endDate)
}

// ---- places ----

/** A district stands behind its city. */
export const placeText = (city?: string, village?: string): string =>
  village && village !== city ? `${city} ${village}` : (city ?? '')

// ---- what is typed ----

/** Rows in which people write what they like: no banned word may stand there. */
export const typedTexts = ['changeReason', 'reason', 'remark', 'expenseSelectItem'] as const

export function textOf(form: ApplyForm, field: (typeof typedTexts)[number]): string | undefined {
  return field === 'expenseSelectItem' ? typedExpenseIn(form) : form[field]
}

export const typedExpenseIn = ({
  tripSelectItem,
  currFormData,
}: Pick<ApplyForm, 'tripSelectItem' | 'currFormData'>): string | undefined =>
  tripSelectItem?.tabType === 'input' ? currFormData.expenseSelectItem?.costItemName : undefined
