import { getLan } from '@/locales'
import { memberOf, parsed, succeeded } from '../answers'
import { body, calls, envelope, resultOf } from '../calls'
import type { Id, OfUser, Page } from '../records/common'
import type { TripToReimburse } from '../records/home'
import type { CostsQuery, PushedApplication, PushedQuery, PushOrderRequest, PushRule } from '../records/push'
import type { ReimbursementBill, TripForBill } from '../records/reimbursement-bill'
import { isOne } from '../verdicts'

/** Orders on their way into the reimbursement system, with the screenshots that prove them. */
export const reimburseService = calls('/travel/reimburse/', {
  /** 2 in its data: it may go, once the person agrees to what the message says. */
  getPushApplyVerify: envelope<{ pushApplyVerifyList: { applyId: Id; orderIdList: Id[] }[] }, Id>(),
  /** Any other message is the outcome of a push that has failed. */
  callPushOrder: envelope<PushOrderRequest>({
    isDone: ({ message }) => message === getLan('pushOrder.pushWaitResultTips'),
  }),
  getPushedApplyPage: envelope<PushedQuery, Page<PushedApplication>>(),
  getPushOrderRules: envelope<OfUser, PushRule[]>(),
  withdrawPushedOrder: resultOf(withdrawal, {
    path: '/travel/orderCreate/tuiHuiWoDeBaoXiaoYiTuiSongList',
    isDone: isOne,
  }),
  travelReimbursement: body<OfUser, Page<TripToReimburse>>({}),
  getTravelReimburseTodoList: body<object, ReimbursementBill[]>([]),
  getTravelReimburseDoneList: body<object, ReimbursementBill[]>([]),
  getTripApplyList: body<object, TripForBill[]>([]),
  /** Answers when the pictures are taken. */
  getScreenShotOneKey: envelope<CostsQuery, Page<{ shotPercentVo?: { percent?: Id } }>>(),
  getPercentScreenShotOneKey: envelope<CostsQuery, { percent?: Id }>(),
  cancelScreenShotOneKey: envelope<CostsQuery>(),
})

function withdrawal(answer: unknown) {
  const verdict = parsed(answer, {})
  return { ...succeeded(memberOf(verdict, 'state')), message: memberOf(verdict, 'msg') as string | null }
}
