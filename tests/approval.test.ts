/*
 * Tests how a bill is decided by its approvers, above all when something changes or fails between
 * reading and deciding. submitTrip or meeting.add puts a bill there, openToDoList brings an
 * approver to the waiting list, and openFirstBill opens the top card. Meanwhile a client of the
 * maker cancels, changes or replaces the bill behind the page, or demanded faults hold back part
 * of what the page reads. The common pattern is that a first 同意 is stopped with a message, the
 * page shows the present content, and a second 同意 goes through.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { cancelled, changed, handedIn } from '../sandbox/test-applications'
import { dayFromNow } from '../sandbox/state/clock'
import { decision } from '../sandbox/test-client'
import { usePhone } from './phone'
import { demandFaults, onTop, pull, readMessage, sees, tap } from './steps'
import { startTrip } from './trip-form'

const { meet } = usePhone('terse')
const DETAILS = '/src/pages/package-travel/apply-order-details/apply-order-details'
type Meeting = ReturnType<typeof meet>

/** 李岚 has applied for a trip that 王建业 and then 周青 have to agree to. */
async function submitTrip({ add, clientOf }: Meeting, special = {}): Promise<() => Promise<number>> {
  const { applications } = await add({ applications: [{ state: 2, ...special }] })
  const { id } = applications[0]!
  const maker = await clientOf('lilan')
  // What is returned reads the state anew at every call, so a test can hold it from the start and
  // ask once the decisions are made.
  return async () => (await maker.post('/travel/travelApply/getTravelApply', { id })).data.state
}

/**
 * The page stops at the waiting list. A time is passed where the test depends on the clock, as the
 * one that moves it forward does.
 */
async function openToDoList({ phoneOf }: Meeting, account: string, time?: string): Promise<Page> {
  const page = await phoneOf(account, time)
  await tap(page, '我的')
  await page.getByRole('button', { name: /审批单/ }).tap()
  return page
}

/**
 * Takes the card on top, so it suits tests in which a single bill waits for this person.
 */
const openFirstBill = (page: Page) => onTop(page).locator('button.card').first().tap()

test('a trip is applied for, sent to the chosen approver, agreed to by both, and in effect', async () => {
  const meeting = meet()
  const maker = await meeting.phoneOf('lilan')
  await startTrip(maker)
  await tap(maker, '提交')
  await tap(maker, '确定')
  await sees(maker, '选择审批人')
  await onTop(maker).getByRole('radio', { name: '王建业' }).tap()
  await onTop(maker).getByRole('button', { name: '确认', exact: true }).tap()
  await sees(maker, '提交成功')

  for (const approver of ['wangjianye', 'zhouqing']) {
    const page = await openToDoList(meeting, approver)
    await sees(page, '客户现场实施')
    await openFirstBill(page)
    await tap(page, '同意')
    // 王建业 still has to confirm who decides next; after 周青 nobody follows, so there is nothing left
    // to confirm.
    if (approver === 'wangjianye') await tap(page, '确认')
    await sees(page, '操作成功')
    await sees(page, '没有等您审批的单据')
    await tap(page, '历史审批')
    // The same bill reads differently in the two histories: it is still under way after the first
    // agreement, and in effect after the second.
    await sees(page, approver === 'wangjianye' ? '审核中' : '已生效')
  }
})

test('two approvers agree, the first chooses the second, and nobody is asked twice', async () => {
  const meeting = meet()
  // openBookFlight is what brings up the extra question about booking without another approval.
  // The steps below count on that dialog.
  const readState = await submitTrip(meeting, { openBookFlight: 1 })
  const first = await openToDoList(meeting, 'wangjianye')
  await openFirstBill(first)
  await sees(first, '审批记录')
  // Kept for later: this address was made while the bill still waited for 王建业.
  const address = first.url()

  // Staff who will book flights on their own are named first.
  await tap(first, '同意')
  await sees(first, '无需再次审批')
  await first.getByRole('dialog').getByRole('button', { name: '取消', exact: true }).tap()
  await tap(first, '同意')
  await first.getByRole('dialog').getByRole('button', { name: '确定', exact: true }).tap()

  // Going back from the choice decides nothing, and the button works again.
  await sees(first, '选择审批人')
  await onTop(first).getByRole('button', { name: '取消', exact: true }).tap()
  await tap(first, '同意')
  await first.getByRole('dialog').getByRole('button', { name: '确定', exact: true }).tap()
  await onTop(first).getByRole('radio', { name: '周青' }).tap()
  await tap(first, '确认')
  await sees(first, '操作成功')
  await sees(first, '没有等您审批的单据')

  // The old address still says that this person approves; the platform knows better.
  await first.goto(address)
  await first.reload()
  await sees(first, '审批记录')
  // The records are on show by now, so a count of zero is not just a page that hasn't loaded yet.
  expect(await first.getByRole('button', { name: '同意', exact: true }).count()).toBe(0)

  const second = await openToDoList(meeting, 'zhouqing')
  await openFirstBill(second)
  await tap(second, '同意')
  await second.getByRole('dialog').getByRole('button', { name: '确定', exact: true }).tap()
  await sees(second, '操作成功')
  // State 1 is a trip in effect; it was handed in with state 2.
  expect(await readState()).toBe(1)
})

test('a rejection needs a reason; a lost answer is told, and the bill shows what became of it', async () => {
  const meeting = meet()
  const readState = await submitTrip(meeting)
  const page = await openToDoList(meeting, 'wangjianye')
  await openFirstBill(page)
  await tap(page, '驳回')
  await tap(page, '确定')
  expect(await readMessage(page)).toBe('请输入审批意见')
  await page.getByRole('dialog').getByRole('textbox').fill('预算已用完')
  // The rejection arrives, but its answer doesn't. The page can't report success, so it has to
  // read the bill again and find that it is already decided.
  await demandFaults(page, { kind: 'lostAnswer', path: 'travelApply/aprvBill' })
  await tap(page, '确定')
  await sees(page, '该单据已处理')
  await sees(page, '预算已用完')
  await page.getByRole('button', { name: '同意', exact: true }).waitFor({ state: 'detached' })
  // State 3 is the rejected trip, which proves that the platform took the decision although the
  // page heard nothing.
  expect(await readState()).toBe(3)
  const maker = await meeting.phoneOf('lilan')
  await tap(maker, '点开查看驳回原因')
  await sees(maker, '预算已用完')
})

test('nobody agrees to another trip than the one that was read', async () => {
  const meeting = meet()
  const { applications } = await meeting.add({ applications: [{ state: 2, endCity: '上海' }] })
  const [application] = applications
  const page = await openToDoList(meeting, 'wangjianye', '2026-05-10T10:00+08:00')
  await openFirstBill(page)
  await sees(page, '审批记录')
  const maker = await meeting.clientOf('lilan')
  // Stands for a maker who withdraws the bill and hands it in again while the approver has it
  // open. A new city or new files make the content differ from what was read.
  const replace = async (endCity: string, pictureData: string[] = []) => {
    await maker.post('/travel/travelApply/cancelBill', cancelled(application!))
    const again = { ...handedIn(application!), endCity, pictureData }
    await maker.post('/travel/travelApply/submitTravelBill', again)
  }
  await replace('广州')
  await tap(page, '同意')
  expect(await readMessage(page)).toContain('单据内容已变更')
  await sees(page, '广州')

  // It has been read anew, but the page still waits for something else.
  await replace('杭州')
  await demandFaults(page, { kind: 'slow', ms: 5000, path: 'getWaitApproverList', times: 1 })
  // The wait for the answer is set up before the pull, so a fast answer can't be missed. Once it
  // is there the content has been read again, while the list of approvers is still held back for 5
  // seconds: 同意 then meets a page that is only half done.
  await Promise.all([page.waitForResponse(/getTravelTypeByApply/), pull(page, 0, 200)])
  await tap(page, '同意')
  expect(await readMessage(page)).toContain('单据内容已变更')
  await sees(page, '杭州')

  await tap(page, '同意')
  await sees(page, '选择审批人')
  // Replaced while the choice of the next approver stands open: the content has to be checked
  // again at 确认, not just at the first tap.
  await replace('深圳')
  // Moves the page's clock on by two minutes, so that what was read before the choice is no longer
  // fresh.
  await page.clock.fastForward('02:00')
  await tap(page, '确认')
  expect(await readMessage(page)).toContain('单据内容已变更')
  await sees(page, '深圳')

  // The city stays 深圳 and just the file is new, so a comparison of the trip's own fields would not
  // notice this one.
  await replace('深圳', ['data:application/pdf;base64,JVBERg=='])
  await tap(page, '同意')
  expect(await readMessage(page)).toContain('单据内容已变更')
  await sees(page, '附件1.pdf')
  await tap(page, '同意')
  await tap(page, '确认')
  await sees(page, '操作成功')
})

test('nobody agrees to a trip whose files never showed', async () => {
  const meeting = meet()
  const { applications } = await meeting.add({ applications: [{ state: 5 }] })
  const maker = await meeting.clientOf('lilan')
  const pictureData = ['data:application/pdf;base64,JVBERg==']
  await maker.post('/travel/travelApply/submitTravelBill', { ...handedIn(applications[0]!), pictureData })
  const page = await openToDoList(meeting, 'wangjianye')
  // No times is given, so the files stay refused until the faults are lifted. A retry within 同意
  // fails as well and must not let the bill through.
  await demandFaults(page, { kind: 'refused', path: 'queryAttachmentImage' })
  await openFirstBill(page)
  await sees(page, '附件加载失败')
  await tap(page, '同意')
  expect(await readMessage(page)).toContain('附件加载失败')
  await sees(page, '附件加载失败')
  await demandFaults(page)
  // This tap loads the files but agrees to nothing, since nobody has seen them yet. The next one,
  // with 附件1.pdf on show, goes on to the choice of the approver.
  await tap(page, '同意')
  expect(await readMessage(page)).toContain('附件刚刚加载完成')
  await sees(page, '附件1.pdf')
  await tap(page, '同意')
  await tap(page, '确认')
  await sees(page, '操作成功')
})

test('a trip is read without its type and the list of what waits: only 同意 needs the one, and 驳回 not even the files', async () => {
  const meeting = meet()
  await meeting.add({ applications: [{ state: 2 }] })
  const page = await openToDoList(meeting, 'wangjianye')
  await openFirstBill(page)
  await sees(page, '审批记录')
  // Without this list the page doesn't know whether the person may decide. It still shows the
  // bill, with a button to load the rest in place of the verdicts.
  await demandFaults(page, { kind: 'refused', path: 'getWaitApproverList' })
  await page.reload()
  await tap(page, '审批操作加载失败，重新加载')
  await sees(page, '审批记录')
  // This takes the place of the fault before, so the list is readable again and 同意 appears; what
  // is missing now is the trip's type, and that stops 同意 alone.
  await demandFaults(page, { kind: 'refused', path: 'getTravelTypeByApply' })
  await tap(page, '审批操作加载失败，重新加载')
  await page.reload()
  await tap(page, '同意')
  expect(await readMessage(page)).toContain('出差类别加载失败')

  // Even with the files refused, a rejection goes through: it needs an opinion, not a full reading
  // of the bill.
  await demandFaults(page, { kind: 'refused', path: 'queryAttachmentImage' })
  await tap(page, '驳回')
  await page.getByRole('dialog').getByRole('textbox').fill('预算已用完')
  await tap(page, '确定')
  await sees(page, '操作成功')
})

// A row holds the verdict, a word for the title, what to add, and the path that cancels it. Both
// verdicts are tried on a trip, and 同意 on an order as well.
test.each<[string, string, Parameters<Meeting['add']>[0], string]>([
  ['同意', 'a trip', { applications: [{ state: 2 }] }, '/travel/travelApply/cancelBill'],
  ['驳回', 'a trip', { applications: [{ state: 2 }] }, '/travel/travelApply/cancelBill'],
  [
    '同意',
    'an order',
    { orders: [{ orderStatus: '20000', aprvStatus: 2 }] },
    '/travel/flightOrder/cancelFlightOrder',
  ],
])('%s: %s that was cancelled meanwhile is decided by nobody', async (verdict, _, bill, cancelling) => {
  const meeting = meet()
  const { applications, orders } = await meeting.add(bill)
  const page = await openToDoList(meeting, 'wangjianye')
  await openFirstBill(page)
  await sees(page, '审批记录')
  const maker = await meeting.clientOf('lilan')
  const [application] = applications
  // The two paths take different bodies: a trip is cancelled with the whole application made over
  // by cancelled, an order by its id.
  await maker.post(cancelling, application ? cancelled(application) : { id: orders[0]!.id })
  await tap(page, verdict)
  expect(await readMessage(page)).toContain('已取消或已处理')
  await page.getByRole('button', { name: '同意', exact: true }).waitFor({ state: 'detached' })
  await onTop(page).getByRole('button', { name: '返回' }).tap()
  await sees(page, '没有等您审批的单据')
})

test('a flight that leaves while its page stands open is closed, and nobody chooses who decides next', async () => {
  const meeting = meet()
  // The flight left yesterday, yet the order still waits for approval, as it would on a page left
  // open overnight.
  await meeting.add({ orders: [{ orderStatus: '20000', aprvStatus: 2, startDate: dayFromNow(-1) }] })
  const page = await openToDoList(meeting, 'wangjianye')
  // Read without this answer, it shows as if it hadn't left yet.
  await demandFaults(page, { kind: 'lostRequest', path: 'closeNoTicketOrExpireBill' })
  await openFirstBill(page)
  await sees(page, '审批记录')
  // From here on the platform can answer again, so 同意 learns that the flight has gone and closes
  // the bill instead of asking who decides next.
  await demandFaults(page)
  await tap(page, '同意')
  expect(await readMessage(page)).toContain('航班已起飞')
  await sees(page, '没有等您审批的单据')
  // The list is back on show, and no question may be left lying over it.
  expect(await page.getByRole('alertdialog').count()).toBe(0)
})

test('nobody agrees to a change before its page says what was changed', async () => {
  const meeting = meet()
  const { applications } = await meeting.add({ applications: [{}] })
  const maker = await meeting.clientOf('lilan')
  const change = changed(applications[0]!, { endCity: '苏州' })
  await maker.post('/travel/travelApply/updateTravelApply', change)
  const page = await openToDoList(meeting, 'wangjianye')
  // The record of changes comes 6 seconds late, so the tap on 同意 falls into the time when the page
  // can't yet say what was changed.
  await demandFaults(page, { kind: 'slow', ms: 6000, path: 'getChangeLog', times: 1 })
  await openFirstBill(page)
  await tap(page, '同意')
  expect(await readMessage(page)).toContain('单据内容刚刚加载完成')
  await sees(page, '上海 变更为 苏州')
  // The first tap was answered with the news that the content had just loaded. This one comes
  // after 上海 变更为 苏州 was there to read, and leads on.
  await tap(page, '同意')
  await sees(page, '选择审批人')
})

test('a change is rejected only once the approver knows that the opinion stays behind', async () => {
  const meeting = meet()
  const { applications } = await meeting.add({ applications: [{}] })
  const { id } = applications[0]!
  const maker = await meeting.clientOf('lilan')
  const change = changed(applications[0]!, { endCity: '苏州' })
  await maker.post('/travel/travelApply/updateTravelApply', change)
  const page = await openToDoList(meeting, 'wangjianye')
  await openFirstBill(page)
  await onTop(page).getByRole('textbox', { name: '审批意见' }).fill('预算已用完')
  await tap(page, '驳回')
  // The opinion was typed on the page itself, so the person could expect it to reach the maker.
  // The warning comes before the decision is sent.
  expect(await readMessage(page)).toContain('审批意见不会转达')
  await sees(page, '操作成功')
  const { state, endCity } = (await maker.post('/travel/travelApply/getTravelApply', { id })).data
  // A rejected change leaves the trip as it was before: in effect, state 1, and still to 上海.
  expect([state, endCity]).toEqual([1, '上海'])
})

test('a change that the platform doesn’t list is known by its reason, and asked for again', async () => {
  const meeting = meet()
  const { applications } = await meeting.add({ applications: [{}] })
  const maker = await meeting.clientOf('lilan')
  const change = changed(applications[0]!, { endCity: '苏州', changeReason: '改在苏州验收' })
  await maker.post('/travel/travelApply/updateTravelApply', change)
  const page = await openToDoList(meeting, 'wangjianye')
  // While the record is refused the page falls back on the reason of the change, 改在苏州验收. After two
  // refusals the reload by hand gets the real list.
  await demandFaults(page, { kind: 'refused', path: 'getChangeLog', times: 2 })
  await openFirstBill(page)
  await sees(page, '变更记录加载失败')
  await sees(page, '改在苏州验收')
  await tap(page, '重新加载')
  await sees(page, '上海 变更为 苏州')
})

test('whoever approves an order reads its application, and does nothing else with it', async () => {
  const meeting = meet()
  await meeting.add({
    applications: [{ id: '1', reason: '客户验收' }],
    orders: [{ applyId: '1', orderStatus: '20000', aprvStatus: 2, startDate: dayFromNow(5) }],
  })
  const page = await openToDoList(meeting, 'wangjianye')
  await openFirstBill(page)
  await tap(page, '客户验收')
  await sees(page, '李岚的订单')
  // The application is opened here by its approver from within an order, so its bottom bar must
  // offer nothing to tap. The order list of 李岚 is awaited first, because count() doesn't wait.
  expect(await onTop(page).locator('.frame-bottom button').count()).toBe(0)
})

test('a change is agreed to where the trip was approved without a budget', async () => {
  const meeting = meet()
  const { applications } = await meeting.add({ applications: [{ travelTypeId: '3007', travelType: '展会' }] })
  const maker = await meeting.clientOf('lilan')
  const change = changed(applications[0]!, { endCity: '苏州' })
  await maker.post('/travel/travelApply/updateTravelApply', change)
  const page = await openToDoList(meeting, 'wangjianye')
  await openFirstBill(page)
  await tap(page, '同意')
  // No choice of a budget comes between the two taps: 同意 leads straight to confirming the next
  // approver.
  await tap(page, '确认')
  await sees(page, '操作成功')
  await sees(page, '没有等您审批的单据')
})

test('a change that took effect meanwhile is not shown as withdrawn', async () => {
  const meeting = meet()
  const { applications } = await meeting.add({ applications: [{}] })
  const { id } = applications[0]!
  const maker = await meeting.clientOf('lilan')
  const change = changed(applications[0]!, { endCity: '苏州' })
  await maker.post('/travel/travelApply/updateTravelApply', change)
  const page = await meeting.phoneOf('lilan')
  await page.evaluate((to) => (location.hash = to), `#${DETAILS}?applyId=${id}`)
  // The question whether to withdraw stays open while both approvers agree below. It is answered
  // only after the change has taken effect.
  await tap(page, '撤回变更')
  // The order of the pairs matters: 王建业 decides first, and his agreement is what lets 周青 decide.
  for (const [account, aprvUser] of [
    ['wangjianye', '2002'],
    ['zhouqing', '2003'],
  ] as const) {
    const agreement = decision({ billId: id, billTypeID: '10001', aprvUser })
    await (await meeting.clientOf(account)).post('/travel/travelApply/aprvBill', agreement)
  }
  expect(await readMessage(page)).toContain('撤回变更')
  // The answer came too late, so the page has to refuse the withdrawal and show the trip as it now
  // is: in effect, and to 苏州 instead of 上海.
  await sees(page, '不可撤回')
  await sees(page, '已生效')
  await sees(page, '北京 → 苏州')
})

test('a trip of two departments waits twice for whoever decides for both: each card says for which', async () => {
  const meeting = meet()
  const share = (costCenterId: string, costCenterName: string, percent: number) => ({
    costCenterId,
    costCenterName,
    percent,
    travelApplyId: '',
  })
  // One trip gives two cards for the same person, told apart by department and share: 研发中心 60% and
  // 市场部 40%.
  await submitTrip(meeting, {
    isCostShare: true,
    travelApplyDetail: [share('100101', '研发中心', 60), share('100102', '市场部', 40)],
  })
  const page = await openToDoList(meeting, 'wangjianye')
  const cards = onTop(page).locator('button.card')
  await cards.filter({ hasText: '研发中心 60%' }).waitFor()
  // Away from the menu's entry: a second tap there would count as the double of the first.
  await cards.getByText('市场部 40%').tap()
  await tap(page, '同意')
  await sees(page, '操作成功')
  // Agreeing for 市场部 removes that card alone. The one of 研发中心 has to stay, because its step is
  // still undecided.
  await cards.filter({ hasText: '市场部 40%' }).waitFor({ state: 'detached' })
  await cards.filter({ hasText: '研发中心' }).waitFor()
})
