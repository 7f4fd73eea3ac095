/*
 * Logs in to a sandbox filled with demo data and checks that its parts agree: bills with
 * applications, applications with each other, stays with the journeys to them. The first half asks
 * the same questions as the app; the middle reads the raw orders and applications from the demo
 * route. Dates are compared as text throughout, which works because they start with the year.
 */
import { expect, test } from 'vitest'
import { stamp } from './state/clock'
import { startSandbox } from './test-client'

test('whoever is shown the demo reads the same of a trip everywhere, and nothing that can’t be', async () => {
  const phone = (await startSandbox({ hasDemo: true })).phone()
  await phone.logIn('lilan')
  const whose = { cid: '1001', userId: '2001' }
  const ask = async (path: string, question: object = whose) =>
    (await phone.post(`/travel/${path}`, question)).data
  const part = { ...whose, pageIndex: 0, pageSize: 50 }

  type Sum = { title: string; total: number }
  // Title and total are enough to compare two lists; toEqual also wants the same order of rows.
  const sumsOf = (rows: Sum[]) => rows.map(({ title, total }) => [title, total])
  const bills = (await ask('reimburse/getTravelReimburseTodoList')) as Sum[]
  expect(sumsOf((await ask('reimburse/travelReimbursement')).rows)).toEqual(sumsOf(bills))
  const toPush = (await ask('travelApply/getNoPushApplyPage', part)).result.rows as {
    applyReason: string
    totalAmount: number
    applyUserList: object[]
  }[]
  // An application for several people has a total that needn't be the bill of one, so just those
  // with a single traveller are compared.
  const alone = toPush.filter(({ applyUserList }) => applyUserList.length === 1)
  // Without this, an empty list would let the next check pass with nothing compared.
  expect(alone.length).toBeGreaterThan(1)
  expect(sumsOf(bills)).toEqual(
    expect.arrayContaining(alone.map(({ applyReason, totalAmount }) => [applyReason, totalAmount])),
  )

  const { orders, applications } = (await phone.post('/sandbox/demo')).data
  for (const { createDate } of [...orders, ...applications]) expect(createDate <= stamp()).toBe(true)
  for (const { aprvUserName } of await ask('approverLog/getApproverLogList', { billId: applications[0].id }))
    expect(aprvUserName).toBeTruthy()
  for (const { travelApplyNum, createDate, travelApplyDetail } of applications) {
    // An application created on 2030-05-03 must have 20300503 in its number.
    expect(travelApplyNum).toContain(createDate.slice(0, 10).replaceAll('-', ''))
    for (const { costCenterName } of travelApplyDetail) expect(costCenterName).toBeTruthy()
  }

  const own = applications.filter(
    ({ userId, cid, state }: Record<string, unknown>) =>
      userId === '2001' && cid === '1001' && state !== 3 && state !== 5,
  ) as { applyType: number; reason: string; startDate: string; endDate: string; endCity: string }[]
  const trips = own.filter(({ applyType }) => applyType === 0)
  const days = trips.toSorted((one, other) => one.startDate.localeCompare(other.startDate))
  // Sorted by start, each trip must begin after the day the one before ends. The first is compared
  // with an empty string, which sorts before any date.
  for (const [at, { startDate }] of days.entries())
    expect(startDate > (days[at - 1]?.endDate ?? '')).toBe(true)
  const rides = own.filter(({ applyType }) => applyType === 1)
  expect(rides.length).toBeGreaterThan(0)
  // Both ends count as overlap: a ride on 5 May belongs to a trip from 2 to 5 May.
  for (const ride of rides)
    for (const trip of trips)
      if (ride.startDate <= trip.endDate && ride.endDate >= trip.startDate)
        expect(ride.endCity).toBe(trip.endCity)

  type Booking = Record<'typeId' | 'applyId' | 'replaceUserId' | 'startDate' | 'aCityName', unknown>
  const [flight, hotel, train] = [0, 1, 6]
  // The way to a stay is a flight or train of the same application, for the same traveller, to the
  // same city.
  const wayTo = (stay: Booking) =>
    (orders as Booking[]).find(
      ({ typeId, applyId, replaceUserId, aCityName }) =>
        (typeId === flight || typeId === train) &&
        applyId === stay.applyId &&
        replaceUserId === stay.replaceUserId &&
        aCityName === stay.aCityName,
    )
  const stays = (orders as Booking[]).filter(({ typeId, applyId }) => typeId === hotel && applyId)
  expect(stays.filter(wayTo).length).toBeGreaterThan(5)
  // A stay without a journey passes here, as an empty string; the count above makes sure that
  // enough stays have one.
  for (const stay of stays) expect(String(wayTo(stay)?.startDate ?? '') <= String(stay.startDate)).toBe(true)

  const done = (await ask('reimburse/getTravelReimburseDoneList')) as Sum[]
  expect(done.length).toBeGreaterThan(0)
  const costs = { ...whose, status: 0, pageNum: 1, pageSize: 50 }
  const toConfirm = (await ask('expenseConfirm/getPage', costs)).result.rows as { reason: string }[]
  // A trip whose bill is done may not come up again among the costs to confirm.
  for (const { title } of done) expect(toConfirm.map(({ reason }) => reason)).not.toContain(title)
})
