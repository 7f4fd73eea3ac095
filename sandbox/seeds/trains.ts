import { addWait, startWaiting, wishFor } from '../rules/waitlist.ts'
import { findApplication } from '../state/applications.ts'
import { dayFromNow, stamp } from '../state/clock.ts'
import { orderKind } from '../state/orders.ts'
import { findPerson } from '../state/people.ts'
import type { Platform } from '../state/platform.ts'
import type { Seed } from './seed.ts'

/** Somebody of 晨岭科技 waits for a seat from 北京 to another city. */
interface Waiting {
  userId?: string
  applyId?: string
  trainDate?: string
  aCityName?: string
  /** It still has to be confirmed. */
  isUnconfirmed?: boolean
}

declare module '../data/add.ts' {
  interface Things {
    waits?: Waiting[]
  }
}

/** 李岚's trips to 上海 and 成都. */
const [TRIP, NEXT_TRIP] = ['8001', '8004']

/** Nobody is lucky by itself here: who wants to see that waits for a seat of his own. */
function addWaiting(platform: Platform, waiting: Waiting): void {
  const { userId = '2001', applyId = '', trainDate = dayFromNow(5), aCityName = '上海' } = waiting
  const wish = wishFor(platform, '北京', aCityName, trainDate)
  if (!wish) return
  const { userCnName, mobilePhone, idNumber } = findPerson(platform, userId)!
  const order = addWait(platform, {
    cid: '1001',
    userId,
    userCnName,
    userCnNameMobile: mobilePhone,
    applyId,
    applyReason: findApplication(platform, '1001', applyId)?.reason ?? '',
    realizeLimitTimeType: '2h',
    ifRceiveWSeat: 0,
    tickets: [wish],
    passengers: [
      { userId, passengerName: userCnName, passengerMobile: mobilePhone, idNumber, billCostCenters: [] },
    ],
  })
  if (!waiting.isUnconfirmed) startWaiting(platform, order, false)
}

export const trains: Seed = {
  parameters: {
    everyCompany: {
      TRAIN_EXCEED_STANDARD: 'true',
      CAN_TAKE_TRAIN: 'true',
      IS_OPEN_TRAIN_BOOKING: 'true',
      APPLY_STRONGLY_RELATE_CONTROL_TRAIN: '2',
      APPLY_ADVANCE_DAY_TRAIN: '2',
      APPLY_BACK_DAY_TRAIN: '1',
    },
    /** 远桥贸易 has seats held first, and paid when somebody confirms them. */
    1002: { ENABLE_TRAIN_POST_PAY: 'true' },
  },
  menus: {
    home: ['train'],
    my: ['trainOrder', 'alternateOrder'],
    forOutsiders: ['train', 'trainOrder'],
  },
  adds: {
    waits: (platform, waits) => waits.forEach((waiting) => addWaiting(platform, waiting)),
  },
  /** The trip of `trips.ts` has a ticket already, and one that is over; these wait for somebody. */
  demo: () => ({
    orders: [
      {
        typeId: orderKind.train,
        applyId: TRIP,
        startDate: dayFromNow(7),
        dCityName: '上海',
        aCityName: '北京',
        cabinName: '一等座',
        aprvStatus: 2,
        overproofReason: '标准内席位已售完',
      },
      // Held, and still to be confirmed.
      {
        typeId: orderKind.train,
        applyId: NEXT_TRIP,
        startDate: dayFromNow(16),
        aCityName: '成都',
        orderStatus: '0',
        createDate: stamp(),
      },
    ],
    waits: [{ applyId: TRIP, trainDate: dayFromNow(4) }],
  }),
}
