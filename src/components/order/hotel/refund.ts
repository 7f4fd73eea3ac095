import httpService from '@/api'
import { read } from '@/api/read'
import type { HotelRefundCheck } from '@/api/records/hotel-order'
import { codeIs } from '@/api/result'
import { format, getLan, textsOf } from '@/locales'
import { now } from '@/platform/clock'
import { pageNav } from '@/platform/navigation'
import { openThreeApply, orderTypeId } from '@/utils/common'
import { addDay, formatDate } from '@/utils/DateUtil'
import { gate, type Objection } from '@/utils/gates/gate'
import { hotlineText } from '@/utils/hotline'
import { modal, withLoading } from '@/utils/ModalsManager'
import { isTripClosed } from '../closed-trip'
import { isPrivate } from '../paid-by'
import { isByNights, stayDataOf, type HotelOrder } from './stay'

/** The way to the form that gives a stay back. What keeps a person from it is told before it opens. */

const list = textsOf('flight_order_list')
const text = textsOf('hotel_order_button')

const [confirmed, disputed] = [1, 2]
const FINAL = '1'
/** Its orders are given back on its own pages. */
const PARTNER = 'ctrip'

/** From this hour on, the hotel counts the night as slept. */
const EVENING = 18

const failed = (said: string): Objection => ({
  title: text('refundFailTitle'),
  text: said,
  button: getLan('iKnow'),
})

export function objectionToRefund(order: HotelOrder): Objection | undefined {
  const { comfirmStatus } = order
  if (codeIs(comfirmStatus, confirmed, disputed)) {
    const state = list(codeIs(comfirmStatus, disputed) ? 'errorTip' : 'confirmTip')
    return { text: format(list('orderConfirmTip'), [state, list('refundTip')]) }
  }
  const isFinal = order.source !== PARTNER && stayDataOf(order).canCancel === FINAL
  return isFinal ? failed(text('notAllowRefund')) : undefined
}

/** Of some nights, the last one decides; of a whole stay, the first. */
export function isTooLate(order: HotelOrder, refundType: string | undefined): boolean {
  const { checkinDate, checkoutDate, endDate } = { ...order, ...stayDataOf(order) }
  const day = isByNights({ refundType }) ? checkoutDate || endDate : checkinDate || order.startDate
  // A day lasts until its evening.
  const today = now().getHours() >= EVENING ? addDay(now(), 1) : formatDate(now())
  return !!day && day.slice(0, 10) < today
}

async function askPlatform(order: HotelOrder): Promise<HotelRefundCheck> {
  const { orderNum = '', orignalNum = '', orderType = '', source = '' } = order
  const question = { typeId: orderTypeId.hotel, orderNum, orignalNum, orderType, source, handleType: 0 }
  return (
    ((await httpService.checkIsAllowChangeOrRefund(question)) as { data: HotelRefundCheck | null }).data ?? {}
  )
}

export async function openRefund(order: HotelOrder, fromPage: string): Promise<void> {
  let terms: HotelRefundCheck['data']
  const isRefundable = gate(async () => {
    if (await isTripClosed(order)) return { text: text('endOfOrderTips'), isToast: true }
    const objection = objectionToRefund(order)
    if (objection || order.source === PARTNER) return objection ?? true
    const answer = await askPlatform(order)
    if (!codeIs(answer, 200))
      return { text: answer.message || getLan('services.servicesError'), isToast: true }
    terms = answer.data
    return !isTooLate(order, terms?.refundType) || failed(text('refundFailTips') + hotlineText(getLan('or')))
  })
  if (!(await withLoading(isRefundable()))) return
  if (order.source === PARTNER) return openPartner(order)
  if (isPrivate(order) && !(await isWorthItsFee())) return
  await pageNav.navigateTo({
    url: '/src/pages/package-hotel/hotel-refund/hotel-refund',
    params: {
      refundOrderData: { ...order, ...hoursOf(order) },
      refundType: terms?.refundType,
      partialRefundDate: terms?.partialRefundDate,
      fromPage,
    },
    needsOpener: true,
  })
}

const hoursOf = ({ orderCreateDetails }: HotelOrder) => {
  const { hotelRoomType, hourRoomStartTime, hourRoomEndTime } = orderCreateDetails ?? {}
  return orderCreateDetails ? { hotelRoomType, hourRoomStartTime, hourRoomEndTime } : {}
}

const isWorthItsFee = async (): Promise<boolean> =>
  (await modal.showConfirm(getLan('tips'), getLan('personal_hotel.refundTip'))).confirm

async function openPartner(order: HotelOrder): Promise<void> {
  const { bookedPhone, contactPhone = '' } = stayDataOf(order)
  const query = { employeeId: bookedPhone || contactPhone, initpage: 'HotelOrder', corpPayType: 'public' }
  const login = (await withLoading(read.getH5LoginParam(query))) as string | undefined
  if (login) openThreeApply(`/travel/cTripLogin?${login}`, getLan('source.xieChenHotel'))
}
