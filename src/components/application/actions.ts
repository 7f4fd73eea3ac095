import httpService from '@/api'
import { read, write } from '@/api/read'
import type { TravelApply } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import { existing } from '@/api/refusal'
import { codeIs } from '@/api/result'
import type { Action } from '@/components/form/action'
import { getLan, type TextKey } from '@/locales'
import { goBack } from '@/mixins/travelMixin'
import { emit } from '@/platform/events'
import { pause } from '@/platform/idle'
import { pageNav, pageStack, topPage, type NavigateOptions, type Params } from '@/platform/navigation'
import type { Address, Route } from '@/platform/routes'
import { loginContext } from '@/session'
import { BudgetControl } from '@/utils/budgetControl'
import { applicationKind } from '@/utils/application-kinds'
import { applyState, applyType, billTypeTravel, flowSource } from '@/utils/common'
import { isReimbursedByItself } from '@/utils/common-buession/menu-access'
import { getConfirmOrderByApplyId } from '@/utils/common-buession/order-access'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { flowHelper } from '@/utils/flow/flowHelper'
import { isTripCancelled, withListed } from '@/utils/listed-applications'
import { modal, withLoading } from '@/utils/ModalsManager'
import { reached, sendOnce } from '@/utils/sending-once'
import { automaticReimbursement } from '@/utils/company-settings/reimbursement'
import { readSettings } from '@/utils/settings'
import { toldIfRefused } from '@/utils/tell-failure'
import { isLatestInEffect } from './details/changes'

/** What can be done with an application after it was written: the same on its card and on its page. */

export interface Viewer {
  userId: Id
  /** Applications are kept in another system of the company: only closed ones are changed here. */
  isKeptElsewhere: boolean
  /** Where a page opens before that is known: whoever does something waits for it. */
  known?(): Promise<{ isKeptElsewhere: boolean }>
  /** Looks at the results of a search, which then are what has to be read anew. */
  isSearching?: boolean
  /** The home page stays as it is, whatever becomes of the application. */
  isAtHome?: boolean
  /** In the list of its kind alone. */
  isAmongItsKind?: boolean
  /** On the page of the application, which is left when there is nothing more to see. */
  details?: {
    /** What was booked for the trip. Unknown, as after a lost answer, nothing is offered that depends on it. */
    orders?: { isLive: boolean }[]
    /** Somebody already gets something for it besides. */
    isDrawnOn?: boolean
    /** Unknown, the application isn't given up: a budget may have to be given back with it. */
    hasBudget?: boolean
    /** The same as it stands by now: people go on booking while the page is open. */
    readAnew?(): Promise<Viewer['details']>
  }
}

type Work = (application: TravelApply, viewer: Viewer) => Promise<unknown>

interface Rule {
  text: TextKey
  isStrong?: boolean
  hangsOnOrders?: boolean
  isOffered(application: TravelApply, viewer: Viewer): boolean
  /** The last question. What it was about is read again once it is answered. */
  ask?(application: TravelApply, viewer: Viewer): Promise<boolean>
  run: Work
}

const isIn = ({ state }: TravelApply, ...states: number[]): boolean => codeIs(state, ...states)
const isOwn = ({ userId }: TravelApply, viewer: Viewer): boolean => looseEqual(userId, viewer.userId)
export const hasPendingChange = (application: TravelApply): boolean =>
  isIn(application, applyState.inReview) && !isNullOrUndefined(application.changeReason)

const isBudgetKnown = ({ details }: Viewer): boolean => !details || details.hasBudget !== undefined

/** Whoever made an application gives it up as long as nothing was booked for it; afterwards, only the trip. */
const isCancellable = (application: TravelApply, viewer: Viewer): boolean =>
  isOwn(application, viewer) &&
  !viewer.isKeptElsewhere &&
  !hasPendingChange(application) &&
  isBudgetKnown(viewer)

/** The application or the trip, as its orders say. */
export const isToBeCancelled = (application: TravelApply, viewer: Viewer): boolean =>
  isCancellable(application, viewer) && isIn(application, applyState.inEffect, applyState.inReview)

const rules: Rule[] = [
  {
    text: 'apply_order_details.cancelBtn',
    hangsOnOrders: true,
    isOffered: (application, viewer) =>
      isToBeCancelled(application, viewer) &&
      viewer.details?.orders?.length === 0 &&
      !viewer.details.isDrawnOn,
    ask: ({ applyType: kind }) => asks(getLan(applicationKind(kind).cancelQuestion)),
    run: cancel,
  },
  {
    text: 'cancel_apply_common.cancelTravelBtn',
    hangsOnOrders: true,
    isOffered: (application, viewer) =>
      isCancellable(application, viewer) &&
      !isForCar(application) &&
      isIn(application, applyState.inEffect) &&
      !!viewer.details?.orders?.length,
    ask: async (_, viewer) => isTripFree(viewer) && asks(getLan('cancel_apply_common.cancelPassTip')),
    run: cancelTrip,
  },
  {
    text: 'apply_order_list.copyApplyBtn',
    isOffered: (application, viewer) =>
      isIn(application, applyState.inEffect, applyState.closed) &&
      !viewer.isKeptElsewhere &&
      looseEqual(application.applyType, applyType.business),
    run: copy,
  },
  {
    text: 'apply_order_list.withdrawBtn',
    isOffered: (application, viewer) =>
      isOwn(application, viewer) &&
      hasPendingChange(application) &&
      // On its page there is no harm in it: the change is seen, and that it waits.
      (!viewer.isKeptElsewhere || !!viewer.details) &&
      isBudgetKnown(viewer) &&
      isChangedHere(application, viewer),
    run: withdraw,
  },
  {
    text: 'apply_order_list.changeBtn',
    isStrong: true,
    isOffered: (application, viewer) =>
      isChangedHere(application, viewer) &&
      ((isIn(application, applyState.closed) && !isForCar(application)) ||
        (isIn(application, applyState.inEffect) &&
          !codeIs(application.reiType, 1) &&
          !viewer.isKeptElsewhere)),
    run: change,
  },
  {
    text: 'subsidy.edit',
    isStrong: true,
    isOffered: (application, viewer) =>
      !!viewer.details &&
      isOwn(application, viewer) &&
      isIn(application, applyState.draft, applyState.rejected, applyState.cancelled),
    run: (application, viewer) =>
      openWith(applicationKind(application.applyType).pages.form, application, viewer),
  },
]

function isForCar(application: TravelApply): boolean {
  return looseEqual(application.applyType, applyType.car)
}

/** Those for cars have a list of their own, and are changed there, on their page, or at home. */
function isChangedHere(application: TravelApply, viewer: Viewer): boolean {
  return !isForCar(application) || !!(viewer.isAtHome || viewer.isAmongItsKind || viewer.details)
}

/**
 * In the order in which they stand, the strong one last; `only` these, where there is no room for all. Whoever only
 * travels along may ask for a change, and is told.
 */
export function actionsOf(application: TravelApply, viewer: Viewer, only?: readonly TextKey[]): Action[] {
  if (codeIs(application.isCanceledTrip, 1)) return []
  const offered = rules
    .filter(({ text }) => !only || only.includes(text))
    .filter(({ isOffered }) => isOffered(application, viewer))
  const common = offered.map((rule) => ({
    text: getLan(rule.text),
    isStrong: rule.isStrong,
    run: () => runKnowingly(rule, application, viewer),
  }))
  if (only || viewer.details) return common
  const isChangeable = offered.some(({ run }) => run === change || run === withdraw)
  return [...actionsOfKind(application, { isChangeable }), ...common]
}

/** People go on booking, and change it on other phones, while a page or a question stands open. */
async function runKnowingly(rule: Rule, shown: TravelApply, viewer: Viewer): Promise<unknown> {
  const known = await readIfOffered(rule, shown, viewer)
  if (!known || !rule.ask) return known && rule.run(...known)
  const byNow = (await rule.ask(...known)) && (await readIfOffered(rule, shown, viewer))
  return byNow && rule.run(...byNow)
}

/** Rows leave out what speaks against it. Undefined where it can't be done any more: then the person has been told. */
async function readIfOffered(
  rule: Rule,
  shown: TravelApply,
  viewer: Viewer,
): Promise<Parameters<Work> | undefined> {
  const [application, known, details] = await withLoading(
    Promise.all([readWhole(shown), viewer.known?.(), rule.hangsOnOrders && viewer.details?.readAnew?.()]),
  )
  const knowing = { ...viewer, ...known, ...(details && { details }) }
  if (!codeIs(application.isCanceledTrip, 1) && rule.isOffered(application, knowing))
    return [application, knowing]
  tellChanged(viewer)
  await modal.showAlert(getLan('tips'), reasonAgainst(rule, application, knowing))
  return undefined
}

function reasonAgainst({ text }: Rule, application: TravelApply, { isKeptElsewhere }: Viewer): string {
  if (isKeptElsewhere) return '贵单位的申请单在其他系统中管理，请在该系统中办理'
  if (hasPendingChange(application)) return '该申请单的变更正在审核中，可在申请单详情中撤回变更'
  return `该申请单无法${getLan(text)}`
}

/** What a page has found out besides stays, but for the reason of a change that may have been withdrawn. */
async function readWhole(shown: TravelApply): Promise<TravelApply> {
  return withListed({ ...shown, changeReason: undefined, ...(await readApplication(shown.id!)) })
}

/** What its kind adds on cards: at home, or in a list. */
export const actionsOfKind = (application: TravelApply, list?: { isChangeable: boolean }): Action[] =>
  applicationKind(application.applyType)
    .actions.map((action) =>
      list && action.inLists ? { ...action, ...action.inLists, isOffered: () => list.isChangeable } : action,
    )
    .filter(({ isOffered }) => isOffered(application))
    .map(({ text, run }) => ({ text: getLan(text(application)), run: () => run(application) }))

// ---- opening ----

/** Own drafts are written on; everything else is read, and so is all that lies in an archive. */
export async function openApplication(
  application: TravelApply,
  viewer: Viewer,
  params: Params = {},
): Promise<void> {
  const { form, details } = applicationKind(application.applyType).pages
  const ask = () => readApplication(application.id!, params.archiveYear)
  if (isIn(application, applyState.draft) && isOwn(application, viewer) && !params.archiveYear) {
    // It may have been submitted on another phone. Of one that is gone the form itself tells.
    const now = await withLoading(ask()).catch(() => undefined)
    if (!now || !isIn(now, applyState.inReview, applyState.inEffect, applyState.closed))
      return openWith(form, application, viewer, params, now && { ask: async () => now })
  }
  return openWith(details, application, viewer, params, { params: { application }, ask })
}

function openWith(
  route: Route,
  { id: applyId }: TravelApply,
  { isSearching: isSearchPage = false }: Viewer,
  more: Params = {},
  /** What shortens the wait, and is gone after a reload. */
  options: Pick<NavigateOptions, 'params' | 'ask'> = {},
): Promise<void> {
  return pageNav.navigateTo({ url: addressOf(route, { applyId, isSearchPage, ...more }), ...options })
}

export async function readApplication(id: Id, archiveYear?: Id): Promise<TravelApply> {
  return existing(
    await (archiveYear ? read.getArchiveTravelApply({ id, archiveYear }) : read.getTravelApply({ id })),
  )
}

/** All that a page needs is in its address, so that it outlives a reload. */
const addressOf = (route: Route, params: Params): Address =>
  `${route}?${Object.entries(params)
    .map(([name, value]) => `${name}=${encodeURIComponent(value ?? '')}`)
    .join('&')}`

// ---- change and copy ----

async function change(application: TravelApply, viewer: Viewer): Promise<unknown> {
  const { id: applyId, isConfirmed, orderReimburseStatus } = application
  const refuse = (text: string) => modal.showAlert(getLan('tips'), text)
  if (!isOwn(application, viewer))
    return refuse(getLan(`home.canNotChangeApply${viewer.isAmongItsKind ? '' : 'New'}Tip`))
  const { loginOrgId: cid } = loginContext()
  if (!(await withLoading(getConfirmOrderByApplyId({ cid, applyId: applyId! })))) return undefined
  const objection = isIn(application, applyState.closed) && (await withLoading(findSettledOrder(application)))
  if (objection) return refuse(objection)
  if (codeIs(isConfirmed, 1) && (await withLoading(isSettledByItself(application))))
    return modal.showToast(getLan('apply_order_operate.unableChangeText'))
  const { pages } = applicationKind(application.applyType)
  return openWith(pages.change, application, viewer, { orderReimburseStatus })
}

/** Work at a site goes by the company's parameter, everything else by what the menus grant. */
async function isSettledByItself({ applyType: kind }: TravelApply): Promise<boolean> {
  if (!looseEqual(kind, applyType.fieldAssignment)) return isReimbursedByItself()
  return (await readSettings({ isAutomatic: automaticReimbursement })).isAutomatic
}

/** Why a closed application stays as it is: what was booked for it is already paid back, or billed. */
async function findSettledOrder({ id: applyId, cid }: TravelApply): Promise<string> {
  const data = await read.getAllOrderListByApplyId({
    applyId: applyId!,
    cid,
  })
  const orders = Array.isArray(data) ? data : []
  if (orders.some(({ reimburseStatus }) => codeIs(reimburseStatus, 1)))
    return getLan('home.canNotChangeApplyOrderTip')
  const bills = await read.countCompanyBillItemByOrderId(orders.map(({ id }) => id))
  return Number(bills?.data) > 0 ? getLan('home.canNotChangeApplyBillTip') : ''
}

async function copy({ id, cid }: TravelApply): Promise<unknown> {
  const answer = await withLoading(httpService.quickCopyApplyInfo({ id: id!, cid }))
  if (!codeIs(answer, 0, 200) || !answer.data)
    return modal.showToast(answer.message || getLan('common_button.copyApplyFail'))
  return pageNav.navigateTo({
    url: addressOf(applicationKind(applyType.business).pages.form, { copyId: id }),
    params: { copyData: answer.data },
  })
}

// ---- withdraw and cancel ----

const asks = async (question: string): Promise<boolean> =>
  (await modal.showConfirm(getLan('tips'), question)).confirm

/** The lists, and the numbers on the home page, that show the application. */
export function tellChanged({ isSearching }: Pick<Viewer, 'isSearching'>): void {
  const events = isSearching
    ? (['refreshSearchApplyOrderList'] as const)
    : (['refreshApplyOrderList', 'refreshHomeTravelApprovalCount'] as const)
  for (const event of events) emit(event)
}

/** Time to read how it went. False for whoever has left the page meanwhile: nobody is led away from another one. */
export async function staysToRead(ms = 1500): Promise<boolean> {
  const page = topPage()
  await pause(ms)
  return topPage() === page
}

/**
 * Ends an application, or a change of it. True once it has ended, whoever was first; a refusal has been told by then, and
 * whoever shows the application had better read how it stands.
 */
export async function end(
  work: () => Promise<unknown>,
  hasEnded: () => Promise<boolean>,
  busy = getLan('common_button.processing'),
): Promise<boolean> {
  const sending = withLoading(sendOnce(work, reached(hasEnded)), busy)
  return !!(await toldIfRefused(sending.then(() => true)))
}

async function releaseBudget(application: TravelApply, { details }: Viewer): Promise<void> {
  if (details?.hasBudget) await new BudgetControl().deleteBudget(true, application as never)
}

async function withdraw(application: TravelApply, viewer: Viewer): Promise<void> {
  if (!(await asks(getLan('apply_order_operate.withdrawConfirmText')))) return
  // Approvers may have been faster: then nothing waits any more, but the change holds.
  const isWithdrawn = async () =>
    !hasPendingChange(await readApplication(application.id!)) &&
    !(await isLatestInEffect({ cid: loginContext().loginOrgId, applyId: application.id! }))
  if (!(await end(() => sendWithdrawal(application), isWithdrawn))) return tellChanged(viewer)
  await releaseBudget(application, viewer)
  modal.showToast(getLan('common_button.operateSuccessfully'))
  if (viewer.details) {
    if (await staysToRead()) await goBack()
  }
  tellChanged(viewer)
}

async function sendWithdrawal(application: TravelApply): Promise<unknown> {
  const changed = {
    ...application,
    orderReimburseStatus: codeIs(application.orderReimburseStatus, 1) ? '1' : '0',
    ...(isForCar(application) && { billTypeID: billTypeTravel.car }),
  }
  const isInEngine = (await flowHelper.getQArnInfo(application.id!)).flowSource === flowSource.qarn
  return isInEngine ? write.qarnRevokeApply(changed) : write.revokeBill(changed)
}

/** What was cancelled opens in its form, to be mended and submitted again. */
async function cancel(application: TravelApply, viewer: Viewer): Promise<void> {
  const { id, changeReason, applyType: kind } = application
  const { pages, afterCancelling = pages.form } = applicationKind(kind)
  const isCancelled = async () => isIn(await readApplication(id!), applyState.cancelled)
  if (!(await end(() => sendCancellation(application), isCancelled))) return tellChanged(viewer)
  // It finds nothing to give back where the platform has done so by itself.
  await releaseBudget(application, viewer)
  // The picture of an application in effect is of no use any more; it does no harm either.
  if (!changeReason) await httpService.deleteSnashotByApplyId({ id }).catch(() => {})
  modal.showToast(getLan('common_button.operateSuccessfully'))
  if (viewer.isAtHome) return tellChanged(viewer)
  const stays = await staysToRead()
  tellChanged(viewer)
  if (!stays) return
  // Where it was opened from there, the list lies below already.
  if (pageStack().at(-2)?.route === afterCancelling.slice(1)) return pageNav.navigateBack()
  const { isSearching: isSearchPage = false } = viewer
  await pageNav.redirectTo({ url: addressOf(afterCancelling, { applyId: id, isSearchPage }) })
}

async function sendCancellation(application: TravelApply): Promise<unknown> {
  const { id, changeReason, travelApplyDetail } = application
  const { userId, userCnName: aprvUserName, loginOrgId: cid } = loginContext()
  const isInEngine = (await flowHelper.getQArnInfo(id!)).flowSource === flowSource.qarn
  const costCenterId = isInEngine ? '' : (travelApplyDetail?.[0]?.costCenterId ?? '')
  if (isNullOrUndefined(changeReason)) {
    const ended = { id, userId, costCenterId }
    return isInEngine ? write.qarnCancelApply(ended) : write.cancelBill(ended)
  }
  const billTypeID = isForCar(application) ? billTypeTravel.car : billTypeTravel.apply
  const changed = { ...application, costCenterId, billTypeID, aprvUser: userId, aprvUserName, cid }
  return isInEngine ? write.qarnChangeCancelApply(changed) : write.changeCancelBill(changed)
}

/** Whoever still has something booked for the trip, or gets something for it, is told. */
function isTripFree({ details }: Viewer): boolean {
  const isLeft = details?.isDrawnOn || details?.orders?.some(({ isLive }) => isLive)
  if (isLeft) void modal.showAlert(getLan('tips'), getLan('cancel_apply_common.cancelRejectTip'))
  return !isLeft
}

async function cancelTrip(application: TravelApply, viewer: Viewer): Promise<void> {
  if (!isTripFree(viewer)) return
  const { id, cid, userId } = application
  const isCancelled = async () => {
    const now = await readApplication(id!)
    return isIn(now, applyState.cancelled) || isTripCancelled(now)
  }
  if (!(await end(() => write.cancelTrip({ id, cid, userId }), isCancelled))) return tellChanged(viewer)
  modal.showToast(getLan('common_button.cancelSuccessfully'))
  await goBack()
  tellChanged(viewer)
}
