/*
 * Takes a new seat and two kinds of change through checks, record and sending, with the platform
 * and the login mocked. Each must be paid by the traveller, carry no cost centres, need no
 * approval and make just one call.
 */
import { expect, it, vi } from 'vitest'
import { totalOf } from '@/utils/money'
import { newSeatForm, privateSteps, toPrivateBooking } from './booking'
import { booking, change, kindOf } from './roads'

/**
 * Mock factories run before the rest of the module, so the array they write to has to be hoisted
 * as well.
 */
const asked = vi.hoisted(() => [] as string[])
vi.mock('@/api', () => ({
  default: new Proxy(
    {},
    {
      // Any method name gets an answer, and its name is noted when it is called. A call nobody
      // expected would thus show up in `asked` instead of failing as missing.
      get: (_, name: string) => async () => (asked.push(name), { code: 0, data: { returnCode: '0000' } }),
    },
  ),
}))
vi.mock('@/session', async (original) => ({
  ...(await original<object>()),
  loginContext: () => ({ loginOrgId: '1001', userId: '1' }),
}))

/**
 * `search` is spread last, so a case can add to the search or replace parts of it. The flight
 * leaves at 23:30 and lands at 01:10, which is why the landing date is a day later.
 */
const formOf = (search: object) =>
  newSeatForm(
    {
      selectedCabin: { finallyPrice: 900, discount: 75, preChangeFee: 40, isOver: true } as never,
      selectedFlightInfo: {
        flightNum: 'QK1',
        takeoffTime: '20270105233000',
        landingTime: '20270106011000',
        adultAirportPrice: 50,
        adultFuelPrice: 30,
      } as never,
      searchCondition: {
        from: { city: '北京' },
        to: { city: '上海' },
        date: '2027-01-05',
        isBookOther: false,
        passengers: [{ userId: '1', idNumber: '1', mobilePhone: '13800002001' }],
        ...search,
      },
    },
    false,
  )
const ticket = { id: 1, originalPrice: 1000 }

// The last number is what is due. A new seat costs 900 + 50 + 30 = 980. A change costs the
// difference in fare and the fee: 900 - 1000 + 40 = -60, or -100 where there is no fee. The
// record's `totalAmount` is 980 in all three.
it.each([
  ['a seat', booking, {}, undefined, { orderType: 'O' }, 980],
  [
    'a change for a cheaper seat',
    change,
    { billNum: 'F1', ticketNum: '781', freeWillFlag: 'Y' },
    ticket,
    { orderType: 'G', billNum: 'F1', ticketNum: '781', freeWillFlag: 'Y', preChangeFee: 40 },
    -60,
  ],
  [
    'another seat where the airline has moved the flight',
    change,
    { billNum: 'F1', ticketNum: '781', freeWillFlag: 'N' },
    ticket,
    { orderType: 'G', freeWillFlag: 'N', preChangeFee: 0 },
    -100,
  ],
])(
  '%s is ordered at the traveller’s expense, and the company isn’t asked',
  async (_, road, search, old, said, due) => {
    const form = { ...formOf(search), ticket: old }
    // Emptied in place, because the mock goes on writing to this same array.
    asked.length = 0
    for (const step of privateSteps) expect(await step(form)).toBeFalsy()
    const kind = kindOf(road, form)
    const order = toPrivateBooking(form)
    expect(order).toMatchObject({ corpPayType: 1, totalAmount: 980, landingDate: '2027-01-06', ...said })
    expect(order).not.toHaveProperty('billCostCenters')
    expect(kind.needsApproval(order)).toBe(false)
    await kind.send(order)
    expect(asked).toEqual([road.call])
    expect(totalOf(road.lines(form))).toBe(due)
  },
)
