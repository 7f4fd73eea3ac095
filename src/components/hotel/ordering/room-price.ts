import { read } from '@/api/read'
import type { HotelBooking } from '@/api/records/hotel-booking'
import { Refused } from '@/api/refusal'
import { textsOf } from '@/locales'
import { emit } from '@/platform/events'
import { pageNav } from '@/platform/navigation'
import { modal } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
import { withHotline } from './refusal'

const text = textsOf('hotel_order')

/** Undefined while the room can be had for what the form says. A busy platform says no, too: what it says twice counts. */
export async function objectionToPrice(booking: HotelBooking): Promise<string | undefined> {
  try {
    await retryOnce(() => read.hotelOrderCheck(booking))
    return undefined
  } catch (failure) {
    if (!(failure instanceof Refused)) throw failure
    return withHotline(failure.reason)
  }
}

/** The rooms, a page back, are read anew. */
export async function leaveForNewPrices(reason: string): Promise<void> {
  await modal.showAlert(reason || text('checkPriceFail'), text('checkPriceFailMsg'))
  await pageNav.navigateBack()
  emit('refreshHotelRoomPage')
}
