/*
 * Drives the form for a trip that starts from an earlier application: a copy, a change, a draft or
 * a rejected one. The tests fill the sandbox, open the form by its address, and let a client act
 * as a second phone while the form is open or its approvers are being chosen. What counts in the
 * end is mostly what the platform holds, read by `readAll` or by id, because a message on the
 * screen could be wrong. The later tests also check that no success is shown where nothing was
 * saved.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { dayFromNow } from '../sandbox/state/clock'
import { changed, handedIn } from '../sandbox/test-applications'
import { decision } from '../sandbox/test-client'
import { usePhone } from './phone'
import { demand, demandFaults, goOn, onTop, pastDays, readMessage, sees, setParameters, tap } from './steps'
import { chooseCity, chooseType, formRow, startTrip, submitForm } from './trip-form'

const { meet } = usePhone('generous')
type Meeting = ReturnType<typeof meet>

/**
 * Waits for the home page first, so that the person is logged in before the address changes. Only
 * the part after the hash differs, which loads no new document; the reload makes the app start on
 * the form itself, with nothing left open beneath it. The query says whether an application is
 * copied (`copyId`) or worked on (`applyId`).
 */
async function openForm({ phoneOf }: Meeting, query: string, name = 'travel-apply'): Promise<Page> {
  const page = await phoneOf('lilan')
  await page.getByRole('button', { name: '出差申请' }).waitFor()
  await page.goto(new URL(`/#/src/pages/package-travel/${name}/${name}?${query}`, page.url()).href)
  await page.reload()
  return page
}

/**
 * Asks the platform as the traveller, past the page. It gets ten rows at most, so a test with more
 * applications could not rely on the length.
 */
async function readAll({ clientOf }: Meeting) {
  const maker = await clientOf('lilan')
  const query = { cid: '1001', userId: '2001', pageNum: 0, pageSize: 10 }
  return (await maker.post('/travel/travelApply/getTravelApplyListWithParam', query)).data.rows
}

test('the copy of a trip with times is asked for its own', async () => {
  const meeting = meet()
  const { applications } = await meeting.add({
    applications: [
      {
        travelType: '客户拜访',
        travelTypeId: '3003',
        travelTypeSpot: '1',
        startDate: `${pastDays.startDate} 08:30:00`,
        endDate: `${pastDays.endDate} 24:00:00`,
      },
    ],
  })
  const page = await openForm(meeting, `copyId=${applications[0]!.id}`)
  // The row asks for a choice although the original has its days: a copy doesn't take them over.
  await formRow(page, 'dates').filter({ hasText: '请选择' }).tap()
  await tap(page, '确定')
  await formRow(page, 'dates').filter({ hasText: '24:00' }).waitFor()
  await tap(page, '暂存')
  await sees(page, '暂存成功')
  // The original is still in the list, too. Only the copy was saved as a draft, which is state 5.
  const [copy] = (await readAll(meeting)).filter(({ state }: { state: number }) => state === 5)
  // The original began at 08:30. A start at 00:00 shows that the copy has the times of a whole day
  // and not those it was copied from.
  expect([copy.startDate, copy.endDate]).toEqual([
    expect.stringMatching(/^\d{4}-\d\d-\d\d 00:00:00$/),
    expect.stringMatching(/^\d{4}-\d\d-\d\d 24:00:00$/),
  ])
})

test('a copy brings nobody along who may not travel, and charges the departments of today', async () => {
  const meeting = meet()
  const maker = await meeting.clientOf('lilan')
  const outsider = {
    userCnName: '顾问甲',
    mobilePhone: '13900001111',
    idNumber: 'H12345678',
    costCenterId: '100101',
    rankId: '33',
    personType: 1,
    enable: '1',
  }
  const { userId } = (await maker.post('/travel/home/addOtherUser', outsider)).data.data
  // Of the four travellers only 2001 may go. 2003 has a trip to reimburse, 2101 leaves the company
  // and the outsider is disabled, the last two only after the form has been opened. The original
  // also charges department 100102 and CC02, which must not come back in the copy.
  const { applications } = await meeting.add({
    tripsToReimburse: [{ userId: '2003', cid: '1001' }],
    applications: [
      {
        ...pastDays,
        travelType: '工程巡检',
        travelTypeId: '3009',
        costBelongCode: 'CC02',
        costBelongName: '成本中心02',
        dispatchStatus: 1,
        dispatchType: '公务用车',
        traTools: '高铁',
        travelRangeYN: '省外',
        travelApplyUsers: [
          { userId: '2001', costCenterId: '100102' },
          { userId: '2003' },
          { userId: '2101' },
          { userId },
        ],
      } as object,
    ],
  })
  const page = await openForm(meeting, `copyId=${applications[0]!.id}`)
  await setParameters(page, { USER_FORBIDDEN: 'true' })
  await demand(page, 'staff', { userId: '2101', hasLeft: true })
  await maker.post('/travel/home/editOthersUser', { ...outsider, userId, enable: '0' })
  // The form was opened under the old conditions. It has to start again to meet the new parameter,
  // the person who left and the disabled outsider.
  await page.reload()
  expect(await readMessage(page)).toContain('赵晓宁已不在本单位，顾问甲已停用')
  expect(await readMessage(page)).toContain('因出行人周青')
  await tap(page, '移除赵晓宁')
  await tap(page, '移除顾问甲')
  await tap(page, '提交')
  // The two who can't travel are off by now, but 周青 still holds the application up: the notice on
  // opening was no mere hint, and submitting checks again.
  expect(await readMessage(page)).toContain('因出行人周青')
  await tap(page, '移除周青')
  await submitForm(page)
  const [copy] = (await readAll(meeting)).filter(({ state }: { state: number }) => state === 2)
  const { data } = await maker.post('/travel/travelApply/getTravelApply', { id: copy.id })
  // An array must match in length as well, so a single traveller here proves that the other three
  // are gone. 100102 has become 100101, and CC02 has become CC01.
  expect(data).toMatchObject({ travelApplyDetail: [{ costCenterId: '100101' }], costBelongCode: 'CC01' })
  // The company shares them now, and sends no cars any more.
  expect(data).toMatchObject({ isCostShare: true, dispatchStatus: 0 })
  // These had no row either, but nobody was asked for them anew.
  expect(data).toMatchObject({ traTools: '高铁', travelRangeYN: '省外' })
})

test('whoever changes a trip with somebody who has left is told who it is', async () => {
  const meeting = meet()
  const travelApplyUsers = [{ userId: '2001' }, { userId: '2101' }] as never
  const { applications } = await meeting.add({ applications: [{ travelApplyUsers }] })
  const page = await openForm(meeting, `applyId=${applications[0]!.id}`, 'travel-apply-change')
  await demand(page, 'staff', { userId: '2101', hasLeft: true })
  await formRow(page, 'changeReason').fill('客户改期')
  await tap(page, '申请变更')
  // Compares the whole text, so that nobody but the one who left is named.
  expect(await readMessage(page)).toBe('出行人有误（赵晓宁已不在本单位）')
})

test('how a trip of several is reimbursed outlives a reload', async () => {
  const meeting = meet()
  const people = [
    {
      travelApplyId: '',
      userId: '2001',
      userCnName: '李岚',
      personType: 0,
      mobilePhone: '13800002001',
      idNumber: '1',
    },
    {
      travelApplyId: '',
      userId: '2002',
      userCnName: '王建业',
      personType: 0,
      mobilePhone: '13800002002',
      idNumber: '2',
    },
  ]
  const { applications } = await meeting.add({
    applications: [
      {
        state: 5,
        travelType: '工程建设',
        travelTypeId: '3008',
        expenditureType: '拆单报销',
        travelApplyUsers: people,
      },
    ],
  })
  const page = await openForm(meeting, `applyId=${applications[0]!.id}`)
  // `openForm` has reloaded the page already, so the row shows what was read from the draft and
  // not what the form happened to remember.
  await formRow(page, 'selectedReimmode').filter({ hasText: '拆单报销' }).waitFor()
})

test('whoever deletes a rejected application is back in the list', async () => {
  const meeting = meet()
  await meeting.add({ applications: [{ state: 3, reason: '参加展会' }] })
  const page = await meeting.phoneOf('lilan')
  await page.getByRole('button', { name: '出差申请' }).waitFor()
  const list = '/#/src/pages/package-travel/apply-order-list/apply-order-list'
  await page.goto(new URL(list, page.url()).href)
  await page.reload()
  await onTop(page).getByRole('button', { name: '参加展会' }).tap()
  await tap(page, '编辑')
  await tap(page, '删除')
  await readMessage(page)
  await sees(page, '删除成功')
  // The filter button belongs to the list, so finding it on top shows that neither the form nor
  // the deleted application's page is left in front.
  await onTop(page).getByRole('button', { name: '状态' }).first().waitFor()
  expect(await readAll(meeting)).toEqual([])
})

// ---- nothing is told as done because something else is alike ----

const isTold = (page: Page) => page.getByText(/成功/).filter({ visible: true }).count()

test('a refused application is not taken for an earlier one to another city', async () => {
  const meeting = meet()
  const page = await meeting.phoneOf('lilan')
  await startTrip(page)
  await tap(page, '提交')
  await tap(page, '确定')
  await sees(page, '选择审批人')
  // Meanwhile, on another phone.
  const [startDate, endDate] = await page.evaluate(() =>
    [0, 1].map((days) => new Date(Date.now() + days * 86_400_000).toLocaleDateString('sv')),
  )
  // Today and tomorrow are worked out in the browser, so that they follow its clock and time zone.
  // The Swedish format writes a day as year-month-day. This application has no end city of its own
  // here, so it resembles the refused one without being it.
  await meeting.add({ applications: [{ state: 2, reason: '客户现场实施', startDate, endDate }] })
  await tap(page, '确认')
  await readMessage(page)
  // `isTold` counts at once and doesn't wait. The message has to be read first, or 0 would only
  // mean that nothing has been shown yet.
  expect(await isTold(page)).toBe(0)
  expect(await readAll(meeting)).toHaveLength(1)
})

test('a draft that never arrived is not taken for what it was before', async () => {
  const meeting = meet()
  // Cars were sent then, others could book for it, and trips of its type were charged to projects.
  const former = {
    state: 5,
    openBookFlight: 1,
    dispatchStatus: 1,
    dispatchType: '公务用车',
    wbsId: 'W-1',
    wbsName: '老项目',
  }
  const { applications } = await meeting.add({ applications: [former as object] })
  const page = await openForm(meeting, `applyId=${applications[0]!.id}`)
  await formRow(page, 'remark').fill('带两台样机')
  await demandFaults(page, { kind: 'lostRequest', path: 'submitTravelBill' })
  await tap(page, '暂存')
  await sees(page, '检查网络')
  expect(await isTold(page)).toBe(0)
  // Called without a fault, it lifts those set before, and the next save gets through.
  await demandFaults(page)
  expect(await formRow(page, 'remark').inputValue()).toBe('带两台样机')
  await tap(page, '暂存')
  await sees(page, '暂存成功')
  const maker = await meeting.clientOf('lilan')
  const { data } = await maker.post('/travel/travelApply/getTravelApply', { id: applications[0]!.id })
  // One row in the list: the second attempt has replaced the draft and not added another beside
  // it.
  expect([data.remark, (await readAll(meeting)).length]).toEqual(['带两台样机', 1])
  expect(data).toMatchObject({ openBookFlight: 0, dispatchStatus: 0, wbsId: '' })
})

test('a draft that was written on elsewhere is replaced only by a yes, and not once it was submitted there', async () => {
  const meeting = meet()
  const [draft] = (await meeting.add({ applications: [{ state: 5 }] })).applications
  const page = await openForm(meeting, `applyId=${draft!.id}`)
  await formRow(page, 'remark').fill('带两台样机')
  const maker = await meeting.clientOf('lilan')
  // Writes to the same draft as a second phone would. Bill type 5 leaves it a draft, 1 submits it.
  const write = (remark: string, billType: number, pictureData?: string[]) =>
    maker.post('/travel/travelApply/submitTravelBill', { ...handedIn(draft!), remark, billType, pictureData })
  const readRemark = async () =>
    (await maker.post('/travel/travelApply/getTravelApply', { id: draft!.id })).data.remark

  // There, too, a file alone would be lost.
  await write(String(draft!.remark ?? ''), 5, ['data:application/pdf;base64,AAAA'])
  await tap(page, '暂存')
  expect(await readMessage(page, '取消')).toContain('已在别处更新')
  await write('带合同', 5)
  await tap(page, '暂存')
  expect(await readMessage(page, '取消')).toContain('已在别处更新')
  // The question was answered with no, so what was written elsewhere still stands.
  expect(await readRemark()).toBe('带合同')
  await demandFaults(page, { kind: 'lostRequest', path: 'submitTravelBill' })
  await tap(page, '暂存')
  await readMessage(page, '覆盖')
  await sees(page, '检查网络')
  await demandFaults(page)
  // No question is read this time: the yes given before the request was lost still holds, since
  // nobody has written to the draft in between.
  await tap(page, '暂存')
  await sees(page, '暂存成功')
  expect(await readRemark()).toBe('带两台样机')

  const again = await openForm(meeting, `applyId=${draft!.id}`)
  await formRow(again, 'remark').fill('带三台样机')
  // Submitted from elsewhere while this form is open. From here on a yes must no longer replace
  // it, so the phone is only told.
  await write('带合同', 1)
  await tap(again, '提交')
  expect(await readMessage(again)).toContain('已提交')
  expect(await readRemark()).toBe('带合同')
})

// Without approvers the first change is left waiting. With both of them agreeing, one after the
// other, it takes effect before the second phone confirms.
test.each<[string, string, [account: string, userId: string][]]>([
  ['waits', '不可变更', []],
  [
    'is in effect',
    '已有其他变更',
    [
      ['wangjianye', '2002'],
      ['zhouqing', '2003'],
    ],
  ],
])(
  'of two phones that change one trip, the second undoes nothing: the first change %s',
  async (_, told, approvers) => {
    const meeting = meet()
    const { applications } = await meeting.add({ applications: [{ endCity: '上海' }] })
    const { id } = applications[0]!
    const page = await openForm(meeting, `applyId=${id}`, 'travel-apply-change')
    await formRow(page, 'changeReason').fill('客户改期')
    await chooseCity(page, 'endCity', '苏州')
    await tap(page, '申请变更')
    await sees(page, '选择审批人')
    const other = await meeting.clientOf('lilan')
    // The same reason as on the page, but another city. Whoever compared the reason alone would
    // take this change for the page's own and report success.
    const change = changed(applications[0]!, { changeReason: '客户改期', endCity: '广州' })
    await other.post('/travel/travelApply/updateTravelApply', change)
    for (const [account, aprvUser] of approvers) {
      const approver = await meeting.clientOf(account)
      const agreement = decision({ billId: id, billTypeID: '10001', aprvUser })
      await approver.post('/travel/travelApply/aprvBill', agreement)
    }
    await tap(page, '确认')
    expect(await readMessage(page)).toContain(told)
    expect(await isTold(page)).toBe(0)
    // One application, with the other phone's city: 苏州 from this page has not got through.
    expect(await readAll(meeting)).toMatchObject([{ endCity: '广州' }])
  },
)

// Each row brings what happens, the words that tell of it, and a function that makes it happen on
// the platform for the trip with the given id.
test.each<[happens: string, told: string, (meeting: Meeting, id: string) => Promise<unknown>]>([
  [
    'somebody who was taken off has got a ticket',
    '周青存在有效订单',
    ({ add }, applyId) => add({ orders: [{ applyId, typeId: 0, userId: '2003' }] }),
  ],
  [
    'a flight is booked outside its days',
    '超出其可订日期范围',
    ({ add }, applyId) => add({ orders: [{ applyId, typeId: 0, startDate: dayFromNow(60) }] }),
  ],
  [
    'the trip is given up',
    '已取消',
    async ({ clientOf }, id) =>
      (await clientOf('lilan')).post('/travel/travelApply/cancelTrip', { id, cid: '1001', userId: '2001' }),
  ],
])('a change stops if, while its approvers are chosen, %s', async (_, told, happen) => {
  const meeting = meet()
  const travellers = [{ userId: '2001' }, { userId: '2003' }] as never
  const { applications } = await meeting.add({
    applications: [{ endCity: '上海', travelApplyUsers: travellers }],
  })
  const { id } = applications[0]!
  const page = await openForm(meeting, `applyId=${id}`, 'travel-apply-change')
  await formRow(page, 'changeReason').fill('客户改期')
  await tap(page, '移除周青')
  await tap(page, '申请变更')
  await sees(page, '选择审批人')
  // By now the form has passed its checks and shows the approvers. Only a further check on
  // confirming can notice what happens here.
  await happen(meeting, id)
  await tap(page, '确认')
  await sees(page, told)
  expect(await isTold(page)).toBe(0)
  // Still state 1. A change that had gone out would have left the trip waiting in state 2.
  expect(await readAll(meeting)).toMatchObject([{ state: 1 }])
})

test.each(['while the form is open', 'while its approvers are chosen'])(
  'a trip whose costs go to the accounts %s keeps its type, and whoever has chosen another is told',
  async (moment) => {
    const meeting = meet()
    const type = { travelType: '项目实施', travelTypeId: '3002' }
    const { applications } = await meeting.add({ applications: [{ ...type, endCity: '上海' }] })
    const { id: applyId } = applications[0]!
    const page = await openForm(meeting, `applyId=${applyId}`, 'travel-apply-change')
    await formRow(page, 'changeReason').fill('客户改期')
    await chooseType(page, '客户拜访')
    const handOver = () => meeting.add({ orders: [{ applyId, typeId: 0, reimburseStatus: 1 }] })
    // Handed over here, the order is met when the form is sent on; handed over further down, only
    // when the approvers are confirmed. Both ways must end in the same message.
    if (moment === 'while the form is open') await handOver()
    await goOn(page)
    if (moment !== 'while the form is open') {
      await sees(page, '选择审批人')
      await handOver()
      await tap(page, '确认')
    }
    expect(await readMessage(page)).toContain('“出差类别”不可再变更')
    expect(await isTold(page)).toBe(0)
    // The form shows what goes out next.
    await onTop(page).locator('.row', { hasText: '项目实施' }).waitFor()
    // The second attempt carries the old type again, and so it goes through with the rest of the
    // change.
    await goOn(page)
    await tap(page, '确认')
    await sees(page, '变更申请成功')
    expect(await readAll(meeting)).toMatchObject([{ state: 2, travelType: '项目实施' }])
  },
)
