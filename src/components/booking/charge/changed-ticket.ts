import { read } from '@/api/read'
import type { TravelApply } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import type { OrderAttribution } from '@/api/records/flight-order'
import { findNamelessExpense, findTravelType } from '@/components/application/travel-type'
import { itemsToForm } from '@/components/application/travel-items'
import { cityLimit, objectionToCities } from '@/components/booking/city-limit'
import type { Step } from '@/components/form/checks'
import { pick } from '@/platform/pick'
import { loginContext } from '@/session'
import { applyType } from '@/utils/common'
import { isOn, looseEqual } from '@/utils/commonUtil'
import type { DatedKind } from '@/utils/gates/booking-dates'
import { withLoading } from '@/utils/ModalsManager'
import { hasOwnData, type ChargedForm } from './charged-form'
import { changeApplication, knownCityLimit } from './load'
import { isOutsideDates } from './steps'

/** What a ticket was charged to holds for the one that takes its place, as far as the new day allows. */

/** What has become of the ticket's application. */
export interface KeptApplication {
  /** The one for which the person goes beyond its days knowingly. */
  admittedFor?: Id
  /** Ends once it is known whether it holds for the new day. An order waits for that: it would lose one that was checked. */
  isSettled?: Promise<void>
}

export interface ChangedForm extends ChargedForm {
  change?: KeptApplication & {
    order: {
      id: Id
      reason?: string
      travelType?: string
      travelTypeId?: Id
      costItemID?: Id
      orderCreateDetails?: OrderAttribution
    }
  }
}

interface Ticket<Form> {
  kind: Exclude<DatedKind, 'hotel'>
  billTypeID: string
  newDay(form: Form): string
}

async function fillFromTicket(form: ChangedForm): Promise<void> {
  const { orderCreateDetails: details, travelType, travelTypeId, costItemID } = form.change!.order
  const stored = {
    ...details,
    cid: loginContext().loginOrgId,
    costItemID: details?.costItemId ?? costItemID,
    travelType,
    travelTypeId,
  } as TravelApply
  const type = await findTravelType(stored)
  if (!type) return
  form.tripSelectItem = { ...type, name: type.paramValue }
  const expense = await findNamelessExpense(stored, type).catch(() => undefined)
  form.currFormData = itemsToForm({ ...stored, ...expense })
}

export function chargeOfTicket<Form extends ChangedForm>({ kind, billTypeID, newDay }: Ticket<Form>) {
  const isOutsideApplication = isOutsideDates<Form>(kind, (form) => [newDay(form)])

  /** An application that doesn't reach to the new day gives way: the person chooses another one. */
  async function keepApplication(form: Form): Promise<void> {
    const { application, change } = form
    const id = application?.id
    if (!id) return
    const data = await read.travelApplyDateRange({
      id,
      cid: loginContext().loginOrgId,
      startDate: newDay(form),
      fromSource: kind,
    })
    if (isOn(data?.state)) return
    const isAdmitted = !!data && (await isOutsideApplication(form)) !== 'told'
    if (isAdmitted) change!.admittedFor = id
    else if (looseEqual(form.application?.id, id)) {
      // Its word on cities goes with it.
      Object.assign(form, { application: undefined, cityLimit: 0, cityRule: undefined })
      if (hasOwnData(form)) await fillFromTicket(form)
    }
  }

  return {
    /** Nobody waits for the application: the person may be asked about it. */
    async keep(form: Form): Promise<void> {
      const { order } = form.change!
      form.travelReason = order.reason ?? ''
      form.keepsAccounts = kind === 'flight'
      if (hasOwnData(form)) await fillFromTicket(form)
      else form.change!.isSettled = keepApplication(form).catch(() => {})
    },

    /** The route is that of the ticket: it can't be forbidden any more. */
    areCitiesNoted: (async (form) => {
      await withLoading(Promise.resolve(form.change?.isSettled))
      const limit = await knownCityLimit(form)
      return limit === cityLimit.forbidden ? undefined : objectionToCities(kind, limit, form.application)
    }) as Step<Form>,

    /** Whoever has just said yes to a day beyond the application isn't asked again. */
    isOutside: ((form) =>
      form.application?.id && looseEqual(form.change?.admittedFor, form.application.id)
        ? undefined
        : isOutsideApplication(form)) as Step<Form>,

    /** The trip may go on under another application of the traveller. `more`: what only this kind asks of it. */
    async chooseApplication(form: Form, more: object = {}): Promise<void> {
      const { application, change } = form
      const isRecuperation = looseEqual(application?.applyType, applyType.recuperation)
      const chosen = await pick<TravelApply>(
        '/src/pages/package-common/apply-select-list/apply-select-list',
        {
          queryTravelParams: {
            billTypeID,
            fromFlg: kind,
            applyInfo: application && { ...application, ...(isRecuperation && { applyTypeList: [4] }) },
            orderId: change!.order.id,
            passengers: form.travelApplyUsers,
            orderDate: { startDate: newDay(form), endDate: '' },
            ...more,
          },
        },
      )
      if (!chosen?.id || looseEqual(chosen.id, application?.id)) return
      await withLoading(changeApplication(form, chosen))
      const settling = keepApplication(form)
      change!.isSettled = settling.catch(() => {})
      await settling
    },
  }
}
