import { read } from '@/api/read'
import { getLan, textFor } from '@/locales'
import { clearNavParams, pageNav } from '@/platform/navigation'
import { looseEqual } from '@/utils/commonUtil'
import { modal, withLoading } from '@/utils/ModalsManager'
import type { ChoiceType, Model, Option } from './data'

type Id = string | number

/** What a unit offers to its own people, and how the platform names it. */
const offers = {
  async compName(cid: Id) {
    const data = await read.getOrganizationListPage({ cid })
    return data?.rows?.map(({ compName, compId }) => ({ name: compName, value: compId }))
  },
  async costCenterName(cid: Id) {
    return named(await read.getCostCenterTreeList({ cid }))
  },
  async rankName(cid: Id) {
    return named(await read.getRankList({ cid }))
  },
}
type Offered = keyof typeof offers
export const offered = Object.keys(offers) as Offered[]

const named = (rows: unknown): Option[] | undefined =>
  Array.isArray(rows) ? rows.map(({ name, id }) => ({ name, value: id })) : undefined

const isOffered = (type: ChoiceType): type is Offered => type in offers

/** Without a list in the answer the last one stays. */
export async function loadOptions({ choices, options }: Model, type: Offered): Promise<void> {
  options[type] = (await offers[type](choices.unitName!.value)) ?? options[type]
}

/** Fills in what the unit's records know of the person. What was chosen for another unit no longer holds. */
export function chooseUnit(model: Model, unit: Option | undefined): void {
  model.choices.unitName = unit
  for (const type of offered) {
    model.choices[type] = undefined
    model.options[type] = []
  }
  const record = model.infos.find(({ compid }) => looseEqual(compid, unit?.value))
  if (!record) return
  const { xsmc = '', xtdxid = '', yhdm = '' } = record
  Object.assign(model.formData, { userName: xsmc, dxid: xtdxid, userCode: yhdm })
}

export const isFixed = (model: Model, type: ChoiceType): boolean =>
  type === 'unitName' && model.infos.length === 1

/** Opens the page on which one of the choices is made. */
export async function open(model: Model, type: ChoiceType): Promise<void> {
  if (isFixed(model, type)) return
  if (isOffered(type)) {
    if (!model.choices.unitName) return modal.showToast(getLan('staffRegister.selectTip'))
    await withLoading(loadOptions(model, type))
  }
  const options = model.options[type]
  await pageNav.navigateTo({
    url: '/src/pages/package-register/select-item/select-item',
    needsOpener: true,
    params: {
      optionsArr: options,
      optionsIndex: options.findIndex(({ name }) => name === model.choices[type]?.name),
      navBarTitle: getLan(`staffRegister.${type}Title`),
      searchKeyword: textFor('staffRegister', `${type}SearchTitle`) ?? '',
      type,
    },
  })
}

/** Takes what the option page has handed back. */
export function takeChoices(model: Model): void {
  const given = pageNav.getParams() as Partial<Record<ChoiceType, Option>>
  for (const type of ['sex', 'unitName', ...offered] as const) {
    const option = given[type]
    if (!option) continue
    if (type !== 'unitName') model.choices[type] = option
    else if (!looseEqual(option.value, model.choices.unitName?.value)) chooseUnit(model, option)
  }
  clearNavParams()
}
