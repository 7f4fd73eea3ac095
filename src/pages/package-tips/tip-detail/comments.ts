import { read, write } from '@/api/read'
import type { ArticleComment } from '@/api/records/comment'
import type { Id } from '@/api/records/common'
import { textsOf } from '@/locales'
import { loginContext } from '@/session'
import { isOn } from '@/utils/commonUtil'
import { modal } from '@/utils/ModalsManager'
import type { Expected } from '@/utils/sending-once'

const text = textsOf('information')
const self = () => ({ cid: loginContext().loginOrgId, userId: loginContext().userId })

export const readComments = async (articleId: Id): Promise<ArticleComment[]> =>
  (await read.getCommentaryInformationList({ ...self(), articleId })) ?? []

/** Writes a comment, or answers one. */
export const publish = (articleId: Id, commentaryContent: string, parentId: Id = ''): Promise<unknown> =>
  write.saveCommentaryInformation({ ...self(), articleId, parentId, commentaryContent })

/** By what a comment is known again whose answer was lost. */
export const expectedComment = (
  articleId: Id,
  commentaryContent: string,
  parentId: Id = '',
): Expected<ArticleComment, true> => ({
  contents: { commentaryContent, creatorId: self().userId },
  typed: { commentaryContent, parentId },
  read: async () => {
    const comments = await readComments(articleId)
    return parentId ? (comments.find(({ id }) => id === parentId)?.subArticleCommentarys ?? []) : comments
  },
  result: () => true,
})

export const remove = (id: Id): Promise<unknown> =>
  write.saveCommentaryInformation({ ...self(), id, deleteMode: 1 })

export const likeComment = ({ id, isLike }: ArticleComment, articleId: Id): Promise<unknown> =>
  write.saveInteraction({ ...self(), articleId, commentaryId: id, isLike: isOn(isLike) ? 0 : 1 })

/** Whether the platform has noted it; the person is told in any case. */
export async function likeTip(articleId: Id, isLiked: boolean): Promise<boolean> {
  try {
    await write.saveInteraction({ ...self(), articleId, commentaryId: '', isLike: isLiked ? 1 : 0 })
  } catch (failure) {
    modal.showToast(text(isLiked ? 'likeError' : 'cancelLikeError'))
    if (failure instanceof Error) throw failure
    return false
  }
  modal.showToast(text(isLiked ? 'likeSuccess' : 'cancelLikeSuccess'))
  return true
}
