/*
 * Fills the demo with closed trips and their orders, hands two of the trips over, and adds any
 * push that is given. A push names applications, and its orders are looked up from them, so the
 * applications have to be on the platform before the push. `trip` and `costs` both count back from
 * today and have to get the same numbers, or the orders fall outside their trip. A second seed
 * gives the company 1003 menus of its own.
 */
import { pushesOf, type Push } from '../state/pushes.ts'
import { applicationsOf, applicationState, type Application } from '../state/applications.ts'
import { dayFromNow, stamp, DAY } from '../state/clock.ts'
import { orderKind } from '../state/orders.ts'
import { settle, spentFor } from '../rules/pushes.ts'
import type { Seed } from './seed.ts'

declare module '../data/add.ts' {
  interface Things {
    /** What has been handed over: by 李岚, ten days ago, unless they say otherwise. */
    pushes?: Partial<Push>[]
  }
}

const { closed } = applicationState
const { flight, hotel, train, subsidy } = orderKind

/**
 * Each id ties a trip to its orders, and for `PAID` and `TRAINING` to their push as well.
 */
const [VISIT, AUDIT, FAIR, TRAINING, PAID] = ['8201', '8202', '8203', '8204', '8205']
const [ABROAD, SITE] = ['8206', '8207']
/**
 * The trips of `chenyu`, whose company merges its pushes. `FIRST` and `SECOND` name no travel
 * type, while `OTHER` is a training, so the three are not all of one kind.
 */
const [FIRST, SECOND, OTHER] = ['8211', '8212', '8213']

/**
 * `days` counts the first and the last day, hence the `- 1`: 3 days from 8 days ago end at -8 + 3
 * - 1 = -6. A trip is over before today as long as `days` is no greater than `daysAgo`.
 */
const trip = (id: string, daysAgo: number, days: number, endCity: string, reason: string) => ({
  id,
  startDate: dayFromNow(-daysAgo),
  endDate: dayFromNow(-daysAgo + days - 1),
  endCity,
  reason,
  state: closed,
})

/**
 * Nobody is added to the ids given: `FAIR` names its own 2007 beside 2001, while `SITE` lists the
 * crew alone. The cast is there because the entries hold nothing but the id.
 */
const party = (...userIds: string[]): Partial<Application> => ({
  travelApplyUsers: userIds.map((userId) => ({ userId })) as Application['travelApplyUsers'],
})

/** There, back, and the nights between. */
const costs = (applyId: string, daysAgo: number, days: number, aCityName: string, whose = {}) => [
  { typeId: train, applyId, startDate: dayFromNow(-daysAgo), aCityName, ...whose },
  {
    typeId: hotel,
    applyId,
    startDate: dayFromNow(-daysAgo),
    endDate: dayFromNow(-daysAgo + days - 1),
    aCityName,
    ...whose,
  },
  {
    typeId: flight,
    applyId,
    startDate: dayFromNow(-daysAgo + days - 1),
    dCityName: aCityName,
    aCityName: '北京',
    ...whose,
  },
]

/** Whoever handed a trip over had looked through its orders before. */
const confirmed = { comfirmStatus: 1 }

/** A crew: more people than a page shows at once, all of them ready to travel. */
const crew = ['2005', '2006', ...Array.from({ length: 10 }, (_, at) => String(2101 + at))]

/**
 * Spread into the trips and passed to `costs` as `whose`, so that a trip and its orders belong to
 * the same person and company.
 */
const chenyu = { cid: '1002', userId: '2004' }

/** Trips that are over: to hand over, handed over, refused; and some of one kind where bills are merged. */
const demo: Seed['demo'] = () => ({
  applications: [
    {
      ...trip(ABROAD, 40, 4, '新加坡', '海外展会'),
      applyType: 2,
      travelTypeId: '3005',
      travelType: '国际出差',
    },
    {
      ...trip(SITE, 30, 5, '西安', '产线安装'),
      ...party(...crew),
      applyType: 3,
      travelTypeId: '3006',
      travelType: '现场派工',
    },
    { ...trip(PAID, 48, 2, '武汉', '季度对账') },
    { ...trip(TRAINING, 33, 2, '南京', '新员工培训'), travelTypeId: '3004', travelType: '培训' },
    {
      ...trip(FAIR, 26, 3, '广州', '渠道巡访'),
      userId: '2007',
      ...party('2007', '2001'),
    },
    { ...trip(AUDIT, 14, 3, '上海', '上线验收'), ...party('2001', '2101') },
    { ...trip(VISIT, 8, 3, '杭州', '客户回访') },
    { ...trip(OTHER, 21, 2, '成都', '仓储培训'), ...chenyu, travelTypeId: '3004', travelType: '培训' },
    { ...trip(SECOND, 15, 2, '南京', '华东仓盘点'), ...chenyu },
    { ...trip(FIRST, 9, 3, '上海', '港口设备调试'), ...chenyu },
  ],
  orders: [
    {
      typeId: subsidy,
      applyId: ABROAD,
      startDate: dayFromNow(-40),
      endDate: dayFromNow(-37),
    },
    ...crew.map((replaceUserId) => ({
      typeId: subsidy,
      applyId: SITE,
      replaceUserId,
      startDate: dayFromNow(-30),
      endDate: dayFromNow(-26),
    })),
    ...costs(PAID, 48, 2, '武汉', confirmed),
    ...costs(TRAINING, 33, 2, '南京', confirmed),
    ...costs(FAIR, 26, 3, '广州', { userId: '2007' }),
    ...costs(FAIR, 26, 3, '广州', { userId: '2007', replaceUserId: '2001' }),
    ...costs(AUDIT, 14, 3, '上海'),
    ...costs(AUDIT, 14, 3, '上海', { replaceUserId: '2101' }),
    ...costs(VISIT, 8, 3, '杭州'),
    {
      typeId: subsidy,
      applyId: VISIT,
      startDate: dayFromNow(-8),
      endDate: dayFromNow(-6),
    },
    ...costs(OTHER, 21, 2, '成都', chenyu),
    ...costs(SECOND, 15, 2, '南京', chenyu),
    ...costs(FIRST, 9, 3, '上海', chenyu),
  ],
  pushes: [
    {
      applications: [{ applyId: PAID, userIds: ['2001'], ywId: 'BX600101' }],
      pushTime: `${dayFromNow(-44)} 16:05:00`,
      isPaid: true,
    },
    {
      applications: [{ applyId: TRAINING, userIds: ['2001'], ywId: 'BX600102' }],
      pushTime: `${dayFromNow(-10)} 09:40:00`,
      state: 'failed',
      rejectReason: '培训通知缺少附件',
    },
  ],
})

export const pushes: Seed = {
  demo,
  adds: {
    // Each push goes to the front of the list, so the last one given comes out first: in the demo,
    // the failed one stands before the paid one.
    pushes: (platform, all) => {
      for (const given of all) {
        // What is given wins over the defaults, which is how the demo's second push stays
        // 'failed'. `orderIds` is the exception, as it is overwritten below.
        const push: Push = {
          cid: '1001',
          userId: '2001',
          applications: [],
          orderIds: [],
          pushTime: stamp(Date.now() - 10 * DAY),
          state: 'done',
          ...given,
        }
        // Collects the ids of everything spent for the named applications. An id that no
        // application has is passed over, and a push without applications ends up with no orders.
        push.orderIds = applicationsOf(platform)
          .filter(({ id }) => push.applications.some(({ applyId }) => applyId === id))
          .flatMap((application) => spentFor(platform, application).map(({ id }) => id))
        pushesOf(platform).unshift(push)
        // Comes last, so that the push it gets has its orders and is already in the list.
        settle(platform, push)
      }
    },
  },
  parameters: {
    everyCompany: { PUSH_ACCOUNT_TYPE: '1', IS_OPEN_QUERY_APPLY_STATUS: 'true' },
    1001: { IS_ORDER_SCREEN_SHOT_CONTROL: 'true', ORDER_SCREEN_SHOT_PUSH_OPTION: '2' },
    1002: { IS_MERGE_PUSH_ACCOUNT: 'true' },
  },
  menus: { my: ['feeRecord'] },
}

/** 远桥贸易 (1003) has its people confirm the end of a trip and what it has cost, in place of handing it over. */
export const confirming: Seed = {
  menus: {
    companies: ['1003'],
    home: ['travelConfirm', 'subsidyConfirm', 'mobileExpense'],
    my: ['confirmTravel', 'confirmBuZhu'],
  },
}
