import { asks, envelope, File, numberedPage, type Area, type Member } from '../area.ts'
import { dayFromNow, stamp } from '../state/clock.ts'

/** Partners' activities. Their orders are the partners'; one of them has lost its address. */
const activities = (site: string) => [
  {
    id: 1,
    productName: '海岛亲子三日游',
    orderStatus: '已确认',
    bookedTime: stamp(),
    travelCount: 3,
    startDate: dayFromNow(20),
    totalAmount: 3680,
    orderNum: 'HD0001',
    detailUrl: `${site}/sandbox/activity?id=7`,
    articleUrl: "x?params=[{'type':'dynamic','key':'mpuic','value':''}]",
  },
  { id: 2, productName: '古镇一日游', orderStatus: '待出行', totalAmount: 199, orderNum: 'HD0002' },
]

export const privateOrders: Area = {
  everyone: {
    'GET /sandbox/activity': () =>
      new File(
        'text/html',
        '<!doctype html><meta charset="utf-8"><title>活动</title><h1>海岛亲子三日游</h1>',
      ),
  },
  members: {
    '/travel/information/getTmcActivityOrderList': asks(
      ['bookedPhone', 'cid', 'pageNum', 'pageSize'],
      (query, { site, user }: Member) => {
        const isTheirs = user.userId === '2001' && query.model !== 'his'
        return envelope(numberedPage(isTheirs ? activities(site) : [], query))
      },
    ),
  },
}
