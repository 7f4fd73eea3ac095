/*
 * Gives the demo two announcements: one from three days ago that opens a page of the app, and one
 * without a link that starts today, a minute after midnight.
 */
import type { Things } from '../data/add.ts'
import { dayFromNow } from '../state/clock.ts'
import type { Seed } from './seed.ts'

const announcements = (): Things['announcements'] => [
  {
    announcementTitle: '差旅标准调整',
    announcementContent: '酒店标准已更新，点击查看自己的差旅标准。',
    announcementUrl: '/src/pages/package-common/trip-standar/trip-standar',
    startTime: `${dayFromNow(-3)} 09:00:00`,
  },
  {
    announcementTitle: '系统维护通知',
    announcementContent: '本周六 23:00 至次日 02:00 系统维护，期间暂停预订。',
    startTime: `${dayFromNow(0)} 00:01:00`,
  },
]

export const news: Seed = {
  demo: () => ({ announcements: announcements() }),
}
