import { applicationState } from '../state/applications.ts'
import { HOUR, dayFromNow, stamp } from '../state/clock.ts'
import { orderKind } from '../state/orders.ts'
import type { Seed } from './seed.ts'

const { draft, inReview, inEffect, closed, rejected } = applicationState

const { flight, hotel, subsidy, train, car } = orderKind

const TRIP = '8001'
const EARLIER_TRIP = '8002'
const TRIP_NOW = '8003'
const LAST_YEARS_TRIP = '8000'
export const NIGHT_IN_SHANGHAI = 390

/** Leaves in about two hours. Late in the evening the last one of today has left already: there is a room for the night. */
function soon() {
  const [startDate, inTwoHours] = [dayFromNow(0), stamp(Date.now() + 2 * HOUR)]
  return { startDate, takeoffTime: inTwoHours.startsWith(startDate) ? inTwoHours.slice(11, 16) : '23:59' }
}

const trip = (from: number, days: number, endCity: string, reason: string) => ({
  startDate: dayFromNow(from),
  endDate: dayFromNow(from + days - 1),
  endCity,
  reason,
})

/** Trips in every state, with their bookings. */
const demo: Seed['demo'] = () => ({
  applications: [
    { ...trip(-400, 2, '武汉', '年度盘点'), state: closed, id: LAST_YEARS_TRIP },
    { ...trip(-20, 2, '杭州', '需求调研'), state: closed, id: EARLIER_TRIP },
    { ...trip(5, 3, '上海', '新系统上线支持'), state: inEffect, id: TRIP },
    { ...trip(0, 3, '西安', '供应商审核'), state: inEffect, id: TRIP_NOW },
    { ...trip(47, 2, '成都', '用户回访'), state: draft },
    { ...trip(23, 2, '深圳', '行业峰会'), state: rejected },
    { ...trip(12, 3, '西安', '客户现场验收'), state: inReview },
    { ...trip(9, 2, '广州', '渠道伙伴会谈'), state: inReview, userId: '2007' },
  ],
  orders: [
    {
      typeId: train,
      applyId: EARLIER_TRIP,
      startDate: dayFromNow(-20),
      aCityName: '杭州',
    },
    {
      typeId: train,
      applyId: LAST_YEARS_TRIP,
      startDate: dayFromNow(-400),
      aCityName: '武汉',
      comfirmStatus: 1,
    },
    { typeId: subsidy, applyId: EARLIER_TRIP, startDate: dayFromNow(-20), endDate: dayFromNow(-19) },
    { typeId: flight, applyId: TRIP, startDate: dayFromNow(5) },
    // One of its two nights was given back: `hotels.ts` has the refund.
    {
      typeId: hotel,
      applyId: TRIP,
      startDate: dayFromNow(5),
      endDate: dayFromNow(7),
      orderStatus: '10',
      refundType: 'partRefund',
      refundDate: dayFromNow(6),
      refundOrderId: '8101',
      totalAmount: 2 * NIGHT_IN_SHANGHAI,
    },
    // A colleague has booked it for her, and said of no trip what it is for.
    {
      typeId: train,
      startDate: dayFromNow(3),
      aCityName: '天津',
      userId: '2007',
      replaceUserId: '2001',
      travelTypeId: '',
      travelType: '',
    },
    { typeId: car, startDate: dayFromNow(-3) },
    // The way to it, and a room for the night.
    { typeId: flight, ...soon(), applyId: TRIP_NOW, dCityName: '北京', aCityName: '西安' },
    { typeId: hotel, applyId: TRIP_NOW, startDate: dayFromNow(0), endDate: dayFromNow(2), aCityName: '西安' },
    { typeId: train, applyId: TRIP_NOW, startDate: dayFromNow(2), dCityName: '西安', aCityName: '北京' },
    // Its guest has a part to pay.
    {
      typeId: hotel,
      applyId: TRIP,
      startDate: dayFromNow(6),
      endDate: dayFromNow(7),
      orderStatus: '3',
      payStatus: '0',
      createDate: stamp(),
      hotelId: '310100009',
      totalAmount: 580,
      personPayAmount: 180,
    },
    // Its way back, which somebody may want to pay for.
    {
      typeId: flight,
      applyId: EARLIER_TRIP,
      startDate: dayFromNow(-19),
      dCityName: '杭州',
      aCityName: '北京',
      corpPersonStatus: 0,
    },
  ],
  pushes: [
    {
      applications: [{ applyId: LAST_YEARS_TRIP, userIds: ['2001'], ywId: 'BX500231' }],
      pushTime: `${dayFromNow(-390)} 10:20:00`,
      isPaid: true,
    },
  ],
  followed: { 2002: ['2001', '2005', '2007'] },
  tripsToReimburse: [{ userId: '2004', cid: '1002' }],
  ordersToConfirm: ['2007'],
})

export const trips: Seed = { demo }
