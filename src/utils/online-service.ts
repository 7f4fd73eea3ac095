import { sysConfigTravel } from '@env/index'
import { onlineService } from '@env/online-service'
import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import { getLan } from '@/locales'
import { pageNav } from '@/platform/navigation'
import { getTravelServiceUrl } from '@/request'
import { loginContext } from '@/session'
import { urlTranParams } from './common'
import { orderTypeId } from './common/codes'
import { handleContactService } from './contact-service'
import { hotelCardOf, type AskedAbout } from './hotel-card'
import { hotlineText } from './hotline'
import { modal, withLoading } from './ModalsManager'

export const isOnlineServiceOpen = (): boolean => !!onlineService.chatPage

const HOTEL = 'jiudianyuding'
const scenes: Record<string, string> = {
  [orderTypeId.flight]: 'jipiaodingdanxiangqing',
  [orderTypeId.hotel]: HOTEL,
  [orderTypeId.train]: 'trainDetail',
  [orderTypeId.useCar]: 'userCar',
}

/** Of a hotel order the agent is offered a card. */
export const askAboutOrder = ({ typeId, id }: { typeId?: Id; id?: Id }): Promise<void> =>
  kefuAtion(scenes[String(typeId)] ?? 'question', id)

/**
 * Leads to the customer service, from wherever: to its web chat, or to the hotline where there is none. `scene` tells the
 * chat where the person comes from.
 */
export async function kefuAtion(scene: string, orderId?: Id): Promise<void> {
  const { chatPage } = onlineService
  if (!isOnlineServiceOpen()) return offerHotline()
  const card = scene === HOTEL && orderId ? await withLoading(cardFor(orderId)) : undefined
  const query = new URLSearchParams({
    accessId: sysConfigTravel.chatAccessId,
    fromUrl: `${location.host}/${getTravelServiceUrl()}`,
    urlTitle: '商旅',
    language: 'ZHCN',
    ...(card && { otherParams: card }),
    clientId: loginContext().userId || scene,
    showFileUpload: 'false',
  })
  // Not every chat reads a plus as a space: it would stand between the words of the card.
  const url = `${chatPage}?${String(query).replaceAll('+', '%20')}`
  const params = urlTranParams({ url, title: '客服咨询' })
  return pageNav.navigateTo({ url: `/src/pages/web-view/webview/index?params=${params}` })
}

async function offerHotline(): Promise<void> {
  const texts = [getLan('contactService'), hotlineText()] as const
  const { confirm } = await modal.showConfirm(...texts, { confirmText: '拨打' })
  if (confirm) handleContactService()
}

/** Without its card the order can be asked about all the same. */
async function cardFor(id: Id): Promise<string | undefined> {
  const order = (await read.queryOrderDetails({ id }).catch(() => undefined)) as AskedAbout | null | undefined
  if (!order?.orderNum) return undefined
  const { userId, userCnName: nickName } = loginContext()
  return JSON.stringify({ peerId: onlineService.peerId || userId, nickName, productInfo: hotelCardOf(order) })
}
