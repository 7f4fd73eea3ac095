import { read } from '@/api/read'
import type { WaitingBill } from '@/api/records/approval'
import type { Id } from '@/api/records/common'
import { isOn, looseEqual } from '@/utils/commonUtil'

/**
 * A trip that several departments share may wait for one person more than once. Such bills name the department that each
 * stands for, with its share, in place of all of them.
 */
export async function nameOwnShares(bills: WaitingBill[]): Promise<WaitingBill[]> {
  const isShared = (bill: WaitingBill): boolean =>
    !!bill.applyId && bills.some((other) => other !== bill && isSameBill(other, bill))
  const shared = new Set(bills.filter(isShared).map(({ applyId }) => applyId!))
  const captions = new Map(await Promise.all([...shared].map(readCaptions)))
  return bills.map((bill) => {
    const own = captions.get(bill.applyId!)?.find(({ id }) => looseEqual(id, bill.costCenterId))
    return own ? { ...bill, costCenterCaption: own.caption } : bill
  })
}

const isSameBill = (a: WaitingBill, b: WaitingBill): boolean =>
  looseEqual(a.cid, b.cid) && looseEqual(a.businessKey, b.businessKey)

/** Without them the bills still can be decided. */
async function readCaptions(id: Id): Promise<[Id, { id?: Id; caption: string }[]]> {
  const application = await read.getTravelApply({ id }).catch(() => undefined)
  const { travelApplyDetail, isCostShare } = application ?? {}
  return [
    id,
    (travelApplyDetail ?? []).map(({ costCenterId, costCenterName = '', percent }) => ({
      id: costCenterId,
      caption: isOn(isCostShare) ? `${costCenterName} ${percent}%` : costCenterName,
    })),
  ]
}
