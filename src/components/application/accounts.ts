import type { Refusal } from '@/components/form/checks'
import { shownRows, valueOf, type FormRow } from '@/components/form/rows'
import type { Part } from '@/components/page/paged-list/use-paged-list'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import {
  accountLists,
  listContracts,
  listExpenseItems,
  listProjects,
  whole,
  type Rows,
} from './account-lists'
import { isChange, type ApplyForm } from './apply-form'
import { toForm } from './record'
import { itemFields, type Choice, type ItemKey, type TravelItemsForm } from './travel-items'

/**
 * Whether the accounts that a form names are still there to choose: copies, drafts and recent choices bring back what was
 * closed, and other travellers have other projects.
 */

/** Orders without an application have some of these accounts, too. */
type Charged = TravelItemsForm &
  Partial<Pick<ApplyForm, 'projectSelectItem' | 'contractId'>> &
  Pick<ApplyForm, 'costShareList'>

/** Asked for by its own name, it mostly stands on the first page. */
const firstPage: Part = { offset: 0, page: 1, size: 100 }

/** Where more bear that name than come at once, nobody has said that it is gone: the platform judges when it gets the form. */
async function has<Row extends object>(list: Rows<Row>, field: keyof Row, code: unknown): Promise<boolean> {
  const { rows = [], total = 0 } = (await list) ?? {}
  return rows.some((row) => looseEqual(row[field], code)) || rows.length < Number(total)
}

function isItemOffered(key: ItemKey, { currFormData }: Charged): Promise<boolean> | undefined {
  const [name, number] = itemFields(key)
  const choice: Choice = currFormData[key] ?? {}
  const code = choice[number]
  if (isNullOrUndefined(code)) return undefined
  const text = String((key === 'selectedProjectDefine' ? code : choice[name]) ?? '')
  return has(accountLists[key](text, firstPage, currFormData) as Rows<Choice>, number, code)
}

/** By the names of their rows. Undefined: there is nothing to ask about. */
const offers: Record<string, (form: Charged) => Promise<boolean> | undefined> = {
  expenseSelectItem: ({ currFormData: { expenseSelectItem = {} }, tripSelectItem: type }) => {
    const { costItemID: id, costItemName = '' } = expenseSelectItem
    const isGiven = type?.tabType === 'input' || looseEqual(id, type?.defaultValue)
    if (isGiven || isNullOrUndefined(id)) return undefined
    return has(listExpenseItems(costItemName, firstPage, type?.reimburseType), 'costItemID', id)
  },
  projectSelectItem: (form) => {
    const { id, name = '' } = form.projectSelectItem ?? {}
    return isNullOrUndefined(id) ? undefined : has(listProjects(name, firstPage, form), 'id', id)
  },
  contractId: ({ contractId, currFormData }) => {
    const hasContract = !isNullOrUndefined(contractId) && !looseEqual(contractId, 0)
    const list = () => whole(listContracts(currFormData.expenseSelectItem?.costItemID))
    return hasContract ? has(list(), 'incomecontractid', contractId) : undefined
  },
}

/** A change keeps the accounts with which it was approved; a contract, only together with its expense item. */
export function isAsApproved(form: ApplyForm): (row: FormRow<ApplyForm>) => boolean {
  if (!isChange(form) || !form.stored) return () => false
  const before = { ...form, ...toForm(form.stored) }
  const itemOf = ({ currFormData }: ApplyForm) => currFormData.expenseSelectItem?.costItemID
  const hasItem = looseEqual(itemOf(before), itemOf(form))
  return (row) => {
    // Records may leave out its name.
    if (row.name === 'expenseSelectItem') return hasItem
    return row.text(before) === row.text(form) && (hasItem || row.name !== 'contractId')
  }
}

/** The first account that the form names and its list doesn't have. */
export async function findClosedAccount<Form extends Charged>(
  form: Form,
  rows: readonly FormRow<Form>[],
  isKept: (row: FormRow<Form>) => boolean = () => false,
): Promise<Refusal | undefined> {
  const named = shownRows(rows, form).filter((row) => row.text(form) && !isKept(row))
  const areOffered = await Promise.all(
    named.map(({ name }) =>
      name in accountLists ? isItemOffered(name as ItemKey, form) : offers[name]?.(form),
    ),
  )
  const closed = named.find((_, at) => areOffered[at] === false)
  return (
    closed && {
      text: `${valueOf(closed.label, form)}“${closed.text(form)}”已不可选，请重新选择`,
      field: closed.name,
    }
  )
}
