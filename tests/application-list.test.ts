/*
 * Drives the pages that list trip applications, in a browser against a sandbox. A test first puts
 * its applications and orders there, then opens a phone and taps its way through. Where something
 * has to happen behind the page's back, a client posts straight to the platform. Faults are set on
 * the page between a tap and the answer to the question it raises, so that they meet the call that
 * follows.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { budgetPlan } from '../sandbox/state/budgets'
import { dayFromNow } from '../sandbox/state/clock'
import { changed } from '../sandbox/test-applications'
import { usePhone } from './phone'
import { demandFaults, onTop, openPage, readMessage, sees, tap } from './steps'

const { meet } = usePhone('terse')

async function openList(page: Page): Promise<void> {
  await tap(page, '我的')
  await onTop(page).getByRole('button', { name: '出差申请单', exact: true }).tap()
}
/**
 * Finds a card by its reason alone, so the reasons within one test must differ, and none may
 * contain another.
 */
const card = (page: Page, reason: string) =>
  onTop(page).locator('.application-card').filter({ hasText: reason })

test('my applications offer what their state allows, once, and are read anew after a lost line', async () => {
  const { phoneOf, clientOf, add } = meet()
  const { applications } = await add({
    applications: [
      { state: 1, reason: '客户拜访' },
      { state: 5, reason: '还没写完' },
      { state: 1, reason: '同事的出差', userId: '2002' },
    ],
  })
  const page = await phoneOf('lilan')
  const client = await clientOf('lilan')
  await openList(page)
  await sees(page, '客户拜访')
  // `count` doesn't wait for anything. The line above does, and both cards come with the same
  // list.
  expect(await card(page, '还没写完').getByRole('button').count()).toBe(1)

  // A change that waits for approval can be taken back.
  await client.post('/travel/travelApply/updateTravelApply', changed(applications[0]!))
  // Its page reads it once, and tells the list what has changed.
  let readings = 0
  // Adds 1 for each matching request and 0 for others. The address must end so: the call for the
  // whole list goes on after these letters and isn't counted.
  page.on('request', (request) => void (readings += Number(request.url().endsWith('/getTravelApply'))))
  await card(page, '客户拜访').locator('.application-facts').tap()
  await sees(page, '申请单变更记录')
  await tap(page, '返回')
  await card(page, '客户拜访').getByRole('button', { name: '撤回变更' }).waitFor()
  expect(readings).toBe(1)
  await page.reload()
  await card(page, '客户拜访').getByRole('button', { name: '撤回变更' }).tap()
  // Set while the question is still open, so that the fault meets the call that takes the change
  // back.
  await demandFaults(page, { kind: 'lostAnswer', path: 'revokeBill' })
  expect(await readMessage(page)).toContain('撤回变更')
  await sees(page, '操作成功')
  await card(page, '客户拜访').getByRole('button', { name: '申请变更' }).waitFor()

  // Copied once, however often somebody taps.
  await card(page, '客户拜访').getByRole('button', { name: '复制申请' }).dblclick()
  await sees(page, '出差事由')
  await expect.poll(() => onTop(page).locator('[name=reason]').inputValue()).toBe('客户拜访')
  // One step back has to lead to the list. Had the double tap opened two forms, the other one
  // would now be on top and the card below would not be found.
  await tap(page, '返回')
  expect(await readMessage(page, '不保存')).toBeTruthy()
  await card(page, '客户拜访').waitFor()
})

test('a trip is found by its state, and not given up while something is booked for it', async () => {
  const { phoneOf, clientOf, add } = meet()
  const { applications } = await add({
    applications: [{ reason: '客户拜访' }, { reason: '展会布置', state: 2 }],
    orders: [{}],
  })
  const page = await phoneOf('lilan')
  const client = await clientOf('lilan')
  await openList(page)
  await tap(page, '状态')
  await onTop(page).getByRole('radio', { name: '已生效' }).tap()
  // The filter has worked once the card of state 2 is gone. Before that, the old list could still
  // be on the screen.
  await card(page, '展会布置').waitFor({ state: 'detached' })
  await card(page, '客户拜访').locator('.application-facts').tap()
  await sees(page, '费用归属部门')

  const { id } = applications[0]!
  const unlinked = () => client.post('/travel/home/getNoTravelApplyOrder', { cid: '1001', userId: '2001' })
  const [order] = (await unlinked()).data
  // Books the order for the trip on the platform only. The page was read before that, so it has to
  // be reloaded to show the order.
  await client.post('/travel/travelApply/updateApplyIdByOrderId', { id: order.id, applyId: id })
  await page.reload()
  await sees(page, '的订单、补录记录')
  await tap(page, '取消出差')
  expect(await readMessage(page)).toContain('无法取消出差')
})

// `path` goes to the fault, and whatever else a row holds goes into the application: the reason
// for a change makes it a changed trip.
test.each([
  ['a trip', { path: '/cancelBill' }],
  ['a changed trip', { path: 'changeCancelBill', changeReason: '改期' }],
])(
  '%s is cancelled once, and frees its budget, though the answer is lost',
  async (_, { path, ...change }) => {
    const { phoneOf, clientOf, add } = meet()
    const { applications } = await add({
      applications: [
        {
          reason: '展会布置',
          travelTypeId: '3007',
          travelType: '展会',
          ...change,
          flgid: '7001',
          fail: budgetPlan.id,
          fszNum: 2000,
        },
      ],
    })
    const [trip] = applications
    const client = await clientOf('lilan')
    const ask = async (call: string, question: object) =>
      (await client.post(`/travel/travelApply/${call}`, question)).data
    const key = { applyid: trip!.travelApplyNum, cid: '1001' }
    // Both calls come before the phone opens the list, so that the trip has a budget to give back
    // when it is cancelled.
    await ask('writeYszxsForThrid', trip!)
    await ask('saveOneBudgetControl', key)
    const page = await phoneOf('lilan')
    await openList(page)
    await sees(page, '展会布置')
    await card(page, '展会布置').locator('.application-facts').tap()
    await tap(page, '取消申请')
    // Lost one time only: whoever asks again gets an answer.
    const isAsked = { kind: 'lostAnswer', path: 'existsBudgetControl', times: 1 } as const
    await demandFaults(page, { kind: 'lostAnswer', path }, isAsked)
    expect(await readMessage(page)).toContain('确定取消')
    await sees(page, '操作成功')
    // Asked of the platform itself and not read from the screen, because a message of success
    // alone doesn't show that the budget is free.
    expect(await ask('existsBudgetControl', key)).toEqual({ code: '0' })
  },
)

test('an order without an application finds one, though the line breaks', async () => {
  const { phoneOf, add } = meet()
  await add({
    applications: [
      { reason: '客户拜访' },
      { reason: '年度疗休养', applyType: 4 },
      { reason: '已确认的出差', isConfirmed: 1 },
    ],
    orders: [{}],
  })
  const page = await phoneOf('lilan')
  await tap(page, '查看全部')
  await tap(page, '点我关联')
  await card(page, '年度疗休养').tap()
  // The tap above has waited for the list, so a count of 0 means that the confirmed trip isn't
  // offered, not that nothing has loaded yet.
  expect(await card(page, '已确认的出差').count()).toBe(0)
  await tap(page, '确认关联')
  expect(await readMessage(page)).toContain('请先完成疗休养产品预订')
  // The refusal leaves the list open, and another application can be chosen in place of the first.
  await card(page, '客户拜访').tap()
  await tap(page, '确认关联')
  await demandFaults(page, { kind: 'lostAnswer', path: 'updateApplyIdByOrderId', times: 1 })
  expect(await readMessage(page, '是')).toContain('是否关联')
  await sees(page, '关联成功')
  await sees(page, '李岚，')
  await page.getByText('未关联出差申请单的订单').waitFor({ state: 'detached' })
})

test('a trip of an earlier year that was given up reads so on its page, too, also after a reload', async () => {
  const { phoneOf, add } = meet()
  // The year comes from the sandbox's clock, less one, so that the trip stays in an earlier year
  // whenever the test runs. The first two days of March exist in every year.
  const year = Number(dayFromNow(0).slice(0, 4)) - 1
  await add({
    applications: [
      { reason: '去年的展会', startDate: `${year}-03-01`, endDate: `${year}-03-02`, isCanceledTrip: 1 },
    ],
  })
  const page = await phoneOf('lilan')
  await openPage(page, 'package-travel/apply-order-history/apply-order-history')
  await card(page, '去年的展会').locator('.application-facts').tap()
  // `first` comes before `filter`: the topmost card itself must carry the words, and finding them
  // further down isn't enough. It is a function because the same wait is needed again after the
  // reload.
  const state = () => onTop(page).locator('.card').first().filter({ hasText: '已取消出差' }).waitFor()
  await sees(page, '费用归属部门')
  await state()
  await page.reload()
  await sees(page, '费用归属部门')
  await state()
})
