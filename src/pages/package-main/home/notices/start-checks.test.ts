/*
 * Checks the three questions asked of a person's record before travel: what is missing from it,
 * whether orders wait to be confirmed, and whether the account is stopped. In the first table each
 * row is laid over one complete record, so it names just what differs. One check reads a
 * configuration object shared by the whole program, so its value is kept at load and put back
 * after each test.
 */
import { afterEach, expect, test } from 'vitest'
import { sysConfigTravel } from '@env/index'
import type { HomeInfo } from '../home-info'
import { findGap, hasOrdersToConfirm, isStopped } from './start-checks'

const { serviceKeepsCostCenters } = sysConfigTravel
afterEach(() => void (sysConfigTravel.serviceKeepsCostCenters = serviceKeepsCostCenters))

const complete = {
  userId: '1',
  enable: 1,
  mobilePhone: '13800002001',
  idNumber: '11',
  costCenterId: '2',
  costCenterName: '研发中心',
}
/**
 * The cast lets a test hand over a few fields instead of a whole `HomeInfo`; a check that starts
 * to read another field needs it added here.
 */
const infoOf = (user: object | undefined, more: object = {}) => ({ user, ...more }) as HomeInfo

// The last two rows differ only in who keeps the cost centres, and that alone changes the text.
test.each([
  [{}, { isCostCenterStop: '0' }, false, undefined],
  [{ mobilePhone: '', idNumber: '' }, {}, false, 'settingPhoneAndId'],
  [{ mobilePhone: '' }, {}, false, 'settingPhone'],
  [{ idNumber: undefined }, { isCostCenterStop: true }, false, 'settingId'],
  [{ costCenterName: 'null' }, {}, false, 'costCenterChangeTipsDV'],
  [{}, { isCostCenterStop: true }, false, 'costCenterChangeTipsNotDV'],
  [{}, { isCostCenterStop: true }, true, 'costCenterChangeTipsDV'],
])(
  'what a person lacks with %j and %j, cost centres kept by the service %s: %s',
  (user, more, isKeptByService, text) => {
    sysConfigTravel.serviceKeepsCostCenters = isKeptByService
    expect(findGap(infoOf({ ...complete, ...user }, more))?.text).toBe(text)
  },
)

test.each([
  [[true, true], 2, true],
  [[true, true], undefined, false],
  [[true, false], 2, false],
  [[false, true], 2, false],
])('confirmation and its reminder %j, %s orders: %s', ([isOpen, isReminded], totalNoConfirm, expected) => {
  // A switch that is off puts `false` into the set, which equals no setting's name and so does no
  // harm.
  const set = new Set([isOpen && 'IS_OPEN_ORDER_CONFIRM', isReminded && 'MSG_DIALOG_TIPS_DAYS_LIMIT'])
  const setting = ([name]: readonly [string, ...unknown[]]) => set.has(name as never)
  expect(hasOrdersToConfirm(infoOf(complete, { totalNoConfirm, setting }))).toBe(expected)
})

test.each([
  [undefined, true],
  [{ enable: '0' }, true],
  [complete, false],
])('%j is stopped: %s', (user, isOut) => expect(isStopped(infoOf(user))).toBe(isOut))
