import { isEdition } from '@env/index'
import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'
import type { Action } from '@/components/form/action'
import { getLan, type TextKey } from '@/locales'
import { pageNav, type Address } from '@/platform/navigation'
import { isShowOptOrderBtn } from '@/utils/common-buession'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { getNowFormatDate } from '@/utils/DateUtil'
import type { HotelOrder } from './stay'

/** What can be done with a stay that was booked. */

export interface BookedStay extends HotelOrder {
  /** Who travels. */
  replaceUserId?: Id
  source?: string
  corpPayType?: Id
}

interface Rule {
  text: TextKey
  isOffered(stay: BookedStay): boolean
  url: Address
}

const IN_REVIEW = 2
const BOOKED = 5
const COMPANY = 0

/** Only a room by the night is kept for longer, and only from inside. */
const canBeContinued = ({
  orderStatus,
  hotelRoomType,
  startDate = '',
  endDate = '',
}: BookedStay): boolean => {
  const today = getNowFormatDate()
  const isNow = startDate.slice(0, 10) <= today && today <= endDate.slice(0, 10)
  return codeIs(orderStatus, BOOKED) && !codeIs(hotelRoomType, 1, 3) && isNow
}

const canBeRepeated = ({ source, corpPayType, orderStatus }: BookedStay): boolean =>
  !isEdition('dv') &&
  !isNullOrUndefined(source) &&
  (codeIs(corpPayType, COMPANY) || !codeIs(orderStatus, IN_REVIEW))

const rules: Rule[] = [
  {
    text: 'trips.btnContent.onceOrder',
    isOffered: (stay) => canBeRepeated(stay) && !canBeContinued(stay),
    url: '/src/pages/package-hotel/hotel-room/hotel-room',
  },
  {
    text: 'trips.btnContent.continueStay',
    isOffered: canBeContinued,
    url: '/src/pages/package-hotel/hotel-room-original/hotel-room-original',
  },
  {
    text: 'trips.btnContent.refund',
    isOffered: ({ orderStatus, endDate = '' }) =>
      codeIs(orderStatus, BOOKED) && endDate.slice(0, 10) >= getNowFormatDate(),
    url: '/src/pages/package-hotel/hotel-refund/hotel-refund',
  },
]

/** In the order in which they are wanted. Who neither stays there nor has booked it does nothing with it. */
export const hotelActions = (stay: BookedStay, viewer: { userId: Id }): Action[] =>
  isShowOptOrderBtn(viewer, stay.replaceUserId, stay.userId)
    ? rules
        .filter(({ isOffered }) => isOffered(stay))
        .map(({ text, url }) => ({
          text: getLan(text),
          run: () => pageNav.navigateTo({ url, params: { refundOrderData: stay, fromPage: 'schedule' } }),
        }))
    : []
