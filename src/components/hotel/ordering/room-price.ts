import httpService from '@/api'
import type { HotelBooking } from '@/api/records/hotel-booking'
import { refusal } from '@/api/refusal'
import { textsOf } from '@/locales'
import { emit } from '@/platform/events'
import { pageNav } from '@/platform/navigation'
import { modal } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
import { withHotline } from './refusal'

const text = textsOf('hotel_order')

/** Undefined while the room can be had for what the form says. */
export async function objectionToPrice(booking: HotelBooking): Promise<string | undefined> {
  const answer = await retryOnce(() => httpService.hotelOrderCheck(booking))
  const reason = refusal('hotelOrderCheck', answer)
  return reason === undefined ? undefined : withHotline(reason)
}

/** The rooms, a page back, are read anew. */
export async function leaveForNewPrices(reason: string): Promise<void> {
  await modal.showAlert(reason || text('checkPriceFail'), text('checkPriceFailMsg'))
  await pageNav.navigateBack()
  emit('refreshHotelRoomPage')
}
