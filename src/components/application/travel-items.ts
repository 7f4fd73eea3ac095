import type { CostItem } from '@/api/records/choices'
import type { TravelApply, Traveller } from '@/api/records/application'
import type { TravelType } from '@/api/records/parameters'
import { codeIs } from '@/api/result'
import type { FormRow } from '@/components/form/rows'
import { getLan, lazyTextsOf, type KeyIn } from '@/locales'
import { pick } from '@/platform/pick'
import { pageIn, type PageIn } from '@/platform/routes'
import { isNullOrUndefined, isOn, looseEqual } from '@/utils/commonUtil'
import type { Fact } from '@/utils/fact'
import { modal } from '@/utils/ModalsManager'

/** What the accounts want to know of a trip: which of it, the travel type says. */
export type Choice = Record<string, unknown>
/** `isChosen`: by the person, on this page; neither a default nor stored. */
type CostBelong = Choice & { isChosen?: true }
export interface CurrFormData {
  expenseSelectItem?: CostItem
  selectedReimmode?: string
  selectedFamProject?: Choice
  selectTask?: Choice
  selectedExpenditureOrg?: Choice
  selectedExpenditureType?: Choice
  selectedCostBelong?: CostBelong
  selectedWbs?: Choice
  selectedProjectDefine?: Choice
  selectedInnerOrder?: Choice
  selectedBusinessSubcate?: Choice
  selectedProfitCenter?: Choice
  selectEquipmentUnit?: Choice
  selectSubItem?: Choice
}

const PARTS = '/src/pages/package-travel/components'
type ItemPage = PageIn<typeof PARTS>

/** What a form must have to carry these items; orders have it, too. */
export interface TravelItemsForm {
  tripSelectItem?: TravelType
  currFormData: CurrFormData
  travelApplyUsers: Traveller[]
}

/** The items of an application that nobody works on stand alone. */
type ItemsOf = Pick<TravelItemsForm, 'currFormData'> & Partial<TravelItemsForm>

export type ItemKey = Exclude<keyof CurrFormData, 'expenseSelectItem' | 'selectedReimmode'>

type FieldPair = [choice: string, record: keyof TravelApply]

interface TravelItem {
  key: ItemKey
  /** In the travel type: 1 asks for it and insists, 2 only asks. */
  flag: keyof TravelType
  label: KeyIn<'travel_apply'>
  missing: KeyIn<'travel_apply_items'>
  page: ItemPage
  /** Its name, first, and its number: in the choice and in the application's record. */
  fields: [name: FieldPair, number: FieldPair]
}

/** In the order of the form. */
const itemTable: Record<ItemKey, Omit<TravelItem, 'key'>> = {
  selectedFamProject: {
    flag: 'isShowFamProject',
    label: 'fmaProjectNameLabel',
    missing: 'selectFamProjectTips',
    page: 'select-fam-project',
    fields: [
      ['projectName', 'famProjectName'],
      ['projectCode', 'famProjectNumber'],
    ],
  },
  selectTask: {
    flag: 'isShowFamTask',
    label: 'taskLabel',
    missing: 'selectTaskTips',
    page: 'select-task',
    fields: [
      ['taskName', 'taskName'],
      ['taskCode', 'taskNumber'],
    ],
  },
  selectedExpenditureOrg: {
    flag: 'isShowFamExpOrganization',
    label: 'expenditureOrgLabel',
    missing: 'selectedExpenditureOrgTips',
    page: 'select-expenditure-org',
    fields: [
      ['orgName', 'costOrgName'],
      ['orgCode', 'costOrgCode'],
    ],
  },
  selectedExpenditureType: {
    flag: 'isShowFamExpSort',
    label: 'expenditureTypeLabel',
    missing: 'selectedExpenditureTypeTips',
    page: 'select-expenditure-type',
    fields: [
      ['expName', 'expTypeName'],
      ['id', 'expTypeCode'],
    ],
  },
  selectedCostBelong: {
    flag: 'isShowCostCenter',
    label: 'belongCostLabel',
    missing: 'selectCostBelongTips',
    page: 'select-cost-belong',
    fields: [
      ['costCenterName', 'costBelongName'],
      ['costCenterCode', 'costBelongCode'],
    ],
  },
  selectedProjectDefine: {
    flag: 'isShowProjectDefine',
    label: 'projectDefineLabel',
    missing: 'selectProjectDefine',
    page: 'select-project-define',
    fields: [
      ['projectName', 'projectName'],
      ['projectCode', 'projectCode'],
    ],
  },
  selectedWbs: {
    flag: 'isShowWbs',
    label: 'wbsLabel',
    missing: 'selectWbsTips',
    page: 'select-wbs',
    fields: [
      ['wbsName', 'wbsName'],
      ['wbsNum', 'wbsId'],
    ],
  },
  selectedInnerOrder: {
    flag: 'isShowInnerOrder',
    label: 'innerOrderLabel',
    missing: 'selectInnerOrder',
    page: 'select-inner-order',
    fields: [
      ['innerOrderName', 'innerOrderName'],
      ['innerOrderNum', 'innerOrderNum'],
    ],
  },
  selectedBusinessSubcate: {
    flag: 'isShowBusiSort',
    label: 'businessSubcateLabel',
    missing: 'selectBusinessSubcateTips',
    page: 'select-business-subcate',
    fields: [
      ['busiSortName', 'businessSubcateName'],
      ['busiSortNum', 'businessSubcateCode'],
    ],
  },
  selectedProfitCenter: {
    flag: 'isShowProfitCenter',
    label: 'profitCenterLabel',
    missing: 'selectProfitCenterTips',
    page: 'select-profit-center',
    fields: [
      ['profitCenterName', 'profitCenterName'],
      ['profitCenterCode', 'profitCenterId'],
    ],
  },
  selectEquipmentUnit: {
    flag: 'isShowEquipmentUnit',
    label: 'machineSetLabel',
    missing: 'selectMachineSetTips',
    page: 'select-equipment-unit',
    fields: [
      ['equipmentUnitName', 'equipmentUnitName'],
      ['equipmentUnitCode', 'equipmentUnitId'],
    ],
  },
  selectSubItem: {
    flag: 'isShowSubItem',
    label: 'subtitleLabel',
    missing: 'selectSubtitleTips',
    page: 'select-sub-item',
    fields: [
      ['subItemName', 'subItemName'],
      ['subItemCode', 'subItemId'],
    ],
  },
}
const items = Object.entries(itemTable).map(([key, item]) => ({ key, ...item })) as TravelItem[]

/** How a choice calls its name and its number. */
export const itemFields = (key: ItemKey): [name: string, number: string] => {
  const [[name], [number]] = itemTable[key].fields
  return [name, number]
}

// ---- the record ----

/** What is no longer chosen goes out as '': the platform would keep the old accounts otherwise. */
export function itemsToRecord(form: ItemsOf): Partial<TravelApply> {
  const { currFormData } = form
  return {
    costItemID: currFormData.expenseSelectItem?.costItemID ?? '',
    expenditureType: isReimbursedAsOne(form) ? AS_ONE : (currFormData.selectedReimmode ?? ''),
    ...Object.fromEntries(
      items.flatMap(({ key, fields }) =>
        fields.map(([field, name]) => [name, currFormData[key]?.[field] ?? '']),
      ),
    ),
  }
}

/** Where the project that trips at home are charged to isn't asked for, the account of that name stands. */
export function wbsToRecord(form: TravelItemsForm): Partial<TravelApply> {
  const { wbsId, wbsName } = itemsToRecord(form)
  return { wbsId, wbsName }
}

/** Platforms may write 0 where there is no account. */
const isGiven = (value: unknown): boolean => !isNullOrUndefined(value) && String(value) !== '0'

export function itemsToForm({ taskNumber, taskCode, ...others }: TravelApply): CurrFormData {
  const stored: TravelApply = { ...others, taskNumber: taskNumber || taskCode }
  const { costItemID, costItemName, expenditureType } = stored
  const choices = items.map(({ key, fields }) => {
    const choice = Object.fromEntries(fields.map(([field, name]) => [field, stored[name]]))
    return [key, fields.some(([, name]) => isGiven(stored[name])) ? choice : undefined]
  })
  return {
    ...Object.fromEntries(choices),
    selectedReimmode: expenditureType,
    expenseSelectItem: isNullOrUndefined(costItemID) ? undefined : { costItemID, costItemName },
  }
}

/** Some books have accounts without a name: these go by their number. */
const accountIn = ({ currFormData }: Pick<TravelItemsForm, 'currFormData'>, key: ItemKey): string =>
  String(
    itemFields(key)
      .map((field) => currFormData[key]?.[field])
      .find(isGiven) ?? '',
  )

/** What a record says of all this, to read: what its type of trip doesn't ask for is missing there. */
export function attributionFacts(stored: TravelApply): Fact[] {
  const form = { currFormData: itemsToForm(stored) }
  return [
    { name: 'expenseLabel' as const, text: stored.costItemName },
    ...items.map(({ key, label: name }) => ({ name, text: accountIn(form, key) })),
    { name: 'reimModeLabel' as const, text: stored.expenditureType },
  ].flatMap(({ name, text }) => (isNullOrUndefined(text) ? [] : { label: label(name)(), text: String(text) }))
}

// ---- the rows ----

type Row = FormRow<TravelItemsForm>
const label = lazyTextsOf('travel_apply')
const complaint = lazyTextsOf('travel_apply_items')

export const insistsOn = (type: TravelType | undefined, flag: keyof TravelType): boolean =>
  codeIs(type?.[flag], 1)
export const asksFor = (type: TravelType | undefined, flag: keyof TravelType): boolean =>
  codeIs(type?.[flag], 1, 2)
/** These stand below the project, and are only insisted on together with it. */
const belowProject: ItemKey[] = ['selectTask', 'selectedExpenditureOrg', 'selectedExpenditureType']

const itemRows: Row[] = items.map(({ key, flag, label: name, missing, page }) => ({
  name: key,
  label: label(name),
  missing: complaint(missing),
  isShown: ({ tripSelectItem }) => asksFor(tripSelectItem, flag),
  isRequired: ({ tripSelectItem: type }) =>
    insistsOn(type, flag) && (!belowProject.includes(key) || insistsOn(type, 'isShowFamProject')),
  text: (form) => accountIn(form, key),
  choose: (form) => chooseItem(form, key, page),
}))

const expense = ({ tripSelectItem }: TravelItemsForm) =>
  isOn(tripSelectItem?.nameControl) ? tripSelectItem : undefined
const expenseLabel = (form: TravelItemsForm) => expense(form)?.showName || getLan('travel_apply.expenseLabel')

/** Typed or chosen, as the travel type has it. */
const expenseRow: Omit<Row, 'missing'> = {
  name: 'expenseSelectItem',
  label: expenseLabel,
  isRequired: (form) => isOn(expense(form)?.hasRequired),
  text: ({ currFormData }) => String(currFormData.expenseSelectItem?.costItemName ?? ''),
}

/** Sent as it stands, whatever language the app speaks. */
const AS_ONE = '整单报销'

export const travelItemRows: Row[] = [
  {
    ...expenseRow,
    isShown: (form) => expense(form)?.tabType === 'input',
    missing: (form) => getLan('common.pleaseInput') + expenseLabel(form),
    write: ({ currFormData }, text) =>
      (currFormData.expenseSelectItem = { costItemID: text, costItemName: text }),
  },
  {
    ...expenseRow,
    isShown: (form) => !!expense(form) && expense(form)!.tabType !== 'input',
    missing: (form) => getLan('common.pleaseSelect') + expenseLabel(form),
    choose: async ({ currFormData, tripSelectItem }) => {
      const choice = await pick<Choice>('/src/components/expense-select/expense-select', {
        expenseSelectItem: currFormData.expenseSelectItem,
        costType: tripSelectItem?.reimburseType,
      })
      if (choice?.costItemID) currFormData.expenseSelectItem = choice
    },
  },
  {
    name: 'selectedReimmode',
    label: label('reimModeLabel'),
    missing: complaint('selectedReimmodeTips'),
    isShown: (form) => asksFor(form.tripSelectItem, 'isShowReimburseMode') && !isReimbursedAsOne(form),
    isRequired: (form) => insistsOn(form.tripSelectItem, 'isShowReimburseMode'),
    text: ({ currFormData }) => currFormData.selectedReimmode ?? '',
    choose: async ({ currFormData }) => {
      const { selectedReimmode } = currFormData
      const chosen = await pick<string>(pageOf('select-reimburse-mode'), { selectedReimmode })
      if (chosen) currFormData.selectedReimmode = chosen
    },
  },
  ...itemRows,
]

/** There is nothing to divide for one traveller, and outsiders can't file for themselves: then nobody is asked. */
const isReimbursedAsOne = (form: ItemsOf): boolean =>
  insistsOn(form.tripSelectItem, 'isShowReimburseMode') &&
  (form.travelApplyUsers?.length === 1 ||
    // Not every record says it of the house's own staff.
    !!form.travelApplyUsers?.some(({ personType = 0 }) => !looseEqual(personType, 0)))

// ---- choosing ----

/** What must be chosen before, the nearest last: once that is another one, the choice below it is gone. */
const after: Partial<Record<ItemKey, ItemKey[]>> = {
  selectTask: ['selectedFamProject'],
  selectedExpenditureType: ['selectedFamProject', 'selectTask'],
}

const pageOf = pageIn(PARTS)

async function chooseItem(form: TravelItemsForm, key: ItemKey, page: ItemPage): Promise<void> {
  const { currFormData } = form
  const { selectedFamProject, selectedProjectDefine, selectedWbs } = currFormData
  const before = items.findLast(
    (item) => after[key]?.includes(item.key) && asksFor(form.tripSelectItem, item.flag),
  )
  if (before && isNullOrUndefined(currFormData[before.key]?.[before.fields[1][0]]))
    return modal.showToast(complaint(before.missing)())
  // Each page takes what it shows as chosen, and what its list depends on; two of these have names of their own there.
  const choice = await pick<Choice>(pageOf(page), {
    ...currFormData,
    selectFamProject: selectedFamProject,
    projectCode: selectedProjectDefine?.projectCode,
  })
  if (!choice || !Object.keys(choice).length) return
  const [, number] = itemFields(key)
  const isOther = !looseEqual(currFormData[key]?.[number], choice[number])
  if (isOther)
    for (const item of items) if (after[item.key]?.includes(key)) currFormData[item.key] = undefined
  if (key === 'selectedProjectDefine') {
    const wbsList = (choice.wbsList as Choice[] | undefined) ?? []
    const isPart = wbsList.some(({ wbsNum }) => looseEqual(wbsNum, selectedWbs?.wbsNum))
    if (wbsList.length === 1) currFormData.selectedWbs = wbsList[0]
    else if (isOther && !isPart) currFormData.selectedWbs = undefined
  }
  currFormData[key] = key === 'selectedCostBelong' ? { ...choice, isChosen: true } : choice
}
