/*
 * Puts cars into the menus and gives the demo two applications for cars and three past orders.
 * Both applications spread `ride` and override what differs: the first moves the ride to 西安, the
 * second stays in 北京 but goes by another rule.
 */
import { CAR } from '../rules/cars.ts'
import { dayFromNow } from '../state/clock.ts'
import { orderKind } from '../state/orders.ts'
import type { Seed } from './seed.ts'

/** What an application for a car says besides. */
const ride = {
  applyType: CAR,
  travelTypeId: '',
  travelType: '',
  requlationName: '公务用车',
  requlationId: 'P2',
  startCity: '北京',
  endCity: '北京',
  startVillage: '晨岭大厦东门',
  endVillage: '客户办公楼',
}

/**
 * A function, so that the days count from the moment the demo is built: the first application
 * covers today and the two days after it, and the orders lie 3, 12 and 150 days back.
 */
const demo: Seed['demo'] = () => ({
  applications: [
    {
      ...ride,
      id: '900601',
      reason: '拜访客户',
      startCity: '西安',
      endCity: '西安',
      startVillage: '岭南宾馆',
      startDate: dayFromNow(0),
      endDate: dayFromNow(2),
      startTime: '07:00',
      endTime: '23:00',
    },
    {
      ...ride,
      reason: '送审图纸',
      requlationId: 'P1',
      startDate: dayFromNow(10),
      endDate: dayFromNow(10),
      startTime: '09:00',
      endTime: '12:00',
      state: 2,
    },
  ],
  orders: [
    {
      typeId: orderKind.car,
      startDate: dayFromNow(-3),
      source: 'QX',
      totalAmount: 35.5,
      takeoffTime: '08:40',
    },
    { typeId: orderKind.car, startDate: dayFromNow(-12), source: 'MC', totalAmount: 68 },
    { typeId: orderKind.car, startDate: dayFromNow(-150), source: 'QX', totalAmount: 42 },
  ],
})

export const cars: Seed = {
  demo,
  parameters: { everyCompany: { IS_OPEN_CAR_APPLY_CHECK: 'true' } },
  menus: { home: ['useCar', 'carApply'], my: ['useCarOrder'] },
}
