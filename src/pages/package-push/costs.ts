/*
 * Reads the chosen trips with their costs of the given kinds, and adds up the amounts they carry.
 */
import { read } from '@/api/read'
import type { PushApplication, PushChoice } from '@/api/records/push'
import { costsQuery } from '@/components/reimbursement/costs-query'
import { sumOf } from '@/utils/money'
import { retryOnce } from '@/utils/retry-once'

/** The chosen trips with what they have cost, by its kinds. */
export async function readCosts(
  applyList: PushChoice[],
  orderTypeIdList: readonly number[],
  applyType?: number,
): Promise<PushApplication[]> {
  const query = costsQuery(applyList, orderTypeIdList, applyType)
  // No rows become an empty list, which `usePush` refuses, or takes as all sent after an earlier
  // attempt.
  return (await retryOnce(() => read.getNoPushApplyPage(query)))?.rows ?? []
}

export const totalOfTrips = (trips: readonly PushApplication[]): number =>
  sumOf(trips.map(({ totalAmount }) => totalAmount))
