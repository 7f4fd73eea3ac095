/*
 * Gives every company its settings for hotels and the demo one application with two stays, next to
 * an older stay and a refund. The refund gives back one night of a stay of two, from day 5 to day
 * 7: `happenedFee` is the price of a night, nothing is kept as a fee, and `totalAmount` is the
 * same price below zero. That price comes from the trips' seed, so that both use one number.
 */
import { applicationState } from '../state/applications.ts'
import { dayFromNow } from '../state/clock.ts'
import { orderKind } from '../state/orders.ts'
import type { Seed } from './seed.ts'
import { NIGHT_IN_SHANGHAI } from './trips.ts'

const typeId = orderKind.hotel
/**
 * Ties the application to its two stays. They follow on each other within its days 16 to 20: three
 * nights up to day 19, then one night from day 19 at another hotel.
 */
const NEXT_TRIP = '8004'

/** Besides the stay that is under way: one to come, a dearer one that somebody has to agree to, and one to be reviewed. */
const demo: Seed['demo'] = () => ({
  applications: [
    {
      id: NEXT_TRIP,
      startDate: dayFromNow(16),
      endDate: dayFromNow(20),
      endCity: '成都',
      reason: '区域用户大会',
      state: applicationState.inEffect,
    },
  ],
  orders: [
    { typeId, startDate: dayFromNow(-17), endDate: dayFromNow(-15), aCityName: '南京' },
    { typeId, applyId: NEXT_TRIP, startDate: dayFromNow(16), endDate: dayFromNow(19), aCityName: '成都' },
    {
      typeId,
      applyId: NEXT_TRIP,
      startDate: dayFromNow(19),
      endDate: dayFromNow(20),
      aCityName: '成都',
      hotelId: '510100009',
      orderStatus: '2',
      aprvStatus: 2,
      overproofReason: '会议指定酒店',
    },
    // What was given back of the stay in 上海.
    {
      typeId,
      id: '8101',
      orderType: 'T',
      applyId: '8001',
      startDate: dayFromNow(5),
      endDate: dayFromNow(7),
      orderStatus: '10',
      orgOrderStatus: '5',
      refundType: 'partRefund',
      refundDate: dayFromNow(6),
      refundDayCount: 1,
      refundReason: '行程变更',
      createDate: `${dayFromNow(-1)} 16:20:00`,
      happenedFee: NIGHT_IN_SHANGHAI,
      checkRefundFee: 0,
      totalAmount: -NIGHT_IN_SHANGHAI,
    },
  ],
})

export const hotels: Seed = {
  parameters: {
    everyCompany: {
      APPLY_STRONGLY_RELATE_CONTROL_HOTEL: '2',
      APPLY_ADVANCE_DAY_HOTEL: '2',
      APPLY_BACK_DAY_HOTEL: '1',
      BRAND_INTERFACE_CONTROL: 'true',
      HOTEL_MANDATORY_CONTROL: 'true',
      HOTEL_OVER_STANDARD_CONTROL: '0',
      IS_DISP_SUPPORT_INVOICE: 'true',
      IS_OPEN_HOUR_ROOM_RESERVATION: 'true',
    },
  },
  demo,
  menus: { home: ['hotel'], my: ['hotelOrder', 'hotelCollect'] },
}
