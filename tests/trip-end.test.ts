/*
 * Ends trips through the app's own pages, then reads through a client of the same account what has
 * been recorded. In the first test two pages share one platform: `page` ends the trip and
 * `accounts` confirms the costs entered for it, which is refused until the end is confirmed.
 * Orders are added while those pages are open, so the sums they have read go stale. The second
 * test ends a trip on its last day, where system parameters bring up a question about pictures.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { dayAfter } from '../sandbox/state/clock'
import { usePhone } from './phone'
import { demandFaults, onTop, pastDays, readMessage, sees, seesFailure, setParameters, tap } from './steps'

const { meet, openAs } = usePhone('terse')

const ends = '#/src/pages/package-confirm/travel-confirm/travel-list/travel-list'
const costs = '#/src/pages/package-confirm/subsidy-confirm/subsidy-list/subsidy-list'

/**
 * `more` is spread last and so can replace the defaults: the second test turns state 4 into 1 and
 * moves endDate.
 */
const trip = (id: string, reason: string, more = {}) => ({
  id,
  reason,
  state: 4 as const,
  ...pastDays,
  ...more,
})
const open = (page: Page, reason: string) => onTop(page).getByRole('button', { name: reason }).tap()
const sheet = (page: Page) => page.getByRole('dialog')

test('a trip ends with its pictures; then what was entered for it is confirmed, once over lost answers, and taken back', async () => {
  const { add, platform, clientOf } = meet()
  const travellers = { travelApplyUsers: [{ userId: '2001' }] as never }
  // Application 1 is the one that gets ended. Application 2 belongs to user 2002 and merely lists
  // 2001 as a traveller, so her attempt is refused; 3 is held up by its order with status 4.
  await add({
    applications: [
      trip('1', '客户回访', { changeReason: '改期' }),
      trip('2', '渠道巡访', { userId: '2002', ...travellers }),
      trip('3', '上线验收'),
    ],
    orders: [
      { typeId: 6, applyId: '1', startDate: pastDays.startDate, totalAmount: 553.5 },
      { typeId: 2, applyId: '1', ...pastDays, totalAmount: 199.9 },
      { typeId: 6, applyId: '3', startDate: pastDays.startDate, orderStatus: '4' },
    ],
  })
  const accounts = await openAs('lilan', costs, platform)
  await open(accounts, '客户回访')
  await sees(accounts, '需先操作出差结束确认')

  const page = await openAs('lilan', ends, platform)
  await open(page, '渠道巡访')
  await sees(page, '您不是申请单制单人')
  await open(page, '上线验收')
  await sees(page, '您存在未完结的订单')
  // The exact match keeps longer texts that contain this character from passing for the mark.
  const changed = (title: string) =>
    onTop(page).locator('.card', { hasText: title }).getByText('变', { exact: true })
  await changed('客户回访').waitFor()
  await open(page, '客户回访')
  // This sum holds the order of type 6; the 199.90 of type 2 turns up on the costs page instead.
  await sees(page, '￥553.50')
  await sees(page, '共2天')
  await changed('客户回访').waitFor()
  await page.getByRole('switch', { name: '是否食堂就餐' }).tap()
  // Nobody confirms what a colleague has added since: it is read first.
  const later = { applyId: '1', ...pastDays, totalAmount: 880 }
  // The open page still shows 553.50, so the first tap brings the new sum, 553.50 + 880 = 1433.50,
  // instead of a confirmation. The second tap confirms it.
  await add({ orders: [{ ...later, typeId: 6 }] })
  await tap(page, '确认结束')
  await sees(page, '出差时间或费用已变更')
  await sees(page, '￥1433.50')
  await demandFaults(page, { kind: 'lostAnswer', path: 'confirmTravelApply' })
  await tap(page, '确认结束')
  await onTop(page).getByRole('tab', { name: '已确认' }).tap()
  await open(page, '客户回访')
  await sees(page, '使用食堂就餐')
  const client = await clientOf('lilan')
  const { data } = await client.post('/travel/travelApply/confirmedDetail', { id: '1' })
  expect(data.result.applyConfirm).toEqual({
    startTime: `${pastDays.startDate} 00:00`,
    endTime: `${pastDays.endDate} 23:59`,
    isCar: 0,
    isTrafficCar: 0,
    isWorkMeal: 1,
  })

  await open(accounts, '客户回访')
  await sees(accounts, '关联补录')
  // Set through `page`, though the tap that confirms costs comes from `accounts`: both were opened
  // on the same platform.
  await demandFaults(page, { kind: 'lostAnswer', path: 'confirmAdditionalApply' })
  const chooseReceiver = async () => {
    await sheet(accounts).getByRole('radio', { name: '研发报账岗' }).tap()
    await sheet(accounts).getByRole('button', { name: '确定' }).tap()
  }
  await tap(accounts, '确认补录')
  await readMessage(accounts)
  // Arrives between the question and the choice of a receiver, when 199.90 has been read but
  // 199.90 + 880 = 1079.90 is due. The confirmation therefore has to be started anew.
  await add({ orders: [{ ...later, typeId: 2 }] })
  await chooseReceiver()
  await sees(accounts, '补录金额已变更')
  await sees(accounts, '￥1079.90')
  await tap(accounts, '确认补录')
  await readMessage(accounts)
  await chooseReceiver()
  await sees(accounts, '暂无数据')
  // What is entered after that is confirmed by itself, though the trip tells of all its costs.
  await add({ orders: [{ ...later, typeId: 2, totalAmount: 20 }] })
  await accounts.reload()
  await open(accounts, '客户回访')
  await sees(accounts, '关联补录')
  await tap(accounts, '确认补录')
  await readMessage(accounts)
  await chooseReceiver()
  await sees(accounts, '暂无数据')
  await onTop(accounts).getByRole('tab', { name: '已确认' }).tap()
  await onTop(accounts).getByRole('radio', { name: '客户回访' }).tap()
  await tap(accounts, '撤回补录')
  await sheet(accounts).getByRole('textbox').fill('漏了打车费')
  await sheet(accounts).getByRole('button', { name: '确定' }).tap()
  await readMessage(accounts, '是')
  await onTop(accounts).getByRole('tab', { name: '未确认' }).tap()
  // The second confirmation held the 20 alone, so that is what returns when it is taken back, not
  // 1079.90 + 20 = 1099.90.
  await sees(accounts, '￥20.00')
})

test('on its last day the end of a trip can be corrected, and whoever closes the question about pictures confirms nothing', async () => {
  const { add, platform, clientOf } = meet()
  const lastDay = dayAfter(pastDays.endDate)
  await add({ applications: [trip('1', '客户回访', { state: 1, endDate: lastDay })] })
  const page = await openAs('lilan', ends, platform, `${lastDay}T10:00+08:00`)
  const option = { IS_ORDER_SCREEN_SHOT_CONTROL: 'true', ORDER_SCREEN_SHOT_PUSH_OPTION: '1' }
  await setParameters(page, option)
  await demandFaults(page, { kind: 'refused', path: 'getSystemParameters' })
  await open(page, '客户回访')
  await onTop(page).getByText('结束时间').tap()
  // One step up in the list of days leads from lastDay to the day before it, pastDays.endDate.
  await sheet(page).getByRole('listbox', { name: '日' }).press('ArrowUp')
  await sheet(page).getByRole('button', { name: '确定' }).tap()
  // slice(5) drops the year and its hyphen, so the single replace meets the hyphen between month
  // and day: 03-09 becomes 03月09.
  await sees(page, `${pastDays.endDate.slice(5).replace('-', '月')}日\u{A0}23:59`)
  const client = await clientOf('lilan')
  const confirmed = async () =>
    (await client.post('/travel/travelApply/confirmedDetail', { id: '1' })).data.result.applyConfirm
  // Nobody knows yet whether there must be pictures.
  await tap(page, '确认结束')
  await seesFailure(page)
  await demandFaults(page)
  await tap(page, '确认结束')
  await sees(page, '一键截图')
  // Going back closes the question unanswered, which must not count as the 否 given below: that
  // answer does confirm the trip.
  await page.goBack()
  await page.getByRole('alertdialog').waitFor({ state: 'hidden' })
  expect(await confirmed()).toBeNull()
  await tap(page, '确认结束')
  await readMessage(page, '否')
  await sees(page, '暂无数据')
  expect(await confirmed()).toMatchObject({
    startTime: `${pastDays.startDate} 00:00`,
    endTime: `${pastDays.endDate} 23:59`,
  })
})
