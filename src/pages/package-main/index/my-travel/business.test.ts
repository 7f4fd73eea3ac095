import { afterEach, expect, test } from 'vitest'
import { sysConfigTravel } from '@env/index'
import { urlReceiveParams } from '@/utils/common'
import { chooseEntries } from './business'

const { showsTrainWaitlist } = sysConfigTravel
afterEach(() => void (sysConfigTravel.showsTrainWaitlist = showsTrainWaitlist))

const names = (menu: string[]) => {
  const { headerBtns, groups } = chooseEntries(menu, false)
  return [...headerBtns, ...groups.flat()].map(({ name }) => name)
}

test.each([
  ['nothing', [], true, ['about']],
  ['one order list', ['hotelOrder'], true, ['hotelOrder', 'about']],
  ['a travel standard only', ['myTrainStandard'], true, ['myStanrd', 'about']],
  ['one kind of personal orders', ['personalHotelOrder'], true, ['personalOrder', 'about']],
  ['trains, with which come waitlists', ['trainOrder'], true, ['trainOrder', 'alternateOrder', 'about']],
  ['trains in an edition without waitlists', ['trainOrder'], false, ['trainOrder', 'about']],
])('a role that opens %s', (_, menu, hasWaitlist, shown) => {
  sysConfigTravel.showsTrainWaitlist = hasWaitlist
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
