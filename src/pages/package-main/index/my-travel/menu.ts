import { getLan } from '@/locales'

/** An entry of the "my" tab. The user's role menu decides by `name` whether it shows. */
export interface MenuEntry {
  name: string
  icon: string
  text: string
  url: string
  /** Carries the number of bills that wait for the user's approval. */
  tips?: boolean
}

const entry = (name: string, icon: string, textKey: string, url: string, tips = false): MenuEntry => ({
  name,
  icon,
  text: getLan(`my.menu.${textKey}`),
  url: `/src/pages/${url}`,
  tips,
})

export const getMenu = () => ({
  headerBtns: [
    entry('myStanrd', 'standard', 'myStanrd', 'package-common/trip-standar/trip-standar'),
    entry('invoiceHeader', 'receipt', 'invoiceHeader', 'package-my/invoice-title/invoice-title'),
    entry('hotelCollect', 'star', 'hotelCollect', 'package-hotel/hotel-collection/hotel-collection'),
    entry('dataAnalysis', 'report', 'dataAnalysis', 'package-year-report/report-twenty-four/report/report'),
  ],
  groups: {
    first: [
      entry('travelApply', 'application', 'travelApply', 'package-travel/apply-order-list/apply-order-list'),
      entry(
        'approvalBill',
        'approval',
        'approvalBill',
        'package-approval/approval-list-new/approval-list-new',
        true,
      ),
      entry(
        'confirmOrder',
        'cost-confirm',
        'confirmOrder',
        'package-order-confirm/order-confirm/order-confirm',
      ),
      entry('myReimburse', 'wallet', 'myReimburse', 'package-reimburse/travel-reimburse/travel-reimburse'),
    ],
    second: [
      entry(
        'flightOrder',
        'ticket-flight',
        'flightOrder',
        'package-flight/flight-order-list/flight-order-list',
      ),
      entry('hotelOrder', 'hotel', 'hotelOrder', 'package-hotel/hotel-order-list/order-list/order-list'),
      entry('trainOrder', 'train', 'trainOrder', 'package-train/train-order-list/order-list/order-list'),
      entry(
        'alternateOrder',
        'hourglass',
        'alternateOrder',
        'package-train/alternate-order-list/alternate-order-list',
      ),
      entry('useCarOrder', 'car', 'useCarOrder', 'package-car/car-order-list/order-list/order-list'),
      entry(
        'personalOrder',
        'private-trip',
        'personalOrder',
        'package-personal/personal-order-list/personal-order-list/personal-order-list',
      ),
      entry(
        'recuperationOrder',
        'recuperation',
        'recuperationOrder',
        'package-recuperation/recuperation-order-list/recuperation-order-list',
      ),
      entry(
        'teambuildingOrder',
        'team-building',
        'teambuildingOrder',
        'package-teambuilding/teambuilding-order/teambuilding-order',
      ),
    ],
    third: [
      entry(
        'NonCompanyPerson',
        'users',
        'nonLocalPersonnel',
        'package-main/non-local-personnel-list/non-local-personnel-list',
      ),
      entry('about', 'about', 'about', 'package-main/about/about'),
    ],
  },
})
