/*
 * Drives the sandbox's calls for applications, budgets, reminders and choice lists through
 * simulated phones, and checks what comes back. Each test starts a sandbox of its own and logs in
 * before it posts; where records are needed, `add` puts them there first. Within a test the order
 * of calls matters, since later steps rely on what earlier ones left behind. Most checks read the
 * state through another call instead of relying on the reply to the change.
 */
import { expect, test } from 'vitest'
import { cancelled, changed, handedIn } from './test-applications.ts'
import { decision, startSandbox, type Phone } from './test-client.ts'

const apply = '/travel/travelApply/'
/**
 * The company and the user behind the login `lilan`, as the calls expect them in the query.
 */
const own = { cid: '1001', userId: '2001' }

/** A type that wants files. */
const meeting = { travelTypeId: '3001', travelType: '会议' }
/**
 * One file as a data URL; its media type is what the later test sees again as the ending `pdf`.
 */
const pictureData = ['data:application/pdf;base64,AAAA']

test('an application that was cancelled is handed in anew', async () => {
  const phone = (await startSandbox()).phone()
  await phone.add({ applications: [meeting] })
  await phone.logIn('lilan')
  const ask = async (call: string, query: object) => (await phone.post(apply + call, query)).data
  // Gives the destinations of all applications in one state, so a single comparison shows both
  // that the trip is there and that it is there once.
  const inState = async (state: number) => {
    const { rows } = await ask('getTravelApplyListWithParam', { ...own, pageNum: 0, pageSize: 10, state })
    return rows.map(({ endCity }: { endCity: string }) => endCity)
  }
  const [{ id }] = await ask('getTravelApplyListForHomePage', {
    ...own,
    applyTypeList: [0],
    model: 'selected',
    travelerId: '',
  })
  // The form is filled from what the sandbox returned, and the files this travel type wants are
  // added.
  const application = { ...handedIn(await ask('getTravelApply', { id })), pictureData }

  await ask('cancelBill', cancelled(application))
  expect(await inState(0)).toEqual(['上海'])

  // Each of the two faulty copies breaks one rule only, so the message shows which check refused
  // it: first an end long before the start, then no files with the dates intact.
  const mistaken = { ...application, endDate: '2001-01-01' }
  expect(await ask('submitTravelBill', mistaken)).toEqual({ message: '出差日期有误' })
  const bare = { ...application, pictureData: [] }
  expect(await ask('submitTravelBill', bare)).toEqual({ message: '缺少附件' })
  // What only the platform decides is not taken from the sender, and a repeat of the browser's own counts once.
  const claim = { ...application, userId: '2003', state: 1, billType: 2 }
  // The awaits in the array run in turn, so the repeat follows the submission. Both must return
  // the id of the cancelled application, not a new one.
  expect([await ask('submitTravelBill', claim), (await phone.repeat()).data]).toMatchObject([{ id }, { id }])
  // One entry in state 2 also proves that the claimed state 1 was ignored and that the repeat made
  // no second trip.
  expect(await inState(2)).toEqual(['上海'])
  expect(await ask('getTravelApply', { id })).toMatchObject({ userId: '2001', changeReason: '' })
})

test('a trip of several people comes back with all that the company knows of them', async () => {
  const phone = (await startSandbox()).phone()
  // Only ids are given, and the cast lets such partial records through the type check. The names
  // and person types expected below must be filled in by the sandbox.
  const travellers = [{ userId: '2001' }, { userId: '2007' }] as never[]
  const { applications } = await phone.add({ applications: [{ travelApplyUsers: travellers, state: 5 }] })
  await phone.logIn('lilan')
  const { id } = applications[0]!
  const read = async () => (await phone.post(`${apply}getTravelApply`, { id })).data
  const whole = {
    endCityCode: '310100',
    travelApplyUsers: [
      { userCnName: '李岚', personType: 0 },
      { userCnName: '何琳', personType: 0 },
    ],
    travelApplyDetail: [{ percent: 50 }, { percent: 50 }],
  }
  const draft = await read()
  expect(draft).toMatchObject(whole)
  // The form names them by what it shows.
  const travelApplyUsers = draft.travelApplyUsers.map((one: object) => ({ ...one, personType: undefined }))
  // The types are blanked on purpose: the second reading must show 0 for both people again, with
  // the state gone from 5 to 2.
  await phone.post(`${apply}submitTravelBill`, { ...handedIn(draft), travelApplyUsers })
  expect(await read()).toMatchObject({ ...whole, state: 2 })
})

test('an application keeps its files, its orders and what was changed in it', async () => {
  const { phone } = await startSandbox()
  // Three phones share one sandbox: the maker's and those of the two approvers, each with its own
  // login.
  const [maker, first, second] = [phone(), phone(), phone()]
  // The second application lies in 2019 and serves only for the archive check at the end.
  const { applications, orders } = await maker.add({
    applications: [meeting, { startDate: '2019-03-04', endDate: '2019-03-05' }],
    orders: [{ aCityName: '苏州' }],
  })
  const [id, past] = applications.map((application) => application.id)
  await Promise.all([maker.logIn('lilan'), first.logIn('wangjianye'), second.logIn('zhouqing')])
  const ask = async (path: string, query: object) => (await maker.post(`/travel/${path}`, query)).data
  // Reduces each stored file to the ending of its path, which is enough to tell the attachment
  // from the snapshot.
  const files = async () =>
    (await ask('flight/queryAttachmentImage', { expenseId: id })).map(
      ({ orginalFilePath }: { orginalFilePath: string }) => orginalFilePath.split('.').at(-1),
    )
  const [application] = applications
  const change = changed(application!, {
    endCity: '苏州',
    changeReason: '客户改期',
    isChangeAccountFile: true,
  })
  const decide = async (who: Phone, aprvUser: string, state: number) => {
    const action = decision({ billId: id, billTypeID: '10001', aprvUser, state })
    await who.post('/travel/travelApply/aprvBill', action)
  }

  await ask('travelApply/updateTravelApply', { ...change, pictureData })
  expect(await files()).toEqual(['pdf'])
  // State 2 turns the change down, and the file that came with it goes too. The change must
  // therefore be handed in again before both approvers agree with state 1.
  await decide(first, '2002', 2)
  expect(await files()).toEqual([])
  await ask('travelApply/updateTravelApply', { ...change, pictureData })
  await decide(first, '2002', 1)
  await decide(second, '2003', 1)
  const picture = { ...own, id, applyNum: application!.travelApplyNum, authWay: 'app' }
  // The snapshot is stored as a file of the application, so an `svg` joins the `pdf`.
  await ask('travelApply/takeSnapshot', picture)
  expect(await files()).toEqual(['pdf', 'svg'])
  // Those that are there count.
  const later = { ...change, isChangeAccountFile: false, pictureData: [] }
  expect(await ask('travelApply/judgeEditApply', later)).toEqual({ message: '' })
  const log = (await ask('travelApply/getChangeLog', { cid: '1001', applyId: id })).result.rows
  // The later, agreed change is expected first and the refused one after it. Within the first, the
  // items are the reason with its new value and the destination with its old one.
  expect(log).toMatchObject([
    { changeStatus: 1, changeItemList: [{ changeAfterVal: '客户改期' }, { changeBeforeVal: '上海' }] },
    { changeStatus: 2 },
  ])

  const order = orders[0]!.id
  // A function and not a value, because it is asked before and after the order is linked.
  const linked = () => ask('travelApply/getOrderListByApplyId', { cid: '1001', applyId: id })
  expect(await linked()).toEqual([])
  await ask('travelApply/updateApplyIdByOrderId', { id: order, applyId: id })
  // In this answer `cid` holds the order's id, not a company.
  expect(await linked()).toMatchObject([{ type: '10003', cid: order, endCity: '苏州' }])

  // A trip of an archived year is not found by the usual call, which gives an empty object; the
  // archive call needs the year as well.
  expect(await ask('travelApply/getTravelApply', { id: past })).toEqual({})
  expect(await ask('travelApply/getArchiveTravelApply', { id: past, archiveYear: '2019' })).toMatchObject({
    id: past,
  })
})

test('a budget is spent once', async () => {
  const phone = (await startSandbox()).phone()
  await phone.logIn('lilan')
  const ask = async (call: string, amount: number, travelApplyNum = 'CL1') => {
    const bill = { ...own, travelApplyNum, flgid: '7002', fszNum: amount }
    return (await phone.post(apply + call, bill)).data
  }
  // The verdict is JSON text inside `msg`, so it is parsed a second time. A result of 1 means that
  // the amount fits, 3 that it doesn't.
  const verdict = async (amount: number, applyNum?: string) =>
    JSON.parse((await ask('checkYsppzxForThrid', amount, applyNum)).msg).CHECKRESULT

  // These two amounts pin the limit: 3000 is just allowed, 3001 is not.
  expect([await verdict(3000), await verdict(3001)]).toEqual(['1', '3'])
  expect((await ask('writeYszxsForThrid', 2000)).state).toBe('1')
  // After 2000 is booked for CL1, that application may still ask for 3000, as its own booking
  // isn't held against it. For CL2 only 1000 is left, so 1001 fails.
  expect([await verdict(3000), await verdict(1001, 'CL2')]).toEqual(['1', '3'])
  // 2000 booked and 1000 asked make 3000 of 3000, hence 100.0%.
  expect(await ask('checkYsppzxForThridWidthBudget', 1000, 'CL2')).toEqual({
    ctrlDetailList: [{ executionPercentage: '100.0%' }],
  })
  expect((await ask('delYszxByBillidForThird', 2000)).state).toBe('1')
  // The booking is already gone, so a second release frees nothing and says 0.
  expect((await ask('delYszxByBillidForThird', 2000)).state).toBe('0')
  expect(await verdict(3000, 'CL2')).toBe('1')
})

test('an earlier trip is held against whoever has not finished it', async () => {
  const phone = (await startSandbox()).phone()
  await phone.add({ tripsToReimburse: [{ userId: '2004', cid: '1002' }], ordersToConfirm: ['2006'] })
  await phone.logIn('lilan')
  const ask = async (path: string, query: unknown) => (await phone.post(`/travel/${path}`, query)).data.data
  // Of the two people asked about, only the one with an unfinished trip is returned, even though
  // that person belongs to another company than the asker.
  expect(await ask('base/findAllByMobilePhones', ['13800002004', '13800002001'])).toMatchObject([
    { state: 1, userCnName: '陈屿', cid: '1002' },
  ])
  // The same question in two forms: here numbers go in and come back, while the next call takes
  // ids joined by a comma and answers with an object keyed by id.
  expect(await ask('base/filterConsumeUnConfirmUser', { userIdList: [2006, 2001] })).toEqual([2006])
  expect(await ask('flight/getOverTimeApplyByUserId', { ...own, userId: '2006,2001' })).toEqual({ 2006: 1 })
})

test('lists to choose from come in parts, counted by row, from 0 or from 1, and a parent narrows them', async () => {
  const phone = (await startSandbox()).phone()
  await phone.logIn('lilan')
  // Returns whether there are more rows than one part holds, and how many came in this part.
  const read = async (path: string, query: object) => {
    const { data } = await phone.post(`/travel/${path}`, { cid: '1001', pageSize: 20, ...query })
    // Some of these calls wrap their answer in a further `data`, others don't.
    const { total, rows } = data.data ?? data
    return [total > 20, rows.length]
  }
  // Each entry holds the `pageNum` of the first part and of the next. A step from 0 to 20 counts
  // rows, from 0 to 1 or from 1 to 2 counts parts; the last list answers 0 with a full part and 2
  // with the rest.
  for (const [path, first, next] of [
    ['parameter/getCostCenterPage', 0, 20],
    ['base/getCostItemList', 0, 20],
    ['travelApply/getInnerOrderList', 0, 1],
    ['travelApply/getProjectCodeWithWBSList', 0, 1],
    ['parameter/getExpOrgSettingList', 1, 2],
    ['travelApply/getFinanceCostCenterSettingList', 0, 2],
  ] as const) {
    expect(await read(path, { pageNum: first })).toEqual([true, 20])
    const [, rest] = await read(path, { pageNum: next })
    // More than none and fewer than 20 shows that this is really the remainder: the first part
    // over again would have 20 rows.
    expect(rest).toBeGreaterThan(0)
    expect(rest).toBeLessThan(20)
  }
  const tasks = { famType: 1, pageNum: 1, parentCode: 'FP02' }
  expect(await read('parameter/getExpSortSettingListForApp', tasks)).toEqual([false, 3])
})
