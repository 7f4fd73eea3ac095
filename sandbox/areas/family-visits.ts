import { asksAs, envelope, refused, type Area } from '../area.ts'
import { entitlementFor, objectionToVisit } from '../rules/family-visits.ts'
import { visitsOf } from '../state/family-visits.ts'

/** Home leave: who has a visit left. */
export const familyVisits: Area = {
  members: {
    '/travel/travelApply/findIfHasQualification': asksAs('userId', ['cid'], ({ userId }, { platform }) =>
      visitsOf(platform)(userId) ? envelope({}) : refused('您暂无探亲资格'),
    ),
    '/travel/travelApply/findIfHasQualificationByApplyDate': asksAs(
      'userId',
      ['cid', 'startDate', 'endDate'],
      (wish, { platform, company }) => {
        const objection = objectionToVisit(platform, company.cid, wish)
        // A visit that is changed doesn't stand in its own way, but it is used.
        const all = { ...wish, id: undefined }
        return objection ? refused(objection) : envelope(entitlementFor(platform, company.cid, all))
      },
    ),
  },
}
