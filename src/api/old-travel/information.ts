import { body, calls } from '../calls'
import type { ActivityGroup } from '../records/activity'
import type { InCompany } from '../records/common'

/** Partner activities for private travel. */
export const informationService = calls('/travel/information/', {
  getActivityList: body<InCompany, ActivityGroup[]>([], { nothing: [] }),
})
