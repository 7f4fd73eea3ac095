import type { Address } from '@/platform/routes'
import { store } from '@/store'
import { urlTranParams } from '@/utils/common/route-params'

export type HomeTab = 'home' | 'trips' | 'service' | 'message' | 'my'

/** The home page, with this tab in front. */
export const homeAddress = (tab: HomeTab): Address =>
  `${store.homeRoutePath}?transParams=${urlTranParams({ curPage: tab })}`
