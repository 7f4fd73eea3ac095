import type { PushedApplication } from '@/api/records/push'
import { textsOf } from '@/locales'
import { ordersOf } from './verify-push'

/** What has become of a trip that was handed over. */

/** The numbers of the bills that its orders went into. */
export const billsOf = (trip: PushedApplication): string =>
  [...new Set(ordersOf(trip).flatMap(({ ywBillId }) => ywBillId || []))].join('、')

/** The colour of its bill's state, which the reimbursement system words. */
export function stateBadgeOf({ bzwc = '' }: PushedApplication): string {
  const text = textsOf('pushOrder')
  return { [text('finish')]: 'badge-c5', [text('unFinish')]: 'badge-c2' }[bzwc] ?? 'badge-c4'
}
