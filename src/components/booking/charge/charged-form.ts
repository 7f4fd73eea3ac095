import type { TravelApply, Traveller } from '@/api/records/application'
import type { Rank, User } from '@/api/records/people'
import type { TravelItemsForm } from '@/components/application/travel-items'
import type { Route } from '@/components/booking/city-limit'
import type { CostShare } from '@/components/cost-center-switch/cost-shares'
import { codeIs } from '@/api/result'
import { travellerParameters } from '@/utils/gates/booking-rules'
import { approversAreChosen } from '@/utils/company-settings/approval'
import type { Asked } from '@/utils/asked'
import { costsAreShared, sharingIsAsked } from '@/utils/company-settings/costs'
import { emergencyTravel } from '@/utils/company-settings/who-may-book'
import { unset, type Settings } from '@/utils/settings'

/** What every order form reads of the company's settings; a kind's own stand beside them in one table. */
export const chargeParameters = {
  isShareCost: costsAreShared,
  isShowShareSwitch: sharingIsAsked,
  /** The person who books names the approvers. */
  isAuditsetTypeControl: approversAreChosen,
  isEmergencyOpen: emergencyTravel,
  /** People of enough credit book before their application is approved. */
  creditControl: travellerParameters.creditControl,
} as const

/** Why somebody travels and who bears the costs: the part that all order forms of the company's trips have in common. */
export interface ChargedForm extends TravelItemsForm {
  settings: Settings<typeof chargeParameters>
  /** It leads abroad. */
  isInter: boolean
  /** Whoever books. */
  userInfo?: User
  rank?: Rank
  application?: TravelApply
  /** Where it leads. */
  route?: Route
  /** What the company says to other cities than the application's; see `cityLimit`. Orders go by `knownCityLimit`. */
  cityLimit: number
  /** The question for it, until it is answered: the form doesn't wait for that. */
  cityRule?: Asked<number>
  /**
   * `wanted` counts only where the company lets people book so; `kept`: the order that is changed was booked so; `linked`: and
   * belongs to an application by now, which only another one can take the place of.
   */
  emergency?: 'wanted' | 'kept' | 'linked' | false

  /** Another travel type leaves the accounts that it asks for, too. */
  keepsAccounts?: boolean
  /** No kind of business is charged that its traveller can't see. */
  takesOnlyAskedBusinessKind?: boolean

  // Own data, where nothing is booked against an application
  travelReason: string
  isShareCost: boolean
  costShareList: CostShare[]
}

interface Start extends Pick<ChargedForm, 'application' | 'emergency'> {
  travellers: readonly Traveller[]
}

export const newCharge = ({ travellers, application, emergency }: Start): ChargedForm => ({
  settings: unset(chargeParameters),
  isInter: false,
  application,
  cityLimit: 0,
  emergency: emergency === 'kept' && application?.id ? 'linked' : emergency,
  travelApplyUsers: [...travellers],
  travelReason: '',
  currFormData: {},
  isShareCost: false,
  costShareList: [],
})

export const isEmergency = ({ emergency, settings }: ChargedForm): boolean =>
  emergency === 'wanted' ? settings.isEmergencyOpen : !!emergency

/** People of some ranks book without an application, and anybody does in an emergency. */
export const hasOwnData = (form: ChargedForm): boolean =>
  !form.application?.id &&
  ((isEmergency(form) && form.emergency !== 'linked') || !codeIs(form.rank?.isApplyRelation, 1, 2))
