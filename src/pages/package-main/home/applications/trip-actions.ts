/*
 * Gathers what a trip card offers besides booking, and opens the trip itself. Type, state and menu
 * rights decide when the list is built which actions are in it; whether the person is barred is
 * only asked on a tap, through unlessBarred. Cancelling and the actions of the kind are not
 * wrapped that way, so a barred person can still use them.
 */
import { read } from '@/api/read'
import type { TravelApply } from '@/api/records/application'
import { codeIs } from '@/api/result'
import { actionsOf, actionsOfKind, openApplication, type Viewer } from '@/components/application/actions'
import { readOrders } from '@/components/application/booked-orders'
import type { Action } from '@/components/form/action'
import { getLan } from '@/locales'
import { pageNav } from '@/platform/navigation'
import { loginContext } from '@/session'
import { applyState, applyType } from '@/utils/common'
import { keptElsewhere } from '@/utils/company-settings/applications'
import { refuse } from '@/utils/gates/gate'
import type { Home } from '../home'
import { isBarred } from './quick-booking'

/** What can be done with a trip from its card on the home page, besides booking for it. */
export function tripActions(application: TravelApply, home: Home): Action[] {
  const isOf = (...kinds: number[]) => codeIs(application.applyType, ...kinds)
  const isUsual = isOf(applyType.business, applyType.international)
  const actions: Action[] = []
  if (isUsual && codeIs(application.state, applyState.inEffect) && home.grants('feeRecord'))
    actions.push(unlessBarred(home, { text: getLan('feeBuLu'), run: () => keepBooks(application) }))
  actions.push(...actionsOfKind(application))
  if (isOf(applyType.car, applyType.recuperation))
    actions.push({ text: getLan('recuperation.cancelBtn'), run: () => cancel(application, home) })
  // Business and international trips need the right to change applications; the other kinds get
  // these actions without it.
  if (!isUsual || home.grants('applyChange'))
    actions.push(...changes(application, home).map((action) => unlessBarred(home, action)))
  return actions
}

/**
 * Until the home info has arrived, isKeptElsewhere is false, so a card can be drawn at once.
 */
const viewerAt = ({ info }: Home): Viewer => ({
  userId: loginContext().userId,
  isKeptElsewhere: !!info.data?.setting(keptElsewhere),
  // Waits for the info, so that a tap doesn't go by the provisional value above.
  known: async () => ({ isKeptElsewhere: (await info.known()).setting(keptElsewhere) }),
  isAtHome: true,
})

const unlessBarred = (home: Home, { run, ...action }: Action): Action => ({
  ...action,
  run: async () => {
    // isBarred tells the person the reason itself, so nothing more is shown here.
    if (!(await isBarred(await home.info.known()))) await run()
  },
})

/**
 * The text stays empty because only run is used: opening a trip passes the same bar as the wrapped
 * actions.
 */
export const openTrip = (application: TravelApply, home: Home) =>
  unlessBarred(home, { text: '', run: () => openApplication(application, viewerAt(home)) }).run()

const changes = (application: TravelApply, home: Home): Action[] =>
  actionsOf(application, viewerAt(home), ['apply_order_list.withdrawBtn', 'apply_order_list.changeBtn'])

/** Only what nothing was booked for, and by whoever has made it. */
async function cancel(application: TravelApply, home: Home): Promise<void> {
  // Every order found counts as live, whatever its state, so a single one is enough to matter.
  const readAnew = async () => ({
    orders: (await readAllOrders(application)).map(() => ({ isLive: true })),
    hasBudget: false,
  })
  // No card knows of orders: they are looked up once it is tapped.
  const details = { orders: [], hasBudget: false, readAnew }
  // An empty list leaves action undefined, and the person is told that cancelling isn't possible.
  const [action] = actionsOf(application, { ...viewerAt(home), details }, ['apply_order_details.cancelBtn'])
  if (action) await action.run()
  else refuse({ text: getLan('home.canNotCancleTip') })
}

/** The platform lists stays for recuperation apart. */
async function readAllOrders({ id, applyType: kind, travelApplyNum = '' }: TravelApply): Promise<object[]> {
  // Both lists are asked for at once. If either request rejects, the whole read rejects, rather
  // than passing off half of the orders as all of them.
  const [orders, stays] = await Promise.all([
    readOrders(loginContext().loginOrgId, id!),
    codeIs(kind, applyType.recuperation)
      ? read.recuperationOrderListOfApply({ travelApplyNumList: [travelApplyNum] })
      : undefined,
  ])
  return [...orders, ...(stays?.rows ?? [])]
}

const keepBooks = (application: TravelApply) =>
  pageNav.navigateTo({
    url: `/src/pages/package-subsidy/cost-itemList/cost-itemList?applyId=${application.id}`,
    params: { tripInfo: application },
  })
