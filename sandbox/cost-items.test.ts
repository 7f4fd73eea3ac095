/*
 * Takes a meal allowance through its life in a freshly started sandbox: refused, stored, changed,
 * deleted and finally locked. The steps build on one another, since the ids used later are read
 * from the list that the first successful save leaves behind.
 */
import { expect, test } from 'vitest'
import { startSandbox } from './test-client'

/** Meals lead nowhere, and need no receipt. */
const unasked = {
  ...Object.fromEntries(
    ['dCityName', 'aCityName', 'aCityId', 'reason', 'remark', 'costItemID', 'cabinName', 'taxRateTemp']
      .concat('categoryId', 'categoryname', 'payeeId', 'payeeName')
      .map((name) => [name, '']),
  ),
  vehicleType: 0,
  airportPrice: 0,
  amountTax: 0,
  amountTaxRate: '0.000',
  billCostCenters: [],
  pictureData: [],
}

test('a cost is kept for each traveller, within the standards, until it is handed over', async () => {
  const phone = (await startSandbox()).phone()
  await phone.logIn('lilan')
  // Two bare ids are less than the type asks of a traveller, hence the cast.
  const travelApplyUsers = [{ userId: '2001' }, { userId: '2002' }] as never
  const { applications } = await phone.add({ applications: [{ state: 4, travelApplyUsers }] })
  const who = { cid: '1001', userId: '2001' }
  const meals = {
    ...who,
    id: '',
    applyId: applications[0]!.id,
    costTypeId: '14917998',
    costType: '伙食补助',
    typeId: '2',
    subsidyType: '',
    orderStatus: '9999',
    model: 'dv',
    objTypeId: '9101',
    startDate: '2026-12-07',
    endDate: '2026-12-09',
    liveCount: 3,
    totalAmount: '300',
    discarCount: 0,
    replaceUserId: '2001,2002',
    userCnName: '李岚,王建业',
    passengerName: '李岚',
    ...unasked,
  }
  const save = async (change: object) =>
    (await phone.post('/travel/viruzoraz/saveOrderJz', { ...meals, ...change })).data
  const items = async () =>
    (
      await phone.post('/travel/orderCreate/getPersonalAccountList', {
        ...who,
        typeId: 2,
        pageIndex: 0,
        pageSize: 10,
      })
    ).data.flatMap(({ personalAccounts }: { personalAccounts: object[] }) => personalAccounts)

  // Three days come to 300 here, so 299.99 is refused for a single cent; 2007 isn't among the
  // application's travellers.
  for (const [change, message] of [
    [{ totalAmount: '299.99' }, '金额与补助标准不符'],
    [{ totalAmount: '0' }, '金额有误'],
    [{ replaceUserId: '2007' }, '补录人员不在申请单出行人中'],
  ] as const)
    expect(await save(change)).toMatchObject({ code: 2, message })
  // A refused save must leave no row behind.
  expect(await items()).toEqual([])

  expect((await save({})).code).toBe(200)
  const stored = await items()
  // Both travellers get the full 300 instead of half, and the one named last stands first.
  expect(stored).toMatchObject([
    { passengerName: '王建业', totalAmount: 300 },
    { passengerName: '李岚', totalAmount: 300 },
  ])
  const [{ id }, other] = stored
  // With an `id` the save changes that row instead of adding one: two days at 100 make 200.
  expect((await save({ id, replaceUserId: '2002', liveCount: 2, totalAmount: '200' })).code).toBe(200)
  const remove = async (...ids: string[]) =>
    (
      await phone.post(
        '/travel/orderCreate/deletePersonalAccountList',
        ids.map((one) => ({ id: one })),
      )
    ).data
  expect(await remove(other.id)).toBe(true)
  expect(await items()).toMatchObject([{ id, totalAmount: 200 }])

  const { orders } = await phone.add({ orders: [{ typeId: 2, applyId: meals.applyId, push: 1 }] })
  // One record already handed over stops the whole request, so the meal named beside it stays too
  // and the list still holds both.
  expect(await remove(id, orders[0]!.id)).toEqual({ message: '已推单报销的记录不可删除' })
  expect(await items()).toHaveLength(2)
})
