import { computed, ref } from 'vue'
import { useLoad } from '@/components/page/load-state/use-load'
import { useSubmit } from '@/components/form/use-submit'
import { payKinds, type Due, type PayKind } from '@/components/payment/kinds'
import { forgetPayment, isMoneyStillDue, wasPaidHere } from '@/components/payment/paid-here'
import { pay } from '@/components/payment/pay'
import { useTimeToPay } from '@/components/payment/time-to-pay'
import { getLan } from '@/locales'
import { pause } from '@/platform/idle'
import { pageNav, type Query } from '@/platform/navigation'
import { currentPage, runAs } from '@/platform/page-at-work'
import { modal } from '@/utils/ModalsManager'
import { accAdd } from '@/utils/money'

/** So often, and in such steps, the platform is asked what became of a payment. */
const LOOKS = 4
const STEP = 1000

function whyGone(status: string | undefined, hasPaid: boolean): string {
  if (status) return `订单状态为“${status}”，不能再支付。${hasPaid ? '如已扣款，请联系客服。' : ''}`
  return hasPaid ? '付款时订单已取消。如已扣款，请联系客服退回。' : '订单已取消，无需支付。'
}

/** One order on its way to being paid. Only the platform knows how it stands: the page goes by what that says. */
export function usePayment() {
  let id = ''
  const page = currentPage()
  const kind = ref<PayKind>(payKinds.hotel)
  const load = useLoad(() => kind.value.load(id))
  const due = computed(() => (load.data?.state === 'due' ? load.data : undefined))
  const total = computed(() => accAdd(due.value?.amount, due.value?.handlingFee))

  // ---- time to pay ----

  const remaining = useTimeToPay(
    () => due.value && (due.value.payLastTime ?? ''),
    () => void runAs(page, lookForEnd),
  )

  // ---- how it stands ----

  async function look(): Promise<void> {
    await load.refresh()
    if (load.data && load.state === 'done') await follow(load.data)
  }

  const readDue = (): Promise<Due | undefined> => kind.value.load(id).catch(() => undefined)

  let isLooking = false
  async function lookForEnd(): Promise<void> {
    if (isLooking || isBusy.value) return
    isLooking = true
    const found = await readDue()
    if (found && !isBusy.value) {
      load.data = found
      await follow(found)
    }
    await pause(STEP)
    isLooking = false
  }

  /** Leaves the page when there is nothing more to pay. */
  async function follow({ state, status }: Due, hasPaid = false): Promise<void> {
    if (state !== 'due') forgetPayment(id)
    if (state === 'gone') {
      await modal.showAlert(getLan('tips'), whyGone(status, hasPaid))
      return pageNav.redirectTo({ url: kind.value.list })
    }
    if (state === 'taken' || wasPaidHere(id)) return pageNav.redirectTo({ url: kind.value.success(id) })
    if (state !== 'early') return
    await modal.showAlert(getLan('tips'), '订单还在处理中，请稍后在订单中支付。')
    return pageNav.redirectTo({ url: kind.value.list })
  }

  /** What the payment app says can be early, and what breaks off there can have gone through. */
  async function learn(): Promise<Due | undefined> {
    let found: Due | undefined
    for (let left = LOOKS; left; left--) {
      found = (await readDue()) ?? found
      if (found && found.state !== 'due') return found
      if (left > 1) await pause(STEP)
    }
    return found
  }

  const { isBusy, submit } = useSubmit(async () => {
    if (!(await isMoneyStillDue(id))) return look()
    let outcome
    try {
      outcome = await pay(id)
    } catch (failure) {
      // Perhaps it has been paid or cancelled elsewhere.
      const found = await readDue()
      if (!found || found.state === 'due') throw failure
      kind.value.tell()
      return follow(found)
    }
    if (outcome === 'unavailable')
      return modal.showAlert(getLan('tips'), getLan('self_pay.tipMessage.h5NoSupperPay'))
    const hasPaid = outcome === 'paid'
    const found = await learn()
    kind.value.tell()
    if (hasPaid || (found && found.state !== 'due')) return follow(found ?? { ...due.value! }, hasPaid)
    modal.showToast(getLan('self_pay.tipMessage.fail'))
    return load.refresh()
  })

  return {
    kind,
    load,
    due,
    total,
    remaining,
    isBusy,
    submit,
    look: () => (isBusy.value ? undefined : look()),
    /** From the address. */
    open(query: Query) {
      id = query.id ?? ''
      if (query.type && Object.hasOwn(payKinds, query.type))
        kind.value = payKinds[query.type as keyof typeof payKinds]
    },
  }
}
