import type { TravelApply, Traveller } from '@/api/records/application'
import { findClosedAccount } from '@/components/application/accounts'
import { typedExpenseIn } from '@/components/application/apply-form'
import { haveClosedCostCenters, isSomebodyUnpaid, objectionToShares } from '@/components/application/steps'
import { objectionToCities } from '@/components/booking/city-limit'
import type { Step } from '@/components/form/checks'
import { findMissing } from '@/components/form/rows'
import { objectionToWords } from '@/components/popup/sensitive-word-tip/banned-words'
import { getLan } from '@/locales'
import { orderTypeId } from '@/utils/common'
import { looseEqual } from '@/utils/commonUtil'
import { admitsDates, type DatedKind } from '@/utils/gates/booking-dates'
import { objectionToReview } from '@/utils/gates/booking-rules'
import { isPursued, notPursuedText } from '@/utils/gates/pursued'
import { isTripCancelled } from '@/utils/listed-applications'
import { retryWithLoading } from '@/utils/retry-once'
import type { ChangedForm } from './changed-ticket'
import { hasOwnData, type ChargedForm } from './charged-form'
import { exceedsBudget, exceedsDeposit } from './funds'
import { chargeTo, findApplication, knownCityLimit, readLimit } from './load'
import { chargeRows } from './rows'

type ChargeStep = Step<ChargedForm>

/** Comes before all others: people are told of it before they are asked for anything. */
export const areCitiesOutside: ChargeStep = async (form) =>
  objectionToCities(form.route!.kind, await knownCityLimit(form), form.application)

const lacksExplanation: ChargeStep = (form) =>
  hasOwnData(form)
    ? findMissing(chargeRows, form)
    : !form.application?.reason && { text: getLan('flight_order.tipsMessage.travelApplyNoEmpty') }

const lacksCostCenters: ChargeStep = (form) => {
  if (!hasOwnData(form)) return undefined
  if (!form.costShareList.length)
    return { text: getLan('travel_apply.tipsMessage.costShareListTips'), field: 'costShareList' }
  return form.isShareCost ? objectionToShares(form.costShareList) : isSomebodyUnpaid({ form })
}

/** What a changed ticket brings along was good enough when it was booked. */
const hasBannedWords: Step<ChargedForm & Pick<ChangedForm, 'change'>> = async (form) => {
  if (!hasOwnData(form)) return undefined
  const { reason, costItemID } = form.change?.order ?? {}
  const expense = typedExpenseIn(form)
  return (
    (form.travelReason !== reason && (await objectionToWords(form.travelReason, 'travelReason'))) ||
    (!looseEqual(expense, costItemID) && (await objectionToWords(expense, 'expenseSelectItem')))
  )
}

/** What the person has to fill in. It comes first: nobody waits for an answer only to learn that a field is empty. */
export const chargeSteps: ChargeStep[] = [lacksExplanation, lacksCostCenters, hasBannedWords]

/** A trip may be given up, refused or changed while somebody still books for it: what holds is how it stands now. */
const isOutdated: ChargeStep = async (form) => {
  const { application: before, travelApplyUsers } = form
  if (hasOwnData(form) || !before?.id) return undefined
  const [now, isGivenUp, limit] = await retryWithLoading(async () => {
    const application = await findApplication(before.id!)
    return Promise.all([application, isTripCancelled(application), readLimit(form, application)])
  })
  if (!isPursued(now) || isGivenUp) return { text: notPursuedText }
  const inReview = objectionToReview(form.route!.kind, now, form.settings.creditControl)
  if (inReview) return { text: inReview }
  const travelsOn = ({ travelApplyUsers: all = [] }: TravelApply, { userId }: Traveller) =>
    all.some((one) => looseEqual(one.userId, userId))
  const left = travelApplyUsers.find((one) => travelsOn(before, one) && !travelsOn(now, one))
  if (left) return { text: `${left.userCnName}已不在该申请单的出行人中，不能预订。` }
  chargeTo(form, now)
  const isNews = limit !== form.cityLimit
  form.cityLimit = limit
  // What that means for the order is told, and asked about, by the steps before this one.
  return isNews && limit > 0 && { text: '该申请单的城市已变更，请核对后重新提交。' }
}

/** Recent choices bring back what was closed. */
const isChargedToClosed: ChargeStep = async (form) =>
  hasOwnData(form)
    ? (await haveClosedCostCenters({ form })) || retryWithLoading(() => findClosedAccount(form, chargeRows))
    : undefined

/** Whether that to which a new order is charged is still there. */
export const sourceSteps: ChargeStep[] = [isOutdated, isChargedToClosed]

export const isOutsideDates =
  <Form extends ChargedForm>(kind: DatedKind, datesOf: (form: Form) => string[]): Step<Form> =>
  async (form) =>
    (await admitsDates(kind, { application: form.application, dates: datesOf(form), purpose: 'order' }))
      ? undefined
      : 'told'

interface Funds<Form> {
  kind: DatedKind
  /** The days that the application must reach to. */
  datesOf(form: Form): string[]
  /** Of all travellers together. */
  priceOf(form: Form): number
  /** Through whom it is booked. */
  sourceOf(form: Form): string | undefined
}

/** What becomes of an order that exceeds a budget which may be exceeded. */
const onExceeded = { flight: 'tell', hotel: 'ask', train: 'stop' } as const

/** What the platform is asked: whether the costs can be charged to whom they are, on these days, up to this sum. */
export const fundSteps = <Form extends ChargedForm>({
  kind,
  datesOf,
  priceOf,
  sourceOf,
}: Funds<Form>): Step<Form>[] => [
  ...sourceSteps,
  isOutsideDates(kind, datesOf),
  (form) =>
    exceedsDeposit({
      price: priceOf(form),
      typeId: orderTypeId[kind],
      source: sourceOf(form),
      applyId: form.application?.id ?? '',
    }),
  (form) => exceedsBudget(priceOf(form), form.costShareList, onExceeded[kind]),
]
