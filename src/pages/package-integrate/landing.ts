import { sysConfigTravel } from '@env/index'
import httpService from '@/api'
import type { WaitingBill } from '@/api/records/approval'
import type { HomeTab } from '@/mixins/home-address'
import { getHome, goIn } from '@/mixins/travelMixin'
import { pageNav, topPage } from '@/platform/navigation'
import { resolve, type Address } from '@/platform/routes'
import { store } from '@/store'
import { flowSource, urlTranParams } from '@/utils/common'
import { looseEqual } from '@/utils/commonUtil'
import { idOfWaiting, openDecided, openWaiting } from '@/utils/flow/open-bill'
import type { ApprovalLink } from '@/utils/flow/records'
import { readWaitingBills } from '@/utils/flow/waiting-bills'
import { retryOnce } from '@/utils/retry-once'
import type { HandOver } from './hand-over'
import { convertParentUrl, convertUrl } from './integrate-main/menu'

/** After a decision, its people go home instead of back. */
const HOST = 'thirdSystem'

/** Takes whoever is in to where the host wanted: a bill to approve, a function, or home. */
export async function land(handOver: HandOver): Promise<void> {
  if (wantsApproval(handOver)) await gotoAprve(handOver)
  else if (handOver.menu) await openMenu(handOver.menu, handOver)
  else await goIn()
}

const wantsApproval = ({ mode, source = '' }: HandOver): boolean =>
  mode === 'aprve' &&
  (source.includes('pel') || source === 'vx' || sysConfigTravel.integrationMode === 'moraHub')

/** Hosts leave out some of what the page of a bill needs: what waits for its reader opens as from the list that says so. */
export async function gotoAprve(handOver: HandOver): Promise<void> {
  const bill = handOver.billType ? billOf(handOver) : undefined
  // Where the list can't be had, the bill's own page asks for it again before anybody decides.
  const waiting = await findWaiting(handOver).catch(() => bill)
  if (waiting) return openToDecide(waiting)
  await openBase('my')
  // A bill that has no page here says so, which holds nobody up.
  if (bill) void openDecided(bill)
}

async function openToDecide(waiting: WaitingBill): Promise<void> {
  await openBase('my')
  await openWaiting(waiting, HOST)
}

async function findWaiting({ billId, billType, taskId }: HandOver): Promise<WaitingBill | undefined> {
  const bills = await retryOnce(() => readWaitingBills(taskId ? flowSource.qarn : undefined))
  const isMeant = (bill: WaitingBill) =>
    looseEqual(idOfWaiting(bill), billId) && (!billType || looseEqual(bill.type, billType))
  return bills.find((bill) => isMeant(bill) && looseEqual(bill.taskId, taskId)) ?? bills.find(isMeant)
}

/** What the host says of it. */
const billOf = ({ billId, billType, taskId, processInstId, ...bill }: HandOver): WaitingBill => ({
  type: billType,
  cid: billId,
  businessKey: billId,
  billId,
  comId: bill.cid,
  costCenterId: bill.costCenterId,
  taskId,
  dataType: taskId ? 1 : 0,
  ...(taskId && { qarnTask: { taskId, processInstId } }),
})

/**
 * So that "back" leads somewhere: to what whoever is in was writing, where the host has opened its link in the same window,
 * or home.
 */
async function openBase(tab: HomeTab): Promise<'form' | 'home'> {
  if (pageNav.resume()) return 'form'
  await getHome(tab)
  return 'home'
}

/** What we have no page for leads there alone. Nobody gets a second, empty form above the one that was meant. */
async function openAboveBase(tab: HomeTab, url?: Address | ''): Promise<void> {
  const base = await openBase(tab)
  const isThere =
    base === 'home'
      ? url?.startsWith(store.homeRoutePath)
      : !!url && topPage()?.address === resolve(url).address
  if (url && !isThere) await pageNav.navigateTo({ url })
}

async function openMenu(menu: string, handOver: HandOver): Promise<void> {
  const { billId } = handOver
  const waiting = billId ? await findWaiting(handOver).catch(() => undefined) : undefined
  if (waiting) return openToDecide(waiting)
  const suffix = handOver.suffix ?? (await kindOfOrder(menu, billId))
  const url = convertUrl(menu, suffix)
  const link = url && billId && (`${url}?transParams=${urlTranParams(linkToRead(handOver))}` as Address)
  await openAboveBase(convertParentUrl(menu, suffix), link || url)
}

/** What the detail pages want to know. */
const linkToRead = ({
  billId,
  billType,
  taskId,
  costCenterId,
  cid,
  processInstId,
}: HandOver): ApprovalLink => ({
  aprv: false,
  aprvType: billType,
  aprvCid: billId,
  id: billId,
  costCenterId,
  cid,
  taskId,
  flowSource: taskId ? flowSource.qarn : flowSource.travel,
  from: HOST,
  businessKey: billId,
  processInstId,
})

/** Some functions have one page for each kind of order, and the host may know only the order's number. */
async function kindOfOrder(menu: string, billId?: string): Promise<string | undefined> {
  if (!billId || convertUrl(menu)) return undefined
  return (await getOrderInfo(billId).catch(() => null))?.orderType
}

async function getOrderInfo(id: string): Promise<{ orderType?: string } | null> {
  const { data } = await httpService.queryOrderDetails({ id })
  return data as { orderType?: string } | null
}
