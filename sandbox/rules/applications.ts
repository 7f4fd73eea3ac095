import { companiesOf } from '../state/companies.ts'
import { applicationsOf, applicationState, type Application } from '../state/applications.ts'
import { findPerson, postIn } from '../state/people.ts'
import type { Platform } from '../state/platform.ts'

/** What an application must say before it can be judged. */
export type Sent = Pick<
  Application,
  'startDate' | 'endDate' | 'travelApplyUsers' | 'travelApplyDetail' | 'applyType'
> & { id?: string | number }

const isLive = ({ state }: Application): boolean =>
  state === applicationState.inEffect || state === applicationState.inReview

/** Nobody travels twice at the same time. */
export function findClash(platform: Platform, cid: string, sent: Sent): string {
  const others = applicationsOf(platform).filter(
    (other) =>
      other.cid === cid &&
      isLive(other) &&
      other.id !== String(sent.id) &&
      other.applyType === Number(sent.applyType) &&
      other.startDate.slice(0, 10) <= sent.endDate.slice(0, 10) &&
      sent.startDate.slice(0, 10) <= other.endDate.slice(0, 10),
  )
  for (const { userId, userCnName } of sent.travelApplyUsers) {
    const clash = others.find(({ travelApplyUsers }) =>
      travelApplyUsers.some((traveller) => String(traveller.userId) === String(userId)),
    )
    if (clash) return `${userCnName}在${clash.startDate}至${clash.endDate}已有出差申请${clash.travelApplyNum}`
  }
  return ''
}

export function findMistake(platform: Platform, cid: string, sent: Sent): string {
  const { startDate, endDate, travelApplyUsers: travellers = [], travelApplyDetail: shares = [] } = sent
  if (!startDate || !endDate || endDate < startDate) return '出差日期有误'
  const isColleague = ({ userId }: { userId: string }) => {
    const person = findPerson(platform, String(userId))
    return !!person && !!postIn(person, cid)
  }
  if (!travellers.length || !travellers.every(isColleague)) return '出行人有误'
  const centers = companiesOf(platform).find((company) => company.cid === cid)!.costCenters
  const isUsable = ({ costCenterId }: { costCenterId: string }) =>
    centers.some(({ id, isStopped }) => id === String(costCenterId) && !isStopped)
  if (!shares.length || !shares.every(isUsable)) return '费用归属部门有误'
  return findClash(platform, cid, sent)
}

/** Whoever approves for the cost centres; people don't approve their own trips. */
export const approversFor = (
  platform: Platform,
  { cid, userId, travelApplyDetail }: Pick<Application, 'cid' | 'userId' | 'travelApplyDetail'>,
): string[] => {
  const centers = companiesOf(platform).find((company) => company.cid === cid)?.costCenters ?? []
  return centers
    .filter(({ id }) => travelApplyDetail.some(({ costCenterId }) => String(costCenterId) === id))
    .flatMap(({ approvers }) => approvers)
    .filter((approver, place, all) => approver !== userId && all.indexOf(approver) === place)
}
