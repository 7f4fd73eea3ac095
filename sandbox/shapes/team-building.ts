/*
 * Describes two requests about team events: the application for one, and the sign-up of a person.
 */
import type { Shape } from '../area.ts'

export const application: Shape = {
  cid: 'value',
  companyName: 'value',
  startDate: 'value',
  endDate: 'value',
  dayCount: 'value',
  startCity: 'value',
  endCity: 'value',
  reason: 'value',
  resource: 'value',
  costDeptId: 'value',
  costDeptName: 'value',
  contactName: 'value',
  contactPhone: 'value',
  remark: 'text',
  userCount: 'text',
  avgBudget: 'text',
  contactMail: 'text',
  state: 'flag',
}

/**
 * Shares only cid and companyName with application, so nothing is spread from there.
 */
export const signUp: Shape = {
  cid: 'value',
  companyName: 'value',
  userName: 'value',
  userPhone: 'value',
  userIdNumber: 'value',
  deptId: 'value',
  deptName: 'value',
}
