import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { dayFromNow } from '../sandbox/state/clock'
import { usePhone } from './phone'
import {
  demand,
  demandFaults,
  onTop,
  readMessage,
  sees,
  seesFailure,
  setParameters,
  sheetStands,
  tap,
} from './steps'

// Its lists leave out what an application asks to travel by.
const { meet } = usePhone('terse')

/** Only what an application names can be booked for it. */
const bindTool = (page: Page, name: string) =>
  demand(page, 'parameter', {
    cid: '1001',
    paramName: 'IS_OPEN_TRATOOLS_CONTROL',
    paramValue: 'true',
    parameterSettingSubs: [{ paramKey: 'IS_OPEN_TRATOOLS_CONTROL_STRENDTH', paramValue: '1' }],
    parameterSubitems: [
      { paramName: 'showNameTxt', paramValue: '预订资源' },
      { paramName: name, paramValue: 'true' },
    ],
  })

test('a booking takes only an application that allows it, and tells why another one does not', async () => {
  const { phoneOf, add } = meet()
  const dates = { startDate: dayFromNow(8), endDate: dayFromNow(9) }
  await add({
    applications: [
      { ...dates, reason: '客户拜访', transportation: '飞机' },
      { reason: '年度疗休养', applyType: 4, transportation: '飞机' },
      { reason: '坐火车去', transportation: '火车' },
    ],
  })
  const page = await phoneOf('lilan')
  await bindTool(page, '飞机')
  await page.evaluate(() => (location.hash = '#/src/pages/package-flight/book-flight/book-flight'))
  await tap(page, '仅查询')
  await demandFaults(page, { kind: 'lostRequest', path: 'ListForHomePage' })
  await onTop(page).locator('[name=travelApply]').tap()
  await sees(page, '重新加载')
  await demandFaults(page, { kind: 'slow', path: 'ListForHomePage', ms: 1000, times: 1 })
  await tap(page, '重新加载')
  const sheet = onTop(page).getByRole('dialog')
  await sheet.getByRole('status').waitFor()
  const onlyQuery = sheet.getByRole('button', { name: '仅查询' })
  const before = (await onlyQuery.boundingBox())!

  const row = (reason: string) => onTop(page).locator('.apply-card').filter({ hasText: reason })
  // At its edge: what is told then lies under the middle, where a quick second tap would count for nothing.
  const choose = (reason: string) =>
    row(reason)
      .getByRole('radio')
      .tap({ position: { x: 5, y: 5 } })
  await row('客户拜访').waitFor()
  // No button has moved away under a finger that was about to tap it.
  const { x, width } = (await onlyQuery.boundingBox())!
  const finger = before.x + before.width / 2
  expect([x < finger, finger < x + width]).toEqual([true, true])
  await choose('坐火车去')
  expect(await readMessage(page, '我知道了')).toBe('预订资源未选择，不可预订飞机。')
  await choose('年度疗休养')
  expect(await readMessage(page, '我知道了')).toContain('请先完成疗休养产品预订')
  await tap(page, '确定')
  await sees(page, '请选择申请单')

  // Its title chooses it like the rest of the card; only the icon leads to its details, and the choice outlives them.
  const chosen = row('客户拜访').getByRole('radio', { checked: true })
  expect(await chosen.count()).toBe(0)
  await row('客户拜访').getByText('客户拜访').tap()
  await chosen.waitFor()
  await row('客户拜访').getByRole('button', { name: '查看详情' }).tap()
  await sees(page, '申请单详情')
  await page.goBack()
  await onTop(page).getByRole('button', { name: '确定', exact: true }).dblclick()
  await onTop(page).locator('[name=travelApply]').filter({ hasText: '客户拜访' }).waitFor()
})

test('a quick 确定 means the application that is about to be marked, but nothing once the sheet is closed', async () => {
  const { phoneOf, add } = meet()
  const trip = { startDate: dayFromNow(5), endDate: dayFromNow(8), transportation: '酒店' }
  await add({
    applications: [
      { ...trip, reason: '展会布置', endCity: '西安' },
      { ...trip, reason: '客户验收', endCity: '上海' },
    ],
  })
  const page = await phoneOf('lilan')
  await bindTool(page, '酒店')
  await demandFaults(page, { kind: 'slow', path: 'travelApply/getTravelApply', allBut: ['List'], ms: 1500 })
  await tap(page, '酒店预订')
  await sheetStands(page)
  await tap(page, '确定')
  await onTop(page).locator('[name=city]', { hasText: '上海' }).waitFor()

  await page.reload()
  await sheetStands(page)
  await tap(page, '确定')
  await page.goBack()
  await onTop(page).locator('[name=travelApply]').tap()
  await sheetStands(page)
  await onTop(page).getByRole('radio', { name: '展会布置' }).tap()
  await tap(page, '确定')
  await onTop(page).locator('[name=city]', { hasText: '西安' }).waitFor()

  // The list of the first opening comes after the second one's, while the application is still being read.
  await demandFaults(
    page,
    { kind: 'slow', path: 'ListForHomePage', ms: 4000, times: 1 },
    { kind: 'slow', path: 'travelApply/getTravelApply', allBut: ['List'], ms: 4000 },
  )
  await page.reload()
  await page.getByRole('dialog').waitFor()
  await page.goBack()
  await onTop(page).locator('[name=travelApply]').tap()
  await sheetStands(page)
  await tap(page, '确定')
  await onTop(page).locator('[name=city]', { hasText: '上海' }).waitFor()
})

test('whoever has not asked to fly gets no ticket, though the trip is booked for a colleague who may', async () => {
  const { phoneOf, add } = meet()
  const travelApplyUsers = [{ userId: '2001' }, { userId: '2002' }] as never
  await add({ applications: [{ reason: '两人同行', openBookFlight: 0, travelApplyUsers }] })
  const page = await phoneOf('lilan')
  await setParameters(page, { IS_OPEN_BOOK_FLIGHT: 'true' })
  await tap(page, '订飞机')
  // Nobody is filled in: the page of travellers says why.
  await sees(page, '未申请预订机票，不可预订。')
  await onTop(page).getByRole('checkbox', { name: '王建业' }).tap()
  await demandFaults(page, { kind: 'refused', path: 'getOverTimeApplyByUserId', times: 1 })
  await tap(page, '确定（已选1人）')
  await seesFailure(page)
  await tap(page, '确定（已选1人）')
  await tap(page, '查询')
  await sees(page, '共查询到')
})
