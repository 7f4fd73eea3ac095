import { randomUUID } from 'node:crypto'
import { asks, envelope, File, type Area, type Member, type Visit } from '../area.ts'
import { giveBack, hotelStatus, type HotelOrder } from '../rules/hotel-orders.ts'
import { PARTNER } from '../state/hotels.ts'
import { orderKind, ordersOf } from '../state/orders.ts'
import { memory, type Platform } from '../state/platform.ts'

/** Whom the partner takes a ticket for: the mobile number by which it knows people. */
const ticketsOf = memory(() => new Map<string, string>())

const staysOf = (platform: Platform, mobile: string): HotelOrder[] =>
  ordersOf(platform)
    .filter((order): order is HotelOrder => order.typeId === orderKind.hotel && order.orderType === 'O')
    .filter(({ source, orderData }) => {
      const { bookedPhone } = JSON.parse(String(orderData ?? '{}')) as { bookedPhone?: string }
      return source === PARTNER && bookedPhone === mobile
    })

const site = (body: string) =>
  new File(
    'text/html; charset=utf-8',
    `<!doctype html><meta name="viewport" content="width=device-width"><title>合作方酒店</title><body style="font:16px sans-serif;padding:24px">${body}`,
  )

/** What people have booked there, and give back there. */
function stays({ platform, query }: Visit): File {
  const mobile = ticketsOf(platform).get(query.get('ticket') ?? '')
  if (!mobile) return site('<p>请先登录</p>')
  const all = staysOf(platform, mobile)
  const wanted = all.find(({ id }) => id === query.get('refund'))
  const refusal = wanted && giveBack(platform, wanted, { refundReason: '行程变更' })
  query.delete('refund')
  const rows = all.map(({ id, hotelName, startDate, orderStatus }) => {
    const way = `<a href="?${query}&amp;refund=${id}">申请退订</a>`
    return `<li>${hotelName} ${startDate.slice(0, 10)} ${orderStatus === hotelStatus.confirmed ? way : '已受理退订'}`
  })
  return site(`<h1>我的酒店</h1><p>${refusal ?? ''}</p><ul>${rows.join('')}</ul>`)
}

/** Hotels that a partner has sold: the platform leads people to the partner's own pages. */
export const partnerHotels: Area = {
  members: {
    '/travel/hotel/getH5LoginParam': asks(
      ['employeeId', 'initpage', 'corpPayType'],
      ({ employeeId, initpage }, { platform }: Member) => {
        const ticket = randomUUID()
        ticketsOf(platform).set(ticket, employeeId)
        return envelope(String(new URLSearchParams({ ticket, initpage })))
      },
    ),
  },
  everyone: {
    /** It goes by the person's session, and leads on at once. */
    'GET /travel/cTripLogin': (_, { query, session }) =>
      site(
        session
          ? `<script>location.replace('/sandbox/partner/stays?${query}')</script>`
          : '<p>请先登录商旅平台</p>',
      ),
    'GET /sandbox/partner/stays': (_, visit) => stays(visit),
  },
}
