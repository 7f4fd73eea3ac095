import type { ServiceContact } from '@/components/popup/popup-contact-service/contacts'
import { readStorage } from '@/platform/storage'
import { keepForSession } from '@/session'
import { urlTranParams } from '@/utils/common/route-params'

/**
 * What the assistant's web page is told in its address. Anybody can write one, and servers keep it: so nothing of the person
 * stands there, nor anything that people trust. Both the page finds in the session, which it shares with the app.
 */
export interface SmartWebviewParams {
  customer: string
  isOpenMicro: boolean
  baseUrl: string
  hostBarHeight: number
  plat: 'app'
}

export const webPageAddress = (params: SmartWebviewParams): string =>
  `/hybrid/html/smart/index.html?transParams=${urlTranParams(params)}`

const CONTACTS = 'serviceContacts'
export const keepContacts = (contacts: ServiceContact[]): void => keepForSession(CONTACTS, contacts)
export const keptContacts = (): ServiceContact[] => readStorage<ServiceContact[]>(CONTACTS) ?? []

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
