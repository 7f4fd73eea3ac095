/*
 * Seeds four trips of one person of company 1003, with bookings for the closed ones, and confirms
 * the end of one. The demo only returns plain data; the handler under `adds` later turns each
 * confirmed end into a record, taking its days from the application with the same id. So the
 * applications must be on the platform before the ends are added.
 */
import { applicationsOf, applicationState, type Application } from '../state/applications.ts'
import { dayFromNow } from '../state/clock.ts'
import { orderKind } from '../state/orders.ts'
import { tripEndsOf, type TripEnd } from '../state/trip-ends.ts'
import type { Seed } from './seed.ts'

declare module '../data/add.ts' {
  interface Things {
    /** Which trips are confirmed to be over: the days that were planned, unless they say otherwise. */
    tripEnds?: ({ applyId: string } & Partial<TripEnd>)[]
  }
}

const { inEffect, closed } = applicationState
const { flight, hotel, train, subsidy } = orderKind

const whose = { cid: '1003', userId: '2004' }
const [CLIENT, DEPOT, AUDIT, UNDER_WAY] = ['8301', '8302', '8303', '8304']

/**
 * Both the first and the last day count, hence the `- 1`: 12 days ago for 3 days runs from day -12
 * to day -10. The orders in the demo repeat these numbers by hand, so change both together.
 */
const trip = (id: string, daysAgo: number, days: number, endCity: string, reason: string) => ({
  id,
  ...whose,
  startDate: dayFromNow(-daysAgo),
  endDate: dayFromNow(-daysAgo + days - 1),
  endCity,
  reason,
  state: closed,
})
/** 陈屿 has filed it for a colleague, too. */
const both: Partial<Application> = {
  travelApplyUsers: [{ userId: '2004' }, { userId: '2010' }] as Application['travelApplyUsers'],
}

/**
 * One order out on the first day and one back on the last. `userId` stays 2004 whatever is passed;
 * only `replaceUserId` differs for a colleague.
 */
function thereAndBack(
  typeId: typeof flight | typeof train,
  applyId: string,
  daysAgo: number,
  days: number,
  city: string,
  replaceUserId = whose.userId,
) {
  const way = { ...whose, replaceUserId, typeId, applyId }
  return [
    { ...way, startDate: dayFromNow(-daysAgo), aCityName: city },
    { ...way, startDate: dayFromNow(-daysAgo + days - 1), dCityName: city, aCityName: '北京' },
  ]
}

/** Trips of the company where people confirm what others hand over. */
const demo: Seed['demo'] = () => ({
  applications: [
    { ...trip(UNDER_WAY, 1, 4, '武汉', '仓库搬迁'), state: inEffect },
    { ...trip(AUDIT, 24, 2, '南京', '年度盘点') },
    { ...trip(DEPOT, 12, 3, '成都', '西南仓巡检'), ...both },
    { ...trip(CLIENT, 6, 3, '上海', '客户签约') },
  ],
  orders: [
    ...thereAndBack(train, AUDIT, 24, 2, '南京'),
    { ...whose, typeId: subsidy, applyId: AUDIT, startDate: dayFromNow(-24), endDate: dayFromNow(-23) },
    ...['2004', '2010'].flatMap((replaceUserId) => [
      ...thereAndBack(flight, DEPOT, 12, 3, '成都', replaceUserId),
      {
        ...whose,
        replaceUserId,
        typeId: subsidy,
        applyId: DEPOT,
        startDate: dayFromNow(-12),
        endDate: dayFromNow(-10),
      },
    ]),
    ...thereAndBack(train, CLIENT, 6, 3, '上海'),
    {
      ...whose,
      typeId: hotel,
      applyId: CLIENT,
      startDate: dayFromNow(-6),
      endDate: dayFromNow(-4),
      aCityName: '上海',
    },
  ],
  tripEnds: [{ applyId: AUDIT }],
})

export const tripEnds: Seed = {
  demo,
  adds: {
    tripEnds: (platform, all) => {
      for (const { applyId, ...given } of all) {
        // An `applyId` that no application has throws here, as there would be no days to take.
        const { startDate, endDate, totalDate } = applicationsOf(platform).find(({ id }) => id === applyId)!
        // What the seed gives is spread last, so it wins over these defaults.
        tripEndsOf(platform).set(applyId, {
          startTime: `${startDate} 00:00`,
          endTime: `${endDate} 23:59`,
          realWork: Number(totalDate),
          isCar: 0,
          isTrafficCar: 0,
          isWorkMeal: 0,
          ...given,
        })
      }
    },
  },
}
