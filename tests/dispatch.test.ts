/*
 * Plays through on-site dispatches as people meet them on their phones: being sent, clocking in,
 * adding a forgotten clock-in, changing the dispatch and giving it up. A test lays down its
 * applications, clock-ins and orders through the meeting, then opens a phone and works on what is
 * visible there. Faults are demanded just before the tap whose requests they should hit, and a
 * later demand replaces the earlier one, an empty one ending them all. Counts are read at once and
 * don't wait, so something visible is awaited before them.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { usePhone } from './phone'
import { agree, demandFaults, onTop, openPage, readMessage, sees, setParameters, tap } from './steps'
import { chooseCity, formRow } from './trip-form'

const { meet } = usePhone('terse')
type Meeting = ReturnType<typeof meet>

/** In the platform's time zone, so many days from now. */
const today = (days = 0): string =>
  new Date(Date.now() + (8 + 24 * days) * 3_600_000).toISOString().slice(0, 10)

/**
 * Both settings belong to the browser context, so they must be made before the clock-in sheet asks
 * where the phone is. Without the permission the browser would refuse to tell the position.
 */
async function standInBeijing(page: Page): Promise<void> {
  await page.context().grantPermissions(['geolocation'])
  await page.context().setGeolocation({ latitude: 39.9, longitude: 116.4 })
}

/** The id of a dispatch that somebody has clocked in for on the whole of that day, which was its first. */
async function addClockedIn({ add }: Meeting, day: string): Promise<string> {
  // The application goes in first because the clock-ins need the id that comes back.
  const { applications } = await add({ applications: [{ applyType: 3, startDate: day }] })
  const applyId = applications[0]!.id
  // Two times make the day whole: '08:30' becomes that day at 08:30:00, '17:40' the same day at
  // 17:40:00.
  await add({ clockIns: ['08:30', '17:40'].map((time) => ({ applyId, replenishTime: `${day} ${time}:00` })) })
  return applyId
}

/**
 * The position is set before the first tap, so it holds for whatever the pages ask later. The last
 * wait makes sure the list of dispatches is up before a test goes on.
 */
async function openDispatches(meeting: Meeting): Promise<Page> {
  const page = await meeting.phoneOf('lilan')
  await standInBeijing(page)
  await tap(page, '更多')
  await tap(page, '现场派工')
  await sees(page, '查看已推单')
  return page
}

test('somebody is sent to a site, clocks in there once though the answer is lost, and adds what was forgotten', async () => {
  const meeting = meet()
  const page = await openDispatches(meeting)
  // Refused a single time, the question for the travel types must still end with the type filled
  // in, which the wait on the type's row below checks.
  await demandFaults(page, { kind: 'refused', path: 'getTravelTypeByApply', times: 1 })
  await tap(page, '新增')
  await sees(page, '研发中心')
  await formRow(page, 'tripSelectItem').filter({ hasText: '现场派工' }).waitFor()
  await formRow(page, 'reason').fill('锅炉改造')
  await chooseCity(page, 'startCity', '北京')
  await chooseCity(page, 'endCity', '大连')
  await tap(page, '提交')
  await tap(page, '确定')
  // The sheet asks who approves. The button's name is matched exactly, since a name otherwise
  // matches any button that merely contains it.
  await onTop(page).getByRole('radio', { name: '王建业' }).tap()
  await onTop(page).getByRole('button', { name: '确认', exact: true }).tap()
  await sees(page, '提交成功')
  // The two approvals are awaited one after the other, and the card is looked for at home after
  // both, when the dispatch may be clocked in for.
  await agree(await meeting.phoneOf('wangjianye'), '锅炉改造', '现场派工申请单详情')
  await agree(await meeting.phoneOf('zhouqing'), '锅炉改造', '现场派工申请单详情', false)

  await tap(page, '返回')
  // The list at home names the travellers, and no more.
  await page.reload()
  await onTop(page)
    .locator('.application-card', { hasText: '锅炉改造' })
    .getByRole('button', { name: '打卡' })
    .tap()
  await sees(page, '打卡报销记录')
  // Matched exactly, because the two characters also occur in longer names such as the heading
  // awaited just above.
  await onTop(page).getByRole('button', { name: '打卡', exact: true }).tap()
  await sees(page, '北京市')
  // Opened on the way, the sheet knows by the time of the tap that somebody has arrived.
  await page.evaluate(() => {
    // The browser itself would repeat its first answer for a minute.
    const there = { coords: { latitude: 38.91, longitude: 121.6 } } as GeolocationPosition
    // Replaces the browser's own function in this document until the next reload, and answers at
    // once with a place in the other city.
    navigator.geolocation.getCurrentPosition = (tell) => tell(there)
    // Nothing is really hidden or shown; the event alone has to make the open sheet ask for the
    // position again, turning 北京市 into 大连市.
    document.dispatchEvent(new Event('visibilitychange'))
  })
  await sees(page, '大连市')
  // The platform takes it, but nobody hears of that.
  await demandFaults(page, { kind: 'lostAnswer', path: 'submitOnsiteRecord' })
  await tap(page, '确定')
  await sees(page, '打卡成功')
  await demandFaults(page)
  // A day has room for two times. One clock-in leaves one 暂无; had the repeated request been stored
  // as well, none would be left. It is polled because the list may still be on its way.
  await expect.poll(() => onTop(page).getByText('暂无', { exact: true }).count()).toBe(1)

  await tap(page, '补卡')
  // Sent without a time on purpose: the sheet must stay open and ask for one.
  await tap(page, '确定')
  await sees(page, '请选择补卡时间')
  await page.getByRole('button', { name: /补卡时间/ }).tap()
  // The time picker lies over the sheet and both have a 确定, so the dialog is found by its name.
  await page.getByRole('dialog', { name: '选择时间' }).getByRole('button', { name: '确定' }).tap()
  await page.locator('[name="replenishLocation"]').fill('厂区东门')
  // It is recorded, but the records can't be read at once.
  await demandFaults(page, { kind: 'status', status: 500, path: 'travelOnsiteList', every: 2 })
  await page.getByRole('dialog').locator('.btn-primary').tap()
  // Looked for in the main part of the page, so it is the record that counts and not the sheet.
  await onTop(page).getByRole('main').getByText('厂区东门').waitFor()
  // Both times of the day are used now, so there is nothing left to tap. The wait above matters,
  // as this count is taken immediately.
  expect(await onTop(page).getByRole('button', { name: '打卡', exact: true }).count()).toBe(0)
})

test('a dispatch is changed and the change withdrawn; with a subsidy it can no longer be given up', async () => {
  const meeting = meet()
  const { applications } = await meeting.add({
    applications: [
      {
        applyType: 3,
        travelTypeId: '3006',
        travelType: '现场派工',
        reason: '管线巡检',
        startDate: today(-1),
        endDate: today(6),
      },
    ],
  })
  const applyId = applications[0]!.id
  // Yesterday is clocked in for in full, which earns the subsidy that matters at the end. The
  // flight leaves on day 9 while the dispatch ends on day 6, three days too late for the change to
  // pass at first.
  await meeting.add({
    clockIns: ['08:30', '17:40'].map((time) => ({ applyId, replenishTime: `${today(-1)} ${time}:00` })),
    orders: [{ typeId: 0, applyId, startDate: today(9) }],
  })
  const page = await openDispatches(meeting)
  // Fills in the form from the beginning each time, as the first attempt is abandoned before the
  // second.
  const change = async () => {
    await onTop(page).getByRole('button', { name: '申请变更', exact: true }).tap()
    await formRow(page, 'changeReason').fill('工期调整')
    await tap(page, '申请变更')
  }
  await change()
  await sees(page, '超出其可订日期范围，无法变更')
  await page.getByRole('dialog').getByRole('button', { name: '确定', exact: true }).tap()
  // A refused change must not cost the person what was typed.
  expect(await formRow(page, 'changeReason').inputValue()).toBe('工期调整')
  await page.goBack()
  // Going back with a reason typed in brings up a question, which has to be answered before the
  // page is left.
  await readMessage(page)

  // The company lets people fly home some days later.
  await setParameters(page, { APPLY_BACK_DAY_FLIGHT: '5' })
  await change()
  await tap(page, '确认')
  await sees(page, '变更申请成功')
  await onTop(page).getByRole('button', { name: '撤回变更', exact: true }).tap()
  await readMessage(page)
  // Withdrawing the change brings the dispatch back into force, not into a state of its own.
  await sees(page, '已生效')
  await onTop(page).locator('.application-facts').tap()
  expect(await readMessage(page, '否')).toBe('不存在申请单截图，立即上传？')
  // That is asked once.
  await page.reload()
  // The answer is lost once, after the platform has done the work, and the page must still report
  // the screenshot as made.
  await demandFaults(page, { kind: 'lostAnswer', path: 'takeSnapshot', times: 1 })
  await tap(page, '生成截图')
  await sees(page, '已生成申请单截图')
  await tap(page, '取消出差')
  expect(await readMessage(page)).toContain('无法取消出差')
})

test("the tap with which somebody leaves a day's amount counts, and the amount is saved", async () => {
  const meeting = meet()
  const yesterday = today(-1)
  const applyId = await addClockedIn(meeting, yesterday)
  const page = await meeting.phoneOf('lilan')
  const clockIns = '/src/pages/package-onsiteDispatch/clock-in/clock-in'
  await page.evaluate((to) => (location.hash = to), `#${clockIns}?applyId=${applyId}`)
  // Only the beginning of the label is compared, because the subsidy follows the day in it and is
  // about to change.
  await onTop(page).locator(`[aria-label^="${yesterday}"]`).tap()
  const amount = onTop(page).locator('[name=subsidyAmount]')
  await amount.fill('12')
  // Filling leaves the cursor in the field, so saving starts with the next tap. The 1500 ms keep
  // it under way long enough for the check of the disabled field, which doesn't wait.
  await demandFaults(page, { kind: 'slow', path: 'updateTravelOnsiteRecordAmount', ms: 1500 })
  await tap(page, '补助计算说明')
  expect(await amount.isDisabled()).toBe(true)
  // The same tap that left the field must also open the explanation, although the field is locked
  // meanwhile.
  await page.getByRole('dialog').waitFor()
  await sees(page, '保存成功')
  await onTop(page).locator(`[aria-label="${yesterday} 补助￥12"]`).waitFor()
})

test('a forgotten clock-in is stored once, though nobody could see that the first try had arrived', async () => {
  const { phoneOf, add } = meet()
  const yesterday = today(-1)
  const { applications } = await add({ applications: [{ applyType: 3, startDate: yesterday }] })
  const page = await phoneOf('lilan')
  await openPage(page, `package-onsiteDispatch/clock-in/clock-in?applyId=${applications[0]!.id}`)
  await onTop(page).locator(`[aria-label^="${yesterday}"]`).tap()
  // Fills in the sheet without sending it, so that faults can be set between the two.
  const tell = async () => {
    await tap(page, '补卡')
    await page.getByRole('button', { name: /补卡时间/ }).tap()
    await page.getByRole('dialog', { name: '选择时间' }).getByRole('button', { name: '确定' }).tap()
    await page.locator('[name="replenishLocation"]').fill('厂区东门')
  }
  await tell()
  // The clock-in is stored but its answer is lost, and the records can't be read either, so the
  // page has no way to find out and must say that it may have worked.
  await demandFaults(
    page,
    { kind: 'lostAnswer', path: 'submitOnsiteRecord' },
    { kind: 'status', status: 500, path: 'travelOnsiteList' },
  )
  await page.getByRole('dialog').locator('.btn-primary').tap()
  expect(await readMessage(page)).toContain('可能已经办理成功')
  await page.getByRole('dialog').getByRole('button', { name: '关闭' }).tap()
  await tell()
  await demandFaults(page)
  await page.getByRole('dialog').locator('.btn-primary').tap()
  // By now the records can be read: it stands there, and the person decides.
  expect(await readMessage(page)).toContain('可能已经办理成功')
  const stored = onTop(page).getByRole('main').getByText('厂区东门')
  // The same place was entered twice; a single line shows that the second try was held back.
  await expect.poll(() => stored.count()).toBe(1)
})

test('whoever has clocked in on another phone sees that before using up the second time of the day', async () => {
  const { phoneOf, add } = meet()
  const { applications } = await add({
    applications: [{ applyType: 3, startDate: today(), endDate: today(2) }],
  })
  const applyId = applications[0]!.id
  const page = await phoneOf('lilan')
  const clockIns = '/src/pages/package-onsiteDispatch/clock-in/clock-in'
  await page.evaluate((to) => (location.hash = to), `#${clockIns}?applyId=${applyId}`)
  const clockIn = onTop(page).getByRole('button', { name: '打卡', exact: true })
  // Once the button is there, the page has read the records without any clock-in; the one added
  // next is therefore news to it.
  await clockIn.waitFor()
  // Midnight has passed at whatever hour the test runs, so the time never lies in the future.
  await add({ clockIns: [{ applyId, replenishTime: `${today()} 00:00:00` }] })
  await clockIn.tap()
  await page.getByRole('dialog').getByText('00:00', { exact: true }).waitFor()
})

test('whoever clocks in before the list is there finds that in it, and the other days, too', async () => {
  const meeting = meet()
  const yesterday = today(-1)
  const applyId = await addClockedIn(meeting, yesterday)
  const page = await meeting.phoneOf('lilan')
  await standInBeijing(page)
  // Asked for by the page and by the sheet, it comes after the clock-in; what is asked for then is lost, later still.
  const list = 'travelOnsiteList'
  await demandFaults(
    page,
    { kind: 'slow', path: list, ms: 6000, times: 2 },
    { kind: 'slow', path: list, ms: 9000, every: 4, times: 1 },
    { kind: 'status', status: 500, path: list, every: 4, times: 1 },
  )
  // Awaited from before the page opens, or the answer could slip by. The status tells the failed
  // one from the slow ones for the same path.
  const lost = page.waitForResponse((answer) => answer.url().includes(list) && answer.status() === 500)
  await openPage(page, `package-onsiteDispatch/clock-in/clock-in?applyId=${applyId}`)
  await tap(page, '打卡')
  await sees(page, '北京市')
  await tap(page, '确定')
  await sees(page, '打卡成功')
  await onTop(page).locator(`[aria-label="${yesterday} 补助￥100"]`).waitFor()
  await lost
  // Half a second for the page to deal with the failed answer, which must not take away what is
  // already shown.
  await page.waitForTimeout(500)
  // Neither lost with the late list nor shown twice, once from the tap and once from the list.
  expect(await onTop(page).getByRole('main').getByText('北京市').count()).toBe(1)
})

test('a dispatch opens on its own page, where a message leads to that of trips', async () => {
  const meeting = meet()
  const { applications } = await meeting.add({ applications: [{ applyType: 3 }] })
  const page = await meeting.phoneOf('lilan')
  const details = '/src/pages/package-travel/apply-order-details/apply-order-details'
  // The address is that of the trips' details, but the application is of type 3, and the page must
  // end up at the details of a dispatch.
  await page.evaluate((to) => (location.hash = to), `#${details}?applyId=${applications[0]!.id}`)
  await sees(page, '现场派工申请单详情')
})

test('a dispatch whose type and clock-ins can’t be had is read, and given up only once they are there', async () => {
  const meeting = meet()
  const { applications } = await meeting.add({
    applications: [{ applyType: 3, travelTypeId: '3006', travelType: '现场派工', reason: '管线巡检' }],
  })
  await meeting.add({ orders: [{ typeId: 0, applyId: applications[0]!.id }] })
  const page = await openDispatches(meeting)
  const failing = { kind: 'status', status: 500 } as const
  const faults = ['getTravelTypeByApply', 'travelOnsiteList'].map((path) => ({ ...failing, path }))
  // Both questions fail until further notice, while the rest of the page, such as the orders, must
  // still appear.
  await demandFaults(page, ...faults)
  await onTop(page).locator('.application-facts').tap()
  await readMessage(page, '否')
  await sees(page, '李岚的订单')
  const giveUp = onTop(page).getByRole('button', { name: '取消出差' })
  const again = onTop(page).getByRole('button', { name: '重新加载' })
  expect(await giveUp.count()).toBe(0)
  // From here the clock-ins can be read and the type still can't, so one of the two reload buttons
  // has to go while giving up stays out of reach.
  await demandFaults(page, faults[0]!)
  await again.last().tap()
  await sees(page, '出差类别加载失败')
  await expect.poll(() => again.count()).toBe(1)
  expect(await giveUp.count()).toBe(0)
  await demandFaults(page)
  // Works without choosing among them, as a single button is left; a tap on several matches would
  // fail.
  await again.tap()
  await giveUp.waitFor()
})

test('whoever gives a dispatch up has nothing left to clock in for', async () => {
  const meeting = meet()
  const dispatch = { applyType: 3, startDate: today(), endDate: today(2) }
  const { applications } = await meeting.add({ applications: [dispatch] })
  const applyId = applications[0]!.id
  await meeting.add({ orders: [{ typeId: 0, applyId, orderStatus: '30000' }] })
  const page = await openDispatches(meeting)
  const clockIn = onTop(page).getByRole('button', { name: '打卡', exact: true })
  // The list waits for nothing that it can do without.
  await demandFaults(page, { kind: 'status', status: 500, path: 'getSystemParameters' })
  await page.reload()
  await clockIn.waitFor()
  await demandFaults(page)
  await clockIn.tap()
  await sees(page, '打卡报销记录')
  // The list of clock-ins must have offered the button before the dispatch is given up, or its
  // absence at the end would prove nothing.
  await clockIn.waitFor()
  await onTop(page).locator('.clock-in-of').tap()
  await readMessage(page, '否')
  await tap(page, '取消出差')
  await readMessage(page)
  await sees(page, '不再打卡')
  expect(await clockIn.count()).toBe(0)
})
