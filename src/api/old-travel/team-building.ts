import { body, calls, either, eitherText, envelope, noRows, resultEnvelope } from '../calls'
import type { Id, InCompany, OfUser, Page } from '../records/common'
import type {
  Activity,
  SignUp,
  SignUpEntry,
  SignUpPerson,
  SignUpReview,
  TeamBuilding,
  TeamBuildingEntry,
  TeamBuildingFile,
  TeamBuildingOrder,
} from '../records/team-building'
import { hasCode } from '../verdicts'

type ById = { id: Id }
type Part = { pageNum: number; pageSize: number }

const isDone = hasCode(200)

/** Team building: applications, activities, sign-ups and orders. */
export const teamBuildingService = calls('/travel/', {
  getTeamBuildingDetail: either<ById, TeamBuilding>('teamBuilding/detail'),
  removeTeamBuilding: resultEnvelope<ById>({ path: 'teamBuilding/remove', isDone }),
  saveTeamBuilding: envelope<TeamBuildingEntry>({ path: 'teamBuilding/save', isDone }),
  removeTeamBuildingFile: envelope<{ url: string }>({ path: 'teamBuilding/removeFile', isDone }),
  getSignUpActivitys: either<{ userId: Id; activityIds: Id[] }, Pick<SignUp, 'activityId' | 'state'>[]>({
    path: 'teamBuildingActivity/getSignUpActivitys',
    nothing: [],
  }),
  getBuildingActivityList: body<InCompany & Part, Page<Activity>>(
    {},
    { path: 'teamBuildingActivity/getBuildingActivityList', nothing: noRows },
  ),
  getSignUpActivityPageForApp: body<OfUser & Part & { state: '-1' }, Page<SignUp>>(
    {},
    { path: 'teamBuildingActivity/getSignUpActivityPageForApp', nothing: noRows },
  ),
  signUpActivity: envelope<SignUpEntry>({ path: 'teamBuildingActivity/signUpActivity', isDone }),
  cancelSignUpActivity: envelope<OfUser & ById & { activityId: Id }>({
    path: 'teamBuildingActivity/cancelSignUp',
    isDone,
  }),
  getTeamBuildingApplyList: body<OfUser & Part, Page<TeamBuilding & ById>>(
    {},
    { path: 'teamBuilding/myPage', nothing: noRows },
  ),
  changeTeamBuildingState: envelope<ById & { state: 4 | 5 | 6 }>({
    path: 'teamBuilding/changeState',
    isDone,
  }),
  getNotApprovalActivity: eitherText<ById>({
    path: 'teamBuildingActivity/getNotApprovalActivity',
    nothing: '',
  }),
  teamBuildingApproval: envelope<SignUpReview>({ path: 'teamBuildingActivity/sureApproval', isDone }),
  getSignUpUsers: either<SignUpReview, SignUpPerson[]>({
    path: 'teamBuildingActivity/getSignUpUsers',
    nothing: [],
  }),
  getBuildingOrderPage: either<
    InCompany & Part & { bookedPhone: string; model?: 'his' },
    Page<TeamBuildingOrder>
  >({ path: 'teamBuildingActivity/getBuildingOrderPageForApp', nothing: noRows }),
  getTbFileInfo: either<ById, TeamBuildingFile[]>({ path: 'teamBuilding/getFileInfo', nothing: [] }),
})
