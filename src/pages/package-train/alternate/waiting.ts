import { read, write } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { User } from '@/api/records/people'
import type { WaitOrder } from '@/api/records/waitlist'
import { existing, Refused } from '@/api/refusal'
import { codeIs } from '@/api/result'
import type { Action } from '@/components/form/action'
import type { BillState } from '@/components/text/corner-state/corner-state'
import { cancelWords } from '@/components/order/cancel'
import { textsOf } from '@/locales'
import { emit } from '@/platform/events'
import { loginContext } from '@/session'
import { billTypeTravel } from '@/utils/common'
import { modal, withLoading } from '@/utils/ModalsManager'
import { reached, sendOnce } from '@/utils/sending-once'
import { asGiven, wholeList } from '@/utils/whole-list'

/** A place on the railway's waiting list: how it is found, confirmed and given up. */

export const waitStatus = { unconfirmed: 1, waiting: 4, cancelled: 5, fulfilled: 7 } as const
export const isIn = ({ orderStatus }: Pick<WaitOrder, 'orderStatus'>, ...states: number[]): boolean =>
  codeIs(orderStatus, ...states)
export const isOpen = (order: Pick<WaitOrder, 'orderStatus'>): boolean =>
  isIn(order, waitStatus.unconfirmed, waitStatus.waiting)

export const stateOf = ({ orderStatus }: Pick<WaitOrder, 'orderStatus'>): BillState => ({
  type: billTypeTravel.trainAlternate,
  billStatus: orderStatus,
})

/** "17:30" of "20250521173000": an order that is to be confirmed lapses then. */
export const lapsesAt = ({ lostTime = '' }: { lostTime?: string }): string =>
  lostTime.replace(/^\d{8}(\d\d)(\d\d).*$/, '$1:$2')

export function tellWaitsChanged(): void {
  const lists = ['refreshAlternateOrderList', 'refreshTrainOrderList', 'refreshTrainOrderListHome'] as const
  for (const event of [...lists, 'refreshTripList'] as const) emit(event)
}

// ---- finding ----

/** The platform knows orders by their booker's papers: without these the list could be anybody's. */
export function bookedBy(user: User | null | undefined) {
  if (!user?.userCnName || !user.mobilePhone) throw new Refused('未能读取您的个人信息，请重试')
  const { userCnName: bookedName, mobilePhone: bookedPhone, idNumber: bookedIdNumber } = user
  return { cid: loginContext().loginOrgId, bookedName, bookedPhone, bookedIdNumber }
}

/** All that this person has ever waited for, as far as the platform gives it. */
export const listWaits = (user: User | null | undefined): Promise<readonly WaitOrder[]> =>
  asGiven(
    wholeList(({ page: pageNum, size: pageSize }) =>
      read.getHbOrderList({ ...bookedBy(user), pageNum, pageSize }),
    ),
  )

/** The record itself may not say its id. */
export const findWait = async (hbOrderId: Id): Promise<WaitOrder> => ({
  ...existing(await read.getHbOrderDetail({ hbOrderId })),
  hbOrderId,
})

// ---- what can be done ----

const text = textsOf('alternateOrder')

/** An order as it was just made, or as lists know it. */
export interface KnownWait {
  orderNum: string
  orderStatus: Id
  /** How it stands by now: after a lost answer nobody else knows. */
  look(): Promise<Pick<WaitOrder, 'orderStatus'> | undefined>
}

interface Change {
  call(order: { orderNum: string }): Promise<unknown>
  state: number
  words: { busy: string; done: string; failed: string }
}

/** True once it is done; a refusal has been told by then. */
async function change({ orderNum, look }: KnownWait, { call, state, words }: Change): Promise<boolean> {
  const isReached = async () => {
    const now = await look()
    return !!now && isIn(now, state, ...(state === waitStatus.waiting ? [waitStatus.fulfilled] : []))
  }
  try {
    await withLoading(
      sendOnce(() => call({ orderNum }), reached(isReached)),
      words.busy,
    )
  } catch (failure) {
    if (!(failure instanceof Refused)) throw failure
    await modal.showAlert(words.failed, failure.reason)
    return false
  } finally {
    // Whatever it says, the cards may be out of date.
    tellWaitsChanged()
  }
  modal.showToast(words.done, 'success')
  return true
}

const order = textsOf('train_order_detail')

/** The company pays at once, and the railway begins to look. */
export const confirmWait = (wait: KnownWait): Promise<boolean> =>
  change(wait, {
    call: write.payHbOrder,
    state: waitStatus.waiting,
    words: { busy: order('submiting'), done: text('pay.succees'), failed: text('pay.fail') },
  })

/** What was paid comes back. */
export async function cancelWait(wait: KnownWait): Promise<boolean> {
  const question = order('cancelOrderConfirm')
  const { confirm } = await modal.showConfirm(text('cancelOrder'), question, cancelWords())
  if (!confirm) return false
  return change(wait, {
    call: isIn(wait, waitStatus.waiting) ? write.refundHbOrder : write.cancelHbOrder,
    state: waitStatus.cancelled,
    words: { busy: order('canceling'), done: order('cancelSuccess'), failed: order('cancelFail') },
  })
}

export function waitActions({ orderNum, orderStatus, hbOrderId }: WaitOrder): Action[] {
  const known = { orderNum, orderStatus, look: () => findWait(hbOrderId) }
  return [
    ...(isOpen(known) ? [{ text: text('cancelOrder'), run: () => cancelWait(known) }] : []),
    ...(isIn(known, waitStatus.unconfirmed)
      ? [{ text: text('cofirmOrder'), isStrong: true, run: () => confirmWait(known) }]
      : []),
  ]
}
