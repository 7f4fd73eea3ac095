/*
 * Takes a stored application through toCarForm, changes the form as a person would, and checks
 * what toCarChange sends back. Both directions are covered together, so a field lost on the way in
 * shows on the way out.
 */
import { expect, test } from 'vitest'
import type { CarApply } from '@/api/records/car'
import { newCarForm, type CarForm } from './car-form'
import { toCarChange, toCarForm } from './record'

const stored: CarApply = {
  id: 7,
  startDate: '2027-01-04 00:00:00',
  endDate: '2027-01-06 00:00:00',
  startVillage: '公司东门',
  startLng: 116.3,
  startLat: 39.9,
  endVillage: '客户楼下',
}

// Both end days count: the 4th to the 6th makes 3. A place that was rewritten without a point must
// send empty coordinates, as leaving them out would let the stored 116.3 and 39.9 through.
test.each<[string, Partial<CarForm>, Partial<CarApply>]>([
  ['as it was', {}, { startLng: 116.3, startLat: 39.9, totalDate: 3 }],
  ['written anew', { startPlace: '公司西门', startPoint: undefined }, { startLng: '', startLat: '' }],
  ['found on the map', { startPlace: '西单', startPoint: { lng: 116.4, lat: 39.8 } }, { startLng: 116.4 }],
  ['for one day', { endDate: '2027-01-04' }, { totalDate: 1 }],
])('a car waits where the person is: a place %s', (_, changes, sent) => {
  const form = { ...newCarForm(), ...toCarForm(stored, []), ...changes }
  expect(toCarChange(form)).toMatchObject(sent)
})

test('a change goes to nobody who approved the ride before, unless he is chosen again', () => {
  const approved = { ...stored, auditUserList: [{ userId: 2 }] }
  expect(toCarChange({ ...newCarForm(), ...toCarForm(approved, []) })).toMatchObject({ auditUserList: [] })
})
