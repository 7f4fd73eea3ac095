import type { Id } from '@/api/records/common'
import type { Cabin, FeeRule } from '@/api/records/flight'
import { format, getLan } from '@/locales'

/** What a flight's record, its cabin or its order say of luggage, changing and giving back. */
export interface FarePolicy {
  signPolicy?: string
  luggagePolicy?: string
  /** Words, or lists of `FeeRule` as JSON text. */
  changePolicy?: string
  backPolicy?: string
  refundPolicy?: string
  cabinName?: string
  /** JSON text with the booking class and the price on the ticket. */
  orderData?: string
}

/** Of a seat that is not booked yet. */
export const policyOf = (cabin: Cabin): FarePolicy => ({
  ...cabin,
  cabinName: cabin.cabinGrade,
  orderData: JSON.stringify({ cabin: cabin.cabin, finallyPrice: cabin.finallyPrice }),
})

/** The list in a policy, or undefined where it is words. */
function listIn(policy?: string): FeeRule[] | undefined {
  try {
    const list: unknown = JSON.parse(policy ?? '')
    return Array.isArray(list) ? list : undefined
  } catch {
    return undefined
  }
}

/** The same where it says something. */
export function feeRulesIn(policy?: string): FeeRule[] | undefined {
  const rules = listIn(policy)
  return rules?.length ? rules : undefined
}

/** A cabin has them in one field, an order in the other. */
export const refundRulesOf = ({ backPolicy, refundPolicy }: FarePolicy): FeeRule[] | undefined =>
  feeRulesIn(backPolicy) ?? feeRulesIn(refundPolicy)

/** Words of a supplier, who marks his lines as in a web page. */
export const plainPolicy = (policy?: string): string =>
  (!listIn(policy) && policy?.replace(/<br\s*\/?>/gi, '\n').trim()) || '-'

/** What changing and giving back cost in each period, where both are told for the same ones. */
export function feeTable(policy: FarePolicy) {
  const changes = feeRulesIn(policy.changePolicy)
  const refunds = refundRulesOf(policy)
  const table = changes?.map(({ time, fee }) => ({
    time,
    change: fee,
    refund: refunds?.find((rule) => rule.time === time),
  }))
  const isShared = changes?.length === refunds?.length && table?.every(({ refund }) => refund)
  return isShared ? table?.map((row) => ({ ...row, refund: row.refund?.fee })) : undefined
}

export const feeText = (fee?: Id): string =>
  fee === undefined || fee === '' ? '-' : format(getLan('refundChangeRule.priceUnit'), [fee])

/**
 * The rule that holds at a time of the platform, "yyyy-MM-dd HH:mm:ss". A rule's end belongs to the next one; rules
 * that don't say when they hold never do.
 */
export const ruleAt = (rules: readonly FeeRule[] | undefined, time: string): FeeRule | undefined =>
  rules?.find(({ start, end }) => (start || end) && (!start || start <= time) && (!end || time < end))
