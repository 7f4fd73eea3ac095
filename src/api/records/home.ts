import type { ActivityGroup } from './activity'
import type { Id, OfUser, Page } from './common'
import type { PendingOrder, UnlinkedOrder } from './order'
import type { SystemParameter } from './parameters'
import type { Rank, User } from './people'

/** One question for all that the home page shows about its user. */
export interface HomeQuery {
  userParams: OfUser
  parametersList: { cid: Id; paramName: string }[]
  rankParams: { id?: Id; cid: Id }
  overTimeApplyParams: OfUser & { searchType: 1 }
  untraveledOrderParams: OfUser & { corpPayType: 0 }
  confirmOrderParams: OfUser & { passengerMobile?: string; pageNum: 1; pageSize: number }
}

export interface HomeData {
  user?: User
  rank?: Rank
  /** Orders without an application: how many, and one of them. */
  untraveledOrderMap?: { totalSize?: Id; untraveledOrderList?: UnlinkedOrder }
  overTimeOrderCount?: number
  noPushApplyCount?: Id
  totalNoConfirm?: number
  isCostCenterStop?: boolean | Id
  userPendingPaymentOrders?: PendingOrder[]
  managementParametersList?: SystemParameter[]
  /** User id to 1 where trips wait for their confirmation for too long. */
  overTimeApplyMap?: Record<string, Id>
  notificationMessage?: string
}

export interface HomeContent {
  banner?: Page<Article>
  information?: Page<Article>
  guide?: Page<Article>
  /** For private journeys. */
  personal?: ActivityGroup[]
}

export interface Article {
  id?: Id
  articleTitle?: string
  articleType?: Id
  articleTypeName?: string
  /** HTML that others wrote, or the address of a picture. */
  articleContent?: string
  articleUrl?: string
  /** 1: another firm's app, 2: a web page; anything else is a page of this app. */
  articleUrlType?: Id
  sType?: Id
  publicTime?: string
  browseCount?: number
  likeCount?: number
  commentCount?: number
  /** 1: it can be commented on. */
  commentary?: unknown
  coverImgUrl?: string
  /** Whether the person who asks likes it. */
  isLike?: unknown
}

export interface MenuEntry {
  /** Eight characters; the fifth and sixth tell where the entry belongs. */
  menuCode: string
  menuUrl: string
}

export interface MenuGroup {
  title: string
  subMenus?: { url: string }[]
}

/** A trip that is over, with what its traveller gets back. */
export interface TripToReimburse {
  title?: string
  from?: string
  to?: string
  total?: Id
  /** The parts of `total`, by their names. */
  priceInfo?: Record<string, Id>
}
