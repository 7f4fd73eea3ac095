import { anything, envelope, fields, perhapsEnvelope, type Answers } from './notation.ts'

/** What somebody has to have done, or to be entitled to, before travelling again. */
export const duties: Answers = {
  '/travel/parameter/getCreditStandard': perhapsEnvelope('value'),
  '/travel/base/findAllByMobilePhones': perhapsEnvelope(
    envelope(fields('state mobilePhone cid company userCnName')),
  ),
  '/travel/base/filterConsumeUnConfirmUser': perhapsEnvelope(envelope('value')),
  '/travel/flight/getConfirmOrderByLimitDay': envelope(fields('total')),
  /** A number for each person, under the person's id. */
  '/travel/flight/getOverTimeApplyByUserId': envelope(anything),
  '/travel/travelApply/findIfHasQualification': fields('code message'),
  '/travel/travelApply/findIfHasQualificationByApplyDate': envelope(
    fields('validFromDate validToDate baseVisitCount usedVisitCount'),
  ),
}
