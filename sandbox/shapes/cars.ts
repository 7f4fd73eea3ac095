import type { Shape } from '../area.ts'

/** An application as its supplier hears of it. */
export const announcement: Shape = {
  id: 'value',
  travelApplyNum: 'value',
  applyType: 'value',
  reason: 'value',
  source: 'value',
  startDate: 'value',
  endDate: 'value',
  startCity: 'value',
  endCity: 'value',
  tripPurpose: 'text',
  scenarioId: 'text',
  scenarioName: 'text',
  travelApplyUsers: [{ userId: 'value', userCnName: 'value', mobilePhone: 'value' }],
}

export const ride: Shape = {
  cid: 'value',
  cname: 'value',
  userId: 'value',
  userName: 'value',
  phone: 'value',
  source: 'value',
  applyType: 'value',
  travelApplyNum: 'text',
  carCallBackVO: 'text',
}
