import type { Id } from '@/api/records/common'
import { findClosedAccount } from '@/components/application/accounts'
import { haveClosedCostCenters, isSomebodyUnpaid, objectionToShares } from '@/components/application/steps'
import type { Refusal, Step } from '@/components/form/checks'
import { findMissing } from '@/components/form/rows'
import { getLan } from '@/locales'
import { orderTypeId } from '@/utils/common'
import { admitsDates, type DatedKind } from '@/utils/gates/booking-dates'
import { isPursued, notPursuedText } from '@/utils/gates/pursued'
import { isTripCancelled } from '@/utils/listed-applications'
import { withLoading } from '@/utils/ModalsManager'
import { retryWithLoading } from '@/utils/retry-once'
import { hasOwnData, type ChargedForm } from './charged-form'
import { exceedsBudget, exceedsDeposit } from './funds'
import { findApplication } from './load'
import { chargeRows } from './rows'

type ChargeStep = Step<ChargedForm>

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

/** What the person has to fill in. It comes first: nobody waits for an answer only to learn that a field is empty. */
export const chargeSteps: ChargeStep[] = [lacksExplanation, lacksCostCenters]

/** A trip may be given up, or refused, while somebody still books for it. */
export async function objectionToTrip(id: Id): Promise<Refusal | undefined> {
  const isOpen = await retryWithLoading(async () => {
    const application = await findApplication(id)
    return isPursued(application) && !(await isTripCancelled(application))
  })
  return isOpen ? undefined : { text: notPursuedText }
}

const isGivenUp: ChargeStep = (form) => {
  const id = !hasOwnData(form) && form.application?.id
  return id ? objectionToTrip(id) : undefined
}

/** Recent choices bring back what was closed. */
const isChargedToClosed: ChargeStep = async (form) =>
  hasOwnData(form)
    ? (await haveClosedCostCenters({ form })) || withLoading(findClosedAccount(form, chargeRows))
    : undefined

/** Whether that to which a new order is charged is still there. */
export const sourceSteps: ChargeStep[] = [isGivenUp, isChargedToClosed]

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
  (form) => exceedsBudget(priceOf(form), form.costShareList, kind === 'train' ? 'stop' : 'tell'),
]
