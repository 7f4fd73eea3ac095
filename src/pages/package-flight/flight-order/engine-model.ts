import type { BookedTraveller } from '@/api/records/flight-booking'
import { loginContext } from '@/session'
import { numbered } from '@/utils/applyFlow'
import { billTypeTravel } from '@/utils/common'
import { isOn, looseEqual } from '@/utils/commonUtil'
import type { FlightOrderForm } from './order-form'
import type { FlightOrderBill } from './record'

/** What the workflow engine's rules know of a booking. People and cost centres are numbered from 1. */
export function engineModelOf(order: FlightOrderBill, form: FlightOrderForm): Record<string, unknown> {
  const { passengerList = [], billCostCenters: rows = [] } = order
  const isAlways = form.settings.isApprovedAlways
  const isEmergency = looseEqual(order.isEmergency, 1)
  const needsApproval = ({ isOver }: BookedTraveller) => isAlways || isOn(isOver) || isEmergency
  const isChargedTo = (userId: unknown, row: (typeof rows)[number]) =>
    String(row.userId ?? '')
      .split(',')
      .includes(String(userId))
  const costCenterOf = ({ userId }: BookedTraveller) =>
    rows.find((row) => isChargedTo(userId, row))?.costCenterId ?? ''

  const judged = passengerList.filter((one) => needsApproval(one) || form.cityLimit === 2).map(costCenterOf)
  const paying = [...new Set(rows.map(({ costCenterId }) => costCenterId))].filter(
    (id) => isOn(order.isCostShare) || judged.some((one) => looseEqual(one, id)),
  )
  const ranksAt = (id: unknown) => {
    const theirs = passengerList.filter(({ userId }) =>
      rows.some((row) => looseEqual(row.costCenterId, id) && isChargedTo(userId, row)),
    )
    const byRank = new Map(theirs.map(({ rankId, rankName }) => [String(rankId), rankName]))
    return [...byRank.values()].join(',')
  }

  return {
    billTypeId: billTypeTravel.flight,
    totalAmount: order.totalAmount,
    hotelAmountLimt: 0,
    orgId0: loginContext().compId,
    ...numbered('orgId', paying),
    ...numbered('rankName', paying.map(ranksAt)),
    ...numbered(
      'userRankName',
      passengerList.filter(needsApproval).map(({ rankName }) => rankName),
    ),
    ...numbered('userOrgId', passengerList.filter(needsApproval).map(costCenterOf)),
    ...numbered(
      'userId',
      passengerList.map(({ userId }) => userId),
    ),
    isCostShare: isOn(order.isCostShare) ? 1 : 0,
    creatorRankName: form.userInfo?.rankName,
    travelTypeName: order.travelType,
    orderType: order.orderType,
    discount: order.discount,
    cabinName: order.cabinName,
    cabinGrade: order.cabin,
    noDueReason: order.tiqian,
    noLowestReason: order.zuidi,
    overproofReason: order.chaobiao,
  }
}
