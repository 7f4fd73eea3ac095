import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { CostItemRecord } from '@/api/records/cost-item'
import type { PushApplication } from '@/api/records/push'
import { existing } from '@/api/refusal'
import { codeIs } from '@/api/result'
import { format, getLan } from '@/locales'
import { loginContext } from '@/session'
import { orderTypeId } from '@/utils/common'

/** The costs of one trip that were entered by hand, whatever has become of them. */
interface TripCosts {
  reason: string
  startDate?: string
  endDate?: string
  /** "李岚", or "李岚等3人" */
  travellers: string
  people: { userId?: Id; userCnName: string; isSettled: boolean; items: CostItemRecord[] }[]
}

/** With all that was entered for it, by its travellers. */
async function findTrip(applyId: Id): Promise<PushApplication | undefined> {
  const { userId, loginOrgId: cid } = loginContext()
  const page = await read.getNoPushApplyPage({
    pageSize: 10,
    pageIndex: 0,
    loadOrderList: true,
    orderTypeIdList: [orderTypeId.account],
    applyList: [{ applyId, userIdList: [] }],
    userId,
    cid,
  })
  return page?.rows?.[0]
}

export async function readCosts(applyId: Id): Promise<TripCosts> {
  const trip = existing(await findTrip(applyId))
  const people = trip.applyUserList ?? []
  const [first] = people
  return {
    reason: trip.applyReason ?? '',
    startDate: trip.startTime,
    endDate: trip.endTime,
    travellers:
      (first?.userCnName ?? '') + (people.length > 1 ? format(getLan('personFormat'), [people.length]) : ''),
    people: people.map(({ userId, userCnName = '', pushStatus, status, orderList = [] }) => ({
      userId,
      userCnName,
      isSettled: codeIs(pushStatus, 1) || codeIs(status, 1),
      items: orderList.map((order) => ({ ...order, applyId, totalAmount: order.orderAmount })),
    })),
  }
}
