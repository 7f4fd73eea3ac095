/*
 * Checks which entries of the "my" tab a role menu opens, and which address an entry leads to.
 * Only the server's answer to the parameter query is faked; the menu, the settings and the session
 * are the real ones. The waitlist switch belongs to the shared configuration and is restored after
 * each test.
 */
import { afterEach, expect, test, vi } from 'vitest'

/**
 * Vitest lifts `vi.mock` above the imports, so the fake must be hoisted with it, or the factory
 * would meet a constant that doesn't exist yet.
 */
const server = vi.hoisted(() => ({ getSystemParameters: vi.fn() }))
vi.mock('@/api', () => ({ default: server }))

import { sysConfigTravel } from '@env/index'
import { urlReceiveParams } from '@/utils/common'
import { storeLoginContext } from '@/session'
import { chooseEntries, findPage } from './business'

const { showsTrainWaitlist } = sysConfigTravel
afterEach(() => void (sysConfigTravel.showsTrainWaitlist = showsTrainWaitlist))

/**
 * Header buttons come first, then the groups in their order, flattened to names.
 */
const names = (menu: string[]) => {
  const { headerBtns, groups } = chooseEntries(menu)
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

test('the confirmation of orders has a new page where the company wants it, and none until that is known', async () => {
  storeLoginContext({ LoginContext: { userId: 'me', loginOrgId: '1001' } })
  const page = async (paramValue: string) => {
    server.getSystemParameters.mockResolvedValue({
      data: [{ paramName: 'IS_OPEN_APPLY_CONFIRM', paramValue }],
    })
    // With only 'confirmOrder' granted, the first group holds nothing else, so its first entry is
    // the one wanted. The last part of the path tells the two pages apart.
    return (await findPage(chooseEntries(['confirmOrder']).groups[0]![0]!)).split('/').at(-1)
  }
  // The array awaits one page before it asks for the next, so each call sees its own answer from
  // the server.
  expect([await page('true'), await page('false')]).toEqual(['order-confirm-new', 'order-confirm'])
  // A failed answer has to reach the caller; falling back on one of the pages would hide that the
  // company's wish is unknown.
  server.getSystemParameters.mockResolvedValue({ code: 500, message: '服务繁忙' })
  await expect(findPage(chooseEntries(['confirmOrder']).groups[0]![0]!)).rejects.toMatchObject({
    reason: '服务繁忙',
  })
})

test('the page of travel standards learns which of them the role opens', () => {
  // 'hotelOrder' is in the menu but is no travel standard, so it must not turn up in the list that
  // the page receives.
  const [standards] = chooseEntries(['myStanrd', 'myHotelStandard', 'hotelOrder']).headerBtns
  const [, transParams] = standards!.url.split('?transParams=')
  expect(urlReceiveParams(transParams)).toEqual({ list: ['myHotelStandard'] })
  // With the entry granted but no single standard, the address stays bare instead of carrying an
  // empty list.
  expect(chooseEntries(['myStanrd']).headerBtns[0]!.url).not.toContain('?')
})
