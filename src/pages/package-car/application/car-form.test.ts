/*
 * Works the car form through findPlace and the choose and text functions of its rows, then checks
 * what the form holds or shows. The map, the city list and the picker are mocked, and a test
 * queues the one answer it needs before it calls them. These functions change the form in place,
 * so it is the form that is checked, not a result. The last test sets the clock, because the first
 * open day depends on the hour.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { chooseCity, type City } from '@/components/city/city'
import { chooseAddress } from '@/components/map/choose-address'
import { setClock } from '@/platform/clock'
import { pick } from '@/platform/pick'
import { carRows, findPlace, newCarForm, objectionToDays, type CarForm } from './car-form'

vi.mock('@/components/map/choose-address', () => ({ chooseAddress: vi.fn<typeof chooseAddress>() }))
// chooseSide reads cityKind.any before it calls chooseCity, so cityKind has to be an object, even
// an empty one.
vi.mock('@/components/city/city', () => ({ chooseCity: vi.fn<typeof chooseCity>(), cityKind: {} }))
vi.mock('@/platform/pick', () => ({ pick: vi.fn<typeof pick>() }))
afterEach(() => setClock())

test.each([
  ['tapped on the map', '地图选点', '北京市海淀区学院路28号', '北京市海淀区学院路28号'],
  ['without an address', '北京南站', '', '北京南站'],
])('who drives learns where a place %s is', async (_, name, address, shown) => {
  const location = { lng: 116.35, lat: 39.99 }
  vi.mocked(chooseAddress).mockResolvedValueOnce({ name, address, location })
  const form = newCarForm()
  await findPlace(form, 'start')
  expect(form).toMatchObject({ startPlace: shown, startPoint: location })
})

const kunshan: City = { name: '昆山', code: '320583', parentName: '苏州', parentCode: '320500' }
const shanghai: City = { name: '上海', code: '310100' }
const point = { lng: 121, lat: 31 }

// A place is dropped when the city code differs and the form has a point or is a change. From
// '320500' to '320583' the code differs, so a place with a point goes although both lie in 苏州. The
// number 320583 equals the text '320583', so there the place stays.
test.each<[string, Partial<CarForm>, City, place: string, row: string]>([
  ['is still to be written', {}, kunshan, '', '苏州 昆山'],
  ['that was typed stays', { startPlace: '公司东门' }, kunshan, '公司东门', '苏州 昆山'],
  ['on the map goes with its city', { startPlace: '人民路1号', startPoint: point }, shanghai, '', '上海'],
  [
    'on the map goes with its town',
    { startCity: '苏州', startCityCode: '320500', startPlace: '人民路1号', startPoint: point },
    kunshan,
    '',
    '苏州 昆山',
  ],
  [
    'in effect goes with its city',
    { changeReason: '', startCity: '苏州', startCityCode: 320583, startPlace: '昆山南站' },
    shanghai,
    '',
    '上海',
  ],
  [
    'in effect stays in the same one',
    { changeReason: '', startCity: '苏州', startCityCode: 320583, startPlace: '昆山南站' },
    kunshan,
    '昆山南站',
    '苏州',
  ],
])('once a city is chosen, a place %s', async (_, filled, city, place, shown) => {
  vi.mocked(chooseCity).mockResolvedValueOnce(city)
  const form = { ...newCarForm(), ...filled }
  const row = carRows.flat().find(({ name }) => name === 'startCity')!
  await row.choose!(form)
  expect([form.startPlace, row.text(form)]).toEqual([place, shown])
})

const office = {
  name: '公务用车',
  requlationId: 'P1',
  availableStartTime: '2024-01-01 08:00:00',
  availableEndTime: '2024-01-01 20:00:00',
}
// Name and number together tell whether the rule is another one: P1 again keeps 09:00-10:00, while
// P2 under the same name brings 08:00-20:00.
test.each([
  ['is confirmed leaves the hours', office, '09:00-10:00'],
  ['takes its place brings its own', { ...office, requlationId: 'P2' }, '08:00-20:00'],
])('a rule that %s', async (_, rule, hours) => {
  vi.mocked(pick).mockResolvedValueOnce(rule)
  const form = { ...newCarForm(), rule: office, hours: '09:00-10:00' }
  await carRows.flat().find(({ name }) => name === 'rule')!.choose!(form)
  expect(form).toMatchObject({ rule, hours })
})

test.each([
  ['in effect', { changeReason: '' }, '公务用车'],
  ['new', {}, ''],
])('of a rule without its number the name is enough for what is %s', (_, change, shown) => {
  const row = carRows.flat().find(({ name }) => name === 'rule')!
  expect(row.text({ ...newCarForm(), ...change, rule: { name: '公务用车' } })).toBe(shown)
})

// At 00:30 the night of 22:00-02:00 goes on, so the first day moves back to 2026-12-31 and that
// day is open. At 02:00 sharp it is 2027-01-01 again, and the day before is refused.
test.each([
  ['while its night lasts', '22:00-02:00', '00:30', true],
  ['once its night is over', '22:00-02:00', '02:00', false],
  ['whose hours ended before midnight', '18:00-23:00', '00:30', false],
  ['without hours', '', '00:30', false],
])('a car is still asked for on the day before, %s: %s at %s', (_, hours, time, isOpen) => {
  setClock(new Date(`2027-01-01T${time}+08:00`))
  const objection = objectionToDays({ hours }, { start: '2026-12-31', end: '2026-12-31' })
  expect(objection === undefined).toBe(isOpen)
})
