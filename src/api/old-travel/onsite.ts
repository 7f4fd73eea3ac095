import { body, calls, noRows } from '../calls'
import type { TravelApply } from '../records/application'
import type { Id, Page } from '../records/common'
import type { ClockInDays, ClockInQuery, ClockInRecord, DispatchQuery, OfDispatch } from '../records/onsite'
import { hasCode, hasStateOne, inData } from '../verdicts'

interface Verdict {
  code?: Id
  message?: string
}
const isStored = { isDone: inData(hasCode(200)) }

/** Dispatch to a site: its applications, daily records and reimbursement. */
export const onsiteService = calls('/travel/', {
  getApplyListByOnsite: body<DispatchQuery, Page<TravelApply>>([], {
    path: 'travelApply/getApplyListByOnsite',
    nothing: noRows,
  }),
  getApplyListByOnsitePush: body<DispatchQuery, Page<TravelApply>>([], {
    path: 'travelOnsite/getApplyListByOnsitePush',
    nothing: noRows,
  }),
  withdrawDispatchReimburse: body([], {
    path: 'orderCreate/tuiHuiWoDeBaoXiaoYiTuiSongList',
    isDone: hasStateOne,
  }),
  travelOnsiteList: body<ClockInQuery, { data?: ClockInDays }>([], {
    path: 'travelOnsite/travelOnsiteList',
    nothing: null,
  }),
  submitOnsiteRecord: body<ClockInRecord, Verdict>([], {
    path: 'travelOnsite/submitOnsiteRecord',
    ...isStored,
  }),
  updateTravelOnsiteRecordAmount: body<OfDispatch & { date: string; subsidyAmount: number }, Verdict>([], {
    path: 'travelOnsite/updateTravelOnsiteRecordAmount',
    ...isStored,
  }),
})
