/*
 * Runs the rules for a stay over tables of cases: which dates draw an objection, which product a
 * length and a place lead to, whether a province is home, and whether a product's days hold a
 * weekend. The last table puts dates and a product into a whole application form and looks at the
 * field that breaksStayRules names.
 */
import { expect, it } from 'vitest'
import { newFormOf } from '@/components/application/apply-form'
import { breaksStayRules, recuperation } from './recuperation'
import { hasWeekend, objectionToStay, placeOf, places, specFor, specOf } from './stay'

it.each([
  ['Friday to Sunday', '2026-05-08', '2026-05-10', ''],
  ['Thursday to Saturday', '2026-05-07', '2026-05-09', '周六和周日'],
  ['Saturday alone', '2026-05-09', '2026-05-09', '周六和周日'],
  ['Saturday and Sunday', '2026-05-09', '2026-05-10', ''],
  ['Monday to Saturday', '2026-05-04', '2026-05-09', '周六和周日'],
  ['Monday to Sunday', '2026-05-04', '2026-05-10', ''],
  ['Sunday to Saturday', '2026-05-10', '2026-05-16', ''],
  ['Sunday to Sunday', '2026-05-10', '2026-05-17', '周六和周日'],
  ['into the next year', '2026-12-31', '2027-01-03', '不允许跨年'],
])('a stay from %s', (_, start, end, objection) => {
  expect(objectionToStay({ start, end }) ?? '').toContain(objection)
  // Every string contains the empty one, so the line above proves nothing for rows without an
  // objection; this one does.
  expect(!objectionToStay({ start, end })).toBe(!objection)
})

it.each([
  [2, places.inside, '2天1晚'],
  [3, places.outside, undefined],
  [5, places.outside, '5天4晚'],
  [4, places.inside, undefined],
])('%i days %s are sold as %s', (days, place, name) => {
  expect(specFor(days, place, [])?.name).toBe(name)
})

it.each([
  ['河北省', '河北', '省内'],
  ['河北', '河北省', '省内'],
  ['河北省', '北京市、河北省', '省内'],
  ['河北', '湖北', '省外'],
  ['河北', '', '省外'],
])('%s is, to a company at home in "%s", %s', (name, home, place) => {
  expect(placeOf({ name }, home)).toBe(place)
})

it.each([
  ['2026-05-09', 2, true],
  ['2026-05-10', 2, false],
  ['2026-05-08', 3, true],
  ['2026-05-11', 3, false],
])('a product from %s for %i days holds a weekend: %s', (checkin, days, isHeld) => {
  expect(hasWeekend(checkin, days)).toBe(isHeld)
})

it.each([
  ['the way holds the stay', '2', '2026-05-07', '2026-05-10', undefined],
  ['the way begins after the stay', '2', '2026-05-09', '2026-05-10', 'dates'],
  ['the product is longer than the stay', '3', '2026-05-08', '2026-05-10', 'spec'],
])('an application in which %s', async (_, spec, startDate, endDate, field) => {
  // The stay lasts three days, 8 to 10 May. Product 2 has three days and fits, product 3 has five
  // and doesn't.
  const own = { stayStart: '2026-05-08', stayEnd: '2026-05-10', province: undefined, spec: specOf(spec) }
  // The stay is spread last so that it wins over the defaults of the new form.
  const form = { ...newFormOf(recuperation), startDate, endDate, ...own }
  const verdict = await breaksStayRules({ form })
  expect(verdict ? verdict : {}).toEqual(field ? expect.objectContaining({ field }) : {})
})
