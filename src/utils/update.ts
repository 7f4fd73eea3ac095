import type { UpdateEndpoints } from '@env/edition'
import { sysConfigTravel } from '@env/index'
import { timestamp } from '@/platform/clock'
import { getSystemInfo, openOutside, openScheme, updateRuntime, type UpdateRuntime } from '@/platform/device'
import { request } from '@/platform/request'
import { readStorage } from '@/platform/storage'
import { modal, withLoading } from './ModalsManager'

interface Manifest {
  /** The latest first. */
  versions?: { version: string; details?: string[] }[]
  /** "wgt": new pages and scripts only. "brower": a web page tells how. Anything else: the whole app. */
  type?: string
  forceUpdate?: boolean
}

const LEFT_TO_RIGHT = '\u200E'
const NOTHING = { status: 0, file: '' }

let checking: Promise<void> | undefined

/** Offers a newer version, where the phone can install one. One check at a time: two would install twice. */
export function checkUpdate(): Promise<void> {
  checking ??= check().finally(() => {
    checking = undefined
  })
  return checking
}

/** The grey release has packages of its own. */
const endpoints = () =>
  readStorage('isGrey') ? sysConfigTravel.updateConfig_Grey : sysConfigTravel.updateConfig

async function check(): Promise<void> {
  console.log('检测升级')
  const runtime = updateRuntime()
  if (!runtime) return
  const manifest = await readManifest()
  const offered = manifest?.versions?.[0]
  if (!offered) return
  if (!isNewer(offered.version, await runtime.installedVersion())) return console.log('不更新')
  console.log('版本更新')
  if (await isWanted(offered, manifest.forceUpdate)) await update(manifest.type, runtime)
}

const readManifest = (): Promise<Manifest | undefined> => fetchManifest(endpoints()).catch(() => undefined)

async function fetchManifest(channel: UpdateEndpoints): Promise<Manifest | undefined> {
  const { anUrl_config, iosUrl_config } = channel
  const url = `${isAndroid() ? anUrl_config : iosUrl_config}?random=${timestamp()}`
  // Nobody has asked for it, and whoever looks by hand is told by the page.
  const { status, data } = await request({ url, withCookies: false, isQuiet: true })
  return status === 200 ? (JSON.parse(data) as Manifest) : undefined
}

/** A browser runs what the server has; a phone shell knows what it has installed. */
export const installedVersion = async (): Promise<string> =>
  (await updateRuntime()?.installedVersion()) ?? sysConfigTravel.version

/** Whether what is installed is the latest for everybody. Undefined where the update server doesn't say. */
export async function isLatest(): Promise<boolean | undefined> {
  // What is published is for phones: a browser could only be told of a version that it can't install.
  if (!updateRuntime()) return true
  const manifest = await fetchManifest(sysConfigTravel.updateConfig)
  const offered = manifest?.versions?.[0]?.version
  return manifest && !(offered && isNewer(offered, await installedVersion()))
}

const isAndroid = (): boolean => getSystemInfo().platform === 'android'

/** Compares number by number, so that 2.4.10 comes after 2.4.9. */
export function isNewer(offered: string, installed: string): boolean {
  const [a, b] = [offered, installed].map((version) =>
    version.split('.').map((part) => Number.parseInt(part, 10) || 0),
  )
  for (let i = 0; i < Math.max(a!.length, b!.length); i++) {
    const difference = (a![i] ?? 0) - (b![i] ?? 0)
    if (difference !== 0) return difference > 0
  }
  return false
}

async function isWanted(
  { version, details }: NonNullable<Manifest['versions']>[number],
  isForced = false,
): Promise<boolean> {
  const notes = details?.map((text, index) => `${LEFT_TO_RIGHT}${index + 1}、${text}\n`).join('')
  const { confirm } = await modal.showConfirm(`发现新版本V${version}`, notes || '更多细节等您发现......', {
    confirmText: '我要升级',
    cancelText: '暂不升级',
    showCancel: !isForced,
    mustChoose: true,
  })
  if (!confirm) console.log('用户点击取消')
  return confirm
}

async function update(type: string | undefined, runtime: UpdateRuntime): Promise<void> {
  const { wgtUrl_congif, url_config, apk_config, plist_config } = endpoints()
  if (type === 'brower') return void openOutside(url_config)
  const isWhole = type !== 'wgt'
  console.log(isWhole ? (isAndroid() ? '安卓全量更新' : 'ios更新') : 'wgt包更新')
  if (!isWhole) return installResources(wgtUrl_congif, runtime)
  if (isAndroid()) return installApp(apk_config, runtime)
  openScheme(`itms-services://?action=download-manifest&url=${plist_config}`)
}

/** A download that stands still for so long has failed: the indicator would keep the person from everything. */
const LONGEST_STANDSTILL = 10_000

function download(
  runtime: UpdateRuntime,
  url: string,
  onProgress?: (percent?: number) => void,
): ReturnType<UpdateRuntime['download']> {
  return new Promise((resolve, reject) => {
    let hasEnded = false
    const giveUp = () => {
      hasEnded = true
      reject()
    }
    let timer = setTimeout(giveUp, LONGEST_STANDSTILL)
    const goOn = (percent?: number) => {
      if (hasEnded) return
      clearTimeout(timer)
      timer = setTimeout(giveUp, LONGEST_STANDSTILL)
      onProgress?.(percent)
    }
    runtime
      .download(url, goOn)
      .then(resolve, reject)
      .finally(() => {
        hasEnded = true
        clearTimeout(timer)
      })
  })
}

async function installResources(url: string, runtime: UpdateRuntime): Promise<void> {
  const { status, file } = await withLoading(download(runtime, url), '正在更新...').catch(() => NOTHING)
  if (status !== 200) return void modal.showAlert('', '下载wgt失败！')
  try {
    await withLoading(runtime.install(file), '安装wgt文件...')
  } catch (error) {
    const { code = '', message = '' } = (error ?? {}) as { code?: string | number; message?: string }
    return void modal.showAlert('', `安装wgt文件失败[${code}]：${message}`)
  }
  await modal.showAlert('', '应用资源更新完成！')
  runtime.restart()
}

async function installApp(url: string, runtime: UpdateRuntime): Promise<void> {
  const tell = (title: string): void => modal.showLoading(title, true)
  tell('正在下载')
  try {
    const { status, file } = await download(runtime, url, (percent) =>
      tell(percent === undefined ? '已连接到服务器' : `  正在下载${Math.floor(percent)}%  `),
    )
    if (status !== 200) return modal.showToast('下载更新失败')
    await runtime.install(file).catch(() => modal.showToast('安装失败'))
  } catch {
    modal.showToast('更新失败-03')
  } finally {
    modal.hideLoading()
  }
}
