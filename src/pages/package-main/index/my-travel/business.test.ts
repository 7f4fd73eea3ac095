import { afterEach, expect, test } from 'vitest'
import { sysConfigTravel } from '@env/index'
import { urlReceiveParams } from '@/utils/common'
import { chooseEntries } from './business'

const { customer } = sysConfigTravel
afterEach(() => void (sysConfigTravel.customer = customer))

const names = (menu: string[]) => {
  const { headerBtns, groups } = chooseEntries(menu, false)
  return [...headerBtns, ...groups.flat()].map(({ name }) => name)
}

test.each([
  ['nothing', [], 'dv', ['about']],
  ['one order list', ['hotelOrder'], 'dv', ['hotelOrder', 'about']],
  ['a travel standard only', ['myTrainStandard'], 'dv', ['myStanrd', 'about']],
  ['one kind of personal orders', ['personalHotelOrder'], 'dv', ['personalOrder', 'about']],
  ['trains, with which come waitlists', ['trainOrder'], 'dv', ['trainOrder', 'alternateOrder', 'about']],
  ['trains in an edition without waitlists', ['trainOrder'], 'PEL', ['trainOrder', 'about']],
])('a role that opens %s', (_, menu, edition, shown) => {
  sysConfigTravel.customer = edition
  expect(names(menu)).toEqual(shown)
})

test('the confirmation of orders has a new page where the company wants it', () => {
  const page = (isNew: boolean) => chooseEntries(['confirmOrder'], isNew).groups[0]![0]!.url.split('/').at(-1)
  expect([page(true), page(false)]).toEqual(['order-confirm-new', 'order-confirm'])
})

test('the page of travel standards learns which of them the role opens', () => {
  const [standards] = chooseEntries(['myStanrd', 'myHotelStandard', 'hotelOrder'], false).headerBtns
  const [, transParams] = standards!.url.split('?transParams=')
  expect(urlReceiveParams(transParams)).toEqual({ list: ['myHotelStandard'] })
  expect(chooseEntries(['myStanrd'], false).headerBtns[0]!.url).not.toContain('?')
})
