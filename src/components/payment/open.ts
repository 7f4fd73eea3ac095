import type { Id } from '@/api/records/common'
import { pageNav } from '@/platform/navigation'
import type { payKinds } from './kinds'

/** The page on which somebody pays an order. */
export const openPayment = (id: Id, kind: keyof typeof payKinds): Promise<void> =>
  pageNav.navigateTo({
    url: `/src/pages/package-pay/self-pay/self-pay?type=${kind}&id=${encodeURIComponent(id)}`,
  })
