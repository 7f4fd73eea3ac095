import type { Id } from '@/api/records/common'
import type { ApprovalPostQuery } from '@/api/records/approval'
import { loginContext } from '@/session'
import { billTypeTravel } from '@/utils/common'
import { looseEqual } from '@/utils/commonUtil'
import { isOn, type BillRecord, type CostCenterRow, type Traveller } from './records'

type Costs = Pick<BillRecord, 'cid' | 'billCostCenters' | 'isCostShare'>

export const distinctCostCenters = (rows: CostCenterRow[] = []): CostCenterRow[] =>
  rows.filter((row, at) => rows.findIndex((other) => looseEqual(other.costCenterId, row.costCenterId)) === at)

/** Every cost centre that pays for the bill. */
export const getOverPassengerCostCenter = (
  { cid, billCostCenters }: Costs,
  billTypeID: Id,
): ApprovalPostQuery[] =>
  distinctCostCenters(billCostCenters).map((row) => ({ cid, billTypeID, ...asked(row) }))

function asked({ costCenterId, costCenterName, costCenterDxmc, userId, billId }: CostCenterRow) {
  if (billId) return { costCenterId, billId }
  return {
    costCenterId,
    costCenterName: costCenterName ?? costCenterDxmc,
    userId: userId ?? loginContext().userId,
  }
}

/** The cost centres that pay for one traveller: all of them where costs are shared. */
export function getOverPassengerListCostCenter(
  traveller: Traveller,
  bill: Costs,
  billTypeID: Id,
): ApprovalPostQuery[] {
  const { billCostCenters = [], isCostShare } = bill
  const isOwn = ({ userId, costCenterId }: CostCenterRow) =>
    userId
      ? String(userId).split(',').includes(String(traveller.userId))
      : looseEqual(costCenterId, traveller.costCenterId)
  const own = isOn(isCostShare) ? billCostCenters : billCostCenters.filter(isOwn)
  return getOverPassengerCostCenter({ ...bill, billCostCenters: own.length ? own : [traveller] }, billTypeID)
}

/** A car belongs to one cost centre. */
export function carCostCenter({
  id,
  cid,
  userId,
  state,
  travelApplyDetail,
}: BillRecord): ApprovalPostQuery[] {
  const { costCenterId, costCenterName } = travelApplyDetail?.[0] ?? {}
  const billTypeID = Number(billTypeTravel.car)
  if (looseEqual(state, 2)) return [{ cid, costCenterId, billTypeID, billId: id }]
  return [{ cid, costCenterId, costCenterName, billTypeID, userId }]
}
