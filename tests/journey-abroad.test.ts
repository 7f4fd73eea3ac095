/*
 * Covers journeys abroad from the application to the price inquiry and its cancelling. Two tests
 * check the same rule from both sides: a new application and a changed one each need a city
 * abroad. The inquiry test has three phones of one person open at once, with different knowledge
 * of what is saved, and sends changes from them in an order that matters. Lost answers and a
 * refusal are demanded for single requests, so that each step has to find out what really
 * happened.
 */
import { expect, test } from 'vitest'
import { usePhone } from './phone'
import { demand, demandFaults, goOn, onTop, readMessage, sees, tap } from './steps'
import { chooseCity, formRow, submitForm } from './trip-form'

const { openAs, meet } = usePhone('terse')

test('a journey abroad is applied for once it leads abroad', async () => {
  const page = await openAs('lilan')
  await tap(page, '更多')
  await tap(page, '国际差旅')
  await tap(page, '新增')
  await sees(page, '研发中心')
  await formRow(page, 'reason').fill('东京展会')
  await chooseCity(page, 'startCity', '北京')
  // Tokyo is found by typing into the search box. The helper ends only when the form's row shows
  // the city, so a submission after it can't go out with the old one.
  const chooseTokyo = async () => {
    await formRow(page, 'endCity').tap()
    await onTop(page).getByRole('searchbox').fill('东京')
    await onTop(page).getByRole('button', { name: /^东京/ }).first().tap()
    await formRow(page, 'endCity').filter({ hasText: '东京' }).waitFor()
  }
  await chooseTokyo()
  // With 北京 and 上海 the trip stays at home and is refused, although Tokyo was chosen before. Only
  // what stands in the form at submission counts.
  await chooseCity(page, 'endCity', '上海')
  await tap(page, '提交')
  expect(await readMessage(page)).toContain('请至少选择一个国际/中国港澳台城市')
  await chooseTokyo()
  await submitForm(page)
  const card = onTop(page).locator('.application-card', { hasText: '北京 → 东京' })
  await card.getByText('审核中').waitFor()
})

test('prices are asked for with whole papers, asked for otherwise, and no longer', async () => {
  const meeting = meet()
  const travelApplyUsers = [{ userId: '2001' }, { userId: '2005' }] as never
  await meeting.add({
    applications: [{ applyType: 2, travelTypeId: '3005', endCity: '东京', travelApplyUsers }],
  })
  const page = await meeting.phoneOf('lilan')
  const other = await meeting.phoneOf('lilan')
  // This phone has to load while there is no inquiry yet. Its button still says 在线询价 later, when
  // one has been saved elsewhere.
  await other.getByRole('button', { name: '在线询价' }).waitFor()
  await tap(page, '在线询价')
  await tap(page, '提交')
  expect(await readMessage(page)).toBe('出行人证件信息不完善，请补充')
  await formRow(page, 'travellers').tap()
  // Both travellers were ticked from the start, so this tap takes 孙淼 off, and the message about
  // papers no longer holds up the form.
  await onTop(page).getByRole('checkbox', { name: '孙淼' }).tap()
  await tap(page, '确定')
  await onTop(page).getByRole('button', { name: '航班类型' }).tap()
  // Several legs bring a second one without a destination. The message names leg 2, and removing
  // it lets the form go on.
  await page.getByRole('radio', { name: '多程' }).tap()
  await tap(page, '提交')
  expect(await readMessage(page)).toBe('请选择机票行程2的目的城市')
  await tap(page, '移除航程2')
  // Another phone has opened it, too, and stays open.
  const late = await meeting.phoneOf('lilan')
  await tap(late, '在线询价')
  await sees(late, '孙淼')
  // The inquiry is saved although its answer is lost, and the person still has to be told that it
  // was submitted.
  await demandFaults(page, { kind: 'lostAnswer', path: 'saveCheckPrice', times: 1 })
  await tap(page, '提交')
  expect(await readMessage(page)).toContain('您的询价单已提交')

  // A phone that hasn't heard of it replaces nothing.
  await tap(other, '在线询价')
  await sees(other, '询价单编辑')
  await sees(other, '李岚')
  expect(await other.getByText('孙淼').count()).toBe(0)

  await formRow(late, 'travellers').tap()
  await onTop(late).getByRole('checkbox', { name: '孙淼' }).tap()
  await tap(late, '确定')
  // A service that is busy once hasn't said that there is none yet.
  await demandFaults(page, { kind: 'refused', path: 'getCheckPriceByParam', times: 1 })
  await goOn(late)
  expect(await readMessage(late, '取消')).toContain('已在别处更新')

  await tap(page, '查看询价')
  await sees(page, '询价单编辑')
  await page.reload()
  // The field is filled some time after the reload, so its value is polled.
  await expect.poll(() => formRow(page, 'contactPhone').inputValue()).toBe('13800002001')
  // After this the inquiry counts as accepted: the form that is still open can't be submitted, and
  // opening it again leads to 询价单详情 instead of the editor.
  await demand(page, 'inquiries', {})
  await tap(page, '提交')
  await sees(page, '询价单已受理')
  await tap(page, '返回')

  await tap(page, '查看询价')
  await sees(page, '询价单详情')
  // The inquiry is cancelled but the answer is lost. Success has to show, and the application has
  // to offer a new inquiry again.
  await demandFaults(page, { kind: 'lostAnswer', path: 'cancelCheckPrice', times: 1 })
  await tap(page, '取消')
  expect(await readMessage(page)).toBe('确定取消询价单？')
  await sees(page, '取消成功')
  await onTop(page).getByRole('button', { name: '在线询价' }).waitFor()
})

test('a change that keeps a journey abroad at home is refused, whatever it was before', async () => {
  const { phoneOf, add } = meet()
  // The id exists only once the application has been added, and the address of the change form
  // needs it.
  const { applications } = await add({
    applications: [{ applyType: 2, travelTypeId: '3005', endCity: '东京' }],
  })
  const page = await phoneOf('lilan')
  await page.getByRole('button', { name: '出差申请' }).waitFor()
  const url = '/#/src/pages/package-national/travel-national-apply-change/travel-apply-change?applyId='
  await page.goto(new URL(url + applications[0]!.id, page.url()).href)
  // A change behind the # alone loads no new document. The reload makes the form start from its
  // address, with nothing left over from the home page.
  await page.reload()
  await formRow(page, 'endCity').filter({ hasText: '东京' }).waitFor()
  await formRow(page, 'changeReason').fill('改在国内')
  await chooseCity(page, 'endCity', '上海')
  await goOn(page)
  expect(await readMessage(page)).toContain('请至少选择一个国际/中国港澳台城市')
})
