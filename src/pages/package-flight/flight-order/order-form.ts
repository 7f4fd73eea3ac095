import type { Id } from '@/api/records/common'
import type { ChosenCabin, FlightSearch, Reason } from '@/api/records/flight-booking'
import type { FlightOrder } from '@/api/records/flight-order'
import type { InsuranceProduct } from '@/api/records/insurance'
import type { Attachment } from '@/components/attachment/attachment'
import type { KeptApplication } from '@/components/booking/charge/changed-ticket'
import {
  chargeParameters,
  hasOwnData,
  newCharge,
  type ChargedForm,
} from '@/components/booking/charge/charged-form'
import type { SeatForm } from '@/components/flight/seat'
import type { Asked } from '@/utils/asked'
import { isOn, looseEqual } from '@/utils/commonUtil'
import { startsInEngine } from '@/utils/flow/starts-in-engine'
import { flightChangesAreApproved, flightsAreApproved } from '@/utils/company-settings/approval'
import {
  comparedWithTrain,
  flightInsurance,
  specialReason,
  specialReasonIsProven,
} from '@/utils/company-settings/flights'
import { orderReminder } from '@/utils/company-settings/orders'
import { unset, type Settings } from '@/utils/settings'

export const parameters = {
  ...chargeParameters,
  areBookingsApproved: flightsAreApproved,
  areChangesApproved: flightChangesAreApproved,
  isComparedWithTrain: comparedWithTrain,
  isInsured: flightInsurance,
  isReminded: orderReminder,
  isSpecialReasonOpen: specialReason,
  isSpecialReasonProven: specialReasonIsProven,
} as const

/** Fields of the order that hold why it is late, dear, above the standard or urgent. */
export type ReasonField = 'tiqian' | 'zuidi' | 'chaobiao' | 'emergencyResaon'

/** An order while a person works on it. */
export interface FlightOrderForm extends ChargedForm, SeatForm {
  travelApplyUsers: ChargedForm['travelApplyUsers']
  settings: Settings<typeof parameters>

  reasonLists: Partial<Record<ReasonField | 'special', Asked<Reason[]>>>
  reasons: Record<ReasonField, string>
  remark: string
  attachmentData: Attachment[]
  insurance?: InsuranceProduct
  isInsured: boolean
  /** The ticket that the new one takes the place of, and why. */
  change?: KeptApplication & { order: FlightOrder; choice: ChangeChoice }
  /** Orders that stood before this one was sent: by them a lost answer is made up for. */
  knownOrders?: Id[]
}

export const newOrderForm = (
  { selectedCabin, selectedFlightInfo, searchCondition }: ChosenCabin,
  isInter: boolean,
): FlightOrderForm => ({
  ...newCharge({
    travellers: searchCondition.passengers,
    application: searchCondition.applyOrder || undefined,
    emergency: emergencyIn(searchCondition),
  }),
  search: searchCondition,
  flight: selectedFlightInfo,
  cabin: selectedCabin,
  isInter,
  takesOnlyAskedBusinessKind: true,
  settings: unset(parameters),
  reasonLists: {},
  reasons: { tiqian: '', zuidi: '', chaobiao: '', emergencyResaon: '' },
  remark: '',
  attachmentData: [],
  isInsured: false,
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

const emergencyIn = ({ isEmergency, isEmergencyQuery }: FlightSearch): ChargedForm['emergency'] =>
  looseEqual(isEmergency, 1) ? 'kept' : isEmergencyQuery ? 'wanted' : undefined

/** The company has every booking, or every change, approved, which only the workflow engine knows. */
export const isApprovedAlways = ({ change, settings }: FlightOrderForm): boolean =>
  startsInEngine() && (change ? settings.areChangesApproved : settings.areBookingsApproved)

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
  const {
    own,
    reasons,
    isInsured: _isInsured,
    ...others
  } = (form.search.entered ?? {}) as Partial<
    Pick<FlightOrderForm, 'reasons' | 'remark' | 'attachmentData' | 'isInsured'> & {
      own: Partial<FlightOrderForm> | false
    }
  >
  Object.assign(form, others, own && hasOwnData(form) && own)
  for (const [name, reason] of Object.entries(reasons ?? {}) as [ReasonField, string][])
    if (isAsked[name](form)) form.reasons[name] = reason
}
