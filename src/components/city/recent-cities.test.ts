/*
 * Checks stored cities against one list, made of a single group and a single hot city, to see
 * which may be offered again.
 */
import { expect, test } from 'vitest'
import { offeredBy } from './recent-cities'

const offered = offeredBy({
  groups: [{ title: 'B', subList: [{ name: '保定', code: '130600', parentName: '河北' }] }],
  hot: [{ name: '石家庄', code: '130100' }],
})

// Codes are compared only when both sides have one; parentName plays no part.
test.each([
  ['a city of the list', { name: '保定', code: '130600' }, true],
  ['one of those that most people choose', { name: '石家庄', code: '130100', parentName: '河北' }, true],
  ['a stored one without its code', { name: '保定' }, true],
  ['one of another province', { name: '北京', code: '110100' }, false],
  ['another one of the same name', { name: '保定', code: '999999' }, false],
])('%s is offered again: %o', (_, city, is) => expect(offered(city)).toBe(is))
