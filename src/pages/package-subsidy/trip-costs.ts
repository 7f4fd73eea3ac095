import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { TravelApply } from '@/api/records/application'
import type { CostItemGroup, CostItemRecord } from '@/api/records/cost-item'
import type { PushApplication } from '@/api/records/push'
import { existing } from '@/api/refusal'
import { codeIs } from '@/api/result'
import { costsQuery } from '@/components/reimbursement/costs-query'
import { isHandedOver } from '@/components/reimbursement/cost-item/cost-item-text'
import { format, getLan } from '@/locales'
import { loginContext } from '@/session'
import { orderTypeId } from '@/utils/common'
import { ask, type Asked } from '@/utils/asked'
import { isOn, looseEqual } from '@/utils/commonUtil'

/** The costs of one trip that were entered by hand, whatever has become of them. */
interface TripCosts {
  application: Asked<TravelApply>
  reason: string
  startDate?: string
  endDate?: string
  /** "李岚", or "李岚等3人" */
  travellers: string
  people: { userId?: Id; userCnName: string; items: TripCost[] }[]
}

export interface TripCost extends CostItemRecord {
  /** Settled by the tap that opens it. Nobody waits long for the answer: who saves such a cost is refused. */
  isSettled(): Promise<boolean>
}

/** The costs that this person has entered for his or her latest ten trips. */
export function readOwnCosts(): Promise<CostItemGroup[] | null | undefined> {
  const { loginOrgId: cid, userId } = loginContext()
  return read.getPersonalAccountList({ pageSize: 10, pageIndex: 0, cid, userId, typeId: 2 })
}

/** Handed over or confirmed: nobody changes it any more. */
export const isSettled = (item: CostItemRecord, { expenseConfirmed }: CostItemGroup): boolean =>
  isHandedOver(item) || isOn(expenseConfirmed)

/** With all that was entered for it, by its travellers. Some kinds are found only by their number. */
async function findTrip(applyId: Id, kind = 0): Promise<PushApplication | undefined> {
  const query = costsQuery([{ applyId, userIdList: [] }], [orderTypeId.account], kind)
  const page = await read.getNoPushApplyPage(query)
  return page?.rows?.[0]
}

/** Costs can be entered as soon as there is an application, whether or not the platform lists any of it yet. */
const withoutCosts = ({ reason, startDate, endDate, travelApplyUsers }: TravelApply) => ({
  applyReason: reason,
  startTime: startDate,
  endTime: endDate,
  applyUserList: travelApplyUsers,
})

export async function readCosts(applyId: Id): Promise<TripCosts> {
  // The trip itself doesn't say which of its costs are handed over.
  const settled = ask(async () =>
    ((await readOwnCosts()) ?? []).flatMap((group) =>
      (group.personalAccounts ?? []).filter((item) => isSettled(item, group)).map(({ id }) => id),
    ),
  )
  const application = ask(async () => existing(await read.getTravelApplyById({ id: applyId })))
  const findByKind = async () => {
    const known = await application.known()
    const kind = Number(known.applyType ?? 0)
    return (kind && (await findTrip(applyId, kind))) || withoutCosts(known)
  }
  const trip: Partial<PushApplication> = (await findTrip(applyId)) ?? (await findByKind())
  const people = trip.applyUserList ?? []
  const [first] = people
  return {
    application,
    reason: trip.applyReason ?? '',
    startDate: trip.startTime,
    endDate: trip.endTime,
    travellers:
      (first?.userCnName ?? '') + (people.length > 1 ? format(getLan('personFormat'), [people.length]) : ''),
    people: people.map(({ userId, userCnName = '', pushStatus, status, orderList = [] }) => ({
      userId,
      userCnName,
      items: orderList.map((order) => {
        const item: CostItemRecord = { ...order, applyId, totalAmount: order.orderAmount }
        const isOver = codeIs(pushStatus, 1) || codeIs(status, 1) || isHandedOver(item)
        const isAmongSettled = async () => !!(await settled.inTime())?.some((id) => looseEqual(id, order.id))
        return { ...item, isSettled: async () => isOver || isAmongSettled() }
      }),
    })),
  }
}
