/*
 * Runs journeys under settings and data that differ from the usual ones, as a table with a single
 * test body at the end. For an entry, the body adds its `things`, opens the phone, sets the
 * parameters, reloads if there were any, and hands page and meeting to `go`, which does the
 * tapping and checking. That order lets the app find the data at its first start and the
 * parameters at its second. Entries share no data, as the body calls `meet` anew for each.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Things } from '../sandbox/data/add'
import { dayAfter, dayFromNow } from '../sandbox/state/clock'
import { decision } from '../sandbox/test-client'
import { usePhone } from './phone'
import { agree, demand, goOn, onTop, openPage, order, readMessage, sees, setParameters, tap } from './steps'
import { chooseRoute, lookForSeats, search, takeSeat } from './ticket-form'
import { chooseCity, chooseDays, chooseType, formRow, nextSaturday, startTrip, submitForm } from './trip-form'

const { meet } = usePhone('terse')
/**
 * Taken from `meet` itself, so that `go` can use whatever a meeting offers: further phones,
 * clients, or `add` for data whose ids it needs.
 */
type Meeting = ReturnType<typeof meet>

/** What other companies have set up than the one of most journeys, and a road that goes by it. */
interface Setup {
  /**
   * Added before the phone is opened. What has to come later, or whose id is needed, is added
   * within `go`.
   */
  things?: Things
  /** By their names, of 晨岭科技. */
  parameters?: Record<string, string>
  /** Who goes, if not 李岚. */
  account?: string
  /**
   * Its result is not looked at: a journey fails by rejecting. That is why the short ones can
   * simply return the promise of `agree`.
   */
  go(page: Page, meeting: Meeting): Promise<unknown>
}

/**
 * The key becomes the name of the test, so it has to be unique and to say what is expected.
 */
const setups: Record<string, Setup> = {
  'a trip whose type was deleted opens, and is changed though its accounts keep that type': {
    things: {
      applications: [{ id: '9001', travelTypeId: '3999', travelType: '巡店', reason: '门店检查' }],
      orders: [{ applyId: '9001', reimburseStatus: 1 }],
    },
    async go(page) {
      await tap(page, '我的')
      await tap(page, '出差申请单')
      // The facts may be in the document more than once; `:visible` picks those that a finger can
      // reach.
      await onTop(page).locator('.application-card .application-facts:visible', { hasText: '门店检查' }).tap()
      await sees(page, '出差类别')
      await sees(page, '巡店')
      // The first 申请变更 opens the form, the second one, below, sends it, and 确认 answers the
      // question that follows.
      await tap(page, '申请变更')
      await formRow(page, 'changeReason').fill('门店改期')
      await tap(page, '申请变更')
      await tap(page, '确认')
      await sees(page, '变更申请成功')
    },
  },
  'a budget of one amount may exceed what each of four parts may': {
    things: { travelTypes: [{ id: '3007', paramValue: '展会', budget: '1' }] },
    async go(page) {
      await startTrip(page)
      await chooseType(page, '展会')
      // Nobody taps this row: it has to fill itself once the type is chosen, and the trip is
      // submitted with what it holds.
      await formRow(page, 'flgid').filter({ hasText: '差旅费' }).waitFor()
      // The amount is set high on purpose: the limit that holds for a part must not be applied to
      // a budget given as one sum.
      await formRow(page, 'fszNum').fill('100000')
      await submitForm(page)
    },
  },
  'recuperation goes by days and needs no budget, whatever its type asks of trips': {
    things: {
      travelTypes: [
        {
          id: '3120',
          paramValue: '疗休养',
          applyTypes: [4],
          travelTypeSpot: '1',
          budget: '2',
          isEstimateControl: '0',
          nameControl: '1',
          hasRequired: '1',
          tabType: 'select',
          defaultValue: '4101',
        },
      ],
    },
    async go(page, { phoneOf }) {
      const saturday = nextSaturday()
      // Two days in a row, used for the stay and for the journey alike, so that the two ranges
      // agree: a Saturday the 14th gives the 14th and the 15th.
      const weekend = [saturday, dayAfter(saturday)]
      await openPage(page, 'package-recuperation/recuperate-apply/recuperate-apply')
      await formRow(page, 'province').filter({ hasText: '省内-河北' }).waitFor()
      await chooseDays(page, 'stay', ...weekend)
      await chooseCity(page, 'startCity', '北京')
      await chooseCity(page, 'endCity', '秦皇岛')
      await chooseDays(page, 'dates', ...weekend)
      // 提交 does not file it yet; the button 同意并提交, named in the next step, does.
      await tap(page, '提交')
      await submitForm(page, '同意并提交')
      // No budget was entered on the way here, although the type, by its own settings, would ask a
      // trip for one.
      await agree(await phoneOf('wangjianye'), '疗休养', '会务费01')
    },
  },
  'an approver learns that a file of the application has lost its content': {
    things: {
      applications: [{ id: '9001', state: 2 }],
      files: { 9001: [{ orginalFilePath: '/travel/files/合同.pdf' }] },
    },
    // The file is known by its path alone; nothing in `things` supplies content for it. The
    // approver must be told so and still be able to decide.
    go: async (_, { phoneOf }) => agree(await phoneOf('wangjianye'), '新系统上线支持', '无法读取'),
  },
  'a picture of the application that was lost is taken again without a question': {
    things: {
      applications: [{ id: '9001' }],
      files: { 9001: [{ orginalFilePath: '/travel/files/9001.svg', orderType: '10001' }] },
    },
    async go(page) {
      // Opened by address, hence the fixed id of the application, under which `files` lists the
      // picture as well.
      await openPage(page, 'package-travel/apply-order-details/apply-order-details?applyId=9001')
      await sees(page, '不存在申请单截图')
      await tap(page, '生成截图')
      // Nothing answers a dialog between the tap and this message, so a question asked here would
      // make the journey fail.
      await sees(page, '已生成申请单截图并添加至附件')
    },
  },
  'what was filed before its type had a budget is agreed to without one': {
    things: {
      travelTypes: [{ id: '3002', paramValue: '项目实施', budget: '2' }],
      applications: [{ state: 2 }],
    },
    // The type asks for a budget and the application brings none. Approval must not be held up by
    // a rule that concerns filing.
    go: async (_, { phoneOf }) => agree(await phoneOf('wangjianye'), '新系统上线支持', '审批记录'),
  },
  'a trip whose type wants files is filed with them': {
    async go(page) {
      await startTrip(page)
      await chooseType(page, '会议')
      await tap(page, '提交')
      // The first try goes without a file, to show that the type really insists on one; only then
      // is it added.
      expect(await readMessage(page)).toBe('请上传申请单附件')
      await formRow(page, 'attachmentData').tap()
      // Listening starts before the tap. The chooser opens at once, and an event that came before
      // anyone waited for it would be missed.
      const chooser = page.waitForEvent('filechooser')
      await page.getByText('浏览', { exact: true }).tap()
      const buffer = Buffer.from('%PDF-1.4')
      await (await chooser).setFiles({ name: '会议通知.pdf', mimeType: 'application/pdf', buffer })
      // The name appears when the file has been taken; submitting earlier could send the trip
      // without it.
      await sees(page, '会议通知.pdf')
      await submitForm(page)
    },
  },
  'people of good credit ride before their trip is approved, though not from its card': {
    parameters: { CREDIT_AUDIT_CONTROL: 'true' },
    async go(page, { add, clientOf }) {
      // Added here and not in `things`, because the decision below needs the id that `add`
      // returns.
      const { applications } = await add({
        applications: [{ state: 2, reason: '急访客户', startDate: dayFromNow(0), endDate: dayFromNow(1) }],
      })
      const agreement = decision({ billId: applications[0]!.id, billTypeID: '10001', aprvUser: '2002' })
      // One approver has agreed and the other has not, so the trip is under way but not in effect:
      // too early for its card, enough for a person of good credit.
      await (await clientOf('wangjianye')).post('/travel/travelApply/aprvBill', agreement)
      // The page was opened before the trip existed and has to load it.
      await page.reload()
      await tap(page, '订车辆')
      expect(await readMessage(page, '我知道了')).toContain('未审核通过')
      await tap(page, '用车预订')
      await tap(page, '确定')
      // The second 确定 takes the marked application, so the mark must be there first.
      await onTop(page).getByRole('radio', { name: '急访客户', checked: true }).waitFor()
      await tap(page, '确定')
      await formRow(page, 'scene').tap()
      await onTop(page).getByRole('radio', { name: '差旅用车' }).tap()
      await onTop(page).getByRole('button', { name: '确定', exact: true }).tap()
      // Going on before the row shows the scene would go on without it.
      await formRow(page, 'scene').filter({ hasText: '差旅用车' }).waitFor()
      await goOn(page)
      await page.frameLocator('iframe').getByText('已为您派车').waitFor()
    },
  },
  'ordinary ranks fly only for a trip that asks for it, and not for one that says nothing of flights': {
    things: { applications: [{ openBookFlight: null }] },
    parameters: { IS_OPEN_BOOK_FLIGHT: 'true' },
    async go(page) {
      await tap(page, '订飞机')
      // `null` is neither yes nor no. It has to count as not having asked, or silence would open
      // flights to ranks that need permission.
      expect(await readMessage(page, '我知道了')).toContain('未申请预订机票')
    },
  },
  'a flight above the standard waits for approval where nobody is asked for a reason': {
    things: { applications: [{ reason: '客户验收' }] },
    parameters: { FLIGHT_MANDATORY_CONTROL: 'false' },
    async go(page) {
      await lookForSeats(page)
      // Only a seat marked 超标 leads to approval; any other would be ordered straight away and
      // prove nothing.
      const seat = onTop(page).locator('.card').filter({ hasText: '超标' })
      await seat.getByRole('button', { name: '订', exact: true }).tap()
      await order(page)
      // The approver is asked for directly after the order: a demand for a reason in between would
      // stop the journey here.
      await sees(page, '选择审批人')
      await tap(page, '确认')
      await sees(page, '经对应领导审批后将自动下单')
    },
  },
  'who needs no application flies abroad where no travel type is meant for that': {
    things: { travelTypes: [{ id: '3005', paramValue: '国际出差' }] },
    account: 'zhouqing',
    async go(page, { clientOf }) {
      // Spread into both entries below, so that passport and personal data belong to the same
      // traveller.
      const own = { userId: '2003', cid: '1001' }
      const person = {
        userCnName: '周青',
        cardEnglishName: 'ZHOU/QING',
        birthday: '1982-9-14',
        nationalityName: '中国',
      }
      const client = await clientOf('zhouqing')
      // Sent by the client before the booking begins, so that the journey itself has no papers to
      // enter.
      await client.post('/travel/home/addUserIdentification', [
        { ...own, idType: '3', idTypeName: '护照', idNumber: 'EA1234567', expirationDate: '长期有效' },
        { ...own, ...person, idType: '1', idTypeName: '身份证', idNumber: '', expirationDate: '' },
      ])
      await page.getByText('机票预订').tap()
      await chooseRoute(page, '北京', '东京')
      await tap(page, '查询')
      await onTop(page).getByText('晴空航空').first().tap()
      // Counting starts at 0, so this is the second seat on offer.
      await onTop(page).getByRole('button', { name: '订', exact: true }).nth(1).tap()
      // With no application to take them from, reason and type are given on the order itself. The
      // type chosen is one for ordinary trips, as none is meant for journeys abroad.
      await formRow(page, 'travelReason').fill('东京展会')
      await chooseType(page, '项目实施')
      await order(page)
      await sees(page, '预订成功')
    },
  },
  'a trip with an order in reimbursement is changed, and keeps its project': {
    things: {
      applications: [{ id: '9001', wbsId: 'PM02', wbsName: '老项目' } as object],
      orders: [{ applyId: '9001', reimburseStatus: 1 }],
    },
    parameters: { OPEN_PROLECT_MANAGE_CONTROLL: 'true' },
    async go(page, { clientOf }) {
      await openPage(page, 'package-travel/travel-apply-change/travel-apply-change?applyId=9001')
      await formRow(page, 'changeReason').fill('客户改期')
      // This wait must come before the count below: `count` does not wait, and on a page still
      // loading it would be 0 for the wrong reason.
      await onTop(page).getByText('老项目').waitFor()
      expect(await formRow(page, 'projectSelectItem').count()).toBe(0)
      await tap(page, '申请变更')
      await tap(page, '确认')
      await sees(page, '变更申请成功')
      const maker = await clientOf('lilan')
      // Asked of the server, as the page could show the project and still send the change without
      // it. Only the reason was typed; project and type must have come along untouched.
      const { data } = await maker.post('/travel/travelApply/getTravelApply', { id: '9001' })
      expect(data).toMatchObject({ changeReason: '客户改期', wbsId: 'PM02', travelType: '项目实施' })
    },
  },
  'a dispatch whose type is listed for trips only is submitted, after a reload, too': {
    things: {
      travelTypes: [
        { id: '3006', paramValue: '现场派工', isShowConstructionProject: 0, isShowFinancialAttributes: 0 },
        { id: '3106', paramValue: '现场抢修' },
      ],
    },
    async go(page) {
      await openPage(page, 'package-onsiteDispatch/dispatch-apply/dispatch-apply')
      // The form has loaded its own data by then, so what is typed next is not overwritten.
      await sees(page, '研发中心')
      await formRow(page, 'reason').fill('锅炉改造')
      await chooseCity(page, 'startCity', '北京')
      await chooseCity(page, 'endCity', '大连')
      // Reloading in mid-form drops what the page holds in memory. 大连 can only come back from what
      // was kept, and that is then submitted.
      await page.reload()
      await sees(page, '大连')
      await submitForm(page)
    },
  },
  'approvers see to what a dispatch is charged whose type is listed for trips only': {
    things: {
      travelTypes: [{ id: '3006', paramValue: '现场派工', isShowInnerOrder: 1 }],
      applications: [
        {
          applyType: 3,
          state: 2,
          travelTypeId: '3006',
          travelType: '现场派工',
          reason: '锅炉改造',
          innerOrderNum: 'IO01',
          innerOrderName: '冬季检修',
        } as object,
      ],
    },
    // The approver looks for the name of the inner order, which shows only if the settings of the
    // type are found although it is listed for trips.
    go: async (_, { phoneOf }) => agree(await phoneOf('wangjianye'), '锅炉改造', '冬季检修'),
  },
  'a half-written trip is still charged as it was to be': {
    things: {
      travelTypes: [{ id: '3007', paramValue: '展会', budget: '1', nameControl: '1', hasRequired: '1' }],
    },
    parameters: {
      IS_COST_SHARE_CONTROL: 'false',
      NO_SHARE_COST_CENTER_PARENT: 'true',
      IS_ALLOW_MODIFY_COST_CENTER: '1',
    },
    async go(page) {
      await startTrip(page)
      await chooseType(page, '展会')
      // Row of the form on the left, the entry to choose in it on the right. The same names are
      // looked for again after the reload.
      const charged = { expenseSelectItem: '会务费21', flgid: '会议费', 'share-100101': '市场部' }
      for (const [row, name] of Object.entries(charged)) {
        await formRow(page, row).tap()
        await onTop(page)
          .getByRole('radio', { name })
          .tap({ position: { x: 20, y: 20 } })
        await tap(page, '确定')
        // The row shows its choice before the next one is opened, so that no choice is lost to a
        // sheet that has not closed.
        await onTop(page).getByRole('button', { name }).waitFor()
      }
      await page.reload()
      // Every choice is checked again, since one that came back could hide another that did not.
      for (const name of Object.values(charged)) await onTop(page).getByRole('button', { name }).waitFor()
    },
  },
  'a train is booked for an application without a travel type': {
    things: {
      applications: [
        {
          reason: '客户验收',
          travelTypeId: '',
          travelType: '',
          startDate: dayFromNow(5),
          endDate: dayFromNow(8),
        },
      ],
    },
    async go(page) {
      // Has to be set before the search, whose journey is meant to run under it.
      await demand(page, 'trains', { verifyMode: '0' })
      await search(page, '火车预订')
      await takeSeat(page, '二等座')
      await order(page)
      await sees(page, '预订成功')
    },
  },
}

// `Object.entries` gives pairs of name and setup; `%s` takes the name. The defaults let an entry
// leave out everything but `go`.
test.each(Object.entries(setups))('%s', async (_, { things = {}, parameters = {}, account, go }) => {
  const meeting = meet()
  await meeting.add(things)
  const page = await meeting.phoneOf(account ?? 'lilan')
  await setParameters(page, parameters)
  // What the app has read at its start may be set otherwise by now.
  if (Object.keys(parameters).length) await page.reload()
  // Comes last, when data, account and parameters are in place.
  await go(page, meeting)
})
