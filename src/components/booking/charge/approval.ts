import type { BillCostCenter, BookedTraveller } from '@/api/records/flight-booking'
import type { Id } from '@/api/records/common'
import { cityLimit } from '@/components/booking/city-limit'
import { centreToken } from '@/utils/login/centre-token'
import { loginContext } from '@/session'
import { numbered } from '@/utils/applyFlow'
import { isOn, looseEqual } from '@/utils/commonUtil'
import type { ChosenApprovers } from '@/utils/flow/choose-approvers'
import { startsInEngine } from '@/utils/flow/starts-in-engine'
import { isEmergency, type ChargedForm } from './charged-form'

/** Whether approvers are chosen for an order, and what they and the workflow engine learn of it. */

interface Reasons {
  /** Above the standard, in an emergency: whatever the kind has approved. */
  isSpecial: boolean
  /** The company has every order of the kind approved, which only the engine knows. */
  isAlways: boolean
}

export function needsApproval(
  { settings, cityLimit: limit }: Pick<ChargedForm, 'settings' | 'cityLimit'>,
  { isSpecial, isAlways }: Reasons,
): boolean {
  const hasCause = isSpecial || limit === cityLimit.needsApproval
  return startsInEngine() ? isAlways || hasCause : settings.isAuditsetTypeControl && hasCause
}

/** The chosen approvers in the bill, with the token by which the engine knows the person. */
export const withApprovers = <Bill extends object>(bill: Bill, chosen: ChosenApprovers): Bill =>
  ({
    ...bill,
    ...chosen,
    ...(startsInEngine() && { kvxToken: centreToken() }),
  }) as Bill

interface Charged {
  totalAmount: Id
  isCostShare?: Id
  billCostCenters?: BillCostCenter[]
  travelType?: string
  orderType?: string
}

interface Facts extends Charged {
  billType: string
  people: readonly BookedTraveller[]
  isAlways?: boolean
  /** The engine hears the rank of every traveller, also where nothing about him or her is to be approved. */
  namesAll?: boolean
}

/** What the engine's rules know of any booking. People and cost centres are numbered from 1. */
export function engineModel(form: ChargedForm, facts: Facts): Record<string, unknown> {
  const { people, billCostCenters: rows = [], isAlways, namesAll } = facts
  const isJudged = ({ isOver }: BookedTraveller) => isAlways || isOn(isOver) || isEmergency(form)
  const isChargedTo = (userId: unknown, row: BillCostCenter) =>
    String(row.userId ?? '')
      .split(',')
      .includes(String(userId))
  const costCenterOf = ({ userId }: BookedTraveller) =>
    rows.find((row) => isChargedTo(userId, row))?.costCenterId ?? ''

  const isElsewhere = form.cityLimit === cityLimit.needsApproval
  const judged = people.filter((one) => isJudged(one) || isElsewhere).map(costCenterOf)
  const paying = [...new Set(rows.map(({ costCenterId }) => costCenterId))].filter(
    (id) => isOn(facts.isCostShare) || judged.some((one) => looseEqual(one, id)),
  )
  const ranksAt = (id: unknown) => {
    const theirs = people.filter(({ userId }) =>
      rows.some((row) => looseEqual(row.costCenterId, id) && isChargedTo(userId, row)),
    )
    const byRank = new Map(theirs.map(({ rankId, rankName }) => [String(rankId), rankName]))
    return [...byRank.values()].join(',')
  }
  const named = namesAll ? people : people.filter(isJudged)

  return {
    billTypeId: facts.billType,
    totalAmount: facts.totalAmount,
    hotelAmountLimt: 0,
    orgId0: loginContext().compId,
    ...numbered('orgId', paying),
    ...numbered('rankName', paying.map(ranksAt)),
    ...numbered(
      'userRankName',
      named.map(({ rankName }) => rankName),
    ),
    ...numbered('userOrgId', named.map(costCenterOf)),
    ...numbered(
      'userId',
      people.map(({ userId }) => userId),
    ),
    isCostShare: isOn(facts.isCostShare) ? 1 : 0,
    creatorRankName: form.userInfo?.rankName,
    travelTypeName: facts.travelType,
    orderType: facts.orderType,
  }
}
