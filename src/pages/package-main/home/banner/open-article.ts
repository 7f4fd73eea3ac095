/*
 * Opens an article's link by its type: outside, through openThreeApply, or else by what linkInside
 * returns; without a link, or a way to open it, nothing happens.
 */
import type { Article } from '@/api/records/home'
import { codeIs } from '@/api/result'
import { openOutside } from '@/platform/device'
import { openThreeApply } from '@/utils/common'
import { linkInside } from '@/utils/open-link'

const OUTSIDE = 2
const OTHER_APP = 1

/** Opens what a picture or an article links to. */
export function openArticle({ articleUrlType, articleUrl, articleTitle }: Article): void {
  if (!articleUrl) return
  if (codeIs(articleUrlType, OUTSIDE)) openOutside(articleUrl)
  else if (codeIs(articleUrlType, OTHER_APP)) openThreeApply(articleUrl, articleTitle)
  else linkInside(articleUrl)?.()
}
