import { applicationState } from '../state/applications.ts'
import { dayFromNow } from '../state/clock.ts'
import { orderKind } from '../state/orders.ts'
import type { Things } from './add.ts'

const { draft, inReview, inEffect, closed } = applicationState

const { flight, hotel, subsidy, train, car } = orderKind

const TRIP = '8001'
const EARLIER_TRIP = '8002'

const trip = (from: number, days: number, endCity: string, reason: string) => ({
  startDate: dayFromNow(from),
  endDate: dayFromNow(from + days - 1),
  endCity,
  reason,
})

/** What people who try the app find waiting. README.md tells for whom. */
export const demo = (): Things => ({
  applications: [
    { ...trip(-400, 2, '武汉', '年度盘点'), state: closed },
    { ...trip(-20, 2, '杭州', '需求调研'), state: closed, id: EARLIER_TRIP },
    { ...trip(5, 3, '上海', '新系统上线支持'), state: inEffect, id: TRIP },
    { ...trip(30, 2, '成都', '用户回访'), state: draft },
    { ...trip(12, 3, '西安', '客户现场验收'), state: inReview },
    { ...trip(9, 2, '广州', '渠道伙伴会谈'), state: inReview, userId: '2007' },
  ],
  orders: [
    {
      typeId: train,
      applyId: EARLIER_TRIP,
      startDate: dayFromNow(-20),
      aCityName: '杭州',
      reimburseStatus: 1,
    },
    { typeId: subsidy, applyId: EARLIER_TRIP, startDate: dayFromNow(-20), endDate: dayFromNow(-19) },
    { typeId: flight, applyId: TRIP, startDate: dayFromNow(5) },
    // One of its two nights was given back.
    {
      typeId: hotel,
      applyId: TRIP,
      startDate: dayFromNow(5),
      endDate: dayFromNow(7),
      orderStatus: '10',
      refundType: 'partRefund',
      refundDate: dayFromNow(6),
    },
    { typeId: train, startDate: dayFromNow(2), aCityName: '天津', travelTypeId: '', travelType: '' },
    { typeId: car, startDate: dayFromNow(-3), aCityName: '北京' },
  ],
  tripsToReimburse: [{ userId: '2004', cid: '1002' }],
  ordersToConfirm: ['2007'],
})
