import httpService from '@/api'
import { read } from '@/api/read'
import type { HotelRefundCheck } from '@/api/records/hotel-order'
import { codeIs } from '@/api/result'
import type { Notice } from '@/components/text/tooltip-box/notice-motion'
import { getLan, textsOf } from '@/locales'
import { now } from '@/platform/clock'
import { pageNav } from '@/platform/navigation'
import { openThreeApply, orderTypeId } from '@/utils/common'
import { readMoment } from '@/utils/date-format'
import { getNowFormatDate } from '@/utils/DateUtil'
import { refuse, type Objection } from '@/utils/gates/gate'
import { hotlineText } from '@/utils/hotline'
import { modal, withLoading } from '@/utils/ModalsManager'
import { partnerLogin } from '@/utils/open-link'
import { isTripClosed } from '../closed-trip'
import { isPrivate } from '../paid-by'
import { objectionOfTraveller } from '../ticket/confirmed'
import { tellStayChanged } from './open'
import { hotelStatus, isByNights, isIn, stayDataOf, type HotelOrder } from './stay'

/** The way to the form that gives a stay back. What keeps a person from it is told before it opens. */

const text = textsOf('hotel_order_button')

const FINAL = 1
/** Its orders are given back on its own pages. Lists may name it only among what was booked. */
const PARTNER = 'ctrip'
const isPartners = (order: HotelOrder): boolean => (order.source ?? stayDataOf(order).source) === PARTNER

/** From this hour on, the hotel counts the night as slept. */
const EVENING = '18:00'

/** What a refund costs is known afterwards, whether the hotel tells its rule or not. */
export const costNotice = (policy?: string): Notice =>
  policy
    ? {
        noticeText: getLan('viewHotelRefunPolicy.noticeText'),
        linkText: getLan('viewHotelRefunPolicy.linkText'),
      }
    : { noticeText: '酒店退订费以实际发生金额为准。' }

const failed = (said: string): Objection => ({
  title: text('refundFailTitle'),
  text: said,
  button: getLan('iKnow'),
})

function objectionToRefund(order: HotelOrder): Objection | undefined {
  const isFinal = !isPartners(order) && codeIs(stayDataOf(order).canCancel, FINAL)
  return objectionOfTraveller(order, 'refund') ?? (isFinal ? failed(text('notAllowRefund')) : undefined)
}

/** From its evening on, a night counts as slept. */
export const isSlept = (night: string): boolean => now() >= readMoment(`${night.slice(0, 10)} ${EVENING}`)

/** Of some nights, the last one decides; of a whole stay, the first. */
export function isTooLate(order: HotelOrder, refundType: string | undefined): boolean {
  const { checkinDate, checkoutDate, endDate } = { ...order, ...stayDataOf(order) }
  const day = isByNights({ refundType }) ? checkoutDate || endDate : checkinDate || order.startDate
  return !!day && isSlept(day)
}

const tooLate = (): Objection => failed(text('refundFailTips') + hotlineText(getLan('or')))

async function askPlatform(order: HotelOrder): Promise<HotelRefundCheck> {
  const { orderNum = '', orignalNum = '', orderType = '', source = '' } = order
  const question = { typeId: orderTypeId.hotel, orderNum, orignalNum, orderType, source, handleType: 0 }
  return (
    ((await httpService.checkIsAllowChangeOrRefund(question)) as { data: HotelRefundCheck | null }).data ?? {}
  )
}

/** What of a stay can be given back: all of it, or some of its nights. */
export type RefundTerms = NonNullable<HotelRefundCheck['data']>
export const isRefused = (terms: RefundTerms | Objection): terms is Objection => 'text' in terms

export async function findTerms(order: HotelOrder): Promise<RefundTerms | Objection> {
  if (await isTripClosed(order)) return { text: text('endOfOrderTips'), isToast: true }
  const objection = objectionToRefund(order)
  if (objection || isPartners(order)) return objection ?? {}
  const answer = await askPlatform(order)
  // Whatever the platform says: once the evening has come, only a call helps.
  if (isTooLate(order, answer.data?.refundType)) return tooLate()
  return codeIs(answer, 200)
    ? (answer.data ?? {})
    : { text: answer.message || getLan('services.servicesError'), isToast: true }
}

export async function openRefund(order: HotelOrder, fromPage: string): Promise<void> {
  const terms = await withLoading(findTerms(order))
  if (isRefused(terms)) return void refuse(terms)
  if (isPartners(order)) return openPartner(order)
  if (isPrivate(order) && !(await isWorthItsFee())) return
  const { refundType, partialRefundDate } = terms
  await pageNav.navigateTo({
    url: `/src/pages/package-hotel/hotel-refund/hotel-refund?id=${order.id}`,
    params: { refundOrderData: order, refundType, partialRefundDate, fromPage },
  })
}

// ---- several at once ----

/** Whether its guest can still ask for it; a partner's orders are given back on the partner's pages, one by one. */
export const isRefundable = (order: HotelOrder): boolean =>
  isIn(order, hotelStatus.confirmed) && (order.endDate ?? '').slice(0, 10) >= getNowFormatDate()
export const isForBatch = (order: HotelOrder): boolean => isRefundable(order) && !isPartners(order)

/** Together, stays go back whole or not at all. */
export function objectionToBatch(order: HotelOrder): Objection | undefined {
  if (isPartners(order)) return failed('该酒店由合作方预订，请在订单中单独退订。')
  if (codeIs(stayDataOf(order).canCancel, FINAL)) return failed(text('notAllowRefund'))
  return objectionToWhole(order)
}

/** Of a stay that goes back as a whole. A form may have stood open over its evening. */
export const objectionToWhole = (order: HotelOrder): Objection | undefined =>
  isTooLate(order, undefined) ? tooLate() : undefined

export const openBatchRefund = (orders: readonly HotelOrder[]): Promise<void> =>
  pageNav.navigateTo({
    url: `/src/pages/package-hotel/hotel-refund/hotel-refund?ids=${orders.map(({ id }) => id).join()}`,
    params: { refundOrderData: orders, isBatchRefund: true, fromPage: 'hotelList' },
  })

const isWorthItsFee = async (): Promise<boolean> =>
  (await modal.showConfirm(getLan('tips'), getLan('personal_hotel.refundTip'))).confirm

async function openPartner(order: HotelOrder): Promise<void> {
  const { bookedPhone, contactPhone = '' } = stayDataOf(order)
  const query = { employeeId: bookedPhone || contactPhone, initpage: 'HotelOrder', corpPayType: 'public' }
  const login = (await withLoading(read.getH5LoginParam(query))) as string | undefined
  // Whatever the person does there, only the platform learns it.
  if (login)
    await openThreeApply(`${partnerLogin()}?${login}`, getLan('source.xieChenHotel'), tellStayChanged)
}
