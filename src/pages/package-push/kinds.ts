import type { PushApplication } from '@/api/records/push'
import { lazyTextsOf } from '@/locales'
import { readStorage } from '@/platform/storage'
import { applyType, orderTypeId } from '@/utils/common/codes'

/** What tells apart how trips, rides, work at a site and journeys abroad are handed over. */
export interface PushKind {
  /** The tab, and the home page's word on whether the company has it. */
  title(): string
  option: 'isShowTravel' | 'isShowCar' | 'isShowDispatch' | 'isShowNational'
  /** Business trips are asked for without one. */
  applyType?: number
  /** What can have been booked. */
  bookings: readonly number[]
  lastStep(): string
  /** Costs that people have entered by hand: can be added, only read, or aren't there at all. */
  supplements: 'added' | 'read' | 'none'
  /** Always whole applications, whatever has become of them; the platform judges them when they are sent. */
  isUnchecked?: boolean
  /** In companies with the easy way it takes one step. */
  hasEasyWay?: boolean
  /** More travellers than these wait behind a tap. */
  shownTravellers?: number
}

/** Trips are handed over in one step, and taken back without giving a reason. The home page has found that out. */
export const isEasyMode = (): boolean => readStorage('isEasyPushMode') === true

const text = lazyTextsOf('pushOrder')
const { flight, hotel, train, useCar } = orderTypeId
const bookings = [flight, hotel, train, useCar]

/** In the order of the tabs. */
export const pushKinds: readonly PushKind[] = [
  {
    title: text('travelTab'),
    option: 'isShowTravel',
    bookings,
    lastStep: text('addSubsidy'),
    supplements: 'added',
    hasEasyWay: true,
  },
  {
    title: text('carTab'),
    option: 'isShowCar',
    applyType: applyType.car,
    bookings: [useCar],
    lastStep: text('reimbursement'),
    supplements: 'none',
    isUnchecked: true,
  },
  {
    title: text('dispatchTab'),
    option: 'isShowDispatch',
    applyType: applyType.fieldAssignment,
    bookings,
    lastStep: text('viewSubsidy'),
    supplements: 'read',
    shownTravellers: 10,
  },
  {
    title: text('nationalTab'),
    option: 'isShowNational',
    applyType: applyType.international,
    bookings,
    lastStep: text('addSubsidy'),
    supplements: 'added',
  },
]

/** Lists are asked for one kind of application, and don't repeat which. */
export const ofKind = (
  { applyType: ownType = applyType.business }: PushKind,
  trips: readonly PushApplication[] = [],
): PushApplication[] => trips.map((trip) => ({ applyType: ownType, ...trip }))

/** All that a trip can have cost. */
export const costsOf = ({ bookings, supplements }: PushKind): readonly number[] =>
  supplements === 'none' ? bookings : [...bookings, orderTypeId.account].sort((a, b) => a - b)
