import type { Id, OfUser } from './common'

/** Somebody asks for a day out with the team. Once it is confirmed, it is the activity that others sign up for. */
export interface TeamBuilding {
  id?: Id
  cid?: Id
  companyName?: string
  startDate?: string
  endDate?: string
  dayCount?: Id
  startCity?: string
  /** Joined by ",". */
  endCity?: string
  reason?: string
  userCount?: Id
  /** For each person, in yuan. */
  avgBudget?: Id
  /** What is to be booked, joined by "、". */
  resource?: string
  costDeptId?: Id
  costDeptName?: string
  contactName?: string
  contactPhone?: string
  contactMail?: string
  remark?: string
  state?: Id
  approvals?: TeamBuildingStep[]
}

export interface TeamBuildingEntry extends TeamBuilding {
  pictureDatas: string[]
}

export interface TeamBuildingStep {
  id: Id
  createTime?: string
  approvalState?: Id
  userName?: string
  remark?: string
}

export interface TeamBuildingFile {
  url: string
  /** A data URL. */
  fileEncode?: string
}

export interface Activity {
  id: Id
  activityTitle?: string
  remark?: string
  /** 1: nobody can sign up any more. */
  isFinish?: Id
  imgUrl?: string
  detailUrl?: string
}

/** 0: under review, 1: taken, 2: refused, 3: taken back. */
export interface SignUp extends Omit<Activity, 'isFinish'> {
  activityId: Id
  state: Id
}

export interface SignUpEntry extends OfUser {
  activityId: Id
  companyName?: string
  userIdNumber?: string
  userName?: string
  userPhone?: string
  deptName?: string
  deptId?: Id
}

/** Who has signed up; the same record, with people in it, decides about them. */
export interface SignUpReview {
  keyWord: string
  /** 0: those who wait, 1: taken, 2: refused. */
  state: 0 | 1 | 2
  activityId: Id
  approvalUserId: Id
  approvalUserName?: string
  cid: Id
  companyName?: string
  userIds: Id[]
  userNames: string[]
}

export interface SignUpPerson {
  id: Id
  userId: Id
  userName?: string
  deptName?: string
  userPhone?: Id
}

export interface TeamBuildingOrder {
  id: Id
  activityTitle?: string
  orderStatus?: string
  bookedTime?: string
  startDate?: string
  totalAmount?: Id
}
