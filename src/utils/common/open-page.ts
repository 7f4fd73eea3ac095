import { type NavigateOptions, type Params, pageNav, topPage } from '@/platform/navigation'
import { outsideAddress, resolve, type PackagePage } from '@/platform/routes'
import { readStorage } from '@/platform/storage'
import { valueOf } from '@/request/texts'
import { orderType, orderTypeId } from './codes'
import { urlTranParams } from './route-params'

/**
 * Opens a page of the app by an address from a banner, an article or an announcement: a route, if need be with
 * "?params=" and a list of `key` and `value` records, which editors often write with single quotes.
 */
export function openInnerPage(address: string | undefined): void {
  if (!address) return
  const [route = '', ...rest] = address.split('?params=')
  const list = rest.join('?params=')
  const params = list ? (readList(list) ?? readList(list.replaceAll("'", '"'))) : {}
  const url = outsideAddress(route)
  if (params && url) void pageNav.navigateTo({ url, params })
}

function readList(text: string): Params | undefined {
  try {
    const list: { key: string; value: unknown }[] = JSON.parse(text)
    return Object.fromEntries(list.map(({ key, value }) => [key, value]))
  } catch {
    return undefined
  }
}

/** Opens another firm's app. `closed`: the person is back from there. */
export async function openThreeApply(
  address: string | undefined,
  title?: string,
  closed?: () => void,
): Promise<void> {
  if (address) await openGateway('open-three-app', address, title, closed)
}

/** Opens another firm's web page. */
export const openThreeApplyH5 = (address: string, title?: string): Promise<void> =>
  openGateway('open-three-h5', address, title)

/** Ends once the page is there: whoever waits for it opens no second one. */
function openGateway(
  page: 'open-three-app' | 'open-three-h5',
  address: string,
  title?: string,
  closed?: () => void,
): Promise<void> {
  const params = urlTranParams({ url: address, title })
  return pageNav.navigateTo({
    url: `/src/pages/package-common/open-three-application/${page}?params=${params}`,
    closed,
  })
}

/** Addresses without a host belong to the platform's file server. */
export const getCompleteUrl = (address: string): string =>
  /https?:\/\//.test(address) ? address : `${readStorage<string>('baseUrl') ?? ''}${address}`

// ---- detail pages ----

const { flight, hotel, train, recuperation } = orderTypeId

/** By what a push notification names: "A" is an application, anything else an order's type and kind. */
const detailPages: Record<string, PackagePage> = {
  A: 'travel/apply-order-details/apply-order-details',
  [flight + orderType.O]: 'flight/flight-order-details/order-detail/order-detail',
  [flight + orderType.G]: 'flight/flight-order-details/order-detail-change/order-detail-change',
  [flight + orderType.T]: 'flight/flight-order-details/order-detail-refund/order-detail-refund',
  [hotel + orderType.O]: 'hotel/hotel-order-details/order-detail/order-detail',
  [hotel + orderType.T]: 'hotel/hotel-order-details/order-detail-refund/order-detail-refund',
  [train + orderType.O]: 'train/train-order-details/order-details/order-details',
  [train + orderType.G]: 'train/train-order-details/order-details-change/order-details-change',
  [train + orderType.T]: 'train/train-order-details/order-details-refund/order-details-refund',
  [recuperation + orderType.O]: 'recuperation/recuperation-order-details/order-details/order-details',
  [recuperation + orderType.T]:
    'recuperation/recuperation-order-details/order-details-refund/order-details-refund',
}

export interface PushPayload {
  orderType: string
  typeId?: number | string
  orderId: number | string
}

/** Opens the page that a tapped push notification speaks of. */
export function jgNavigate(payload: PushPayload | string): void {
  const given = typeof payload === 'string' ? (valueOf(payload) as PushPayload | null) : payload
  if (!given) return
  const { orderType, typeId, orderId } = given
  const page = detailPages[orderType === 'A' ? 'A' : `${typeId}${orderType}`]
  if (!page) return
  const url = `/src/pages/package-${page}?transParams=${urlTranParams({ id: orderId })}` as const
  // A second tap, or the next notification about the same order, reads it anew in the same place.
  const isOpen = topPage()?.address === resolve(url).address
  void (isOpen ? pageNav.redirectTo({ url }) : pageNav.navigateTo({ url }))
}

interface KindOfOrder {
  typeId?: number | string
  orderType?: string
}

/** Opens the page of an order. One takes the other's place: what belongs together is looked at to and fro. */
export async function openOrderPage(
  { typeId, orderType }: KindOfOrder,
  link: Params,
  ask?: NavigateOptions['ask'],
): Promise<void> {
  // A hotel has no page for a changed stay: it is the stay.
  const page = detailPages[`${typeId}${orderType}`] ?? detailPages[`${typeId}O`]
  if (!page) return
  const options = { url: `/src/pages/package-${page}?transParams=${urlTranParams(link)}`, ask } as const
  await (isOrderPage(topPage()?.route ?? '') ? pageNav.redirectTo(options) : pageNav.navigateTo(options))
}

/** Such a page, alone on the stack, was opened from outside; going back from it leads home. */
export const isDetailPage = (route: string): boolean =>
  Object.values(detailPages).some((page) => route.includes(page.slice(page.indexOf('/'))))

/** Of an order: the same page of an application is no such. */
export const isOrderPage = (route: string): boolean =>
  isDetailPage(route) && !route.includes('apply-order-details')
