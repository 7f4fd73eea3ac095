import { body, calls } from '../calls'

/** Dispatch to a site: its applications, daily records and reimbursement. */
export const onsiteService = calls('/travel/', {
  getApplyListByOnsite: body([], 'travelApply/getApplyListByOnsite'),
  getApplyListByOnsitePush: body([], 'travelOnsite/getApplyListByOnsitePush'),
  withdrawDispatchReimburse: body([], 'orderCreate/tuiHuiWoDeBaoXiaoYiTuiSongList'),
  travelOnsiteList: body([], 'travelOnsite/travelOnsiteList'),
  submitOnsiteRecord: body([], 'travelOnsite/submitOnsiteRecord'),
  updateTravelOnsiteRecordAmount: body([], 'travelOnsite/updateTravelOnsiteRecordAmount'),
})
