import type { Id } from '@/api/records/common'
import { pageNav } from '@/platform/navigation'

/** Only lists say whether a tip can be commented on: a reload finds it in the address. */
export const openTip = ({ id = '', commentary }: { id?: Id; commentary?: unknown }): Promise<void> =>
  pageNav.navigateTo({
    url: `/src/pages/package-tips/tip-detail/tip-detail?articleId=${encodeURIComponent(String(id))}&commentary=${String(commentary ?? '')}`,
  })
