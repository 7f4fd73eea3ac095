import type { ExpenseCategory } from '@/api/records/choices'
import type { Id } from '@/api/records/common'
import type { TravelType } from '@/api/records/parameters'

/** What is offered on one step, and what it leads to: the next entries or, on the last step, a travel type. */
export interface Entry {
  key: Id
  name: string
  entries?: Entry[]
  type?: TravelType
}

const typeEntries = (types: TravelType[] = []): Entry[] =>
  types.map((type) => ({
    key: type.id,
    name: type.paramValue,
    // Forms know a type by these names.
    type: { ...type, value: type.id, name: type.paramValue, order: type.paramOrder },
  }))

export const entriesOf = (categories: ExpenseCategory[]): Entry[] =>
  categories.map(({ reimburseType, reimburseName, reimburseTypeList, travelTypeItemList }) => ({
    key: reimburseType,
    name: reimburseName,
    entries: travelTypeItemList
      ? travelTypeItemList.map((matter) => ({
          key: matter.travelTypeItem,
          name: matter.travelTypeItemName,
          entries: typeEntries(matter.reimburseTypeList),
        }))
      : typeEntries(reimburseTypeList),
  }))
