/*
 * Holds the full menu of the "my" tab, before anything is hidden: a row of header buttons and
 * three groups. It knows nothing of roles; whoever calls `getMenu` filters the entries and may add
 * to their addresses.
 */
import { getLan, textFor } from '@/locales'
import type { Address, PackagePage } from '@/platform/routes'

/** An entry of the "my" tab. The user's role menu decides by `name` whether it shows. */
export interface MyEntry {
  /**
   * Also the key for the entry's text and for the rules that open it without the menu, so a new
   * spelling has to be carried to all of these places.
   */
  name: string
  icon: string
  text: string
  /**
   * Without a query here; parameters are added when the entries are chosen.
   */
  url: Address
  /** Carries the number of bills that wait for the user's approval. */
  tips?: boolean
}

/**
 * `more` is spread last, so it wins over the values worked out here: 'NonCompanyPerson' brings its
 * own text that way. A name without a text gets an empty one.
 */
const entry = (name: string, icon: string, page: PackagePage, more?: Partial<MyEntry>): MyEntry => ({
  name,
  icon,
  text: textFor('my.menu', name) ?? '',
  url: `/src/pages/package-${page}`,
  ...more,
})

/**
 * A function, so the texts are looked up anew on each call instead of once at load. Filtering
 * keeps the order, so entries show in the order they have here.
 */
export const getMenu = () => ({
  headerBtns: [
    entry('myStanrd', 'standard', 'common/trip-standar/trip-standar'),
    entry('invoiceHeader', 'receipt', 'my/invoice-title/invoice-title'),
    entry('hotelCollect', 'star', 'hotel/hotel-collection/hotel-collection'),
    entry('dataAnalysis', 'report', 'year-report/report-twenty-four/report/report'),
  ],
  first: [
    entry('travelApply', 'application', 'travel/apply-order-list/apply-order-list'),
    entry('approvalBill', 'approval', 'approval/approval-list-new/approval-list-new', { tips: true }),
    entry('confirmOrder', 'cost-confirm', 'order-confirm/order-confirm/order-confirm'),
    entry('confirmTravel', 'flag', 'confirm/travel-confirm/travel-list/travel-list'),
    entry('confirmBuZhu', 'subsidy', 'confirm/subsidy-confirm/subsidy-list/subsidy-list'),
    entry('feeRecord', 'file-plus', 'subsidy/cost-itemListAll/cost-itemListAll'),
    entry('myReimburse', 'wallet', 'reimburse/travel-reimburse/travel-reimburse'),
  ],
  second: [
    entry('flightOrder', 'ticket-flight', 'flight/flight-order-list/flight-order-list'),
    entry('hotelOrder', 'hotel', 'hotel/hotel-order-list/order-list/order-list'),
    entry('trainOrder', 'train', 'train/train-order-list/order-list/order-list'),
    entry('alternateOrder', 'hourglass', 'train/alternate-order-list/alternate-order-list'),
    entry('useCarOrder', 'car', 'car/car-order-list/order-list/order-list'),
    entry(
      'personalOrder',
      'private-trip',
      'personal/personal-order-list/personal-order-list/personal-order-list',
    ),
    entry(
      'recuperationOrder',
      'recuperation',
      'recuperation/recuperation-order-list/recuperation-order-list',
    ),
    entry('teambuildingOrder', 'team-building', 'teambuilding/teambuilding-order/teambuilding-order'),
  ],
  third: [
    entry('NonCompanyPerson', 'users', 'main/non-local-personnel-list/non-local-personnel-list', {
      text: getLan('my.menu.nonLocalPersonnel'),
    }),
    entry('about', 'about', 'main/about/about'),
  ],
})
