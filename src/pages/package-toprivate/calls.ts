import { read, write } from '@/api/read'
import type { PrivateFee } from '@/api/records/private-fee'
import type { RecuperationOrder } from '@/api/records/recuperation'
import { loginContext } from '@/session'
import { orderTypeId } from '@/utils/common'
import { looseEqual } from '@/utils/commonUtil'
import { wholeList } from '@/utils/whole-list'

/** The platform keeps stays for recuperation apart from other orders, and calls their application otherwise. */
const isRecuperation = ({ typeId }: PrivateFee): boolean => looseEqual(typeId, orderTypeId.recuperation)

const listOf = <Row>(answer: unknown): Row[] => (Array.isArray(answer) ? answer : [])

/** What is still open, or whatever another tab of the list holds. Only this list tells what somebody owes. */
export function readFees(searchType: number): Promise<readonly PrivateFee[]> {
  const { loginOrgId: cid, userId } = loginContext()
  return wholeList(({ page: pageNum, size: pageSize }) =>
    read.converPrivateOrderlist({ cid, userId, pageNum, pageSize, searchType }),
  )
}

/** All that bears the number of this order: the booking, its changes and refunds. */
export async function readGroup(order: PrivateFee): Promise<PrivateFee[]> {
  const { orderNum, typeId, replaceUserId } = order
  if (!isRecuperation(order))
    return listOf<PrivateFee>(await read.findOrderListByOrderNum({ orderNum })).map((one) => ({
      ...one,
      typeId,
    }))
  const stays = listOf<PrivateFee & RecuperationOrder>(
    await read.findRecuperationOrderListByOrderNum({ orderNum }),
  )
  // Each is for one person, and says neither who that is nor what it is.
  return stays.map((stay) => ({ ...stay, typeId, replaceUserId, applyId: stay.travelApplyId }))
}

export const startFlow = (bill: PrivateFee & { auditUserList: unknown }): Promise<unknown> =>
  isRecuperation(bill) ? write.startTourismOrderToPrivateFlow(bill) : write.startOfficialToPrivateFlow(bill)

export const cancelFlow = (bill: PrivateFee): Promise<unknown> =>
  isRecuperation(bill) ? write.cancelApproveTourismBill(bill) : write.callCancelOrder(bill)
