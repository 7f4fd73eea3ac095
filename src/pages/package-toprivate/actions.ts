import { write } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { PrivateFee } from '@/api/records/private-fee'
import { Refused } from '@/api/refusal'
import { codeIs } from '@/api/result'
import type { Action } from '@/components/form/action'
import { isMoneyStillDue } from '@/components/payment/paid-here'
import { getLan, textsOf } from '@/locales'
import { pageNav } from '@/platform/navigation'
import { pageIn } from '@/platform/routes'
import { loginContext } from '@/session'
import { orderTypeId, urlTranParams } from '@/utils/common'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { chooseInOwnFlow } from '@/utils/flow/choose-approvers'
import { startsInEngine } from '@/utils/flow/starts-in-engine'
import { modal, withLoading } from '@/utils/ModalsManager'
import { reached, sendOnce } from '@/utils/sending-once'
import { asGiven } from '@/utils/whole-list'
import { cancelFlow, ownOf, readFees, readGroup, readTraveller, startFlow } from './calls'
import { feeBillType, feeStates, feeStatus, isTakenOver, tabs, travellerOf } from './fees'

/** What a traveller can do with an order that the company doesn't bear. `done`: the list is out of date. */

const text = textsOf('toPrivate')
const confirmed = async (content: string, words = {}): Promise<boolean> =>
  (
    await modal.showConfirm(getLan('tips'), content, {
      cancelText: text('cancel'),
      confirmText: getLan('common.confirm'),
      ...words,
    })
  ).confirm

/** What still waits for its traveller's word: after a lost answer that tells what has become of an order. */
const readOpen = () => readFees(tabs.open)
const isOpen = async ({ id }: PrivateFee) => (await readOpen()).some((row) => looseEqual(row.id, id))
/** What is no longer open may also have been paid. */
const isNow = async (order: PrivateFee, ...states: number[]) =>
  (await readGroup(order)).some(
    (one) => looseEqual(one.id, order.id) && codeIs(one.corpPersonStatus, ...states),
  )

/** True once it is done. A refusal is told; what may or may not have arrived is the list's to show. */
async function send(
  work: () => Promise<unknown>,
  isDone: () => Promise<boolean>,
  failed: string,
  done: () => void,
): Promise<boolean> {
  try {
    await withLoading(sendOnce(work, reached(isDone)), getLan('submitting'))
    return true
  } catch (failure) {
    if (!(failure instanceof Refused)) throw failure
    await modal.showAlert(failed, failure.reason, { confirmText: getLan('iKnow') })
    return false
  } finally {
    done()
  }
}

// ---- the company is to bear it after all ----

/** Nobody agrees to costs of no trip: none of its traveller's orders of this number may be without one. */
async function isOfTrip(order: PrivateFee): Promise<boolean> {
  const orders = await withLoading(readGroup(order))
  // Colleagues who were booked along have their own trips, or need none.
  const ofNoTrip = orders.filter(({ applyId }) => isNullOrUndefined(applyId))
  if (orders.length && !(await withLoading(ownOf(order, ofNoTrip))).length) return true
  const words = { confirmText: text('toRelevance'), cancelText: text('close') }
  if (await confirmed(text('pleaseRelevanceApply'), words))
    await pageNav.navigateTo({
      url: `/src/pages/package-travel/relevance-list/relevance-list?transParams=${urlTranParams({ fromSource: 'toPrivate' })}`,
    })
  return false
}

/** Of a stay for recuperation not even its record says who travels: then it is whoever bears its costs. */
const findTraveller = async (order: PrivateFee): Promise<Id> =>
  (await withLoading(readTraveller(order))) ??
  order.billCostCenters?.find(({ userId }) => userId)?.userId ??
  loginContext().userId

async function askLeaders(order: PrivateFee, done: () => void): Promise<void> {
  if (!(await isMoneyStillDue(order.id))) return
  if (!(await confirmed(getLan<string[]>('toPrivate.tipContent', []).join('')))) return
  if (!(await isOfTrip(order))) return
  const billTypeId = feeBillType(order)
  // With the bill's id in them, cost centres would count as under review.
  const billCostCenters = (order.billCostCenters ?? []).map((row) => ({ ...row, billId: undefined }))
  const traveller = { userId: await findTraveller(order), userCnName: order.passengerName }
  const bill = {
    ...order,
    billTypeId,
    cid: loginContext().loginOrgId,
    billCostCenters,
    passengerList: [traveller],
  }
  const chosen = await chooseInOwnFlow(bill as never, billTypeId)
  if (!chosen) return
  const { auditUserList } = chosen
  const work = () => startFlow({ ...bill, auditUserList })
  const isAsked = () => isNow(order, feeStatus.inReview, feeStatus.agreed)
  if (await send(work, isAsked, text('submitFail'), done)) modal.showToast(text('submitSuccess'))
}

async function withdraw(order: PrivateFee, done: () => void): Promise<void> {
  if (!(await confirmed(text('isRevokeTip'), { cancelText: undefined, confirmText: undefined }))) return
  const record = { ...order, billTypeId: feeBillType(order) }
  const work = () => cancelFlow(record)
  const isBack = () => isOpen(order)
  if (await send(work, isBack, text('revokeFail'), done)) modal.showToast(text('revokeSuccess'))
}

// ---- who pays ----

/** Moves bookings between the company and their traveller. True when all of them have moved. */
export async function takeOver(
  orders: readonly PrivateFee[],
  isPrivate: boolean,
  done: () => void,
): Promise<boolean> {
  const { loginOrgId: cid, userId } = loginContext()
  const orderNums = [...new Set(orders.map(({ orderNum = '' }) => orderNum))]
  let notices: unknown
  const failed = getLan('tips')
  const corpPayType = isPrivate ? 1 : 0
  async function haveMoved(): Promise<boolean> {
    const taken = (await readOpen()).filter(isTakenOver).map(({ orderNum }) => orderNum)
    if (!orderNums.every((one) => taken.includes(one) === isPrivate)) return false
    const arePaid = isPrivate ? [] : await Promise.all(orders.map((one) => isNow(one, feeStatus.paid)))
    return !arePaid.includes(true)
  }
  const work = async () => (notices = await write.convertCorpPayType({ cid, userId, corpPayType, orderNums }))
  if (!(await send(work, haveMoved, failed, done))) return false
  if (Array.isArray(notices) && notices.length) {
    await modal.showAlert(failed, notices.join('\n'))
    return false
  }
  modal.showToast(text(isPrivate ? 'toPrivteSucess' : 'toPublicSucess'))
  return true
}

/** All that bears the order's number goes back with it, also what was booked for others. */
async function giveBack(order: PrivateFee, done: () => void): Promise<void> {
  const isWithIt = (one: PrivateFee) =>
    isTakenOver(one) && one.orderNum === order.orderNum && !looseEqual(one.id, order.id)
  const moving = [order, ...(await withLoading(asGiven(readOpen()))).filter(isWithIt)]
  if (!(await isMoneyStillDue(...moving.map(({ id }) => id)))) return
  const names = [...new Set(moving.map(travellerOf))]
  const question = text('personToPublicConfirmTip')
  const whose = names.length > 1 ? `\n涉及出行人：${names.join('、')}` : ''
  if (await confirmed(question + whose)) await takeOver(moving, false, done)
}

const page = pageIn('/src/pages/package-toprivate')
const pages = {
  [orderTypeId.flight]: page('self-pay-flight'),
  [orderTypeId.hotel]: page('self-pay-hotel'),
  [orderTypeId.train]: page('self-pay-train'),
  [orderTypeId.recuperation]: page('self-pay-recuperation'),
}

async function payOneself(order: PrivateFee): Promise<void> {
  const route = Object.entries(pages).find(([typeId]) => looseEqual(typeId, order.typeId))?.[1]
  if (!route) return void modal.showAlert(getLan('tips'), getLan('coding'))
  if (!(await confirmed(getLan<string[]>('toPrivate.tipContentToSelfPay', []).join('')))) return
  await pageNav.navigateTo({ url: `${route}?id=${encodeURIComponent(order.id)}` })
}

export function feeActions(order: PrivateFee, status: number, done: () => void): Action[] {
  if (status === feeStates.inReview) return [{ text: text('revoke'), run: () => withdraw(order, done) }]
  if (status !== feeStates.open && status !== feeStates.rejected) return []
  const pay = { text: text('selfPay'), isStrong: true, run: () => payOneself(order) }
  if (isTakenOver(order)) return [{ text: text('personToPublic'), run: () => giveBack(order, done) }, pay]
  // The engine has no flow for these.
  return startsInEngine() ? [pay] : [{ text: text('approval'), run: () => askLeaders(order, done) }, pay]
}
