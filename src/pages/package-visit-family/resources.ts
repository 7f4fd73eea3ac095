/*
 * Adds the choice of resources and car models to the form of a family visit. The ids are what the
 * record keeps, joined in rideTypes; the names are for display and are looked up again by
 * nameModels. Choosing resources without a car empties both, so the two fields have to change
 * together.
 */
import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import { isChange, type ApplyForm } from '@/components/application/apply-form'
import type { KeptFields } from '@/components/application/apply-kind'
import { areResourcesAskedAnyway, companyRows } from '@/components/application/rows'
import type { FormRow } from '@/components/form/rows'
import { getLan } from '@/locales'
import { pick } from '@/platform/pick'
import { loginContext } from '@/session'
import { looseEqual } from '@/utils/commonUtil'

/** What is to be booked for a visit, and which models will do where a car is among it. */
export interface Car {
  models: string
  modelIds: Id[]
}
type Form = ApplyForm & Car

export const noCar = (): Car => ({ models: '', modelIds: [] })

/**
 * Both fields are read from rideTypes but only modelIds writes it. Until nameModels has run,
 * models therefore holds the ids as text.
 */
export const carFields: KeptFields<Car, Form> = {
  models: { write: () => ({}), read: ({ rideTypes }) => rideTypes ?? '' },
  modelIds: {
    write: (ids) => ({ rideTypes: ids.join(',') }),
    // An empty text has to be caught, since splitting it would give one empty id. '3,5' comes back
    // as '3' and '5', as text.
    read: ({ rideTypes }) => (rideTypes ? rideTypes.split(',') : []),
  },
}

/** The record has only their numbers. */
export async function nameModels({ modelIds }: Car): Promise<Partial<Car>> {
  if (!modelIds.length) return {}
  const all = (await read.getCarModelSelection({ cid: loginContext().loginOrgId })) ?? []
  // Names follow the order of the company's list, not of the choice, and an id that isn't in the
  // list gets no name.
  const chosen = all.filter(({ id }) => modelIds.some((one) => looseEqual(one, id)))
  return { models: chosen.map(({ name }) => name).join(',') }
}

/**
 * Compares whole names with the label in the current language.
 */
const takesCar = ({ selectedResources }: ApplyForm): boolean =>
  selectedResources.split('、').includes(getLan('fourModules.useCar'))

const PAGES = '/src/pages/package-travel'
const resources = companyRows.find(({ name }) => name === 'selectedResources')!

/**
 * A change opens the page with its own parameters, while a new application uses the chooser of the
 * company row.
 */
async function chooseResources(form: Form): Promise<void> {
  if (isChange(form)) {
    const { selectedResources } = form
    const chosen = await pick<string>(`${PAGES}/select-resources/select-resources`, {
      selectedResources,
      isVisitFamily: true,
    })
    if (chosen) form.selectedResources = chosen
  } else await resources.choose!(form)
  // Runs after either way of choosing; otherwise models would stay in the form once their row is
  // hidden.
  if (!takesCar(form)) Object.assign(form, noCar())
}

async function chooseModels(form: Form): Promise<void> {
  const chosen = await pick<{ selectUseCarType: string; selectUseCarTypeId: Id[] }>(
    `${PAGES}/select-car-type/select-car-type`,
    { selectUseCarTypeId: form.modelIds },
  )
  // Leaving the page without a choice keeps the earlier models.
  if (chosen) Object.assign(form, { models: chosen.selectUseCarType, modelIds: chosen.selectUseCarTypeId })
}

export const resourceRows: FormRow<Form>[] = [
  {
    ...resources,
    isShown: areResourcesAskedAnyway,
    choose: chooseResources,
  },
  {
    name: 'models',
    label: () => getLan('carApply.carModelSelection.title'),
    // A visit that was approved without them gets none by a change.
    isShown: (form) => takesCar(form) && (!isChange(form) || form.modelIds.length > 0),
    text: ({ models }) => models.replaceAll(',', '、'),
    choose: chooseModels,
  },
]
