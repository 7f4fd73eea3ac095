import { envelope, fields, inOrder, page, perhapsEnvelope, sometimes, type Answers } from './notation.ts'

const article = fields('id articleTitle articleContent sType')
const counts = 'browseCount likeCount commentCount'
const words = fields('creatorId creatorName commentaryContent')

/** Tips, guides and answers to common questions, with what users say about them. */
export const articles: Answers = {
  // Groups of questions stand in the order in which they first come up.
  '/travel/home/getInformationList': perhapsEnvelope(
    envelope(page(inOrder({ ...article, articleTypeName: 'value' }))),
  ),
  // The first tip is the pinned one.
  '/travel/home/getInformationListPage': perhapsEnvelope(
    envelope(
      page(
        inOrder({
          ...article,
          ...fields(counts),
          ...fields('publicTime commentary'),
          ...sometimes('coverImgUrl'),
        }),
      ),
    ),
  ),
  '/travel/home/getInformationById': perhapsEnvelope(
    envelope({ ...article, ...sometimes(counts), ...sometimes('isLike') }),
  ),
  '/travel/home/getGuidePictrueList': envelope({
    guidePictrueList: fields('articleTitle articleContent articleUrl articleUrlType'),
  }),

  '/travel/home/getCommentaryInformationList': perhapsEnvelope(
    envelope(
      inOrder({
        ...words,
        ...fields('id createTimeVo likeCount isLike'),
        subArticleCommentarys: inOrder(words),
      }),
    ),
  ),
  '/travel/home/saveCommentaryInformation': fields('code message'),
  '/travel/home/saveInteraction': fields('code message'),
}
