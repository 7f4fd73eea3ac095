import { sysConfigTravel } from '@env/index'
import { read } from '@/api/read'
import type { Traveller } from '@/api/records/application'
import { costsOf, readMayChoose } from '@/components/cost-center-switch/cost-shares'
import { textsOf } from '@/locales'
import { loginContext } from '@/session'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { findLeavers, findStoppedOutsiders, readPerson } from '@/utils/person-record'
import { retryOnce } from '@/utils/retry-once'
import type { ApplyForm } from './apply-form'

/** Who may travel, and at whose cost, whoever or whatever has put them on a form. */

const tip = textsOf('select_traveler.tipsMessage')

/** `default`: has no cost centre; `change`: has one that was closed. */
export const askForCostCenter = (name = '', what: 'default' | 'change'): string =>
  sysConfigTravel.serviceKeepsCostCenters
    ? name + tip('notCostCenterTipsDV')
    : tip('pleaseSet') + name + tip(`${what}CostCenter`)

/** One client's people file an application for each traveller. */
export const objectionToNumber = (count: number): string | undefined =>
  count > 1 && sysConfigTravel.appliesForOneTraveller
    ? '当前仅支持选择一位出行人，如需多人出行，请分别提交申请单'
    : undefined

/** Who has left the company, and which people from outside were stopped. Empty while all are there. */
export async function leaversAmong(travellers: readonly Traveller[]): Promise<string> {
  const others = travellers.filter(({ userId }) => !looseEqual(userId, loginContext().userId))
  const [left, stopped] = await Promise.all([findLeavers(others), findStoppedOutsiders(others)])
  const named = (people: readonly Traveller[], what: string) =>
    people.length > 0 && people.map(({ userCnName }) => userCnName).join('、') + what
  return [named(left, '已不在本单位'), named(stopped, '已停用')].filter(Boolean).join('，')
}

/** Copies and drafts keep them. */
export async function objectionToLeavers(travellers: readonly Traveller[]): Promise<string | undefined> {
  const left = await leaversAmong(travellers)
  return left ? `${left}，请移除后再提交` : undefined
}

/** Lists and applications leave out some of it, and applications keep department, rank and telephone of their day. */
export async function asOfToday<Person extends Traveller>(person: Person): Promise<Person> {
  const now = await retryOnce(() => readPerson(person))
  const known = looseEqual(now?.userId, person.userId) ? Object.entries(now!) : []
  const today = { ...person, ...Object.fromEntries(known.filter(([, value]) => !isNullOrUndefined(value))) }
  // Whoever sends the form asks again.
  return withRank(today).catch(() => today)
}

/** By the names of their ranks people may fly or not, and approvers are found. */
export const withRanks = <Person extends Traveller>(people: readonly Person[]): Promise<Person[]> =>
  Promise.all(people.map(withRank))

async function withRank<Person extends Traveller>(person: Person): Promise<Person> {
  const { rankId: id, rankName } = person
  if (rankName || !id) return person
  const rank = await retryOnce(() => read.getRankById({ cid: loginContext().loginOrgId, id }))
  return { ...person, rankName: rank?.name }
}

/**
 * Those of an earlier day, charged to their departments of today. Shares stay as they were typed, unless somebody has moved.
 * `keepsChosen`: where people choose who pays for a traveller, nobody can tell that from a former department.
 */
export async function travellersToday(
  {
    travelApplyUsers: then,
    costShareList,
    isShareCost,
  }: Pick<ApplyForm, 'travelApplyUsers' | 'costShareList' | 'isShareCost'>,
  keepsChosen = false,
) {
  const isChosen = keepsChosen && !isShareCost && (await retryOnce(readMayChoose))
  const travelApplyUsers = await Promise.all(
    then.map(async (one) => {
      const { costCenterId, costCenterName } = one
      const now = await asOfToday(one)
      return isChosen && costCenterId ? { ...now, costCenterId, costCenterName } : now
    }),
  )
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
