import { getLan } from '@/locales'
import { memberOf, parsed, succeeded } from '../answers'
import { body, calls, envelope, resultOf } from '../calls'
import type { OfUser, Page } from '../records/common'
import type { TripToReimburse } from '../records/home'
import { isOne } from '../verdicts'

/** Orders on their way into the reimbursement system, with the screenshots that prove them. */
export const reimburseService = calls('/travel/reimburse/', {
  getPushApplyVerify: envelope(),
  /** Any other message is the outcome of a push that has failed. */
  callPushOrder: envelope({
    isDone: ({ message }) => message === getLan('pushOrder.pushWaitResultTips'),
  }),
  getPushedApplyPage: envelope(),
  getPushOrderRules: envelope(),
  withdrawPushedOrder: resultOf(withdrawal, {
    path: '/travel/orderCreate/tuiHuiWoDeBaoXiaoYiTuiSongList',
    isDone: isOne,
  }),
  travelReimbursement: body<OfUser, Page<TripToReimburse>>({}),
  getTravelReimburseTodoList: body([]),
  getTravelReimburseDoneList: body([]),
  getTripApplyList: body([]),
  getScreenShotOneKey: envelope(),
  getPercentScreenShotOneKey: envelope(),
  cancelScreenShotOneKey: envelope(),
})

function withdrawal(answer: unknown) {
  const verdict = parsed(answer, {})
  return { ...succeeded(memberOf(verdict, 'state')), message: memberOf(verdict, 'msg') as string | null }
}
