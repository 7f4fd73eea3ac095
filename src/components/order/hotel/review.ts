import { read } from '@/api/read'
import type { ReviewState } from '@/api/records/hotel-order'
import { ask } from '@/utils/asked'
import { looseEqual } from '@/utils/commonUtil'
import { pageNav } from '@/platform/navigation'
import { loginContext } from '@/session'
import { hotelStatus, isIn, isOver, stayDataOf, type HotelOrder } from './stay'

/** What a guest thinks of a stay: once it is over, he or she can say so, or read it again. */

/** The orders with what can be done about their reviews, if that is known within a second: later, its button would push others aside. */
export async function withReviews<Order extends HotelOrder>(orders: Order[]): Promise<Order[]> {
  const orderNums = orders.filter(isOverFor).flatMap(({ orderNum }) => orderNum ?? [])
  if (!orderNums.length) return orders
  const answer = await ask(() => read.dealEvaluateOrder({ orderNums })).inTime()
  const states = (answer as { data?: ReviewState[] } | undefined)?.data ?? []
  return orders.map((order) => {
    const state = isOverFor(order) && states.find(({ orderNum }) => orderNum === order.orderNum)
    return state
      ? { ...order, isShowEvaluate: looseEqual(state.isReview, 1) ? 'finishEvaluate' : 'showEvaluate' }
      : order
  })
}

/** Only the guest can tell, and only from the day after on. */
const isOverFor = (order: HotelOrder): boolean =>
  isIn(order, hotelStatus.confirmed) &&
  order.passengerName === loginContext().userDisplayName &&
  isOver(order)

export function openReview(order: HotelOrder, mode: 'add' | 'view'): Promise<void> {
  const data = stayDataOf(order)
  const [guest] = data.checkiners ?? []
  const { checkinerName = '', checkinerPhone = '', idNumber = '' } = guest ?? {}
  const { liveCount, hotelName, aCityName, aCityId, source, passengerName, orderNum, sellChannels } = order
  const { replaceRankId = '', replaceUserId = '' } = order
  return pageNav.navigateTo({
    url: '/src/pages/package-hotel/hotel-evaluate-add/evaluate-add',
    params: {
      hotelFilterParamToDetail: {
        checkinDate: data.checkinDate,
        checkoutDate: data.checkoutDate,
        liveCount,
        hotelId: data.hotelId,
        hotelName,
        cityName: aCityName,
        cityId: aCityId,
        bookedPhone: data.bookedPhone,
        source,
        passengerName,
        orderNum,
        cname: data.cname,
        roomName: data.roomName,
        sellChannels,
        mode,
        personList: [
          {
            userCnName: checkinerName,
            userName: checkinerName,
            mobilePhone: checkinerPhone,
            idNumber,
            rankId: replaceRankId,
            userId: replaceUserId,
          },
        ],
      },
    },
    needsOpener: true,
  })
}
