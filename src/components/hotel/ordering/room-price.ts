import { read } from '@/api/read'
import type { HotelProduct } from '@/api/records/hotel'
import type { HotelBooking, HotelStayData } from '@/api/records/hotel-booking'
import { Refused } from '@/api/refusal'
import { textsOf } from '@/locales'
import { emit } from '@/platform/events'
import { pageNav } from '@/platform/navigation'
import { looseEqual } from '@/utils/commonUtil'
import { modal } from '@/utils/ModalsManager'
import { sumOf } from '@/utils/money'
import { retryOnce } from '@/utils/retry-once'
import { withHotline } from './refusal'

const text = textsOf('hotel_order')

/**
 * Undefined while the room can be had for what the form says. A busy platform says no, too: it rejects where the room isn't
 * known to cost something else, or to be gone.
 */
export async function objectionToPrice(booking: HotelBooking): Promise<string | undefined> {
  try {
    await retryOnce(() => read.hotelOrderCheck(booking))
    return undefined
  } catch (failure) {
    if (!(failure instanceof Refused)) throw failure
    const reason = withHotline(failure.reason)
    const { hotelOrderData: stay } = booking
    const unchanged = Number(stay.totalAmount)
    const now = await retryOnce(() => priceNow(stay)).catch(() => unchanged)
    if (now === unchanged) throw new Refused(reason)
    return reason
  }
}

type Offered = Pick<
  HotelStayData,
  | 'cid'
  | 'source'
  | 'hotelId'
  | 'roomTypeId'
  | 'productId'
  | 'checkinDate'
  | 'checkoutDate'
  | 'sellChannels'
  | 'hotelRoomType'
>

/** What a room that was chosen earlier costs by now; undefined where it is no longer offered. */
export async function priceNow({ source, ...stay }: Offered): Promise<number | undefined> {
  const { cid, hotelId, roomTypeId, productId, checkinDate, checkoutDate, sellChannels, hotelRoomType } = stay
  const offer: Partial<HotelProduct> | null = await read.getHotelProductByProductId({
    cid,
    hotelId,
    roomTypeId,
    productId,
    checkinDate,
    checkoutDate,
    sellChannels,
    hotelSrc: source,
    hotelRoomType,
  })
  const isAnother = offer?.productId && !looseEqual(offer.productId, productId)
  const nights = (!isAnother && offer?.dailyPrices) || []
  return nights.length ? sumOf(nights.map(({ price }) => price)) : undefined
}

/** The rooms, a page back, are read anew. */
export async function leaveForNewPrices(reason: string): Promise<void> {
  await modal.showAlert(reason || text('checkPriceFail'), text('checkPriceFailMsg'))
  await pageNav.navigateBack()
  emit('refreshHotelRoomPage')
}
