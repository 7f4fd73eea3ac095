/*
 * Describes the form rows for an order that has no application of its own: the reason, the travel
 * type, and the travel items that an order can hold. The type steers the rest: choosing one
 * replaces the items in `currFormData` and then has defaults fetched for them.
 */
import type { TravelType } from '@/api/records/parameters'
import { fetchDefaults, typedExpense } from '@/components/application/travel-type'
import { travelItemRows } from '@/components/application/travel-items'
import type { FormRow } from '@/components/form/rows'
import { getLan, lazyTextsOf } from '@/locales'
import { pick } from '@/platform/pick'
import { applyType } from '@/utils/common'
import { looseEqual } from '@/utils/commonUtil'
import { isEmergency, type ChargedForm } from './charged-form'

const of = lazyTextsOf('flight_order')
const tip = lazyTextsOf('flight_order.tipsMessage')

/**
 * Calls the expense item by the chosen type's `showName`, or by the general label if that is empty
 * or no type is chosen.
 */
const noExpense = ({ tripSelectItem }: ChargedForm): string =>
  (tripSelectItem?.showName || getLan('travel_apply.expenseLabel')) + tip('noEmpty')()

/** Orders have no place for these: a change of the ticket couldn't find them again. */
const ofApplicationsOnly: string[] = ['selectedProjectDefine', 'selectedInnerOrder']

/** Why somebody travels without an application, and to what it is charged. */
export const chargeRows: FormRow<ChargedForm>[] = [
  {
    name: 'travelReason',
    label: of('travelReasonLabel'),
    isRequired: (form) => !isEmergency(form),
    missing: tip('travelReasonNoEmpty'),
    placeholder: of('travelReasonPlaceholder'),
    text: ({ travelReason }) => travelReason,
    write: (form, text) => (form.travelReason = text),
    keyboard: 'lines',
    maxlength: 200,
  },
  {
    name: 'tripSelectItem',
    label: of('tripSelectItemLabel'),
    isRequired: true,
    missing: tip('travelTypeNoEmpty'),
    text: ({ tripSelectItem }) => tripSelectItem?.name ?? '',
    choose: chooseTravelType,
  },
  ...travelItemRows
    .filter(({ name }) => !ofApplicationsOnly.includes(name))
    .map((row) => (row.name === 'expenseSelectItem' ? { ...row, missing: noExpense } : row)),
]

async function chooseTravelType(form: ChargedForm): Promise<void> {
  const { tripSelectItem, isInter } = form
  const type = await pick<TravelType>('/src/components/trip-type-select/trip-type-select', {
    tripSelectItem,
    applyType: isInter ? applyType.international : applyType.business,
    isForOrder: true,
  })
  // Leaving the picker, or choosing the same type again, keeps the items already entered.
  if (!type || looseEqual(type.id, tripSelectItem?.id)) return
  // Set before itemsShown runs, so that each `isShown` judges the items under the new type.
  form.tripSelectItem = { ...type, name: type.paramValue }
  // What was chosen under another type doesn't outlive it, but in a ticket that was paid for.
  const kept = form.keepsAccounts ? itemsShown(form) : {}
  // A kept expense item wins over the one that the type brings along.
  form.currFormData = { ...kept, expenseSelectItem: kept.expenseSelectItem ?? typedExpense(type) }
  // Not awaited: the choice is finished before the defaults arrive.
  void fetchDefaults(form)
}

/**
 * Drops entries that belong to no row or to a hidden one. A row without `isShown` counts as shown,
 * as undefined is not false.
 */
const itemsShown = (form: ChargedForm): ChargedForm['currFormData'] =>
  Object.fromEntries(
    Object.entries(form.currFormData).filter(([key]) =>
      travelItemRows.some(({ name, isShown }) => name === key && isShown?.(form) !== false),
    ),
  )
