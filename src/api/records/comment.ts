import type { Id, OfUser } from './common'

export interface OfArticle extends OfUser {
  articleId: Id
}

/** A reply has no replies of its own. */
export interface ArticleComment {
  id: Id
  creatorId: Id
  creatorName?: string
  commentaryContent: string
  createTimeVo?: string
  likeCount?: number
  /** Whether the person who asks likes it. */
  isLike?: unknown
  subArticleCommentarys?: ArticleComment[]
}

/** Writes a comment, answers one (`parentId`), or deletes one with all its replies. */
export type CommentEntry =
  | (OfArticle & { parentId: Id; commentaryContent: string })
  | (OfUser & { id: Id; deleteMode: 1 })

/** Of an article, or of one of its comments; `isLike` is the new state. */
export interface Like extends OfArticle {
  commentaryId: Id
  isLike: 0 | 1
}
