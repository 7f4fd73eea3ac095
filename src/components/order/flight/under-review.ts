/*
 * Reads a flight order for its approver and tells them when the ticket's cities only neighbour
 * those applied for. `readForApproval` gives the shared reader the order, its refund fee still
 * being joined in, and `tellNearCity` later works from the result.
 */
import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import { isOn } from '@/utils/commonUtil'
import type { ApprovalLink } from '@/utils/flow/records'
import { modal } from '@/utils/ModalsManager'
import { withRefundFee } from '../refund-sums'
import { readUnderReview, type UnderReview } from '../under-review'
import { readFlightOrder, type FlightBill } from './read'

export type FlightUnderReview = UnderReview<FlightBill>

/**
 * The id stands last, so it wins over one that the link may carry.
 */
export const readForApproval = (id: Id, link: ApprovalLink): Promise<FlightUnderReview> =>
  readUnderReview(withRefundFee(readFlightOrder(id)), { ...link, id })

/** The airport of a neighbouring city serves the trip as well; the approver should know. */
export async function tellNearCity({ application, dCityName, aCityName }: FlightUnderReview): Promise<void> {
  // A missing application or a failed read of it ends as undefined: the notice is dropped without
  // an error.
  const trip = await application?.known().catch(() => undefined)
  if (!trip) return
  const data = await read.getNearFlightCity({
    startCityInFlight: dCityName,
    endCityInFlight: aCityName,
    startCityInApply: trip.startCity,
    endCityInApply: trip.endCity,
  })
  if (isOn(data)) void modal.showAlert('提示', '该机票的出发城市或到达城市为申请单的临近城市')
}
