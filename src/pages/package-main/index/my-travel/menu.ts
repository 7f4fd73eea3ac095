import { getLan, textFor } from '@/locales'

/** An entry of the "my" tab. The user's role menu decides by `name` whether it shows. */
export interface MenuEntry {
  name: string
  icon: string
  text: string
  url: string
  /** Carries the number of bills that wait for the user's approval. */
  tips?: boolean
}

const entry = (name: string, icon: string, page: string, more?: Partial<MenuEntry>): MenuEntry => ({
  name,
  icon,
  text: textFor('my.menu', name) ?? '',
  url: `/src/pages/${page}`,
  ...more,
})

export const getMenu = () => ({
  headerBtns: [
    entry('myStanrd', 'standard', 'package-common/trip-standar/trip-standar'),
    entry('invoiceHeader', 'receipt', 'package-my/invoice-title/invoice-title'),
    entry('hotelCollect', 'star', 'package-hotel/hotel-collection/hotel-collection'),
    entry('dataAnalysis', 'report', 'package-year-report/report-twenty-four/report/report'),
  ],
  first: [
    entry('travelApply', 'application', 'package-travel/apply-order-list/apply-order-list'),
    entry('approvalBill', 'approval', 'package-approval/approval-list-new/approval-list-new', { tips: true }),
    entry('confirmOrder', 'cost-confirm', 'package-order-confirm/order-confirm/order-confirm'),
    entry('myReimburse', 'wallet', 'package-reimburse/travel-reimburse/travel-reimburse'),
  ],
  second: [
    entry('flightOrder', 'ticket-flight', 'package-flight/flight-order-list/flight-order-list'),
    entry('hotelOrder', 'hotel', 'package-hotel/hotel-order-list/order-list/order-list'),
    entry('trainOrder', 'train', 'package-train/train-order-list/order-list/order-list'),
    entry('alternateOrder', 'hourglass', 'package-train/alternate-order-list/alternate-order-list'),
    entry('useCarOrder', 'car', 'package-car/car-order-list/order-list/order-list'),
    entry(
      'personalOrder',
      'private-trip',
      'package-personal/personal-order-list/personal-order-list/personal-order-list',
    ),
    entry(
      'recuperationOrder',
      'recuperation',
      'package-recuperation/recuperation-order-list/recuperation-order-list',
    ),
    entry('teambuildingOrder', 'team-building', 'package-teambuilding/teambuilding-order/teambuilding-order'),
  ],
  third: [
    entry('NonCompanyPerson', 'users', 'package-main/non-local-personnel-list/non-local-personnel-list', {
      text: getLan('my.menu.nonLocalPersonnel'),
    }),
    entry('about', 'about', 'package-main/about/about'),
  ],
})
