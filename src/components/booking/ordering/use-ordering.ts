import { ref } from 'vue'
import { passesSteps, type Step } from '@/components/form/checks'
import { useSubmit } from '@/components/form/use-submit'
import { getLan } from '@/locales'
import { chooseApprovers, type ChosenApprovers } from '@/utils/flow/choose-approvers'
import type { BillRecord } from '@/utils/flow/records'
import { looseEqual } from '@/utils/commonUtil'
import { modal, withLoading } from '@/utils/ModalsManager'
import { lookTwice, sendingOnce } from '@/utils/sending-once'

/** In what flights, trains, hotels and cars differ on the way from a form to an order. */
export interface OrderKind<Order extends object, Sent> {
  billType: string
  /** The order for those who may travel; undefined after a word about why nobody may, or somebody may not. */
  admit(order: Order): Promise<Order | undefined>
  needsApproval(order: Order): boolean | Promise<boolean>
  /** What the workflow engine is told. */
  engineModel(order: Order): Record<string, unknown>
  withApprovers(order: Order, chosen: ChosenApprovers): Order
  /** Undefined after a word about the refusal. */
  send(order: Order): Promise<Sent | undefined>
  /** Whether the order stands, when the answer was lost. It may be asked twice. */
  find(order: Order): Promise<Sent | undefined>
}

interface Ordering<Form, Order extends object, Sent> {
  form: Form
  /** The order, as the form stands. */
  draw(): Order
  steps: readonly Step<Form>[]
  /** Leads the person to a field. */
  mend(field: string | undefined): void
  kind: OrderKind<Order, Sent>
  done(sent: Sent): unknown
}

/**
 * The road from a form to an order: `check` runs the steps, then the person has a last look (`isConfirming`), and
 * `confirm` sends. An order goes out once, however often somebody taps and whatever the line loses.
 */
export function useOrdering<Form, Order extends object, Sent>(ordering: Ordering<Form, Order, Sent>) {
  const { form, draw, steps, mend, kind, done } = ordering
  const isConfirming = ref(false)
  const sending = sendingOnce<Sent>()
  /** A form is for one booking, whatever is written in it: an order that stands isn't sent again for a new remark. */
  const theBooking = kind.billType
  let lastSent: Order | undefined

  const { submit: check } = useSubmit(async () => {
    // What stands already must not be taken for a second order that collides with it.
    const earlier = await withLoading(sending.findEarlier(theBooking), getLan('loading'))
    if (earlier) {
      const isEdited = !looseEqual(lastSent, draw())
      if (isEdited) await modal.showAlert(getLan('tips'), '订单此前已提交成功，之后修改的内容未生效。')
      return done(earlier)
    }
    isConfirming.value = await passesSteps(form, steps, mend)
  })

  const { submit: confirm, isBusy } = useSubmit(async () => {
    const order = await withLoading(kind.admit(draw()), getLan('ordering'))
    const approved = order && (await withApproval(order))
    if (!approved) return
    lastSent = draw()
    try {
      const sent = await sending.send(
        () => withLoading(kind.send(approved), getLan('ordering')),
        theBooking,
        () =>
          withLoading(
            lookTwice(() => kind.find(approved)),
            getLan('ordering'),
          ),
      )
      if (sent) await done(sent)
    } finally {
      isConfirming.value = false
    }
  })

  async function withApproval(order: Order): Promise<Order | undefined> {
    if (!(await kind.needsApproval(order))) return order
    const chosen = await chooseApprovers(order as BillRecord, kind.billType, kind.engineModel(order))
    return chosen && kind.withApprovers(order, chosen)
  }

  return { isConfirming, isBusy, check, confirm }
}
