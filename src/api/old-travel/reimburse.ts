import { asItCame, memberOf, parsed, succeeded } from '../answers'
import { calls, either, envelope, noRows, resultOf, withBlanks } from '../calls'
import type { Id, OfUser, Page } from '../records/common'
import type { TripToReimburse } from '../records/home'
import type { CostsQuery, PushedApplication, PushedQuery, PushOrderRequest, PushRule } from '../records/push'
import type { ReimbursementBill, TripForBill } from '../records/reimbursement-bill'
import { saysOne } from '../verdicts'

/** The platform's own words for a push that it has taken. Any other message tells how one has failed. */
const ON_ITS_WAY = '单据生成中，请稍等几分钟后查看结果'

/** Orders on their way into the reimbursement system, with the screenshots that prove them. */
export const reimburseService = calls('/travel/reimburse/', {
  /** 2 in its data: it may go, once the person agrees to what the message says. */
  getPushApplyVerify: envelope<{ pushApplyVerifyList: { applyId: Id; orderIdList: Id[] }[] }, Id>(),
  callPushOrder: envelope<PushOrderRequest>({
    sends: ({ expenseAccountDVDetail, ...push }) =>
      withBlanks({ ...push, expenseAccountDVDetail: asItCame(expenseAccountDVDetail) }),
    isDone: ({ message }) => message === ON_ITS_WAY,
  }),
  getPushedApplyPage: either<PushedQuery, Page<PushedApplication>>({ nothing: noRows }),
  getPushOrderRules: either<OfUser, PushRule[]>({ nothing: [] }),
  withdrawPushedOrder: resultOf(withdrawal, {
    path: '/travel/orderCreate/tuiHuiWoDeBaoXiaoYiTuiSongList',
    isDone: saysOne,
  }),
  travelReimbursement: either<OfUser, Page<TripToReimburse>>({ nothing: noRows }),
  getTravelReimburseTodoList: either<object, ReimbursementBill[]>({ nothing: [] }),
  getTravelReimburseDoneList: either<object, ReimbursementBill[]>({ nothing: [] }),
  getTripApplyList: either<object, TripForBill[]>({ nothing: [] }),
  /** Answers when the pictures are taken. */
  getScreenShotOneKey: envelope<CostsQuery, ScreenshotJob>(),
  getPercentScreenShotOneKey: either<CostsQuery, { percent?: Id }>({
    gives: progressIn,
    nothing: null,
  }),
  cancelScreenShotOneKey: envelope<CostsQuery>(),
})

type ScreenshotJob = Page<{ shotPercentVo?: { percent?: Id } }>

/** How far the job is stands alone, or where the answer that ends the job has it. */
function progressIn(job: ({ percent?: Id } & ScreenshotJob) | null) {
  return job && { percent: job.percent ?? job.rows?.[0]?.shotPercentVo?.percent }
}

function withdrawal(answer: unknown) {
  const verdict = parsed(answer, {})
  return { ...succeeded(memberOf(verdict, 'state')), message: memberOf(verdict, 'msg') as string | null }
}
