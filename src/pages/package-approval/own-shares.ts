import { read } from '@/api/read'
import type { WaitingBill } from '@/api/records/approval'
import type { Id } from '@/api/records/common'
import { isApplication } from '@/components/approval/card'
import { isOn, looseEqual } from '@/utils/commonUtil'
import { idOfWaiting } from '@/utils/flow/open-bill'

/**
 * A trip that several departments share may wait for one person more than once. Such bills name the department that each
 * stands for, with its share, in place of all of them.
 */
export async function nameOwnShares(bills: WaitingBill[]): Promise<WaitingBill[]> {
  const isShared = (bill: WaitingBill): boolean =>
    !!applicationOf(bill) && bills.some((other) => other !== bill && isSameBill(other, bill))
  const shared = new Set(bills.filter(isShared).map((bill) => applicationOf(bill)!))
  const captions = new Map(await Promise.all([...shared].map(readCaptions)))
  return bills.map((bill) => {
    const own = captions.get(applicationOf(bill)!)?.find(({ id }) => looseEqual(id, bill.costCenterId))
    return own ? { ...bill, costCenterCaption: own.caption } : bill
  })
}

/** Only costs and orders name the application that they belong to. */
const applicationOf = (bill: WaitingBill): Id | undefined =>
  isApplication(bill) ? idOfWaiting(bill) : bill.applyId

const isSameBill = (a: WaitingBill, b: WaitingBill): boolean =>
  looseEqual(a.type, b.type) && looseEqual(idOfWaiting(a), idOfWaiting(b))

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
