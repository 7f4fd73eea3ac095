import { stamp } from './clock.ts'
import { memory, newId, type Platform } from './platform.ts'

/** What the platform tells one person about a trip or a booking. */
export interface Message {
  id: string
  cid: string
  userId: string
  /** The headline. */
  triggerEvent: string
  newsContent: string | null
  sendDate: string
  isRead: boolean
}

export interface Announcement {
  id: string
  cid: string
  announcementTitle: string
  /** The text, or the address of a picture. */
  announcementContent: string
  /** 2: a text; anything else is a picture. */
  announcementType: 1 | 2
  /** 1: opens by itself at the app's start; 2: waits in the message centre. */
  announcementMechanism: 1 | 2
  announcementUrl: string
  /** 2: an outside web page. */
  announcementUrlType: 1 | 2 | 3
  buttonContent: string
  startTime: string
}

/** Newest first. */
export const messagesOf = memory<Message[]>(() => [])
export const announcementsOf = memory<Announcement[]>(() => [])

export const send = (
  platform: Platform,
  message: Pick<Message, 'cid' | 'userId' | 'triggerEvent' | 'newsContent'> & Partial<Message>,
): void =>
  void messagesOf(platform).unshift({ id: newId(platform), sendDate: stamp(), isRead: false, ...message })
