/*
 * Reads, writes and removes an article's comments and sends likes. publishing only prepares its
 * work, together with a way to find the new comment in a fresh list, and leaves the sending to its
 * caller; remove sends at once. Likes go out directly, without such a check.
 */
import { read, write } from '@/api/read'
import type { ArticleComment } from '@/api/records/comment'
import type { Id } from '@/api/records/common'
import { textsOf } from '@/locales'
import { loginContext } from '@/session'
import { isOn, looseEqual } from '@/utils/commonUtil'
import { modal } from '@/utils/ModalsManager'
import { added, gone, sendOnce, type Prepared } from '@/utils/sending-once'

const text = textsOf('information')
const self = () => ({ cid: loginContext().loginOrgId, userId: loginContext().userId })

export const readComments = async (articleId: Id): Promise<ArticleComment[]> =>
  (await read.getCommentaryInformationList({ ...self(), articleId })) ?? []

/** Writes a comment, or answers one. */
export const publishing = (
  articleId: Id,
  commentaryContent: string,
  parentId: Id = '',
): Prepared<unknown> => ({
  work: () => write.saveCommentaryInformation({ ...self(), articleId, parentId, commentaryContent }),
  arrival: added({
    // A reply is looked for under its parent, not in the top list; if the parent has gone, there
    // is nothing to find.
    async among() {
      const comments = await readComments(articleId)
      return parentId
        ? (comments.find(({ id }) => looseEqual(id, parentId))?.subArticleCommentarys ?? [])
        : comments
    },
    maker: 'creatorId',
    facts: { commentaryContent },
    result: () => true,
  }),
})

export const remove = (articleId: Id, id: Id): Promise<unknown> =>
  sendOnce(
    () => write.saveCommentaryInformation({ ...self(), id, deleteMode: 1 }),
    gone(id, () => readComments(articleId)),
  )

/**
 * isLike is the present state, so this toggles: a liked comment sends 0. likeTip is given the
 * wanted state instead.
 */
export const likeComment = ({ id, isLike }: ArticleComment, articleId: Id): Promise<unknown> =>
  write.saveInteraction({ ...self(), articleId, commentaryId: id, isLike: isOn(isLike) ? 0 : 1 })

/** Whether the platform has noted it; the person is told in any case. */
export async function likeTip(articleId: Id, isLiked: boolean): Promise<boolean> {
  try {
    await write.saveInteraction({ ...self(), articleId, commentaryId: '', isLike: isLiked ? 1 : 0 })
  } catch (failure) {
    modal.showToast(text(isLiked ? 'likeError' : 'cancelLikeError'))
    // A real Error still reaches the caller after the toast; other rejections end here as false.
    if (failure instanceof Error) throw failure
    return false
  }
  modal.showToast(text(isLiked ? 'likeSuccess' : 'cancelLikeSuccess'))
  return true
}
