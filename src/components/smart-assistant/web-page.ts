import type { ServiceContact } from '@/components/popup/popup-contact-service/contacts'
import { urlTranParams } from '@/utils/common/route-params'
import type { Asker } from './chat/ask'

/** What the assistant's web page is handed in its address: so it works wherever it is shown. */
export interface SmartWebviewParams {
  context: Asker
  customer: string
  isOpenMicro: boolean
  baseUrl: string
  hostBarHeight: number
  contactServiceList: ServiceContact[]
  plat: 'app'
}

export const webPageAddress = (params: SmartWebviewParams): string =>
  `/hybrid/html/smart/index.html?transParams=${urlTranParams(params)}`

/** What the page asks of the app around it. */
export type WebPageWish =
  | { action: 'back' }
  | { action: 'handleContactService' | 'kefuAtion'; data: string }
  /** Whether a panel lies over the chat: the phone's back button then closes only that. */
  | { action: 'cover'; data: boolean }

/** What the app asks of the page. */
export interface AppWish {
  action: 'uncover'
}
