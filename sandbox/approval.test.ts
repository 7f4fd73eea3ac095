/*
 * Takes applications through approval with several people logged in to one sandbox, and checks who
 * may decide, change, read or release what. `submit` seeds a draft and hands it in as its maker;
 * after that the tests post decisions and read the state anew. In these tests 5 is a draft, 2
 * waits for approval, 1 is agreed and 0 is cancelled. The last test does the same for a fee that
 * hangs on an order.
 */
import { expect, test } from 'vitest'
import type { Application } from './state/applications.ts'
import { dayFromNow } from './state/clock.ts'
import { cancelled, changed, handedIn } from './test-applications.ts'
import { decision, startSandbox, type Phone } from './test-client.ts'

const apply = '/travel/travelApply/'
/**
 * Two cost centres bear half each, and each has its own approver: 2002 for 100102 and 2003 for
 * 100103.
 */
const bill = {
  isCostShare: true,
  endCity: '西安',
  travelApplyDetail: [
    { costCenterId: '100102', percent: 50 },
    { costCenterId: '100103', percent: 50 },
  ],
}

/** A trip of 李岚, who hands in what was a draft until now. */
async function submit(maker: Phone, special: object = {}): Promise<Application> {
  // The state comes last, so nothing in `special` can replace it.
  const draft = { ...bill, ...special, state: 5 } as never
  const [application] = (await maker.add({ applications: [draft] })).applications
  await maker.post(`${apply}submitTravelBill`, handedIn(application!))
  return application!
}

/**
 * Takes a new phone on each call, so that several people can be logged in side by side.
 */
async function loggedIn(phone: () => Phone, userName: string): Promise<Phone> {
  const one = phone()
  await one.logIn(userName)
  return one
}

test('every cost centre agrees, and nobody decides about what is not theirs', async () => {
  const { phone } = await startSandbox()
  const [maker, first, second] = await Promise.all(
    ['lilan', 'wangjianye', 'zhouqing'].map((name) => loggedIn(phone, name)),
  )
  const application = await submit(maker!)
  const { id } = application
  const read = async () => (await maker!.post(`${apply}getTravelApply`, { id })).data
  // The sender and the approver named in the bill are given apart, so a test can let them differ.
  const decide = async (who: Phone, aprvUser: string, costCenterId: string) =>
    (
      await who.post(
        `${apply}aprvBill`,
        decision({ billId: id, billTypeID: '10001', costCenterId, aprvUser }),
      )
    ).data

  // Naming the right approver doesn't help: the login counts, and the maker is not that approver.
  // In the next line the approver is real, but the cost centre belongs to somebody else.
  expect(await decide(maker!, '2002', '100102')).toContain('不在您的待审批')
  expect(await decide(second!, '2003', '100102')).toContain('不在您的待审批')
  // The array's parts run in order, so the state is read after the decision. One of two agreements
  // leaves it at 2; the second brings 1.
  expect([await decide(first!, '2002', '100102'), (await read()).state]).toEqual(['', 2])
  expect([await decide(second!, '2003', '100103'), (await read()).state]).toEqual(['', 1])

  const change = changed(application, { endCity: '成都' })
  // An approver may not cancel or change another's application. The two calls refuse in different
  // ways, one with a message and one with a code.
  expect((await first!.post(`${apply}cancelBill`, cancelled(application))).data.msg).toBeTruthy()
  expect((await first!.post(`${apply}updateTravelApply`, change)).data.code).toBe('201')

  // A change to an agreed application opens the approval again. Revoking it brings back the agreed
  // version, with both its old destination and state 1.
  await maker!.post(`${apply}updateTravelApply`, change)
  expect(await read()).toMatchObject({ state: 2, endCity: '成都' })
  await maker!.post(`${apply}revokeBill`, change)
  expect(await read()).toMatchObject({ state: 1, endCity: '西安' })
  await maker!.post(`${apply}cancelBill`, cancelled(application))
  expect((await read()).state).toBe(0)
})

test('whoever is chosen stands in for an approver, and may look at the bill before and after', async () => {
  const { phone } = await startSandbox()
  const [maker, chosen, passedOver] = await Promise.all(
    ['lilan', 'zhouqing', 'wangjianye'].map((name) => loggedIn(phone, name)),
  )
  const costCenterId = '100102'
  // Puts 2003 in the place of 2002, who would otherwise approve for this cost centre.
  const auditUserList = [{ costCenterId, userId: 2003 }]
  const travelApplyDetail = [{ costCenterId, percent: 100 }]
  const { id } = await submit(maker!, { travelApplyDetail, auditUserList })
  const read = async (who: Phone) => (await who.post(`${apply}getTravelApply`, { id })).data
  // Whoever was replaced can't even read the bill and gets an empty object.
  expect([await read(passedOver!), await read(chosen!)]).toMatchObject([
    {},
    { state: 2, travelApplyDetail: [{ travelApplyId: id }] },
  ])

  const action = decision({ billId: id, billTypeID: '10001', costCenterId, aprvUser: '2003' })
  // Each case spoils one thing in an otherwise valid decision: the path, the bill type or the
  // state.
  for (const [path, wrong] of [
    ['/travel/orderCreate/aprvBill', {}],
    [`${apply}aprvBill`, { billTypeID: '10013' }],
    [`${apply}aprvBill`, { state: 0 }],
  ] as const) {
    expect((await chosen!.post(path, { ...action, ...wrong })).data).not.toBe('')
  }
  expect(
    (await chosen!.post(`${apply}changeRejectBill`, { ...bill, id, cid: '1001', changeReason: '改期' })).data,
  ).not.toBe('')
  // The untouched action still succeeds, so none of the refused tries used up the open step.
  expect((await chosen!.post(`${apply}aprvBill`, action)).data).toBe('')
  expect((await read(chosen!)).state).toBe(1)
})

test('of an application others learn nothing, and its budget is not theirs to free', async () => {
  const { phone } = await startSandbox()
  const [maker, other] = await Promise.all(['lilan', 'helin'].map((name) => loggedIn(phone, name)))
  const budget = { flgid: '7001', fszNum: 100 }
  const { id, travelApplyNum } = await submit(maker!, { ...budget, processDefName: 'travel' })
  // The snapshot and the booking are made first so that there is something to hide: without them
  // the maker's own answers could be empty as well.
  const picture = { id, applyNum: travelApplyNum, cid: '1001', userId: '2001', authWay: 'app' }
  await maker!.post(`${apply}takeSnapshot`, picture)
  await maker!.post(`${apply}writeYszxsForThrid`, { ...budget, travelApplyNum })

  // Each entry holds a path, its question and the answer that gives nothing away, which has its
  // own form for each call.
  for (const [path, question, nothing] of [
    [`${apply}getTravelApply`, { id }, {}],
    [`${apply}applyFileIsExist`, { id }, false],
    ['/travel/approverLog/getApproverLogList', { billId: id }, []],
    ['/travel/api/qarn/findInstanceInfo', { businessKey: id }, { code: 200, data: [], message: '' }],
  ] as const) {
    // The maker must get more than that, or the other's empty answer would prove nothing.
    expect((await maker!.post(path, question)).data).not.toEqual(nothing)
    expect((await other!.post(path, question)).data).toEqual(nothing)
  }
  const release = (who: Phone) => who.post(`${apply}delYszxByBillidForThird`, { ...budget, travelApplyNum })
  expect((await release(other!)).status).toBe(403)
  // The maker's release still finds the booking, so the refused one has freed nothing.
  expect((await release(maker!)).data.state).toBe('1')
})

test('a fee is sent to its approvers today, however old its order is, and stays open for them', async () => {
  const { phone } = await startSandbox()
  const maker = await loggedIn(phone, 'lilan')
  // `applyId` must match the application seeded in the next line. The start date is fixed, while
  // the approval steps below must carry the current day.
  const fee = { typeId: 0, corpPersonStatus: 0, applyId: '77', startDate: '2026-03-04' } as const
  const { orders } = await maker.add({ applications: [{ id: '77' }], orders: [fee] })
  const { id } = orders[0]!
  const asked = await maker.post('/travel/personalPay/startOfficialToPrivateFlow', {
    id,
    billTypeId: '10008',
    cid: '1001',
    passengerList: [{ userId: '2001', userCnName: '李岚' }],
    billCostCenters: [{ costCenterId: '100101' }],
  })
  expect(asked.data.code).toBe(200)
  const steps = (await maker.post('/travel/approverLog/getApproverLogList', { billId: id })).data
  // Checked before the loop, which would pass without a single comparison if the list were empty.
  expect(steps).toHaveLength(2)
  // The dates are compared as text, which keeps their order as long as they are written year
  // first.
  for (const { aprvDate } of steps) expect(aprvDate >= dayFromNow(0)).toBe(true)
  const closed = await maker.post('/travel/orderCreate/closeNoTicketOrExpireBill', { billId: id })
  expect(closed.data.message).toBe('')
})
