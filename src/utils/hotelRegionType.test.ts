/*
 * Pins which name and icon each server code yields, including 11, which has no name of its own.
 */
import { expect, it } from 'vitest'
import { hotelRegionType } from './hotelRegionType'

it.each([
  ['0', '城市', 'icon-land-mark'],
  [4, '酒店', 'icon-hotel'],
  ['10', '机场/车站', 'icon-land-mark'],
  ['11', '', 'icon-land-mark'],
  ['13', '集团', 'icon-land-mark'],
])('kind %j is %j with %s', (code, text, icon) => {
  expect(hotelRegionType(code)).toEqual({ text, icon })
})
