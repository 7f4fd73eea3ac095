/*
 * Tests the change of a ticket by way of changeSettings: who pays, whom the company admits, what
 * the fee becomes, and when a refused change counts as done after all. The API is a proxy that
 * notes the name of a call in asked and answers with the entry of that name in given. Both are
 * shared by the tests of the file, so a test that changes them affects those after it.
 */
import { expect, it, vi } from 'vitest'
import type { FlightOrder } from '@/api/records/flight-order'
import { Refused } from '@/api/refusal'
import { readFlightOrder } from '@/components/order/flight/read'
import { globalData } from '@/global-data'
import { modal } from '@/utils/ModalsManager'
import { sendOnce } from '@/utils/sending-once'
import { newOrderForm } from '../flight-order/order-form'
import { toOrder } from '../flight-order/record'
import { changeCosts, changeSettings } from './form-settings'

/**
 * vi.mock is lifted above the imports, so what its factories use has to be hoisted with it.
 */
const asked = vi.hoisted(() => [] as string[])
/**
 * The number here is '2' while the form below has '1', which lets the admission test see whose
 * papers reach the order.
 */
const given = vi.hoisted((): Record<string, object> => ({
  checkFlightOrderBeforeSubmit: { code: 200, canBookList: [{ userId: 1, idNumber: '2', isOver: 1 }] },
}))
// A call without an entry in given succeeds with an empty object.
vi.mock('@/api', () => ({
  default: new Proxy(
    {},
    { get: (_, name: string) => async () => (asked.push(name), { code: 0, data: given[name] ?? {} }) },
  ),
}))
vi.mock('@/components/order/flight/read', () => ({ readFlightOrder: vi.fn() }))
vi.mock('@/session', async (original) => ({
  ...(await original<object>()),
  loginContext: () => ({ loginOrgId: '1001', userId: '1' }),
}))

/**
 * The flight leaves at 23:30 and lands at 01:10 on the next day, at a fare of 800.
 */
function formOf(order: Partial<Record<keyof FlightOrder, unknown>>) {
  const form = newOrderForm(
    {
      selectedCabin: { isOver: true, trianPrice: 0, cabinGrade: '经济舱', finallyPrice: 800 } as never,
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
  // Set by hand, because load, which does it otherwise, isn't run here. The ticket to be changed
  // has the id 1, unless the given fields say otherwise.
  form.change = {
    order: { id: 1, ...order } as unknown as FlightOrder,
    choice: { changeReasonVal: '会议延期' } as never,
  }
  return form
}

it('the change of a ticket that the company pays is covered by its money, and approved', async () => {
  globalData.startFlowSource = 'qarn'
  const form = formOf({ corpPayType: 0 })
  asked.length = 0
  // The steps run one after another and their objections are not looked at, so one that objects
  // doesn't keep the later ones from asking the platform.
  for (const step of changeSettings.steps(async () => true)) await step(form)
  const order = { ...toOrder(form), passengerList: [{ userId: '1', isOver: true }] }
  expect(order.corpPayType).toBe(0)
  expect(asked).toEqual(expect.arrayContaining(['getBalanceForPay']))
  expect(await changeSettings.kind(form).needsApproval(order)).toBe(true)
})

it.each([
  ['within it', false, { isOverPrize: 'false', passengerList: [{ isOver: false }] }],
  ['above it, too', true, { passengerList: [{ isOver: 1 }] }],
])(
  'for a traveller above the standard by the platform’s table, the company’s rules find the seat %s',
  async (_, isOver, said) => {
    const form = formOf({})
    // The check answers isOver 1 both times. A cabin within the standard overrules it and adds
    // isOverPrize 'false'; a cabin above it leaves the 1 as it is and adds nothing.
    form.cabin.isOver = isOver
    const admitted = await changeSettings.kind(form).admit!(toOrder(form))
    expect(admitted).toMatchObject(said)
    // The papers are those that were chosen.
    expect(admitted!.passengerList).toMatchObject([{ idNumber: '1', mobilePhone: '13800002001' }])
    expect('isOverPrize' in admitted!).toBe(!isOver)
  },
)

it.each([
  [{ code: 100, msg: '该乘机人不可预订' }, '该乘机人不可预订'],
  [{ code: 500, message: '服务繁忙' }, '服务繁忙'],
  [{}, '请求服务出现异常'],
])('who may not book reads why: %j', async (answer, read) => {
  const told = vi.spyOn(modal, 'showConfirm').mockResolvedValue({ confirm: false, cancel: true })
  // Kept aside and put back below, as the other tests count on the usual answer.
  const usual = given.checkFlightOrderBeforeSubmit!
  given.checkFlightOrderBeforeSubmit = answer
  const form = formOf({})
  expect(await changeSettings.kind(form).admit!(toOrder(form))).toBeUndefined()
  expect(told.mock.lastCall?.[1]).toBe(read)
  given.checkFlightOrderBeforeSubmit = usual
})

it.each<[string, 'Y' | 'N', number, string[]]>([
  ['that has risen is agreed to first', 'Y', 312, ['改签费已由￥156变为￥312，是否继续改签？']],
  ['is none where the airline has moved the flight', 'N', 0, []],
])('a fee for the change %s', async (_, freeWillFlag, fee, questions) => {
  // Spying again gives the same spy, so the calls of the earlier case are cleared before the
  // questions are compared.
  const told = vi.spyOn(modal, 'showConfirm').mockClear().mockResolvedValue({ confirm: true, cancel: false })
  given.flightChangeCheck = { returnCode: '0000', fee: 312 }
  const form = formOf({})
  form.cabin.preChangeFee = 156
  form.change!.choice.freeWillFlag = freeWillFlag
  expect(await changeSettings.kind(form).settle!(toOrder(form))).toMatchObject({ preChangeFee: fee })
  expect(told.mock.calls.map(([, question]) => question)).toEqual(questions)
  // changeCosts works from the form and not from the order, so the risen fee shows here only if
  // settle has put 312 in place of the form's 156.
  expect(changeCosts(form)).toMatchObject([{}, { each: fee }])
})

/**
 * The fare is the text 800.00 here and the number 800 in the form; they have to count as equal.
 */
const wanted = {
  id: 5,
  flightNum: 'QK1',
  startDate: '2027-01-05',
  cabinName: '经济舱',
  changeReason: '会议延期',
  orderData: '{"finallyPrice":"800.00"}',
}
it.each([
  ['the change that was sent', wanted, true],
  ['a change to another flight', { ...wanted, flightNum: 'QK2' }, false],
  ['a change to another day', { ...wanted, startDate: '2027-01-06' }, false],
  ['a change to another cabin', { ...wanted, cabinName: '头等舱' }, false],
  ['a change that was there before', { ...wanted, id: 4 }, false],
  ['a change at another fare', { ...wanted, orderData: '{"finallyPrice":620}' }, false],
  ['a change for another reason', { ...wanted, changeReason: '航班取消' }, false],
])('refused, the ticket shows %s: it counts as done: %s', async (_, there, isDone) => {
  const form = formOf({ changeOrderId: 4 })
  // Id 1 is the old ticket, which names its change; any other id gives that change. The ticket
  // named 4 before, so 4 is nothing new and 5 is.
  vi.mocked(readFlightOrder).mockImplementation(
    async (id) => (id === 1 ? { id, changeOrderId: there.id } : there) as unknown as FlightOrder,
  )
  // The sending is refused in each case, so it is arrival that decides whether the promise
  // resolves.
  const sent = sendOnce(
    () => Promise.reject(new Refused('该机票已改签')),
    changeSettings.kind(form).arrival(toOrder(form)),
  )
  expect(await sent.then(() => true).catch(() => false)).toBe(isDone)
})
