import { asks, envelope, File, numberedPage, type Area } from '../area.ts'
import { helpArticles, tips } from '../state/articles.ts'

/** The numbers by which the app asks for them. */
const TIPS = 2
const ofType = (type: string) =>
  Number(type) === TIPS ? tips : helpArticles.filter(({ articleType }) => articleType === Number(type))

const list = asks(['cid', 'articleType', 'pageNum', 'pageSize'], (query) =>
  envelope(numberedPage<object>(ofType(query.articleType), query), '200'),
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
    '/travel/home/getInformationById': asks(['id'], ({ id }) =>
      envelope([...tips, ...helpArticles].find((article) => article.id === id) ?? null, '200'),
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
