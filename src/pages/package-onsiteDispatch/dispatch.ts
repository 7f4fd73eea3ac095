/*
 * Sets up applications for work at a site, built from the shared rows without a project or
 * contract choice. Its own check compares the cost centres of those who bear their whole cost, and
 * isDrawnOn asks the clock-ins whether the dispatch has earned anything yet.
 */
import { applyKind, ofNew, type Submission } from '@/components/application/apply-kind'
import { adaptRows, companyRows, costRows, remarkRows, tripRows } from '@/components/application/rows'
import { wbsToRecord } from '@/components/application/travel-items'
import type { Step } from '@/components/form/checks'
import { getLan } from '@/locales'
import { applyType } from '@/utils/common'
import { looseEqual } from '@/utils/commonUtil'
import { readClockIns, totalOfDays } from './clock-ins'

/** People of different cost centres are sent by applications of their own. */
export const areOfSeveralCenters: Step<Pick<Submission, 'form'>> = ({ form: { costShareList } }) => {
  // Shares below 100 are left out. With none left, others is empty too, so first! is never read;
  // 100 for centre 1 and 100 for centre 2 give the message.
  const [first, ...others] = costShareList.filter(({ percentage }) => looseEqual(percentage, 100))
  return (
    others.some(({ costCenterId }) => !looseEqual(costCenterId, first!.costCenterId)) && {
      text: getLan('travel_apply.tipsMessage.isSameCostCenterTips'),
      field: 'travelApplyUsers',
    }
  )
}

/** Work at a site, for which people clock in. */
export const dispatch = applyKind({
  applyType: applyType.fieldAssignment,
  title: 'onSiteDispatch.applyNavBarTitle',
  detailsTitle: 'onSiteDispatch.applyDetailNavBarTitle',
  rows: [
    tripRows(applyType.fieldAssignment),
    companyRows,
    adaptRows(costRows, { projectSelectItem: false, contractId: false }),
    remarkRows,
  ],
  usualType: '现场派工',
  asksForSnapshot: true,
  renewsCostBelong: true,
  begin: () => ({
    askedUnlessOff: ['isShowConstructionProject', 'isShowFinancialAttributes'],
    isBudgetWhole: true,
  }),
  travellers: {
    page: {
      fromPage: 'onsiteDispstch',
      canSelectMaxCount: 100,
      // A getter looks the text up when it is read, not once when the module loads.
      get navBarTitle() {
        return getLan('travel_apply.tipsMessage.travelApplyUsersTips')
      },
    },
  },
  checks: [ofNew(areOfSeveralCenters)],
  extra: (form) => wbsToRecord(form),
  // The sum decides, not the number of records: clock-ins that earn 0 don't count.
  isDrawnOn: async (id) => totalOfDays(Object.values(await readClockIns(id))) > 0,
})
