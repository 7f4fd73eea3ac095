/*
 * Keeps applications for team events, the sign-ups to them and their orders in one store per
 * platform. An application is added first; sign-ups then point to it by id, while notes on its
 * approval are kept inside it. isOpen only answers whether one may still join, and signUp doesn't
 * ask it, so that check is up to the caller.
 */
import { dayFromNow, stamp } from './clock.ts'
import { findPerson, userRecord } from './people.ts'
import { memory, newId, type Platform } from './platform.ts'

/** Field for field what the client has sent, and what became of it. Its sign-ups know it by its id. */
export interface TeamBuilding extends Record<string, unknown> {
  id: string
  cid: string
  userId: string
  state: number
  reason: string
  /**
   * Must begin with "yyyy-MM-dd", since isOpen compares the first ten characters as text; a time
   * may follow.
   */
  startDate: string
  approvals: { id: string; createTime: string; approvalState: number; userName: string; remark: string }[]
}

export const teamState = {
  draft: 0,
  submitted: 1,
  confirmed: 2,
  refused: 3,
  isFull: 4,
  over: 5,
  cancelled: 6,
} as const

export const signUpState = { waiting: 0, taken: 1, refused: 2, cancelled: 3 } as const

interface SignUp {
  id: string
  activityId: string
  userId: string
  userName: string
  deptName: string
  userPhone: string
  state: number
}

interface Order {
  id: string
  cid: string
  bookedPhone: string
  isOld: boolean
  activityTitle: string
  orderStatus: string
  bookedTime: string
  startDate: string
  totalAmount?: number
}

export const teamBuildingOf = memory(() => ({
  applications: [] as TeamBuilding[],
  signUps: [] as SignUp[],
  orders: [] as Order[],
}))

/**
 * The sample values fill whatever the caller leaves out. As the given fields are spread last, they
 * replace even the id and the state, and one that is explicitly undefined wipes its default.
 */
export function addTeamBuilding(platform: Platform, given: Partial<TeamBuilding>): TeamBuilding {
  const application: TeamBuilding = {
    id: newId(platform),
    cid: '1001',
    userId: '2002',
    state: teamState.confirmed,
    reason: '部门秋季徒步',
    startDate: dayFromNow(12),
    endDate: dayFromNow(13),
    dayCount: 2,
    startCity: '北京',
    endCity: '天津',
    resource: '酒店、用车',
    costDeptId: '100101',
    costDeptName: '研发中心',
    contactName: '王建业',
    contactPhone: '13800002002',
    contactMail: '',
    remark: '',
    approvals: [],
    ...given,
  }
  teamBuildingOf(platform).applications.unshift(application)
  return application
}

/**
 * The person must exist. Name, department and phone are copied as they are in the activity's
 * company, so later changes to the profile don't reach the sign-up.
 */
export function signUp(platform: Platform, activity: TeamBuilding, userId: string, state = 0): void {
  const user = userRecord(platform, findPerson(platform, userId)!, activity.cid)
  teamBuildingOf(platform).signUps.unshift({
    id: newId(platform),
    activityId: activity.id,
    userId,
    userName: user.userCnName,
    deptName: user.userDept,
    userPhone: user.mobilePhone,
    state,
  })
}

/**
 * Appends, so approvals run from oldest to newest, unlike applications and sign-ups; the result is
 * the new number of notes.
 */
export const note = (
  platform: Platform,
  { approvals }: TeamBuilding,
  approvalState: number,
  userName: string,
  remark = '',
): number => approvals.push({ id: newId(platform), createTime: stamp(), approvalState, userName, remark })

/** Nobody joins once the organiser has closed the list, or on the day itself. */
export const isOpen = ({ state, startDate }: TeamBuilding): boolean =>
  state === teamState.confirmed && startDate.slice(0, 10) > dayFromNow(0)
