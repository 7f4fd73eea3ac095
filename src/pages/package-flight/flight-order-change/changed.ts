import { tellOrderChanged } from '@/components/order/flight/actions'
import { getLan } from '@/locales'
import { pageNav } from '@/platform/navigation'
import { writeStorage } from '@/platform/storage'
import { modal } from '@/utils/ModalsManager'
import type { BookedFlight } from '../flight-order/kind'

/** The result takes the place of the whole road, from the reason on. */
export async function showChanged({ order, message }: BookedFlight, priceCompare: string): Promise<void> {
  const { kvxToken: _token, ...kept } = order
  writeStorage('flightOrderChangeData', kept)
  writeStorage('flightOrderChangeResult', true)
  writeStorage('flightOrderMessage', message)
  writeStorage('flightBookPriceCompare', priceCompare)
  tellOrderChanged()
  modal.showToast(getLan('flight_order_change.tipsMessage.orderSuccess'))
  await pageNav.redirectTo({
    url: '/src/pages/package-flight/flight-order-change-result/flight-order-change-result',
    from: '/src/pages/package-flight/flight-apply-change/flight-apply-change',
  })
}
