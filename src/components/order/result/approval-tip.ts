import type { Id } from '@/api/records/common'
import type { BillCostCenter, BookedTraveller } from '@/api/records/flight-booking'
import { cityLimit } from '@/components/booking/city-limit'
import { getLan } from '@/locales'
import { loginContext } from '@/session'
import { initResourceApprovalTip, reviewTip } from '@/utils/common/booking-result'
import { isSkipAprv } from '@/utils/common-buession'
import { looseEqual } from '@/utils/commonUtil'
import { startsInEngine } from '@/utils/flow/starts-in-engine'

/** What decides whether somebody has to agree to an order, whatever was booked. */
export interface ApprovalFacts {
  billType: string
  /** For a booking above the standard, or an emergency. */
  reason?: string
  /** As a `cityLimit`. */
  isDifferentCity: Id
  /** The company has every order of the kind approved. */
  isAlways?: boolean
  people: { userId: Id; userCnName: string; isOver?: boolean | Id }[]
  costCenters: BillCostCenter[]
  isCostShare?: Id
  cid: Id
}

/** Of travellers no more than the approval asks for. */
export const peopleOf = (travellers: readonly BookedTraveller[] = []): ApprovalFacts['people'] =>
  travellers.map(({ userId, userCnName = '', isOver }) => ({ userId, userCnName, isOver }))

export async function waitsForApproval(facts: ApprovalFacts): Promise<boolean> {
  const { billType: billTypeID, reason, isDifferentCity, people, costCenters, isCostShare, cid } = facts
  if (!reason && !facts.isAlways && !looseEqual(isDifferentCity, cityLimit.needsApproval)) return false
  // The platform's own flow knows nothing of who agrees there.
  if (startsInEngine()) return true
  const payers = costCenters.map(({ costCenterId, costCenterDxmc: costCenterName }) => ({
    cid: loginContext().loginOrgId,
    costCenterId,
    costCenterName,
    billTypeID,
  }))
  // Where nobody knows, people hear that the order waits: it may.
  return !(await isSkipAprv(payers, people, isCostShare, cid, billTypeID).catch(() => false))
}

export const bookedTip = (): string => getLan('flight_book_result.bookedSuccessTips')

/** What is said to whoever has booked: whether the order goes its way at once, or somebody has to agree first. */
export async function orderedTip(facts: ApprovalFacts, occupiesSeat = false): Promise<string> {
  if (!(await waitsForApproval(facts))) return bookedTip()
  const { reason, isDifferentCity, people } = facts
  return reason || looseEqual(isDifferentCity, cityLimit.needsApproval)
    ? initResourceApprovalTip(reason, isDifferentCity, people, occupiesSeat)
    : reviewTip(occupiesSeat)
}
