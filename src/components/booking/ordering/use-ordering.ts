import { ref } from 'vue'
import { Refused } from '@/api/refusal'
import { passesSteps, type Step } from '@/components/form/checks'
import { useSubmit } from '@/components/form/use-submit'
import { getLan } from '@/locales'
import { timestamp } from '@/platform/clock'
import { withApprovers } from '@/components/booking/charge/approval'
import { chooseApprovers } from '@/utils/flow/choose-approvers'
import type { BillRecord } from '@/utils/flow/records'
import type { Address } from '@/platform/routes'
import { withLoading } from '@/utils/ModalsManager'
import { formSender, type Arrival } from '@/utils/sending-once'
import { unsure } from '@/utils/tell-failure'
import { risksAnother } from '@/utils/unheard'
import type { Decide } from './conflicts'

/** In what flights, trains, hotels and cars differ on the way from a form to an order. */
export interface OrderKind<Order extends object, Sent> {
  billType: string
  /** The order for those who may travel; undefined after a word about why nobody may, or somebody may not. */
  admit(order: Order): Promise<Order | undefined>
  needsApproval(order: Order): boolean | Promise<boolean>
  /** What the workflow engine is told. */
  engineModel(order: Order): Record<string, unknown>
  /** What is approved, where it isn't the order itself but a record in it, and the order with another one. */
  bill?: { of(order: Order): object; into(order: Order, bill: object): Order }
  /** Last of all: the order by what holds now, undefined when the person won't have it so. */
  settle?(order: Order): Promise<Order | undefined>
  /** Throws a refusal, as `write` does. */
  send(order: Order): Promise<Sent>
  /** Tells a refusal where more is to be said than its reason. `again`: the person has mended it, and the order goes out. */
  tellRefusal?(reason: string): Promise<unknown>
  /** By what an order is known whose answer was lost. */
  arrival(order: Order): Arrival<Sent>
  /** Where people find their orders. */
  list: Address
  /** The ticket that is changed shows by itself whether the new order has arrived. */
  isChange?: boolean
}

/** What people pay themselves, the company neither judges nor approves. */
export const paidPrivately = {
  billType: '',
  admit: async <Order>(order: Order) => order,
  needsApproval: () => false,
  engineModel: () => ({}),
}

export interface Ordering<Form, Order extends object, Sent> {
  form: Form
  /** The order, as the form stands. */
  buildOrder(): Order
  steps: readonly Step<Form>[]
  /** Leads the person to a field. */
  mend(field: string | undefined): void
  kind: OrderKind<Order, Sent>
  /** What is only held until somebody confirms it needs no last look. */
  isSentAtOnce?(): boolean
  /** `order`: as it was sent. By the time a lost answer is made up for, the form may say something else. */
  done(sent: Sent, order: Order): unknown
}

/** The same as a page brings it along: what the form needs first, and steps that may show the person other orders. */
export type PageOrder<Form, Order extends object, Sent> = Omit<
  Ordering<Form, Order, Sent>,
  'mend' | 'steps'
> & {
  load(): Promise<unknown>
  steps(decide: Decide): readonly Step<Form>[]
}

/** Longer than this, a last look lies open while colleagues book the same, or use up the budget. */
const SOON = 60_000

/**
 * The way from a form to an order: `check` runs the steps, then the person has a last look (`isConfirming`), and
 * `confirm` sends. An order goes out once, however often somebody taps and whatever the line loses.
 */
export function useOrdering<Form, Order extends object, Sent>(ordering: Ordering<Form, Order, Sent>) {
  const { form, buildOrder, steps, mend, kind, done } = ordering
  const isConfirming = ref(false)
  const record = { name: '订单', list: kind.list }
  const send = formSender<Order, Sent>({ ...record, busy: getLan('ordering') })
  const isStored = kind.isChange

  let checkedAt = 0
  async function passes(): Promise<boolean> {
    const hasPassed = await passesSteps(form, steps, mend)
    checkedAt = timestamp()
    return hasPassed
  }

  const { submit: check } = useSubmit(async () => {
    // What stands already must not be taken for a second order that collides with it.
    const goOn = async () => {
      if (await passes()) {
        if (ordering.isSentAtOnce?.()) await confirm()
        else isConfirming.value = true
      }
      return undefined
    }
    const earlier = await send(buildOrder(), goOn, { isStored })
    if (earlier) await done(earlier.result, earlier.typed)
  })

  const { submit: confirm, isBusy } = useSubmit(async () => {
    if (timestamp() - checkedAt > SOON) {
      // What there is to say now lies on the form.
      isConfirming.value = false
      if (!(await passes())) return
    }
    const order = await withLoading(kind.admit(buildOrder()), getLan('ordering'))
    const approved = order && (await withApproval(order))
    const settled = approved && kind.settle ? await kind.settle(approved) : approved
    if (!settled) return
    while ((await sendApproved(settled)) === 'again');
  })

  async function sendApproved(order: Order): Promise<unknown> {
    try {
      const prepare = async () => ({ work: () => kind.send(order), arrival: kind.arrival(order) })
      // Whether an earlier one stands has just been asked.
      const { result, typed } = (await send(buildOrder(), prepare, { risks: true, isStored }))!
      await done(result, typed)
    } catch (failure) {
      isConfirming.value = false
      if (failure === unsure) await risksAnother(record, '知道了')
      else if (failure instanceof Refused && kind.tellRefusal) return kind.tellRefusal(failure.reason)
      else throw failure
    } finally {
      isConfirming.value = false
    }
    return undefined
  }

  async function withApproval(order: Order): Promise<Order | undefined> {
    if (!(await kind.needsApproval(order))) return order
    const { of, into } = kind.bill ?? { of: () => order, into: (_: Order, bill: object) => bill as Order }
    const bill = of(order)
    const chosen = await chooseApprovers(bill as BillRecord, kind.billType, kind.engineModel(order))
    return chosen && into(order, withApprovers(bill, chosen))
  }

  return { isConfirming, isBusy, check, confirm }
}
