import type { Traveller } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import type { Reason } from '@/api/records/flight-booking'
import type { RankSeat, Train, TrainSeat } from '@/api/records/train'
import type { ChosenTrain, TrainSearch } from '@/api/records/train-booking'
import type { TrainOrder } from '@/api/records/train-order'
import type { Attachment } from '@/components/attachment/attachment'
import type { KeptApplication } from '@/components/booking/charge/changed-ticket'
import {
  chargeParameters,
  isEmergency,
  newCharge,
  type ChargedForm,
} from '@/components/booking/charge/charged-form'
import { loginContext } from '@/session'
import type { Asked } from '@/utils/asked'
import { looseEqual } from '@/utils/commonUtil'
import { trainChangesAreApproved } from '@/utils/company-settings/approval'
import { seatsAreHeld, trainsMayExceedStandard } from '@/utils/company-settings/trains'
import { trainsAreOpen } from '@/utils/company-settings/who-may-book'
import { unset, type Settings } from '@/utils/settings'
import { isOverStandard } from '@/utils/train/standards'

export const parameters = {
  ...chargeParameters,
  /** A seat is held at once, and paid when somebody confirms it. */
  isHeldFirst: seatsAreHeld,
  isOpen: trainsAreOpen,
  mayExceedStandard: trainsMayExceedStandard,
  areChangesApproved: trainChangesAreApproved,
} as const

/** An order while a person works on it. */
export interface TrainOrderForm extends ChargedForm {
  search: TrainSearch
  train: Train
  seat: TrainSeat
  settings: Settings<typeof parameters>
  /** Which seats or berths the travellers would like, by letter or name. */
  places: string[]
  /** A ticket without a seat will do. */
  takesStanding: boolean
  /** What the ranks may book by which seats are judged, by their ids. */
  rules: Record<string, RankSeat[]>
  reasonLists: Partial<Record<ReasonField, Asked<Reason[]>>>
  overReason: string
  emergencyReason: string
  remark: string
  attachmentData: Attachment[]
  /** The ticket that the new one takes the place of, and why. */
  change?: TicketChange
  /** A seat is being looked for. */
  isOccupying: boolean
  /** Orders that stood before this one was sent: by them a lost answer is made up for. */
  knownOrders?: Id[]
}

export interface TicketChange extends KeptApplication {
  order: TrainOrder
  reason: string
  explanation: string
}

export const newOrderForm = ({ search, train, seat }: ChosenTrain): TrainOrderForm => ({
  ...newCharge({
    travellers: search.passengers,
    application: search.applyOrder,
    emergency: looseEqual(search.ticket?.isEmergency, 1) ? 'kept' : search.isEmergencyQuery && 'wanted',
  }),
  search,
  train,
  seat,
  settings: unset(parameters),
  places: [],
  takesStanding: false,
  rules: {},
  reasonLists: {},
  overReason: '',
  emergencyReason: '',
  remark: '',
  attachmentData: [],
  isOccupying: false,
})

// ---- the standards of those who travel ----

/** A person's own record may lack the rank that the login knows. */
export const rankOf = ({ userId, rankId }: Traveller): Id =>
  rankId || (looseEqual(userId, loginContext().userId) && loginContext().rankId) || ''

/** By which rank somebody's seat is judged. Whoever has none and travels alone goes by that of the person who books. */
export const judgingRankOf = ({ travelApplyUsers: { length } }: TrainOrderForm, one: Traveller): Id =>
  rankOf(one) || (length === 1 && loginContext().rankId) || ''

const rulesFor = (form: TrainOrderForm, one: Traveller): RankSeat[] =>
  form.rules[String(judgingRankOf(form, one))] ?? []

export const isOver = (form: TrainOrderForm, one: Traveller, seat: TrainSeat = form.seat): boolean =>
  isOverStandard(rulesFor(form, one), seat, form.train)

export const isOverForAny = (form: TrainOrderForm, seat?: TrainSeat): boolean =>
  form.travelApplyUsers.some((one) => isOver(form, one, seat))

/** Kinds of seat within a traveller's standard, as approvers read them. */
export const seatsAllowed = (form: TrainOrderForm, one: Traveller): string =>
  [...new Set(rulesFor(form, one).map(({ seatName }) => seatName))].join(',')

/** An emergency was agreed to with the ticket that is changed. */
export const asksForEmergency = (form: TrainOrderForm): boolean => isEmergency(form) && !form.change

export type ReasonField = 'overReason' | 'emergencyReason'
export const isAsked: Record<ReasonField, (form: TrainOrderForm) => boolean> = {
  overReason: (form) => isOverForAny(form),
  emergencyReason: asksForEmergency,
}

/** An answer that is no longer asked for doesn't count: with it somebody would have to approve a seat within the standard. */
export const reasonOf = (form: TrainOrderForm, field: ReasonField): string =>
  isAsked[field](form) ? form[field] : ''

// ---- seats ----

export const isBerth = ({ name }: TrainSeat): boolean => name.includes('卧')
export const isAvailable = (form: TrainOrderForm, { count }: TrainSeat): boolean =>
  Number(count) >= form.travelApplyUsers.length
/** Some companies let nobody exceed the standard, whatever the reason. */
export const isForbidden = (form: TrainOrderForm, seat: TrainSeat): boolean =>
  !form.settings.mayExceedStandard && isOverForAny(form, seat)
export const isChoosable = (form: TrainOrderForm, seat: TrainSeat): boolean =>
  isAvailable(form, seat) && !isForbidden(form, seat)

const rows: [name: string, left: string, right: string][] = [
  ['二等', 'ABC', 'DF'],
  ['一等', 'AC', 'DF'],
  ['商务', 'AC', 'F'],
  ['特等', 'AC', 'F'],
]

/** The letters at both sides of the aisle, where seats can be asked for. */
export function seatRow({ trainNo }: Train, seat: TrainSeat): [left: string[], right: string[]] | undefined {
  const row = /^[GDC]/.test(trainNo) && !isBerth(seat) && rows.find(([kind]) => seat.name.includes(kind))
  return row ? [[...row[1]], [...row[2]]] : undefined
}

export const maySellStanding = (seat: TrainSeat): boolean =>
  (seat.name.includes('二等') && !isBerth(seat)) || seat.name === '硬座'
