/*
 * Runs the app against a site of the vx edition, where bills are decided as tasks of a workflow
 * engine. A test makes up a platform id and hands it to its pages and clients, so that what one
 * person submits turns up with the next. The maker's side is played on a page; approvers act on
 * pages of their own through decide, or as plain clients that post to the engine. Both approvers
 * have to act in turn, 王建业 before 周青, except where the maker names 周青 directly. Tasks and
 * applications are matched by businessKey, which holds the id of the application.
 */
import { randomUUID } from 'node:crypto'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { dayFromNow } from '../sandbox/state/clock'
import { createPhone, passwordOf } from '../sandbox/test-client'
import type { WaitingBill } from '../src/api/records/approval'
import { urlTranParams } from '../src/utils/common/route-params'
import { usePhone } from './phone'
import { useSite } from './site'
import {
  chooseDearRoom,
  chooseIn,
  confirmOrder,
  demand,
  field,
  goOn,
  onTop,
  pastDays,
  readMessage,
  readSms,
  sees,
  setParameters,
  tap,
  typeLogin,
} from './steps'
import { formRow, startTrip } from './trip-form'

const phone = usePhone('generous')
/** Its bills start in the workflow engine. */
const { address } = useSite({ edition: 'vx' })

/**
 * Pages opened with the same platform id see the same bills; a fresh randomUUID keeps one test's
 * bills out of another's lists.
 */
async function open(platform: string, account: string): Promise<Page> {
  const page = await phone.open('', platform)
  await page.goto(address())
  await typeLogin(page, account, passwordOf(account))
  await tap(page, '登录')
  // A fresh phone first reads what is new.
  await tap(page, '我知道了')
  return page
}

/**
 * It takes the first card on the approver's list, so the bill that is meant has to come first
 * there. It returns right after the tap on the verdict: the caller still waits for 操作成功, or first
 * fills in the opinion that 驳回 asks for.
 */
async function decide(platform: string, account: string, verdict: string): Promise<Page> {
  const page = await open(platform, account)
  await tap(page, '我的')
  await page.getByRole('button', { name: /审批单/ }).tap()
  await onTop(page).locator('button.card').first().tap()
  await tap(page, verdict)
  return page
}

test('the workflow engine takes an application from its form to a rejection that gives the reason', async () => {
  const platform = randomUUID()
  const maker = await open(platform, 'lilan')
  await startTrip(maker)
  await tap(maker, '提交')
  await tap(maker, '确定')
  await onTop(maker).getByRole('radio', { name: '王建业' }).tap()
  await onTop(maker).getByRole('button', { name: '确认', exact: true }).tap()
  await sees(maker, '提交成功')

  await sees(await decide(platform, 'wangjianye', '同意'), '操作成功')
  // The bill reaches 周青 through the agreement of 王建业, so these two steps can't run side by side.
  const last = await decide(platform, 'zhouqing', '驳回')
  await last.getByRole('dialog').getByRole('textbox').fill('请先确认日期')
  await tap(last, '确定')
  await sees(last, '操作成功')

  // Decided bills are found by who travels.
  await tap(last, '历史审批')
  // Both buttons lie in the same place: at once it would be the second half of a double tap.
  await last.waitForTimeout(600)
  await tap(last, '搜索历史审批')
  await onTop(last).getByRole('searchbox').fill('李岚')
  await onTop(last).locator('button.card').first().tap()
  await sees(last, '请先确认日期')
})

test('its people log in by an SMS code to an account that is no telephone number', async () => {
  const page = await phone.open('', randomUUID())
  await page.goto(address())
  await tap(page, '验证码登录')
  await page.getByPlaceholder('请输入手机号或企业账号').fill('lilan')
  await tap(page, '发送验证码')
  await sees(page, '验证码已发送')
  await page.getByPlaceholder('请输入验证码').fill(await readSms(page))
  await tap(page, '登录')
  await sees(page, '李岚，')
})

test('applications that the engine has sent back are submitted anew, or ended by their maker', async () => {
  const platform = randomUUID()
  const approver = createPhone(new URL(address()).origin, platform)
  await approver.logIn('wangjianye')
  const trip = { state: 2, processDefName: 'travel.10001' } as const
  // The trips start on days 5, 12 and 19, so no two of them overlap. Their reasons differ as well,
  // because the maker's list is searched by reason further down.
  await approver.add({
    applications: [
      { ...trip, reason: '设备巡检', startDate: dayFromNow(5), endDate: dayFromNow(6) },
      { ...trip, reason: '用户回访', startDate: dayFromNow(12), endDate: dayFromNow(13) },
      {
        ...trip,
        applyType: 1,
        reason: '接送专家',
        startDate: dayFromNow(19),
        endDate: dayFromNow(19),
        startTime: '09:00',
        endTime: '12:00',
        startCity: '北京',
        endCity: '北京',
        startVillage: '公司东门',
        endVillage: '客户楼下',
        requlationName: '公务用车',
        requlationId: 'P1',
      },
    ],
  })
  const own = { cid: '1001', aprvUser: '2002' }
  const { data } = await approver.post('/travel/api/qarn/allTodoTasks', own)
  const { data: tasks } = data as {
    data: { businessKey: string; orderTitle: string; qarnTask: Record<string, string> }[]
  }
  // 2002 is the user id of 王建业. The fields of qarnTask say which step is sent back; they are
  // merged with his own, and the loop leaves all three trips with their maker.
  for (const { qarnTask } of tasks)
    await approver.post('/travel/api/qarn/rollback', { ...own, ...qarnTask, opinion: '请补充说明' })

  const maker = await open(platform, 'lilan')
  // Waiting for the reason in the field makes sure that the form has loaded this application.
  // Otherwise the remark could be typed into a form that is still being filled, or that belongs to
  // the one before.
  const reopen = async (reason: string) => {
    await maker.getByText(reason).filter({ visible: true }).first().tap()
    await expect.poll(() => formRow(maker, 'reason').inputValue()).toBe(reason)
  }
  await tap(maker, '我的')
  await maker.getByRole('button', { name: /审批单/ }).tap()
  await onTop(maker).getByText('设备巡检').waitFor()
  // Whatever step an address names, the application that shows is the one that ends.
  const [shown, other] = ['设备巡检', '用户回访'].map((reason) =>
    tasks.find((task) => task.orderTitle === reason)!,
  )
  // applyId names 设备巡检 while the task fields come from 用户回访. If 作废 went by the task, 用户回访 would
  // end here and could not be submitted again in the loop below.
  const query = new URLSearchParams({
    applyId: shown!.businessKey,
    hasStartedFlow: 'true',
    ...other!.qarnTask,
  })
  const form = '/src/pages/package-travel/travel-apply/travel-apply'
  await maker.evaluate((to) => (location.hash = to), `${form}?${query}`)
  await expect.poll(() => formRow(maker, 'reason').inputValue()).toBe('设备巡检')
  await tap(maker, '作废')
  await tap(maker, '确定')
  await sees(maker, '作废成功')
  for (const reason of ['用户回访', '接送专家']) {
    await reopen(reason)
    await formRow(maker, 'remark').fill('两位用户')
    await tap(maker, '提交')
    await tap(maker, '确定')
    await onTop(maker).getByRole('radio', { name: '王建业' }).tap()
    await onTop(maker).getByRole('button', { name: '确认', exact: true }).tap()
    await sees(maker, '提交成功')
    // The application has to leave the list before the next one is looked for, so that no tap
    // lands on a list about to change.
    await onTop(maker).getByText(reason).waitFor({ state: 'hidden' })
  }
  // Three were sent back, one of them was ended and two were submitted again, so two tasks have to
  // wait for 王建业.
  const readWaiting = async () => (await approver.post('/travel/api/qarn/allTodoTasks', own)).data.data
  // The toast of the application before may still have been in sight.
  await expect.poll(readWaiting).toHaveLength(2)
})

test('an address leads to no decision about another bill than the one that it shows', async () => {
  const platform = randomUUID()
  const client = createPhone(new URL(address()).origin, platform)
  await client.logIn('wangjianye')
  const trip = { state: 2, processDefName: 'travel.10001' } as const
  const { applications } = await client.add({
    applications: [
      { ...trip, reason: '一日往返', startDate: dayFromNow(5), endDate: dayFromNow(5) },
      { ...trip, reason: '驻场一月', startDate: dayFromNow(12), endDate: dayFromNow(41) },
    ],
  })
  const own = { cid: '1001', aprvUser: '2002' }
  const readTasks = async () =>
    ((await client.post('/travel/api/qarn/allTodoTasks', own)).data as { data: WaitingBill[] }).data
  const tasks = await readTasks()
  // add returns the applications in the order given, but the engine has its own list of tasks.
  // Matching by businessKey keeps shown on 一日往返 and other on 驻场一月, whatever order the tasks come
  // in.
  const [shown, other] = applications.map(({ id }) => tasks.find(({ businessKey }) => businessKey === id)!)

  const page = await open(platform, 'wangjianye')
  const openLink = async (taskId: unknown) => {
    // The instance is that of the other bill in both calls; only taskId changes. So the first link
    // names a step wholly foreign to the bill on show, and the second one differs from it by the
    // right task alone.
    const { processInstId } = other!.qarnTask!
    const step = { aprv: true, aprvType: '10001', uid: '2002', flowSource: 'qarn', taskId, processInstId }
    const link = { id: shown!.businessKey, ...step }
    const details = '/src/pages/package-travel/apply-order-details/apply-order-details'
    await page.evaluate((to) => (location.hash = to), `${details}?transParams=${urlTranParams(link)}`)
    await sees(page, '一日往返')
    await sees(page, '审批记录')
  }
  await openLink(other!.taskId)
  // count() looks once and doesn't wait. The zero means something because openLink has already
  // waited for 审批记录 to show.
  expect(await onTop(page).getByRole('button', { name: '同意', exact: true }).count()).toBe(0)
  await openLink(shown!.taskId)
  await tap(page, '同意')
  await sees(page, '操作成功')
  // The task of 驻场一月 must still be there: agreeing has closed the step of the bill that was read,
  // although the link carried the other one's instance.
  expect((await readTasks()).map(({ businessKey }) => businessKey)).toEqual([other!.businessKey])
})

test('where the company wants it, approvers agree before an airline gets a ticket back', async () => {
  const platform = randomUUID()
  await createPhone(new URL(address()).origin, platform).add({ orders: [{ aCityName: '上海' }] })
  const page = await open(platform, 'lilan')
  await setParameters(page, { FLIGHT_REFUND_APPROVAL_CONTROL: 'true' })
  await tap(page, '我的')
  await tap(page, '机票订单')
  await tap(page, '我要退票')
  await chooseIn(page, 'type', '非自愿退票')
  await chooseIn(page, 'reason', '航班延误或取消')
  await tap(page, '提交')
  // Nobody pays for what the airline has caused.
  expect(await readMessage(page, '确认')).not.toContain('￥')
  // The approver is chosen after the refund has been confirmed, and the refund counts as applied
  // for once this choice is confirmed too.
  await onTop(page).getByRole('radio', { name: '王建业' }).tap()
  await onTop(page).getByRole('button', { name: '确认', exact: true }).tap()
  await sees(page, '退票申请成功')
  await onTop(page).getByRole('button', { name: '查看退票', exact: true }).waitFor()

  for (const account of ['wangjianye', 'zhouqing'])
    await sees(await decide(platform, account, '同意'), '操作成功')
  // The airline's part comes last: the flights are told to issue after both approvers have agreed,
  // and the page is opened after that to show 已退票.
  await demand(page, 'flights', { issue: true })
  await onTop(page).getByRole('button', { name: '查看退票', exact: true }).tap()
  await sees(page, '已退票')
})

test('a dear room waits for whom its guest has chosen', async () => {
  const platform = randomUUID()
  const approver = createPhone(new URL(address()).origin, platform)
  const trip = { endCity: '上海', startDate: dayFromNow(5), endDate: dayFromNow(8) }
  await approver.add({ applications: [{ ...trip, reason: '客户验收' }] })
  const page = await open(platform, 'lilan')
  await chooseDearRoom(page)
  await onTop(page).locator('[name=overReason]').tap()
  await page.getByRole('radio', { name: '会议指定酒店' }).tap()
  await tap(page, '确定')
  await tap(page, '提交订单')
  await readMessage(page, '是')
  await confirmOrder(page)
  await onTop(page).getByRole('radio', { name: '周青' }).tap()
  await onTop(page).getByRole('button', { name: '确认', exact: true }).tap()
  await sees(page, '预订成功')
  // The same client now acts as 周青, whose id is 2003. One task on this list proves that the choice
  // on the page decided who is asked, with no step before it.
  await approver.logIn('zhouqing')
  const own = { cid: '1001', aprvUser: '2003' }
  expect((await approver.post('/travel/api/qarn/allTodoTasks', own)).data.data).toHaveLength(1)
})

test('the costs of a trip go to the approvers of the department that pays, and count once they have agreed', async () => {
  const platform = randomUUID()
  // The order carries applyId 1 and so belongs to the trip beside it; it also starts on the same
  // day. Its 553.5 is what the page shows as ￥553.50.
  await createPhone(new URL(address()).origin, platform).add({
    applications: [{ id: '1', reason: '客户回访', state: 4, ...pastDays }],
    orders: [{ typeId: 6, applyId: '1', startDate: pastDays.startDate, totalAmount: 553.5 }],
  })
  const page = await open(platform, 'lilan')
  await page.goto(`${address()}#/src/pages/package-cost/cost-list/cost-list`)
  await onTop(page).getByRole('radio', { name: '李岚' }).tap()
  await goOn(page)
  await sees(page, '￥553.50')
  await goOn(page)
  await field(page, 'bankAccount').fill('6222020200012345678')
  await field(page, 'bankName').fill('工商银行')
  await goOn(page)
  await onTop(page).getByRole('radio', { name: '王建业' }).tap()
  await onTop(page).getByRole('button', { name: '确认', exact: true }).tap()
  await sees(page, '提交成功')

  // The maker's page stays where it is while the two decide. The tab must then count one confirmed
  // bill, which it reaches after the second agreement.
  for (const account of ['wangjianye', 'zhouqing'])
    await sees(await decide(platform, account, '同意'), '操作成功')
  await tap(page, '查看费用确认单')
  await onTop(page).getByRole('tab', { name: '已确认（1）' }).tap()
  await sees(page, '已审核')
})
