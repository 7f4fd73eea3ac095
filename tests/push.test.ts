/*
 * Takes trips through the wizard that hands them in for reimbursement: tick applications, picture
 * the orders, add costs, look at the preview, confirm and choose who receives the bill. Each test
 * meets on its own ground, where applications and orders are added and the company's parameters
 * set before the phone is opened, since the wizard shows what it finds there. Where the screen
 * can't prove the outcome, a client asks the platform itself. Sums are checked to the cent,
 * because orders, travellers and added costs all play into them.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { handedInBy, type Phone } from '../sandbox/test-client'
import { usePhone } from './phone'
import { demand, demandFaults, field, goBack, goOn, onTop, pastDays, readMessage, sees, tap } from './steps'

const { meet } = usePhone('terse')

/**
 * Whose lists the clients ask for. It has to be the same person as the one whose phone walks
 * through the wizard.
 */
const who = { cid: '1001', userId: '2001' }
/**
 * Tests that need another kind of application spread this one and override single fields, so
 * whatever is written after the spread wins.
 */
const trip = (id: string, reason: string) => ({ id, reason, state: 4, ...pastDays }) as const
/**
 * An order finds its trip by applyId. Several with the same one add up on that trip.
 */
const train = (applyId: string, totalAmount: number) =>
  ({ typeId: 6, applyId, totalAmount, startDate: pastDays.startDate }) as const

/** Companies differ in what they ask for. Nothing at home stands between people and their way. */
async function set(phone: Phone, parameters: Record<string, string> = {}) {
  // What a test passes comes last and so wins over the default. The values are strings, 'true' and
  // 'false', not booleans.
  const all = { ENABLE_TRAVEL_REIMBURSEMENT_FEATURE: 'false', ...parameters }
  for (const [paramName, paramValue] of Object.entries(all))
    await phone.demand('parameter', { cid: '1001', paramName, paramValue })
}
/**
 * A tap toggles, so the same call takes a ticked trip out again. The name is matched in part,
 * which lets a reason or a traveller find its box.
 */
const tick = (page: Page, reason: string) => onTop(page).getByRole('checkbox', { name: reason }).tap()

const openWizard = async (page: Page) => {
  // How many trips wait stands beside its name, once that is known.
  await onTop(page)
    .getByRole('button', { name: /^推单报销/ })
    .tap()
  await sees(page, '选择申请单')
}

/** From the ticked trips to the last look at what goes. */
async function toPreview(page: Page) {
  await goOn(page)
  await sees(page, '一键截图')
  // Nothing has been pictured at this point, so the company must have IS_ORDER_SCREEN_SHOT_CONTROL
  // at 'false'. Otherwise the wizard stays here and asks for pictures.
  await goOn(page)
  await sees(page, '添加费用补录')
  await goOn(page)
  await sees(page, '推单预览')
}

const sheet = (page: Page) => page.getByRole('dialog')
/**
 * The sheet must be open already. Its first 确定 leads on to the receivers, and the second hands the
 * bill over.
 */
async function confirmTo(page: Page, receiver: string) {
  await sheet(page).getByRole('button', { name: '确定' }).tap()
  await sheet(page).getByRole('radio', { name: receiver }).tap()
  await sheet(page).getByRole('button', { name: '确定' }).tap()
}

/**
 * Asks the platform and not the screen. It reads the first page of ten rows only, which is plenty
 * for the few trips of a test.
 */
const pushed = async (phone: Phone) =>
  (await phone.post('/travel/reimburse/getPushedApplyPage', { ...who, pageIndex: 0, pageSize: 10 })).data.data
    .rows as { applyId: string; totalAmount: number; ywId: string }[]

test('a trip is pictured, handed over to the hundredth, and taken back', async () => {
  const { phoneOf, clientOf, add } = meet()
  await add({ applications: [trip('1', '客户回访')], orders: [train('1', 0.1), train('1', 553.2)] })
  await set(await clientOf('lilan'))
  const page = await phoneOf('lilan')
  await openWizard(page)
  // With nothing ticked the wizard stays where it is and says so.
  await goOn(page)
  await sees(page, '请选择申请单')
  await tick(page, '客户回访')
  await goOn(page)
  // The company wants pictures of everything first.
  await sees(page, '一键截图')
  await goOn(page)
  await sees(page, '请先截图')
  await tap(page, '一键截图')
  await sees(page, '重新截图')
  await goOn(page)
  // 0.10 and 553.20 make 553.30. The number is compared exactly further down, so a remainder from
  // adding fractions would show there.
  await sees(page, '推单（￥553.30）')
  await goOn(page)
  await confirmTo(page, '总部报账岗')
  await sees(page, '请稍后查看推单结果')
  await demand(page, 'reimbursement', { done: true })
  expect(await pushed(await clientOf('lilan'))).toMatchObject([{ applyId: '1', totalAmount: 553.3 }])

  await tap(page, '再推一张')
  // The only trip has been handed over, so there is nothing left to tick.
  await sees(page, '暂无数据')
  await tap(page, '已推单')
  await onTop(page).getByRole('radio', { name: '客户回访' }).tap()
  await tap(page, '撤回')
  await sheet(page).getByRole('textbox').fill('金额有误')
  // The bill is voided once, though nobody hears of it.
  await demandFaults(page, { kind: 'lostAnswer', path: 'tuiHuiWoDeBaoXiao' })
  await sheet(page).getByRole('button', { name: '确定' }).tap()
  await readMessage(page, '是')
  await sees(page, '暂无数据')
  await tap(page, '返回')
  // Once the bill is taken back, its trip can be ticked again.
  await onTop(page).getByRole('checkbox', { name: '客户回访' }).waitFor()
})

test('merged trips share a bill, which is made once over a lost answer; what a colleague was quicker with stays out', async () => {
  const { phoneOf, clientOf, add } = meet()
  // Differs from the other trips in its travel type. Merging asks for one type on a bill, so this
  // one is refused beside 客户回访 and has to be unticked.
  const training = { ...trip('3', '新员工培训'), travelTypeId: '3004', travelType: '培训' }
  await add({
    applications: [
      trip('1', '客户回访'),
      trip('2', '上线验收'),
      training,
      { ...trip('4', '渠道巡访'), appointManId: '2002' },
    ],
    orders: ['1', '2', '3', '4'].map((id) => train(id, 100.5)),
  })
  await set(await clientOf('lilan'), { IS_ORDER_SCREEN_SHOT_CONTROL: 'false', IS_MERGE_PUSH_ACCOUNT: 'true' })
  const page = await phoneOf('lilan')
  await openWizard(page)
  for (const reason of ['客户回访', '新员工培训']) await tick(page, reason)
  await goOn(page)
  await sees(page, '请选择相同出差类别的申请单合并推单')
  await tick(page, '新员工培训')
  for (const reason of ['上线验收', '渠道巡访']) await tick(page, reason)
  await toPreview(page)

  // Finance is at work still when the person comes, however slow the machine.
  await demand(page, 'reimbursement', { ms: 600_000 })
  const colleague = await clientOf('wangjianye')
  const theirs = { cid: '1001', userId: '2002' }
  // The colleague works without a screen: the orders of trip 4 are fetched first, as handing in
  // wants them sent along.
  const list = { ...theirs, pageIndex: 0, pageSize: 10, loadOrderList: true, applyList: [{ applyId: '4' }] }
  const [row] = (await colleague.post('/travel/travelApply/getNoPushApplyPage', list)).data.result.rows
  await colleague.post('/travel/reimburse/callPushOrder', {
    ...handedInBy('2002'),
    applyId: '4',
    expenseAccountDVDetail: row.applyUserList[0].orderList,
    pushAmount: '100.50',
  })
  // The preview was drawn before the colleague handed in trip 4, so the clash comes out only on
  // confirming. The whole bill is held back, not just that trip.
  await sheet(page).getByRole('button', { name: '确定' }).tap()
  await sees(page, '“渠道巡访”已在推送中')
  await sheet(page).getByRole('button', { name: '取消' }).tap()

  // One step, though it was tapped twice.
  await page.getByRole('button', { name: '上一步' }).dblclick()
  await sees(page, '一键截图')
  await goBack(page)
  // Back at the list nothing is ticked any more. The two remaining trips are ticked anew, and 渠道巡访
  // stays out.
  for (const reason of ['客户回访', '上线验收']) await tick(page, reason)
  await toPreview(page)
  await demandFaults(page, { kind: 'lostAnswer', path: 'callPushOrder' })
  await confirmTo(page, '研发报账岗')
  await sees(page, '请稍后查看推单结果')
  await demand(page, 'reimbursement', { done: true })
  // Trip 4 belongs to the colleague's bill and would blur the count. Each of the others must be
  // there once, which a second bill made after the lost answer would upset.
  const mine = (await pushed(await clientOf('lilan'))).filter(({ applyId }) => applyId !== '4')
  expect(mine.map(({ applyId }) => applyId).sort()).toEqual(['1', '2'])
  // Both trips carry the same ywId, so they lie on one bill.
  expect(new Set(mine.map(({ ywId }) => ywId)).size).toBe(1)
})

test('a cost added on the way is only for whoever was chosen', async () => {
  const { phoneOf, clientOf, add } = meet()
  // Two people travel on one application, and the order of 200 is the other one's. The list
  // therefore offers a box for a traveller, found by name and not by reason.
  const travelApplyUsers = [{ userId: '2001' }, { userId: '2002' }] as never
  await add({
    applications: [{ ...trip('1', '客户回访'), travelApplyUsers }],
    orders: [train('1', 100), { ...train('1', 200), replaceUserId: '2002' }],
  })
  await set(await clientOf('lilan'), { IS_ORDER_SCREEN_SHOT_CONTROL: 'false' })
  const page = await phoneOf('lilan')
  await openWizard(page)
  await tick(page, '李岚')
  await goOn(page)
  await sees(page, '一键截图')
  await goOn(page)
  await tap(page, '添加费用补录')
  await page.locator('.cost-type', { hasText: '打车' }).tap()
  for (const [name, text] of Object.entries({ startPoint: '车站', endPoint: '酒店', amount: '33' }))
    await field(page, name).fill(text)
  await tap(page, '保存')
  // 100 for the chosen traveller's train and 33 for the ride just added. The 200 of the other
  // traveller stay out.
  await sees(page, '推单（￥133.00）')
  // Narrowed to the type of the added cost, the total is that cost alone. All 33 must stand with
  // the chosen person, not a share of it.
  const all = { ...who, pageIndex: 0, pageSize: 10, loadOrderList: true, orderTypeIdList: [2] }
  const { data } = await (await clientOf('lilan')).post('/travel/travelApply/getNoPushApplyPage', all)
  expect(data.result.rows[0].totalAmount).toBe(33)
})

test('of a large party at a site those show who have cost something, and the dispatch opens with what can be done to it', async () => {
  const { phoneOf, clientOf, add } = meet()
  // Twelve people: 2001 and then 2101 to 2111. The one cost belongs to the last of them, so it is
  // missed if only the first few are looked at.
  const party = ['2001', ...Array.from({ length: 11 }, (_, at) => String(2101 + at))]
  const travelApplyUsers = party.map((userId) => ({ userId })) as never
  const cost = {
    typeId: 2,
    applyId: '1',
    costType: '打车',
    startDate: pastDays.startDate,
    totalAmount: 40,
  } as const
  await add({
    applications: [{ ...trip('1', '管线巡检'), applyType: 3, state: 1, travelApplyUsers }],
    orders: [{ ...cost, replaceUserId: party.at(-1) }],
  })
  await set(await clientOf('lilan'), { IS_ORDER_SCREEN_SHOT_CONTROL: 'false' })
  const page = await phoneOf('lilan')
  await openWizard(page)
  await onTop(page).getByRole('tab', { name: '派工' }).tap()
  await tick(page, '管线巡检')
  await goOn(page)
  await sees(page, '一键截图')
  await goOn(page)
  await sees(page, '推单（￥40.00）')
  await onTop(page).getByText('打车').waitFor()
  await goOn(page)
  // The cost must be named in the sheet as well as in the preview. The sheet is then closed, so
  // nothing is handed over.
  await sheet(page).getByText('打车').waitFor()
  await sheet(page).getByRole('button', { name: '取消' }).tap()
  await onTop(page).getByRole('button', { name: '管线巡检' }).tap()
  await sees(page, '申请变更')
})

test('a dispatch that is given up on the way is handed over no more, whichever step it was opened from', async () => {
  const { phoneOf, clientOf, add } = meet()
  const dispatch = (id: string, reason: string) => ({ ...trip(id, reason), applyType: 3, state: 1 as const })
  const cancelled = { typeId: 0, orderStatus: '30000' } as const
  // Only the third dispatch has an amount, 40, so the sum at the end tells whether either of the
  // others is still counted.
  await add({
    applications: [dispatch('1', '管线巡检'), dispatch('2', '泵站检修'), dispatch('3', '阀门更换')],
    orders: [{ ...cancelled, applyId: '1' }, { ...cancelled, applyId: '2' }, train('3', 40)],
  })
  await set(await clientOf('lilan'), { IS_ORDER_SCREEN_SHOT_CONTROL: 'false' })
  const page = await phoneOf('lilan')
  await openWizard(page)
  await onTop(page).getByRole('tab', { name: '派工' }).tap()
  // Works from any step that shows the dispatch as a button, and ends at the list.
  const giveUp = async (reason: string) => {
    await onTop(page).getByRole('button', { name: reason }).tap()
    // Nobody has taken pictures of it.
    await readMessage(page, '否')
    await tap(page, '取消出差')
    await readMessage(page)
    // The dispatch that stays is awaited first. A box counts as hidden when the list hasn't loaded
    // yet, so without this the next line could pass too early.
    await onTop(page).getByRole('checkbox', { name: '阀门更换' }).waitFor()
    await onTop(page).getByRole('checkbox', { name: reason }).waitFor({ state: 'hidden' })
  }
  for (const reason of ['管线巡检', '阀门更换']) await tick(page, reason)
  await giveUp('管线巡检')
  await tick(page, '泵站检修')
  await goOn(page)
  await sees(page, '一键截图')
  // The same once more, but from the step of the pictures and not from the list.
  await giveUp('泵站检修')
  // Has to be ticked anew, as the wizard started over. It alone makes up the 40.
  await tick(page, '阀门更换')
  await goOn(page)
  await sees(page, '一键截图')
  await goOn(page)
  await sees(page, '推单（￥40.00）')
})

test('rides go with their whole application, and by the hour', async () => {
  const { phoneOf, clientOf, add } = meet()
  const ride = { ...trip('1', '拜访客户'), applyType: 1, startTime: '08:00', endTime: '18:30' }
  const car = { typeId: 7, applyId: '1', startDate: pastDays.startDate } as const
  await add({
    applications: [ride],
    orders: [
      { ...car, totalAmount: 35.55 },
      { ...car, totalAmount: 0.1 },
    ],
  })
  await set(await clientOf('lilan'), { IS_ORDER_SCREEN_SHOT_CONTROL: 'false' })
  const page = await phoneOf('lilan')
  await openWizard(page)
  await onTop(page).getByRole('tab', { name: '用车申请' }).tap()
  await sees(page, '18:30')
  await tick(page, '拜访客户')
  await goOn(page)
  await sees(page, '一键截图')
  await goOn(page)
  await sees(page, '推单（￥35.65）')
  await goOn(page)
  await confirmTo(page, '研发报账岗')
  await sees(page, '请稍后查看推单结果')
  await demand(page, 'reimbursement', { done: true })
  expect(await pushed(await clientOf('lilan'))).toMatchObject([{ applyId: '1', totalAmount: 35.65 }])
})
