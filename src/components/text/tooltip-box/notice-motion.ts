export interface Notice {
  noticeText: string
  linkText?: string
}

const lengthOf = ({ noticeText, linkText = '' }: Notice) => noticeText.length + linkText.length

/** How scrolling notices move: a long one takes its time, and all go equally far. */
export function noticeMotion(notices: readonly Notice[]): { seconds: number; pixels: number }[] {
  const pixels = notices.reduce((sum, notice) => sum - 10 * lengthOf(notice), 0)
  return notices.map((notice) => ({ seconds: Math.max(20 + lengthOf(notice) / 20, 25), pixels }))
}
