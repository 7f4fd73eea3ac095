import { setEnv } from '@env/index'
import type { Article } from '@/api/records/home'
import { codeIs } from '@/api/result'
import { openOutside } from '@/platform/device'
import { openInnerPage, openThreeApply, openThreeApplyH5 } from '@/utils/common'

const OUTSIDE = 2
const OTHER_APP = 1

/** Opens what a picture or an article links to. */
export function openArticle({ articleUrlType, articleUrl, articleTitle }: Article): void {
  if (!articleUrl) return
  if (codeIs(articleUrlType, OUTSIDE)) openOutside(articleUrl)
  else if (codeIs(articleUrlType, OTHER_APP)) openThreeApply(articleUrl, articleTitle)
  else openLink(articleUrl)
}

/** The yearly reports are web pages of the platform; everything else is a page of the app. */
export function openLink(address: string): void {
  const report = (page: string) => `${setEnv()}/mobileh5?redirectUrl=${page}&isNewTravel=1`
  if (address === 'mobileh5/annualReportMainPage')
    openThreeApply(report('annualReportMainPage.html'), '年度报告')
  else if (address === 'mobileh5/report/userreport2023')
    openThreeApplyH5(report('report/userreport2023.html'), '年度报告')
  else openInnerPage(address)
}
