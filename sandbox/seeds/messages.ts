import type { Things } from '../data/add.ts'
import { dayFromNow } from '../state/clock.ts'
import type { Seed } from './seed.ts'

/** More than the first part of the list holds. */
const messages = (): Things['messages'] => [
  ...Array.from({ length: 8 }, (_, at) => ({
    triggerEvent: '火车出票成功',
    newsContent: `李岚 北京-天津 G10${at + 1} 二等座已出票，请提前30分钟到站。`,
    sendDate: `${dayFromNow(at - 20)} 09:15:00`,
  })),
  {
    triggerEvent: '酒店预订失败',
    newsContent: '江畔酒店（会展中心店）当日已满房，房费将原路退回。',
    sendDate: `${dayFromNow(-2)} 18:20:00`,
  },
  {
    triggerEvent: '出差申请审批结果',
    newsContent: '您的出差申请“渠道伙伴会谈”已被驳回：请改为线上会议。',
    sendDate: `${dayFromNow(-1)} 10:02:00`,
  },
  {
    triggerEvent: '出差申请审批结果',
    newsContent: '您的出差申请“新系统上线支持”已审批通过。',
    sendDate: `${dayFromNow(-1)} 16:40:00`,
  },
  { triggerEvent: '机票出票成功', newsContent: null, sendDate: `${dayFromNow(0)} 00:05:00` },
]

/** Editors link to whatever they like; not all of it leads somewhere. */
const announcements = (): Things['announcements'] => [
  {
    announcementTitle: '旧活动入口',
    announcementContent: '活动已结束。',
    announcementUrl: 'javascript:alert(1)',
    announcementUrlType: 2,
    startTime: `${dayFromNow(-40)} 09:00:00`,
  },
  {
    announcementTitle: '老版页面',
    announcementContent: '请在新版页面办理。',
    announcementUrl: 'pages/old/home',
    startTime: `${dayFromNow(-30)} 09:00:00`,
  },
  {
    announcementTitle: '差旅标准调整',
    announcementContent: '下月起一线城市酒店标准上调，点击查看自己的差旅标准。',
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
  demo: () => ({ messages: messages(), announcements: announcements() }),
}
