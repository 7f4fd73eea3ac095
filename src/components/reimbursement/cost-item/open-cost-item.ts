import type { Id } from '@/api/records/common'
import type { CostItemRecord } from '@/api/records/cost-item'
import type { CostType } from '@/api/records/order'
import { pageNav } from '@/platform/navigation'
import { isOn } from '@/utils/commonUtil'

/** `settled`: handed over or confirmed, and nobody changes it any more, which its page says; `read`: it is only looked at here. */
export type CostMode = 'edit' | 'read' | 'settled'

/** What the page of a cost is told. It stands in the address, so that a reload finds the page again. */
export interface CostItemLink {
  /** Empty for a new one. */
  id: Id
  applyId: Id
  costTypeId: Id
  /** The type's name. */
  costType: string
  mode: CostMode
  /** Whose costs are entered, by their ids with commas between; empty: those of everybody on the trip. */
  travellers: string
}

const PAGE = '/src/pages/package-subsidy/subsidy-detail/subsidy-detail'

function open(link: Partial<CostItemLink>): Promise<unknown> {
  const query = Object.entries(link).flatMap(([name, value]) =>
    value === undefined || value === '' ? [] : `${name}=${encodeURIComponent(value)}`,
  )
  return pageNav.navigateTo({ url: `${PAGE}?${query.join('&')}` })
}

/** Addresses of earlier builds say it by two switches: whoever reopens the app after an update comes back by them. */
function modeOf({ mode, isReadOnly, isSettled }: Record<string, string | undefined>): CostMode {
  if (mode === 'settled' || isOn(isSettled)) return 'settled'
  return mode === 'read' || isOn(isReadOnly) ? 'read' : 'edit'
}

export const linkOf = (query: Record<string, string | undefined>): CostItemLink => ({
  id: query.id ?? '',
  applyId: query.applyId ?? '',
  costTypeId: query.costTypeId ?? '',
  costType: query.costType ?? '',
  mode: modeOf(query),
  travellers: query.travellers ?? '',
})

/** A form for a cost of this type. Saved costs are told by "refreshApplySubsidy". */
export const addCostItem = (
  applyId: Id,
  { id: costTypeId, paramValue: costType }: CostType,
  travellers: readonly { userId: Id }[] = [],
) => open({ applyId, costTypeId, costType, travellers: travellers.map(({ userId }) => userId).join() })

type Item = Pick<CostItemRecord, 'id' | 'applyId' | 'costTypeId' | 'costType'>

export const openCostItem = ({ id, applyId, costTypeId, costType }: Item, mode: CostMode = 'edit') =>
  open({ id, applyId, costTypeId, costType, mode })
