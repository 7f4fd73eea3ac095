import { afterEach, expect, test, vi } from 'vitest'
import { startSandbox } from './test-client.ts'

afterEach(() => void vi.useRealTimers())

test('whoever approves a trip sees its orders, and changes nothing about them', async () => {
  const { phone } = await startSandbox()
  const [traveller, approver] = [phone(), phone()]
  const { orders } = await traveller.add({
    applications: [{ id: '8001', state: 2 }],
    orders: [{ applyId: '8001', travelTypeId: '' }],
  })
  const { id } = orders[0]!
  await traveller.logIn('lilan')
  await approver.logIn('wangjianye')
  expect((await approver.post('/travel/orderCreate/findOrder', { id })).data).toMatchObject({ id })

  const change = { id, travelTypeId: '3002' }
  const path = '/travel/home/updateOrderTravelType'
  expect((await approver.post(path, change)).data).toMatchObject({ code: 500 })
  expect((await traveller.post(path, change)).data).toMatchObject({ code: 200 })
})

test('a stay is given back free of charge until the day before, by the calendar of the platform', async () => {
  // Four in the morning of the second.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.parse('2026-05-01T20:00:00Z') })
  const traveller = (await startSandbox()).phone()
  const { orders } = await traveller.add({
    orders: ['2026-05-02', '2026-05-03'].map((startDate) => ({ typeId: 14, startDate })),
  })
  await traveller.logIn('lilan')
  const check = async ({ orderNum }: { orderNum: string }) =>
    (await traveller.post('/travel/recuperation/refundOrderCheck', { orderNum })).data.result.canCancel
  expect(await Promise.all(orders.map(check))).toEqual(['F', 'T'])
})
