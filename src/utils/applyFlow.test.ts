/*
 * Checks the flat model built from a bill, above all its numbered names, with costs that
 * travellers bear themselves and with shared ones. The same rows serve as details and as cost
 * centres, so one list drives several groups of numbers.
 */
import { expect, it } from 'vitest'
import { getBizDataModel } from './applyFlow'

const travellers = [
  { userId: 2001, rankName: '员工', costCenterId: 32 },
  { userId: 2002, rankName: '部门经理', costCenterId: 31 },
  { userId: 2005, rankName: '员工', costCenterId: 31 },
]
/**
 * The third row repeats centre 31 as a string, so it gets a `userOrgId3` but no `orgId3`. User
 * 9999 is no traveller, which leaves `userRankName2` empty.
 */
const rows = [
  { costCenterId: 31, userId: '2002,2005' },
  { costCenterId: 32, userId: '9999' },
  { costCenterId: '31', userId: '2005' },
]
const form = { userInfo: { rankName: '员工' }, context: { LoginContext: { compId: '100151' } } }

// Centre 32 has no known traveller in its row; only when costs are shared does 2001 count, by his
// own `costCenterId`.
it.each([
  ['own', 0, { rankName1: '部门经理,员工', rankName2: '' }],
  ['shared', 1, { rankName1: '部门经理,员工', rankName2: '员工' }],
])('numbers cost centres, rows and travellers of %s costs', (_, isCostShare, ranks) => {
  const bill = { travelApplyUsers: travellers, travelApplyDetail: rows, billCostCenters: rows, isCostShare }
  const model = getBizDataModel(2, bill, form, 1)
  // Picks the names that end in a digit, `orgId0` included, so a surplus number would fail too.
  const numbered = Object.entries(model).filter(([name]) => /\d$/.test(name))
  expect(Object.fromEntries(numbered)).toEqual({
    orgId0: '100151',
    orgId1: 31,
    orgId2: 32,
    userRankName1: '部门经理',
    userRankName2: '',
    userRankName3: '员工',
    userOrgId1: 31,
    userOrgId2: 32,
    userOrgId3: '31',
    userId1: 2001,
    userId2: 2002,
    userId3: 2005,
    ...ranks,
  })
  expect(model).toMatchObject({
    applyType: '2',
    travelerNum: 3,
    isCostShare,
    isChange: 1,
    fszNum: '',
    travelTypeName: '',
  })
})

it('takes a bill without people and costs', () => {
  const bill = { travelApplyUsers: null, travelApplyDetail: null, billCostCenters: null }
  expect(getBizDataModel(0, bill, {}, 0)).toMatchObject({
    billTypeId: '10001',
    travelerNum: 0,
    isCostShare: 0,
  })
})
