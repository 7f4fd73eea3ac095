import type { Member } from '../area.ts'
import { applicationsOf, applicationState, travelsOn } from '../state/applications.ts'
import { orderKind, ordersOf } from '../state/orders.ts'

const parts: Record<number, string> = {
  [orderKind.flight]: '机票',
  [orderKind.hotel]: '酒店',
  [orderKind.subsidy]: '补助',
  [orderKind.train]: '火车票',
  [orderKind.car]: '用车',
}

/** Trips that are over, for which something is still owed to their traveller. */
export const tripsToReimburse = ({ platform, company, user }: Member) =>
  applicationsOf(platform)
    .filter(
      (application) =>
        application.cid === company.cid &&
        application.state === applicationState.closed &&
        travelsOn(application, user.userId),
    )
    .flatMap(({ id, reason, startDate, endDate }) => {
      const orders = ordersOf(platform).filter(
        ({ applyId, replaceUserId, reimburseStatus }) =>
          applyId === id && replaceUserId === user.userId && reimburseStatus === 0,
      )
      const priceInfo: Record<string, number> = {}
      for (const { typeId, totalAmount } of orders) {
        const part = parts[typeId] ?? '其他'
        priceInfo[part] = (priceInfo[part] ?? 0) + totalAmount
      }
      const total = orders.reduce((sum, { totalAmount }) => sum + totalAmount, 0)
      return total ? { title: reason, from: startDate, to: endDate, total, priceInfo } : []
    })
