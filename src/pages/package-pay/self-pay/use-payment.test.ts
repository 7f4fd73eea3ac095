/*
 * Plays whole visits to the payment page against a mocked platform and checks what the person is
 * told and where the page leads. Both mocked calls read one shared `order`, so whatever a step
 * changes there is what the next look or payment finds. Fake timers drive the countdown and the
 * pauses between looks.
 */
import { effectScope } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { setClock } from '@/platform/clock'
import { registerPlugin } from '@/platform/device'
import { dialogState, hideToast } from '@/platform/dialogs'
import { pageNav } from '@/platform/navigation'
import { momentText } from '@/utils/date-format'
import { usePayment } from './use-payment'

/** The platform, which takes no money for what isn't due any more. */
const due = { id: 7, orderStatus: 3, payStatus: 0, personPayAmount: 120, payLastTime: '' }
let order = due
// The factory is lifted above the imports; that does no harm to `order`, which is read only when a
// call is made.
vi.mock('@/api', () => ({
  default: {
    queryOrderDetails: async () => ({ code: 200, data: order }),
    appPay: async () =>
      order.payStatus || order.orderStatus !== 3
        ? { code: 500, data: null, message: '该订单无需支付' }
        : { code: 200, data: '{}' },
  },
}))
/**
 * These put a changed copy in place of `order`, so `due` stays intact for the next case.
 */
const paid = () => (order = { ...order, payStatus: 1 })
const cancelled = () => (order = { ...order, orderStatus: 14 })
const full = () => (order = { ...order, orderStatus: 6 })

const takeMoney = vi.fn()
registerPlugin('payment', { pay: takeMoney })
const redirect = vi.spyOn(pageNav, 'redirectTo').mockResolvedValue()

let scope = effectScope()
beforeEach(() => {
  vi.useFakeTimers()
  setClock(() => Date.now())
  scope = effectScope()
  // The payment app fails in each case, so success can come only from what the order says.
  takeMoney.mockReset().mockRejectedValue(new Error('the person went back'))
  redirect.mockClear()
  hideToast()
})
afterEach(() => {
  scope.stop()
  vi.useRealTimers()
  vi.unstubAllEnvs()
  setClock()
})

const wait = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)
const [SUCCESS, LIST] = [/order-result/, /order-list/]
const GONE = '订单已取消，无需支付。'

// A step is a tap on the pay button, a number of seconds to wait, or a change to the order. After
// the steps come the text told and the page led to, where `undefined` means none.
it.each<[string, string, ('tap' | number | (() => unknown))[], string | undefined, RegExp | undefined]>([
  ['was paid elsewhere', 'Asia/Tokyo', [paid, 'tap'], undefined, SUCCESS],
  ['was cancelled elsewhere', 'Europe/London', [cancelled, 'tap'], GONE, LIST],
  ['is full by now', 'Europe/London', [full, 'tap'], '订单状态为“满房”，不能再支付。', LIST],
  [
    'is paid only after the payment had failed',
    'Asia/Shanghai',
    ['tap', 10, paid, 'tap'],
    undefined,
    SUCCESS,
  ],
  ['is given up a while after its time', 'Asia/Tokyo', [65, cancelled], GONE, LIST],
  ['is paid elsewhere at the last moment', 'Europe/London', [62, paid], undefined, SUCCESS],
  ['can still be paid', 'Europe/London', ['tap'], '支付失败', undefined],
])('an order that %s, seen from %s', async (_, zone, steps, told, place) => {
  vi.stubEnv('TZ', zone)
  // With 61 seconds left, the waits of 62 and 65 end after the deadline. Those cases have no tap,
  // so the page must find the change by itself.
  order = { ...due, payLastTime: momentText(Date.now() + 61_000) }
  const { open, look, remaining, submit } = scope.run(usePayment)!
  open({ id: '7', type: 'hotel' })
  await look()
  expect(remaining.value).toMatch(/^01:0[01]$/)
  for (const step of steps) {
    if (typeof step === 'function') step()
    else if (step === 'tap') void submit()
    // Four seconds cover the three one-second pauses that `learn` makes between its four looks.
    await wait(typeof step === 'number' ? step : 4)
  }
  const [question] = dialogState.modals
  expect(question?.options.content ?? dialogState.toast?.title).toBe(told)
  // The redirect waits for the alert to be answered, so it can be checked only after this.
  question?.settle({ confirm: true })
  await wait(0)
  expect(redirect.mock.calls.map(([{ url }]) => url)).toEqual(place ? [expect.stringMatching(place)] : [])
})
