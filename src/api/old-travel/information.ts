import { body, calls } from '../calls'

/** Partner activities for private travel. */
export const informationService = calls('/travel/information/', {
  getActivityList: body({}),
})
