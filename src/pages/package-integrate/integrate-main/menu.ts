import { homeAddress, type HomeTab } from '@/mixins/home-address'
import type { Address, PackagePage } from '@/platform/routes'

const pages = '/src/pages/package-'

/** The functions that host apps name, with the page for each and the tab of the home page to which it belongs. */
const menus: Record<string, [page: PackagePage | '', tab: HomeTab]> = {
  chuchaishenqing: ['travel/travel-apply/travel-apply', 'home'],
  jipiaoyuding: ['flight/book-flight/book-flight', 'home'],
  jiudianyuding: ['hotel/book-hotel/book-hotel', 'home'],
  trainSearch: ['train/book-train/book-train', 'home'],
  wodeshenpi: ['approval/approval-list-new/approval-list-new', 'my'],
  wodeshenqingdan: ['travel/apply-order-list/apply-order-list', 'my'],
  scheduleHistory: ['main/trips/history/history', 'home'],
  jipiaodingdan: ['flight/flight-order-list/flight-order-list', 'my'],
  jiudiandingdan: ['hotel/hotel-order-list/order-list/order-list', 'my'],
  trainOrderList: ['train/train-order-list/order-list/order-list', 'my'],
  wodechaibiao: ['common/trip-standar/trip-standar', 'my'],
  'jiudianyuding-xiangqing': ['hotel/hotel-order-details/order-detail-leader/order-detail-leader', 'my'],
  // An order, and a changed one.
  jipiaodingdanxiangqingO: ['flight/flight-order-details/order-detail-leader/order-detail-leader', 'my'],
  jipiaodingdanxiangqingG: ['flight/flight-order-details/order-detail-leader/order-detail-leader', 'my'],
  trainDetailO: ['train/train-order-details/order-details-leader/order-details-leader', 'my'],
  trainDetailG: ['train/train-order-details/order-details-leader/order-details-leader', 'my'],
  'wodeshenqingdan-xiangqing': ['travel/apply-order-details/apply-order-details', 'my'],
  carApplyAudit: ['car/car-apply-detail/car-apply-detail', 'my'],
  /** A tab of the home page itself. */
  trips: ['', 'trips'],
}

const find = (menu: string, suffix = '') => {
  const key = menu + suffix
  return Object.hasOwn(menus, key) ? menus[key] : undefined
}

/** Empty where no page stands behind the name. */
export function convertUrl(menu: string, suffix?: string): Address | '' {
  const [page, tab] = find(menu, suffix) ?? []
  if (page) return `${pages}${page}`
  return tab ? homeAddress(tab) : ''
}

export const convertParentUrl = (menu: string, suffix?: string): HomeTab => find(menu, suffix)?.[1] ?? 'home'
