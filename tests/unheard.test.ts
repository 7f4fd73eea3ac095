/*
 * Checks that nothing is sent twice unnoticed when the app is closed before an answer comes, or
 * when the same form is finished in another window. `kinds` describes several forms in one shape,
 * so that one test can run through them: fill in, close while sending, reopen, read the warning,
 * send again. closeWhileSending cuts the answer off, and a separate client counts what the
 * platform holds, whatever the phone believes. The app's memory of such doubts lies in
 * localStorage, which outlives a reopening and is shared by the windows of one context.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import type { Phone } from '../sandbox/test-client'
import { dayFromNow } from '../sandbox/state/clock'
import { usePhone } from './phone'
import {
  confirmOrder,
  demand,
  field,
  logIn,
  onTop,
  openPage,
  openProfile,
  readHotelOrders,
  readMessage,
  sees,
  tap,
} from './steps'
import { search, takeSeat } from './ticket-form'
import { formRow, startRide, startTrip } from './trip-form'

const { meet } = usePhone('terse')

/** A form for new records. */
interface Kind {
  /**
   * Used both for the phone and for the client that counts, so `count` has to ask for this
   * account's own records.
   */
  account: string
  /** What it is called, and by which call it is sent. */
  name: string
  /**
   * Matched as a part of the request's path, to find the request that is to be cut off.
   */
  path: string
  /** The form's own button. */
  button: string
  /** From the home page to a form that could be sent. */
  fill(page: Page): Promise<unknown>
  /** What is left to do after that button. */
  send?(page: Page): Promise<unknown>
  /**
   * Asks the platform directly instead of reading the page, so a record shows up here even if the
   * phone never heard of it.
   */
  count(client: Phone): Promise<number>
  /** What meets a second one where something already keeps people from having two, and how it is closed. */
  objection?: [text: string, button: string]
}

/**
 * Spread first into the queries below, so a field named after it wins: the trains' query replaces
 * pageNum 1 with 0.
 */
const ownRows = { cid: '1001', userId: '2001', pageNum: 1, pageSize: 10 }

/**
 * The key completes the test's title, and `name` completes both the warning and the button that
 * leads to the list, as in 查看订单.
 */
const kinds: Record<string, Kind> = {
  'a room': {
    account: 'zhouqing',
    name: '订单',
    path: 'submitOrderBatch',
    button: '提交订单',
    async fill(page) {
      await tap(page, '酒店预订')
      await onTop(page).locator('[name=city]', { hasText: '北京' }).waitFor()
      await onTop(page).locator('[name=stay]').tap()
      // Two taps choose a stay: arrival in two days, departure in three, hence one night.
      for (const day of [2, 3]) await page.locator(`[data-day="${dayFromNow(day)}"]`).tap()
      await tap(page, '查询')
      await onTop(page).locator('.hotel-card').first().tap()
      const room = onTop(page).locator('.room-card').first()
      await room.getByRole('button', { name: '订', exact: true }).tap()
      await tap(page, '预订')
      await readMessage(page, '确认预订')
      await onTop(page).locator('[name=travelReason]').fill('区域述职')
      await onTop(page).locator('[name=tripSelectItem]').tap()
      await page.getByRole('radio', { name: '项目实施' }).tap()
      await tap(page, '确定')
    },
    send: confirmOrder,
    count: async (client) => (await readHotelOrders(client, '2003')).length,
  },
  'a flight': {
    account: 'lilan',
    name: '订单',
    path: 'getFlightSubmitOrder',
    button: '提交订单',
    async fill(page) {
      await search(page, '机票预订')
      await onTop(page).locator('.journey-main').first().tap()
      await onTop(page).getByRole('button', { name: '订', exact: true }).nth(1).tap()
    },
    send: confirmOrder,
    count: async (client) => (await client.post('/travel/flight/getFlightOrderList', ownRows)).data.total,
    objection: ['时间冲突', '取消'],
  },
  'a train': {
    account: 'lilan',
    name: '订单',
    path: 'submitTrainOrder',
    button: '提交订单',
    async fill(page) {
      await demand(page, 'trains', { verifyMode: '0' })
      await search(page, '火车预订')
      await takeSeat(page, '二等座')
    },
    send: confirmOrder,
    async count(client) {
      const days = { startDate: dayFromNow(-1), endDate: dayFromNow(1) }
      const query = { ...ownRows, ...days, pageNum: 0 }
      return (await client.post('/travel/train/getTrainOrderHistoryList', query)).data.rows.length
    },
    objection: ['请勿重复预订', '确定'],
  },
  'a cost': {
    account: 'lilan',
    name: '费用',
    path: 'saveOrderJz',
    button: '保存',
    // Needs an application with the id 8801 in the sandbox; the tests that use this form add it
    // beforehand.
    async fill(page) {
      await openPage(page, 'package-subsidy/cost-itemList/cost-itemList?applyId=8801')
      await tap(page, '添加费用补录')
      await page.locator('.cost-type', { hasText: '打车' }).tap()
      await onTop(page).locator('button[name="date"]').waitFor()
      const typed = { startPoint: '杭州东站', endPoint: '文三路', amount: '46.35' }
      for (const [name, text] of Object.entries(typed)) await field(page, name).fill(text)
    },
    async count(client) {
      const query = { cid: '1001', userId: '2001', typeId: 2, pageIndex: 0, pageSize: 10 }
      const { data } = await client.post('/travel/orderCreate/getPersonalAccountList', query)
      // The list comes grouped by trip, so the costs of the groups are joined before they are
      // counted.
      return data.flatMap((trip: { personalAccounts: unknown[] }) => trip.personalAccounts).length
    },
  },
  'a message': {
    account: 'lilan',
    name: '留言',
    path: 'submitMessageBoard',
    button: '提交留言',
    async fill(page) {
      await openPage(page, 'package-feedback/leave-word-list/leave-word-list')
      await tap(page, '我要留言')
      await onTop(page).locator('textarea[name="content"]').fill('能查准点率吗？')
      // Right after the other button in this place it would be the second half of a double tap.
      await page.waitForTimeout(600)
    },
    async count(client) {
      const query = { ...ownRows, status: -1 }
      return (await client.post('/travel/information/getMessageBoardList', query)).data.rows.length
    },
  },
}

/**
 * Gives null once no submission is in doubt any more.
 */
const doubts = (page: Page) => page.evaluate(() => localStorage.getItem('travel:sentUnheard'))

/**
 * The detour by about:blank unloads the app, so it starts afresh at its home page and knows just
 * what the browser has stored. A form that was open is gone, which is why the tests fill it in
 * again.
 */
async function reopen(page: Page): Promise<void> {
  const home = page.url().replace(/#.*/, '')
  await page.goto('about:blank')
  await page.goto(home)
}

/** The phone closes the app before the answer has come: once the request has arrived, or though it never will. */
async function closeWhileSending(
  page: Page,
  path: string,
  send: () => Promise<unknown>,
  arrives = true,
): Promise<void> {
  // Settles when the request has been dealt with, not when the button is tapped. The route is set
  // up before `send` runs, since a request that is already under way could not be held.
  const closes = new Promise<void>((resolve) => {
    void page.route(
      (url) => url.pathname.includes(path),
      async (route) => {
        // fetch() carries the request to the platform, but the route is never fulfilled, so the
        // record exists while the page gets no answer. Without this step the request stays on the
        // phone and nothing is recorded.
        if (arrives) await route.fetch()
        resolve()
      },
    )
  })
  await send()
  await closes
  await reopen(page)
  // Comes after the reopening, because the held request must stay unanswered until the page that
  // sent it is gone. From here on requests go through as usual. `ignoreErrors` silences handlers
  // that are still running.
  await page.unrouteAll({ behavior: 'ignoreErrors' })
}

it.each(Object.entries(kinds))(
  'the phone closes the app while it sends %s: there is one, and whoever sends another is asked first',
  async (_, kind) => {
    const { phoneOf, clientOf, add } = meet()
    const days = { startDate: dayFromNow(5), endDate: dayFromNow(8) }
    const trip = { state: 1, startCity: '北京', endCity: '上海', ...days, reason: '客户验收' } as const
    await add({ applications: [{ id: '8801', state: 4 }, trip] })
    const page = await phoneOf(kind.account)
    const client = await clientOf(kind.account)
    const { name, path, button, fill, send, count, objection } = kind
    await fill(page)
    // For forms with a `send`, the request goes out only after those further steps, so they belong
    // inside the callback; the others send at the tap on their button.
    await closeWhileSending(page, path, async () => {
      await tap(page, button)
      await send?.(page)
    })
    expect(await readMessage(page, '我知道了')).toBe(
      `刚才提交的${name}尚未收到结果，可能已经成功。请先查看，以免重复提交。`,
    )

    await fill(page)
    await tap(page, button)
    // Looking at the records instead of sending leaves the count at one. The way back leads to the
    // form as it was filled in, so the next tap can follow at once.
    expect(await readMessage(page, `查看${name}`)).toContain('没有收到提交结果')
    expect(await count(client)).toBe(1)
    await tap(page, '返回')
    await tap(page, button)
    await readMessage(page, '仍要提交')
    // For a flight or a train, the yes to sending again still meets a second barrier, the conflict
    // with the first order. Closing that leaves one record; the other kinds end up with two.
    if (objection) {
      await sees(page, objection[0])
      await tap(page, objection[1])
    } else await send?.(page)
    // Polled because the last tap does not wait until the platform has stored the record.
    await expect.poll(() => count(client)).toBe(objection ? 1 : 2)
    await expect.poll(() => doubts(page)).toBeNull()
  },
)

it('one tap leads on where the request has never left the phone', async () => {
  const { phoneOf, clientOf } = meet()
  const page = await phoneOf('lilan')
  const { path, button, fill, count } = kinds['a message']!
  await fill(page)
  // With `arrives` false the request is dropped, so the list opened next is empty. The app cannot
  // know that and still asks before the second try, which leaves exactly one message.
  await closeWhileSending(page, path, () => tap(page, button), false)
  await readMessage(page, '查看留言')
  await sees(page, '暂无留言')
  await page.goBack()
  await fill(page)
  await tap(page, button)
  await readMessage(page, '仍要提交')
  await sees(page, '审核通过后您的内容将公开展示')
  expect(await count(await clientOf('lilan'))).toBe(1)
})

it('two windows tell it once; the next person on the phone hears nothing, and whoever comes back is asked', async () => {
  const { phoneOf } = meet()
  const page = await phoneOf('lilan')
  const { path, button, fill } = kinds['a message']!
  await fill(page)
  await closeWhileSending(page, path, () => tap(page, button))
  await page.getByRole('alertdialog').waitFor()
  const other = await page.context().newPage()
  await other.goto(page.url())
  await sees(other, '出差申请')
  // Absence can only be checked after a while: the other window gets two seconds to bring up the
  // warning that the first one is already showing.
  await other.waitForTimeout(2000)
  expect(await other.getByRole('alertdialog').count()).toBe(0)
  await other.close()
  await readMessage(page, '我知道了')

  // The order matters: the doubt left by lilan must not trouble wangjianye, who sends without
  // being asked, and must still be there when lilan logs in again.
  for (const account of ['wangjianye', 'lilan']) {
    await openProfile(page)
    await tap(page, '退出登录')
    await readMessage(page)
    await logIn(page, account)
    await page.getByRole('button', { name: '出差申请' }).waitFor()
    await fill(page)
    await tap(page, button)
    if (account === 'lilan') await readMessage(page, '仍要提交')
    await sees(page, '审核通过后您的内容将公开展示')
    await reopen(page)
  }
})

it('half an application outlives the app and its session, but not once it was sent', async () => {
  const { phoneOf } = meet()
  const page = await phoneOf('lilan')
  await startTrip(page)
  // Removing the cookie ends the session but leaves localStorage alone, so the new login can be
  // followed by the restored form.
  await page.context().clearCookies({ name: 'travel_session' })
  await reopen(page)
  expect(await readMessage(page)).toContain('登录信息已失效')
  await logIn(page)
  await page.getByRole('button', { name: '出差申请' }).waitFor()
  // Whoever looks into another form loses nothing.
  await openPage(page, 'package-car/car-apply/car-apply')
  await onTop(page).getByRole('button', { name: '暂存' }).waitFor()
  await tap(page, '返回')
  await tap(page, '出差申请')
  await sees(page, '已恢复上次未保存的内容')
  expect(await formRow(page, 'reason').inputValue()).toBe('客户现场实施')
  await formRow(page, 'endCity').filter({ hasText: '上海' }).waitFor()

  await tap(page, '提交')
  await tap(page, '确定')
  await closeWhileSending(page, 'submitTravelBill', () => tap(page, '确认'))
  await readMessage(page, '我知道了')
  await tap(page, '出差申请')
  await sees(page, '研发中心')
  // The department is awaited first, so the form has loaded when the field is read: an empty value
  // then means that no draft was brought back.
  expect(await formRow(page, 'reason').inputValue()).toBe('')
})

it('a supplier hears once of an application, though the phone closes the app meanwhile', async () => {
  const { phoneOf, add } = meet()
  const days = { startDate: dayFromNow(0), endDate: dayFromNow(1), startTime: '00:00', endTime: '23:59' }
  const way = { startCity: '北京', endCity: '北京', startVillage: '公司东门', endVillage: '客户楼下' }
  const rule = { requlationName: '加班用车', requlationId: 'P3' }
  await add({ applications: [{ applyType: 1, state: 1, ...days, ...way, ...rule, reason: '加班回家' }] })
  const page = await phoneOf('lilan')
  let announcements = 0
  // Listens on the page object, which stays the same through the reopening, so requests from
  // before and after it add up to one number.
  page.on('request', (request) => (announcements += Number(request.url().includes('createApplyNew'))))
  const ride = async () => {
    await tap(page, '订车辆')
    await readMessage(page)
  }
  await closeWhileSending(page, 'bookCar', ride)
  // The same steps again after the first booking went unanswered. The car has to come without a
  // second announcement, and the stored mark of the open ride has to be gone afterwards.
  await ride()
  await page.frameLocator('iframe').getByText('已为您派车').waitFor()
  expect(announcements).toBe(1)
  expect(await page.evaluate(() => localStorage.getItem('travel:unheardRide'))).toBeNull()
})

it('a cost that was finished in another window goes out once more only by a yes', async () => {
  const { phoneOf, clientOf, add } = meet()
  await add({ applications: [{ id: '8801', state: 4 }] })
  const { fill, button, count } = kinds['a cost']!
  const page = await phoneOf('lilan')
  const client = await clientOf('lilan')
  await fill(page)
  const other = await page.context().newPage()
  await other.goto(page.url().replace(/#.*/, ''))
  await fill(other)
  await tap(other, button)
  await expect.poll(() => count(client)).toBe(1)
  // The other window has moved on to the list, so its cost is settled before the first window,
  // still holding the same entries, tries to send them.
  await sees(other, '合计')

  await tap(page, button)
  expect(await readMessage(page, '查看费用')).toContain('可能已经提交成功')
  expect(await count(client)).toBe(1)
})

it.each([
  ['a trip', startTrip, ['出差申请']],
  ['a car', startRide, ['用车申请', '新增']],
])(
  'an application for %s that was finished in another window goes out once more only by a yes',
  async (_, start, way) => {
    const page = await meet().phoneOf('lilan')
    await start(page)
    const other = await page.context().newPage()
    await other.goto(page.url().replace(/#.*/, ''))
    // Nothing is filled in here: both windows share their storage, so opening the form is enough
    // to bring back what the first one has entered.
    for (const button of way) await tap(other, button)
    await sees(other, '已恢复上次未保存的内容')
    for (const button of ['提交', '确定', '确认']) await tap(other, button)
    await sees(other, '提交成功')

    await tap(page, '提交')
    expect(await readMessage(page, '查看申请')).toContain('可能已经提交成功')
  },
)
