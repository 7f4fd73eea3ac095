import { addClockIn, DISPATCH } from '../rules/clock-ins.ts'
import { applicationState, type Application } from '../state/applications.ts'
import { dayFromNow } from '../state/clock.ts'
import { orderKind } from '../state/orders.ts'
import type { Seed } from './seed.ts'

declare module '../data/add.ts' {
  interface Things {
    /** Of 李岚, unless they name somebody else. Times are "yyyy-MM-dd HH:mm:ss". */
    clockIns?: { applyId: string; replenishTime: string; userId?: string; location?: string }[]
  }
}

const [UNDER_WAY, PUSHED] = ['8311', '8312']

const dispatch = (id: string, from: number, to: number, endCity: string, reason: string) => ({
  id,
  applyType: DISPATCH,
  travelTypeId: '3006',
  travelType: '现场派工',
  startDate: dayFromNow(from),
  endDate: dayFromNow(to),
  endCity,
  reason,
  travelApplyUsers: ['2001', '2102'].map((userId) => ({ userId })) as Application['travelApplyUsers'],
})

const sites = { [UNDER_WAY]: '北京市大兴区科创街51号', [PUSHED]: '唐山市路北区建设路8号' }

const daysAgo = (applyId: string, days: number, ...times: string[]) =>
  times.map((time) => ({
    applyId,
    replenishTime: `${dayFromNow(-days)} ${time}:00`,
    location: sites[applyId]!,
  }))

/** Days with none, one and two clock-ins; and a dispatch that is with the accounts. */
const demo: Seed['demo'] = () => ({
  applications: [
    { ...dispatch(PUSHED, -70, -69, '唐山', '二期管线巡检'), state: applicationState.closed },
    // At home, so that she can travel meanwhile.
    dispatch(UNDER_WAY, -5, 9, '北京', '亦庄产线调试'),
  ],
  // Whoever clocks in from the morning to the evening gets the meals of the day.
  orders: [
    { typeId: orderKind.subsidy, applyId: PUSHED, startDate: dayFromNow(-70), endDate: dayFromNow(-69) },
  ],
  pushes: [
    {
      applications: [{ applyId: PUSHED, userIds: ['2001', '2102'], ywId: 'BX600090' }],
      pushTime: `${dayFromNow(-65)} 15:10:00`,
      isPaid: true,
    },
  ],
  clockIns: [
    ...daysAgo(PUSHED, 70, '08:40', '17:35'),
    ...daysAgo(PUSHED, 69, '08:52', '17:10'),
    ...daysAgo(UNDER_WAY, 5, '08:31', '18:02'),
    ...daysAgo(UNDER_WAY, 4, '08:45', '13:20'),
    ...daysAgo(UNDER_WAY, 3, '08:38'),
    ...daysAgo(UNDER_WAY, 1, '13:05', '18:20'),
  ],
})

export const dispatches: Seed = {
  demo,
  adds: {
    clockIns: (platform, all) => {
      for (const one of all) addClockIn(platform, { userId: '2001', ...one })
    },
  },
  parameters: { 1001: { IS_ON_SITE_DISPATCH: 'true' } },
  menus: { companies: ['1001'], home: ['onSiteDispatch'] },
  travelTypes: [
    {
      id: '3006',
      paramValue: '现场派工',
      applyTypes: [DISPATCH],
      isShowConstructionProject: 0,
      isShowFinancialAttributes: 0,
    },
    // Says nothing of projects and money: a dispatch then offers them.
    { id: '3106', paramValue: '现场抢修', applyTypes: [DISPATCH] },
  ],
}
