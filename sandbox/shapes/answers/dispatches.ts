/*
 * Describes the answers about work at a site: two lists of applications, the clock-ins, and the
 * outcome of recording or changing one.
 */
import { envelope, fields, page, type Answers } from './notation.ts'

/**
 * Both application lists use this one object, so they can't differ in a field without being split.
 */
const list = page({
  ...fields(`
    id cid userId applyType state reason changeReason startCity endCity startDate endDate isConfirmed reiType
    orderReimburseStatus`),
  travelApplyUsers: fields('userId userCnName'),
})

/** Work at a site, and who clocked in there when. */
export const dispatches: Answers = {
  '/travel/travelApply/getApplyListByOnsite': list,
  '/travel/travelOnsite/getApplyListByOnsitePush': list,
  // Clock-ins by day.
  '/travel/travelOnsite/travelOnsiteList': envelope('anything'),
  '/travel/travelOnsite/submitOnsiteRecord': fields('code message'),
  '/travel/travelOnsite/updateTravelOnsiteRecordAmount': fields('code message'),
}
