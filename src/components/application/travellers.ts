import { sysConfigTravel } from '@env/index'
import { read } from '@/api/read'
import type { Traveller } from '@/api/records/application'
import { costsOf } from '@/components/cost-center-switch/cost-shares'
import { textsOf } from '@/locales'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { retryOnce } from '@/utils/retry-once'
import type { ApplyForm } from './apply-form'

/** Who may travel, and at whose cost, whoever or whatever has put them on a form. */

const tip = textsOf('select_traveler.tipsMessage')

/** `default`: has no cost centre; `change`: has one that was closed. */
export const askForCostCenter = (name = '', what: 'default' | 'change'): string =>
  sysConfigTravel.serviceKeepsCostCenters
    ? name + tip('notCostCenterTipsDV')
    : tip('pleaseSet') + name + tip(`${what}CostCenter`)

/** Lists and applications leave out some of it, and applications keep department, rank and telephone of their day. */
export async function asOfToday<Person extends Traveller>(person: Person): Promise<Person> {
  const now = await retryOnce(() => read.getUserByIdUser({ userId: person.userId }))
  // Not every platform knows whoever comes from outside.
  if (!looseEqual(now?.userId, person.userId)) return person
  const known = Object.entries(now!).filter(([, value]) => !isNullOrUndefined(value))
  return { ...person, ...Object.fromEntries(known) }
}

/** Those of an earlier day, charged to their departments of today. Shares stay as they were typed, unless somebody has moved. */
export async function travellersToday({
  travelApplyUsers: then,
  costShareList,
  isShareCost,
}: Pick<ApplyForm, 'travelApplyUsers' | 'costShareList' | 'isShareCost'>) {
  const travelApplyUsers = await Promise.all(then.map(asOfToday))
  const isAtHome = ({ costCenterId, userId }: { costCenterId?: unknown; userId?: unknown }) =>
    then.some((one) => looseEqual(one.userId, userId) && looseEqual(one.costCenterId, costCenterId))
  const chosen = costShareList.filter((share) => !isAtHome(share))
  return {
    travelApplyUsers,
    costShareList: travelApplyUsers.every(isAtHome)
      ? costShareList
      : costsOf(travelApplyUsers, isShareCost, chosen),
  }
}
