import { setEnv } from '@env/index'
import { outsideAddress } from '@/platform/routes'
import { openInnerPage, openThreeApply, openThreeApplyH5 } from '@/utils/common'

/** The yearly reports are web pages of the platform. */
const report = (page: string): string => `${setEnv()}/mobileh5?redirectUrl=${page}&isNewTravel=1`
const reports: Record<string, () => void> = {
  'mobileh5/annualReportMainPage': () => openThreeApply(report('annualReportMainPage.html'), '年度报告'),
  'mobileh5/report/userreport2023': () => openThreeApplyH5(report('report/userreport2023.html'), '年度报告'),
}

/** Opens what an editor has linked to within the app. Undefined where the address leads nowhere. */
export function linkInside(address = ''): (() => void) | undefined {
  if (Object.hasOwn(reports, address)) return reports[address]
  const [route = ''] = address.split('?')
  return outsideAddress(route) && (() => openInnerPage(address))
}
