import { isNullOrUndefined } from '@/utils/commonUtil'
import type { Id } from '@/api/records/common'
import { timestamp } from '@/platform/clock'
import { readStorage } from '@/platform/storage'
import { keepForSession } from '@/session'

/**
 * What the payment app has taken money for. The bank may tell the platform minutes later: until then the order still
 * looks unpaid, and nobody should be asked for the money a second time.
 */
const KEY = 'paidOrders'

/** By then the platform knows, or the money never arrived. */
const PATIENCE = 10 * 60_000

export function rememberPaid(id: Id): void {
  keepForSession(KEY, { ...readStorage<Record<string, number>>(KEY), [id]: timestamp() })
}

export function wasPaidHere(id: Id): boolean {
  const since = readStorage<Record<string, number>>(KEY)?.[id]
  return !isNullOrUndefined(since) && timestamp() - Number(since) < PATIENCE
}
