/*
 * Runs the whole list of checks for a stay's order against a mocked API and looks for a piece of
 * text in the first objection. The shared `given` object holds the answers by the name of the
 * call. Each case sets the clock and the stored application, while the form still carries the
 * application as it was agreed.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { firstObjection } from '@/components/form/checks'
import { setClock } from '@/platform/clock'
import { staySteps, type StayForm } from './booking'

/**
 * It must be hoisted, because `vi.mock` is lifted above ordinary constants and its factory refers
 * to it.
 */
const given = vi.hoisted((): Record<string, unknown> => ({}))
// Whatever name is called gets an answer, an empty list where nothing is given. `given` is read at
// the time of the call, so each case can change it.
vi.mock('@/api', () => ({
  default: new Proxy({}, { get: (_, name: string) => async () => ({ code: 0, data: given[name] ?? [] }) }),
}))

const agreed = {
  id: 9,
  applyType: 4,
  state: 1,
  isCanceledTrip: 0,
  productSpec: '1',
  retreatScopeName: '省内-河北',
  retreatScopeCode: '13',
  retreatStartTime: '2027-05-08',
  retreatEndTime: '2027-05-09',
}

const barred = { travelApplyUsers: [{ userId: 3, userCnName: '李岚', cid: 1, dxid: 'DX3' }] }
given.getSystemParameters = [{ paramName: 'USER_FORBIDDEN', paramValue: 'true' }]
given.getUserForbiddenCondition = true
const nextWeekend = { retreatStartTime: '2027-05-15', retreatEndTime: '2027-05-16' }
afterEach(() => setClock())

// The last two cases mark the border of a day: an arrival on the 8th passes until 04:59 on the 9th
// and is refused from 05:00.
it.each([
  ['for an application that is as it was', '05-07T09:00', {}, undefined],
  ['for one that was given up', '05-07T09:00', { state: 3 }, '已取消'],
  ['for one that was moved to the next weekend', '05-07T09:00', nextWeekend, '可订日期'],
  ['for somebody who may not travel for the company', '05-07T09:00', barred, '暂停使用'],
  ['for last evening, in the small hours', '05-09T04:59', {}, undefined],
  ['for yesterday, in a form left open', '05-09T05:00', {}, '入住日期已过'],
])('a stay is ordered %s', async (_, time, changed, objection) => {
  setClock(new Date(`2027-${time}`))
  // Only the API knows of the change, so these objections depend on the application being read
  // again.
  given.getTravelApply = { ...agreed, ...changed }
  const form = {
    entry: {
      house: { cityName: '秦皇岛', hotelName: '海滨疗养院' },
      product: { days: 2 },
      basis: { application: agreed, province: { id: '13', name: '河北' } },
      provinceId: '13',
      checkinDate: '2027-05-08',
    },
    travelApplyUsers: [],
    remark: '',
  } as unknown as StayForm
  const found = await firstObjection(form, staySteps)
  expect(found && JSON.stringify(found)).toEqual(objection && expect.stringContaining(objection))
})
