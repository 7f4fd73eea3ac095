import { sysConfigTravel } from '@env/index'
import { onlineService } from '@env/online-service'
import { getLan } from '@/locales'
import { pageNav } from '@/platform/navigation'
import { getTravelServiceUrl } from '@/request'
import { loginContext } from '@/session'
import { urlTranParams } from './common'
import { handleContactService } from './contact-service'
import { hotelCardOf, type AskedAbout } from './hotel-card'
import { hotlineText } from './hotline'
import { modal } from './ModalsManager'

export const isOnlineServiceOpen = (): boolean => !!onlineService.chatPage

/**
 * Leads to the customer service, from wherever: to its web chat, or to the hotline where there is none. `scene` tells the
 * chat where the person comes from. Of a hotel order the agent is offered a card.
 */
export async function kefuAtion(scene: string, hotelOrder?: AskedAbout): Promise<void> {
  const { chatPage } = onlineService
  if (!isOnlineServiceOpen()) return offerHotline()
  const query = new URLSearchParams({
    accessId: sysConfigTravel.chatAccessId,
    fromUrl: `${location.host}/${getTravelServiceUrl()}`,
    urlTitle: '商旅',
    language: 'ZHCN',
    ...(hotelOrder && { otherParams: cardFor(hotelOrder) }),
    clientId: loginContext().userId || scene,
    showFileUpload: 'false',
  })
  const params = urlTranParams({ url: `${chatPage}?${query}`, title: '客服咨询' })
  return pageNav.navigateTo({ url: `/src/pages/web-view/webview/index?params=${params}` })
}

async function offerHotline(): Promise<void> {
  const texts = [getLan('contactService'), hotlineText()] as const
  const { confirm } = await modal.showConfirm(...texts, { confirmText: '拨打' })
  if (confirm) handleContactService()
}

function cardFor(order: AskedAbout): string {
  const { userId, userCnName: nickName } = loginContext()
  return JSON.stringify({ peerId: onlineService.peerId || userId, nickName, productInfo: hotelCardOf(order) })
}
