/*
 * Checks that rules given as a list or as JSON text come out alike, with their cities as a list.
 * Each row passes through the replaced request, readCarRules and ruleOf.
 */
import { expect, test, vi } from 'vitest'

let answer: unknown
// Vitest lifts this call above the imports, which works because doPost reads `answer` only when it
// is called, after the test has set it.
vi.mock('@/request', () => ({ doPost: async () => answer, getTravelServiceUrl: () => '/travel' }))

import { readCarRules, ruleOf } from './car-rules'

const rule = { vehiclePolicyCode: 'P1', vehiclePolicyName: '市内公务' }

/** Companies keep their rules in one of two forms; in the second they are text in the answer. */
test.each<[string, data: unknown, cities: string[]]>([
  ['a list', [{ ...rule, vehicleType: '公务用车', dailyCity: '北京,上海' }], ['北京', '上海']],
  ['a list without cities', [{ ...rule, vehicleType: '公务用车', dailyCitys: '' }], []],
  ['text', JSON.stringify({ data: [{ ...rule, name: '公务用车', dailyCitys: ['天津'] }] }), ['天津']],
  ['text without cities', JSON.stringify({ data: [{ ...rule, name: '公务用车', dailyCitys: '' }] }), []],
])('rules for cars arrive as %s', async (_, data, cities) => {
  answer = { code: '200', data }
  const rules = await readCarRules()
  expect(ruleOf({ requlationId: 'P1', requlationName: '公务用车' }, rules)).toMatchObject({
    dailyCitys: cities,
  })
})
