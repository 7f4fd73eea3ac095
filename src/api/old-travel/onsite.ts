import { body, calls } from '../calls'
import { hasStateOne } from '../verdicts'

/** Dispatch to a site: its applications, daily records and reimbursement. */
export const onsiteService = calls('/travel/', {
  getApplyListByOnsite: body([], 'travelApply/getApplyListByOnsite'),
  getApplyListByOnsitePush: body([], 'travelOnsite/getApplyListByOnsitePush'),
  withdrawDispatchReimburse: body([], {
    path: 'orderCreate/tuiHuiWoDeBaoXiaoYiTuiSongList',
    isDone: hasStateOne,
  }),
  travelOnsiteList: body([], 'travelOnsite/travelOnsiteList'),
  submitOnsiteRecord: body([], 'travelOnsite/submitOnsiteRecord'),
  updateTravelOnsiteRecordAmount: body([], 'travelOnsite/updateTravelOnsiteRecordAmount'),
})
