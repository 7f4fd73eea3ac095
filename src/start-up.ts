import type { App } from 'vue'
import { sysConfigTravel } from '@env/index'
import { globalData } from '@/global-data'
import { getLan } from '@/locales'
import { clearCacheOfOlderVersion, storeServiceBases } from '@/utils/login/global-cache'
import { isOutdated, restartApp, setNavigationBarTitle } from '@/platform/device'
import { afterFirstFrame, whenIdle } from '@/platform/idle'
import { pageStack, preload, setOpenings, start } from '@/platform/navigation'
import { setLostLineNotice } from '@/platform/on-demand'
import { getLoginContextSync } from '@/session'
import { setLogOutRoutePath, store } from '@/store'
import { modal } from '@/utils/ModalsManager'

/** What a person waits for: only the first page, and what it stands on. */
export function openFirstPage(): void {
  setNavigationBarTitle(sysConfigTravel.projectName)
  clearCacheOfOlderVersion()
  if (globalData.rtqMicroName) setLogOutRoutePath('/src/pages/package-login-rtq/login')
  setOpenings({
    missing: () => modal.showToast(getLan('coding')),
    failed: tellOfLostPart,
    broken: () =>
      modal
        .showAlert('', '页面出错了，请稍后再试')
        .then(async () => (await import('@/mixins/travelMixin')).goBack()),
  })
  setLostLineNotice(tellOfLostPart)
  void start(getLoginContextSync() ? store.homeRoutePath : store.logOutRoutePath, store.updateTipsPath)
  whenIdle(() => preload(store.homeRoutePath)?.catch(() => {}))
}

let telling: Promise<void> | undefined
/** Parts of the app often fail together; one message tells of them all. */
function tellOfLostPart(): Promise<void> {
  telling ??= tellWhy().finally(() => (telling = undefined))
  return telling
}

/** The line is lost, or the server has the files of a newer build in place of these. */
async function tellWhy(): Promise<void> {
  const message = getLan('networkError.reqNoRes')
  if (!pageStack().length) await modal.showAlert('', message, { confirmText: '重试' })
  else if (!(await isOutdated())) modal.showToast(message)
  else if ((await modal.showConfirm('', '应用已更新，重新打开后继续', { confirmText: '重新打开' })).confirm)
    restartApp()
}

const NEXT_TRY = 3000

/** Everything that stands behind the pages. On a lost line it is fetched until it is there. */
export async function startServices(app: App): Promise<void> {
  await afterFirstFrame
  storeServiceBases()
  const services = await import('./services').catch(console.error)
  if (services) services.installServices(app)
  else setTimeout(() => startServices(app), NEXT_TRY)
}
