import type { Id } from './common'

export interface User {
  userId: Id
  userName?: string
  userCode?: string
  userCnName?: string
  userDisplayName?: string
  /** 1: male. */
  sex?: Id
  mobilePhone?: string
  email?: string
  idNumber?: string
  cid?: Id
  cname?: string
  customer?: string
  compId?: Id
  compName?: string
  costCenterId?: Id
  costCenterName?: string
  rankId?: Id
  rankName?: string
  /** 0: stopped. */
  enable?: Id
  /** 0: an employee; others travel without an account. */
  personType?: Id
  /** The department. */
  userDept?: string
  /** A picture, or its address. */
  headPortrait?: string
  company?: string | { cname?: string }
  /** By these, other systems know an employee: the reimbursement system by the second. */
  dxid?: string
  thirdUserId?: string
  /** Who supplies his or her hotels, where nothing else is said. */
  hotelSrc?: string
}

export interface Department {
  compId: Id
  compName: string
}

export interface Rank {
  id: Id
  name?: string
  /** 1: bookings need an application; 2: they may have one; other: a leader, who needs none. */
  isApplyRelation?: Id
}

export interface EmployeeQuery {
  cid: Id
  userId: Id
  /** The first row, from 0. */
  pageNum: number
  pageSize: number
  userCnName?: string
  rankId?: Id
  personTypeCondition?: string
}

/** People from outside whom an employee has entered. */
export interface OutsiderQuery extends Omit<EmployeeQuery, 'userId' | 'rankId'> {
  creatorId: Id
  /** 1: valid; an empty text: all. */
  enable: string
}
