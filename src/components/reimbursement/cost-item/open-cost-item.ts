import type { Id } from '@/api/records/common'
import type { CostItemRecord } from '@/api/records/cost-item'
import type { CostType } from '@/api/records/order'
import { pageNav } from '@/platform/navigation'
import { isOn } from '@/utils/commonUtil'

/** What the page of a cost is told. It stands in the address, so that a reload finds the page again. */
export interface CostItemLink {
  /** Empty for a new one. */
  id: Id
  applyId: Id
  costTypeId: Id
  /** The type's name. */
  costType: string
  isReadOnly: boolean
  /** It has been handed over or confirmed: whoever reads it is told why it can't be changed. */
  isSettled: boolean
  /** Whose costs are entered, by their ids with commas between; empty: those of everybody on the trip. */
  travellers: string
}

const PAGE = '/src/pages/package-subsidy/subsidy-detail/subsidy-detail'

function open(link: Partial<CostItemLink>): Promise<unknown> {
  const query = Object.entries(link).flatMap(([name, value]) =>
    value === undefined || value === false || value === '' ? [] : `${name}=${encodeURIComponent(value)}`,
  )
  return pageNav.navigateTo({ url: `${PAGE}?${query.join('&')}` })
}

export const linkOf = (query: Record<string, string | undefined>): CostItemLink => ({
  id: query.id ?? '',
  applyId: query.applyId ?? '',
  costTypeId: query.costTypeId ?? '',
  costType: query.costType ?? '',
  isReadOnly: isOn(query.isReadOnly),
  isSettled: isOn(query.isSettled),
  travellers: query.travellers ?? '',
})

/** A form for a cost of this type. Saved costs are told by "refreshApplySubsidy". */
export const addCostItem = (
  applyId: Id,
  { id: costTypeId, paramValue: costType }: CostType,
  travellers: readonly { userId: Id }[] = [],
) => open({ applyId, costTypeId, costType, travellers: travellers.map(({ userId }) => userId).join() })

type Item = Pick<CostItemRecord, 'id' | 'applyId' | 'costTypeId' | 'costType'>

/** `settled`: handed over or confirmed, and nobody changes it any more; `read`: it is only looked at here. */
export const openCostItem = (item: Item, mode: 'edit' | 'read' | 'settled' = 'edit') =>
  open({
    id: item.id,
    applyId: item.applyId,
    costTypeId: item.costTypeId,
    costType: item.costType,
    isReadOnly: mode !== 'edit',
    isSettled: mode === 'settled',
  })
