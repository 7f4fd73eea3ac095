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
        return objection ? refused(objection) : envelope(entitlementFor(platform, company.cid, wish))
      },
    ),
  },
}
