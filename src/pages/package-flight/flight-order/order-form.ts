import type { TravelApply, Traveller } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import type { Flight } from '@/api/records/flight'
import type { ChosenCabin, FlightSearch, Reason, SelectedCabin } from '@/api/records/flight-booking'
import type { FlightOrder } from '@/api/records/flight-order'
import type { InsuranceProduct } from '@/api/records/insurance'
import type { Rank, User } from '@/api/records/people'
import type { TravelItemsForm } from '@/components/application/travel-items'
import type { Attachment } from '@/components/attachment/attachment'
import type { CostShare } from '@/components/cost-center-switch/cost-shares'
import { isOn, looseEqual } from '@/utils/commonUtil'
import { isTrue, isTrueInAnyCase, unset, type Settings } from '@/utils/settings'

export const parameters = {
  isShareCost: ['IS_COST_SHARE_CONTROL', isTrueInAnyCase],
  isShowShareSwitch: ['IS_VIEW_COST_SHARE', isTrueInAnyCase],
  /** The person who books names the approvers. */
  isAuditsetTypeControl: ['AUDITSET_TYPE_CONTROL', isTrue],
  isApprovedAlways: ['FLIGHT_BOOKING_APPROVAL_CONTROL', isTrue],
  isTrainCompared: ['TRAIN_PRICE_CONTROL', isTrue],
  /** Goes to the result page as it stands. */
  priceCompare: ['FLIGHT_BOOK_PRICE_COMPARE', (value = '') => value],
  isEmergencyOpen: ['IS_OPEN_EMERGENCY_TRAVEL', (value = '') => value !== ''],
  isInsured: ['ENABLE_INSURE_OPTION', isTrue],
  isReminded: ['FLIGHT_HOTEL_ORDER_REMINDER', isTrueInAnyCase],
  isSpecialReasonOpen: ['OPEN_FLIGHT_SPEN_STANDARD_REASON', isTrue],
  isSpecialReasonProven: ['OPEN_FLIGHT_SPEN_STANDARD_FILE_REMARK', isTrue],
} as const

/** Fields of the order that hold why it is late, dear, above the standard or urgent. */
export type ReasonField = 'tiqian' | 'zuidi' | 'chaobiao' | 'emergencyResaon'

/** An order while a person works on it. */
export interface FlightOrderForm extends TravelItemsForm {
  search: FlightSearch
  flight: Flight
  cabin: SelectedCabin
  isInter: boolean
  settings: Settings<typeof parameters>
  userInfo?: User
  rank?: Rank
  application?: TravelApply
  /** 1: other cities than the application's are forbidden, 2: they need approval, 3: they are noted. */
  cityLimit: number

  // Own data, where nothing is booked against an application
  travelReason: string
  isShareCost: boolean
  costShareList: CostShare[]

  reasonLists: Partial<Record<ReasonField | 'special', Reason[]>>
  reasons: Record<ReasonField, string>
  remark: string
  isBanned: boolean
  attachmentData: Attachment[]
  insurance?: InsuranceProduct
  isInsured: boolean
  /** False once the train has turned out to be dearer. */
  trainPriceCompare: boolean
  /** The ticket that the new one takes the place of, and why. */
  change?: {
    order: FlightOrder
    choice: ChangeChoice
    /** The application for which the person goes beyond its days knowingly. */
    admittedFor?: Id
  }
  /** Orders that stood before this one was sent: by them a lost answer is made up for. */
  knownOrders: Id[]
}

export const newOrderForm = (
  { selectedCabin, selectedFlightInfo, searchCondition }: ChosenCabin,
  isInter: boolean,
): FlightOrderForm => ({
  search: searchCondition,
  flight: selectedFlightInfo,
  cabin: selectedCabin,
  isInter,
  settings: unset(parameters),
  application: searchCondition.applyOrder || undefined,
  cityLimit: 0,
  travelApplyUsers: [...searchCondition.passengers],
  travelReason: '',
  currFormData: {},
  isShareCost: false,
  costShareList: [],
  reasonLists: {},
  reasons: { tiqian: '', zuidi: '', chaobiao: '', emergencyResaon: '' },
  remark: '',
  isBanned: false,
  attachmentData: [],
  isInsured: false,
  trainPriceCompare: true,
  knownOrders: [],
})

/** What a person has said about the change; pages later on the road read it under `changeReason`. */
export interface ChangeChoice {
  changeTypeVal: string
  changeReasonVal: string
  changeRemarkVal: string
  /** Y: the traveller's own wish. */
  freeWillFlag: 'Y' | 'N'
  changeReasonCode: string
}

/** A ticket from an emergency stays one when it is changed. */
export const isEmergency = ({ search, settings }: FlightOrderForm): boolean =>
  looseEqual(search.isEmergency, 1) || (!!search.isEmergencyQuery && settings.isEmergencyOpen)

/** People of some ranks book without an application, and anybody does in an emergency. */
export const hasOwnData = (form: FlightOrderForm): boolean =>
  !form.application?.id && (isEmergency(form) || !looseEqual(form.rank?.isApplyRelation, 1))

/** What is wrong with the seat, and so what the person has to give a reason for. */
export const isAsked: Record<ReasonField, (form: FlightOrderForm) => boolean> = {
  tiqian: ({ search }) => isOn(search.isAdvanceBook),
  zuidi: ({ search }) => isOn(search.isCheapFlight),
  chaobiao: ({ search }) => isOn(search.isOverStandard),
  emergencyResaon: ({ search }) => !!search.isEmergencyQuery,
}

/** A seat that was refused or given up costs nobody what he has written: it goes into the form of the next one. */
export function keepEntered(form: FlightOrderForm): void {
  const { travelReason, tripSelectItem, currFormData, isShareCost, costShareList } = form
  const { reasons, remark, attachmentData, isInsured, search } = form
  const own = { travelReason, tripSelectItem, currFormData, isShareCost, costShareList }
  if (search.entered)
    Object.assign(search.entered, {
      own: hasOwnData(form) && own,
      reasons,
      remark,
      attachmentData,
      isInsured,
    })
}

export function takeUpEntered(form: FlightOrderForm): void {
  const { own, reasons, isInsured, ...others } = (form.search.entered ?? {}) as Partial<
    Pick<FlightOrderForm, 'reasons' | 'remark' | 'attachmentData' | 'isInsured'> & {
      own: Partial<FlightOrderForm> | false
    }
  >
  Object.assign(form, others, own && hasOwnData(form) && own)
  form.isInsured = !!isInsured && form.settings.isInsured
  for (const [name, reason] of Object.entries(reasons ?? {}) as [ReasonField, string][])
    if (isAsked[name](form)) form.reasons[name] = reason
}

export const travellersOf = (form: FlightOrderForm): Traveller[] => form.travelApplyUsers
