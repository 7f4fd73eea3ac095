import { read } from '@/api/read'
import type { FlightOrder, RefundRequest } from '@/api/records/flight-order'
import { readTraveller } from '@/components/order/ticket/another-ticket'
import { loginContext } from '@/session'
import { numbered } from '@/utils/applyFlow'
import { billTypeTravel } from '@/utils/common'
import { isNullOrUndefined } from '@/utils/commonUtil'

/** What the workflow engine's rules know of a ticket that is given back. Cost centres are numbered from 1. */
export async function engineModelOf(
  record: RefundRequest,
  order: FlightOrder,
): Promise<Record<string, unknown>> {
  const { loginOrgId, userId, compId } = loginContext()
  const [traveller, creator] = await Promise.all([
    isNullOrUndefined(order.replaceUserId) ? null : readTraveller(order),
    read.getInfoByUserIdAndCid({ userId, cid: loginOrgId }),
  ])
  const payers = [...new Set(record.billCostCenters.map(({ costCenterId }) => String(costCenterId)))]
  // A row of shared costs may name several people.
  const theirs = record.billCostCenters.find(({ userId: members }) =>
    String(members ?? '')
      .split(',')
      .includes(String(traveller?.userId)),
  )
  return {
    billTypeId: billTypeTravel.flight,
    refundAmount: record.refundAmount,
    totalAmount: record.totalAmount,
    hotelAmountLimt: 0,
    orgId0: compId,
    ...numbered('orgId', payers),
    userRankName1: traveller?.rankName,
    userOrgId1: theirs?.costCenterId ?? '',
    userId1: traveller?.userId,
    rankName1: traveller?.rankName,
    isCostShare: order.isCostShare ?? 0,
    creatorRankName: creator?.rankName,
    travelTypeName: record.travelType,
    orderType: 'T',
    discount: order.discount,
    cabinName: order.cabinName,
    cabinGrade: order.cabinName,
    refundReason: record.explain,
  }
}
