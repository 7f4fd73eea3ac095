import { expect, test } from 'vitest'
import { sharesOf } from './facts'

const travelApplyUsers = ['李岚', '陈屿', '孙淼'].map((userCnName, userId) => ({ userId, userCnName }))
const row = (costCenterName: string, userId: string, percent = 100) => ({
  costCenterId: costCenterName,
  costCenterName,
  userId,
  percent,
})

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
