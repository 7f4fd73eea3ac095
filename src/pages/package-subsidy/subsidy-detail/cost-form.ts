import type { Id } from '@/api/records/common'
import type { CostStandard, InvoiceType } from '@/api/records/cost-item'
import type { Attachment } from '@/components/attachment/attachment'
import type { CostMode } from '@/components/reimbursement/cost-item/open-cost-item'
import { subsidyCostTypeId } from '@/utils/common'
import { codeIs } from '@/api/result'
import { dateRules } from '@/utils/company-settings/dates'
import { fileKinds, fileKindsAreLimited, partOfDay, partsOfDays } from '@/utils/company-settings/costs'
import { automaticReimbursement, directReimbursement } from '@/utils/company-settings/reimbursement'
import { type Settings } from '@/utils/settings'
import { kindOf } from './cost-kinds'

export const parameters = {
  /** Costs go straight on to the reimbursement system, which wants to know more. */
  isDirect: directReimbursement,
  hasHotels: automaticReimbursement,
  isFileRestricted: fileKindsAreLimited,
  fileRestriction: fileKinds,
  hasPartsOfDays: partsOfDays,
  partOfDay,
  ...dateRules.subsidy,
} as const

export interface Person {
  userId: Id
  userCnName: string
}

/** A cost as the form holds it. Amounts and counts are the texts that were typed. */
export interface CostForm {
  settings: Settings<typeof parameters>
  /** Unknown until the platform has told them. */
  holidays?: readonly string[]
  /** Empty for a new one. */
  id: Id
  applyId: Id
  costTypeId: Id
  costTypeName: string
  /** The application's, where the item may have others. */
  trip: { startDate?: string; endDate?: string }
  travelType: string
  reason: string
  isCostShare?: Id
  /** For whom a cost can be entered. */
  travellers: readonly Person[]
  mode: CostMode

  members: readonly Person[]
  startDate: string
  endDate: string
  /** Those that the trip admits, or to which the person has agreed since the page opened. */
  admittedDays: string
  destination: string
  aCityId: Id
  startPoint: string
  endPoint: string
  days: number
  /** Only working days are paid, and nobody knows yet how many these are. */
  isUncounted: boolean
  carDays: number
  standards: readonly CostStandard[]
  /** 0 or 1: the amount follows from the standard; 2: it is typed. */
  pricing: Id
  standard?: CostStandard
  amount: string
  /** As the platform has it: an allowance may have been worked out to more digits than anybody can type. */
  storedAmount?: string
  invoice?: InvoiceType
  taxRate: string
  taxAmount: string
  payee?: Person
  area?: { categoryId: Id; categoryName: string }
  personNum: string
  dayNum: string
  tool?: { toolTypeCode: string; toolTypeName: string; saveId: Id }
  seat?: { seatTypeCode: string; seatTypeName: string }
  fund: string
  expense?: { expenseTypeCode: Id; expenseTypeName: string }
  hotelName: string
  unitPrice: string
  nights: string
  guests: string
  remark: string
  /** What the app has written as a remark: it follows the amount for as long as nobody writes another. */
  ownRemark: string
  files: readonly Attachment[]
}

export const isOf = ({ costTypeId }: CostForm, ...types: (keyof typeof subsidyCostTypeId)[]): boolean =>
  types.some((type) => subsidyCostTypeId[type] === String(costTypeId))

/** What only direct reimbursement asks for. */
export const asksFor = (form: CostForm, extra: NonNullable<ReturnType<typeof kindOf>['extras']>[number]) =>
  form.settings.isDirect && !!kindOf(form.costTypeId).extras?.includes(extra)

export const hasStandards = ({ costTypeId, standards, standard }: CostForm): boolean =>
  !!standard || (!!kindOf(costTypeId).hasStandard && standards.length > 0)

/** A single standard leaves no choice, and one that is no longer offered can't be had again. */
export const isStandardFixed = ({ standards, standard, id }: CostForm): boolean =>
  !!standard && (id ? !standards.length : standards.length === 1)

export const isPriced = (form: CostForm): boolean => hasStandards(form) && !codeIs(form.pricing, 2)

export const countsDays = (form: CostForm): boolean =>
  !!kindOf(form.costTypeId).isAllowance ||
  (isOf(form, 'accommodationFee') && hasStandards(form) && !asksFor(form, 'stay'))

/** Days with a company car aren't paid, whether the form shows them or not. */
export const losesCarDays = ({ costTypeId }: CostForm): boolean => !!kindOf(costTypeId).hasCarDays
export const showsCarDays = (form: CostForm): boolean => losesCarDays(form) && !form.settings.isDirect

export const hasHotel = (form: CostForm): boolean => form.settings.hasHotels && isOf(form, 'accommodationFee')

/** Where nights and guests are asked for anyway, the hotel needn't ask again. */
export const countsNights = (form: CostForm): boolean => hasHotel(form) && !asksFor(form, 'stay')

export const isByPlane = ({ tool }: CostForm): boolean => tool?.toolTypeCode === 'flight'
export const asksForSeat = (form: CostForm): boolean =>
  asksFor(form, 'seat') && !(asksFor(form, 'tool') && form.tool?.toolTypeCode === 'other')

export const stepOfDays = ({ settings }: CostForm): number =>
  (settings.hasPartsOfDays && settings.partOfDay) || 1

/** Some standards are named by the cities for which they are. */
export const nameOfStandard = ({ costType, categoryname, typeName }: CostStandard): string =>
  (codeIs(costType, 1) ? categoryname : typeName) ?? ''
