import { anything, envelope, fields, perhapsEnvelope, type Answers } from './notation.ts'

/** What somebody of a rank may book. Rules of a company stand under the names of its groups and places. */
export const standards: Answers = {
  '/travel/hotel/getMyHotelTravelManagementList': anything,
  '/travel/train/getTrainTravelManagement': anything,
  '/travel/base/getTravelApplyUserList': perhapsEnvelope(
    envelope(
      fields('userId userCnName compName mobilePhone rankId hotelsStandard creditFraction applyState'),
    ),
  ),
  '/travel/home/getRankOverStandardControl': envelope(anything),
}
