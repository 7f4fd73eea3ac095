import { tellOrderChanged } from '@/components/order/flight/actions'
import { getLan } from '@/locales'
import { pageNav } from '@/platform/navigation'
import { writeStorage } from '@/platform/storage'
import { modal } from '@/utils/ModalsManager'
import type { BookedFlight } from './kind'

/** The result takes the place of the whole road: no sent form stays behind it. */
export async function showBooked({ order, message }: BookedFlight, priceCompare: string): Promise<void> {
  // A token belongs to one request.
  const { kvxToken: _token, ...kept } = order
  writeStorage('flightOrderData', kept)
  writeStorage('flightOrderResult', true)
  writeStorage('flightOrderMessage', message)
  writeStorage('flightBookPriceCompare', priceCompare)
  tellOrderChanged()
  modal.showToast(getLan('orderSuccess'))
  await pageNav.redirectTo({
    url: '/src/pages/package-common/order-result/order-result',
    from: '/src/pages/package-flight/book-flight/book-flight',
  })
}
