/*
 * Builds the form that says who bears the costs of a trip and where the money goes.
 * `readAttribution` fills it from the confirmed costs, the type of trip and the first traveller.
 * `attributionRows` describes its fields, whose `choose` and `write` change that same object in
 * place. Fields depend on each other through it: the chosen cost centre decides whether its code
 * can be typed, and the type whether a WBS is chosen, typed or not shown.
 */
import { read } from '@/api/read'
import type { CostItem } from '@/api/records/choices'
import type { Id } from '@/api/records/common'
import type { ConfirmedCosts } from '@/api/records/cost-confirmation'
import type { TravelType } from '@/api/records/parameters'
import type { CostCenterChoice } from '@/components/cost-center-select/cost-centers'
import type { FormRow } from '@/components/form/rows'
import { getLan, textsOf } from '@/locales'
import { pick } from '@/platform/pick'
import { loginContext } from '@/session'
import { isOn, looseEqual } from '@/utils/commonUtil'

/** Who bears the costs, and where the money goes. */
export interface Attribution {
  costs: ConfirmedCosts
  /** What the type of trip asks for. */
  type?: TravelType
  costCenterName: string
  costCenterId: Id
  costCenterCode: string
  /** The accounts know no code of this cost centre: the person does. */
  isCodeTyped: boolean
  /**
   * The id of a chosen item, or the typed text itself.
   */
  wbs: string
  wbsName: string
  bankAccount: string
  bankName: string
  remark: string
}

/** The department that bears the costs: one for all, or each traveller's own. */
export const bearerOf = ({ costShare, costCenterList }: ConfirmedCosts, userId?: Id) =>
  (costCenterList ?? []).find((one) => isOn(costShare) || looseEqual(one.userId, userId))

/**
 * What isn't known becomes an empty text rather than `undefined`, so the rows can show and check
 * it like any other value.
 */
export async function readAttribution(costs: ConfirmedCosts, userId: Id): Promise<Attribution> {
  const { travelTypeId, applyUserList } = costs
  const query = { cid: loginContext().loginOrgId, id: travelTypeId!, hasRequired: 'flg' } as const
  // Without a type of trip nothing is asked. The empty list also stands in for a missing answer,
  // which couldn't be destructured.
  const [type] = (travelTypeId && (await read.getManagementparameterslist(query))) || []
  const center = bearerOf(costs, userId)
  const [traveller] = applyUserList ?? []
  // A WBS already in the costs goes before the default of the type, and neither is kept if the
  // type doesn't ask for one. Its name falls back to the WBS itself further down.
  const wbs = isOn(type?.nameControl) ? costs.wbs || String(type?.defaultValue ?? '') : ''
  return {
    costs,
    type,
    costCenterName: center?.ownCompName ?? '',
    costCenterId: center?.costCenterId ?? '',
    costCenterCode: center?.costCenterCode ?? '',
    isCodeTyped: !center?.costCenterCode,
    wbs,
    wbsName: (wbs && costs.wbsName) || wbs,
    bankAccount: traveller?.bankAccount ?? '',
    bankName: traveller?.bankName ?? '',
    remark: '',
  }
}

type Row = FormRow<Attribution>
const text = textsOf('cost_info')
/**
 * Any other `tabType`, or no type at all, means that the WBS is typed.
 */
const isChosen = ({ type }: Attribution) => type?.tabType === 'select'

/**
 * Shared by two rows below, one to choose and one to type. Their `isShown` exclude each other, so
 * both can carry the same name.
 */
const wbs: Row = {
  name: 'wbs',
  label: text('costProjectLabel'),
  text: (form) => form.wbsName,
  isRequired: ({ type }) => isOn(type?.hasRequired),
  missing: (form) =>
    getLan(isChosen(form) ? 'common.pleaseSelect' : 'common.pleaseInput') +
    text('requiredTips.costProjectTips'),
}

const typed = (name: 'costCenterCode' | 'bankAccount' | 'bankName', label: string, missing: string): Row => ({
  name,
  label,
  missing,
  isRequired: true,
  text: (form) => form[name],
  // Trimmed, so that spaces alone are stored as empty.
  write: (form, value) => (form[name] = value.trim()),
})

export const attributionRows: Row[] = [
  {
    name: 'costCenter',
    label: text('costCenterLabel'),
    text: ({ costCenterName }) => costCenterName,
    isRequired: true,
    missing: () => getLan('common.pleaseSelect') + text('costCenterLabel'),
    async choose(form) {
      const choice = await pick<CostCenterChoice>('/src/components/cost-center-select/cost-center-select', {
        selectedCostCenter: form.costCenterId,
      })
      // Coming back without a choice keeps the cost centre that was there.
      if (!choice) return
      form.costCenterId = choice.costCenterId
      form.costCenterName = choice.costCenterName ?? ''
      // The code has to follow the new centre: 4012 is stored as '4012', while a centre without
      // one clears the old code and opens the row below for typing.
      form.costCenterCode = String(choice.thirdCompid ?? '')
      form.isCodeTyped = !form.costCenterCode
    },
  },
  {
    ...typed('costCenterCode', text('costCenterCodeLabel'), text('requiredTips.costCenterCodeTips')),
    // Goes by the flag, not by whether there is a code: otherwise the first character typed would
    // lock the row.
    isFixed: ({ isCodeTyped }) => !isCodeTyped,
  },
  {
    name: 'travelType',
    label: text('costTypeLabel'),
    text: ({ costs }) => costs.travelType ?? '',
    isFixed: true,
  },
  {
    ...wbs,
    isShown: (form) => isOn(form.type?.nameControl) && isChosen(form),
    async choose(form) {
      const choice = await pick<CostItem>('/src/components/expense-select/expense-select', {
        expenseSelectItem: form.wbs && { costItemID: form.wbs, costItemName: form.wbsName },
        costType: form.type?.reimburseType,
      })
      // A choice without an id counts as none, since the id is what `wbs` holds.
      if (!choice?.costItemID) return
      form.wbs = String(choice.costItemID)
      // The row shows the name, so an item without one shows its id.
      form.wbsName = choice.costItemName ?? form.wbs
    },
  },
  {
    ...wbs,
    isShown: (form) => isOn(form.type?.nameControl) && !isChosen(form),
    // Both are set, because the row shows `wbsName`: with `wbs` alone, the typed text wouldn't
    // appear.
    write: (form, value) => (form.wbs = form.wbsName = value.trim()),
  },
  {
    ...typed('bankAccount', text('bankAccountLabel'), text('requiredTips.bankAccountTips')),
    keyboard: 'decimal',
    maxlength: 30,
  },
  typed('bankName', text('bankNameLabel'), text('requiredTips.bankNameTips')),
  {
    name: 'remark',
    label: text('remarkLabel'),
    text: ({ remark }) => remark,
    // Kept exactly as typed, unlike the trimmed fields above.
    write: (form, value) => (form.remark = value),
    keyboard: 'lines',
    maxlength: 200,
  },
]
