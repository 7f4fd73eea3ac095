/*
 * Adds opinions and words for the message board, and gives the demo some of both, with and without
 * replies. Each list is added one by one in the given order, so the demo lists its entries from
 * the oldest to the newest.
 */
import { dayFromNow } from '../state/clock.ts'
import { addOpinion, addWord, type LeaveWord, type NewOpinion } from '../state/feedback.ts'
import { findPerson } from '../state/people.ts'
import type { Seed } from './seed.ts'

declare module '../data/add.ts' {
  interface Things {
    /** Of 李岚 in 晨岭科技, unless they say otherwise; the newest last. */
    opinions?: Partial<NewOpinion>[]
    leaveWords?: Partial<LeaveWord>[]
  }
}

/**
 * The place in this list decides the author, the day and whether there is a reply. The first
 * remark is 14 days old and the eleventh 4; those at 0, 4 and 8 are answered, each on the day
 * after it was written.
 */
const remarks = [
  '希望高铁票能显示插座位置。',
  '改签流程比以前快多了，点赞！',
  '酒店列表能不能按离会场的距离排序？',
  '建议增加晚到提醒，前台总是打电话来问。',
  '发票抬头能不能设一个默认的？',
  '行程页的天气很实用，出门前都会看一眼。',
  '希望可以把行程同步到手机日历。',
  '申请单复制功能帮了大忙，每周都去同一个地方。',
  '夜间航班能否单独标注出来？',
  '合住时希望能看到同事选的房型。',
  '审批催办能不能直接在申请单里点？',
]

/** More than one part of the board. */
const words = remarks.map((content, at) => ({
  userId: ['2002', '2003', '2001'][at % 3],
  content,
  createDate: `${dayFromNow(at - 14)} 09:20:00`,
  status: '1' as const,
  ...(at % 4 === 0 && {
    fdUserName: 'kefu03',
    fdContent: '感谢您的建议，已转给产品同事，下个版本会有改进，届时会在公告里说明。',
    fdDate: `${dayFromNow(at - 13)} 14:05:00`,
  }),
}))

export const feedback: Seed = {
  adds: {
    // The defaults come first, so an opinion only has to name what differs from them.
    opinions: (platform, all) => {
      for (const one of all)
        addOpinion(platform, { cid: '1001', userId: '2001', title: '其他', content: '', ...one })
    },
    // The author is looked up first, 2001 if none is named. The `!` presumes that the person
    // exists, so a word needs a known `userId`.
    leaveWords: (platform, all) => {
      for (const one of all) addWord(platform, findPerson(platform, one.userId ?? '2001')!, one)
    },
  },
  demo: () => ({
    opinions: [
      // Of a stay that is among her orders.
      {
        category: '99',
        title: '银杏公寓酒店（会展中心店）',
        content: '到店后被告知价格高于订单金额。',
        beCity: '上海',
        address: '新城区中山路29号',
        createDate: `${dayFromNow(-14)} 21:40:00`,
      },
      {
        category: '1',
        title: '机票',
        content: '值机提醒来得太晚，能否提前到起飞前一天？',
        createDate: `${dayFromNow(-9)} 10:20:00`,
        fdContent: '您好，提醒时间已调整为起飞前24小时。',
        fdDate: `${dayFromNow(-8)} 09:02:00`,
      },
    ],
    leaveWords: [
      ...words,
      { content: '能否支持一次给多人订同一趟车？', createDate: `${dayFromNow(-1)} 16:00:00` },
    ],
  }),
}
