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
        if (objection) return refused(objection)
        const entitlement = entitlementFor(platform, company.cid, wish)
        // A visit that is changed doesn't stand in its own way, but it is used: in the year to which it moves.
        const usedVisitCount = entitlement.usedVisitCount + (wish.id ? 1 : 0)
        // Of whoever has used none, no number is kept.
        return envelope({ ...entitlement, usedVisitCount: usedVisitCount || undefined })
      },
    ),
  },
}
