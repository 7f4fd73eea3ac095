import type { App } from 'vue'
import { globalData } from '@/global-data'
import { getLan, loadAllTexts } from '@/locales'
import { clearCacheOfOlderVersion, storeServiceBases } from '@/mixins/global-cache'
import { afterFirstFrame, whenIdle } from '@/platform/idle'
import { preload, setOpenings, start } from '@/platform/navigation'
import { getLoginContextSync } from '@/session'
import { setLogOutRoutePath, store } from '@/store'
import { modal } from '@/utils/ModalsManager'

/** What a person waits for: only the first page, and what it stands on. */
export function openFirstPage(): void {
  clearCacheOfOlderVersion()
  if (globalData.rtqMicroName) setLogOutRoutePath('/src/pages/package-login-rtq/login')
  setOpenings({
    // The login comes with the texts of the start; all others arrive while it is read.
    prepare: (route) => (/package-(login(-rtq)?\/login|update\/)/.test(route) ? undefined : loadAllTexts()),
    homeRoute: () => store.homeRoutePath,
    missing: () => modal.showToast(getLan('coding')),
    failed: () => modal.showToast(getLan('networkError.reqNoRes')),
  })
  void start(getLoginContextSync() ? store.homeRoutePath : store.logOutRoutePath)
  whenIdle(() => Promise.allSettled([loadAllTexts(), preload(store.homeRoutePath)]))
}

/** Everything that stands behind the pages. Requests wait for it. */
export async function startServices(app: App): Promise<void> {
  await afterFirstFrame
  storeServiceBases()
  const { installServices } = await import('./services')
  installServices(app)
}
