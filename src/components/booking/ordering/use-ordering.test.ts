/*
 * Drives `useOrdering` with a made-up kind of order whose `send` loses its answer unless a test
 * says otherwise, and follows when an order counts as placed, when the person is asked, and when
 * nothing may go out. `book` sets up the form, the kind and the lookup of arrived orders; `answer`
 * plays the person before a dialog. Timers are fake, so work has to be started first, then the
 * timers run, then the work awaited.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setClock } from '@/platform/clock'
import { dialogState, type ModalResult } from '@/platform/dialogs'
import { removeStorage, storageKeys } from '@/platform/storage'
import { pageNav } from '@/platform/navigation'
import { Refused } from '@/api/refusal'
import { added } from '@/utils/sending-once'
import type { Step } from '@/components/form/checks'
import { useOrdering, type OrderKind } from './use-ordering'

beforeEach(() => void vi.useFakeTimers())
// Clock, dialogs and storage outlive a test; what one leaves there would be met by the next.
afterEach(() => {
  vi.useRealTimers()
  setClock()
  Object.assign(dialogState, { modals: [], toast: undefined })
  storageKeys().forEach(removeStorage)
})

/**
 * Rejects with nothing, not with a `Refused`: the platform hasn't said no, so the order may stand
 * all the same.
 */
const lost = () => Promise.reject(undefined)
const list = '/src/pages/package-flight/flight-order-list/flight-order-list'

/** A platform whose answers get lost, and a form that somebody fills in. */
function book(
  find: () => Promise<{ id: string }[]>,
  more: {
    tellRefusal?: () => Promise<unknown>
    isSentAtOnce?: () => boolean
    steps?: Step<{ remark: string }>[]
  } = {},
) {
  const form = { remark: '' }
  const send = vi.fn<OrderKind<object, string>['send']>(lost)
  const done = vi.fn()
  const ordering = useOrdering<typeof form, object, string>({
    form,
    // A copy, so that the order already sent keeps its old words when a test changes the form
    // afterwards.
    buildOrder: () => ({ ...form }),
    steps: more.steps ?? [],
    mend() {},
    kind: {
      billType: '10003',
      list,
      admit: async (order) => order,
      needsApproval: () => false,
      engineModel: () => ({}),
      send,
      tellRefusal: more.tellRefusal,
      // An order has arrived once `find` lists one with the id 'order'; that id is the result
      // `done` receives.
      arrival: () =>
        added({ among: find, maker: null, facts: { id: 'order' }, known: [], result: ({ id }) => id }),
    },
    isSentAtOnce: more.isSentAtOnce,
    done,
  })
  const run = (work: Promise<void>) => vi.runAllTimersAsync().then(() => work)
  return { form, send, done, run, ...ordering }
}

/** What the person has read, and answered. */
async function answer(work: Promise<void>, result: Partial<ModalResult>): Promise<string | undefined> {
  // The dialog opens only after the work's waits are over. Where none has opened, nothing is
  // settled and the answer is undefined.
  await vi.runAllTimersAsync()
  const question = dialogState.modals[0]
  question?.settle({ confirm: false, cancel: false, ...result })
  await work
  return question?.options.content
}

// The lookup fails once and then finds the order, so `done` is called as if the answer had come.
test('an answer is lost, and so is the first question about it: the order counts all the same', async () => {
  const find = vi
    .fn()
    .mockImplementationOnce(lost)
    .mockResolvedValue([{ id: 'order' }])
  const { run, confirm, done } = book(find)
  await run(confirm())
  expect(done).toHaveBeenCalledWith('order', { remark: '' })
})

test('an order that turns up later is not sent again, even for a changed form; the person learns what stands', async () => {
  const find = vi.fn(async (): Promise<{ id: string }[]> => [])
  const { form, run, confirm, check, done, send, isConfirming } = book(find)
  await run(confirm())
  expect([done.mock.calls.length, isConfirming.value]).toEqual([0, false])

  form.remark = '靠窗'
  find.mockResolvedValue([{ id: 'order' }])
  // `check` looks for the earlier order before it runs the steps. It has turned up by now, so
  // `done` gets it with the empty remark it was sent with, and `send` stays at one call.
  expect(await answer(check(), { confirm: true })).toContain('之后修改的内容未生效')
  expect([done.mock.calls, send.mock.calls.length]).toEqual([[['order', { remark: '' }]], 1])
})

// Closing the dialog and pressing its cancel button both set `cancel`; `isDismissed` tells them
// apart. Only the button alone leads on to the last look.
test.each<[string, Partial<ModalResult>, boolean]>([
  ['looks among the orders', { confirm: true }, false],
  ['thinks it over', { cancel: true, isDismissed: true }, false],
  ['wants a second one all the same', { cancel: true }, true],
])('nobody can tell whether an order stands: whoever %s decides', async (_, choice, goesOn) => {
  const open = vi.spyOn(pageNav, 'navigateTo').mockResolvedValue()
  const { confirm, check, isConfirming, done } = book(lost)
  expect(await answer(confirm(), { cancel: true })).toContain('订单可能已经提交成功')
  expect(isConfirming.value).toBe(false)

  expect(await answer(check(), choice)).toContain('订单可能已经提交成功')
  expect([isConfirming.value, open.mock.calls]).toEqual([goesOn, choice.confirm ? [[{ url: list }]] : []])
  expect(done).not.toHaveBeenCalled()
  // Otherwise the next row would spy on the same mock and count this row's calls too.
  open.mockRestore()
})

// `check` calls `confirm` itself here. The first `send` is refused, `tellRefusal` answers 'again',
// and the loop in `confirm` sends the same order a second time.
test('what needs no last look is sent by the checks, and again once its refusal has been mended', async () => {
  const tellRefusal = vi.fn(async () => 'again')
  const ordering = book(async () => [], { tellRefusal, isSentAtOnce: () => true })
  ordering.send.mockRejectedValueOnce(new Refused('log in first')).mockResolvedValueOnce('order')
  await ordering.run(ordering.check())
  expect(tellRefusal).toHaveBeenCalledExactlyOnceWith('log in first')
  expect(ordering.done).toHaveBeenCalledExactlyOnceWith('order', { remark: '' })
})

// The steps hold good for 60 seconds. At 0 minutes `confirm` trusts them and sends, though
// `isBooked` has changed; at 2 minutes, 120 seconds, it runs them again, meets the objection and
// stops.
test('whoever comes back to the last look later hears of what has changed since, and orders nothing then', async () => {
  let isBooked = false
  const collides = () => isBooked && { text: '该时段已有订单' }
  const { run, check, confirm, send, isConfirming } = book(async () => [], { steps: [collides] })
  send.mockResolvedValue('order')
  for (const [minutes, isSent] of [
    [0, true],
    [2, false],
  ] as const) {
    isBooked = false
    setClock(0)
    await run(check())
    expect(isConfirming.value).toBe(true)
    isBooked = true
    setClock(minutes * 60_000)
    expect(await answer(confirm(), { confirm: true })).toBe(isSent ? undefined : '该时段已有订单')
    // The calls add up over both rounds: the one of the first round is still the only one after
    // the second. The last look is closed either way.
    expect([send.mock.calls.length, isConfirming.value]).toEqual([1, false])
  }
})
