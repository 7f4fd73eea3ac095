import { sysConfigTravel } from '@env/index'
import httpService from '@/api'
import { getHome, type HomeTab } from '@/mixins/travelMixin'
import { pageNav } from '@/platform/navigation'
import type { Address } from '@/platform/routes'
import { store } from '@/store'
import { billTypeTravel, flowSource, urlTranParams } from '@/utils/common'
import type { HandOver } from './hand-over'
import { convertParentUrl, convertUrl } from './integrate-main/menu'

/** Where a bill is approved. */
const details: Record<string, Address | ''> = {
  [billTypeTravel.apply]: '/src/pages/package-travel/apply-order-details/apply-order-details',
  [billTypeTravel.flight]: convertUrl('jipiaodingdanxiangqingO'),
  [billTypeTravel.hotel]: convertUrl('jiudianyuding-xiangqing'),
  [billTypeTravel.train]: convertUrl('trainDetailO'),
}

/** Takes whoever is in to where the host wanted: a bill to approve, a function, or home. */
export async function land(handOver: HandOver): Promise<void> {
  if (wantsApproval(handOver)) await gotoAprve(handOver)
  else if (handOver.menu) await openMenu(handOver.menu, handOver)
  else await gotoMain()
}

const wantsApproval = ({ mode, source = '' }: HandOver): boolean =>
  mode === 'aprve' &&
  (source.includes('pel') || source === 'vx' || sysConfigTravel.integrationMode === 'moraHub')

const gotoMain = (): Promise<void> => pageNav.reLaunch({ url: store.homeRoutePath })

export async function gotoAprve(handOver: HandOver): Promise<void> {
  const page = details[String(handOver.billType)]
  await openAboveHome('my', page && `${page}?transParams=${urlTranParams(billLink(handOver, true))}`)
}

/** So that "back" leads somewhere. What we have no page for leads home alone. */
async function openAboveHome(tab: HomeTab, url?: Address | ''): Promise<void> {
  await getHome(tab)
  if (url && !url.startsWith(store.homeRoutePath)) await pageNav.navigateTo({ url })
}

/** What the detail pages want to know. After a decision, the host's people go home instead of back. */
function billLink({ billId, billType, aprvId, taskId, ...bill }: HandOver, aprv: boolean) {
  return {
    aprv,
    aprvType: billType,
    aprvCid: billId,
    id: billId,
    costCenterId: bill.costCenterId,
    uid: aprvId,
    cid: bill.cid,
    taskId,
    flowSource: taskId ? flowSource.qarn : flowSource.travel,
    from: 'thirdSystem',
    businessKey: billId,
    processInstId: bill.processInstId,
  }
}

async function openMenu(menu: string, handOver: HandOver): Promise<void> {
  const suffix = handOver.suffix ?? (await kindOfOrder(menu, handOver.billId))
  const url = convertUrl(menu, suffix)
  const { billId } = handOver
  const link = url && billId && (`${url}?transParams=${urlTranParams(billLink(handOver, false))}` as Address)
  await openAboveHome(convertParentUrl(menu, suffix), link || url)
}

/** Some functions have one page for each kind of order, and the host may know only the order's number. */
async function kindOfOrder(menu: string, billId?: string): Promise<string | undefined> {
  if (!billId || convertUrl(menu)) return undefined
  return (await getOrderInfo(billId).catch(() => null))?.orderType
}

async function getOrderInfo(id: string): Promise<{ orderType?: string } | null> {
  const { data } = await httpService.queryOrderDetails({ id })
  return data as { orderType?: string } | null
}
