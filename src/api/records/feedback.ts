import type { Complaint, Id, OfUser, Page } from './common'

/** A word to the service staff: about the app, or about a hotel. */
export interface OpinionEntry extends OfUser {
  userCnName?: string
  userPhoneNumber?: Id
  /** What it is about; 9 proposes a hotel, 99 complains about one. */
  category: string
  /** The kind's name, or the hotel's. */
  title: string
  content: string
  pictureData: string[]
  beCity?: string
  address?: string
  contacts?: string
  phoneNumber?: string
}

export interface Opinion {
  id: Id
  category?: Id
  title: string
  content: string
  createDate?: string
  /** The answer, as soon as there is one. */
  fdContent?: string
  fdDate?: string
  beCity?: string
  address?: string
  contacts?: string
  phoneNumber?: Id
}

/** Lists of opinions count `pageNum` by rows, those of the message board by pages. */
export interface FeedbackPart extends Partial<OfUser> {
  pageNum: number
  pageSize: number
}

export type Opinions = Page<Opinion>

export interface OpinionVerdict extends Complaint {
  code?: Id
}

export interface OpinionPicture {
  id: Id
  /** A data URL. */
  url?: string
}

/** A word on the message board, which everybody reads once the service has reviewed it. */
export interface LeaveWord {
  id: Id
  userId: Id
  userCnName?: string
  createDate?: string
  /** By which the board is ordered. */
  startTime?: string
  content: string
  /** 0: under review, 1: public, 2: turned down. */
  status?: Id
  /** Who has answered it, if somebody has. */
  fdUserName?: string
  fdContent?: string
  fdDate?: string
}

export interface LeaveWordEntry extends OfUser {
  userCnName?: string
  userPhoneNumber?: Id
  title: string
  content: string
  pictureData: string[]
}

export interface LeaveWordPicture {
  /** 1: of the answer. */
  isFd?: Id
  resId: Id
  url?: string
}
