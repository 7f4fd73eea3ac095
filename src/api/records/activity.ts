import type { Id } from './common'

/** Something that a partner offers for private journeys. */
export interface Activity {
  articleTitle?: string
  /** A picture. */
  articleContent?: string
  activityIcon?: string
  introduce?: string
  /** It may end with "params=" and a list of `LinkParameter`. */
  articleUrl?: string
  /** 1: a partner's web page, anything else a page of this app. */
  articleUrlType?: Id
  /** Which partner signs people on. */
  sourceCode?: string
  number?: Id
  articleType?: Id
  cid?: Id
  gid?: Id
  isHide?: boolean | Id
}

export interface ActivityGroup {
  /** 2: banners, 1: a grid of functions, anything else a group with a title. */
  activityType?: Id
  activityTypeName?: string
  /** 0 to 4: how its activities are laid out. */
  modelType?: Id
  /** So many show before "more" is tapped. */
  indexMaxCount?: number
  travelActivitys?: Activity[]
}

export interface LinkParameter {
  /** "dynamic": the value is the person's. */
  type?: string
  key: string
  value?: string
}

/** What a partner is told before it signs somebody on. */
export type SignOn = Record<string, string>

export interface Visit {
  cid?: Id
  activityName?: string
  activityNumber?: Id
  articleUrl: string
  articleType?: Id
  creatorId: Id
  creatorName?: string
  updaterName?: string
}
