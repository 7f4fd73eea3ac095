/*
 * Serves help articles and tips, along with the comments and likes on them. Help articles are one
 * fixed list for everybody, whereas tips, comments and likes are looked up by platform and user. A
 * single article is sought among the tips first, then among the help articles, and is null if
 * neither has it. A like goes to the comment if commentaryId is filled, otherwise to the article.
 * The two drawings need no member and are built anew at each request.
 */
import { asks, asksAs, envelope, File, numberedPage, refused, type Area, type Member } from '../area.ts'
import { helpArticles } from '../state/articles.ts'
import { commentOn, commentsFor, like, removeComment, tipsFor, tipReadBy } from '../state/tip-comments.ts'

/** The numbers by which the app asks for them. */
const TIPS = 2
/**
 * The type is compared as a number, so '2' and 2 both lead to the tips. A text that is no number
 * becomes NaN, which equals nothing, and gives an empty list.
 */
const ofType = (type: string, { platform, user }: Member) =>
  Number(type) === TIPS
    ? tipsFor(platform, user.userId)
    : helpArticles.filter(({ articleType }) => articleType === Number(type))

/**
 * One handler serves both list paths, so a change here alters both.
 */
const list = asks(['cid', 'articleType', 'pageNum', 'pageSize'], (query, member: Member) =>
  envelope(numberedPage<object>(ofType(query.articleType, member), query), '200'),
)

/** An arrow on a coloured ground. */
const drawing = (width: number, height: number) => () =>
  new File(
    'image/svg+xml',
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}"><rect width="${width}" height="${height}" fill="#eaf2ff"/><path transform="translate(${width / 2} ${height / 2})" d="M-70 0H70m-30-24 30 24-30 24" fill="none" stroke="#1769e0" stroke-width="10" stroke-linecap="round" stroke-linejoin="round"/></svg>`,
  )

/** What editors write: answers, guides, tips. */
export const articles: Area = {
  members: {
    '/travel/home/getInformationList': list,
    '/travel/home/getInformationListPage': list,
    '/travel/home/getInformationById': asks(['id'], ({ id }, { platform, user }: Member) =>
      envelope(
        tipReadBy(platform, user.userId, id) ?? helpArticles.find((article) => article.id === id) ?? null,
        '200',
      ),
    ),
    '/travel/home/getCommentaryInformationList': asksAs('userId', ['articleId'], (query, member) =>
      envelope(commentsFor(member.platform, member.user.userId, query.articleId), '200'),
    ),
    '/travel/home/saveCommentaryInformation': asksAs('userId', [], (entry, { platform, user }) => {
      // Both functions return something truthy only when they object. The test is strict: a
      // deleteMode of 1 removes the comment with the given id, and any other value, even the text
      // '1', is taken as a new comment.
      const objection =
        entry.deleteMode === 1
          ? removeComment(platform, user.userId, String(entry.id))
          : commentOn(platform, user, entry)
      return objection ? refused(objection) : envelope(null, '200')
    }),
    '/travel/home/saveInteraction': asksAs('userId', ['articleId', 'isLike'], (entry, { platform, user }) =>
      like(platform, user.userId, String(entry.commentaryId || entry.articleId), entry.isLike === '1')
        ? envelope(null, '200')
        : refused('内容不存在'),
    ),
    '/travel/home/getGuidePictrueList': asks(['customerCode'], () =>
      envelope({
        guidePictrueList: [
          { articleContent: '/travel/help/start.svg', articleTitle: '商旅出行，一站办妥' },
          {
            articleContent: '/travel/help/start.svg',
            articleTitle: '查看我的差旅标准',
            articleUrl: '/src/pages/package-common/trip-standar/trip-standar',
          },
        ],
      }),
    ),
  },
  everyone: {
    'GET /travel/help/change.svg': drawing(320, 160),
    'GET /travel/help/start.svg': drawing(390, 844),
  },
}
