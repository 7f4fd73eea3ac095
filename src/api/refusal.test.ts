import { expect, test } from 'vitest'
import { refusal } from './refusal'

const done = undefined

test.each<[call: Parameters<typeof refusal>[0], answer: unknown, reason: string | undefined]>([
  ['submitTravelBill', { code: 0, data: { id: 5 } }, done],
  ['submitTravelBill', { code: 0, data: [] }, ''],
  ['submitTravelBill', { code: 0, data: { id: 5, message: '重复' } }, '重复'],
  ['changeCancelBill', { code: 0, data: [] }, done],
  ['changeCancelBill', { code: 0, data: 'too late' }, 'too late'],
  ['cancelBill', { code: 0, data: { msg: 'late' } }, 'late'],
  ['callCancelOrder', null, done],
  ['callCancelOrder', { code: '200', data: 1, message: null }, done],
  ['callCancelOrder', { code: 500, data: null, message: null }, ''],
  ['getFlightSubmitOrder', { code: 0, data: { returnCode: '9999', message: 'full' } }, 'full'],
  ['getFlightSubmitOrder', { code: 0, data: {} }, ''],
  ['submitOrderBatch', { code: 200, data: '81' }, done],
  ['submitOrderBatch', { code: -1, data: -1, message: '' }, ''],
  ['submitOrderBatch', { code: 200, data: null, message: '' }, ''],
  ['bookCar', { code: 0, data: { code: '500', message: 'no car' } }, 'no car'],
  ['bookCar', { code: 0, data: {} }, ''],
  ['withdrawPushedOrder', { code: 0, data: '1', message: 'ok' }, done],
  ['saveOrderJz', { code: 2, data: null, message: 'x' }, 'x'],
  ['saveOrderJz', { code: null, data: null, message: null }, ''],
  ['modifyUserCostCenter', { code: 0, data: [] }, done],
  ['payOrderForTmc', { code: 0, data: { code: '200', data: '{"status":"0"}' } }, done],
  ['payOrderForTmc', { code: 0, data: { code: '200', data: '{"status":"1"}', message: 'no' } }, 'no'],
  ['payOrderForTmc', { code: 0, data: { code: '200', data: 'busy' } }, ''],
])('%s %j: %j', (call, answer, reason) => {
  expect(refusal(call, answer)).toBe(reason)
})
