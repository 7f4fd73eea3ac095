import { body, calls, envelope, resultEnvelope } from '../calls'

/** Team building: applications, activities, sign-ups and orders. */
export const teamBuildingService = calls('/travel/', {
  getTeamBuildingDetail: resultEnvelope('teamBuilding/detail'),
  removeTeamBuilding: resultEnvelope('teamBuilding/remove'),
  saveTeamBuilding: envelope('teamBuilding/save'),
  removeTeamBuildingFile: envelope('teamBuilding/removeFile'),
  getSignUpActivitys: envelope('teamBuildingActivity/getSignUpActivitys'),
  getBuildingActivityList: body({}, 'teamBuildingActivity/getBuildingActivityList'),
  getSignUpActivityPageForApp: body({}, 'teamBuildingActivity/getSignUpActivityPageForApp'),
  signUpActivity: envelope('teamBuildingActivity/signUpActivity'),
  cancelSignUpActivity: envelope('teamBuildingActivity/cancelSignUp'),
  getTeamBuildingApplyList: body({}, 'teamBuilding/myPage'),
  changeTeamBuildingState: envelope('teamBuilding/changeState'),
  getNotApprovalActivity: envelope('teamBuildingActivity/getNotApprovalActivity'),
  teamBuildingApproval: envelope('teamBuildingActivity/sureApproval'),
  getSignUpUsers: envelope('teamBuildingActivity/getSignUpUsers'),
  getBuildingOrderPage: envelope('teamBuildingActivity/getBuildingOrderPageForApp'),
  getTbFileInfo: resultEnvelope('teamBuilding/getFileInfo'),
})
