/*
 * Checks which amount an approval of a hotel order records, and when a changed price stops it. The
 * first table reads an order through `readForApproval` and hands the result to `decisionOf`; the
 * second gives `findObjection` an order that was read before and lets the price be asked again.
 * Both answer through the same mocked server.
 */
import { expect, test, vi } from 'vitest'

/**
 * `vi.mock` is hoisted above the imports, so what its factory uses has to be hoisted as well.
 */
const server = vi.hoisted(() => ({
  queryOrderDetails: vi.fn(),
  queryOrderRefundDetails: async () => ({ code: 0, data: null }),
  closeNoTicketOrExpireBill: async () => ({ code: 0, data: null }),
  getHotelProductByProductId: vi.fn(),
}))
vi.mock('@/api', () => ({ default: server }))

import { decisionOf, findObjection, readForApproval } from './business'

const [STAY, OWN_COST] = ['10002', '10012']

// Two nights at 600 make 1200. Without daily prices no present price is found, and `totalAmount`
// 760 steps in. A fee of 0 must stay 0: it is a known amount, not a missing one.
test.each<[string, string, object, number[], number]>([
  ['what the room costs by now', STAY, {}, [600, 600], 1200],
  ['what was booked, where nobody offers the room any more', STAY, {}, [], 760],
  ['the fee of a room that was given back', OWN_COST, { orderType: 'T', checkRefundFee: 120 }, [600], 120],
  ['no fee at all', OWN_COST, { orderType: 'T', checkRefundFee: 0 }, [600], 0],
  ['the cost of a stay that its guest had taken over', OWN_COST, { checkRefundFee: 700 }, [600], 700],
])('a decision says that it is about %s', async (_, aprvType, special, prices, amount) => {
  const order = { id: 1, orderType: 'O', totalAmount: 760, orderData: '{"productId":5}', ...special }
  server.queryOrderDetails.mockResolvedValue({ code: 0, data: order })
  const dailyPrices = prices.map((price) => ({ price }))
  server.getHotelProductByProductId.mockResolvedValue({ code: 0, data: { productId: 5, dailyPrices } })
  const bill = await readForApproval(1, { aprv: true, aprvType })
  expect(decisionOf(bill)).toEqual({ originalPrice: amount, aprvAmount: amount })
})

test.each<[string, 'agree' | 'reject', string, () => Promise<object>, boolean]>([
  ['agrees to a room that has become dearer', 'agree', STAY, async () => roomAt(990), true],
  ['agrees to what was read', 'agree', STAY, async () => roomAt(600), false],
  ['agrees where the price can’t be read', 'agree', STAY, () => Promise.reject({ status: 0 }), false],
  ['agrees to the cost of a stay that is over', 'agree', OWN_COST, async () => roomAt(990), false],
  ['rejects a room, whatever it costs', 'reject', STAY, async () => roomAt(990), false],
])('whoever %s', async (_, verdict, aprvType, answer, isStopped) => {
  server.getHotelProductByProductId.mockImplementation(answer)
  // The price that was read is a string, so 600 only equals `'600.00'` once it is made a number.
  // `totalAmount` differs on purpose: compared with 500, the unchanged price would raise a
  // complaint.
  const order = { id: 1, orderData: '{"productId":5}', totalAmount: '500', newPriceWithAddPrice: '600.00' }
  const objection = await findObjection(order as never, verdict, { aprv: true, aprvType })
  expect(objection).toEqual(isStopped ? { complaint: expect.stringContaining('￥990') } : undefined)
})

const roomAt = (price: number) => ({ code: 0, data: { productId: 5, dailyPrices: [{ price }] } })
