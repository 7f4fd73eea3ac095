import { setEnv } from '@env/index'
import { wholeAddress } from '@/platform/device'
import { outsideAddress } from '@/platform/routes'
import { getReqUrl } from '@/request/routing'
import { openInnerPage, openThreeApply, openThreeApplyH5 } from '@/utils/common'

/** The yearly reports are web pages of the platform. */
const reportAt = (page: string): string =>
  wholeAddress(`${setEnv()}/mobileh5?redirectUrl=${page}&isNewTravel=1`)
const MAIN = 'annualReportMainPage.html'
const OF_2023 = 'report/userreport2023.html'
const reports: Record<string, () => void> = {
  'mobileh5/annualReportMainPage': () => openThreeApply(reportAt(MAIN), '年度报告'),
  'mobileh5/report/userreport2023': () => openThreeApplyH5(reportAt(OF_2023), '年度报告'),
}

/** The second is handed a token as well. */
export const isYearlyReport = (address: string): boolean =>
  address === reportAt(MAIN) || address.replace(/&token=[^&#]*$/, '') === reportAt(OF_2023)

/** Logs people in to the pages of the partner from whom a hotel was booked, and leads on there at once. */
export const partnerLogin = (): string => wholeAddress(getReqUrl('/travel/cTripLogin'))

/** Only these pages of the platform work with the person's session. */
export const knowsSession = (address: string): boolean =>
  isYearlyReport(address) || address.startsWith(`${partnerLogin()}?`)

/** Opens what an editor has linked to within the app. Undefined where the address leads nowhere. */
export function linkInside(address = ''): (() => void) | undefined {
  if (Object.hasOwn(reports, address)) return reports[address]
  const [route = ''] = address.split('?')
  return outsideAddress(route) && (() => openInnerPage(address))
}
