import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { dialogState } from '@/platform/dialogs'
import { useOrdering, type OrderKind } from './use-ordering'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  Object.assign(dialogState, { modals: [], toast: undefined })
})

const lost = () => Promise.reject(undefined)

/** A platform whose answers get lost, and a form that somebody fills in. */
function book(kind: Partial<OrderKind<object, string>>) {
  const form = { remark: '' }
  const send = vi.fn<OrderKind<object, string>['send']>(lost)
  const done = vi.fn()
  const ordering = useOrdering<typeof form, object, string>({
    form,
    draw: () => ({ ...form }),
    steps: [],
    mend() {},
    kind: {
      billType: '10003',
      admit: async (order) => order,
      needsApproval: () => false,
      engineModel: () => ({}),
      withApprovers: (order) => order,
      send,
      find: async () => undefined,
      ...kind,
    },
    done,
  })
  const run = (work: Promise<void>) => vi.runAllTimersAsync().then(() => work)
  return { form, send, done, run, ...ordering }
}

test('an answer is lost, and so is the first question about it: the order counts all the same', async () => {
  const find = vi.fn().mockImplementationOnce(lost).mockResolvedValue('order')
  const { run, confirm, done } = book({ find })
  await run(confirm())
  expect(done).toHaveBeenCalledWith('order')
})

test('an order that turns up later is not sent again, even for a changed form; the person learns what stands', async () => {
  const find = vi.fn(lost as () => Promise<string>)
  const { form, run, confirm, check, done, send, isConfirming } = book({ find })
  await run(confirm())
  expect([done.mock.calls.length, isConfirming.value]).toEqual([0, false])

  form.remark = '靠窗'
  find.mockResolvedValue('order')
  const checked = check()
  await vi.runAllTimersAsync()
  expect(dialogState.modals[0]?.options.content).toContain('之后修改的内容未生效')
  dialogState.modals[0]!.settle({ confirm: true, cancel: false })
  await run(checked)
  expect([done.mock.calls, send.mock.calls.length]).toEqual([[['order']], 1])
})
