/*
 * Plays car journeys through the phone app, from the application over its approval to the car that
 * is sent and the ride that is confirmed. A test takes a meeting from `meet`, puts its
 * applications or orders into it with `add`, and then acts on the phone of 李岚; approvers and a
 * second client come in where somebody else has to act meanwhile. `ride` is the application that
 * most of them spread and then override, so a change to it reaches several tests. Faults and
 * parameters have to be set before the tap that is meant to meet them.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { dayFromNow, stamp } from '../sandbox/state/clock'
import { cancelled } from '../sandbox/test-applications'
import { usePhone } from './phone'
import { demandFaults, goOn, onTop, readMessage, sees, setParameters, tap } from './steps'
import { formRow, startRide, submitForm } from './trip-form'

/**
 * Calling `meet` in a test gives it the phones and the data it works with; helpers such as
 * `rideWith` get only a page and keep nothing between calls.
 */
const { meet } = usePhone('terse')

/** 李岚 may ride today, at any time unless something else is said. */
const ride = {
  applyType: 1,
  startDate: dayFromNow(0),
  endDate: dayFromNow(1),
  startTime: '00:00',
  endTime: '23:59',
  startCity: '北京',
  endCity: '北京',
  startVillage: '公司东门',
  endVillage: '客户楼下',
  requlationName: '加班用车',
  requlationId: 'P3',
}
/**
 * Only hours and minutes are kept, in the form that `ride` uses for its times: at 14:20, 2 gives
 * '16:20'.
 */
const hourFromNow = (hours: number) => stamp(Date.now() + hours * 3_600_000).slice(11, 16)

/**
 * Moves the wheel by a single step, up for '07' and down for anything else, so the hour asked for
 * must be next to the one that stands: here from 08 to 07, and later back to 08.
 */
async function turnTo(page: Page, hour: string): Promise<void> {
  await formRow(page, 'hours').tap()
  const sheet = page.getByRole('dialog')
  await sheet.getByRole('listbox', { name: '时' }).press(hour === '07' ? 'ArrowUp' : 'ArrowDown')
  // The button repeats the chosen start; confirming before it shows the new hour could take the
  // old one.
  await sheet.getByRole('button', { name: new RegExp(`开始时间\\s*${hour}`) }).waitFor()
  await sheet.getByRole('button', { name: '确定', exact: true }).tap()
  // A sheet that is still closing would catch the next tap meant for the form.
  await sheet.waitFor({ state: 'hidden' })
}

/**
 * Returns right after the supplier is tapped. What follows differs, a message or the supplier's
 * frame, and is for the caller to wait for.
 */
async function rideWith(page: Page, reason: string, supplier: string): Promise<void> {
  await onTop(page).locator('.application-card', { hasText: reason }).getByText('立即用车').tap()
  await page.getByText(supplier, { exact: true }).tap()
}

test('a car is applied for within the hours of its rule, agreed to by both approvers, and in effect', async () => {
  const meeting = meet()
  const page = await meeting.phoneOf('lilan')
  await startRide(page)

  // 07 lies before the 08:00 at which the rule begins, so the application must be refused with the
  // hours that are allowed.
  await turnTo(page, '07')
  await tap(page, '提交')
  expect(await readMessage(page)).toContain('08:00 - 18:30')
  // The refusal may not cost the person what is already filled in.
  expect(await formRow(page, 'endPlace').inputValue()).toBe('客户楼下')
  await turnTo(page, '08')
  await submitForm(page)
  await sees(page, '审核中')

  // The order matters: 王建业 decides first, and only then is it up to 周青. Only the first of them is
  // asked to confirm after 同意.
  for (const account of ['wangjianye', 'zhouqing']) {
    const approver = await meeting.phoneOf(account)
    await tap(approver, '我的')
    await approver.getByRole('button', { name: /审批单/ }).tap()
    await onTop(approver).locator('button.card', { hasText: '拜访客户' }).tap()
    await sees(approver, '公司东门')
    await tap(approver, '同意')
    if (account === 'wangjianye') await tap(approver, '确认')
    await sees(approver, '操作成功')
  }
  // The applicant's page has not been reloaded since it said 审核中, so opening the application has
  // to bring its new state.
  await onTop(page).locator('.application-facts', { hasText: '拜访客户' }).tap()
  await sees(page, '已生效')
  await sees(page, '客户楼下')
})

test('a ride ends on the supplier’s page, within the hours and as often as the application allows', async () => {
  const { add, phoneOf } = meet()
  await add({
    applications: [
      { ...ride, reason: '加班回家' },
      { ...ride, reason: '稍后出发', startTime: hourFromNow(2), endTime: hourFromNow(3) },
    ],
  })
  const page = await phoneOf('lilan')
  await tap(page, '用车申请')

  // The dates fit, but the hours begin two hours from now, so the time alone is the ground for
  // refusing.
  await rideWith(page, '稍后出发', '美程出行')
  expect(await readMessage(page)).toContain('不在申请单的用车时间内')
  // A supplier that is not supported must not use up the one ride allowed: the next try, with
  // 美程出行, still gets its car.
  await rideWith(page, '加班回家', '云途用车')
  expect(await readMessage(page)).toContain('暂不支持')

  // Here a car is called, and nothing else.
  await demandFaults(page, { kind: 'refused', path: 'createApplyNew' })
  await rideWith(page, '加班回家', '美程出行')
  await page.frameLocator('iframe').getByText('已为您派车').waitFor()
  await page.goBack()
  // The same application a second time: one car has come, and one is the limit.
  await rideWith(page, '加班回家', '美程出行')
  expect(await readMessage(page, '我知道了')).toContain('用车次数限制为：1次')

  await onTop(page).locator('.application-facts', { hasText: '加班回家' }).tap()
  await onTop(page).locator('.order-row').tap()
  await sees(page, '用车订单详情')
  // Going back retraces the way step by step: from the order to the application, from there to the
  // list, and then to where 我的 can be tapped.
  await page.goBack()
  await sees(page, '用车申请单详情')
  await page.goBack()
  await sees(page, '立即用车')
  await page.goBack()
  await tap(page, '我的')
  await tap(page, '用车订单')
  await sees(page, '公司东门 → 客户楼下')
})

test('a car that is granted until after midnight still comes on the day after the last', async () => {
  const { add, phoneOf } = meet()
  // By its dates the application ended yesterday, at 23:59, and today is the day after its last.
  const lastNight = {
    startDate: dayFromNow(-1),
    endDate: dayFromNow(-1),
    startTime: '23:59',
    endTime: '23:59',
  }
  await add({ applications: [{ ...ride, ...lastNight, reason: '通宵上线' }] })
  const page = await phoneOf('lilan')
  await setParameters(page, { APPLY_STRONGLY_RELATE: 'true' })
  // Parameters are read when the app starts, and this phone was opened before the change.
  await page.reload()
  await tap(page, '订车辆')
  await tap(page, '确定')
  await page.frameLocator('iframe').getByText('已为您派车').waitFor()
})

test('a ride is refused whose application was cancelled on another phone; the list shows that, too', async () => {
  const { add, phoneOf, clientOf } = meet()
  const { applications } = await add({ applications: [{ ...ride, reason: '加班回家' }] })
  const page = await phoneOf('lilan')
  await tap(page, '用车申请')
  // The list must have loaded before the cancellation, or it would show the new state from the
  // start and the refusal would never be reached.
  await sees(page, '立即用车')
  // The cancellation goes past the page, which therefore still offers 立即用车.
  await (await clientOf('lilan')).post('/travel/travelApply/cancelBill', cancelled(applications[0]!))
  await onTop(page).locator('.application-card', { hasText: '加班回家' }).getByText('立即用车').tap()
  expect(await readMessage(page, '我知道了')).toContain('已取消或未生效')
  await sees(page, '已取消')
})

test('a trip that is settled while its ride is prepared takes nobody any more', async () => {
  const { add, phoneOf } = meet()
  // With two travellers the rider has to be chosen. The cast lets entries through that carry
  // nothing but a `userId`.
  const travelApplyUsers = [{ userId: '2001' }, { userId: '2002' }] as never
  const { applications } = await add({ applications: [{ ...ride, reason: '加班回家', travelApplyUsers }] })
  const page = await phoneOf('lilan')
  await setParameters(page, { IS_OPEN_APPLY_CONFIRM: 'true' })
  // Only trips need their scenes.
  await demandFaults(page, { kind: 'refused', path: 'getTravelCarConfigList' })
  await tap(page, '用车申请')
  await rideWith(page, '加班回家', '美程出行')
  await formRow(page, 'rider').tap()
  await onTop(page).getByRole('checkbox', { name: '李岚' }).tap()
  await onTop(page).getByRole('button', { name: '已选1人' }).tap()
  await formRow(page, 'rider').filter({ hasText: '李岚' }).waitFor()
  // The confirmed order comes in after the rider was chosen, so what the page knew when it opened
  // is out of date, and going on has to find that out.
  await add({ orders: [{ typeId: 7, source: 'QX', applyId: applications[0]!.id, comfirmStatus: 1 }] })
  await goOn(page)
  expect(await readMessage(page, '我知道了')).toContain('订单已确认')
})

test('whoever has ridden confirms the ride for the accounts', async () => {
  const { add, phoneOf } = meet()
  await add({ orders: [{ typeId: 7, startDate: dayFromNow(-3), source: 'QX', totalAmount: 35.5 }] })
  const page = await phoneOf('lilan')
  await setParameters(page, { TRAVEL_CONFIRM_MODE: 'true' })
  await tap(page, '我的')
  await tap(page, '用车订单')
  await onTop(page).locator('.ride-facts', { hasText: '35.5' }).tap()
  await tap(page, '确认入账')
  await readMessage(page)
  await sees(page, '操作成功')
  // Once confirmed, the ride no longer offers to be confirmed again.
  await onTop(page).getByRole('button', { name: '确认入账', exact: true }).waitFor({ state: 'hidden' })
})
