import type { FeeRule } from '@/api/records/flight'

/** What a flight's record, its cabin or its order say of luggage, changing and giving back. */
export interface FarePolicy {
  signPolicy?: string
  luggagePolicy?: string
  /** Words, or lists of `FeeRule` as JSON text. */
  changePolicy?: string
  backPolicy?: string
  refundPolicy?: string
}

/** The list in a policy, or undefined where it is words. */
export function feeRulesIn(policy?: string): FeeRule[] | undefined {
  try {
    const list: unknown = JSON.parse(policy ?? '')
    return Array.isArray(list) && list.length ? list : undefined
  } catch {
    return undefined
  }
}

/** Words of a supplier, who marks his lines as in a web page. */
export const plainPolicy = (policy?: string): string => policy?.replace(/<br\s*\/?>/gi, '\n').trim() || '-'

/** What changing and giving back cost in each period; a fee that isn't known is missing. */
export function feeTable({ changePolicy, backPolicy, refundPolicy }: FarePolicy) {
  const changes = feeRulesIn(changePolicy)
  const refunds = feeRulesIn(backPolicy) ?? feeRulesIn(refundPolicy) ?? []
  return changes?.map(({ time, fee }) => ({
    time,
    change: fee,
    refund: refunds.find((rule) => rule.time === time)?.fee,
  }))
}
