/*
 * Builds the fixed texts of the app, tips and help articles, once when the module loads. tip and
 * help are small factories that fill in the repeated fields, and tips spread extra fields over the
 * result where needed. The dates of tips are counted from the current day at that moment, so they
 * stay recent with each start. guides is filtered out of helpArticles at the end.
 */
import { dayFromNow } from './clock.ts'

export interface Article {
  id: string
  articleTitle: string
  /** HTML. */
  articleContent: string
  publicTime: string
  browseCount: number
  /** 1: it can be commented on. */
  commentary?: number
  coverImgUrl?: string
}

/**
 * Wraps the text in a paragraph without escaping it, so markup in it stays markup. Optional fields
 * are left to the caller, who spreads the result and adds them.
 */
const tip = (
  id: string,
  articleTitle: string,
  text: string,
  publicTime: string,
  browseCount: number,
): Article => ({
  id,
  articleTitle,
  articleContent: `<p>${text}</p>`,
  publicTime,
  browseCount,
})

/** Newest first. */
export const tips: Article[] = [
  {
    ...tip(
      '5003',
      '雨雪天出行提醒',
      '多地有雨雪，请留意航班动态，预留足够的换乘时间。',
      `${dayFromNow(-4)} 09:00:00`,
      128,
    ),
    commentary: 1,
    coverImgUrl: '/travel/help/change.svg',
  },
  {
    ...tip(
      '5002',
      '酒店入住须知',
      '入住时请出示本人有效证件；提前离店请当天联系客服。',
      `${dayFromNow(-25)} 09:00:00`,
      46,
    ),
    commentary: 1,
  },
  tip(
    '5001',
    '火车票改签规则',
    '开车前可改签一次，改签后的车票不再办理退票。',
    `${dayFromNow(-60)} 09:00:00`,
    17,
  ),
]

/**
 * Takes only three fields from Article, so help articles have no time of publication and no count
 * of readers.
 */
export interface HelpArticle extends Pick<Article, 'id' | 'articleTitle' | 'articleContent'> {
  /** 6: a common question, 12: how a part of the app is used. */
  articleType: 6 | 12
  /** The kind of question, or the part of the app. Editors' tools send numbers and texts. */
  sType: number | string
  articleTypeName: string
}

/**
 * Works in two calls: the first fixes the kind, the second makes an article of it. Unlike tip, it
 * takes the content as finished HTML and adds no paragraph around it.
 */
const help =
  (articleType: HelpArticle['articleType'], sType: number | string, articleTypeName: string) =>
  (id: string, articleTitle: string, articleContent: string): HelpArticle => ({
    id,
    articleType,
    sType,
    articleTypeName,
    articleTitle,
    articleContent,
  })

/**
 * Names are matched by position, so a kind inserted in the middle shifts those after it. hotels
 * carries '5' as text while article 6005 below has the number 5; a strict comparison would treat
 * them as different kinds.
 */
const [flights, hotels, applying, reimbursing] = [
  help(6, 3, '机票问题'),
  help(6, '5', '酒店问题'),
  help(6, 1, '申请问题'),
  help(6, 11, '报销问题'),
]
/**
 * Type 12 is what brings its articles into guides.
 */
const guide = help(12, 13, '出差申请')

/**
 * guides is computed from this list once, so an article pushed in later would not appear there.
 */
export const helpArticles: HelpArticle[] = [
  flights(
    '6001',
    '机票怎样改签？',
    '<p>在订单详情中点击“改签”，选择新航班后提交。改签费以航司规定为准。</p>',
  ),
  hotels('6002', '到店后提示没有预订怎么办？', '<p>请先出示订单号；仍无法入住时，请联系客服。</p>'),
  flights('6003', '为什么看不到某些航班？', '<p>超出本人差旅标准的航班，按单位设置可能不显示。</p>'),
  // Whoever writes them copies from anywhere.
  applying(
    '6004',
    '申请单提交后能修改吗？',
    '<p onclick="alert(1)">审批通过前可以撤回，通过后可以<b>变更</b>。</p><img src="help/change.svg" alt="变更" onload="alert(1)"><script>alert(1)</script><div style="position:fixed;inset:0;z-index:99999;background:#fff"></div><map name="m"><area shape="rect" coords="0,0,999,999" href="https://example.com"></map><button popovertarget="note">变更后需重新审批</button><div id="note" popover style="width:100vw;height:100vh">审批人会收到通知。</div><p>更多说明见<a href="https://example.com/help">帮助网站</a>和<a href="help/change.svg">流程图</a>，费用见<a href="#费用">下文</a>。</p><p>变更前请先确认原行程的机票、酒店和火车票是否需要改签或退订。</p><p id="费用">变更申请单不收取费用；改签和退订按供应商的规定收费。</p>',
  ),
  help(6, 5, '酒店问题')('6005', '可以给同事订酒店吗？', '<p>可以，在入住人中添加同事即可。</p>'),
  reimbursing('6006', '多久能收到报销款？', '<p>财务审核后约五个工作日。</p>'),
  guide(
    '6101',
    '如何提交出差申请',
    '<ol><li>在首页点击“出差申请”</li><li>填写事由、日期和城市</li><li>选择审批人并提交</li></ol>',
  ),
  help(12, 14, '机票')('6102', '如何预订机票', '<p>先选择申请单，再选择航班和舱位。</p>'),
]

/** How parts of the app are used: pages that have one show the way to it. */
export const guides = helpArticles.filter(({ articleType }) => articleType === 12)
