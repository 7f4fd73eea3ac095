import { afterEach, expect, test } from 'vitest'
import { sysConfigTravel } from '@env/index'
import type { HomeInfo } from '../home-info'
import { findGap, isStopped } from './start-checks'

const { customer } = sysConfigTravel
afterEach(() => void (sysConfigTravel.customer = customer))

const complete = {
  userId: '1',
  enable: 1,
  mobilePhone: '13800002001',
  idNumber: '11',
  costCenterId: '2',
  costCenterName: '研发中心',
}
const infoOf = (user: object | undefined, more: object = {}) => ({ user, ...more }) as HomeInfo

test.each([
  [{}, {}, 'qz', undefined],
  [{ mobilePhone: '', idNumber: '' }, {}, 'qz', 'settingPhoneAndId'],
  [{ mobilePhone: '' }, {}, 'qz', 'settingPhone'],
  [{ idNumber: undefined }, { isCostCenterStop: true }, 'qz', 'settingId'],
  [{ costCenterName: 'null' }, {}, 'qz', 'costCenterChangeTipsDV'],
  [{}, { isCostCenterStop: true }, 'qz', 'costCenterChangeTipsNotDV'],
  [{}, { isCostCenterStop: true }, 'dv', 'costCenterChangeTipsDV'],
])('what a person lacks with %j and %j in %s: %s', (user, more, edition, text) => {
  sysConfigTravel.customer = edition
  expect(findGap(infoOf({ ...complete, ...user }, more))?.text).toBe(text)
})

test.each([
  [undefined, true],
  [{ enable: '0' }, true],
  [complete, false],
])('%j is stopped: %s', (user, isOut) => expect(isStopped(infoOf(user))).toBe(isOut))
