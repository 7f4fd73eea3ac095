import { applicationState } from '../state/applications.ts'
import { dayFromNow } from '../state/clock.ts'
import type { Things } from './add.ts'

const { draft, inReview, inEffect, closed } = applicationState

const trip = (from: number, days: number, endCity: string, reason: string) => ({
  startDate: dayFromNow(from),
  endDate: dayFromNow(from + days - 1),
  endCity,
  reason,
})

/** What people who try the app find waiting. README.md tells for whom. */
export const demo = (): Things => ({
  applications: [
    { ...trip(-20, 2, '杭州', '需求调研'), state: closed },
    { ...trip(5, 3, '上海', '新系统上线支持'), state: inEffect },
    { ...trip(30, 2, '成都', '用户回访'), state: draft },
    { ...trip(12, 3, '西安', '客户现场验收'), state: inReview },
    { ...trip(9, 2, '广州', '渠道伙伴会谈'), state: inReview, userId: '2007' },
  ],
  tripsToReimburse: [{ userId: '2004', cid: '1002' }],
  ordersToConfirm: ['2007'],
})
