/*
 * Builds the address of the payment page from an order's id and kind, and navigates there. The id
 * is escaped, so it can't break the query.
 */
import type { Id } from '@/api/records/common'
import { pageNav } from '@/platform/navigation'
import type { Address } from '@/platform/routes'
import type { payKinds } from './kinds'

/** The page on which somebody pays an order. */
export const paymentPage = (id: Id, kind: keyof typeof payKinds): Address =>
  `/src/pages/package-pay/self-pay/self-pay?type=${kind}&id=${encodeURIComponent(id)}`

export const openPayment = (id: Id, kind: keyof typeof payKinds): Promise<void> =>
  pageNav.navigateTo({ url: paymentPage(id, kind) })
