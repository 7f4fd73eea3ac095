import type { Id } from '@/api/records/common'
import type { OrderAttribution } from '@/api/records/flight-order'
import { findNamelessExpense, findTravelType } from '@/components/application/travel-type'
import { isNullOrUndefined } from '@/utils/commonUtil'

interface ChargedOrder {
  applyId?: Id
  costItemID?: Id
  travelType?: string
  travelTypeId?: Id
  orderCreateDetails?: OrderAttribution
}

/** Shown only where no application says it; the order may know no more than its number, or what was typed. */
export async function nameOfExpense(order: ChargedOrder): Promise<string | undefined> {
  const { applyId, costItemID, travelType, travelTypeId, orderCreateDetails } = order
  const known = orderCreateDetails?.costItemName
  if (known || isNullOrUndefined(costItemID) || !isNullOrUndefined(applyId)) return known
  try {
    const type = await findTravelType({ travelType, travelTypeId })
    return (await findNamelessExpense({ costItemID }, type))?.costItemName
  } catch {
    // The order is shown without it.
    return undefined
  }
}
