import type { Id, OfUser } from './common'

/** What the platform tells somebody about a trip or a booking. */
export interface Message {
  id: Id
  /** The headline. */
  triggerEvent?: string
  newsContent?: string
  sendDate?: string
}

export interface MessageQuery extends OfUser {
  passengerMobile?: string
  /** The first row, from 0. */
  pageNum: number
  pageSize: number
}

/** What a company tells all of its people. */
export interface Announcement {
  id: Id
  startTime?: string
  announcementTitle?: string
  /** A text, or the address of a picture. */
  announcementContent?: string
  /** 1: opens by itself at the app's start. */
  announcementMechanism?: Id
  /** 2: a text; anything else is a picture. */
  announcementType?: Id
  /** Under a text. */
  buttonContent?: string
  announcementUrl?: string
  /** 2: another firm's page. */
  announcementUrlType?: Id
}

export interface AnnouncementQuery extends OfUser {
  /** Pages, from 1. */
  pageNum: number
  pageSize: number
  /** -1: all. */
  announcementMechanism: -1 | 1 | 2
  state: -1
  isRevoke: -1
}
