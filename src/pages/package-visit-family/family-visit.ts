import { sysConfigTravel } from '@env/index'
import httpService from '@/api'
import { refusal } from '@/api/refusal'
import { sentAs, isChange } from '@/components/application/apply-form'
import { applyKind, type Submission } from '@/components/application/apply-kind'
import { adaptRows, companyRows, costRows, remarkRows, tripRows } from '@/components/application/rows'
import { asking } from '@/components/application/steps'
import type { Step } from '@/components/form/checks'
import { format, getLan, lazyTextsOf, textsOf } from '@/locales'
import { loginContext } from '@/session'
import { applyType } from '@/utils/common'
import { formatDate } from '@/utils/date-format'
import { modal } from '@/utils/ModalsManager'
import { carFields, nameModels, noCar, resourceRows, type Car } from './resources'

const of = lazyTextsOf('visitFamily.createApply')
const confirmation = textsOf('visitFamily_confirm')

/** Each application takes one of the year's visits, however many travel. A draft takes none. */
const lacksVisit: Step<Pick<Submission, 'form' | 'as'>> = async ({ form, as }) => {
  if (!isChange(form) && as === sentAs.draft) return undefined
  const { loginOrgId: cid, userId } = loginContext()
  // A change is asked about by its days, also where its type has times.
  const [startDate, endDate] = isChange(form)
    ? [form.startDate.slice(0, 10), form.endDate.slice(0, 10)]
    : [form.startDate, form.endDate]
  const query = { cid, userId, startDate, endDate, ...(isChange(form) && { id: form.stored?.id }) }
  const answer = await asking(() => httpService.findIfHasQualificationByApplyDate(query))
  const reason = refusal('findIfHasQualificationByApplyDate', answer)
  if (reason !== undefined) return { text: reason || getLan('services.servicesError'), field: 'dates' }
  const { validFromDate = '', validToDate = '', baseVisitCount, usedVisitCount = 0 } = answer.data ?? {}
  // The visit that is changed is among those that have been used.
  const left = Number(baseVisitCount) - Number(usedVisitCount) - (isChange(form) ? 0 : 1)
  const question = [
    format(confirmation('applyTime'), [startDate, endDate]),
    format(confirmation('useTime'), [formatDate(validFromDate), formatDate(validToDate)]),
    format(confirmation('count'), [String(left)]),
    confirmation('submitText'),
  ].join('\n')
  return (await modal.showConfirm(confirmation('title'), question)).confirm ? undefined : 'told'
}

/** One client's people file an application for each cost centre. */
const areOfSeveralCenters: Step<Submission> = ({ form: { costShareList } }) =>
  sysConfigTravel.appliesPerCostCenter &&
  new Set(costShareList.map(({ costCenterId }) => String(costCenterId))).size > 1 && {
    text: getLan('travel_apply.tipsMessage.isSameCostCenterTips'),
    field: 'travelApplyUsers',
  }

/** Home leave: whoever works far from the family visits it at the company's expense, so many times a year. */
export const familyVisit = applyKind<Car>({
  applyType: applyType.visitFamily,
  title: 'visitFamily.createApply.navBarTitle',
  changeTitle: 'visitFamily.travel_apply_change.navBarTitle',
  detailsTitle: 'visitFamily.apply_order_details.navBarTitle',
  // It says that visits to the family don't belong here.
  hasNotice: false,
  rows: [
    adaptRows(tripRows(applyType.visitFamily), {
      reason: { label: of('reasonLabel'), placeholder: of('travelReasonTips'), missing: of('reasonTips') },
      tripSelectItem: { label: of('tripTypeLabel'), missing: of('tripSelectTips') },
      dates: { label: of('visitFamilyDateLabel') },
    }),
    [...resourceRows, ...adaptRows(companyRows, { selectedResources: false })],
    adaptRows(costRows, { selectedProjectDefine: false, selectedInnerOrder: false }),
    remarkRows,
  ],
  begin: noCar,
  fields: carFields,
  complete: nameModels,
  travellers: { title: 'visitFamily.createApply.creatorLabel' },
  checks: [lacksVisit, areOfSeveralCenters],
})
