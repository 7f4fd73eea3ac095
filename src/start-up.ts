import type { App } from 'vue'
import { sysConfigTravel } from '@env/index'
import { getLan } from '@/locales'
import { clearCacheOfOlderVersion, storeServiceBases } from '@/utils/login/global-cache'
import { findBuild, restartApp, setNavigationBarTitle } from '@/platform/device'
import { afterFirstFrame, pause, whenIdle } from '@/platform/idle'
import { pageStack, preload, setOpenings, start } from '@/platform/navigation'
import { setLostLineNotice } from '@/platform/on-demand'
import { getLoginContextSync, ownerOfSession } from '@/session'
import { store } from '@/store'
import { modal } from '@/utils/ModalsManager'

/** What a person waits for: only the first page, and what it stands on. */
export function openFirstPage(): void {
  setNavigationBarTitle(sysConfigTravel.projectName)
  clearCacheOfOlderVersion()
  setOpenings({
    missing: () => modal.showToast(getLan('coding')),
    failed: tellOfLostPart,
    broken: () =>
      modal
        .showAlert('', '页面出错了，请稍后再试')
        .then(async () => (await import('@/mixins/travelMixin')).goBack()),
    owner: () => (getLoginContextSync() ? ownerOfSession() : ''),
    ownerless: async () => (await import('@/mixins/travelMixin')).gotoLogin(),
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

/**
 * The line is lost, or the server has the files of a newer build in place of these. Once the line is back only a restart
 * helps: what was lost on its way browsers never ask for again.
 */
async function tellWhy(): Promise<void> {
  const message = getLan('networkError.reqNoRes')
  if (!pageStack().length) {
    await modal.showAlert('', message, { confirmText: '重试' })
    return (await findBuild()) ? restart() : undefined
  }
  const build = await findBuild()
  if (!build) return modal.showToast(message)
  const reason = build === 'newer' ? '应用已更新' : '页面未能打开'
  const { confirm } = await modal.showConfirm('', `${reason}，重新打开后继续`, { confirmText: '重新打开' })
  return confirm ? restart() : undefined
}

/** Nothing goes on until the page has gone. */
function restart(): Promise<never> {
  restartApp()
  return new Promise(() => {})
}

const NEXT_TRY = 3000

/** Everything that stands behind the pages. Without it nothing can be asked for: the app looks for the line until it is there. */
export async function startServices(app: App): Promise<void> {
  await afterFirstFrame
  storeServiceBases()
  const services = await import('./services').catch(console.error)
  if (services) return services.installServices(app)
  await pause(NEXT_TRY)
  if (await findBuild()) await tellOfLostPart()
  return startServices(app)
}
