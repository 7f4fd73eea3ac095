/*
 * Puts orders and applications into the sandbox and checks how the trips tab and the home page
 * tell of them, to the traveller and to a follower. A trip's place depends on the current day in
 * China, so days are counted with dayFromNow, and two tests set the phone's clock themselves.
 * Faults and held requests are put in place before the reload that makes the app ask again, since
 * it may otherwise show what it already has.
 */
import { expect, test } from 'vitest'
import { dayFromNow } from '../sandbox/state/clock'
import { orderKind } from '../sandbox/state/orders'
import { usePhone } from './phone'
import { demand, demandFaults, goOn, onTop, order, readMessage, sees, tap } from './steps'
import { takeSeat } from './ticket-form'

const { meet } = usePhone('generous')
/**
 * The second argument is passed over with undefined to reach the third, the phone's time zone.
 */
const inLosAngeles = usePhone('terse', undefined, 'America/Los_Angeles')
const { hotel, train } = orderKind

test('trips are found by their day, when they are over, and by whoever follows their traveller', async () => {
  const { phoneOf, add } = meet()
  const lastDay = dayFromNow(4)
  const hours = { hourRoomStartTime: '10:00', hourRoomEndTime: '14:00' }
  // A room by the hour, from 10:00 to 14:00, which its card has to show as one room for four
  // hours: 1间4时.
  const hourRoom = { typeId: hotel, hotelRoomType: 1, ...hours } as const
  await add({
    applications: [{ id: '88', state: 1, endCity: '西安' }],
    orders: [
      { startDate: dayFromNow(2), aCityName: '西安', applyId: '88' },
      { startDate: lastDay, aCityName: '成都', orderData: '{' },
      { typeId: hotel, startDate: lastDay, endDate: dayFromNow(6), aCityName: '成都', hotelName: '江畔酒店' },
      { ...hourRoom, startDate: lastDay, endDate: lastDay, aCityName: '成都', hotelName: '站前酒店' },
      { typeId: train, startDate: dayFromNow(-20), aCityName: '杭州', totalAmount: 553 },
    ],
    followed: { 2002: ['2001'] },
  })
  const page = await phoneOf('lilan')
  const card = (text: string) => onTop(page).locator('.trip-card').filter({ hasText: text })

  // The fault is lifted before the reload button is tapped, so that the second try can go through.
  await demandFaults(page, { kind: 'lostRequest', path: 'getUserTripPage' })
  // Else the tab shows what the home has had.
  await page.reload()
  await page.locator('.tab').filter({ hasText: '行程' }).tap()
  await sees(page, '重新加载')
  await demandFaults(page)
  await tap(page, '重新加载')
  await card('西安').getByText('℃').first().waitFor()
  // Its record is damaged.
  await card('成都').first().waitFor()

  // A trip knows less of its order than this needs.
  await card('西安').getByRole('button', { name: '更多' }).tap()
  await card('西安').getByRole('button', { name: '订返程' }).tap()
  await sees(page, '机票预订')
  await onTop(page).getByText('西安').waitFor()
  await tap(page, '返回')

  await tap(page, '全部行程')
  await page.locator('.has-trip').last().tap()
  // This card is awaited first because count() does not wait: read too early, it would give 0 for
  // 西安 before the chosen day is shown.
  await card('江畔酒店').getByRole('button', { name: '我要退订' }).waitFor()
  expect(await card('西安').count()).toBe(0)
  await card('站前酒店').getByText('1间4时').waitFor()

  await tap(page, '历史行程')
  await card('杭州').getByText('553').waitFor()
  // The one order in the past is a train, so narrowing the history to hotels leaves it empty.
  await tap(page, '全部分类')
  await page.getByRole('radio', { name: '酒店' }).tap()
  await sees(page, '暂无行程安排')

  const follower = await phoneOf('wangjianye')
  await follower.locator('.tab').filter({ hasText: '行程' }).tap()
  // Four of the five orders lie ahead; the train of 20 days ago is not counted.
  await follower.getByText('李岚有4条待出行的行程').tap()
  await onTop(follower).getByText('江畔酒店').waitFor()
  // A follower sees the same hotel as its traveller but gets no button to cancel it. The order's
  // details, opened next, offer none of the buttons that begin with 我要 either.
  expect(await onTop(follower).getByRole('button', { name: '我要退订' }).count()).toBe(0)
  await onTop(follower).locator('.trip-card').filter({ hasText: '西安' }).locator('.trip-facts').tap()
  await sees(follower, '订单详情')
  await onTop(follower).getByText('已出票').waitFor()
  expect(await onTop(follower).getByRole('button', { name: /^我要/ }).count()).toBe(0)
  await tap(follower, '返回')

  await demandFaults(follower, { kind: 'lostRequest', path: 'getLeaderTripSummary' })
  await follower.reload()
  await sees(follower, '重新加载')
  await tap(follower, '返回')
  await tap(follower, '全部行程')
  await demandFaults(follower)
  await tap(follower, '历史行程')
  await onTop(follower).getByRole('tab', { name: '李岚' }).tap()
  await onTop(follower).getByText('杭州').first().waitFor()
})

test('trips that were asked for before an order changed are asked for anew', async () => {
  const { phoneOf, add } = meet()
  await add({ orders: [{ aCityName: '上海', orderStatus: '20000', aprvStatus: 2 }] })
  const page = await phoneOf('lilan')
  // The handler never settles, so the first request stays open for good, while `times: 1` lets
  // later ones through. The order is cancelled meanwhile; a tab that kept waiting for the first
  // answer would never come out empty.
  await page.route('**/getUserTripPage', () => new Promise(() => {}), { times: 1 })
  await page.reload()
  await tap(page, '我的')
  await tap(page, '机票订单')
  await tap(page, '取消订单')
  await readMessage(page, '确定取消')
  await sees(page, '已取消')
  await tap(page, '返回')
  await page.locator('.tab').filter({ hasText: '行程' }).tap()
  await sees(page, '暂无行程安排')
})

test('an app that is left open over night tells the new day', async () => {
  const { phoneOf, add } = meet()
  const [today, tomorrow] = [dayFromNow(0), dayFromNow(1)]
  const times = { takeoffTime: '21:00', landingTime: '23:50' }
  await add({ orders: [{ typeId: train, startDate: tomorrow, aCityName: '西安', ...times }] })
  // One minute before midnight in China. The fast-forward of 01:00 below means one minute, not one
  // hour, and so just reaches the new day.
  const page = await phoneOf('lilan', `${today}T23:59+08:00`)
  const next = page.getByRole('button', { name: /北京 → 西安/ }).first()
  await next.getByText(/明天 \d/).waitFor()
  await page.locator('.tab').filter({ hasText: '行程' }).tap()
  await onTop(page).locator('.trip-date', { hasText: '明天' }).waitFor()
  await page.clock.fastForward('01:00')
  await onTop(page).locator('.trip-date', { hasText: '今天' }).waitFor()
  await page.locator('.tab').filter({ hasText: '首页' }).tap()
  // `next` is a locator and is looked up anew here, so it finds the home page's button after the
  // change of tabs. The digit in the pattern asks for a time right behind the day.
  await next.getByText(/今天 \d/).waitFor()
})

test('on a phone in Los Angeles the days of a trip in China are those of China', async () => {
  const { phoneOf, add } = inLosAngeles.meet()
  const [today, tomorrow] = [dayFromNow(0), dayFromNow(1)]
  const trip = {
    state: 1,
    startCity: '北京',
    endCity: '上海',
    startDate: tomorrow,
    reason: '客户验收',
  } as const
  await add({ applications: [{ ...trip, endDate: dayFromNow(3) }] })
  // There it is still yesterday.
  const page = await phoneOf('lilan', `${today}T08:00+08:00`)
  await demand(page, 'trains', { verifyMode: '0' })
  await page.getByText('火车预订').tap()
  await sees(page, '客户验收')
  await tap(page, '确定')
  await onTop(page).locator('[name=date]').tap()
  // 08:00 in China is 00:00 UTC, which is 16:00 or 17:00 of the day before in Los Angeles. A
  // calendar that went by the phone's own zone would put 今天 one day too early.
  await page.locator(`[data-day="${today}"]`, { hasText: '今天' }).waitFor()
  await page.locator(`[data-day="${tomorrow}"]`).tap()
  await tap(page, '查询')
  await takeSeat(page, '二等座')
  await order(page)
  await sees(page, '预订成功')
  await goOn(page)
  // The list ends with today's orders.
  await onTop(page)
    .getByText(/北京南? → 上海/)
    .waitFor()
  // The ticket is issued before the way back to the home page, where the trip is then expected
  // under 明天.
  await demand(page, 'trains', { issue: true })
  await tap(page, '返回')
  await page.getByRole('button', { name: /北京 → 上海 明天 \d/ }).waitFor()
})
