/*
 * Checks what the home page opens for a user, what a tab offers, and how long the answer about
 * automatic reimbursement is kept. Two menus are mocked, the company's and the user centre's; a
 * user with rtqUserId gets the second. The last test is one sequence over the stored session, so
 * the order of its steps matters.
 */
import { afterEach, expect, it, vi } from 'vitest'

const server = vi.hoisted(() => ({ getAppAccessMenu: vi.fn(), getRoleMenuList: vi.fn() }))
vi.mock('@/api', () => ({ default: server }))

import { dialogState } from '@/platform/dialogs'
import { endSession, storeLoginContext } from '@/session'
import { getTabMenu, isOpenHomeMenuAccess, isReimbursedByItself, rememberReimbursement } from './menu-access'

// Characters five and six choose the tab: "00010102" has 01 and is on the home page, "00010302"
// has 03 and is under "my". The third code has ten characters instead of eight and belongs to
// neither.
server.getAppAccessMenu.mockResolvedValue({
  code: 0,
  data: [
    { menuCode: '00010102', menuUrl: 'flight' },
    { menuCode: '00010302', menuUrl: 'hotel' },
    { menuCode: '0001010201', menuUrl: 'recuperation' },
  ],
})
server.getRoleMenuList.mockResolvedValue({
  code: 0,
  data: [
    { title: '我的', subMenus: [{ url: 'flight' }] },
    { title: '首页', subMenus: [{ url: 'train' }] },
  ],
})
// The table reads the first dialog in the list, so one left by an earlier row would be taken for
// its own.
afterEach(() => {
  dialogState.modals = []
})

// A missing flight or hotel is explained by a dialog, a missing key without a notice isn't. The
// centre lists flight under "my", so its home page doesn't offer it.
it.each([
  ['flight', undefined, true, ''],
  ['hotel', undefined, false, '尊敬的Pexaro用户：为保障系统安全稳定运行，Pexaro酒店预订模块将暂时下架，'],
  ['recuperation', undefined, false, ''],
  ['train', 'centre', true, ''],
  ['flight', 'centre', false, '如有紧急机票预订、改签、退票业务，可致电Pexaro24小时客服保障热线'],
])('%s for a user of centre %s: %s', async (key, rtqUserId, isOpen, notice) => {
  expect(await isOpenHomeMenuAccess({ userId: 'me', loginOrgId: 'c', rtqUserId }, key)).toBe(isOpen)
  // An empty notice becomes a pattern that matches empty text alone, so the row fails if a dialog
  // appears.
  expect(dialogState.modals[0]?.options.content ?? '').toMatch(notice || /^$/)
})

it('reads the menu of a tab, which may have none', async () => {
  const user = { userId: 'me', loginOrgId: 'c', rtqUserId: 'centre' }
  expect(await getTabMenu(user, 'my')).toEqual(['flight'])
  server.getRoleMenuList.mockResolvedValueOnce({ code: 0, data: {} })
  expect(await getTabMenu(user, 'my')).toEqual([])
})

it('whether trips are reimbursed by themselves is known, or asked for, and never guessed', async () => {
  // The failure must not be stored as "no", or the next question would be answered from storage.
  server.getAppAccessMenu.mockResolvedValue({ code: 500, message: '服务繁忙' })
  await expect(isReimbursedByItself()).rejects.toMatchObject({ reason: '服务繁忙' })
  const menu = ['subsidyConfirm', 'travelConfirm'].map((menuUrl) => ({ menuCode: '00010102', menuUrl }))
  server.getAppAccessMenu.mockResolvedValue({ code: 0, data: menu })
  expect(await isReimbursedByItself()).toBe(true)
  // The stored answer goes before the platform's, which would still give true. Ending the session
  // removes it, and the platform is asked again.
  rememberReimbursement(['travelConfirm'])
  expect(await isReimbursedByItself()).toBe(false)
  endSession()
  expect(await isReimbursedByItself()).toBe(true)

  // What was remembered while working for 1001 must not answer for 1002, though the person is the
  // same.
  const workFor = (loginOrgId: string) => storeLoginContext({ LoginContext: { userId: 'me', loginOrgId } })
  workFor('1001')
  rememberReimbursement(['travelConfirm'])
  workFor('1002')
  expect(await isReimbursedByItself()).toBe(true)
})
