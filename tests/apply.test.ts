/*
 * Walks a travel application through its life on a phone page: filled in and submitted, kept as a
 * draft, deleted, changed while in effect, and shared among departments and colleagues. Where a
 * test needs an application to begin with, it puts it there through meeting.add; it acts on the
 * page as lilan and mostly asks the platform afterwards, as the same person, what was really
 * stored. Faults make requests or answers go missing, so a fault has to be demanded before the tap
 * that sends the request it is meant for.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Fault } from '../sandbox/server/faults'
import { usePhone } from './phone'
import { demandFaults, onTop, readMessage, sees, setParameters, tap } from './steps'
import { chooseCity, fillInTrip, formRow, startTrip, submitForm } from './trip-form'

const { openAs, meet } = usePhone('generous')

test('a trip is applied for, whatever is missing at first', async () => {
  const page = await openAs('lilan')
  await tap(page, '出差申请')
  await sees(page, '研发中心')
  await tap(page, '提交')
  expect(await readMessage(page)).toBe('请填写出差事由')
  await expect
    .poll(() => formRow(page, 'reason').evaluate((field) => field === document.activeElement))
    .toBe(true)
  await fillInTrip(page)
  await tap(page, '提交')
  await tap(page, '确定')
  // The platform takes it, but nobody hears of that.
  await demandFaults(page, { kind: 'lostAnswer', path: 'submitTravelBill', times: 1 })
  await tap(page, '确认')
  await sees(page, '提交成功')
  // The first submission was taken although its answer got lost, so another one must run into
  // 已有出差申请. The # in the reason is refused before that check is reached.
  await startTrip(page)
  await formRow(page, 'reason').fill('客户现场#1')
  await tap(page, '提交')
  expect(await readMessage(page)).toContain('非法字符，请修改：#')
  await formRow(page, 'reason').fill('客户现场')
  await tap(page, '提交')
  expect(await readMessage(page)).toContain('已有出差申请')
})

test('an application that has arrived unnoticed is written on or told, and never there twice', async () => {
  const meeting = meet()
  const page = await meeting.phoneOf('lilan')
  await startTrip(page)
  /** The platform takes it, but nobody hears of that. The person writes another reason, and sends again. */
  const sendUnheard = async (button: string, reason: string, path: string) => {
    // What is there before is read; after that, both looks are lost.
    const look = { kind: 'lostRequest', path } as const
    // Together, every 2 and every 3 let the first look through and stop the second and the third.
    // The form then can't tell whether its submission arrived, and has to say so.
    const looks: Fault[] = [
      { ...look, every: 2 },
      { ...look, every: 3 },
    ]
    await demandFaults(page, { kind: 'lostAnswer', path: 'submitTravelBill' }, ...looks)
    await tap(page, button)
    expect(await readMessage(page)).toContain('请先查看办理情况')
    // Called without faults, this leaves none in force, so the next 提交 can find out what became of
    // the one before.
    await demandFaults(page)
    await formRow(page, 'reason').fill(reason)
    await tap(page, '提交')
  }
  await sendUnheard('暂存', '客户现场实施——二期', 'getTravelApplyListWithParam')
  await tap(page, '确定')
  // This time the submission is taken unheard with 二期 in it. 三期 is typed too late: the form has to
  // report the earlier success instead of handing in another application.
  await sendUnheard('确认', '客户现场实施三期', 'getTravelApply')
  expect(await readMessage(page)).toContain('此前已提交成功')
  const maker = await meeting.clientOf('lilan')
  const query = { cid: '1001', userId: '2001', pageNum: 0, pageSize: 10 }
  const { data } = await maker.post('/travel/travelApply/getTravelApplyListWithParam', query)
  // One row means that neither lost answer led to a duplicate. The —— that was typed is stored as
  // --.
  expect(data).toMatchObject({ total: 1, rows: [{ reason: '客户现场实施--二期' }] })
})

const openPage = async (page: Page, name: string, query: string) => {
  await page.getByRole('button', { name: '出差申请' }).or(formRow(page, 'reason')).first().waitFor()
  await page.goto(new URL(`/#/src/pages/package-travel/${name}/${name}?${query}`, page.url()).href)
  // Without the reload, an address that differs only after the #, or not at all, would leave the
  // old form standing with what was typed into it.
  await page.reload()
}

test('whoever leaves an unfinished application may keep it, and finds it again', async () => {
  const meeting = meet()
  const { applications } = await meeting.add({ applications: [{ state: 5 }] })
  const id = applications[0]!.id
  const page = await meeting.phoneOf('lilan')
  await openPage(page, 'travel-apply', `applyId=${id}`)
  await formRow(page, 'reason').fill('用户回访')
  await page.goBack()
  expect(await readMessage(page, '保存')).toContain('未保存')
  await sees(page, '暂存成功')
  await openPage(page, 'travel-apply', `applyId=${id}`)
  await expect.poll(() => formRow(page, 'reason').inputValue()).toBe('用户回访')
  await tap(page, '删除')
  await readMessage(page)
  await sees(page, '删除成功')
  const maker = await meeting.clientOf('lilan')
  expect((await maker.post('/travel/travelApply/getTravelApply', { id })).data).toEqual({})
})

test('a draft keeps the files that belong to it, save for one that is lost and given up', async () => {
  const meeting = meet()
  const id = '9001'
  const url = 'data:application/pdf;base64,AAAA'
  // The second file has a path but no url to read it from. The question below takes the name
  // 合同.pdf from the end of that path.
  const files = { [id]: [{ url }, { orginalFilePath: '/travel/files/合同.pdf' }] }
  await meeting.add({ applications: [{ id, state: 5 }], files })
  const page = await meeting.phoneOf('lilan')
  await demandFaults(page, { kind: 'refused', path: 'queryAttachmentImage', times: 2 })
  await openPage(page, 'travel-apply', `applyId=${id}`)
  await formRow(page, 'reason')
    .or(onTop(page).getByRole('button', { name: '重新加载' }))
    .first()
    .waitFor()
  await tap(page, '重新加载')
  await sees(page, '无法读取')
  await formRow(page, 'reason').fill('用户回访')
  await tap(page, '暂存')
  expect(await readMessage(page, '取消')).toBe('附件“合同.pdf”无法读取，保存后将丢失，是否继续？')
  // 取消 has saved nothing, so leaving brings up the unsaved warning. 保存 there asks about the lost
  // file once more, and this time the answer lets it go.
  await page.goBack()
  await readMessage(page, '保存')
  await readMessage(page)
  await sees(page, '暂存成功')
  const maker = await meeting.clientOf('lilan')
  const { data } = await maker.post('/travel/flight/queryAttachmentImage', { expenseId: id })
  // toMatchObject also compares the length of an array, so this proves that the lost file is gone
  // and not merely that the readable one is there.
  expect(data).toMatchObject([{ url }])
})

test('a trip in effect is changed once, though the answer is lost', async () => {
  const meeting = meet()
  const { applications } = await meeting.add({ applications: [{ endCity: '上海' }] })
  const id = applications[0]!.id
  const page = await meeting.phoneOf('lilan')
  await openPage(page, 'travel-apply-change', `applyId=${id}`)
  await tap(page, '申请变更')
  expect(await readMessage(page)).toBe('请填写变更事由')
  await formRow(page, 'changeReason').fill('客户改期')
  await chooseCity(page, 'endCity', '苏州')
  await tap(page, '申请变更')
  // It stands between the two taps because 确认 is what sends the change.
  await demandFaults(page, { kind: 'lostAnswer', path: 'updateTravelApply', times: 1 })
  await tap(page, '确认')
  await sees(page, '变更申请成功')
  const maker = await meeting.clientOf('lilan')
  const { data } = await maker.post('/travel/travelApply/getTravelApply', { id })
  expect(data).toMatchObject({
    state: 2,
    changeReason: '客户改期',
    endCity: '苏州',
    reason: '新系统上线支持',
  })
})

test('colleagues join a trip, and whoever bears its costs bears all of them', async () => {
  const meeting = meet()
  const stopped = [{ costCenterId: '100104', costCenterName: '门店部', percent: 100, travelApplyId: '' }]
  const { applications } = await meeting.add({
    applications: [{ state: 5, isCostShare: true, travelApplyDetail: stopped }],
  })
  const page = await meeting.phoneOf('lilan')
  await setParameters(page, { IS_VIEW_COST_SHARE: 'true' })
  await openPage(page, 'travel-apply', `applyId=${applications[0]!.id}`)
  await tap(page, '提交')
  expect(await readMessage(page, '我知道了')).toContain('门店部,费用归属部门已停用')

  await tap(page, '添加费用归属部门')
  const choose = (name: string) => onTop(page).getByRole('checkbox', { name }).tap()
  await choose('市场部')
  await choose('财务部')
  await page.locator('.chosen-count').tap()
  await tap(page, '移除门店部')
  await page.locator('.close-button').tap()
  await tap(page, '确定')
  await formRow(page, 'share-100102').fill('60')
  await tap(page, '提交')
  expect(await readMessage(page)).toContain('合计超过100%')
  await expect
    .poll(() => formRow(page, 'share-100103').evaluate((field) => field === document.activeElement))
    .toBe(true)
  // Typing goes to whatever holds the focus, as the person would do it after the message. 60 and
  // 40 then make 100, and the value read after the switch has gone off and on shows that the
  // shares survive it.
  await page.keyboard.type('40')
  for (const heading of ['费用归属至各部门', '按比例分摊 100%']) {
    await onTop(page).getByRole('switch').tap()
    await sees(page, heading)
  }
  expect(await formRow(page, 'share-100103').inputValue()).toBe('40')

  await formRow(page, 'travelApplyUsers').tap()
  await choose('韩晓宁')
  expect(await readMessage(page)).toContain('【韩晓宁】的身份证号或手机号信息不完善')
  await choose('王建业')
  await choose('钱明川')
  await tap(page, '确定')
  await tap(page, '移除钱明川')
  await expect.poll(() => formRow(page, 'share-100101').inputValue()).toBe('33')
  await submitForm(page)
  const maker = await meeting.clientOf('lilan')
  const { data } = await maker.post('/travel/travelApply/getTravelApply', { id: applications[0]!.id })
  // Three departments now bear the costs: 100 / 3 gives 33 with 1 left over, and the first one
  // takes it, hence 34, 33, 33. The 60 and 40 typed before have given way to this even split.
  expect(data).toMatchObject({
    travelApplyUsers: [{ userCnName: '李岚' }, { userCnName: '王建业' }],
    travelApplyDetail: [{ percent: 34 }, { percent: 33 }, { costCenterId: '100101', percent: 33 }],
  })
})
