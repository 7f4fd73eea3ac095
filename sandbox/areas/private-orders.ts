/*
 * Answers with a fixed list of activities booked at partners, cut into numbered pages inside an
 * envelope. Dates are reckoned from today on each request, so the trips stay ahead however long
 * the sandbox is in use.
 */
import { asks, envelope, numberedPage, type Area, type Member } from '../area.ts'
import { dayFromNow, stamp } from '../state/clock.ts'

/** Partners' activities. Their orders are the partners'; one of them has lost its address. */
const activities = (origin: string) => [
  {
    id: 1,
    productName: '海岛亲子三日游',
    orderStatus: '已确认',
    bookedTime: stamp(),
    travelCount: 3,
    startDate: dayFromNow(20),
    totalAmount: 3680,
    orderNum: 'HD0001',
    detailUrl: `${origin}/sandbox/partner?id=7`,
    articleUrl: "x?params=[{'type':'dynamic','key':'mpuic','value':''}]",
  },
  {
    id: 2,
    productName: '古镇一日游',
    orderStatus: '待出行',
    bookedTime: stamp(),
    travelCount: 1,
    startDate: dayFromNow(9),
    totalAmount: 199,
    orderNum: 'HD0002',
  },
]

export const privateOrders: Area = {
  members: {
    '/travel/information/getTmcActivityOrderList': asks(
      ['bookedPhone', 'cid', 'pageNum', 'pageSize'],
      (query, { origin, user }: Member) => {
        // Only user 2001 has such orders, and not when the model is "his"; others get an empty
        // page, not a refusal.
        const isTheirs = user.userId === '2001' && query.model !== 'his'
        return envelope(numberedPage(isTheirs ? activities(origin) : [], query))
      },
    ),
  },
}
