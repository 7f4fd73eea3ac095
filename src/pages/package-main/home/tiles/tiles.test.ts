/*
 * Checks which tiles show, with their names and badges, and what holds a person back from a
 * booking. Settings are given as a list of parameter names that are on, and run through the real
 * `settingIn`, so the tests depend on the names that the setting rows carry. The configuration
 * switch that renames a tile is put back after each test.
 */
import { afterEach, expect, test } from 'vitest'
import { sysConfigTravel } from '@env/index'
import { settingIn } from '@/utils/settings'
import type { HomeInfo } from '../home-info'
import { objectionTo } from './open-tile'
import { tilesFor } from './tiles'

const { callsReimbursementExpenses } = sysConfigTravel
afterEach(() => void (sysConfigTravel.callsReimbursementExpenses = callsReimbursementExpenses))

const infoWith = (on: string[], more: object = {}): HomeInfo => ({
  needsNoApplication: false,
  // The first element of a setting's row is its parameter name; a name outside `on` is read as a
  // parameter whose value is false.
  setting: (row) => settingIn(row, { paramValue: on.includes(row[0]) }),
  user: { userId: 'me', idNumber: '11' },
  ...more,
})
/**
 * Name and badge are joined into one text: a count of 120 reads '99+' after the name, while '0'
 * leaves no badge and the bare name.
 */
const shown = (...given: Parameters<typeof tilesFor>) =>
  tilesFor(...given)
    .filter(({ isShow }) => isShow)
    .map(({ name, count }) => name + (count ?? ''))

// 'unheard' has no tile of its own and simply vanishes. The last row has no info at all, as before
// the settings are known.
test.each([
  ['the menu decides', ['flight', 'unheard'], infoWith([]), false, ['机票预订']],
  [
    'reimbursing, with 120 to push',
    ['reimburse'],
    infoWith([], { noPushApplyCount: 120 }),
    false,
    ['推单报销99+'],
  ],
  ['the same, called expenses', ['reimburse'], infoWith([], { noPushApplyCount: '0' }), true, ['费用报销']],
  ['a parameter opens it', [], infoWith(['ENABLE_OFFICIAL_ORDER_TO_PRIVATE_FEATURE']), false, ['公转私']],
  ['and closes it', ['publicToPrivate'], infoWith([]), false, []],
  ['granted by another name', ['travelReimbursement'], undefined, false, ['出差报销']],
])('tiles: %s', (_, menu, info, isExpense, names) => {
  sysConfigTravel.callsReimbursementExpenses = isExpense
  expect(shown(menu, info)).toEqual(names)
})

/**
 * The lock on unconfirmed orders holds only with both of these on.
 */
const confirming = ['IS_OPEN_ORDER_CONFIRM', 'IS_OPEN_LIMITATION_CONTROL']
// `infoWith` supplies an ID number, so the check of papers, which comes last, stays silent except
// in the row that takes it away.
test.each([
  ['nothing open', infoWith([], { overTimeOrderCount: 2, totalNoConfirm: 2 }), undefined],
  ['trips to reimburse', infoWith(['IS_OPEN_OVER_TIME_ORDER'], { overTimeOrderCount: 1 }), '请先报销'],
  ['orders to confirm', infoWith(confirming, { totalNoConfirm: 1 }), '请确认订单'],
  ['no papers', infoWith([], { user: {} }), '身份证号信息不完善'],
])('before a booking: %s', (_, info, text) => {
  const objection = objectionTo(info)
  if (text) expect(objection?.text).toContain(text)
  else expect(objection).toBeUndefined()
})
