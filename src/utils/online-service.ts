import { isEdition } from '@env/index'
import { onlineService } from '@env/online-service'
import { pageNav } from '@/platform/navigation'
import { getTravelServiceUrl } from '@/request'
import { loginContext } from '@/session'
import { urlTranParams } from './common'

export const isOnlineServiceOpen = (): boolean => !!onlineService.chatPage

/** Opens the web chat with the customer service; `scene` tells it where the person comes from. */
export function kefuAtion(scene: string): Promise<void> {
  const { accessIds, chatPage } = onlineService
  const query = new URLSearchParams({
    accessId: isEdition('dv') ? accessIds.dv : accessIds.other,
    fromUrl: `${location.host}/${getTravelServiceUrl()}`,
    urlTitle: '商旅',
    language: 'ZHCN',
    clientId: loginContext().userId || scene,
    showFileUpload: 'false',
  })
  const params = urlTranParams({ url: `${chatPage}?${query}`, title: '客服咨询' })
  return pageNav.navigateTo({ url: `/src/pages/web-view/webview/index?params=${params}` })
}
