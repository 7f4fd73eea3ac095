/*
 * Tests that whoever paid for a ticket pays for its change too. At the traveller's own expense
 * neither balance nor budget is asked about and nobody approves; at the company's, the opposite
 * holds. The mocked API answers any call with empty data and notes its name in asked.
 */
import { expect, it, vi } from 'vitest'
import type { FlightOrder } from '@/api/records/flight-order'
import { globalData } from '@/global-data'
import { newOrderForm } from '../flight-order/order-form'
import { toOrder } from '../flight-order/record'
import { changeSettings } from './form-settings'

const asked = vi.hoisted(() => [] as string[])
vi.mock('@/api', () => ({
  default: new Proxy({}, { get: (_, name: string) => async () => (asked.push(name), { code: 0, data: {} }) }),
}))
vi.mock('@/session', async (original) => ({
  ...(await original<object>()),
  loginContext: () => ({ loginOrgId: '1001', userId: '1' }),
}))

// The payer is a text in one row and a number in the other; the order has to hold a number for
// both.
it.each([
  ['1', true],
  [0, false],
])(
  'a ticket whose payer is %s is changed at the traveller’s own expense: %s',
  async (corpPayType, isPrivate) => {
    globalData.startFlowSource = 'qarn'
    const form = newOrderForm(
      {
        selectedCabin: { isOver: true, trianPrice: 0 } as never,
        selectedFlightInfo: {
          flightNum: 'QK1',
          takeoffTime: '20270105233000',
          landingTime: '20270106011000',
        } as never,
        searchCondition: {
          from: { city: '北京' },
          to: { city: '上海' },
          date: '2027-01-05',
          isBookOther: false,
          passengers: [{ userId: '1', idNumber: '1', mobilePhone: '13800002001' }],
          applyOrder: { id: '9', reason: '巡检' },
        },
      },
      false,
    )
    form.change = { order: { id: 1, corpPayType } as unknown as FlightOrder, choice: {} as never }
    // Calls made while the form was built don't count.
    asked.length = 0
    for (const step of changeSettings.steps(async () => true)) await step(form)
    const order = { ...toOrder(form), passengerList: [{ userId: '1', isOver: true }] }
    // The properties are worked out from top to bottom, so isCompanyAsked covers the steps and not
    // what needsApproval may ask.
    expect({
      payer: order.corpPayType,
      isCompanyAsked: asked.some((call) =>
        ['getBalanceForPay', 'getOverBudgetStatusByCostCenterIds'].includes(call),
      ),
      needsApproval: await changeSettings.kind(form).needsApproval(order),
    }).toEqual({ payer: isPrivate ? 1 : 0, isCompanyAsked: !isPrivate, needsApproval: !isPrivate })
  },
)
