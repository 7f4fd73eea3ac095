import type { Id } from '@/api/records/common'
import type { ApprovalPostQuery } from '@/api/records/approval'
import { loginContext } from '@/session'
import { applyState, billTypeTravel } from '@/utils/common'
import { isOn, looseEqual } from '@/utils/commonUtil'
import type { BillRecord, CostCenterRow, BillTraveller } from './records'

type Costs = Pick<BillRecord, 'cid' | 'billCostCenters' | 'isCostShare'>

export const distinctCostCenters = (rows: BillRecord['billCostCenters']): CostCenterRow[] =>
  (rows ?? []).filter(
    ({ costCenterId }, at, all) => all.findIndex((row) => looseEqual(row.costCenterId, costCenterId)) === at,
  )

/** Every cost centre that pays for the bill. */
export const getOverPassengerCostCenter = (
  { cid, billCostCenters }: Costs,
  billTypeID: Id,
): ApprovalPostQuery[] =>
  distinctCostCenters(billCostCenters).map((row) => ({ cid, billTypeID, ...asked(row) }))

/** A bill under review goes by its id, a new one by who submits it. */
const asked = ({ costCenterId, costCenterName, costCenterDxmc, billId }: CostCenterRow) =>
  billId
    ? { costCenterId, billId }
    : { costCenterId, costCenterName: costCenterName ?? costCenterDxmc, userId: loginContext().userId }

/** The cost centres that pay for one traveller: all of them where costs are shared. */
export function getOverPassengerListCostCenter(
  traveller: BillTraveller,
  bill: Costs,
  billTypeID: Id,
): ApprovalPostQuery[] {
  const billCostCenters = bill.billCostCenters ?? []
  const isOwn = ({ userId, costCenterId }: CostCenterRow) =>
    userId
      ? String(userId).split(',').includes(String(traveller.userId))
      : looseEqual(costCenterId, traveller.costCenterId)
  const own = isOn(bill.isCostShare) ? billCostCenters : billCostCenters.filter(isOwn)
  // An approver sees only the own cost centre's part of a bill, and names who follows for all its travellers.
  const inReview = billCostCenters.filter(({ billId }) => billId)
  const paying = [own, inReview].find((rows) => rows.length > 0) ?? [traveller]
  return getOverPassengerCostCenter({ ...bill, billCostCenters: paying }, billTypeID)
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
  if (looseEqual(state, applyState.inReview)) return [{ cid, costCenterId, billTypeID, billId: id }]
  return [{ cid, costCenterId, costCenterName, billTypeID, userId }]
}
