/*
 * Turns a hotel order into the card sent in the agent's chat. Names, number and statuses come from
 * the order itself; guests, breakfast, dates and price come from the JSON in `orderData`. What is
 * absent there becomes empty text, so a card is built even from a sparse order.
 */
import { setEnv } from '@env/bases'
import type { Id } from '@/api/records/common'
import type { HotelStayData } from '@/api/records/hotel-booking'
import { looseEqual } from './commonUtil'
import { orderDataOf } from './order-data'

/** What the chat shows of a hotel order, so that the agent needs no questions about it. */
export interface AskedAbout {
  aCityName?: string
  hotelName?: string
  roomName?: string
  orderNum?: string
  createDate?: string
  aprvStatus?: Id
  orderStatus?: Id
  payStatus?: Id
  /** The booking as JSON text. */
  orderData?: string
}

const payments: Record<string, string> = {
  0: '待支付',
  1: '已支付',
  2: '退款中',
  3: '已退款',
  4: '退款失败',
  5: '支付中',
}
/**
 * Status 2 is missing here because `stateOf` then goes by the payment.
 */
const states: Record<string, string> = {
  1: '待审批',
  3: '待确认',
  5: '已确认',
  6: '满房',
  7: '已离店',
  8: '待退订',
  10: '已退订',
  14: '已取消',
}

/** The agents read these words, whatever language the app speaks. */
function stateOf({ aprvStatus, orderStatus, payStatus }: AskedAbout): string {
  // Approval is asked first: at 2 or 3 neither order nor payment status matters.
  if (looseEqual(aprvStatus, 2)) return '审核中'
  if (looseEqual(aprvStatus, 3)) return '已驳回'
  const known = looseEqual(orderStatus, 2) ? payments[String(payStatus)] : states[String(orderStatus)]
  // The tables count only at approval 1: order status 2 with payment 0 gives 待支付. Otherwise, or
  // when the status isn't listed, the bare approval number is shown, or nothing if there is none.
  return (looseEqual(aprvStatus, 1) && known) || String(aprvStatus ?? '')
}

export function hotelCardOf(order: AskedAbout) {
  const { aCityName = '', hotelName = '', roomName = '', orderNum = '', createDate = '' } = order
  const {
    checkiners = [],
    breakfastDesc = '',
    totalAmount,
    checkinDate = '',
    checkoutDate = '',
  } = orderDataOf<HotelStayData>(order)
  // Each name brings its own trailing space, so no guests leave an empty text.
  const guests = checkiners.map(({ checkinerName = '' }) => `${checkinerName} `).join('')
  const empty = { color: '#000000', content: '' }
  return {
    visible: true,
    actionText: '发送',
    actionTextColor: '#fff',
    title: `酒店订单信息(${aCityName})-${stateOf(order)}`,
    sub_title: `${hotelName} ${roomName}|${breakfastDesc}`,
    other_title_one: `订单编号：${orderNum}`,
    other_title_two: `入住时间：${checkinDate}至${checkoutDate}`,
    other_title_three: `入住人：${guests}  订单时间：${createDate.split(' ')[0]}`,
    img: `${setEnv()}/mobileh5/images/index-qz/app_hotel-new.png`,
    price: totalAmount === undefined ? '' : `${totalAmount}元`,
    attr_one: empty,
    attr_two: empty,
    target: '#',
    time: 'agent',
    showCardInfoMsg: 1,
  }
}
