import { isEdition } from '@env/index'
import { onlineService } from '@env/online-service'
import { pageNav } from '@/platform/navigation'
import { getTravelServiceUrl } from '@/request'
import { loginContext } from '@/session'
import { urlTranParams } from './common'
import { hotelCardOf, type AskedAbout } from './hotel-card'

export const isOnlineServiceOpen = (): boolean => !!onlineService.chatPage

/**
 * Opens the web chat with the customer service; `scene` tells it where the person comes from. Of a hotel order the agent
 * is offered a card.
 */
export function kefuAtion(scene: string, hotelOrder?: AskedAbout): Promise<void> {
  const { accessIds, chatPage } = onlineService
  const query = new URLSearchParams({
    accessId: isEdition('dv') ? accessIds.dv : accessIds.other,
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

function cardFor(order: AskedAbout): string {
  const { userId, userCnName: nickName } = loginContext()
  return JSON.stringify({ peerId: onlineService.peerId || userId, nickName, productInfo: hotelCardOf(order) })
}
