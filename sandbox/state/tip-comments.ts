/*
 * Adds readers, likes and comments to the fixed list of tips. The tips themselves are never
 * changed: each view is a copy, merged on request with the platform's own reactions for the person
 * who asks. Comments and answers share one flat list, newest first, and parentId alone tells them
 * apart. Functions that can refuse return the reason as text, or undefined on success, except
 * like, which returns a boolean.
 */
import { tips, type Article } from './articles.ts'
import { dayFromNow, stamp } from './clock.ts'
import type { Person } from './people.ts'
import { memory, newId, type Platform } from './platform.ts'

interface Comment {
  id: string
  articleId: string
  /** The comment that it answers; answers have none of their own. */
  parentId: string
  creatorId: string
  creatorName: string
  commentaryContent: string
  createTimeVo: string
}

/** What people think of tips. Who likes what is kept by the id of the tip or of the comment. */
const reactionsOf = memory(() => ({
  comments: [
    {
      id: '5900',
      articleId: '5003',
      parentId: '',
      creatorId: '2002',
      creatorName: '王建业',
      commentaryContent: '上周在广州延误了三个小时，建议提前看动态。',
      createTimeVo: `${dayFromNow(-3)} 10:12:00`,
    },
  ] as Comment[],
  likes: new Map<string, Set<string>>(),
  reads: new Map<string, number>(),
}))

/**
 * An id that nobody has liked yet has no entry and counts as 0 likes.
 */
const likesOf = (platform: Platform, userId: string, id: string) => {
  const likes = reactionsOf(platform).likes.get(id)
  return { likeCount: likes?.size ?? 0, isLike: likes?.has(userId) ? 1 : 0 }
}

/**
 * Reads are added to the tip's own starting figure: 100 there and 3 here show as 103. Answers
 * don't count as comments.
 */
const tipFor = (platform: Platform, userId: string, tip: Article) => ({
  ...tip,
  ...likesOf(platform, userId, tip.id),
  browseCount: tip.browseCount + (reactionsOf(platform).reads.get(tip.id) ?? 0),
  commentCount: reactionsOf(platform).comments.filter((one) => one.articleId === tip.id && !one.parentId)
    .length,
})
export const tipsFor = (platform: Platform, userId: string) =>
  tips.map((tip) => tipFor(platform, userId, tip))

/** Whoever opens a tip counts as a reader. */
export function tipReadBy(platform: Platform, userId: string, id: string) {
  const tip = tips.find((one) => one.id === id)
  if (!tip) return undefined
  const { reads } = reactionsOf(platform)
  // Counts openings, not people: the same person opening it twice adds 2. It comes before tipFor
  // so that the returned figure includes this reading.
  reads.set(id, (reads.get(id) ?? 0) + 1)
  return tipFor(platform, userId, tip)
}

/** Newest first, each with its answers. */
export function commentsFor(platform: Platform, userId: string, articleId: string) {
  const all = reactionsOf(platform).comments
  return all
    .filter((one) => one.articleId === articleId && !one.parentId)
    .map((one) => ({
      ...one,
      ...likesOf(platform, userId, one.id),
      subArticleCommentarys: all.filter(({ parentId }) => parentId === one.id),
    }))
}

/** Gives the reason for a refusal. */
export function commentOn(
  platform: Platform,
  { userId, userCnName }: Person,
  { articleId, parentId = '', commentaryContent = '' }: Record<string, unknown>,
): string | undefined {
  const { comments } = reactionsOf(platform)
  // Trimmed before the length check, so blanks alone are refused and outer blanks don't use up the
  // 100 characters.
  const text = String(commentaryContent).trim()
  if (tips.find(({ id }) => id === articleId)?.commentary !== 1) return '该资讯未开启评论'
  if (!text || text.length > 100) return '评论内容应为1至100字'
  if (parentId && !comments.some(({ id }) => id === parentId)) return '评论已删除'
  comments.unshift({
    id: newId(platform),
    articleId: String(articleId),
    parentId: String(parentId),
    creatorId: userId,
    creatorName: userCnName,
    commentaryContent: text,
    createTimeVo: stamp(),
  })
  return undefined
}

export function removeComment(platform: Platform, userId: string, id: string): string | undefined {
  const reactions = reactionsOf(platform)
  // A comment that is already gone has no creator to match, so it gets the same refusal.
  if (reactions.comments.find((one) => one.id === id)?.creatorId !== userId) return '只能删除自己的评论'
  // Answers go together with their comment. The filtered list is a new array, so it must be
  // assigned to the shared object; a destructured variable would leave the store as it was.
  reactions.comments = reactions.comments.filter((one) => one.id !== id && one.parentId !== id)
  return undefined
}

export function like(platform: Platform, userId: string, id: string, isLiked: boolean): boolean {
  const { comments, likes } = reactionsOf(platform)
  // Tips and comments share one map of likes, so their ids must not overlap.
  if (![...tips, ...comments].some((one) => one.id === id)) return false
  const people = likes.get(id) ?? new Set()
  // A set holds each person once, so repeating a like or its withdrawal changes nothing.
  if (isLiked) people.add(userId)
  else people.delete(userId)
  likes.set(id, people)
  return true
}
