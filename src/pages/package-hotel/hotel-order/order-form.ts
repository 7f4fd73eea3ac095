import { sysConfigTravel } from '@env/index'
import type { HotelOrderEntry } from '@/api/records/hotel-booking'
import type { Id } from '@/api/records/common'
import type { Reason } from '@/api/records/flight-booking'
import type { HotelGuestWithStandard, SharedRoom } from '@/api/records/hotel'
import type { TravelType } from '@/api/records/parameters'
import type { Attachment } from '@/components/attachment/attachment'
import { needsApproval } from '@/components/booking/charge/approval'
import { chargeParameters, newCharge, type ChargedForm } from '@/components/booking/charge/charged-form'
import type { seasonOf } from '@/components/hotel/dates/seasons'
import { nightsToPay, priceOfRoom } from '@/components/hotel/ordering/room-order'
import type { Asked } from '@/utils/asked'
import { isOn, looseEqual } from '@/utils/commonUtil'
import { accMul, accSub } from '@/utils/money'
import { cityControl } from '@/utils/company-settings/applications'
import { differenceRule, longStay, longStaysAreMarked } from '@/utils/company-settings/hotels'
import { orderReminder } from '@/utils/company-settings/orders'
import { unset, type Settings } from '@/utils/settings'

export const parameters = {
  ...chargeParameters,
  /** 1: whoever pays the difference has to explain it and ask for it, too. */
  selfPayRule: differenceRule,
  areLongStaysMarked: longStaysAreMarked,
  longStay,
  /** Goes to the platform as it stands. */
  cityControl,
  isReminded: orderReminder,
} as const

/** Who pays what a room costs above the standard. */
export type Payer = 'company' | 'guest'
export type ReasonField = 'overReason' | 'emergencyReason'

/** A room on its way to an order. */
export interface HotelOrderForm extends ChargedForm {
  entry: HotelOrderEntry
  settings: Settings<typeof parameters>
  /** Where the stay lies. What isn't known goes without a season. */
  season?: Asked<ReturnType<typeof seasonOf>>
  /** Asked only where the guest may pay the difference. */
  payer?: Payer
  /** Of the trip, and whole: lists may leave out by whom the difference is paid. */
  tripType?: TravelType
  reasonLists: Partial<Record<ReasonField, Asked<Reason[]>>>
  overReason: string
  emergencyReason: string
  /** "10:00-14:00", of a room by the hour. */
  hours: string
  remark: string
  attachmentData: Attachment[]
  /** The person has read that the hotel has rooms within the standard. */
  knowsCheaper: boolean
  /** The company has every stay approved, which only the workflow engine knows. */
  areAllApproved?: Asked<boolean>
  /** Orders that stood before this one was sent: by them a lost answer is made up for. */
  knownOrders?: Id[]
}

export const newOrderForm = (entry: HotelOrderEntry): HotelOrderForm => ({
  ...newCharge({
    travellers: guestsOf(entry),
    application: entry.applyOrder?.id ? entry.applyOrder : undefined,
    emergency: entry.hotelRoom.isEmergencyQuery && 'wanted',
  }),
  entry,
  settings: unset(parameters),
  reasonLists: {},
  overReason: '',
  emergencyReason: '',
  hours: '',
  remark: '',
  attachmentData: [],
  knowsCheaper: false,
})

// ---- who sleeps where ----

export const sharedRooms = ({ filterParams }: HotelOrderEntry): SharedRoom[] =>
  isOn(filterParams.isOpenCohabitation)
    ? (filterParams.cohabitationInfo ?? []).filter(({ checked }) => checked)
    : []

/** Two who share a room have its number in common. */
type Guest = HotelGuestWithStandard & { roomNo?: string }

function guestsOf(entry: HotelOrderEntry): Guest[] {
  const { personList = [] } = entry.filterParams
  const rooms = sharedRooms(entry)
  if (!rooms.length) return personList
  return rooms.flatMap(({ p1, p2 }, at) =>
    [p1, p2]
      .filter(({ userId }) => userId !== undefined)
      .map((mate) => ({
        ...(mate as HotelGuestWithStandard),
        // Paired in an application, people brought the standard of its flights along.
        ...personList.find(({ userId }) => looseEqual(userId, mate.userId)),
        roomNo: String(at),
      })),
  )
}

export const roomCount = ({ entry, travelApplyUsers }: HotelOrderForm): number =>
  sharedRooms(entry).length || travelApplyUsers.length

// ---- amounts ----

export const priceOfAll = (form: HotelOrderForm): number => accMul(priceOfRoom(form), roomCount(form))

/** What a night may cost; undefined: anything. */
export const standardOf = ({ entry }: Pick<HotelOrderForm, 'entry'>): number | undefined =>
  Number(entry.filterParams.checkiner?.chaibiaodiscount) || undefined

/** The company bears a room up to the standard, its guest the rest. */
export function ownPartOf(form: HotelOrderForm): number {
  const limit = standardOf(form)
  if (!paysOwnPart(form) || limit === undefined) return 0
  return Math.max(0, accSub(priceOfRoom(form), accMul(limit, nightsToPay(form))))
}

// ---- above the standard ----

const MUST_ASK = 1

export const mayPayOwnPart = ({ entry }: HotelOrderForm): boolean => !!entry.hotelRoom.isOverStandarSelfPay

const paidByCompany = ['002', '008']

/** In this edition the kind of trip leaves no choice. */
export function onlyPayer(form: HotelOrderForm): Payer | undefined {
  if (!sysConfigTravel.tripTypeDecidesPayer || !mayPayOwnPart(form)) return undefined
  return paidByCompany.includes(form.tripType?.travelTypeCode ?? '') ? 'company' : 'guest'
}

export const isPaidForSeveral = ({ travelApplyUsers }: HotelOrderForm, payer?: Payer): boolean =>
  payer === 'guest' && travelApplyUsers.length > 1

/** The only one is chosen already, unless it wouldn't do. */
export function payerOf(form: HotelOrderForm): Payer | undefined {
  const only = onlyPayer(form)
  if (only && !isPaidForSeveral(form, only)) return only
  return only && form.payer !== only ? undefined : form.payer
}

/** The room is dearer than a guest may take. Of several, only those have to be agreed to. */
export function isAbove({ entry, travelApplyUsers }: HotelOrderForm, guest: Guest): boolean {
  const { isOverStandar, product } = entry.hotelRoom
  if (!isOverStandar || travelApplyUsers.length === 1) return !!isOverStandar
  const { roomNo, chaibiaoDiscount } = guest
  const limit = roomNo === undefined ? chaibiaoDiscount : sharedRooms(entry)[Number(roomNo)]?.totalStandard
  // 0 sets no limit.
  return Number(product.avgPrice) > (Number(limit) || Infinity)
}

const paysOwnPart = (form: HotelOrderForm): boolean => mayPayOwnPart(form) && payerOf(form) === 'guest'

/** Whoever pays the difference needn't ask for it, unless the company says so. */
export const isFreeToPay = ({ settings }: HotelOrderForm): boolean => settings.selfPayRule !== MUST_ASK

/** It is paid as soon as the room is booked, and nobody has to agree. */
export const isPaidAtOnce = (form: HotelOrderForm): boolean => paysOwnPart(form) && isFreeToPay(form)

/** Whoever pays the difference still needs a word for another city than the application's. */
export const needsWordForCity = (form: HotelOrderForm): boolean =>
  needsApproval(form, { isSpecial: false, isAlways: false })

export const isApprovedAlways = (form: HotelOrderForm): boolean =>
  !!form.areAllApproved?.data && !isPaidAtOnce(form)

/** What is special about the room, and so what the person has to give a reason for. */
export const isAsked: Record<ReasonField, (form: HotelOrderForm) => boolean> = {
  overReason: (form) =>
    mayPayOwnPart(form) ? !!payerOf(form) && !isPaidAtOnce(form) : !!form.entry.hotelRoom.isOverStandar,
  emergencyReason: ({ entry }) => !!entry.hotelRoom.isEmergencyQuery,
}

/** An answer that is no longer asked for doesn't count. */
export const reasonOf = (form: HotelOrderForm, field: ReasonField): string =>
  isAsked[field](form) ? form[field] : ''

/** Somebody has to agree before the hotel hears of the order. */
export function needsWord(form: HotelOrderForm): boolean {
  if (isPaidAtOnce(form)) return needsWordForCity(form)
  const isSpecial = !!reasonOf(form, 'overReason') || !!reasonOf(form, 'emergencyReason')
  return needsApproval(form, { isSpecial, isAlways: isApprovedAlways(form) })
}

export const isLongStay = (form: HotelOrderForm): boolean =>
  form.settings.areLongStaysMarked && nightsToPay(form) >= form.settings.longStay

// ---- what was written ----

/** What a person finds again in the form of another room of this hotel. Each field has to say. */
const isKept: Record<keyof HotelOrderForm, boolean> = {
  payer: true,
  overReason: true,
  emergencyReason: true,
  remark: true,
  attachmentData: true,
  travelReason: true,
  tripSelectItem: true,
  currFormData: true,

  entry: false,
  settings: false,
  isInter: false,
  userInfo: false,
  rank: false,
  application: false,
  tripType: false,
  route: false,
  cityLimit: false,
  cityRule: false,
  emergency: false,
  travelApplyUsers: false,
  isShareCost: false,
  costShareList: false,
  season: false,
  reasonLists: false,
  hours: false,
  knowsCheaper: false,
  areAllApproved: false,
  keepsAccounts: false,
  takesOnlyAskedBusinessKind: false,
  knownOrders: false,
}

/** Kept as long as the pages of the hotel are open: a room that was refused costs nobody what he has written. */
const written = new WeakMap<object, Partial<HotelOrderForm>>()

export function keepEntered(form: HotelOrderForm): void {
  const names = Object.keys(isKept) as (keyof HotelOrderForm)[]
  const kept = names.filter((name) => isKept[name]).map((name) => [name, form[name]])
  if (form.entry.hotelInfo) written.set(form.entry.hotelInfo, Object.fromEntries(kept))
}

export function takeUpEntered(form: HotelOrderForm): void {
  const { hotelInfo } = form.entry
  Object.assign(form, hotelInfo && written.get(hotelInfo))
}
