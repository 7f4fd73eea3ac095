/*
 * Feeds orders through `payKinds` and checks the payment state that comes out. Only the API is
 * mocked, so finding and judging an order run as they do in the app.
 */
import { expect, it, vi } from 'vitest'
import { payKinds } from './kinds'

/**
 * One mock serves both queries, as each case loads a single kind.
 */
const ask = vi.hoisted(() => vi.fn())
vi.mock('@/api', () => ({ default: { queryOrderDetails: ask, queryFlightOrderDetails: ask } }))

/**
 * A case's own fields are spread after these: `payStatus: 1` replaces the 0.
 */
const part = { payStatus: 0, personPayAmount: 120 }

// 'gone' is what remains when no other state fits, as for a stay with status 6.
it.each([
  ['a stay that its hotel waits to have paid', 'personalHotel', { ...part, orderStatus: 3 }, 'due'],
  ['one that is paid', 'personalHotel', { ...part, orderStatus: 3, payStatus: 1 }, 'taken'],
  ['one that is still on its way to the hotel', 'personalHotel', { ...part, orderStatus: 0 }, 'early'],
  ['one that somebody has to agree to', 'hotel', { ...part, orderStatus: 1 }, 'early'],
  ['one that is full', 'hotel', { ...part, orderStatus: 6 }, 'gone'],
  ['a flight whose seat is held', 'personalFlight', { orderStatus: '70000' }, 'due'],
  ['one whose seat is looked for', 'personalFlight', { orderStatus: '90001' }, 'early'],
  ['a change whose seat is looked for', 'personalFlight', { orderStatus: '90001G' }, 'early'],
  ['one that is cancelled', 'personalFlight', { orderStatus: '30000' }, 'gone'],
] as const)('%s', async (_, kind, order, state) => {
  ask.mockResolvedValue({ code: 200, data: { id: 7, ...order } })
  expect((await payKinds[kind].load(7)).state).toBe(state)
})
