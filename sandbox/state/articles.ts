export interface Article {
  id: string
  articleTitle: string
  /** HTML. */
  articleContent: string
  publicTime: string
  browseCount: number
  likeCount: number
  commentCount: number
}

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
  likeCount: 0,
  commentCount: 0,
})

/** Newest first. */
export const tips: Article[] = [
  tip(
    '5003',
    '雨季出行提醒',
    '南方多地进入雨季，请留意航班动态，预留足够的换乘时间。',
    '2024-05-20 09:00:00',
    128,
  ),
  tip(
    '5002',
    '酒店入住须知',
    '入住时请出示本人有效证件；提前离店请当天联系客服。',
    '2024-04-11 09:00:00',
    46,
  ),
  tip('5001', '火车票改签规则', '开车前可改签一次，改签后的车票不再办理退票。', '2024-03-05 09:00:00', 0),
]
