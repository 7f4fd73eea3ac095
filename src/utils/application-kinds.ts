import type { TravelApply, Traveller } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'
import { getLan, type TextKey } from '@/locales'
import { pageNav } from '@/platform/navigation'
import type { PackagePage, Route } from '@/platform/routes'
import { loginContext } from '@/session'
import { applyState, applyType, billTypeTravel } from '@/utils/common'
import { looseEqual } from '@/utils/commonUtil'
import {
  carApplications,
  dispatches,
  familyVisits,
  journeysAbroad,
} from '@/utils/company-settings/applications'
import type { BookingKind } from '@/utils/gates/travel-tools'
import { modal } from '@/utils/ModalsManager'

export type Bookable = BookingKind | 'recuperation'

/** What the rest of the app knows of each kind of application. How its form works stands with its pages. */
export interface ApplicationKind {
  applyType: number
  /** Under which its record, its cost rows and its changes run. */
  billType: string
  /** Rows that wait for approval may name this one instead. */
  approvalType?: string
  /** In lists and filters. */
  name: TextKey
  /** For those who approve it. */
  title: TextKey
  /** What can be booked for it: its card offers it in this order, and where that is booked, the application is found. */
  bookings: readonly Bookable[]
  /** An order made for another application can go on with this one. */
  takesOrders: boolean
  /** By which a company switches the kind on; without one it is always there. */
  setting?: typeof carApplications | typeof journeysAbroad | typeof dispatches | typeof familyVisits
  pages: { form: Route; change: Route; details: Route }
  cancelQuestion: TextKey
  /** What shows after it was cancelled, in place of its form. */
  afterCancelling?: Route
  /** What can be done with it besides changing, copying and cancelling: on its cards, wherever they stand. */
  actions: readonly KindAction[]
}

export interface KindAction {
  text(application: TravelApply): TextKey
  isOffered(application: TravelApply): boolean
  /** In lists it has other words, and stands beside the change of the application only. */
  inLists?: Pick<KindAction, 'text'>
  run(application: TravelApply): Promise<unknown>
}

const pages = (form: PackagePage, change: PackagePage, details: PackagePage): ApplicationKind['pages'] => ({
  form: `/src/pages/package-${form}` as Route,
  change: `/src/pages/package-${change}` as Route,
  details: `/src/pages/package-${details}` as Route,
})

const businessTrip: ApplicationKind = {
  applyType: applyType.business,
  billType: billTypeTravel.apply,
  name: 'apply_order_list.filtersTypeOptions.businessTripApplication',
  title: 'apply_order_list.filtersTypeOptions.businessTripApplication',
  bookings: ['flight', 'hotel', 'train', 'useCar'],
  takesOrders: true,
  pages: pages(
    'travel/travel-apply/travel-apply',
    'travel/travel-apply-change/travel-apply-change',
    'travel/apply-order-details/apply-order-details',
  ),
  cancelQuestion: 'apply_order_operate.cancelConfirmText',
  actions: [],
}

/** In the order in which people choose among them. */
export const applicationKinds: readonly ApplicationKind[] = [
  businessTrip,
  {
    applyType: applyType.car,
    billType: billTypeTravel.car,
    name: 'apply_order_list.filtersTypeOptions.vehicleApplication',
    title: 'todo.carOverApproval',
    bookings: ['useCar'],
    takesOrders: false,
    setting: carApplications,
    pages: pages(
      'car/car-apply/car-apply',
      'car/car-apply-change/car-apply-change',
      'car/car-apply-detail/car-apply-detail',
    ),
    cancelQuestion: 'apply_order_operate.cancelCarConfirmText',
    actions: [],
  },
  {
    applyType: applyType.international,
    billType: billTypeTravel.nationalTravelApply,
    name: 'apply_order_list.filtersTypeOptions.internationalApplication',
    title: 'todo.nationalTravelApply',
    bookings: ['flight', 'hotel', 'train'],
    takesOrders: false,
    setting: journeysAbroad,
    pages: pages(
      'national/travel-national-apply/travel-national-apply',
      'national/travel-national-apply-change/travel-apply-change',
      'national/national-apply-order-details/apply-order-details',
    ),
    cancelQuestion: 'apply_order_operate.cancelConfirmText',
    actions: [
      {
        text: ({ totalCount }) => (Number(totalCount) > 0 ? 'home.viewQuote' : 'home.quoteOnline'),
        isOffered: ({ state }) => codeIs(state, applyState.inEffect, applyState.inReview),
        inLists: {
          text: ({ totalCount }) =>
            `apply_order_list.${Number(totalCount) > 0 ? 'seeCheckPriceBtn' : 'checkPriceBtn'}`,
        },
        run: openInquiry,
      },
    ],
  },
  {
    applyType: applyType.fieldAssignment,
    billType: billTypeTravel.onsiteDispatchApplyApprove,
    name: 'apply_order_list.filtersTypeOptions.fieldAssignmentApplication',
    title: 'todo.onsiteDispatchApply',
    bookings: ['flight', 'hotel', 'train'],
    takesOrders: true,
    setting: dispatches,
    pages: pages(
      'onsiteDispatch/dispatch-apply/dispatch-apply',
      'onsiteDispatch/dispatch-apply-change/dispatch-apply-change',
      'onsiteDispatch/dispatch-order-details/dispatch-order-details',
    ),
    cancelQuestion: 'apply_order_operate.cancelDaspatchConfirmText',
    actions: [
      {
        text: () => 'onSiteDispatch.clockInBtn',
        isOffered: ({ state, travelApplyUsers = [] }) =>
          codeIs(state, applyState.inEffect) && !staysAtHome(travelApplyUsers),
        run: (apply) =>
          pageNav.navigateTo({
            url: `/src/pages/package-onsiteDispatch/clock-in/clock-in?applyId=${apply.id}`,
            params: { apply },
          }),
      },
    ],
  },
  {
    applyType: applyType.visitFamily,
    billType: billTypeTravel.apply,
    approvalType: billTypeTravel.visitFamilyApplyApprove,
    name: 'apply_order_list.filtersTypeOptions.visitFamilyApplication',
    title: 'visitFamily.visitFamilyApply.navBarTitle',
    bookings: ['flight', 'train'],
    takesOrders: false,
    setting: familyVisits,
    pages: pages(
      'visit-family/travel-package-visit-family-apply/travel-package-visit-family-apply',
      'visit-family/travel-apply-change/travel-apply-change',
      'visit-family/apply-order-details/apply-order-details',
    ),
    cancelQuestion: 'apply_order_operate.cancelConfirmText',
    afterCancelling: '/src/pages/package-visit-family/visit-family-list/visit-family-list',
    actions: [],
  },
  {
    applyType: applyType.recuperation,
    billType: billTypeTravel.recuperateApplyApprove,
    name: 'apply_order_list.filtersTypeOptions.recuperationApplication',
    title: 'todo.recuperateApply',
    bookings: ['recuperation', 'flight', 'train'],
    takesOrders: true,
    pages: pages(
      'recuperation/recuperate-apply/recuperate-apply',
      'recuperation/recuperate-apply-change/recuperate-apply-change',
      'recuperation/apply-order-details/apply-order-details',
    ),
    cancelQuestion: 'apply_order_operate.cancelRecuperationConfirmText',
    actions: [],
  },
]

export const kindsToBook = (wanted: Bookable): number[] =>
  applicationKinds.filter(({ bookings }) => bookings.includes(wanted)).map(({ applyType }) => applyType)

export const findApplicationKind = (type: Id | undefined): ApplicationKind | undefined =>
  applicationKinds.find((kind) => looseEqual(kind.applyType, type))

/** By an application's `applyType`; whatever has none is a business trip. */
export const applicationKind = (type: Id | undefined): ApplicationKind =>
  findApplicationKind(type) ?? businessTrip

/** By the type of its bill, under which it waits for approval; undefined for whatever else waits. */
export const kindOfBill = (type: Id | null | undefined): ApplicationKind | undefined =>
  applicationKinds.find(({ billType, approvalType }) =>
    [billType, approvalType ?? billType].some((one) => looseEqual(one, type)),
  )

/** Whoever has made an application may. Some lists tell no more of its travellers than their names, which is no "yes". */
const staysAtHome = (travellers: readonly Traveller[]): boolean =>
  travellers.length > 0 &&
  travellers.every(({ userId }) => userId !== undefined && !looseEqual(userId, loginContext().userId))

/** Prices of trips abroad are asked for, and answered, on sheets of their own. */
async function openInquiry(application: TravelApply): Promise<void> {
  const count = Number(application.totalCount) || 0
  const isOpen = count === 1 || looseEqual(application.userId, loginContext().userId)
  if (!isOpen) return modal.showToast(getLan('nationalInquiry.applyInquiryError'))
  const page = count === 1 ? 'inquiry-sheet-details/inquiry-sheet-details' : 'inquiry-sheet/inquiry-sheet'
  return pageNav.navigateTo({
    url: `/src/pages/package-national/${page}?applyId=${application.id}&isAddMode=${count !== 2}`,
  })
}
