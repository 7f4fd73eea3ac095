import { sysConfigTravel } from '@env/index'
import type { Id } from '@/api/records/common'
import { getLan, textFor } from '@/locales'
import { getSystemInfo } from '@/platform/device'
import type { PackagePage, Route } from '@/platform/routes'
import { privateOrders } from '@/utils/company-settings/orders'
import type { BookingKind } from '@/utils/gates/travel-tools'
import type { Tile } from '@/utils/login/kept-home'
import type { HomeInfo } from '../home-info'

/**
 * The functions of the app on the home page, in their order: the code that grants each in a person's menu, its picture
 * in `skins.css`, and its page. A booking has checks of its own instead, and the expense system an address.
 */
const definitions: [type: string, picture: string, page: PackagePage | BookingKind | ExpenseSystem][] = [
  ['apply', 'apply', 'travel/travel-apply/travel-apply'],
  ['carApply', 'car-apply', 'car/car-apply-list/car-apply-list'],
  ['flight', 'flight', 'flight'],
  ['hotel', 'hotel', 'hotel'],
  ['train', 'train', 'train'],
  ['useCar', 'use-car', 'useCar'],
  ['reimburse', 'reimburse', 'push/unpush-order-select/unpush-order-select'],
  ['travelConfirm', 'travel-confirm', 'confirm/travel-confirm/travel-list/travel-list'],
  ['subsidyConfirm', 'subsidy-confirm', 'confirm/subsidy-confirm/subsidy-list/subsidy-list'],
  ['costConfirm', 'cost-confirm', 'cost/cost-list/cost-list'],
  ['teambuilding', 'team-building', 'teambuilding/teambuilding-list/teambuilding-list'],
  ['personTravel', 'person-travel', 'private/private-home/private-home'],
  ['orderConfirm', 'order-confirm', 'order-confirm/order-confirm/order-confirm'],
  ['onSiteDispatch', 'on-site-dispatch', 'onsiteDispatch/unpush-dispatch-list/unpush-dispatch-list'],
  ['nationalTravel', 'national-travel', 'national/apply-national-order-list/apply-national-order-list'],
  ['publicToPrivate', 'public-to-private', 'toprivate/to-private-list/to-private-list'],
  ['messageBoard', 'message-board', 'feedback/leave-word-list/leave-word-list'],
  ['recuperation', 'recuperate', 'recuperation/product-list/product-list'],
  ['visitFamily', 'visit-family', 'visit-family/visit-family-list/visit-family-list'],
  ['mobileExpense', 'mobileExpense', 'expenseSystem'],
  ['travelReimburse', 'travel-reimburse', 'reimburse/travel-reimburse/travel-reimburse'],
  ['flightStatus', 'flight-status', 'flight-status/check-flight-status/check-flight-status'],
]

type ExpenseSystem = 'expenseSystem'
const bookings = ['flight', 'hotel', 'train', 'useCar']
export const isBooking = (page: string): page is BookingKind => bookings.includes(page)

/** A booking's name, or the route of a page. What an older version has kept may be gone. */
export function targetOf({ type }: Tile): BookingKind | ExpenseSystem | Route | undefined {
  const page = definitions.find(([name]) => name === type)?.[2]
  if (!page || page === 'expenseSystem' || isBooking(page)) return page
  return `/src/pages/package-${page}`
}

/** How much waits behind a tile, where somebody has counted. */
export type Counts = Partial<Record<string, number>>

/** All tiles; the menu and the company's settings decide which of them show. */
export function tilesFor(menu: readonly string[], info?: HomeInfo, counts: Counts = {}): Tile[] {
  const rules: Record<string, () => boolean> = {
    publicToPrivate: () => !!info?.setting(privateOrders),
    travelReimburse: () => menu.includes('travelReimbursement'),
    mobileExpense: () => menu.includes('mobileExpense') && !isOutsideItsApp(),
  }
  return definitions.map(([type, picture]) => ({
    type,
    name: nameOf(type),
    imgClass: `menu-${picture}`,
    isShow: rules[type]?.() ?? menu.includes(type),
    count: badgeOf(type === 'reimburse' ? info?.noPushApplyCount : counts[type]),
  }))
}

const nameOf = (type: string): string =>
  type === 'reimburse' && sysConfigTravel.callsReimbursementExpenses
    ? getLan('home.application.expenseReimburse')
    : (textFor('home.application', type) ?? '')

const isOutsideItsApp = (): boolean =>
  sysConfigTravel.integrationMode === 'pel' && getSystemInfo().platform === 'other'

export const badgeOf = (count: Id = 0): string | number | undefined =>
  Number(count) > 99 ? '99+' : Number(count) || undefined
