import { isOn } from '@/utils/commonUtil'
import { isInReview } from '@/utils/flow/choose-approvers'
import type { BillRecord, BillTraveller } from '@/utils/flow/records'

/** Of an order for several: whose approvers are named, and whether that has been done. */

const isBeyondTheRules = ({ isOver, isDifferentCity }: BillTraveller): boolean =>
  isOn(isOver) || !!Number(isDifferentCity)

/** In an emergency, and where a company has every order approved, it is about all of them. */
const isAboutAll = ({ isEmergency }: BillRecord, travellers: readonly BillTraveller[]): boolean =>
  isOn(isEmergency) || !travellers.some(isBeyondTheRules)

export const judgedOf = (bill: BillRecord, travellers: readonly BillTraveller[]): readonly BillTraveller[] =>
  isAboutAll(bill, travellers) ? travellers : travellers.filter(isBeyondTheRules)

/** Whoever is above the standard needs one. Others may be without a post, which only a look at them tells. */
export function lacksApprover(bill: BillRecord, travellers: readonly BillTraveller[]): boolean {
  if (travellers.some(({ isOver, auditUserList }) => isOn(isOver) && !auditUserList?.length)) return true
  if (!isAboutAll(bill, travellers)) return false
  const isUnseen = ({ auditUserList }: BillTraveller) => !auditUserList
  // An approver names one person, who follows for all.
  return isInReview(bill) ? travellers.every(isUnseen) : travellers.some(isUnseen)
}
