import { read, write } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { PrivateFee } from '@/api/records/private-fee'
import type { RecuperationOrder } from '@/api/records/recuperation'
import { existing, Missing } from '@/api/refusal'
import { findFlightOrder } from '@/components/order/flight/record'
import { readStay } from '@/components/order/recuperation/stay'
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

/** Lists and groups needn't say whose an order is, nor how it stands: its own record does. */
async function readRecord(order: PrivateFee): Promise<PrivateFee> {
  const { id, typeId, replaceUserId } = order
  if (isRecuperation(order)) return { ...((await readStay(id)) as PrivateFee), replaceUserId }
  const isFlight = looseEqual(typeId, orderTypeId.flight)
  const found: Promise<unknown> = isFlight ? findFlightOrder(id) : read.queryOrderDetails({ id })
  return existing(await found) as PrivateFee
}

export const readTraveller = async (order: PrivateFee): Promise<Id | undefined> =>
  order.replaceUserId || isRecuperation(order) ? order.replaceUserId : (await readRecord(order)).replaceUserId

/**
 * Of these, what belongs to the order's traveller, and how it stands. Colleagues who were booked along have the same number.
 */
export async function ownOf(order: PrivateFee, group: readonly PrivateFee[]): Promise<PrivateFee[]> {
  if (!group.length) return []
  const replaceUserId = await readTraveller(order)
  // Nobody gets to see the orders of others, unless he has booked them.
  const unlessHidden = (failure: unknown) =>
    failure instanceof Missing ? undefined : Promise.reject(failure)
  const records = await Promise.all(group.map((one) => readRecord(one).catch(unlessHidden)))
  return group.flatMap((one, at) => {
    const record = records[at]
    if (!record || !looseEqual(record.replaceUserId, replaceUserId)) return []
    const { orderStatus, orgOrderStatus, payStatus, personPayAmount } = record
    return { ...one, orderStatus, orgOrderStatus, payStatus, personPayAmount, replaceUserId }
  })
}

export const startFlow = (bill: PrivateFee & { auditUserList: unknown }): Promise<unknown> =>
  isRecuperation(bill) ? write.startTourismOrderToPrivateFlow(bill) : write.startOfficialToPrivateFlow(bill)

export const cancelFlow = (bill: PrivateFee): Promise<unknown> =>
  isRecuperation(bill) ? write.cancelApproveTourismBill(bill) : write.callCancelOrder(bill)
