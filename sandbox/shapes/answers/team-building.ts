import {
  envelope,
  fields,
  inOrder,
  page,
  perhapsEnvelope,
  resultEnvelope,
  sometimes,
  type Answers,
} from './notation.ts'

const activity = { ...fields('activityTitle remark'), ...sometimes('imgUrl detailUrl') }

/** Days out with the team: applications, activities to sign up for, and orders. */
export const teamBuilding: Answers = {
  '/travel/teamBuilding/myPage': page(fields('id state dayCount')),
  '/travel/teamBuilding/detail': perhapsEnvelope(
    resultEnvelope({
      ...fields(`
      id state startDate endDate dayCount startCity endCity reason userCount avgBudget resource costDeptId costDeptName
      contactName contactPhone contactMail remark`),
      approvals: inOrder(fields('id createTime approvalState userName remark')),
    }),
  ),
  '/travel/teamBuilding/getFileInfo': perhapsEnvelope(resultEnvelope(fields('url fileEncode'))),
  '/travel/teamBuilding/save': fields('code message'),
  '/travel/teamBuilding/changeState': fields('code message'),
  '/travel/teamBuilding/remove': fields('code msg'),

  '/travel/teamBuildingActivity/getBuildingActivityList': page({ ...activity, ...fields('id isFinish') }),
  '/travel/teamBuildingActivity/getSignUpActivitys': perhapsEnvelope(envelope(fields('activityId state'))),
  '/travel/teamBuildingActivity/getSignUpActivityPageForApp': page({
    ...activity,
    ...fields('id activityId state'),
  }),
  '/travel/teamBuildingActivity/signUpActivity': fields('code message'),
  '/travel/teamBuildingActivity/cancelSignUp': fields('code message'),

  // What still waits for the organiser, in words, or nothing.
  '/travel/teamBuildingActivity/getNotApprovalActivity': perhapsEnvelope(envelope('value')),
  '/travel/teamBuildingActivity/getSignUpUsers': perhapsEnvelope(
    envelope(fields('id userId userName deptName userPhone')),
  ),
  '/travel/teamBuildingActivity/sureApproval': fields('code message'),
  '/travel/teamBuildingActivity/getBuildingOrderPageForApp': perhapsEnvelope(
    envelope(page(fields('id activityTitle orderStatus startDate bookedTime totalAmount'))),
  ),
}
