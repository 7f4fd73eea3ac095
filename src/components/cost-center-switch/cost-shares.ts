import { read } from '@/api/read'
import type { Traveller } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import { getLan } from '@/locales'
import { loginContext } from '@/session'
import { looseEqual } from '@/utils/commonUtil'
import { costCenterIsAsked, otherCostCenters } from '@/utils/company-settings/costs'
import { readSettings } from '@/utils/settings'

/** What one cost centre bears, for whom. One that was added by hand has no travellers. */
export interface CostShare {
  costCenterId: Id
  costCenterName?: string
  /** A whole number; of costs that aren't shared, always 100. */
  percentage: number
  /** Several joined by commas. */
  userId?: string
  userCnName?: string
}

const choice = {
  isOpen: otherCostCenters,
  isAllowed: costCenterIsAsked,
} as const
/** Some companies let somebody else pay for a traveller than the own cost centre. */
export async function readMayChoose(): Promise<boolean> {
  const { isOpen, isAllowed } = await readSettings(choice)
  return isOpen && isAllowed
}

/** A cost centre that was closed pays for nothing any more. */
export const isClosed = ({ costCenterId: id, costCenterName: name }: CostShare) =>
  read.isCostCenterStop({ cid: loginContext().loginOrgId, id, name })

/** Who bears the costs of these travellers; `before` is what stood there until now. */
export const costsOf = (
  travellers: readonly Traveller[],
  isShared: boolean,
  before: readonly CostShare[] = [],
): CostShare[] => (isShared ? sharedCosts(travellers, before) : ownCosts(travellers, before))

/** Each traveller's go to one cost centre: the own one, unless another has been chosen. */
const ownCosts = (travellers: readonly Traveller[], before: readonly CostShare[]): CostShare[] =>
  travellers.flatMap(({ userId, userCnName, ...own }) => {
    const { costCenterId, costCenterName } = before.find((row) => looseEqual(row.userId, userId)) ?? own
    if (!costCenterId) return []
    return [{ costCenterId, costCenterName, percentage: 100, userId: String(userId), userCnName }]
  })

/** Those that were added by hand stay in front; travellers of one cost centre share a row. */
function sharedCosts(travellers: readonly Traveller[], before: readonly CostShare[]): CostShare[] {
  const rows = before.filter(({ userId }) => !userId).map((row) => ({ ...row }))
  for (const { userId, costCenterId, costCenterName } of travellers) {
    if (!costCenterId) continue
    const row = rows.find((one) => looseEqual(one.costCenterId, costCenterId))
    if (row) row.userId = [row.userId, userId].filter(Boolean).join(',')
    else rows.push({ costCenterId, costCenterName, percentage: 0, userId: String(userId) })
  }
  return split(rows)
}

/** Travellers at the cost of the centres that were chosen for them, one by one. */
export const withOwnCenters = (travellers: readonly Traveller[], own: readonly CostShare[]): Traveller[] =>
  travellers.map((traveller) => {
    const row = own.find(({ userId }) => looseEqual(userId, traveller.userId))
    return row
      ? { ...traveller, costCenterId: row.costCenterId, costCenterName: row.costCenterName }
      : traveller
  })

/** Another cost centre takes over what this one bears, perhaps besides its own share. */
export function withPayer(
  rows: readonly CostShare[],
  at: number,
  payer: Pick<CostShare, 'costCenterId' | 'costCenterName'>,
): CostShare[] {
  const row = rows[at]!
  const others = rows.toSpliced(at, 1)
  const same = others.findIndex(({ costCenterId }) => looseEqual(costCenterId, payer.costCenterId))
  if (same < 0) return rows.with(at, { ...row, ...payer })
  const { percentage, userId, ...other } = others[same]!
  return others.with(same, {
    ...other,
    percentage: percentage + row.percentage,
    userId: [userId, row.userId].filter(Boolean).join(','),
  })
}

const travellersOf = ({ userId }: CostShare): number => (userId ? userId.split(',').length : 0)

/**
 * Each cost centre bears what its travellers cost; with one among them that has none, all bear the same. The first also
 * bears what can't be divided.
 */
export function split(rows: readonly CostShare[], whole = 100): CostShare[] {
  const isEqual = rows.some((row) => !travellersOf(row))
  const weights = rows.map((row) => (isEqual ? 1 : travellersOf(row)))
  const sum = weights.reduce((all, weight) => all + weight, 0)
  const base = Math.floor(whole / sum)
  return rows.map((row, at) => ({
    ...row,
    percentage: base * weights[at]! + (at ? 0 : whole - base * sum),
  }))
}

/** What was typed as a share, or why it can't be one: then it counts as nothing. */
export function readShare(text: string): { percentage: number; objection?: string } {
  const percentage = Number(text)
  if (percentage > 100) return { percentage: 0, objection: getLan('setting.inputCCPNoCanOver') }
  if (percentage < 0) return { percentage: 0, objection: getLan('setting.inputCCPBigZero') }
  if (!Number.isInteger(percentage)) return { percentage: 0, objection: getLan('setting.noFloat') }
  return { percentage }
}

/** After one share was typed. The others either stay or share what is left. */
export function withShare(
  rows: readonly CostShare[],
  at: number,
  percentage: number,
  spreadsRest: boolean,
): CostShare[] {
  const typed = { ...rows[at]!, percentage }
  if (!spreadsRest) return rows.with(at, typed)
  return split(rows.toSpliced(at, 1), 100 - percentage).toSpliced(at, 0, typed)
}
