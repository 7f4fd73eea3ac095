/*
 * Opens pages and presses buttons while the sandbox refuses questions or leaves them unanswered.
 * Two tables feed two tests. In the first, a page must still show what people came for when just
 * the questions named in its row get through, once with the others refused and once with them
 * pending. The second refuses the one question that a button depends on, and compares what the
 * platform holds before and after the tap.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Things } from '../sandbox/data/add'
import { dayFromNow } from '../sandbox/state/clock'
import type { Phone } from '../sandbox/test-client'
import { urlTranParams } from '../src/utils/common/route-params'
import { usePhone } from './phone'
import { demandFaults, onTop, openPage, readHotelOrders, sees, seesFailure, tap } from './steps'

/**
 * The platform on a bad day: services refuse, or take their time. Each row stands for a cause that many pages share, not for
 * a page.
 */
const { meet } = usePhone('generous')

/**
 * Counted from today, so that this trip lies ahead and `over` has ended whenever the tests run.
 * The id has to match the `applyId=9001` in the addresses below.
 */
const trip = { id: '9001', reason: '客户拜访', startDate: dayFromNow(2), endDate: dayFromNow(4) } as const
const over = { ...trip, startDate: dayFromNow(-5), endDate: dayFromNow(-3) } as const
const stay = { typeId: 1, startDate: dayFromNow(5), endDate: dayFromNow(6) } as const

interface PageRow {
  /**
   * Whoever logs in; a row without it gets `lilan`.
   */
  account?: string
  things?: Things
  /**
   * Runs twice in a test, the second time after a reload that leaves the page where the first run
   * ended. It has to reach its goal from both places.
   */
  enter(page: Page): Promise<unknown>
  /** What people came for: the questions for it, by their paths. */
  needs: string[]
  /** They shape the page, so it waits for them where they are late. */
  awaits?: string[]
  shows: string
}

/** They say which rows an application has. */
const applicationSettings = [
  'getSystemParameters',
  'getBatchParamSetting',
  'getManagementParamValue',
  'getAppAccessMenu',
]

/**
 * Gives back a function and opens nothing yet: the table is built before there is a page, and the
 * test calls `enter` once the faults are in place.
 */
const at = (address: string) => (page: Page) => openPage(page, address)

/** What is asked about a person and a trip before anything is looked for. */
const searchChecks = [
  'getTravelApplyListForHomePage',
  'getTravelApplyListWithParam',
  'getApplyUsersByRank',
  'findAllByMobilePhones',
  'getOverTimeApplyByUserId',
  'filterConsumeUnConfirmUser',
  'isLimitCityForSubmitOrder',
  'getCityInfo',
]

/**
 * A key completes the test's name, "people see …". What a row leaves out of `needs` is refused, so
 * a question that a page comes to depend on shows up here as a failing row.
 */
const pages: Record<string, PageRow> = {
  'the own tab, without the own record and the settings of the company': {
    enter: (page) => tap(page, '我的'),
    needs: ['getAppAccessMenu'],
    shows: '酒店订单',
  },
  'a list, without these settings': {
    things: { applications: [trip] },
    enter: at('package-travel/apply-order-list/apply-order-list'),
    needs: ['getTravelApplyListWithParam'],
    shows: '客户拜访',
  },
  'an application, without what belongs to it': {
    things: { applications: [trip] },
    enter: at('package-travel/apply-order-details/apply-order-details?applyId=9001'),
    needs: ['getTravelApply'],
    awaits: [...applicationSettings, 'getTravelTypeByApply'],
    shows: '客户拜访',
  },
  'a form, without the rank and stored files': {
    things: { applications: [{ ...trip, state: 5 }] },
    enter: at('package-travel/travel-apply/travel-apply?applyId=9001'),
    needs: ['getTravelApply', 'getUserByIdUser', 'getTravelTypeByApply', ...applicationSettings],
    shows: '暂存',
  },
  'the way to an order and its form, without the rank and the reasons': {
    things: { applications: [{ ...trip, state: 1, startCity: '北京', endCity: '上海' }] },
    // Cutting off the route starts the journey from the beginning. In the second round the reload
    // would otherwise leave it on the order form, where there is no flight search to tap.
    async enter(page) {
      await page.goto(page.url().replace(/#.*/, ''))
      await tap(page, '机票预订')
      await tap(page, '确定')
      await tap(page, '查询')
      await onTop(page).getByText('晴空航空').first().tap()
      // `nth` counts from zero, so this is the second of these buttons.
      await onTop(page).getByRole('button', { name: '订', exact: true }).nth(1).tap()
    },
    needs: [
      ...applicationSettings,
      ...searchChecks,
      'flightlist',
      'queryFlightCabinlist',
      'queryFlightmanagementByRankIds',
      'checkPrice',
      'getTravelApply',
      'getUserByIdUser',
      'getInfoByUserIdAndCid',
    ],
    shows: '出差类别',
  },
  'where to clock in, without the dispatch and earlier clock-ins': {
    things: { applications: [{ ...trip, applyType: 3 }] },
    enter: at('package-onsiteDispatch/clock-in/clock-in?applyId=9001'),
    needs: [],
    shows: '补卡',
  },
  'a cost, without the holidays': {
    things: { applications: [{ ...over, state: 4 }] },
    enter: at('package-subsidy/subsidy-detail/subsidy-detail?applyId=9001&costTypeId=14900003&costType=打车'),
    needs: ['getOrderCreateAdditionalForJz', 'getTravelApplyById', 'getSystemParameters'],
    shows: '起点',
  },
  'orders, without word on reviews': {
    things: { orders: [stay] },
    enter: at('package-hotel/hotel-order-list/order-list/order-list'),
    needs: ['hotelorderlist'],
    shows: '再次预订',
  },
  'an order that was given back, without its sums': {
    things: { orders: [{ ...stay, id: '7001', orderType: 'T' }] },
    enter: at('package-hotel/hotel-order-details/order-detail-refund/order-detail-refund?id=7001'),
    needs: ['findOrder'],
    shows: '订单编号',
  },
  'a ticket to give back, without reasons, settings and the clock of the platform': {
    things: { orders: [{ id: '7002' }] },
    enter: at('package-flight/flight-apply-refund/flight-apply-refund?id=7002'),
    needs: ['queryFlightOrderDetails'],
    shows: '退票类型',
  },
  'what they approve, without the list of what waits': {
    account: 'wangjianye',
    things: { applications: [trip], orders: [{ ...stay, id: '7001', applyId: trip.id, aprvStatus: 2 }] },
    enter: at(
      `package-hotel/hotel-order-details/order-detail-leader/order-detail-leader?transParams=${urlTranParams({ id: '7001', aprv: true, uid: '2002', aprvType: '10002' })}`,
    ),
    needs: ['findOrder'],
    awaits: ['getHotelProductByProductId'],
    shows: '订单金额',
  },
  'own orders, without the menu': {
    enter: at(
      `package-personal/personal-order-list/personal-order-list/personal-order-list?transParams=${urlTranParams({ currentOpt: '0' })}`,
    ),
    needs: ['getFlightOrderList'],
    shows: '暂无数据',
  },
}

test.each(Object.entries(pages))(
  'people see %s',
  async (_, { account = 'lilan', things = {}, enter, needs, awaits = [], shows }) => {
    const { phoneOf, add } = meet()
    // Added before the person logs in, so that the things are there when the app first asks.
    await add(things)
    const page = await phoneOf(account)
    // The start has to be through before anything is refused; the row is about its page, not about
    // logging in.
    await sees(page, '我的')
    await demandFaults(page, { kind: 'refused', allBut: needs })
    await enter(page)
    await sees(page, shows)
    // Without a fault given, the refusals end. Otherwise the second round would mix refused and
    // late answers and no longer tell which of them a page can't bear.
    await demandFaults(page)
    // `awaits` is spared here but was refused above. A refusal lets a page go on without the
    // answer, while a late one keeps it waiting. The application's page, for example, does without
    // `getSystemParameters` when refused, yet waits for it when late.
    await holdBack(page, [...needs, ...awaits])
    // Drops what the page holds in memory from the first round, so it has to ask again under the
    // new conditions.
    await page.reload()
    await enter(page)
    await sees(page, shows)
  },
)

/**
 * All other questions are on their way for longer than anybody waits. They don't get as far as the sandbox: it is asked six at a
 * time, and six late ones would keep all others waiting.
 */
const holdBack = (page: Page, spared: string[]) =>
  page.route('**', async (route) => {
    const { pathname } = new URL(route.request().url())
    // Pictures fetched by script look like questions to the browser, so they are told apart by
    // their ending.
    const isQuestion = ['xhr', 'fetch'].includes(route.request().resourceType()) && !pathname.endsWith('.svg')
    // A route that is neither continued, fulfilled nor aborted stays pending, and that is the
    // delay. Names match as parts of the path: `getTravelApply` also lets
    // `getTravelApplyListWithParam` through, so a short name in a row spares more than one
    // service.
    if (!isQuestion || spared.some((part) => pathname.includes(part))) await route.continue()
  })

interface ButtonRow {
  things?: Things
  /** To the page with the button. */
  enter(page: Page): Promise<unknown>
  /** The question that decides. */
  refused: string
  /**
   * Tapped while `refused` is in force. It has to end in a failure that people can see, not in
   * silence.
   */
  press(page: Page): Promise<unknown>
  /** What the platform has of it, before and afterwards. */
  find(client: Phone): Promise<unknown>
}

/**
 * Asks the platform through a client of its own, so the result doesn't depend on what the page
 * displays.
 */
const stateOf = async (client: Phone) =>
  (await client.post('/travel/travelApply/getTravelApply', { id: trip.id })).data.state

const buttons: Record<string, ButtonRow> = {
  'an application, before the rank is known': {
    things: { applications: [{ ...trip, state: 5 }] },
    enter: at('package-travel/travel-apply/travel-apply?applyId=9001'),
    refused: 'getRankById',
    press: (page) => tap(page, '提交'),
    find: stateOf,
  },
  'the end of an application, before the company’s settings are known': {
    things: { applications: [trip] },
    enter: at('package-travel/apply-order-details/apply-order-details?applyId=9001'),
    refused: 'getSystemParameters',
    press: (page) => tap(page, '取消申请'),
    find: stateOf,
  },
  'a stay back, before it is known whether it can be given back': {
    things: { orders: [stay] },
    enter: at('package-hotel/hotel-order-list/order-list/order-list'),
    refused: 'changeRefundCheck',
    press: (page) => tap(page, '我要退订'),
    find: readHotelOrders,
  },
}

test.each(Object.entries(buttons))(
  'nobody sends %s',
  async (_, { things = {}, enter, refused, press, find }) => {
    const { phoneOf, clientOf, add } = meet()
    await add(things)
    const client = await clientOf('lilan')
    const before = await find(client)
    const page = await phoneOf('lilan')
    await sees(page, '我的')
    // The first visit has all its answers, which proves that the address is reachable. The refusal
    // comes after it, and the reload then opens the same address with the decisive question
    // failing.
    await enter(page)
    await demandFaults(page, { kind: 'refused', path: refused })
    await page.reload()
    await press(page)
    await seesFailure(page)
    await demandFaults(page)
    // Compares everything that `find` returned: one state for an application, the orders as read
    // for a stay. A request that slipped through in spite of the message would show here.
    expect(await find(client)).toEqual(before)
  },
)
