/*
 * Checks what the details page says about who pays, when somebody is away and which way the trip
 * goes. Each case runs a small application through the functions and compares the joined text.
 */
import { expect, test } from 'vitest'
import { applyKind } from '../apply-kind'
import { datesOf, lengthOf, sharesOf, wayOf } from './facts'

/**
 * The index serves as userId, so '0,1' in a row means 李岚 and 陈屿.
 */
const travelApplyUsers = ['李岚', '陈屿', '孙淼'].map((userCnName, userId) => ({ userId, userCnName }))
const row = (costCenterName: string, userId: string, percent = 100) => ({
  costCenterId: costCenterName,
  costCenterName,
  userId,
  percent,
})

// A single department names nobody, hence the trailing space; with shared costs the percentage
// replaces the names.
test.each([
  ['one department for all', false, [row('研发中心', '0'), row('研发中心', '1')], ['研发中心 ']],
  [
    'several, each for its people',
    false,
    [row('研发中心', '0'), row('市场部', '2'), row('研发中心', '1')],
    ['研发中心 李岚、陈屿', '市场部 孙淼'],
  ],
  [
    'somebody without a department',
    false,
    [row('研发中心', '0'), row('', '2')],
    ['研发中心 李岚', '无 孙淼'],
  ],
  ['shared costs', true, [row('研发中心', '0,1', 60), row('市场部', '', 40)], ['研发中心 60%', '市场部 40%']],
])('who pays: %s', (_, isCostShare, travelApplyDetail, said) => {
  const shares = sharesOf({ isCostShare, travelApplyDetail, travelApplyUsers })
  expect(shares.map(({ label, text }) => `${label} ${text}`)).toEqual(said)
})

test.each([
  ['by days', true, '00:00', '2024年05月01日 - 05月03日 共3天'],
  ['by days, but filed with times', true, '08:30', '2024年05月01日 08:30 - 05月03日 08:30 2天'],
  ['by times', false, '00:00', '2024年05月01日 00:00 - 05月03日 00:00 2天'],
])('when somebody is away who goes %s', (_, isByDay, time, said) => {
  // The type has times in every case, so isByDay and the clock times decide: only by days at 00:00
  // are times dropped and totalDate, 3, is told.
  const kind = applyKind<object>({ applyType: 4, rows: [], begin: () => ({ isByDay }) })
  const dates = { startDate: `2024-05-01 ${time}:00`, endDate: `2024-05-03 ${time}:00` }
  const application = { ...dates, travelTypeSpot: '1', totalDate: 3 }
  // Non-breaking spaces become plain ones to match the expected text.
  expect(`${datesOf(application, kind)} ${lengthOf(application, kind)}`.replaceAll('\u{A0}', ' ')).toBe(said)
})

// By car only the cities count, and equal ones are told once.
test.each([
  ['a town', 0, { endCity: '无锡', endVillage: '宜兴' }, '无锡 → 无锡 宜兴'],
  ['another city', 0, { endCity: '苏州', endVillage: '' }, '无锡 → 苏州'],
  ['an address, by car', 1, { endCity: '无锡', endVillage: '客户楼下' }, '无锡'],
])('the way to %s', (_, applyType, end, said) => {
  expect(wayOf({ startCity: '无锡', ...end }, applyKind<object>({ applyType, rows: [] }))).toBe(said)
})
