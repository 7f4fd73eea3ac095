/*
 * These journeys take an outing from its application through sign-ups to the closing of its list,
 * with answers lost or refused on the way. `demandFaults` is called before the tap that is to meet
 * the fault, and again without faults where later steps need a platform in order. Where a client
 * from `clientOf` writes to the same outing, the open page is left with an older state, and its
 * next tap shows how it copes. Tests that add outings first hand their `platform` to `openAs`, so
 * that the page opens on that data.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { dayFromNow } from '../sandbox/state/clock'
import { usePhone } from './phone'
import { demand, demandFaults, onTop, readMessage, sees, seesFailure, tap } from './steps'
import { chooseCity, formRow } from './trip-form'

const { meet, openAs } = usePhone('generous')
const list = '#/src/pages/package-teambuilding/teambuilding-list/teambuilding-list'
const card = (page: Page, name: string) => onTop(page).locator('.card', { hasText: name })
const tab = (page: Page, name: string) => page.getByRole('tab', { name }).tap()
/**
 * Only the start of the label is matched, so that a button with a count, such as 确定（2）, is found
 * too.
 */
const confirm = (page: Page) => onTop(page).getByRole('button', { name: /^确定/ }).tap()

/**
 * Serves rows whose choices are buttons, checkboxes or radios: the three locators are joined, and
 * the first match is tapped. It returns only when the row itself shows the name, so the next row
 * is not opened before this choice has arrived in the form.
 */
async function chooseFrom(page: Page, row: string, name: string) {
  await formRow(page, row).tap()
  await onTop(page)
    .getByRole('button', { name, exact: true })
    .or(onTop(page).getByRole('checkbox', { name }))
    .or(onTop(page).getByRole('radio', { name }))
    .first()
    .tap()
  await confirm(page)
  await formRow(page, row).filter({ hasText: name }).waitFor()
}

test('a day out is applied for once, turned down with a reason, and sent again', async () => {
  const page = await openAs('lilan', list)
  await tap(page, '团建活动申请')
  await formRow(page, 'reason').fill('山地徒步')
  await tap(page, '提交')
  expect(await readMessage(page)).toBe('申请日期不可为空！')
  await formRow(page, 'days').tap()
  // The two taps set the first and the last day, and both count: 10 and 11 days from now make 共2天.
  for (const days of [10, 11])
    await page
      .getByRole('dialog')
      .locator(`[data-day="${dayFromNow(days)}"]`)
      .tap()
  await formRow(page, 'days').filter({ hasText: '共2天' }).waitFor()
  await chooseCity(page, 'startCity', '北京')
  await chooseFrom(page, 'endCity', '杭州')
  await chooseFrom(page, 'resource', '酒店')
  await chooseFrom(page, 'costDept', '研发中心')
  await demandFaults(page, { kind: 'lostAnswer', path: 'teamBuilding/save' })
  await tap(page, '提交')
  await card(page, '确认中').waitFor()
  // `count()` does not wait, hence the wait for the card before it. Exactly one card means that
  // the lost answer led to no second application.
  expect(await card(page, '山地徒步').count()).toBe(1)
  await demandFaults(page)

  await demand(page, 'team-building', { isRefused: true, remark: '请改到周末' })
  await card(page, '山地徒步').getByRole('button').tap()
  await sees(page, '请改到周末')
  await tap(page, '提交')
  await card(page, '确认中').waitFor()
})

test('a day out that was written on elsewhere is replaced only by a yes', async () => {
  const { phoneOf, clientOf } = meet()
  const client = await clientOf('lilan')
  // `more` is spread last and so wins over the defaults. Without an `id` the call makes a new
  // application; with one it writes to the application that is there.
  const save = (more: object) =>
    client.post('/travel/teamBuilding/save', {
      cid: '1001',
      companyName: '晨岭科技有限公司',
      startDate: dayFromNow(10),
      endDate: dayFromNow(11),
      dayCount: 2,
      startCity: '北京',
      endCity: '杭州',
      reason: '山地徒步',
      resource: '酒店',
      costDeptId: '100101',
      costDeptName: '研发中心',
      contactName: '李岚',
      contactPhone: '13800002001',
      contactMail: '',
      remark: '',
      userCount: '',
      avgBudget: '',
      state: 0,
      ...more,
    })
  await save({})
  const page = await phoneOf('lilan')
  await page.evaluate((hash) => (location.hash = hash), list)
  await tab(page, '我的申请')
  await card(page, '山地徒步').getByRole('button').tap()
  const number = await onTop(page)
    .getByText(/申请编号/)
    .innerText()
  // The first run of digits in the line is the id, which the client needs to write to the very
  // application that the page has open.
  const id = /\d+/.exec(number)![0]

  await formRow(page, 'reason').fill('山地骑行')
  // What was refused has left nothing there that could be this page's own.
  await demandFaults(page, { kind: 'refused', path: 'teamBuilding/save' })
  await tap(page, '暂存')
  await seesFailure(page)
  await demandFaults(page)
  // The page still holds the application as it was opened, so its next 暂存 meets a newer one.
  await save({ id, remark: '带上雨具' })
  await tap(page, '暂存')
  expect(await readMessage(page, '取消')).toContain('已在别处更新')
  // 取消 must leave the client's version alone: the old reason stands beside the new remark. Only
  // 覆盖, further down, lets 山地骑行 through.
  const { data } = await client.post('/travel/teamBuilding/detail', { id })
  expect(data.result).toMatchObject({ reason: '山地徒步', remark: '带上雨具' })
  await tap(page, '暂存')
  await readMessage(page, '覆盖')
  await card(page, '山地骑行').waitFor()
})

test('who signs up is on the list once; after the deadline the platform says so, and the card follows', async () => {
  const { platform, add, clientOf } = meet()
  await add({ teamBuildings: [{ reason: '湖畔骑行' }, { id: '77', reason: '陶艺工坊' }] })
  const page = await openAs('lilan', list, platform)
  await demandFaults(page, { kind: 'lostAnswer', path: 'signUpActivity' })
  await card(page, '湖畔骑行').getByRole('button', { name: '我要报名' }).tap()
  await card(page, '湖畔骑行').getByRole('button', { name: '您已报名' }).waitFor()
  await demandFaults(page)

  // The page loaded this card while sign-up was open, so it still offers 我要报名; the refusal is what
  // brings it up to date.
  await (await clientOf('wangjianye')).post('/travel/teamBuilding/changeState', { id: '77', state: 4 })
  await card(page, '陶艺工坊').getByRole('button', { name: '我要报名' }).tap()
  await sees(page, '报名已截止')
  await card(page, '陶艺工坊').getByRole('button', { name: '截止报名' }).waitFor()
})

test('the organiser decides about everybody before the list is closed', async () => {
  const { platform, add } = meet()
  await add({ teamBuildings: [{ userId: '2001', reason: '湖畔骑行', signedUp: ['2101', '2102'] }] })
  const page = await openAs('lilan', list, platform)
  await tab(page, '我的申请')
  // Both sign-ups are undecided, so closing is turned down until each has been refused or
  // accepted.
  await tap(page, '截止报名')
  expect(await readMessage(page)).toContain('存在未审核的报名信息')
  await tap(page, '审核报名')
  await onTop(page).locator('.card').getByText('赵晓宁').tap()
  await demandFaults(page, { kind: 'lostAnswer', path: 'sureApproval' })
  await tap(page, '驳回')
  await sees(page, '成功驳回')
  // 赵晓宁 left this list with the refusal, so 全选 takes in 钱明川 alone.
  await onTop(page).getByText('全选').tap()
  await tap(page, '同意')
  await sees(page, '暂无数据')
  await tap(page, '已审批')
  await sees(page, '钱明川')
  await tab(page, '驳回报名')
  await sees(page, '赵晓宁')
  // Two steps back, past the decided sign-ups and the approval page, lead to the list, where 截止报名
  // now asks for a yes.
  await page.goBack()
  await page.goBack()
  await tap(page, '截止报名')
  expect(await readMessage(page)).toContain('是否截止报名')
  await card(page, '报名截止').getByRole('button', { name: '行程确认' }).waitFor()
})
